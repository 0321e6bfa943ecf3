/**
 * npm run recorrer: corre los tutoriales en segundos y dice qué no encontraron y qué dejaron distinto en la tienda.
 *
 *   npm run recorrer                                  todas las secciones
 *   npm run recorrer -- pos fiado                     solo esas
 *   npm run recorrer -- manual/fiado/abono            una explicación del Manual; manual/fiado, las de su tema;
 *                                                     manual/todo, todas
 *   npm run recorrer -- pos --fotos construido/fotos  y guarda cada paso como se vio
 *   npm run recorrer -- pos --tienda vacía --persona dueño
 *   npm run recorrer -- pos --despacio …              a su paso, como lo oye la gente; las fotos, cada segundo y medio
 *   npm run recorrer -- pos --despacio --desde 16 --hasta 37 …   a su paso solo esos; los demás, de prisa
 *   npm run recorrer -- pos --detener 20              después lo termina a medias veinte veces, en cualquier momento
 *
 * Con `--primero` van también la bienvenida y el cierre. Al final dice qué pasos no sonaron en ninguna tienda: los que se
 * saltan no cuentan como falla, y a veces es que ya nada se llama como lo que buscan.
 */
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { cargarTs } from './ayudas/cargarTs.mjs';
import { frasesDe, SECCIONES_CON_TOUR as secciones } from './ayudas/guiones.mjs';
import { construir } from './construir.mjs';

/** Con más, la barra del tutorial no cabe en su esquina. */
const LETRAS = 165;

const { values: opciones, positionals: pedidos } = parseArgs({
  allowPositionals: true,
  options: {
    fotos: { type: 'string' },
    primero: { type: 'boolean' },
    despacio: { type: 'boolean' },
    desde: { type: 'string', default: '1' },
    hasta: { type: 'string', default: '999' },
    detener: { type: 'string', default: '0' },
    tienda: { type: 'string' },
    persona: { type: 'string' },
  },
});

const { MANUAL_COMPLETO } = await cargarTs('src/manual/explicaciones/manualCompleto.ts');

/** Lo que se pide con "manual/fiado/abono", "manual/fiado" o "manual/todo". */
const explicacionesDe = (pedido) => {
  const [, tema, id] = pedido.split('/');
  return MANUAL_COMPLETO.filter((suyo) => tema === 'todo' || suyo.id === tema)
    .flatMap(({ tutoriales }) => tutoriales)
    .filter((explicacion) => id === undefined || explicacion.id === id);
};

const recorridos = (pedidos.length > 0 ? pedidos : secciones).flatMap((pedido) => {
  const suyos = pedido.startsWith('manual/')
    ? explicacionesDe(pedido)
    : secciones.filter((seccion) => seccion === pedido);
  if (suyos.length > 0) return suyos;
  throw new Error(
    `No hay un recorrido "${pedido}". Hay: ${secciones.join(', ')}; y del Manual, manual/todo.`,
  );
});

await construir();
const { abrirComo, detenerAMedias, recorrer, TIENDAS, PERSONAS } = await cargarTs(
  'pruebas/tutoriales/recorrer.ts',
);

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

const { tourDeSeccion } = await cargarTs('src/tutoriales/recorridos/indice.ts');

/** De cada recorrido que corrió, lo que falta por oír. */
const sinSonar = new Map();
async function tacharDichas(recorrido, nombre, dichas) {
  const pasos = recorrido.pasos ?? (await tourDeSeccion(recorrido)).pasos;
  const faltaban = sinSonar.get(nombre) ?? frasesDe(pasos);
  sinSonar.set(
    nombre,
    faltaban.filter((frase) => !dichas.includes(frase)),
  );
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
      const empezo = performance.now();
      const corrida = recorrer(programa, recorrido, {
        repetir: !opciones.primero,
        despacio: opciones.despacio,
        desde: Number(opciones.desde),
        hasta: Number(opciones.hasta),
        alTerminarPaso: opciones.despacio ? undefined : retratar,
      });
      if (opciones.despacio) await filmar(corrida, retratar);
      const { frases, fallas } = await corrida;
      if (frases.length === 0 && fallas.length === 0) continue;
      await tacharDichas(recorrido, nombre, frases);
      const tardo = performance.now() - empezo;
      for (let i = 0; i < Number(opciones.detener) && secciones.includes(recorrido); i++)
        fallas.push(...(await detenerAMedias(programa, recorrido, tardo)));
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
const calladas = new Map();
for (const [nombre, frases] of sinSonar)
  for (const frase of frases) calladas.set(frase, [...(calladas.get(frase) ?? []), nombre]);
for (const [frase, nombres] of calladas) console.log(`No sonó (${nombres.join(', ')}): ${frase}`);
process.exit(conFallas > 0 ? 1 : 0);
