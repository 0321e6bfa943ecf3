/**
 * Abre el programa sin ventana, hace lo que diga un guion y guarda fotos de cómo se ve:
 *
 *   node herramientas/mirar.mjs [guion.ts] [carpeta de las fotos]
 *
 * El guion exporta una función; `mirar('nombre')` guarda la pantalla en los dos tamaños:
 *
 *   export default async ({ pagina, escanear, mirar }) => {
 *     await pagina.getByRole('button', { name: 'Inventario' }).click();
 *     await mirar('inventario');
 *   };
 *   export const opciones = { banco: 'vacia&abierta' }; // si hace falta: cómo abrirlo
 */
import { join, resolve } from 'node:path';
import { cargarTs } from './ayudas/cargarTs.mjs';
import { construir } from './construir.mjs';

const TAMANOS = { '': [1222, 800], '-chica': [1000, 667] };

const [guion, carpeta = 'construido/fotos'] = process.argv.slice(2);

await construir();
const { Programa } = await cargarTs('pruebas/ayudas/programa.ts');
const { default: hacer, opciones } = guion
  ? await cargarTs(resolve(guion))
  : { default: ({ mirar }) => mirar('inicio') };

const programa = await Programa.abrir(opciones);
programa.pagina.on('console', (mensaje) => console.log(`[página] ${mensaje.text()}`));
programa.pagina.on('pageerror', (error) => console.log(`[página] ${error.stack ?? error}`));

async function mirar(nombre) {
  for (const [fin, [ancho, alto]] of Object.entries(TAMANOS)) {
    await programa.medir(ancho, alto);
    // Lo que se acomoda o se mueve termina antes de la foto.
    await programa.pagina.waitForTimeout(400);
    const archivo = join(carpeta, `${nombre}${fin}.png`);
    await programa.foto(archivo);
    console.log(archivo);
  }
  await programa.medir(...TAMANOS['']);
}

try {
  await programa.pagina.waitForTimeout(1500);
  await hacer({ programa, pagina: programa.pagina, escanear: programa.escanear.bind(programa), mirar });
} finally {
  await programa.cerrar();
}
process.exit();
