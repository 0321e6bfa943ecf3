/*
 * Takes in a delivery of one product and settles, in the same order, what is pending with its
 * supplier. The typed draft comes from the parent; leerReabasto turns it, together with the store
 * and the cash drawer, into r, and both the notices and the three columns are drawn from r.
 * Changes go back through poner, which leads to a new reading. On saving, pedidoDeReabasto builds
 * the order from the product, the draft and r, and recibirPedido decides whether the window may
 * close.
 */
import { useState } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { cantidadDeProducto } from '../../../reglas/productos/unidades.ts';
import {
  leerReabasto,
  pedidoDeReabasto,
  sePuedeAtender,
} from '../../../reglas/proveedores/borradorDeReabasto.ts';
import { textoDelDescuento } from '../../../reglas/proveedores/pagoDelPedido.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { IconAlert, IconArrowDown, IconCash } from '../../componentes/iconos/iconos.ts';
import { Columnas, FichaDeArriba } from '../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { usePesosDelTurno } from '../caja/usePesosDelTurno.ts';
import type { PropiedadesDeUno } from '../productos/ElegirProducto.tsx';
import { AvisoSaldoProveedor } from './AvisoSaldoProveedor.tsx';
import { IntercambioIncluido, IntercambioPorAtender } from './AvisosDeIntercambio.tsx';
import { type ConCapturaDeReabasto, decidirSaldo } from './capturaDeReabasto.ts';
import { HacerIntercambio } from './HacerIntercambio.tsx';
import { ComoSePago, CuantoCosto, QueLlego } from './PasosDeReabasto.tsx';
import { useCajonParaPagar } from './useCajonParaPagar.ts';

/** Lo que llegó de un producto, con los pendientes de su proveedor que se arreglan de una vez. */
export function ReabastecerUno({
  open,
  prod,
  escrito,
  hayCaptura,
  poner,
  onClose,
  onOtro,
}: PropiedadesDeUno & ConCapturaDeReabasto & { hayCaptura: boolean }) {
  // What remains in tienda after taking out the two actions and the permission is exactly what is
  // spread into leerReabasto. A store value its reading needs has to be added to this selector.
  const { recibirPedido, toast, puedeCambiar, ...tienda } = useStore((t) => ({
    proveedores: t.proveedores,
    intercambios: t.intercambios,
    recepciones: t.recepciones,
    loQueHabia: t.loQueHabia,
    stockLibre: t.stockLibre,
    recibirPedido: t.recibirPedido,
    toast: t.toast,
    puedeCambiar: t.puede('bajas'),
  }));
  const cajon = useCajonParaPagar();
  const enPesos = usePesosDelTurno();
  // Keeps the id of the exchange being settled, not the object. It is looked up in r.pendientes on
  // each render, so once the exchange is attended or skipped the lookup gives null and the inner
  // window has nothing to show.
  const [atendiendo, setAtendiendo] = useState<string | null>(null);
  // Read again on each render and never stored, so the problem, the effects and the totals can't
  // fall behind what is typed.
  const r = leerReabasto(escrito, { ...tienda, ...cajon, prod, ahora: new Date() });

  // An order goes to one supplier, so exchanges attended with a different one can't stay in it.
  // With the soda's exchange included, moving to another supplier takes it out and says so.
  const elegirProveedor = (proveedorId: IdDe<'proveedor'>) => {
    // Clearing the supplier gives an empty id, and then nothing is dropped: no other supplier has
    // been named yet.
    const ajenos = proveedorId
      ? r.atendidos.filter(({ pendiente }) => pendiente.proveedorId !== proveedorId)
      : [];
    // Supplier and exchanges are written in one step, so no render sees the new supplier with the
    // old one's exchanges. The list is filtered from r.atendidos, the same objects ajenos came
    // from, because includes compares by identity.
    poner({ proveedorId, atendidos: r.atendidos.filter((atendido) => !ajenos.includes(atendido)) });
    for (const { pendiente } of ajenos)
      toast(`El intercambio con ${pendiente.proveedorNombre} ya no va en este pedido.`, 'bad');
  };
  const guardar = () => {
    // A falsy result leaves the window open with the draft intact, so the order can be corrected
    // and sent again.
    if (recibirPedido(pedidoDeReabasto(prod, escrito, r))) onClose();
  };
  // When there is text it goes first among the effects, ahead of those from the payment check; an
  // empty one adds no line.
  const descuento = textoDelDescuento(r);

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      title={`Reabastecer ${prod.nombre}`}
      sub="Di cuánto llegó, cuánto costó y cómo se pagó."
      verbo="Reabastecer"
      icono={IconArrowDown}
      alGuardar={guardar}
      cancelar="Otro producto"
      alCancelar={onOtro}
      falta={r.problema}
      sePierde={open && hayCaptura && 'Lo que escribiste de lo que llegó se pierde.'}
      efectos={[
        ...[...(descuento ? [descuento] : []), ...r.revision.efectos].map((texto) => ({
          texto,
          icono: IconCash,
        })),
        ...(r.seQuedan ? [{ texto: r.seQuedan, icono: IconAlert }] : []),
      ]}
      guiaDeEfectos="reab-efectos"
    >
      <div className="reab-avisos">
        <AvisoSaldoProveedor
          proveedor={r.proveedor}
          saldo={r.saldo}
          cuenta={r.cuenta}
          decidido={r.tomarSaldo}
          cambios={tienda.intercambios}
          onDecidir={(decision) => poner(decidirSaldo(decision))}
        />
        {r.pendientes.map((pendiente) => (
          <IntercambioPorAtender
            key={pendiente.id}
            pendiente={pendiente}
            alOmitir={() => poner(({ omitidos }) => ({ omitidos: [...omitidos, pendiente.id] }))}
            alAtender={
              puedeCambiar && sePuedeAtender(pendiente, r) ? () => setAtendiendo(pendiente.id) : null
            }
          />
        ))}
        {r.atendidos.map((atendido) => (
          <IntercambioIncluido
            key={atendido.pendiente.id}
            atendido={atendido}
            alQuitar={() => poner({ atendidos: r.atendidos.filter((otro) => otro !== atendido) })}
          />
        ))}
      </div>
      <FichaDeArriba
        datos={[
          { nombre: 'En existencia', valor: cantidadDeProducto(prod.stock, prod) },
          { nombre: 'Costo actual', valor: formatearPesos(prod.costo) },
          { nombre: 'Precio de venta', valor: formatearPesos(prod.precio) },
          ...(cajon.cajaAbierta ? [{ nombre: 'En el cajón', valor: enPesos(cajon.enCaja) }] : []),
        ]}
      />
      <Columnas ancha="ultima">
        <QueLlego prod={prod} escrito={escrito} poner={poner} r={r} alElegirProveedor={elegirProveedor} />
        <CuantoCosto escrito={escrito} poner={poner} r={r} />
        <ComoSePago escrito={escrito} poner={poner} r={r} cajon={cajon} />
      </Columnas>
      <HacerIntercambio
        pendiente={r.pendientes.find(({ id }) => id === atendiendo) ?? null}
        recibeInicial={prod.id}
        enPedido
        onClose={() => setAtendiendo(null)}
        onListo={(atendido) => atendido && poner({ atendidos: [...r.atendidos, atendido] })}
      />
    </VentanaDeCaptura>
  );
}
