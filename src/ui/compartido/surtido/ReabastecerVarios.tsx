/*
 * Records one delivery that brought several products, with a row for each and a single payment for
 * the whole. The typed text sits in escrito.renglones by product id; filaDeReabasto turns each
 * entry into a row, the rows are summed into the total, and that total feeds leerPagoDelPedido
 * along with the supplier and the drawer. ListaDeVarios draws the table and hands back the
 * finished rows on saving, which become the items of one recibirPedido call.
 */
import { useMemo } from 'react';
import { aPesos } from '../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { cantidadDeProducto } from '../../../reglas/productos/unidades.ts';
import { intercambiosPendientes } from '../../../reglas/proveedores/apartados.ts';
import { leerPagoDelPedido } from '../../../reglas/proveedores/pagoDelPedido.ts';
import {
  avisoSurtidoPorPieza,
  type BorradorDeRenglon,
  previaRenglonReabasto,
  proveedorComun,
  RENGLON_VACIO,
  totalDeRenglones,
} from '../../../reglas/proveedores/renglonDeReabasto.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { IconArrowDown, IconCash } from '../../componentes/iconos/iconos.ts';
import { Columna, Columnas } from '../../componentes/ventanas/Columnas.tsx';
import { CampoConUnidad } from '../productos/CampoConUnidad.tsx';
import { ListaDeVarios, type PropiedadesDeVarios } from '../productos/ListaDeVarios.tsx';
import type { NotaDeFila } from '../productos/lote.ts';
import { SelectorDeProveedor } from '../productos/SelectorDeProveedor.tsx';
import { useFilasRecordadas } from '../productos/useFilasRecordadas.ts';
import { AvisoSaldoProveedor } from './AvisoSaldoProveedor.tsx';
import { type ConCapturaDeReabasto, decidirSaldo } from './capturaDeReabasto.ts';
import { FormasDelPedido } from './PasosDeReabasto.tsx';
import { useCajonParaPagar } from './useCajonParaPagar.ts';

/**
 * Titles pair by position with the celdas built in filaDeReabasto, so adding, removing or moving a
 * column means doing the same there.
 */
const COLUMNAS = [
  { titulo: 'Hay', num: true, ancho: 76 },
  { titulo: 'Llegaron', num: true, ancho: 104 },
  { titulo: 'Costó todo', num: true, ancho: 128 },
  { titulo: 'Por pieza', num: true, ancho: 84 },
  { titulo: 'Precio de venta', num: true, ancho: 118 },
];

/** Un solo pedido que trajo muchos productos. */
export function ReabastecerVarios(
  propiedades: PropiedadesDeVarios & ConCapturaDeReabasto & { hayCaptura: boolean },
) {
  const { ids, escrito, poner, onCerrar } = propiedades;
  const { getProducto, proveedores, intercambios, recibirPedido } = useStore((t) => ({
    getProducto: t.getProducto,
    proveedores: t.proveedores,
    intercambios: t.intercambios,
    recibirPedido: t.recibirPedido,
  }));
  const cajon = useCajonParaPagar();
  const { renglones } = escrito;

  // A product the store doesn't find turns into an empty array, which flatMap drops, so the rows
  // and the sum go on without it.
  const productos = useMemo(() => ids.flatMap((id) => getProducto(id) ?? []), [ids, getProducto]);
  const hacerFila = useFilasRecordadas((p, tecleado: BorradorDeRenglon) =>
    filaDeReabasto(p, tecleado, poner),
  );
  // A product with nothing typed gets the shared RENGLON_VACIO, the same object on each render, so
  // its row isn't given new input for no reason.
  const filaDe = (p: Producto) => hacerFila(p, renglones[p.id] ?? RENGLON_VACIO);
  const total = totalDeRenglones(productos.map(filaDe));
  // Until a supplier is chosen, the one proveedorComun finds for the listed products is used. The
  // ?? steps in only for null or undefined: an empty string stays as it is, so clearing the
  // supplier doesn't bring the suggested one back.
  const proveedorId = escrito.proveedorId ?? proveedorComun(productos);
  const proveedor = proveedores.find(({ id }) => id === proveedorId) ?? null;
  // The total goes in as text. The problem found here reaches the list only when the total is
  // above zero, so an order without amounts isn't asked first how it was paid.
  const pago = leerPagoDelPedido(escrito, {
    ...cajon,
    proveedor,
    total: String(total),
    intercambios,
    ahora: new Date(),
  });
  // An exchange shows up for either of two reasons: its product is in the list, even if it is owed
  // by another supplier, or it belongs to the supplier of this order, even if its product isn't
  // listed. Here they are only announced, not settled.
  const pendientes = useMemo(() => {
    const enLista = new Set(ids);
    return intercambiosPendientes(intercambios).filter(
      (i) => enLista.has(i.productoId) || i.proveedorId === proveedor?.id,
    );
  }, [ids, intercambios, proveedor?.id]);

  return (
    <ListaDeVarios
      titulo="Reabastecer varios productos"
      sub="Un pedido: cuánto llegó y costó cada uno, y cómo se pagó todo."
      ids={ids}
      setIds={propiedades.setIds}
      onCerrar={onCerrar}
      onVacia={propiedades.onVacia}
      columnas={COLUMNAS}
      filaDe={filaDe}
      hayCaptura={propiedades.hayCaptura}
      sinBajas
      noEnVarios={avisoSurtidoPorPieza}
      verbo="Reabastecer"
      Icono={IconArrowDown}
      sinCambio={['no le pusiste cuánto llegó', 'no les pusiste cuánto llegó']}
      problemaGeneral={total > 0 ? pago.revision.problema : null}
      total={{ nombre: 'Total del pedido', valor: formatearPesos(total) }}
      onGuardar={(hechas) => {
        // Units and cost come from the row already worked out, with totalC passed through aPesos.
        // The new price is taken from the draft as typed, and is undefined for a product that has
        // no entry there.
        const recibido = recibirPedido({
          items: hechas.map(({ p, c, totalC }) => ({
            productoId: p.id,
            unidades: c.entra,
            total: aPesos(totalC),
            nuevoPrecio: renglones[p.id]?.precio,
          })),
          proveedorId: proveedor?.id ?? null,
          pagos: pago.pagos,
          descuento: pago.cuenta.descuento,
        });
        // If the order isn't accepted the list stays open, with its rows still filled in.
        if (recibido) onCerrar();
      }}
      abajo={
        <Columnas ancha="ultima">
          <Columna>
            <SelectorDeProveedor
              valor={proveedor?.id ?? ''}
              onChange={(id) => poner({ proveedorId: id })}
              hint={
                pago.revision.marcados.includes('credito') && !proveedor
                  ? 'Obligatorio si es a crédito.'
                  : 'Opcional.'
              }
            />
            <AvisoSaldoProveedor
              proveedor={proveedor}
              saldo={pago.saldo}
              cuenta={pago.cuenta}
              decidido={pago.tomarSaldo}
              cambios={intercambios}
              onDecidir={(decision) => poner(decidirSaldo(decision))}
            />
            {pendientes.map(({ id, cantidad, base, nombre }) => (
              <NotaDeEfecto key={id} tono="warn">
                Tienes un intercambio pendiente: {formatearCantidad(cantidad, base)} de {nombre}. Se atiende
                reabasteciendo ese producto solo.
              </NotaDeEfecto>
            ))}
          </Columna>
          <Columna titulo="Cómo se pagó">
            <FormasDelPedido
              escrito={escrito}
              poner={poner}
              pago={pago}
              cajon={cajon}
              sinProveedor="Elige al proveedor."
            />
            {pago.revision.efectos.map((texto) => (
              <p key={texto} className="reab-efecto">
                <IconCash size={16} />
                {texto}
              </p>
            ))}
          </Columna>
        </Columnas>
      }
    />
  );
}

/**
 * Spreads the whole of previa into the row, so the entra and totalC read when saving travel with
 * the cells and notes. A cost still null shows as a dash.
 */
function filaDeReabasto(p: Producto, tecleado: BorradorDeRenglon, poner: ConCapturaDeReabasto['poner']) {
  const previa = previaRenglonReabasto(p, tecleado);
  const { costo, comparacion, deja, precio, seQuedan } = previa;
  // Gives each field its own handler. The value is read before calling poner, so the updater
  // doesn't depend on the event.
  const escribir = (campo: keyof BorradorDeRenglon) => (e: { target: { value: string } }) => {
    const { value } = e.target;
    // Builds on the renglones handed to the updater, not on those of the render, so quick changes
    // to two rows don't overwrite each other. Typing 24 as the first entry of a product stores
    // RENGLON_VACIO with llego set to '24'.
    poner(({ renglones }) => ({
      renglones: { ...renglones, [p.id]: { ...(renglones[p.id] ?? RENGLON_VACIO), [campo]: value } },
    }));
  };
  const notas: NotaDeFila[] = [];
  // An unchanged cost leaves no note; a dearer one warns and any other difference is shown as good
  // news.
  if (comparacion && comparacion.tono !== 'igual')
    notas.push({ texto: comparacion.texto, tono: comparacion.tono === 'caro' ? 'warn' : 'pos' });
  // What the sale leaves is mentioned only when it is a loss.
  if (deja?.pierde) notas.push({ texto: deja.texto, tono: 'warn' });
  if (seQuedan) notas.push({ texto: seQuedan, tono: 'warn' });
  return {
    ...previa,
    notas,
    celdas: [
      cantidadDeProducto(p.stock, p),
      <CampoConUnidad
        key="llego"
        corta="pz"
        entera
        aria-label={`Cuántas llegaron de ${p.nombre}`}
        value={tecleado.llego}
        onChange={escribir('llego')}
      />,
      <CampoDinero
        key="total"
        aria-label={`Cuánto costó ${p.nombre}`}
        value={tecleado.total}
        onChange={escribir('total')}
      />,
      costo === null ? '—' : formatearPesos(costo),
      <CampoDinero
        key="precio"
        aria-label={`Precio de venta de ${p.nombre}`}
        value={precio}
        onChange={escribir('precio')}
      />,
    ],
  };
}
