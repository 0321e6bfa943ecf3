/*
 * Opens a register shift with a starting amount of change. Typed or preset input is kept as text
 * and turned into rounded pesos on derivation, and that derived figure feeds the summary, the
 * opening call and the messages. A register that is already open is caught by the objection, and
 * execution still handles a refusal from the store.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_ABRIR_CAJA } from './abrirCaja.pasos.tsx';

export type DatosApertura = { fondo: string };
export interface AperturaDerivada {
  fondo: Pesos;
}

/** Empieza un turno con el dinero que hay para dar cambio. */
export const FLUJO_ABRIR_CAJA: FlujoGuiado<DatosApertura, AperturaDerivada> = {
  id: 'abrir_caja',
  titulo: 'Abrir la caja',
  rapido: true,
  exito: 'Caja abierta',
  pasos: PASOS_ABRIR_CAJA,
  inicial: ({ fondo }) => ({ fondo: textoDe(fondo) }),
  // Rounding here, once, keeps the amount shown equal to the amount passed to the store.
  derivar: ({ fondo }) => ({ fondo: redondearPesos(leerDecimal(fondo)) }),
  resumen: (_, { fondo }) => [
    {
      clave: 'fondo',
      etiqueta: 'Fondo inicial',
      valor: fondo > 0 ? formatearPesos(fondo) : null,
      fuerte: true,
    },
  ],
  objecion: (_, __, { caja }) =>
    caja.abierta ? 'Ya hay una caja abierta. Haz su corte antes de abrir otra.' : null,
  ejecutar(tienda, _, { fondo }) {
    // Read before the attempt, so a refusal is explained by the state the register had beforehand.
    const yaAbierta = tienda.caja.abierta;
    if (tienda.abrirCaja(fondo))
      return seHizo(
        `Caja abierta con ${formatearPesos(fondo)} de fondo. Ya se puede cobrar y recibir abonos.`,
        {
          modulo: 'flujo-caja',
          vista: 'corte',
          ancla: 'caja:turno',
          etiqueta: 'Caja abierta',
        },
      );
    return noSeHizo(
      yaAbierta
        ? 'No pude abrir la caja: ya hay una abierta.'
        : 'No pude abrir la caja, así que no toqué nada.',
    );
  },
  hecho: (_, { fondo }) => `Fondo de ${formatearPesos(fondo)}`,
  propuesta: (_, { fondo }) => `abrir la caja con ${formatearPesos(fondo)} de fondo`,
};
