/*
 * Turns the typed date and amounts into a figure for a day that was not recorded in the system,
 * and saves it. `derivar` reads the raw text against the store's context, and the summary,
 * objection, proposal and saving all work from that one result. Only `ejecutar` writes to the
 * store.
 */
import { leerMonto } from '../../base/dinero.ts';
import { fechaConDiaYAnio, formatearPesos } from '../../base/formatos.ts';
import type { CifraPrevia } from '../../base/tipos/catalogo.ts';
import type { ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import {
  armarCifraPrevia,
  type CifrasDeUnDia,
  cifrasPreviasPorDia,
} from '../../reglas/caja/cifrasPrevias.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { leerDiaISO, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_DIA_ANTERIOR } from './diaAnterior.pasos.tsx';

/**
 * Holds what was typed, unparsed, so half-written input survives until `derivar` can read it.
 */
export type DatosDiaAnterior = {
  fecha: ClaveDia | '';
  vendido: string;
  ganancia: string;
};

export interface DiaAnteriorDerivado {
  /** "sábado, 19 de diciembre de 2026"; vacío si todavía no es un día. */
  dia: string;
  /**
   * Null means the text is not an amount; 0 is a valid reading and must not be treated as missing.
   */
  vendido: Pesos | null;
  ganancia: Pesos | null;
  cifra: CifraPrevia | null;
  /** Por qué no se puede apuntar. */
  error: string | null;
  /** Lo que ya estaba apuntado ese día. */
  antes: CifrasDeUnDia | null;
}

/** De antes nadie apunta sus ventas: el año está mal escrito. */
const PRIMERA_FECHA = '2000';

function derivar(
  datos: DatosDiaAnterior,
  { diasDeVenta, cifrasPrevias }: ContextoFlujo,
): DiaAnteriorDerivado {
  // ISO dates sort as text, so comparing strings is enough: '0026-12-20' falls below '2000' and is
  // dropped, as is the empty string. A date that passes must still exist, which rules out
  // '2026-11-31'.
  const fecha = datos.fecha >= PRIMERA_FECHA ? leerDiaISO(datos.fecha) : null;
  // `ahora` is read on each derivation, so the limit for past days follows the clock.
  const armada = armarCifraPrevia(datos, { ...diasDeVenta, ahora: new Date() });
  return {
    dia: fecha ? fechaConDiaYAnio(fecha) : '',
    vendido: leerMonto(datos.vendido),
    ganancia: leerMonto(datos.ganancia),
    cifra: fecha && 'cifra' in armada ? armada.cifra : null,
    error: armada.error ?? null,
    antes: (fecha && cifrasPreviasPorDia(cifrasPrevias).get(datos.fecha)) || null,
  };
}

const dichas = ({ vendido, ganancia }: CifrasDeUnDia): string =>
  `${formatearPesos(vendido)} vendidos y ${formatearPesos(ganancia)} de ganancia`;

/**
 * The replacement line has a value only if the day already had a figure.
 */
const resumen = (
  _: DatosDiaAnterior,
  { dia, vendido, ganancia, antes }: DiaAnteriorDerivado,
): RenglonResumen[] => [
  { clave: 'fecha', etiqueta: 'Día', valor: dia, fuerte: true },
  { clave: 'vendido', etiqueta: 'Vendido', valor: vendido === null ? null : formatearPesos(vendido) },
  { clave: 'ganancia', etiqueta: 'Ganancia', valor: ganancia === null ? null : formatearPesos(ganancia) },
  { clave: 'antes', etiqueta: 'Se reemplazará', valor: antes && dichas(antes) },
];

/** Lo que se vendió un día en que no se usó el sistema. */
export const FLUJO_DIA_ANTERIOR: FlujoGuiado<DatosDiaAnterior, DiaAnteriorDerivado> = {
  id: 'dia_anterior',
  titulo: 'Ponte al corriente',
  rapido: true,
  exito: 'Día apuntado',
  pasos: PASOS_DIA_ANTERIOR,
  // A date that cannot be read starts out empty, so its step asks for it again. Amounts are kept
  // as text even when they arrive as numbers.
  inicial: ({ fecha, vendido, ganancia }) => ({
    fecha: leerDiaISO(fecha) ? textoDe(fecha) : '',
    vendido: textoDe(vendido),
    ganancia: textoDe(ganancia),
  }),
  derivar,
  resumen,
  // Stays silent until all three answers can be read, because a missing one is a question to ask
  // and not a reason to refuse. Null checks let a profit of 0 through.
  objecion: (_, { dia, vendido, ganancia, error }) =>
    dia && vendido !== null && ganancia !== null ? error : null,
  // The store is called only with a built figure. On failure its own message comes first, then the
  // derived error, then the general one.
  ejecutar(tienda, _, { dia, cifra, error, antes }) {
    const apuntada = cifra && tienda.apuntarCifraPrevia(cifra);
    if (!cifra || !apuntada || apuntada.error !== undefined)
      return noSeHizo(apuntada?.error ?? error ?? 'No se pudo apuntar ese día.');
    return seHizo(
      `Listo: el ${dia} quedó con ${dichas(cifra)}.${antes ? ' Reemplazó la cifra anterior.' : ''} Ya cuenta en tus reportes y comparaciones.`,
      { modulo: 'resumen', ancla: 'ponte', etiqueta: 'Ponte al corriente' },
    );
  },
  hecho: (_, { dia }) => dia,
  propuesta: (_, { dia, cifra, antes }) =>
    cifra
      ? `${antes ? 'reemplazar la cifra del' : 'apuntar el'} ${dia}: ${dichas(cifra)}`
      : 'apuntar ese día',
};
