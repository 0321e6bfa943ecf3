import { expect, it } from 'vitest';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { boton, campo, dibujar, escribir, tocar } from '../../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../../../temas/pruebas/tiendaDePrueba.tsx';
import { PestanaCorte } from './PestanaCorte.tsx';

it('quien se asoma a otra parte a medio contar sigue donde iba; en otro turno se empieza de nuevo', async () => {
  const config = { ...CONFIG_INICIAL, caja: { ...CONFIG_INICIAL.caja, corteCiego: true } };
  const tienda = abrirTienda({ config });
  tienda.t().abrirCaja(500);
  const dibujarDeNuevo = dibujar(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  escribir(campo('$200'), '3');

  dibujarDeNuevo(null);
  dibujarDeNuevo(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  expect(campo('$200').value).toBe('3');

  dibujarDeNuevo(null);
  tienda.t().cerrarCaja(600);
  await new Promise((seguir) => setTimeout(seguir, 5));
  tienda.t().abrirCaja(500);
  dibujarDeNuevo(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  expect(campo('$200').value).toBe('');
});
