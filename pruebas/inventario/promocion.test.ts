/*
 * Two registers share one shop: the counter keeps a sale open with two equal products while the
 * office creates a promotion and then reverts it. The counter's total is read after each step, so
 * the test covers both the price rule and its arrival at a sale already under way.
 */
import { expect } from 'vitest';
import { producto } from '../../src/reglas/proveedores/ejemplos.prueba.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, darEnter } from '../ayudas/teclado.ts';
import { CONFIG } from '../jornada/tienda.ts';

const REFRESCO = producto({ codigo: '7501055310241', precio: 18 });

prueba(
  'una promoción armada con el lector se cobra en la otra caja, y revertida deja de valer',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/config/actual`, CONFIG);
    nube.escribir(`${ruta}/productos/${REFRESCO.id}`, REFRESCO);
    const [oficina, mostrador] = await Promise.all([abrirCaja({ banco: '' }), abrirCaja({ banco: '' })]);

    // Reads the total afresh on each call, so `expect.poll` can repeat it until the office's
    // change arrives.
    const total = () => mostrador.pagina.locator('.venta-total').textContent();
    await darEnter(mostrador.pagina.getByRole('button', { name: 'Punto de venta', exact: true }).first());
    await darEnter(mostrador.pagina.getByRole('button', { name: 'Abrir caja' }));
    await darEnter(mostrador.pagina.getByRole('button', { name: /^Abrir con/ }));
    await mostrador.pagina.getByLabel('Buscar producto').first().waitFor();
    for (let i = 0; i < 2; i++) await mostrador.escanear(REFRESCO.codigo!);
    // Two pieces at 18 make 36. This must be settled before the promotion exists, so the later
    // drop can be put down to it.
    await expect.poll(total).toContain('36');

    const { pagina } = oficina;
    await darEnter(pagina.getByRole('button', { name: 'Inventario', exact: true }).first());
    await darEnter(pagina.getByRole('tab', { name: 'Promociones' }));
    await apretar(pagina, 'Nueva promoción');
    await pagina.getByRole('dialog', { name: '¿Qué compra el cliente?' }).waitFor();
    await oficina.escanear(REFRESCO.codigo!);
    await pagina.getByRole('dialog', { name: 'Promoción' }).waitFor();
    await apretar(pagina, 'Hasta que la quite');
    await apretar(pagina, 'Guardar promoción');
    // With two for the price of one, 36 falls to 18 without scanning anything again at the
    // counter.
    await expect.poll(total).toContain('18');

    await apretar(pagina, 'Ver herramientas');
    await darEnter(pagina.getByRole('button', { name: /^Historial de cambios/ }));
    await pagina.getByRole('checkbox', { name: /^2x1 en Refresco/ }).press('Space');
    await apretar(pagina, 'Revertir, 1 seleccionado');
    await apretar(pagina, 'Revertir');
    await pagina.getByText('Cambio revertido.').waitFor();
    // The same open sale goes back to 36, so the reversal also reaches what was already on the
    // ticket.
    await expect.poll(total).toContain('36');
  },
);
