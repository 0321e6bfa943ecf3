/**
 * npm run recorrer: corre los tutoriales en segundos y dice qué no encontraron y qué dejaron distinto en la tienda.
 *
 *   npm run recorrer                                  todas las secciones
 *   npm run recorrer -- pos fiado                     solo esas
 *   npm run recorrer -- src/manual/…/ventas.ts        las explicaciones que exporte ese archivo
 *   npm run recorrer -- pos --fotos /tmp/fotos        y guarda cada paso como se vio
 *   npm run recorrer -- pos --tienda vacía --persona dueño
 *   npm run recorrer -- pos --despacio …              a su paso, como lo oye la gente; las fotos, cada segundo y medio
 *
 * Con `--primero` van también la bienvenida y el cierre.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { cargarTs } from './ayudas/cargarTs.mjs';
import { raiz } from './ayudas/raiz.mjs';
import { construir } from './construir.mjs';

/** Con más, la barra del tutorial no cabe en su esquina. */
const LETRAS = 165;

const { values: opciones, positionals: pedidos } = parseArgs({
  allowPositionals: true,
  options: {
    fotos: { type: 'string' },
    primero: { type: 'boolean' },
    despacio: { type: 'boolean' },
    tienda: { type: 'string' },
    persona: { type: 'string' },
  },
});

const secciones = readdirSync(join(raiz, 'src/tutoriales/recorridos'))
  .map((archivo) => archivo.replace(/\.ts$/, ''))
  .filter((nombre) => !['indice', 'bienvenida'].includes(nombre) && !nombre.includes('.'));

/** Lo que haya de explicaciones en lo que exporta un archivo, a cualquier nivel. */
const explicacionesEn = (valor) => {
  if (typeof valor !== 'object' || valor === null) return [];
  if (valor.id && valor.titulo && Array.isArray(valor.pasos)) return [valor];
  return Object.values(valor).flatMap(explicacionesEn);
};

const recorridos = [];
for (const pedido of pedidos.length > 0 ? pedidos : secciones) {
  if (pedido.endsWith('.ts')) recorridos.push(...explicacionesEn({ ...(await cargarTs(pedido)) }));
  else if (secciones.includes(pedido)) recorridos.push(pedido);
  else throw new Error(`No hay un recorrido "${pedido}". Hay: ${secciones.join(', ')}.`);
}

await construir();
const { abrirComo, recorrer, TIENDAS, PERSONAS } = await cargarTs('pruebas/tutoriales/recorrer.ts');

const escoger = (pedida, todas) => {
  if (pedida !== undefined && !todas.includes(pedida))
    throw new Error(`"${pedida}" no es ${todas.join(' ni ')}.`);
  return pedida === undefined ? todas : [pedida];
};

/** Una foto cada segundo y medio, mientras corre. */
async function filmar(corrida, retratar) {
  let sigue = true;
  const dejar = () => {
    sigue = false;
  };
  corrida.then(dejar, dejar);
  for (let i = 0; sigue; i++) {
    await retratar(i);
    await setTimeout(1150);
  }
}

const largas = new Set();
let conFallas = 0;
for (const tienda of escoger(opciones.tienda, Object.keys(TIENDAS))) {
  for (const persona of escoger(opciones.persona, PERSONAS)) {
    const programa = await abrirComo(tienda, persona);
    for (const recorrido of recorridos) {
      const nombre = recorrido.id ?? recorrido;
      const retratar = async (cual) => {
        if (!opciones.fotos) return;
        const archivo = `${nombre}-${tienda}-${persona}-${String(cual).padStart(3, '0')}.png`;
        await programa.pagina.waitForTimeout(350);
        await programa.foto(join(opciones.fotos, archivo));
      };
      const corrida = recorrer(programa, recorrido, {
        repetir: !opciones.primero,
        despacio: opciones.despacio,
        alTerminarPaso: opciones.despacio ? undefined : retratar,
      });
      if (opciones.despacio) await filmar(corrida, retratar);
      const { frases, fallas } = await corrida;
      if (frases.length === 0 && fallas.length === 0) continue;
      for (const frase of frases) if (frase.length > LETRAS) largas.add(frase);
      if (fallas.length > 0) conFallas++;
      console.log(
        `${fallas.length > 0 ? '✗' : '✓'} ${nombre} · ${tienda} · ${persona}: ${frases.length} pasos`,
      );
      for (const falla of fallas) console.log(`    ${falla}`);
    }
    await programa.cerrar();
  }
}
for (const frase of largas) console.log(`Larga (${frase.length} letras): ${frase}`);
process.exit(conFallas > 0 ? 1 : 0);
