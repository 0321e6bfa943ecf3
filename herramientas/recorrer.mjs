/**
 * Corre los tutoriales en segundos, en la tienda de demostración y en una vacía, como dueño y como empleado, y dice qué
 * no encontraron y qué dejaron distinto:
 *
 *   node herramientas/recorrer.mjs                          todas las secciones
 *   node herramientas/recorrer.mjs pos fiado                solo esas
 *   node herramientas/recorrer.mjs src/manual/…/ventas.ts   las explicaciones que exporte ese archivo
 *   node herramientas/recorrer.mjs pos --fotos /tmp/fotos   y guarda una foto de cada paso (con el dueño)
 *
 * Con `--primero` van también la bienvenida y el cierre.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { cargarTs } from './ayudas/cargarTs.mjs';
import { raiz } from './ayudas/raiz.mjs';
import { construir } from './construir.mjs';

/** Con más, la barra del tutorial no cabe en su esquina. */
const LETRAS = 165;

const { values: opciones, positionals: pedidos } = parseArgs({
  allowPositionals: true,
  options: { fotos: { type: 'string' }, primero: { type: 'boolean' } },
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
const { abrirComo, recorrer, TIENDAS } = await cargarTs('pruebas/tutoriales/recorrer.ts');

const largas = new Set();
let conFallas = 0;
for (const tienda of Object.keys(TIENDAS)) {
  for (const persona of ['dueño', 'empleado']) {
    const programa = await abrirComo(tienda, persona);
    for (const recorrido of recorridos) {
      const nombre = recorrido.id ?? recorrido;
      const retratar = async (paso) => {
        if (!opciones.fotos || persona !== 'dueño') return;
        await programa.pagina.waitForTimeout(350);
        await programa.foto(join(opciones.fotos, `${nombre}-${tienda}-${String(paso).padStart(2, '0')}.png`));
      };
      const { frases, fallas } = await recorrer(programa, recorrido, {
        repetir: !opciones.primero,
        alTerminarPaso: retratar,
      });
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
