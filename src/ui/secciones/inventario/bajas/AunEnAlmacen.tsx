/*
 * Lists discontinued products in three groups: still selling, stored, and already gone. Each row
 * gets a note on its quantities and buttons that hand the product back to the parent, which does
 * the actual work. Names and units come from the current product when the store still has it, and
 * otherwise from what the discontinued record kept.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Baja } from '../../../../base/tipos/existencias.ts';
import type { BajaConReparto } from '../../../../reglas/existencias/bajas.ts';
import { haceDiasTexto } from '../../../../reglas/existencias/mermas.ts';
import { costoDeCantidad } from '../../../../reglas/existencias/valor.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';

interface Propiedades {
  bajas: readonly BajaConReparto[];
  alDarSalida: (productoId: IdDe<'producto'>) => void;
  alPonerEnVenta: (baja: Baja, hay: number) => void;
}

/** Lo dado de baja: lo que todavía se vende, lo guardado y lo que ya salió. */
export function AunEnAlmacen({ bajas, alDarSalida, alPonerEnVenta }: Propiedades) {
  const { getProducto, oculta } = useStore((t) => ({ getProducto: t.getProducto, oculta: t.oculta }));

  const nota = ({ doc, hay, guardado, enVenta, vendiendo }: BajaConReparto): string => {
    // The product may no longer be in the store; the copy kept in the record still gives the unit
    // and the cost that the note needs.
    const prod = getProducto(doc.productoId) ?? doc.foto;
    const desde = `desde ${haceDiasTexto(doc.desde, new Date())}`;
    // Selling is checked first, so such a row speaks of what is for sale and what is stored,
    // without value or age. With 3 for sale and 0 stored, the second half says "nada en almacén".
    if (vendiendo) {
      const enAlmacen = guardado > 0 ? cantidadDeProducto(guardado, prod) : 'nada';
      return `Quedan ${cantidadDeProducto(enVenta, prod)} a la venta · ${enAlmacen} en almacén`;
    }
    if (hay <= 0) return `Salió todo · ${desde}`;
    // The value passes through oculta after formatting, so the store decides whether the amount
    // can be seen.
    const vale = oculta(formatearPesos(costoDeCantidad(prod, hay)));
    return `Hay ${cantidadDeProducto(hay, prod)} · vale ${vale} · ${desde}`;
  };
  // An empty group draws nothing, not even its title. Without a title, the list still gets
  // "Guardados" as its name. «Darle salida» needs both stock left and a product that still exists
  // in the store, while «Poner en venta» is offered in every row.
  const grupo = (titulo: string | undefined, suyas: readonly BajaConReparto[]) =>
    suyas.length > 0 && (
      <Panel titulo={titulo} alRas>
        <Renglones nombre={titulo ?? 'Guardados'}>
          {suyas.map((baja) => (
            <Renglon
              key={baja.doc.id}
              data-baja={baja.doc.productoId}
              titulo={(getProducto(baja.doc.productoId) ?? baja.doc).nombre}
              nota={nota(baja)}
            >
              {baja.hay > 0 && getProducto(baja.doc.productoId) && (
                <Boton tipo="renglon-discreto" onClick={() => alDarSalida(baja.doc.productoId)}>
                  Darle salida
                </Boton>
              )}
              <Boton tipo="renglon" onClick={() => alPonerEnVenta(baja.doc, baja.hay)}>
                Poner en venta
              </Boton>
            </Renglon>
          ))}
        </Renglones>
      </Panel>
    );

  // The three filters split the list with no overlap: a product still selling stays in the first
  // group even with nothing left, and the rest divide by whether any stock remains.
  const vendiendo = bajas.filter((baja) => baja.vendiendo);
  const guardados = bajas.filter((baja) => !baja.vendiendo && baja.hay > 0);
  const sinNada = bajas.filter((baja) => !baja.vendiendo && baja.hay <= 0);
  // The empty message looks only at the first two groups, so it can appear above «Ya sin
  // existencia». The stored group gets a title only when the selling group comes before it.
  return (
    <>
      {vendiendo.length + guardados.length === 0 && (
        <Vacio title="No tienes productos dados de baja guardados en tu bodega." />
      )}
      {grupo('Se venden hasta agotarse', vendiendo)}
      {grupo(vendiendo.length > 0 ? 'Guardados' : undefined, guardados)}
      {grupo('Ya sin existencia', sinNada)}
    </>
  );
}
