import { lazy } from 'react';

/** Los controles del tablero llegan juntos, la primera vez que hace falta uno. */
export const cargarKit = () => import('../kit/kit.ts');

export const TablaDePieza = lazy(async () => ({ default: (await cargarKit()).TablaDePieza }));
export const LineaTiempo = lazy(async () => ({ default: (await cargarKit()).LineaTiempo }));
export const Ficha = lazy(async () => ({ default: (await cargarKit()).Ficha }));
export const Progreso = lazy(async () => ({ default: (await cargarKit()).Progreso }));
export const MedidorDeBarras = lazy(async () => ({ default: (await cargarKit()).MedidorDeBarras }));
