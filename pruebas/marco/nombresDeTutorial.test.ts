import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, irASeccion, sinVentanas } from '../ayudas/teclado.ts';

// No visten nada, y por eso se pierden al ordenar una pantalla. Sin ellos el tutorial se salta sus pasos, también el
// que cierra la ventana.
prueba('los tutoriales encuentran lo que señalan', async ({ abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  const dice = (nombre: string) => expect.poll(() => pagina.locator(nombre).allInnerTexts());

  const cerrar = async () => {
    await pagina.keyboard.press('Escape');
    await sinVentanas(pagina);
  };
  await irASeccion(pagina, 'pos');
  await caja.escanear('7501055310241');
  await pagina.locator('.venta-cobrar').click();
  await dice('.pago .cifra').toEqual([expect.stringContaining('Total'), expect.stringContaining('Cambio')]);
  await cerrar();

  await irASeccion(pagina, 'fiado');
  await pagina.getByRole('button', { name: 'Registrar abono' }).first().press('Enter');
  await dice('.abono-resumen').toEqual([expect.stringContaining('Quedará debiendo')]);
  await dice('.fiado-metodos').toEqual([expect.stringContaining('Transferencia')]);
  await cerrar();

  await irASeccion(pagina, 'flujo-caja');
  await apretar(pagina, 'Hacer corte');
  await dice('.cierre-modo').toEqual(['Arqueo exacto', 'Corte rápido']);
  await cerrar();
  await pagina.getByText('Movimientos', { exact: true }).first().click();
  await dice('.movs-tabla table').toHaveLength(1);
});
