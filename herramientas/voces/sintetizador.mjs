/*
 * Turns text into speech samples by driving the Pico engine compiled to WebAssembly, passing text
 * and results through the module's own heap. Setup runs in a fixed order: initialize, define the
 * voice, load each resource and attach it to that voice, then create the engine. The returned
 * function reuses that engine and its buffers on each call.
 */
import { readFileSync } from 'node:fs';
import crearPico from '@echogarden/svoxpico-wasm';

/** Muestras por segundo de lo que entrega. */
export const MUESTREO = 16_000;

const ARCHIVOS = ['es-ES_ta.bin', 'es-ES_zl0_sg.bin'];
const VOZ = 'voz';
const MEMORIA = 4_000_000;
/** Lo que cabe en los enteros cortos con que recibe y entrega. */
const BUFER = 4096;
const SIGUE = 201;
const TERMINO = 200;

/** Prepara la voz y contesta con qué se convierte un texto en muestras de -1 a 1. */
export async function crearSintetizador() {
  const pico = await crearPico();
  const apartar = (bytes) => pico._malloc(bytes);
  const apartarTexto = (texto) => {
    // The length is in UTF-8 bytes and counts the closing zero, so "é" gives 3; the feeding loop
    // therefore sends the terminator too.
    const bytes = Buffer.from(`${texto}\0`);
    const lugar = apartar(bytes.length);
    pico.HEAPU8.set(bytes, lugar);
    return { lugar, largo: bytes.length };
  };
  const exigir = (codigo) => {
    if (codigo !== 0) throw new Error(`El sintetizador contestó con el error ${codigo}.`);
  };

  // One cell receives the pointer from each call, so it must be read before the next call
  // overwrites it.
  const salida = apartar(4);
  const entregado = () => pico.getValue(salida, '*');
  exigir(pico._pico_initialize(apartar(MEMORIA), MEMORIA, salida));
  const sistema = entregado();
  const { lugar: voz } = apartarTexto(VOZ);
  exigir(pico._pico_createVoiceDefinition(sistema, voz));
  for (const archivo of ARCHIVOS) {
    pico.FS.writeFile(`/${archivo}`, readFileSync(new URL(`voz/${archivo}`, import.meta.url)));
    exigir(pico._pico_loadResource(sistema, apartarTexto(`/${archivo}`).lugar, salida));
    const nombre = apartar(64);
    exigir(pico._pico_getResourceName(sistema, entregado(), nombre));
    exigir(pico._pico_addResourceToVoiceDefinition(sistema, voz, nombre));
  }
  exigir(pico._pico_newEngine(sistema, voz, salida));
  const motor = entregado();
  const bufer = apartar(BUFER);
  const cuantos = apartar(2);
  const tipo = apartar(2);

  return (texto) => {
    const muestras = [];
    const escuchar = () => {
      let estado = SIGUE;
      while (estado === SIGUE) {
        estado = pico._pico_getData(motor, bufer, BUFER, cuantos, tipo);
        const bytes = pico.getValue(cuantos, 'i16');
        // The address counts bytes and HEAP16 counts 16-bit samples, hence the halving: 4096 bytes
        // are 2048 samples. Spreading copies them before the next read reuses the buffer.
        muestras.push(...pico.HEAP16.subarray(bufer / 2, (bufer + bytes) / 2));
      }
      if (estado !== TERMINO)
        throw new Error(`El sintetizador se detuvo con el error ${estado} en: ${texto}`);
    };
    const { lugar, largo } = apartarTexto(texto);
    // Recibe lo que le cabe; el resto, cuando ya dijo eso.
    for (let dado = 0; dado < largo; ) {
      exigir(pico._pico_putTextUtf8(motor, lugar + dado, largo - dado, cuantos));
      dado += pico.getValue(cuantos, 'i16');
      escuchar();
    }
    pico._free(lugar);
    return Float32Array.from(muestras, (muestra) => muestra / 32_768);
  };
}
