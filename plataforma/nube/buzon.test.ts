// @vitest-environment node
import { expect, test } from 'vitest';
import { Almacen } from './almacen.ts';
import { BuzonLocal, repartirCorreos } from './buzon.ts';
import { poner } from './registros.ts';

test('cada tienda manda sesenta correos por hora; los demás esperan su turno', async () => {
  let ahora = Date.UTC(2026, 11, 21, 18);
  const almacen = new Almacen(() => ahora);
  // Without a folder no files are written; `entregados` is what the test looks at.
  const buzon = new BuzonLocal(undefined, () => {});
  const reparto = repartirCorreos(almacen, buzon, () => ahora);
  const encolar = (tienda: string, cuantos: number) => {
    for (let i = 0; i < cuantos; i++) {
      const correo = { para: `${tienda}@t.mx`, asunto: `${i}`, cuerpo: '', estado: 'pendiente', intentos: 0 };
      almacen.confirmar([poner(`tiendas/${tienda}/cola_correos/c${i}`, correo)]);
    }
  };
  const deTienda = (tienda: string) => buzon.entregados.filter(({ para }) => para === `${tienda}@t.mx`);
  encolar('t1', 62);
  encolar('t2', 1);
  // New mail goes out in microtasks, so this lets the ones already queued run before counting.
  await Promise.resolve();
  expect([deTienda('t1').length, deTienda('t2').length]).toEqual([60, 1]);
  reparto.repasar();
  expect(deTienda('t1')).toHaveLength(60);
  // A full hour on the shared clock makes room for the two left waiting; the second pass must not
  // resend them.
  ahora += 60 * 60_000;
  reparto.repasar();
  reparto.repasar();
  // Subjects 0 to 61 in order rule out losses and repeats.
  expect(deTienda('t1').map(({ asunto }) => asunto)).toEqual(Array.from({ length: 62 }, (_, i) => `${i}`));
  reparto.terminar();
});
