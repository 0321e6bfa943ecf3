/*
 * Checks which period the report dialog starts with, given the range on view in the page behind
 * it. A small page publishes its range and opens the dialog on a click, as in real use, and the
 * dialog prints its period and dates.
 */
import { useState } from 'react';
import { expect, it } from 'vitest';
import { claveDia, sumarDias } from '../../base/fechas.ts';
import { type RangoFechas, rangoDeDias } from '../../reglas/periodo/periodo.ts';
import { useMostrarPeriodo } from '../../state/periodoALaVista.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, tocar, uno } from '../../ui/componentes/pruebas/dibujar.tsx';
import { useReporteComun } from './useReporteComun.ts';

const hace = (dias: number) => sumarDias(new Date(), -dias);

const Dialogo = () => {
  const { periodo, desde, hasta } = useReporteComun().datos;
  return <output>{[periodo, desde, hasta].filter(Boolean).join(' ')}</output>;
};

const Reportes = ({ rango }: { rango: RangoFechas }) => {
  useMostrarPeriodo(rango);
  const [abierto, abrir] = useState(false);
  // The dialog mounts only after the click. Its hook reads the visible period once, on its first
  // render, so the page has to have published it before then.
  return abierto ? (
    <Dialogo />
  ) : (
    <button type="button" onClick={() => abrir(true)}>
      PDF
    </button>
  );
};

// Days 6 to 0 back are seven days ending today and match the named week. Days 9 to 3 back are also
// seven, but end earlier, so they stay as dates.
it.each([
  ['lo que nadie eligió no cambia con qué empieza', hace(0), hace(0), 'mes'],
  ['el que tiene nombre se pone por su nombre', hace(6), hace(0), 'semana'],
  ['los demás, por sus fechas', hace(9), hace(3), `personalizado ${claveDia(hace(9))} ${claveDia(hace(3))}`],
])('el reporte empieza por el periodo que se está viendo: %s', (_, desde, hasta, empieza) => {
  dibujar(abrirTienda().con(<Reportes rango={rangoDeDias(desde, hasta)} />));
  tocar(uno('button'));
  expect(uno('output').textContent).toBe(empieza);
});
