import 'fake-indexeddb/auto';
import { expect, test } from 'vitest';
import { simular } from './simulacion.ts';

// La forma corta. Para correrla larga, o repetir una que falló: npm run simular -- --semilla 7 --pasos 5000
const { SEMILLA = '7', PASOS = '60', COMPUTADORAS = '2', VECES = '1', NARRAR } = process.env;
const semillas = Array.from({ length: Number(VECES) }, (_, i) => Number(SEMILLA) + i);
const anotar = NARRAR ? (renglon: string) => void process.stdout.write(`${renglon}\n`) : undefined;

test.each(semillas)(
  `${COMPUTADORAS} computadoras hacen de todo a la vez y los libros cuadran (semilla %i)`,
  {
    timeout: 24 * 3_600_000,
  },
  async (semilla) => {
    const jornada = { semilla, pasos: Number(PASOS), computadoras: Number(COMPUTADORAS), anotar };
    expect((await simular(jornada)).ventas).toBeGreaterThan(0);
  },
);
