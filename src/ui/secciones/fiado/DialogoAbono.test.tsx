import { expect, it } from 'vitest';
import { cliente } from '../../../reglas/clientes/ejemplos.prueba.ts';
import { boton, campo, dibujar, escribir, textos, tocar } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../temas/pruebas/tiendaDePrueba.tsx';
import { DialogoAbono } from './DialogoAbono.tsx';

it('el comprobante es del abono que se acaba de recibir, aunque otra caja reciba uno más', async () => {
  const tienda = abrirTienda({ clientes: [cliente({ deuda: 200, telefono: '5511112222' })] });
  tienda.t().abrirCaja(100);
  dibujar(tienda.con(<DialogoAbono clienteId="mora" onClose={() => {}} onOk={tienda.t().abonar} />));
  escribir(campo('Monto recibido'), '50');
  tocar(boton('Registrar abono'));
  tienda.t().abonar('mora', 30);
  await tienda.alDia();
  expect(textos('.mv-resumen dd')).toEqual(['$50.00', '$120.00']);
});
