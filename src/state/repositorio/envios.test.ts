/*
 * Plays the cloud by hand against real Envios, Salida and Documentos, to check what the shop sees
 * when answers and documents come back in awkward orders. The connection reports being offline,
 * and the tests call recibir, alPerder or alContestar themselves. Changes are gathered until a
 * microtask sends them, hence each await null. After a blackout, salida.lista has to settle before
 * recordar can draw the remembered lots.
 */
import type { Firestore } from '@firebase/firestore/lite';
import { describe, expect, test } from 'vitest';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import type { Lote } from './diario.ts';
import { Documentos } from './documentos.ts';
import { Envios } from './envios.ts';
import { Salida } from './salida.ts';

const corte = (contado: number) => ({ id: 'k1', hasta: new Date(2026, 11, 21), contado }) as Corte;
/**
 * The middle part must match the id of the corte: the notice of a lost seal is held back until
 * that document can be seen.
 */
const SELLO = 'corte:k1:0';

test('quien perdió con otra caja se entera cuando lo de ella ya se puede leer', async () => {
  const salida = new Salida({
    ...{ db: {} as Firestore, tiendaId: 't1', ahora: Date.now, alSaberLaHora() {} },
    conexion: { enLinea: () => false, alCambiar: () => () => {} },
  });
  const cortes = new Documentos<'cortes'>('cortes', []);
  let seVen: readonly Corte[] = [];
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
  // sellar and encolar share one queued microtask; once it runs, the change and its seal form a
  // single lot.
  await null;
  const [suyo] = salida.enCamino();
  // Lo corrigió sin saber que no iba a valer.
  envios.encolar('cortes', 'k1', { ...corte(95) }, { ...corte(90) });
  // The correction becomes a second lot, without a seal. Only the first is given up as lost, so 95
  // stays drawn over the 100 that arrives.
  await null;
  envios.alPerder(SELLO, [suyo!]);
  // Llega el de la otra junto con más cosas, y espera a que lleguen todas.
  cortes.recibir('k1', { valor: { ...corte(100) }, orden: 0, hora: 1 }, {});
  const alEnterarse: number[][] = [];
  // recibir leaves seVen as it was; refrescarYa, called just before the listeners, brings it up to
  // date.
  envios.alPerderSello(() => alEnterarse.push(seVen.map(({ contado }) => contado)));
  await null;
  expect(alEnterarse).toEqual([[95]]);
  salida.cerrar();
});

describe('después de un apagón, lo vendido antes se ve una sola vez', () => {
  const vender = (clave: string): Lote => {
    // A sum of -1, not a final stock: three of these turn 1000 into 997.
    const cambios = [{ ruta: ['stock'], op: 'sumar' as const, valor: -1 }];
    const escritura = {
      campo: 'productos',
      id: 'arroz',
      orden: 0,
      operacion: { tipo: 'fundir' as const, cambios },
    };
    return { clave, sellos: [], escrituras: [escritura] };
  };

  /** Con tres ventas en el diario; de las que la nube ya tenía, no se alcanzó a saber. */
  function prender() {
    const lotes = ['1', '2', '3'].map(vender);
    const salida = new Salida({
      ...{ db: {} as Firestore, tiendaId: 't1', ahora: Date.now, alSaberLaHora() {} },
      conexion: { enLinea: () => false, alCambiar: () => () => {} },
      diario: { leer: async () => lotes, guardar: async () => {} },
    });
    const productos = new Documentos<'productos'>('productos', []);
    const envios = new Envios({
      salida,
      colecciones: new Map<Coleccion, Documentos>([['productos', productos as unknown as Documentos]]),
      seEscribe: () => true,
      seEspera: () => true,
      refrescar() {},
      refrescarYa() {},
      rechazadas() {},
    });
    return {
      salida,
      envios,
      seVe: () => productos.visible('arroz')?.stock,
      /** Por la foto, que recuerda lo mismo que llegó de la nube. */
      llegar(stock: number, hora: number, lote: string) {
        const ayer = new Documentos('productos', []);
        ayer.recibir('arroz', { valor: { id: 'arroz', nombre: 'Arroz', stock }, orden: 0, hora, lote }, {});
        productos.recibir('arroz', ayer.retratar('arroz')!, {});
      },
      contestar(clave: string, hora: number) {
        const lote = salida.buscar(clave)!;
        // Set before alContestar, which looks at fase to decide which lots can be struck off.
        Object.assign(lote, { fase: 'contestado', hora });
        envios.alContestar(lote, [{ que: 'llego', escrituras: lote.escrituras, hora, yaEstaba: true }]);
      },
    };
  }

  test.each(['antes', 'después'])('aunque el producto llegue %s que el diario', async (cuando) => {
    const { salida, envios, seVe, llegar } = prender();
    if (cuando === 'antes') llegar(998, 2, '2');
    await salida.lista;
    envios.recordar();
    if (cuando === 'después') llegar(998, 2, '2');
    // 998 already counts sales 1 and 2, so only the third comes off; taking off all three would
    // give 995.
    expect(seVe()).toBe(997);
    salida.cerrar();
  });

  test('aunque otra caja haya vendido después, y la nube conteste por una a la vez', async () => {
    const { salida, envios, seVe, llegar, contestar } = prender();
    await salida.lista;
    envios.recordar();
    llegar(1000, 0.5, 'de otra');
    const vistos = [seVe()];
    llegar(995, 4, 'de otra');
    vistos.push(seVe());
    for (const clave of ['1', '2', '3']) {
      contestar(clave, Number(clave));
      vistos.push(seVe());
    }
    // 995 is 1000 less these three sales and two from elsewhere. The earlier 997 holds until the
    // last answer; subtracting the three again would dip to 992.
    expect(vistos).toEqual([997, 997, 997, 997, 995]);
    salida.cerrar();
  });

  test('aunque se venda otra antes de que la pantalla se corrija', async () => {
    const { salida, envios, seVe, llegar, contestar } = prender();
    await salida.lista;
    envios.recordar();
    llegar(998, 2.5, 'de otra');
    const enPantalla = { id: 'arroz', nombre: 'Arroz', stock: seVe() };
    for (const clave of ['1', '2']) contestar(clave, Number(clave));
    salida.buscar('3')!.fase = 'enVuelo';
    // The screen's copy predates both answers, but only the difference of one counts: 998 less
    // sale 3 and this one gives 996.
    envios.encolar('productos', 'arroz', { ...enPantalla, stock: Number(enPantalla.stock) - 1 }, enPantalla);
    await null;
    expect(seVe()).toBe(996);
    salida.cerrar();
  });
});
