/*
 * Receives a supplier order with an exchange inside it, with the page crashing after the
 * quantities are typed. The shop's data is written to the cloud first, then two programs open on
 * it: one does the work and the other just receives. `loQueVe` reduces each one's state to stock,
 * debt and exchanges, first to know that the data has arrived and at the end to compare both
 * programs.
 */
import { expect } from 'vitest';

import { intercambio, producto, proveedor } from '../../src/reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, conCursor, conSusDatos } from '../ayudas/teclado.ts';
import { CONFIG } from '../jornada/tienda.ts';

declare const tiendaDelBanco: () => ValorTienda;

const NORTE = proveedor();
const REFRESCO = producto({ codigo: '7501055310241', proveedorId: NORTE.id });
const GALLETAS = producto({ id: 'galletas', nombre: 'Galletas', stock: 3 });
const APARTADAS = intercambio({ productoId: 'galletas', nombre: 'Galletas', compraId: null });

/**
 * Before the products arrive the stock is undefined instead of an error, so polling simply tries
 * again.
 */
const loQueVe = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    const { productos, recepciones, intercambios } = tiendaDelBanco();
    return {
      existencia: productos.find(({ id }) => id === 'refresco')?.stock,
      debe: recepciones.reduce((suma, r) => suma + r.total - r.montoAbonado, 0),
      apartado: intercambios.map(({ estado, cantidad }) => `${cantidad} ${estado}`),
    };
  });

prueba(
  'llega un pedido, la página se cae a la mitad y se termina con un intercambio adentro, sin tocar el ratón',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    const poner = (lugar: string, datos: object) => nube.escribir(`${ruta}/${lugar}`, datos);
    poner('config/actual', CONFIG);
    for (const p of [REFRESCO, GALLETAS]) poner(`productos/${p.id}`, p);
    poner(`proveedores/${NORTE.id}`, NORTE);
    poner(`intercambios/${APARTADAS.id}`, { ...APARTADAS, creado: Date.now() });
    const [caja, otra] = await Promise.all([abrirCaja({ banco: '' }), abrirCaja({ banco: '' })]);

    await caja.pagina.getByRole('button', { name: 'Inventario', exact: true }).first().waitFor();
    // The order cannot start until the product and the pending exchange have reached this program.
    // Debt is left out of this check because `toMatchObject` ignores fields that are not listed.
    await expect.poll(() => loQueVe(caja)).toMatchObject({ existencia: 10, apartado: ['6 pendiente'] });

    await caja.pagina.keyboard.press('F3');
    await caja.pagina.getByRole('dialog', { name: 'Reabastecer' }).waitFor();
    await caja.escanear(REFRESCO.codigo!);
    await caja.pagina.getByLabel('¿Cuántas piezas llegaron?').waitFor();
    await caja.teclear('24', '300');
    // La copia se escribe un momento después de la última tecla.
    await caja.pagina.waitForTimeout(600);
    // Only the page goes down here; the same program object keeps being used afterwards.
    await caja.tumbarPagina();

    const { pagina } = caja;
    // The typed cost coming back shows that the order was recovered, and the steps below continue
    // it without scanning again.
    await expect.poll(() => pagina.getByLabel('¿Cuánto costó todo?').inputValue()).toBe('300');
    await apretar(pagina, 'Atenderlo');
    await pagina.getByLabel('¿Cuánto recibes?').focus();
    await caja.teclear('6', '12.50');
    await apretar(pagina, 'Sumar al pedido');
    await pagina.getByText('Intercambio incluido:').waitFor();
    await pagina.getByLabel('Crédito de proveedor').press('Space');
    await pagina.keyboard.press('Enter');
    await conCursor(pagina.getByLabel('Fecha límite'));
    await conSusDatos(caja);
    await apretar(pagina, 'Reabastecer');

    // Stock is 10 + 24 bought + 6 from the exchange = 40. The debt is the 300 of the order plus
    // the 15 that the exchange adds, all on credit, and the 6 set aside change from 'pendiente' to
    // 'hecho'.
    const esperado = { existencia: 40, debe: 315, apartado: ['6 hecho'] };
    for (const una of [caja, otra]) await expect.poll(() => loQueVe(una)).toEqual(esperado);
  },
);
