/*
 * Draws a small picture for each chart shape from one table keyed by `FormaGrafica`, so a new
 * shape in that type needs an entry here to compile.
 */
import type { ReactNode } from 'react';
import type { FormaGrafica } from '../../../reglas/taller/tipos.ts';

/**
 * Columns grow up from the bottom edge at 28: height 12 gives y 16, and height 8 resting on
 * another 8 gives y 12. The key includes `sobre` because stacked pieces share the same x.
 */
const columna = (x: number, alto: number, ancho = 6, sobre = 0, tenue = false) => (
  <rect
    key={`${x} ${sobre}`}
    x={x}
    y={28 - alto - sobre}
    width={ancho}
    height={alto}
    rx="1"
    opacity={tenue ? 0.45 : undefined}
  />
);

const PASTEL = (
  <>
    <circle cx="24" cy="14" r="12" opacity="0.35" />
    <path d="M24 14V2a12 12 0 1 1-9.7 4.9z" />
  </>
);

/**
 * The ring reuses the pie and lays a smaller circle over its centre.
 */
const DIBUJOS: Readonly<Record<FormaGrafica, ReactNode>> = {
  columnas: [columna(6, 12), columna(16, 20), columna(26, 9), columna(36, 24)],
  barras: [34, 22, 40].map((largo, i) => (
    <rect key={largo} x="4" y={3 + 7 * i} width={largo} height="5" rx="1" />
  )),
  lineas: <path d="M2 22 12 14 22 18 32 6 46 10" fill="none" stroke="currentColor" strokeWidth="2.2" />,
  area: <path d="M2 26V20L12 12 22 16 32 6 46 9V26z" opacity="0.55" />,
  apiladas: [
    [6, 8, 8],
    [18, 10, 12],
    [30, 6, 6],
  ].flatMap(([x, abajo, arriba]) => [columna(x!, abajo!, 8, 0, true), columna(x!, arriba!, 8, abajo)]),
  dona: (
    <>
      {PASTEL}
      <circle cx="24" cy="14" r="6" className="icono-forma-hueco" />
    </>
  ),
  pastel: PASTEL,
};

export const IconoForma = ({ forma }: { forma: FormaGrafica }) => (
  <svg width="48" height="28" viewBox="0 0 48 28" fill="currentColor" aria-hidden="true">
    {DIBUJOS[forma]}
  </svg>
);
