import { createRequire } from 'node:module';
import { join, resolve } from 'node:path';
import { parseArgs } from 'node:util';
import { raiz } from './ayudas/raiz.mjs';
import { empacarParaNode } from './empacar.mjs';

// npm run nube -- --puertos 8180-9199-5101 --carpeta /otra/carpeta
const { values: opciones } = parseArgs({
  options: {
    carpeta: { type: 'string', default: join(raiz, '.datos/nube') },
    puertos: { type: 'string' },
  },
});

const PROGRAMA = 'construido/nube/programa.cjs';
await empacarParaNode({ entrada: 'plataforma/nube/programa.ts', salida: PROGRAMA });
const { abrirPrograma } = createRequire(import.meta.url)(join(raiz, PROGRAMA));

try {
  const carpeta = resolve(opciones.carpeta);
  const nube = await abrirPrograma({ carpeta, puertos: opciones.puertos });
  console.log(`La nube local está abierta (${nube.puertos}) y guarda sus datos en ${carpeta}.`);
  console.log(`Llave de ${nube.nombre}: ${nube.llave}`);
  console.log('Ctrl+C la cierra.');
  for (const senal of ['SIGINT', 'SIGTERM'])
    process.once(senal, () => nube.cerrar().then(() => process.exit()));
} catch (error) {
  console.error(explicar(error));
  process.exitCode = 1;
}

function explicar({ code, port, message }) {
  if (code === 'EADDRINUSE') {
    return `El puerto ${port} está ocupado: cierra lo que lo usa o elige otros con --puertos 8180-9199-5101.`;
  }
  const sinCarpeta = ['EACCES', 'EROFS', 'ENOTDIR', 'EEXIST', 'ENOSPC'].includes(code);
  return sinCarpeta ? `No se puede escribir en ${opciones.carpeta}: elige otra con --carpeta.` : message;
}
