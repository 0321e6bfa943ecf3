/**
 * npm run nube: abre la nube local con una tienda a la que entrar y da su llave.
 *
 *   npm run nube -- --puertos 8180-9199-5101   si los de siempre están ocupados
 *   npm run nube -- --carpeta CARPETA          otra nube, con otros datos
 */
import { createRequire } from 'node:module';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { correr, Impedimento } from './ayudas/impedimento.mjs';
import { instalarPaquetes } from './ayudas/instalar.mjs';
import { raiz } from './ayudas/raiz.mjs';

const PROGRAMA = 'construido/nube/programa.cjs';

correr(async () => {
  const { carpeta: nombre, puertos: pedidos } = leerOpciones();
  const carpeta = nombre ? resolve(process.env.INIT_CWD ?? '.', nombre) : join(raiz, '.datos/nube');
  await instalarPaquetes();
  // Se importa hasta ahora porque antes no había paquetes.
  const { empacarParaNode } = await import('./empacar.mjs');
  await empacarParaNode({ entrada: 'plataforma/nube/programa.ts', salida: PROGRAMA });
  const { abrirPrograma } = createRequire(import.meta.url)(join(raiz, PROGRAMA));

  const nube = await abrirPrograma({ carpeta, puertos: pedidos }).catch((error) => {
    throw new Impedimento(explicar(error, carpeta));
  });
  console.log(`La nube local está abierta (${nube.puertos}) y guarda sus datos en ${carpeta}.`);
  console.log(`Llave de ${nube.nombre}: ${nube.llave}`);
  console.log('Ctrl+C la cierra.');
  for (const senal of ['SIGINT', 'SIGTERM']) {
    process.once(senal, () => nube.cerrar().then(() => process.exit()));
  }
});

function leerOpciones() {
  try {
    return parseArgs({ options: { carpeta: { type: 'string' }, puertos: { type: 'string' } } }).values;
  } catch {
    throw new Impedimento('Las opciones son --puertos 8080-9099-5001 y --carpeta CARPETA.');
  }
}

function explicar({ code, port, message }, carpeta) {
  if (code === 'EADDRINUSE') {
    return `El puerto ${port} está ocupado: cierra lo que lo usa o elige otros con --puertos 8180-9199-5101.`;
  }
  const sinCarpeta = ['EACCES', 'EROFS', 'ENOENT', 'ENOTDIR', 'EEXIST', 'ENOSPC'].includes(code);
  return sinCarpeta ? `No se puede escribir en ${carpeta}: elige otra con --carpeta.` : message;
}
