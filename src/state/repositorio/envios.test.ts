import type { Firestore } from '@firebase/firestore/lite';
import { expect, test } from 'vitest';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { Documentos } from './documentos.ts';
import { Envios } from './envios.ts';
import { Salida } from './salida.ts';

const corte = (contado: number) => ({ id: 'k1', hasta: new Date(2026, 11, 21), contado }) as Corte;
const SELLO = 'corte:k1:0';

test('quien perdió con otra caja se entera cuando lo de ella ya se puede leer', async () => {
  const salida = new Salida({
    ...{ db: {} as Firestore, tiendaId: 't1', ahora: Date.now, alSaberLaHora() {} },
    conexion: { enLinea: () => false, alCambiar: () => () => {} },
  });
  const cortes = new Documentos<'cortes'>('cortes', []);
  let seVen: Corte[] = [];
  const envios = new Envios({
    salida,
    colecciones: new Map<Coleccion, Documentos>([['cortes', cortes as unknown as Documentos]]),
    seEscribe: () => true,
    seEspera: () => true,
    refrescar() {},
    refrescarYa(tocados) {
      seVen = cortes.actualizar(seVen, tocados.get('cortes') ?? []);
    },
    rechazadas() {},
  });
  envios.sellar(SELLO);
  envios.encolar('cortes', 'k1', { ...corte(90) }, undefined);
  await null;
  const [suyo] = salida.enCamino();
  // Lo corrigió sin saber que no iba a valer.
  envios.encolar('cortes', 'k1', { ...corte(95) }, { ...corte(90) });
  await null;
  envios.alPerder(SELLO, [suyo!]);
  // Llega el de la otra junto con más cosas, y espera a que lleguen todas.
  cortes.recibir('k1', { valor: { ...corte(100) }, orden: 0, hora: 1 }, {});
  const alEnterarse: number[][] = [];
  envios.alPerderSello(() => alEnterarse.push(seVen.map(({ contado }) => contado)));
  await null;
  expect(alEnterarse).toEqual([[95]]);
  salida.cerrar();
});
