/*
 * Follows one customer's credit account through a payment and a return, working the desktop
 * program with keyboard and scanner. The constants describe a debt of 60 that is written to the
 * cloud before the program opens. The test pays 25, brings back one piece worth 20, and polls the
 * cloud until customer, sale, stock and drawer agree. The constants have to stay consistent with
 * one another, because the final figures come from them: 60 − 25 − 20 = 15.
 */
import { expect } from 'vitest';
import type { MovimientoCaja } from '../../src/base/tipos/caja.ts';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { Cliente } from '../../src/base/tipos/clientes.ts';
import type { Venta } from '../../src/base/tipos/ventas.ts';
import { cargo, cliente, linea, venta } from '../../src/reglas/clientes/ejemplos.prueba.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { contestar, darEnter } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';

const ayer = new Date(Date.now() - 86_400_000);
const CODIGO = '7501055310241';
/**
 * The price today is 22, but the sale below charged 60 for three, or 20 each. A return worth 20
 * therefore shows that the price paid counts and not the current one.
 */
const REFRESCO: Producto = {
  ...PRODUCTOS_DEMO[0]!,
  precio: 22,
  costo: 12,
  stock: 10,
  codigo: '7501055310241',
};
/** Se llevó tres refrescos a $20 y todavía no paga nada. */
const FIADA: Venta = venta({
  id: 'fiada',
  hora: ayer,
  clienteId: 'chayo',
  lineas: [linea({ productoId: REFRESCO.id, nombre: REFRESCO.nombre, cantidad: 3, total: 60, costo: 36 })],
  total: 60,
  costo: 36,
  ganancia: 24,
  fiado: 60,
  fiadoOriginal: 60,
  cobrado: 0,
  gananciaRealizada: 0,
  pagos: [{ metodo: 'fiado', monto: 60 }],
});
/**
 * The debt, the single charge and the credit left on the sale must be the same 60, and `ventaId`
 * ties the charge to that sale.
 */
const CHAYO: Cliente = cliente({
  id: 'chayo',
  nombre: 'Chayo',
  telefono: '5550101103',
  deuda: 60,
  limite: 300,
  movimientos: [cargo({ fecha: ayer, monto: 60, saldo: 60, ventaId: FIADA.id })],
});

prueba(
  'un cliente abona con el lector estorbando, y lo que devuelve le baja la deuda',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta } = await abrirTienda({ config: LA_ESQUINA });
    nube.escribir(`${ruta}/productos/${REFRESCO.id}`, REFRESCO);
    nube.escribir(`${ruta}/clientes/${CHAYO.id}`, CHAYO);
    nube.escribir(`${ruta}/ventas/${FIADA.id}`, FIADA);
    const programa = await abrir({ nube, banco: '' });
    // The second segment of `ruta` is the shop's id.
    await vincular(programa, nube, ruta.split('/')[1]!);
    const { pagina } = programa;
    const apretar = (name: string | RegExp) => darEnter(pagina.getByRole('button', { name }));

    await pagina.locator('.rail [data-modulo="fiado"]').last().press('Enter');
    // Waits until the only customer is listed, so the search has something to find.
    await pagina.getByText('1 de 1', { exact: true }).waitFor();
    await pagina.getByLabel('Buscar cliente por nombre o teléfono').focus();
    await programa.teclear('chayo');
    const monto = pagina.getByLabel('Monto recibido');
    await monto.waitFor();
    await apretar('Abrir caja');
    await pagina.getByLabel('Fondo inicial').waitFor();
    await programa.teclear('100');
    // Opening the drawer took the focus away; until it returns to the amount, the next keys would
    // land elsewhere.
    await expect.poll(() => monto.evaluate((campo) => campo === document.activeElement)).toBe(true);

    // El código trae su propio Enter: ni cambia el monto ni salda la cuenta.
    await pagina.keyboard.type('2');
    // Nadie suelta el teclado y escanea en menos.
    await pagina.waitForTimeout(400);
    await programa.escanear(CODIGO);
    // With the 2 typed before the scan this makes 25, the payment checked at the end.
    await programa.teclear('5');
    await pagina.getByText('Abono registrado').first().waitFor();
    await contestar(pagina);

    await apretar('Ver cuenta');
    await apretar('Hacer devolución');
    await pagina.getByText('1 ticket', { exact: true }).waitFor();
    const buscador = pagina.getByLabel('Productos que recuerdes del ticket');
    await programa.escanear(CODIGO);
    // The scanned code must turn into the product's name, added after the customer's.
    await expect.poll(() => buscador.inputValue()).toBe(`Chayo ${REFRESCO.nombre}`);
    await darEnter(buscador);
    await darEnter(pagina.locator('.dv-renglon:focus'));
    await pagina.getByLabel('¿Cuántas piezas trajo?').fill('1');
    await apretar('No era lo que pidió');
    await apretar(/^Vuelve al estante/);
    await apretar('Le bajo lo que debe');
    await pagina.getByText('Le bajas $20.00 de lo que debe Chayo.').waitFor();
    await apretar('Registrar devolución');
    await pagina.getByText(/^Devolución registrada: 1 pz/).waitFor();

    // Gathers in one object what the payment and the return change across several documents, so
    // the poll passes only when they all agree. Movements are sorted as text, which fixes their
    // order whatever the order they were saved in.
    const guardado = () => {
      const { deuda, movimientos } = nube.leer<Cliente>(`${ruta}/clientes/chayo`)!;
      return {
        deuda,
        movimientos: movimientos.map(({ tipo, monto: cuanto }) => `${tipo} ${cuanto}`).sort(),
        fiado: nube.leer<Venta>(`${ruta}/ventas/fiada`)!.fiado,
        stock: nube.leer<Producto>(`${ruta}/productos/${REFRESCO.id}`)!.stock,
        cajon: nube
          .leerTodos<MovimientoCaja>(`${ruta}/movsCaja`)
          .map(({ tipo, monto: cuanto }) => `${tipo} ${cuanto}`),
      };
    };
    // Debt and sale both drop from 60 to 15, and stock goes from 10 to 11 with the piece put back
    // on the shelf. The drawer may hold other movements, so only the payment of 25 is required.
    await expect.poll(guardado, { timeout: 10_000 }).toEqual({
      deuda: 15,
      movimientos: ['abono 20', 'abono 25', 'cargo 60'],
      fiado: 15,
      stock: 11,
      cajon: expect.arrayContaining(['abono 25']),
    });
  },
);
