import type { Identidad } from '../../../base/tipos/config.ts';
import type { EstadoIdentidad } from '../../../state/nube/identidad.ts';

/** 1: escribir la llave de una tienda que ya existe. 2: los tres datos que le faltan a la tienda. */
export type PasoDeInicio = 1 | 2;

export interface SituacionAlAbrir {
  identidadDelEquipo: Pick<EstadoIdentidad, 'comprobado' | 'codigo'>;
  tiendaId: string | null;
  /** La computadora recuerda esa tienda, pero perdió con qué demostrar que es de ella. */
  sinIdentidad: boolean;
  /** Los datos de la tienda, como están en su configuración. */
  identidad: Pick<Identidad, 'negocio' | 'correo'>;
  /** Quien está frente a la pantalla puede guardarlos. */
  puedeGuardar: boolean;
  /** Esta página ya dejó usar esa tienda: borrar el correo para escribir otro no la cierra. */
  yaEntro: boolean;
  /** Lo que se pidió en la ventana: dejar la llave para después, o escribirla. */
  pedido: 'tienda de prueba' | 'llave' | null;
}

/** Qué hay que resolver antes de usar la tienda; null si nada. */
export function decidirPaso({
  identidadDelEquipo: { comprobado, codigo },
  tiendaId,
  sinIdentidad,
  identidad: { negocio, correo },
  puedeGuardar,
  yaEntro,
  pedido,
}: SituacionAlAbrir): PasoDeInicio | null {
  // Lo que se cobrara en la de prueba se perdería: ni sin internet se ve.
  if (sinIdentidad) return 1;
  if (!comprobado) return null;
  if (!tiendaId && pedido === 'llave') return 1;
  if (codigo === 'SinTienda') return pedido ? null : 1;
  const completa = negocio !== '' && correo !== '';
  return tiendaId && !completa && puedeGuardar && !yaEntro ? 2 : null;
}
