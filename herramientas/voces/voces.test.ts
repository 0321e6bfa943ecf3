import { expect, it } from 'vitest';
import { FRASE_DE_REGRESO, fraseDeIda } from '../../src/tutoriales/comunes/idaYRegreso.ts';
import { FRASES_DE_EJEMPLO } from '../../src/tutoriales/pasos/armar.ts';
import { CIERRE_TOUR_MANUAL, PASOS_DE_BIENVENIDA } from '../../src/tutoriales/recorridos/bienvenida.ts';
import { frasesPorId } from './grabaciones.mjs';
import { pronunciar } from './pronunciar.mjs';
import { crearSintetizador, MUESTREO } from './sintetizador.mjs';
import { emparejarVolumen, medirVolumen, recortarSilencio } from './sonido.mjs';

it.each([
  ['Cierra la «caja» cinco veces.', 'Sierra la caja sinco veses.'],
  ['Arroz, maíz y una vez más: acción.', 'Arrós, maís y una ves más: acsión.'],
  ['Con F2 o Control + K sale el PDF.', 'Con efe 2 o Control K sale el pe de efe.'],
  ['Más & menos < todo', 'Más &amp; menos &lt; todo'],
])('«%s» se le escribe a la voz como suena en México', (frase, escrita) => {
  expect(pronunciar(frase)).toBe(`<volume level="50">${escrita}</volume>`);
});

it('una grabación queda sin silencio en las orillas, pareja y sin muestras recortadas', () => {
  // Un tono de 997 Hz a todo volumen mide -3 LUFS: así se calibran los medidores.
  const tono = Float32Array.from({ length: MUESTREO }, (_, i) =>
    Math.sin((i * 2 * Math.PI * 997) / MUESTREO),
  );
  expect(medirVolumen(tono, MUESTREO)).toBeCloseTo(-3.01, 1);

  const quedito = new Float32Array(3 * MUESTREO);
  quedito.set(
    tono.map((muestra) => muestra / 20),
    MUESTREO,
  );
  // El chasquido con que termina el sintetizador no es voz.
  quedito[MUESTREO * 2.6] = 0.02;
  const lista = emparejarVolumen(recortarSilencio(quedito, MUESTREO), MUESTREO);
  expect(lista.length / MUESTREO).toBeCloseTo(1.1, 2);
  expect(medirVolumen(lista, MUESTREO)).toBeCloseTo(-21, 1);

  // Un golpe muy alto entre lo quedito no se recorta: baja todo.
  quedito[MUESTREO * 1.5] = 1;
  const conGolpe = emparejarVolumen(
    quedito.map((muestra) => muestra / 20),
    MUESTREO,
  );
  expect(Math.max(...conGolpe)).toBeLessThan(0.9);
});

it('la voz dice la frase completa, también una larga', async () => {
  const decir = await crearSintetizador();
  const [una, seis] = [1, 6].map((veces) =>
    decir(pronunciar('Aquí apuntas a un cliente nuevo. '.repeat(veces))),
  );
  expect(seis!.length / una!.length).toBeGreaterThan(4);
});

it('se graba todo lo que se puede oír, y cada frase una sola vez', async () => {
  const frases = [...(await frasesPorId()).values()];
  expect(new Set(frases).size).toBe(frases.length);
  for (const dicha of [
    PASOS_DE_BIENVENIDA[0]!.di,
    CIERRE_TOUR_MANUAL[0]!.di,
    fraseDeIda('fiado'),
    FRASE_DE_REGRESO,
    // Las que se arman con otra: la de la caja cerrada dice el título de su explicación.
    expect.stringMatching(/^Para enseñarte «/),
    expect.stringMatching(`^${FRASES_DE_EJEMPLO.clientes} .`),
  ])
    expect(frases).toContainEqual(dicha);
});
