/*
 * Lists the device actions offered to the user, with the wording of each option.
 */
import type { OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';

export type AccionAparato = 'imprimir_ticket' | 'reimprimir_ticket' | 'imprimir_corte' | 'abrir_cajon';

/**
 * The type rejects an id outside AccionAparato but does not demand that each one be present, so a
 * new action also has to be added here to be offered.
 */
export const ACCIONES_APARATO: readonly OpcionGuiada<AccionAparato>[] = [
  {
    id: 'imprimir_ticket',
    titulo: 'Imprimir el último ticket',
    detalle: 'El de la última venta cobrada en esta sesión',
  },
  {
    id: 'reimprimir_ticket',
    titulo: 'Reimprimir un ticket anterior',
    detalle: 'Una copia de una venta ya cobrada',
  },
  {
    id: 'imprimir_corte',
    titulo: 'Imprimir el último corte',
    detalle: 'El corte de caja más reciente, ya cerrado',
  },
  {
    id: 'abrir_cajon',
    titulo: 'Abrir el cajón de dinero',
    detalle: 'Sin venta; queda anotado quién lo abrió',
  },
];
