/*
 * Shows what a supplier owes for one exchange or return and lets the user settle it without
 * leaving the card. One state value says whether nothing is being asked, a payment is being noted
 * or a loss is being confirmed, and it picks both the footer buttons and the extra content. What
 * is typed for a payment lives in a local draft that is checked on each render and reaches the
 * store only on confirming.
 */
import { useState } from 'react';
import { escribirPesos, formatearPesos, OCULTO } from '../../../base/formatos.ts';
import type { Intercambio } from '../../../base/tipos/proveedores.ts';
import type { DestinoDelDinero } from '../../../reglas/proveedores/destinoDelDinero.ts';
import {
  formaDeCobro,
  revisarCobroDeSaldo,
  saldoPendiente,
  textoDelCobro,
} from '../../../reglas/proveedores/saldos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import { EntroElDinero } from './EntroElDinero.tsx';
import { TarjetaPorResolver } from './TarjetaPorResolver.tsx';

interface BorradorDeCobro {
  /** null: todo lo que debe. */
  monto: string | null;
  /**
   * Stays null until the user says where the money went; no payment is sent while it is null.
   */
  destino: DestinoDelDinero | null;
}

const COBRO_VACIO: BorradorDeCobro = { monto: null, destino: null };

/** Dinero que un proveedor le debe a la tienda. */
export function TarjetaSaldo({ item }: { item: Intercambio }) {
  const t = useStore((tienda) => ({
    oculta: tienda.oculta,
    cajaAbierta: tienda.caja.abierta,
    cobrar: tienda.cobrarSaldoProveedor,
    perder: tienda.perderSaldoProveedor,
    cambiarForma: tienda.cambiarCobroSaldo,
    toast: tienda.toast,
    puede: tienda.puede('proveedores'),
  }));
  const [preguntando, setPreguntando] = useState<'pago' | 'perdida' | null>(null);
  const [cobro, setCobro] = useState(COBRO_VACIO);
  const debe = saldoPendiente(item);
  // May be the hidden mark instead of a figure; comparing it with OCULTO below removes the tone,
  // which would otherwise still colour a hidden amount.
  const visto = t.oculta(formatearPesos(debe));
  // Until something is typed, the field follows the current debt. An erased field is '' and not
  // null, so ?? leaves it empty instead of filling the debt in again.
  const monto = cobro.monto ?? escribirPesos(debe);
  // The spread goes first so that the resolved monto replaces the draft's null.
  const problema = revisarCobroDeSaldo({ ...cobro, item, monto, cajaAbierta: t.cajaAbierta });
  const aparte = formaDeCobro(item) === 'aparte';

  const volver = () => {
    setPreguntando(null);
    setCobro(COBRO_VACIO);
  };
  const apuntarPago = () => {
    // If the store's call returns something falsy, the question stays open with what was typed and
    // no toast appears.
    if (!cobro.destino || !t.cobrar(item, { monto, destino: cobro.destino })) return;
    volver();
    t.toast('Pago apuntado.');
  };
  // Unlike the payment, this closes the question whatever the store answers; only the toast
  // depends on the result.
  const darPorPerdido = () => {
    if (t.perder(item)) t.toast('Se apuntó como pérdida.');
    volver();
  };
  const no = (
    <Boton tipo="renglon" onClick={volver}>
      No
    </Boton>
  );
  // preguntando ?? 'nada' picks one of these sets; without the 'proveedores' permission none of
  // them is shown.
  const botones = {
    pago: (
      <>
        {no}
        <Boton disabled={problema !== null} onClick={apuntarPago}>
          Apuntar el pago
        </Boton>
      </>
    ),
    perdida: (
      <>
        {no}
        <Boton tipo="peligro" onClick={darPorPerdido}>
          Sí, ya no me lo paga
        </Boton>
      </>
    ),
    nada: (
      <>
        <Boton tipo="renglon" onClick={() => t.cambiarForma(item, aparte ? 'siguiente' : 'aparte')}>
          {aparte ? 'Descontarlo de la compra' : 'Que lo pague aparte'}
        </Boton>
        <Boton tipo="renglon" onClick={() => setPreguntando('perdida')}>
          No me va a pagar
        </Boton>
        <Boton onClick={() => setPreguntando('pago')}>Ya me pagó</Boton>
      </>
    ),
  };

  return (
    <TarjetaPorResolver
      titulo={`${item.proveedorNombre} te debe`}
      cifra={
        <Rotulo tamano="tarjeta" tono={visto === OCULTO ? undefined : 'pos'}>
          {visto}
        </Rotulo>
      }
      botones={t.puede && botones[preguntando ?? 'nada']}
    >
      <p>
        {item.devolucion ? 'Por la devolución' : 'Por el intercambio'} de {item.nombre}: {textoDelCobro(item)}
        .
      </p>
      {preguntando === 'pago' && (
        <>
          <div className="por-resolver-cobro">
            <Campo label="Cuánto te pagó">
              <CampoDinero
                autoFocus
                value={monto}
                onChange={(e) => setCobro({ ...cobro, monto: e.target.value })}
              />
            </Campo>
            <EntroElDinero
              cajaAbierta={t.cajaAbierta}
              destino={cobro.destino}
              alElegir={(destino) => setCobro({ ...cobro, destino })}
            />
          </div>
          {problema && <p role="status">{problema}</p>}
        </>
      )}
      {preguntando === 'perdida' && <strong>Pierdes {visto} y deja de salir aquí.</strong>}
    </TarjetaPorResolver>
  );
}
