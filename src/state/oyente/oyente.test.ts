/*
 * Follows a sale from the write to what a screen would keep. oirAqui joins crearOyente and
 * crearOido in one thread, and each listener rebuilds its own result from the changes it receives.
 * Two queries overlap on the same sales, so what is released for one must remain usable for the
 * other.
 */
import { expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import type { Pregunta } from './mensajes.ts';
import { oirAqui } from './oirAqui.prueba.ts';

test('lo entregado se suelta sin quitárselo a otra pregunta, y lo que cambie después llega entero', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: 't1', iniciada: true });
  const vender = (id: string, hora: number, fiado: number) =>
    nube.escribir(`tiendas/t1/ventas/${id}`, { id, hora: new Date(hora), fiado });
  vender('v1', 1, 5);
  vender('v2', 2, 5);
  const computadora = await abrirComputadora(nube, 't1');
  const oido = oirAqui(computadora.db);

  const escuchar = (campo: string, desde: number | Date) => {
    const fiados: Record<string, unknown> = {};
    // unica selects leerYSoltar, which passes the filtered field to soltar: hora for one query,
    // fiado for the other.
    const pregunta: Pregunta = { ruta: 'tiendas/t1/ventas', donde: [[campo, '>=', desde]], unica: true };
    const dejar = oido.escuchar(
      pregunta,
      ({ documentos }) => {
        for (const { id, seFue, valor } of documentos) {
          if (seFue) delete fiados[id];
          else fiados[id] = valor.fiado;
        }
      },
      () => {},
    );
    return { fiados, dejar };
  };
  const recientes = escuchar('hora', new Date(0));
  const porCobrar = escuchar('fiado', 1);
  const llegue = (todas: object, deben: object) =>
    vi.waitFor(() => expect([recientes.fiados, porCobrar.fiados]).toEqual([todas, deben]), 10_000);
  await llegue({ v1: 5, v2: 5 }, { v1: 5, v2: 5 });

  // With fiado 0, v1 leaves the fiado >= 1 query but stays in the hora one; v2 goes from 5 to 4
  // and stays in both.
  vender('v1', 3, 0);
  vender('v2', 2, 4);
  await llegue({ v1: 0, v2: 4 }, { v2: 4 });

  // porCobrar is still listening. The new listener starts with an empty fiados, so it needs both
  // sales whole.
  recientes.dejar();
  const deNuevo = escuchar('hora', new Date(0));
  await vi.waitFor(() => expect(deNuevo.fiados).toEqual({ v1: 0, v2: 4 }), 10_000);

  await computadora.apagar();
  await nube.cerrar();
});
