/*
 * Captures an exchange with a supplier in three steps: what is handed over, what is received and
 * how the difference is settled. What the user types lives in one draft, which leerIntercambio
 * turns into figures, effects and, when it is complete, a plan; the steps draw that reading and
 * write back through poner. Saving either carries out the plan in the store or, inside an order,
 * hands it to the parent. Choosing the received product happens in a second window that takes the
 * place of the first.
 */
import { useState } from 'react';
import { formatearCantidad } from '../../../base/formatos.ts';
import type { Intercambio } from '../../../base/tipos/proveedores.ts';
import { intercambioVacio, leerIntercambio } from '../../../reglas/proveedores/borradorDeIntercambio.ts';
import type { IntercambioAtendido } from '../../../reglas/proveedores/recepcion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { IconTruck } from '../../componentes/iconos/iconos.ts';
import { Columnas } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { ComoQueda, LoQueEntregas, LoQueRecibes } from './PasosDeIntercambio.tsx';
import { useCajonParaPagar } from './useCajonParaPagar.ts';

export interface PropiedadesDeHacerIntercambio {
  /** Lo apartado; sin él no hay ventana. */
  pendiente: Intercambio | null;
  /** Lo que está llegando, si se atiende junto con un pedido. */
  recibeInicial?: string | null;
  /** No se hace todavía: se suma al pedido, que lo hace al recibirse. */
  enPedido?: boolean;
  onClose: () => void;
  /** En un pedido recibe lo que hay que sumarle. */
  onListo?: (atendido?: IntercambioAtendido) => void;
}

/** Vino el proveedor: qué se le entrega, qué se recibe y qué pasa con la diferencia. */
export function HacerIntercambio({ pendiente, ...resto }: PropiedadesDeHacerIntercambio) {
  // The window opens and closes with pendiente, but its content comes from mostrado, so there is
  // still an exchange to draw when pendiente has already become null. A new vez changes the key
  // and mounts a fresh Trato, with no draft carried over.
  const mostrado = useMientrasSeVa(pendiente, pendiente?.id ?? null);
  return (
    mostrado && <Trato key={mostrado.vez} open={pendiente !== null} pendiente={mostrado.valor} {...resto} />
  );
}

interface PropiedadesDeTrato extends PropiedadesDeHacerIntercambio {
  open: boolean;
  pendiente: Intercambio;
}

function Trato(propiedades: PropiedadesDeTrato) {
  const { open, pendiente, recibeInicial = null, enPedido = false, onClose, onListo } = propiedades;
  // Whatever is not taken out by name here stays in tienda and is passed whole to leerIntercambio,
  // so a field added to this selector also reaches the reading.
  const { hacerIntercambio, toast, ...tienda } = useStore((t) => ({
    producto: t.getProducto,
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    hacerIntercambio: t.hacerIntercambio,
    toast: t.toast,
  }));
  const cajon = useCajonParaPagar();
  // Tied to open and not to eligiendo: the draft has to survive while the product chooser covers
  // the capture window.
  const [escrito, poner, { hayCaptura }] = useCaptura(open, () => intercambioVacio(recibeInicial));
  const [eligiendo, setEligiendo] = useState(false);
  // Worked out again on every render from the draft, so no figure is stored apart from what was
  // typed. The keys written after the spreads win over any of the same name.
  const r = leerIntercambio(escrito, { ...tienda, ...cajon, pendiente, enPedido, ahora: new Date() });

  // Without a plan nothing happens. In an order the store is not touched: the parent gets the plan
  // and the sum to add. Otherwise the store tries the exchange, and if it refuses, the early
  // return skips onClose and leaves the window open with the draft intact.
  const guardar = () => {
    if (!r.plan) return;
    if (enPedido) onListo?.({ pendiente, plan: r.plan, sumaAlPedido: r.sumaAlPedido });
    else if (hacerIntercambio(pendiente, r.plan, { pagos: r.pagos })) {
      toast('Intercambio hecho.');
      onListo?.();
    } else return;
    onClose();
  };

  // Just one of the two windows is open at a time. The last column is widened under the same
  // condition that makes ComoQueda show the payment form: a positive difference outside an order.
  return (
    <>
      <VentanaDeCaptura
        open={open && !eligiendo}
        onClose={onClose}
        amplio
        title={`Intercambio con ${pendiente.proveedorNombre}`}
        sub={`Tienes ${formatearCantidad(pendiente.cantidad, pendiente.base)} de ${pendiente.nombre} apartadas.`}
        verbo={enPedido ? 'Sumar al pedido' : 'Hacer intercambio'}
        icono={IconTruck}
        alGuardar={guardar}
        cancelar={null}
        sePierde={hayCaptura && 'Lo que escribiste de este intercambio se pierde.'}
        falta={r.cifras.problema}
        efectos={r.efectos}
      >
        <Columnas ancha={(r.cifras.difC ?? 0) > 0 && !enPedido ? 'ultima' : undefined}>
          <LoQueEntregas pendiente={pendiente} poner={poner} r={r} />
          <LoQueRecibes poner={poner} r={r} alElegir={() => setEligiendo(true)} />
          <ComoQueda escrito={escrito} poner={poner} r={r} cajon={cajon} enPedido={enPedido} />
        </Columnas>
      </VentanaDeCaptura>
      <ElegirProducto
        open={open && eligiendo}
        onClose={() => setEligiendo(false)}
        title="¿Qué producto recibes?"
        sub={`A cambio de ${pendiente.nombre}.`}
        lineas
        sinBajas
        onSelect={({ id }) => {
          // Quantity and value were written for the previous product, so they are cleared together
          // with the change.
          poner({ recibeId: id, qRecibe: null, valorRecibe: null });
          setEligiendo(false);
        }}
      />
    </>
  );
}
