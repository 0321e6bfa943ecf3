/*
 * Draws the payment dialog and turns clicks and keys into calls on the single object returned by
 * useCobro, which holds the method, the amount, the parts received and the customer. The smaller
 * components read that same object, so the total, the change, the shortcuts and the button label
 * agree within a render. Enter goes to alEntrar and the big button to seguir. Leaving first asks
 * puedeSalir, which refuses once a part has been received, and then asks about customer data still
 * unsaved. While not visible the component can stay mounted and keep all of that state.
 */
import { type KeyboardEvent, type MouseEvent, memo, type RefObject, useEffect, useRef } from 'react';
import { formatearCentavos, formatearPesos } from '../../../../base/formatos.ts';
import { NOMBRE_METODO_PAGO } from '../../../../base/metodosPago.ts';
import { sugerenciasEfectivo } from '../../../../base/mostrador.ts';
import type { Venta } from '../../../../base/tipos/ventas.ts';
import { cobroAbierto } from '../../../../state/cobroAbierto.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { EnPantalla } from '../../../componentes/capas/EnPantalla.ts';
import { useAntesDeSalir } from '../../../componentes/capas/salirDelPrograma.ts';
import { useEscape } from '../../../componentes/capas/useEscape.ts';
import { useFocoDeCapa } from '../../../componentes/capas/useFocoDeCapa.ts';
import { Boton, Tecla } from '../../../componentes/controles/Boton.tsx';
import { ErrorDeCampo } from '../../../componentes/controles/Campo.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { Cifra, Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import { IconX } from '../../../componentes/iconos/iconos.ts';
import { useSalir } from '../../../componentes/ventanas/useSalir.tsx';
import { useEnterDelMostrador } from '../teclas.ts';
import { BloqueDeFiado } from './BloqueDeFiado.tsx';
import { BotonRedondeo } from './BotonRedondeo.tsx';
import { BILLETES, METODO_EFECTIVO } from './cobro.datos.ts';
import { textoDelBoton } from './textoDelBoton.ts';
import { type CobroDelTicket, useCobro } from './useCobro.ts';
import './Cobro.css';

interface Propiedades {
  /** Si otra computadora cierra la caja, espera a que se abra: lo que ya entró no se pierde. */
  visible: boolean;
  /** Vuelve al mostrador sin cobrar. */
  alSalir: () => void;
  /**
   * Called once `cobrar` has returned a sale and the ticket has been marked as charged. If the
   * charge yields no sale, this is not called and the panel stays as it was.
   */
  alTerminar: (venta: Venta) => void;
}

/** Se toca un botón o el fondo, y el monto sigue recibiendo lo que se teclee. */
const conservarCursor = (evento: MouseEvent) => {
  // Cancelling mousedown keeps the browser from moving focus, while the click still fires. Inputs
  // are exempt because they need the default to take focus and place the caret.
  if (!(evento.target as Element).closest('input')) evento.preventDefault();
};

export const PanelDeCobro = memo(({ visible, alSalir, alTerminar }: Propiedades) => {
  const panel = useRef<HTMLDivElement>(null);
  const monto = useRef<HTMLInputElement>(null);
  // useCobro calls this from a layout effect, after the new amount has been rendered, so select()
  // covers the value just written. With `marcado` false the caret stays put and digits already
  // typed survive.
  const enfocarMonto = (marcado: boolean) => {
    monto.current?.focus();
    if (marcado) monto.current?.select();
  };
  const cobro = useCobro({ alTerminar, enfocarMonto });
  const { enCurso, aFiado } = cobro;
  // An amount of zero blocks only outside Fiado; when selling on credit, paying nothing now is a
  // valid choice.
  const sinMonto = !aFiado && cobro.paso.nC === 0;

  // Once a part has been received there is nothing to ask, since puedeSalir already refuses to
  // leave. hayCaptura looks at the reference, phone and email, so a name alone closes without a
  // question.
  const deAlguienNuevo = !enCurso && aFiado && cobro.cliente.hayCaptura;
  const [salir, pregunta] = useSalir(deAlguienNuevo && 'Lo que escribiste de este cliente se pierde.');
  // Shared by the close button and Escape. The refusal comes first: with money already in, the
  // cashier gets the notice with the amount received and not a question whose answer could not be
  // honoured.
  const dejarlo = () => {
    if (cobro.puedeSalir()) salir(alSalir);
  };
  // Solo ahí se escribe algo: con efectivo ni se dibuja, y el cobro abre antes.
  const suPregunta = aFiado && pregunta;
  const quitarLoLogrado = useStore((t) => t.quitarLoLogrado);
  // The flag follows `visible`, not mounting, because a mounted panel may be hidden.
  useEffect(() => {
    cobroAbierto.poner(visible);
    // Lo que entró al ticket ya se lee en el total, y su aviso taparía las formas de pago.
    if (visible) quitarLoLogrado();
    // Also runs on unmount, so the flag cannot stay raised after the panel is gone.
    return () => cobroAbierto.poner(false);
  }, [visible, quitarLoLogrado]);
  useFocoDeCapa(panel, visible);
  // The layer hooks receive `visible` instead of being called conditionally, which React does not
  // allow; the same value drives focus, Escape and Enter.
  useEscape(visible, dejarlo);
  // Al volver se cobraría otra vez lo que ya entró.
  useAntesDeSalir(enCurso, cobro.puedeSalir);
  useEnterDelMostrador(visible, cobro.alEntrar, panel);

  // Must stay below every hook, so their order is the same whether the panel shows or not. The
  // payments kept by useCobro survive this return, and a pending question can still be drawn.
  if (!visible) return suPregunta;

  // The big button has two rules. On credit it waits for `listo`, which needs a customer and a
  // valid amount. Otherwise any amount above zero enables it, even a short one: with 300 pending,
  // 100 is accepted because seguir records it as a part and goes back to cash for the rest.
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: solo conserva el cursor */}
      <div className="scrim scrim-pago" data-capa="" onMouseDown={conservarCursor}>
        <EnPantalla cosa="ventana" />
        <div
          ref={panel}
          role="dialog"
          aria-modal="true"
          aria-label="Cobrar"
          tabIndex={-1}
          className="pago"
          data-fiado={aFiado ? '' : undefined}
        >
          <header className="pago-cab">
            <h3>Cobrar</h3>
            {enCurso ? (
              <Ficha tono="warn">Cobro en curso</Ficha>
            ) : (
              <Boton tipo="mini" icono={IconX} nombre="Cerrar" onClick={dejarlo} />
            )}
          </header>
          <Opciones
            mostrador
            nombre="Forma de pago"
            elegida={cobro.metodo}
            alElegir={cobro.elegirMetodo}
            opciones={cobro.metodos.map((m) => ({ ...m, label: NOMBRE_METODO_PAGO[m.id] }))}
          />
          <div className="pago-centro">
            <Total cobro={cobro} />
            <MontoYCambio cobro={cobro} campo={monto} />
            <Atajos cobro={cobro} />
            {aFiado && <BloqueDeFiado cobro={cobro} />}
            {enCurso && <Partes cobro={cobro} />}
          </div>
          <footer className="pago-pie">
            <button
              type="button"
              className="btn-primary pago-btn"
              data-tamano="cobrar"
              disabled={aFiado ? !cobro.listo : sinMonto}
              aria-describedby={sinMonto ? 'pago-falta' : undefined}
              onClick={cobro.seguir}
            >
              <span>{textoDelBoton(cobro)}</span>
              <Tecla>Enter</Tecla>
            </button>
            {sinMonto && (
              <p id="pago-falta" className="pago-falta">
                Escribe con cuánto paga
              </p>
            )}
          </footer>
        </div>
      </div>
      {suPregunta}
    </>
  );
});

function Total({ cobro }: { cobro: CobroDelTicket }) {
  // The figure shown is what remains, not the ticket total: after receiving 100 of 300 it reads
  // Falta with 200. Rounding is locked from the first part on, because changing the total would
  // alter what is left to pay.
  const { totales, paso, enCurso } = cobro;
  const umbral = useStore((t) => t.config.pos.redondeoUmbral) || 50;
  return (
    <div className="pago-total">
      <Cifra nombre={enCurso ? 'Falta' : 'Total'} tamano={cobro.aFiado ? 'total' : 'cobro'}>
        {formatearCentavos(paso.restanteC)}
      </Cifra>
      <div className="pago-ajustes">
        {totales.ahorroC > 0 && (
          <p>
            Precio normal <s>{formatearPesos(totales.lista)}</s> ·{' '}
            <strong>Ahorra {formatearPesos(totales.ahorro)}</strong>
          </p>
        )}
        <BotonRedondeo
          posibleC={cobro.posibleC}
          activo={cobro.redondeado}
          subtotalC={totales.subtotalC}
          umbral={umbral}
          bloqueado={enCurso}
          onAlternar={cobro.alternarRedondeo}
        />
      </div>
    </div>
  );
}

/** Lo que ya entró. Con la tarjeta ya se cobró de verdad; el efectivo apenas se contó. */
function Partes({ cobro: { pagos, quitarParte } }: { cobro: CobroDelTicket }) {
  // Only the last part can be undone, and only if it was cash. quitarParte adds back the amount it
  // is given but drops the last entry, so passing an earlier part would leave the sums wrong.
  const ultima = pagos.at(-1);
  return (
    <p className="pago-partes">
      {pagos.map(({ metodo, monto }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: solo se quita la última
        <Ficha key={i} tono="ok">
          {NOMBRE_METODO_PAGO[metodo]} {formatearPesos(monto)}
        </Ficha>
      ))}
      {ultima?.metodo === METODO_EFECTIVO && (
        <Boton
          tipo="renglon"
          title={`Quita los ${formatearPesos(ultima.monto)} en efectivo`}
          onClick={() => quitarParte(ultima)}
        >
          Lo escribí mal
        </Boton>
      )}
    </p>
  );
}

interface PropiedadesDelMonto {
  cobro: CobroDelTicket;
  campo: RefObject<HTMLInputElement | null>;
}

function MontoYCambio({ cobro, campo }: PropiedadesDelMonto) {
  const { aFiado, paso } = cobro;

  // Runs before the number input takes the key, so shortcuts work without leaving the amount.
  // Whatever is not handled here, digits included, goes on to the field.
  const alTeclear = (evento: KeyboardEvent<HTMLInputElement>) => {
    const { key } = evento;
    // By default these arrows would step the number up or down. The event still bubbles, so
    // handlers further up can use it.
    if (['ArrowUp', 'ArrowDown'].includes(key)) evento.preventDefault();
    // Named keys such as Enter or Backspace have names longer than one character and pass through,
    // as do browser shortcuts with a modifier.
    if (evento.ctrlKey || evento.altKey || evento.metaKey || key.length > 1) return;
    // "+" y las letras mandan: un campo numérico las escribiría ("1e5").
    const metodo = cobro.metodos.find((m) => m.tecla === key.toUpperCase());
    // cobro.metodos holds only the methods on offer, so the letter of a disabled one selects
    // nothing.
    if (key !== '+' && !metodo) return;
    // Cancelled before the repeat check, so a held letter is not written into the field either.
    evento.preventDefault();
    // Sostenida, pondría y quitaría el redondeo muchas veces.
    if (evento.repeat) return;
    if (key === '+') cobro.alternarRedondeo();
    else if (metodo) cobro.elegirMetodo(metodo.id);
  };

  // On credit the second figure is the debt, unless there is change to give back. An aDeberC of
  // 20000 with no change shows 200 pesos under Queda a deber.
  const queda = aFiado && paso.cambioC === 0;
  // Debt is toned as a warning and change as positive. A zero amount gives false, which becomes
  // undefined below, so no tone is applied.
  const tono = queda ? paso.aDeberC > 0 && 'warn' : paso.cambioC > 0 && 'pos';
  return (
    <div className="pago-montos">
      <label className="pago-monto">
        <span className="cifra-nombre">{aFiado ? 'Abona ahora' : 'Paga con'}</span>
        <span className="entrada pago-caja">
          <span aria-hidden="true">$</span>
          <input
            ref={campo}
            // biome-ignore lint/a11y/noAutofocus: es lo que sigue por escribir, y buscarlo trabaría la ventana
            autoFocus
            type="number"
            data-se-escribe="pesos"
            min={0}
            step="any"
            inputMode="decimal"
            placeholder="0"
            aria-label={aFiado ? 'Abono de ahora' : 'Monto recibido'}
            value={cobro.escrito}
            onChange={(e) => cobro.teclear(e.target.value)}
            aria-invalid={cobro.problema ? true : undefined}
            onKeyDown={alTeclear}
          />
        </span>
        {cobro.problema && <ErrorDeCampo>{cobro.problema}</ErrorDeCampo>}
      </label>
      <div className="pago-monto cifra">
        <span className="cifra-nombre">{queda ? 'Queda a deber' : 'Cambio'}</span>
        <Rotulo tamano="cambio" tono={tono || undefined} className="pago-caja pago-cambio">
          {formatearCentavos(queda ? paso.aDeberC : paso.cambioC)}
        </Rotulo>
      </div>
    </div>
  );
}

function Atajos({ cobro }: { cobro: CobroDelTicket }) {
  const denominaciones = useStore((t) => t.config.caja.denominaciones);
  // Bills are suggested only for cash and from what remains: with 100 already received of 300,
  // they are worked out for 200. The remainder goes in as centavos, but the suggestions are
  // written to the field as pesos.
  const billetes =
    cobro.metodo === 'efectivo' ? sugerenciasEfectivo(cobro.paso.restanteC, denominaciones) : [];
  return (
    // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
    <div className="pago-billetes" role="group" aria-label="Atajos de cobro">
      <button type="button" className="opt pago-atajo opt-exacto" onClick={cobro.ponerExacto}>
        {cobro.aFiado ? 'Fiar lo pendiente' : 'Monto exacto'}
        {cobro.enBlanco && <Tecla>Enter</Tecla>}
      </button>
      {cobro.aFiado && (
        <span className="fiar-nota">El saldo fiado queda en la libreta hasta que te paguen.</span>
      )}
      {billetes.map((monto) => (
        <button
          key={monto}
          type="button"
          className="opt pago-atajo"
          data-billete={BILLETES.has(monto) ? monto : undefined}
          onClick={() => cobro.ponerMonto(String(monto))}
        >
          ${monto}
        </button>
      ))}
    </div>
  );
}
