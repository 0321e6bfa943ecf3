/*
 * Checks that saving the customer form sends just what was typed in it. The limit and phone change
 * in the store while the form is open, the form edits the reference alone, and all three changes
 * must survive the save.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { abrirTienda } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, escribir, teclear, uno } from '../../componentes/pruebas/dibujar.tsx';
import { DatosDelCliente } from './DatosDelCliente.tsx';

it('un formulario abierto no regresa lo que otra caja cambió del cliente', async () => {
  const tienda = abrirTienda({ clientes: [cliente({ limite: 500, telefono: '5511112222' })] });
  dibujar(tienda.con(<DatosDelCliente open clienteId="mora" onClose={() => {}} />));
  // Comes after the form is drawn, so the form opened with 500 and the old phone.
  tienda.t().editarCliente('mora', { limite: 0, telefono: '5533334444' });
  await tienda.alDia();
  escribir(uno<HTMLInputElement>('input[placeholder="El del taller"]'), 'El herrero');
  uno('input[placeholder="El del taller"]').focus();
  teclear('Enter');
  await tienda.alDia();
  expect(tienda.t().clientes).toMatchObject([
    { referencia: 'El herrero', limite: 0, telefono: '5533334444' },
  ]);
});
