/*
 * Drives the board by its buttons, then reads the saved list and the workshop document to check
 * that cards keep their order and that the PDF receives a copy with its own id.
 */
import { expect, it } from 'vitest';
import { rangoDeHoy } from '../../../../reglas/periodo/periodo.ts';
import { leerDocumentoTaller } from '../../../../state/taller.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, dibujar, textos, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { TableroComparaciones } from './TableroComparaciones.tsx';

it('las comparaciones se guardan como quedaron y se llevan al PDF con su propia copia', () => {
  const hoy = rangoDeHoy(new Date());
  dibujar(abrirTienda().con(<TableroComparaciones rangoA={hoy} rangoB={hoy} />));
  for (const cual of ['Tickets y ticket promedio', 'Formas de pago']) {
    // Adding a quick comparison closes the list, so it has to be opened again on each turn.
    tocar(boton('✦ Rápidas'));
    tocar(boton(cual));
  }
  const titulos = () => textos('.lz-titulo');
  // New cards go in at the front, so the last one picked comes first.
  expect(titulos()).toEqual(['Cómo te pagaron', 'Tickets']);
  tocar(boton('Duplicar'));
  tocar(uno('[data-tipo="tabla"] [aria-label="Quitar"]'));
  expect(titulos()).toEqual(['Cómo te pagaron', 'Cómo te pagaron']);

  tocar(boton('Llevar al PDF'));
  const guardadas = JSON.parse(localStorage.getItem('tarvi.comparaciones.v1') ?? '[]');
  const [hoja] = leerDocumentoTaller().arbol;
  const claves = [...guardadas, ...(hoja?.tipo === 'pieza' ? hoja.lienzo.elementos : [])].map(({ id }) => id);
  // Two saved cards and one piece in the PDF make 3 ids; a copy that kept its card's id would
  // leave 2.
  expect(new Set(claves).size).toBe(3);
});
