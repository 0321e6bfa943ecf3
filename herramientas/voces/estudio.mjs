/** Un hilo que graba las frases que le tocan y avisa de cada una con su duración. */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parentPort, workerData } from 'node:worker_threads';
import { createOggEncoder } from 'wasm-media-encoders';
import { pronunciar } from './pronunciar.mjs';
import { crearSintetizador, MUESTREO } from './sintetizador.mjs';
import { emparejarVolumen, recortarSilencio } from './sonido.mjs';

/** Da unos 28 kbit/s, que para una voz sobran. */
const CALIDAD = 1;

const decir = await crearSintetizador();
const codificador = await createOggEncoder();

function comprimir(muestras) {
  codificador.configure({ channels: 1, sampleRate: MUESTREO, vbrQuality: CALIDAD, oggSerialNo: 1 });
  // Lo que entrega sigue siendo suyo: hay que copiarlo antes de pedirle más.
  const principio = Buffer.from(codificador.encode([muestras]));
  return Buffer.concat([principio, codificador.finalize()]);
}

for (const [id, frase] of workerData.frases) {
  const muestras = emparejarVolumen(recortarSilencio(decir(pronunciar(frase)), MUESTREO), MUESTREO);
  const archivo = `${id}.ogg`;
  writeFileSync(join(workerData.carpeta, archivo), comprimir(muestras));
  const ms = Math.round((muestras.length / MUESTREO) * 1000);
  parentPort.postMessage([id, { archivo, ms, texto: frase }]);
}
