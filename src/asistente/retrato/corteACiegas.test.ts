/*
 * With the blind cut switched on, checks that the owner is still told the cash expected in the
 * drawer and an employee is not. The same steps run for both, and three places are looked at: the
 * summary text, the money query and the message after taking cash out.
 */
import { expect, it } from 'vitest';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { contextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { FLUJO_SALIDA } from '../flujos/salida.ts';
import { ejecutarConsulta } from './consultas.ts';
import { resumenParaIA } from './resumenParaIA.ts';

const caja = { ...CONFIG_INICIAL.caja, corteCiego: true };

it.each([
  ['al dueño', () => abrirTienda({ config: { ...CONFIG_INICIAL, caja } as never }), true],
  [
    'a un empleado',
    () => {
      // The employee's store receives the setting once it is open, on top of the configuration it
      // already has.
      const tienda = abrirTiendaComoEmpleado(['caja', 'efectivo']);
      tienda.llega('config', (config) => ({ ...config, caja }));
      return tienda;
    },
    false,
  ],
])('con el corte a ciegas, %s se le dice lo que hay en el cajón: %#', async (_, abrir, seDice) => {
  const { t, computadora } = abrir();
  t().abrirCaja(300);
  const { texto } = await resumenParaIA(t, '', computadora.ahora());
  const consulta = await ejecutarConsulta('consultar_caja_y_finanzas', {}, t(), computadora.ahora());
  const ctx = contextoFlujo(t());
  // From the 300 at opening, taking out 120 leaves the $180.00 looked for in the message.
  const datos = FLUJO_SALIDA.inicial({ clase: 'retiro_dueno', monto: 120 }, ctx);
  const extra = { ...ctx, avisar: () => {}, storeActual: t };
  const hecho = await FLUJO_SALIDA.ejecutar(t(), datos, FLUJO_SALIDA.derivar(datos, ctx), extra);
  // The three answers are compared together, so a failure shows which of the places differs.
  expect([
    texto.includes('debería haber en el cajón'),
    JSON.stringify(consulta).includes('efectivo_esperado'),
    hecho?.mensaje.includes('quedan $180.00'),
  ]).toEqual([seDice, seDice, seDice]);
  // Los movimientos del turno no se enseñan ni al dueño.
  expect(hecho).toMatchObject({ ok: true, destino: null });
});
