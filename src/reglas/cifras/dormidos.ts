import { deClaveDia, diasEntre } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type { RenglonResumen, Resumenes } from '../../base/tipos/ventas.ts';
import { dineroParado } from '../existencias/valor.ts';

const CUANTOS = 6;

export interface ProductoDormido {
  producto: Producto;
  parado: Pesos;
  /** Días desde su última venta; null si nunca se ha vendido. */
  diasParado: number | null;
}

/** Lo que solo se devolvió también tiene renglón. */
const seVendio = (fila: Pick<RenglonResumen, 'cantidad'> | undefined) => !!fila && fila.cantidad > 0;

/** El último día en que se vendió cada uno; se deja de buscar cuando ya se encontraron todos. */
function ultimasVentas(ids: readonly string[], resumenes: Resumenes): Map<string, ClaveDia> {
  const ultimas = new Map<string, ClaveDia>();
  for (const clave of Object.keys(resumenes).sort().reverse()) {
    const faltan = ids.filter((id) => !ultimas.has(id));
    if (faltan.length === 0) break;
    const delDia = resumenes[clave]?.productos ?? {};
    for (const id of faltan) if (seVendio(delDia[id])) ultimas.set(id, clave);
  }
  return ultimas;
}

/** Lo que no se vendió en un periodo y más dinero tiene encima. Un paso por producto: revisar miles tarda. */
export function* productosDormidos(
  { productos, resumenes }: { productos: readonly Producto[]; resumenes: Resumenes },
  vendidos: readonly Pick<RenglonResumen, 'productoId' | 'cantidad'>[],
  ahora: Date,
): Generator<undefined, ProductoDormido[]> {
  const conVentas = new Set(vendidos.filter(seVendio).map((fila) => fila.productoId));
  // Solo se ordenan los que van quedando: el catálogo puede tener miles.
  const dormidos: { producto: Producto; parado: Pesos }[] = [];
  for (const producto of productos) {
    yield;
    if (conVentas.has(producto.id)) continue;
    const parado = dineroParado(producto);
    if (dormidos.length === CUANTOS && parado <= dormidos[CUANTOS - 1]!.parado) continue;
    const lugar = dormidos.findIndex((otro) => otro.parado < parado);
    dormidos.splice(lugar < 0 ? dormidos.length : lugar, 0, { producto, parado });
    dormidos.length = Math.min(dormidos.length, CUANTOS);
  }
  const ultimas = ultimasVentas(
    dormidos.map((d) => d.producto.id),
    resumenes,
  );
  return dormidos.map((dormido) => {
    const ultima = ultimas.get(dormido.producto.id);
    return { ...dormido, diasParado: ultima ? diasEntre(deClaveDia(ultima), ahora) : null };
  });
}
