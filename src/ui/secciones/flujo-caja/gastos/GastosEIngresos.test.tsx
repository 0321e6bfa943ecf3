/*
 * Checks on the mounted screen which period is visible after saving a gasto and after arriving
 * through navigation. The first test saves three in a row against the same store, so each
 * expectation depends on where the previous save left the range.
 */
import { expect, it } from 'vitest';
import { claveDia } from '../../../../base/fechas.ts';
import { sumarDiasAFecha } from '../../../../reglas/periodo/periodo.ts';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import {
  boton,
  campo,
  dibujar,
  escribir,
  textos,
  tocar,
  uno,
} from '../../../componentes/pruebas/dibujar.tsx';
import { GastosEIngresos } from './GastosEIngresos.tsx';

it('un gasto de otro día se ve al guardarlo, y uno de hoy no mueve el periodo', async () => {
  const tienda = abrirTienda();
  dibujar(tienda.con(<GastosEIngresos />));
  const registrar = async (monto: string, dia: Date) => {
    tocar(boton('Registrar gasto'));
    escribir(campo('Cuánto'), monto);
    escribir(campo('Cuándo se pagó'), claveDia(dia));
    tocar(boton('Guardar gasto'));
    await tienda.alDia();
  };
  // Reads the amounts of the rows on view, which requires their category to be open.
  const aLaVista = () => textos('.fc-registro-monto');

  await registrar('80', new Date());
  // The range already covers today, so nothing is moved and the category stays closed. The total
  // shows in the breakdown, but no row does.
  expect(aLaVista()).toEqual([]);
  expect(uno('.fc-dos').textContent).toContain('$80.00');
  await registrar('33', sumarDiasAFecha(new Date(), -1));
  // Yesterday is outside the range, so the screen moves there and opens the category. The 80 of
  // today is no longer in the period.
  expect(aLaVista()).toEqual(['$33.00']);

  // Uno fijo que todavía no empieza.
  tocar(boton('Registrar gasto'));
  escribir(campo('Cuánto'), '1500');
  tocar(boton('Se repite'));
  // There is no past charge to show, so the screen has to look ahead to the first one, 20 days
  // from now.
  escribir(campo('Desde cuándo'), claveDia(sumarDiasAFecha(new Date(), 20)));
  tocar(boton('Guardar gasto'));
  await tienda.alDia();
  expect(aLaVista()).toEqual(['$1,500.00']);
});

it('quien llega por los gastos de varios días los ve todos', async () => {
  const tienda = abrirTienda();
  const antier = sumarDiasAFecha(new Date(), -2);
  tienda
    .t()
    .registrarGasto({ monto: 450, categoria: 'Luz', metodoPago: 'transferencia', fechaRegistro: antier });
  // Requested before drawing, so the range must come from the landing: from two days ago until
  // today.
  pedirNavegacion({ modulo: 'flujo-caja', vista: 'gastos', desde: antier });
  dibujar(tienda.con(<GastosEIngresos />));
  await tienda.alDia();
  expect(uno('.cuatro-datos').textContent).toContain('Gastos del periodo$450.00');
});
