/*
 * Joins the steps, the calculations and the execution of closing the drawer into one guided flow.
 * The figures derived by `derivarCorte` are what the steps, the summary, the objection and
 * `ejecutarCorteCaja` receive.
 */
import type { FlujoGuiado } from '../../ui/compartido/guiado/tipos.ts';
import {
  type CorteDerivado,
  comoQuedo,
  type DatosCorte,
  derivarCorte,
  objecionCorte,
  resumenCorte,
} from './datos.ts';
import { ejecutarCorteCaja } from './ejecutar.ts';
import { PASOS_CORTE } from './pasos.tsx';

/** El corte de caja, contado y explicado paso por paso. */
export const FLUJO_CORTE: FlujoGuiado<DatosCorte, CorteDerivado> = {
  id: 'corte_caja',
  titulo: 'Cerrar la caja',
  rapido: false,
  exito: 'Corte cerrado',
  pasos: PASOS_CORTE,
  // The expected amount is noted only if the shift is already summed. Otherwise the sales still
  // arriving would later look like money moved during the count.
  inicial: (_, { efectivoEnCaja, turnoSumado }) => ({
    conteo: {},
    motivo: '',
    pdf: '',
    esperadoAlAbrir: turnoSumado ? efectivoEnCaja : null,
  }),
  derivar: derivarCorte,
  resumen: resumenCorte,
  objecion: objecionCorte,
  ejecutar: ejecutarCorteCaja,
  hecho: comoQuedo,
};
