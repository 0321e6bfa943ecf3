/*
 * Draws the three columns of a restocking: what arrived, what it cost and how it was paid. The
 * columns share one draft, changed through poner, and one reading of it, which supplies the
 * figures, hints and checks. For loose goods the first column also asks what was left over, and
 * that answer goes through decirLoQueSobro instead of being written directly. The payment part is
 * a separate component that needs just the payment side of the reading, so it can be used without
 * the other columns.
 */
import { claveDia } from '../../../base/fechas.ts';
import { escribirCantidad, formatearPesos, pesosConSigno } from '../../../base/formatos.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { decirLoQueSobro, type LecturaDeReabasto } from '../../../reglas/proveedores/borradorDeReabasto.ts';
import type { CambioDeCosto } from '../../../reglas/proveedores/llegada.ts';
import type { CajonParaPagar, PagoDelPedido } from '../../../reglas/proveedores/pagoDelPedido.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Chips } from '../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Columna, type RenglonDeResumen, Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { FormasDePago } from '../dinero/FormasDePago.tsx';
import { CampoConUnidad } from '../productos/CampoConUnidad.tsx';
import { SelectorDeProveedor } from '../productos/SelectorDeProveedor.tsx';
import type { ConCapturaDeReabasto } from './capturaDeReabasto.ts';
import './Reabastecer.css';

interface PropiedadesDePaso extends ConCapturaDeReabasto {
  r: LecturaDeReabasto;
}

interface PropiedadesDeQueLlego extends PropiedadesDePaso {
  prod: Producto;
  alElegirProveedor: (id: string) => void;
}

export function QueLlego({ prod, escrito, poner, r, alElegirProveedor }: PropiedadesDeQueLlego) {
  const { unidad, suelto, quedaran, proveedor, revision } = r;
  // The order matters: credit without a supplier comes first because it makes the field
  // compulsory. Next, a supplier shown while the draft holds null was not picked by the user but
  // suggested from the last purchase, and the hint says so. Otherwise the field is optional.
  const pista =
    revision.marcados.includes('credito') && !proveedor
      ? 'Obligatorio si es a crédito.'
      : proveedor && escrito.proveedorId === null
        ? 'El de la última compra; puedes cambiarlo.'
        : 'Opcional.';
  // Loose goods advance in steps of 0.5, the rest in whole units. The leftover question appears
  // just for loose goods, and their total is worded as approximate because it builds on an
  // estimate.
  return (
    <Columna paso={1} hecho={quedaran !== null} titulo="Qué llegó">
      <Campo label={`¿${r.pregunta} llegaron?`}>
        <CampoConUnidad
          autoFocus
          required
          className="input-lg"
          corta={unidad.corta}
          step={suelto ? 0.5 : 1}
          value={escrito.llego}
          onChange={(e) => poner({ llego: e.target.value })}
        />
      </Campo>
      {suelto && <LoQueSobro prod={prod} escrito={escrito} poner={poner} r={r} />}
      {quedaran !== null && (
        <Resumen
          total={{
            nombre: suelto ? 'Quedarán aproximadamente' : 'Quedarán',
            valor: `${escribirCantidad(quedaran)} ${unidad.corta}`,
          }}
        />
      )}
      <SelectorDeProveedor valor={proveedor?.id ?? ''} onChange={alElegirProveedor} hint={pista} />
    </Columna>
  );
}

/**
 * With as const the ids keep their literal types, 'si' and 'no', rather than widening to string.
 */
const SI_O_NO = [
  { id: 'si', titulo: 'Sí' },
  { id: 'no', titulo: 'No' },
] as const;

/** De lo suelto nadie sabe cuánto queda con exactitud: se pregunta antes de sumar lo nuevo. */
function LoQueSobro({ prod, escrito, poner, r }: PropiedadesDePaso & { prod: Producto }) {
  // Takes the function and not a figure, so the stock is asked for at the moment of each answer.
  const verExistencia = useStore((t) => t.verExistencia);
  // Uses the function form of poner so that the change is worked out on the latest draft. Both the
  // yes or no and the leftover amount go through here, so the same rule handles them together with
  // the known stock.
  const decir = (cambios: Parameters<typeof decirLoQueSobro>[1]) =>
    poner((antes) => decirLoQueSobro(antes, cambios, verExistencia(prod)));
  const { unidad, llegada, merma } = r;
  const { conocido } = llegada;
  const unidades = unidad.label.toLowerCase();
  // The singular is for exactly 1; 0.5 and 2 both take the plural.
  const hay =
    conocido === 1
      ? `Queda aproximadamente 1 ${unidad.singular}`
      : `Quedan aproximadamente ${escribirCantidad(conocido)} ${unidades}`;
  // The amount field exists only after a 'si'. It proposes the known stock while sobrante is null
  // or undefined; an empty string is kept as typed, so deleting the figure does not bring the
  // proposal back. With a known stock of 0 it starts empty, and the hint explains that nothing is
  // recorded. The merma note appears only for a positive value.
  return (
    <>
      <Pregunta
        pide
        titulo="¿Aún sobra algo de la vez pasada?"
        hint={
          escrito.sobra === 'si' &&
          (conocido > 0
            ? `${hay} de ${prod.nombre.toLowerCase()}. Este valor es aproximado: si no es así, cámbialo.`
            : 'El sistema no tiene nada apuntado: si sobró algo, escríbelo.')
        }
      >
        <Chips
          nombre="¿Aún sobra algo de la vez pasada?"
          opciones={SI_O_NO}
          elegida={escrito.sobra}
          alElegir={(sobra) => decir({ sobra })}
        />
      </Pregunta>
      {escrito.sobra === 'si' && (
        <Campo label={`${unidad.label} que sobraron`}>
          <CampoConUnidad
            autoFocus
            corta={unidad.corta}
            step={0.5}
            value={escrito.sobrante ?? (conocido > 0 ? escribirCantidad(conocido) : '')}
            onChange={(e) => decir({ sobrante: e.target.value })}
          />
        </Campo>
      )}
      {merma > 0 && (
        <NotaDeEfecto tono="warn">
          Se apunta como merma: {formatearPesos(merma)} a lo que te costó.
        </NotaDeEfecto>
      )}
    </>
  );
}

export function CuantoCosto({ escrito, poner, r }: PropiedadesDePaso) {
  const { unidad, costo, suma, cuenta, comparacion, margen } = r;
  // Extra rows that explain how the cost becomes the amount to pay; it stays empty for a plain
  // purchase.
  const junto: RenglonDeResumen[] = [];
  // The row shows the gross total of the account, and only when an exchange adds something to it.
  if (suma > 0)
    junto.push({ nombre: 'Con la diferencia del intercambio', valor: formatearPesos(cuenta.bruta) });
  // The debt is negated so that it reads as a subtraction: with a gross total of 100 and a
  // discount of 30, the first row shows 30 with a minus sign. The amount to pay comes from the
  // account and is not subtracted again here.
  if (cuenta.descuento > 0)
    junto.push(
      { nombre: 'Lo que te debía', valor: pesosConSigno(-cuenta.descuento) },
      { nombre: 'A pagar', valor: formatearPesos(Number(cuenta.aPagar)) },
    );
  // A margin that loses money moves its text from the hint to a warning, so it is never shown
  // twice. The price field shows the price of the reading, which need not be what was typed, while
  // changes go to the draft.
  return (
    <Columna paso={2} hecho={costo !== null} titulo="Cuánto costó">
      <Campo label="¿Cuánto costó todo?" hint="Con flete, aunque aún no lo hayas pagado.">
        <CampoDinero
          required
          className="input-lg"
          value={escrito.total}
          onChange={(e) => poner({ total: e.target.value })}
        />
      </Campo>
      {costo !== null && (
        <Resumen
          total={{ nombre: `Costo por ${unidad.singular}`, valor: formatearPesos(costo) }}
          junto={junto}
          nota={comparacion && <Comparacion {...comparacion} />}
        />
      )}
      <Campo
        label="Precio de venta"
        hint={margen?.pierde ? null : (margen?.texto ?? 'Lo decides tú: puedes dejarlo igual.')}
      >
        <CampoDinero value={r.precio} onChange={(e) => poner({ precio: e.target.value })} />
      </Campo>
      {margen?.pierde && <NotaDeEfecto tono="warn">{margen.texto}</NotaDeEfecto>}
    </Columna>
  );
}

/**
 * An unchanged cost maps to undefined, so React leaves out the data-tono attribute and the text
 * gets no tone.
 */
const TONOS = { caro: 'warn', barato: 'pos', igual: undefined } as const;

const Comparacion = ({ tono, texto, detalle }: CambioDeCosto) => (
  <div className="reab-compara">
    <strong data-tono={TONOS[tono]}>{texto}</strong>
    {detalle && <p>{detalle}</p>}
  </div>
);

/**
 * Done either when there is nothing to pay or when at least one form of payment is marked and the
 * check finds no problem. Marking none is therefore not enough, even without a problem. The whole
 * reading is passed as pago because it includes what the payment form needs.
 */
export const ComoSePago = ({ escrito, poner, r, cajon }: PropiedadesDePaso & { cajon: CajonParaPagar }) => (
  <Columna
    paso={3}
    hecho={r.cuenta.sinPago || (r.revision.marcados.length > 0 && !r.revision.problema)}
    titulo="Cómo se pagó"
  >
    {!r.cuenta.sinPago && <p className="reab-nota">Puedes marcar hasta tres si el pago se repartió.</p>}
    <FormasDelPedido
      escrito={escrito}
      poner={poner}
      pago={r}
      cajon={cajon}
      sinProveedor="Elige al proveedor en la primera columna."
    />
  </Columna>
);

interface PropiedadesDeFormas extends ConCapturaDeReabasto {
  /**
   * Narrower than the full reading: the supplier, the account, the check and the credit date are
   * all that is used.
   */
  pago: PagoDelPedido;
  cajon: CajonParaPagar;
  /** Qué hacer para que el proveedor pueda fiar. */
  sinProveedor: string;
}

/** Con qué se paga, si es que lo que debe el proveedor no alcanza para todo. */
export const FormasDelPedido = ({ escrito, poner, pago, cajon, sinProveedor }: PropiedadesDeFormas) => {
  const { proveedor, cuenta, revision, fechaCredito } = pago;
  // Decided before drawing any form: when the supplier's debt covers the order, offering ways to
  // pay would ask for money that is not owed.
  if (cuenta.sinPago)
    return (
      <NotaDeEfecto tono="ok">
        Lo que te debe {proveedor?.nombre} cubre todo el pedido: no hay nada que pagar.
      </NotaDeEfecto>
    );
  // Today's key is taken again on each render, so it is not fixed at the time of opening. The help
  // for credit names the supplier who would give it or, if there is none, tells the user what to
  // do with the text the parent supplied.
  return (
    <FormasDePago
      pago={escrito.pago}
      setPago={(nuevo) => poner({ pago: nuevo })}
      revision={revision}
      {...cajon}
      proveedor={proveedor}
      fechaCredito={fechaCredito}
      hoy={claveDia(new Date())}
      ayudaCredito={proveedor ? `A ${proveedor.nombre}.` : sinProveedor}
    />
  );
};
