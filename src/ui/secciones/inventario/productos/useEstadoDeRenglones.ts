/*
 * Builds a lookup that works out the state of one row from its product and typed text, remembering
 * the last answer for each product. A new accion, comun or nombres discards all those answers, so
 * callers need to pass stable references.
 */
import { useMemo } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { NombresDeEdicion } from '../../../../reglas/productos/edicionCambios.ts';
import {
  type AccionDeLoteId,
  type EleccionDeLote,
  type EstadoRenglonLote,
  estadoRenglonLote,
} from '../../../../reglas/productos/edicionDeVarios.ts';

/** Cómo va cada renglón. Al teclear en uno, los demás no se vuelven a calcular. */
export function useEstadoDeRenglones(
  accion: AccionDeLoteId,
  comun: EleccionDeLote,
  nombres: NombresDeEdicion,
): (producto: Producto, valor: string) => EstadoRenglonLote {
  return useMemo(() => {
    // Keys are product objects, not ids: a replaced product misses and is computed afresh, and
    // dropped ones can be collected.
    const calculados = new WeakMap<Producto, { valor: string; estado: EstadoRenglonLote }>();
    return (producto, valor) => {
      const previo = calculados.get(producto);
      if (previo?.valor === valor) return previo.estado;
      const estado = estadoRenglonLote(producto, accion, valor, { comun, ahora: Date.now(), ...nombres });
      calculados.set(producto, { valor, estado });
      return estado;
    };
  }, [accion, comun, nombres]);
}
