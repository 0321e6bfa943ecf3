/*
 * Checks that the payment receipt keeps the amount just received while its balance follows the
 * store, and that the date for paying the rest is asked of employees who hold the 'clientes'
 * permission and not of those who lack it.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, textos, tocar } from '../../componentes/pruebas/dibujar.tsx';
import { DialogoAbono } from './DialogoAbono.tsx';

it('el comprobante es del abono que se acaba de recibir, aunque otra caja reciba uno más', async () => {
  const tienda = abrirTienda({ clientes: [cliente({ deuda: 200, telefono: '5511112222' })] });
  tienda.t().abrirCaja(100);
  dibujar(tienda.con(<DialogoAbono clienteId="mora" onClose={() => {}} onOk={tienda.t().abonar} />));
  escribir(campo('Monto recibido'), '50');
  tocar(boton('Registrar abono'));
  // A second payment lands behind the first: 200 − 50 − 30 leaves 120 owed, while the received
  // amount must stay at 50.
  tienda.t().abonar('mora', 30);
  await tienda.alDia();
  expect(textos('.mv-resumen dd')).toEqual(['$50.00', '$120.00']);
});

it('el día en que paga lo demás solo se pregunta a quien lo puede guardar', () => {
  for (const permisos of [['fiar'], ['fiar', 'clientes']]) {
    const tienda = abrirTiendaComoEmpleado(permisos, { clientes: [cliente({ deuda: 200 })] });
    const quitar = dibujar(
      tienda.con(<DialogoAbono clienteId="mora" onClose={() => {}} onOk={tienda.t().abonar} />),
    );
    // A part payment leaves 150 owed, so the permission is what decides whether the date appears.
    escribir(campo('Monto recibido'), '50');
    expect(document.body.textContent.includes('Paga lo demás el')).toBe(permisos.includes('clientes'));
    // Clears the drawing before the next round, because the check reads the text of the whole
    // document.
    quitar(null);
  }
});
