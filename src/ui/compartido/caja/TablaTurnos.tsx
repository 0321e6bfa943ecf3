/*
 * Lists shifts as table rows, with columns defined once outside the component and filtered on each
 * render by what the viewer may see. Cells read straight from the corte, and several add a small
 * note under the main figure. The remaining props go on to the generic table untouched.
 */
import type { ReactNode } from 'react';
import { formatearFecha, formatearHora, formatearPesos } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { minutosEntre, textoDuracion } from '../../../reglas/accesos/rangos.ts';
import { type ColumnaDeTabla, Tabla } from '../../componentes/listas/Tabla.tsx';
import { DiferenciaDeCorte } from './DiferenciaDeCorte.tsx';
import './TablaTurnos.css';

interface PropiedadesDeTurnos {
  cortes: readonly Corte[];
  ocultarQuien?: boolean;
  /** Sin lo que debía haber: quien cuenta a ciegas no lo ve. */
  ciego?: boolean;
  /**
   * Reaches Tabla too, and also sets data-al-ras here; false turns into undefined so that the
   * attribute is absent.
   */
  sinMarco?: boolean;
}

/**
 * A falsy nota draws nothing, which lets callers pass a condition joined to its text with &&.
 */
const conNota = (cifra: ReactNode, nota: ReactNode) => (
  <>
    {cifra}
    {nota && <small>{nota}</small>}
  </>
);

/**
 * de marks the columns that can be hidden; those without it are always shown.
 */
const COLUMNAS: readonly (ColumnaDeTabla<Corte> & { de?: 'quien' | 'esperado' })[] = [
  { titulo: 'Día', celda: ({ hasta, desde }) => formatearFecha(hasta ?? desde) },
  {
    de: 'quien',
    titulo: 'Quién',
    lado: 'izquierda',
    crece: 1,
    // If Beto opened and Luz closed, it shows Luz with 'abrió Beto'. The same name in both gives
    // no note, and no name at all gives a dash.
    celda: ({ cerroNombre, empleado }) =>
      conNota(
        <strong>{cerroNombre || empleado || '—'}</strong>,
        cerroNombre && empleado && cerroNombre !== empleado && `abrió ${empleado}`,
      ),
  },
  { titulo: 'Abrió', celda: ({ desde }) => desde && formatearHora(desde) },
  {
    titulo: 'Cerró',
    // The duration needs desde; without it only the closing hour is shown.
    celda: ({ desde, hasta }) =>
      conNota(formatearHora(hasta), desde && textoDuracion(minutosEntre(desde, hasta, hasta))),
  },
  { titulo: 'Fondo', celda: ({ fondo }) => formatearPesos(fondo) },
  {
    titulo: 'Vendido',
    celda: ({ vendido, tickets }) =>
      conNota(<strong>{formatearPesos(vendido)}</strong>, contarCon(tickets, 'ticket', 'tickets')),
  },
  { titulo: 'Salidas', celda: ({ salidas }) => (salidas ? formatearPesos(salidas) : <small>—</small>) },
  { de: 'esperado', titulo: 'Debía haber', celda: ({ esperado }) => formatearPesos(esperado) },
  {
    titulo: 'Contó',
    celda: ({ contado, retirado }) =>
      conNota(formatearPesos(contado), retirado > 0 && `retiró ${formatearPesos(retirado)}`),
  },
  {
    de: 'esperado',
    titulo: 'Diferencia',
    // Hidden together with 'Debía haber' when ciego: a count of 480 with 20 missing would reveal
    // the expected 500.
    celda: ({ diferencia }) => <DiferenciaDeCorte diferencia={diferencia} />,
  },
];

/** Cada apertura con su cierre. */
export const TablaTurnos = ({
  ocultarQuien = false,
  ciego = false,
  cortes,
  ...tabla
}: PropiedadesDeTurnos) => (
  <div className="tabla-turnos" data-al-ras={tabla.sinMarco || undefined}>
    <Tabla
      {...tabla}
      nombre="Turnos y cortes"
      filas={cortes}
      clave={({ id }) => id}
      columnas={COLUMNAS.filter(
        ({ de }) => !((de === 'quien' && ocultarQuien) || (de === 'esperado' && ciego)),
      )}
    />
  </div>
);
