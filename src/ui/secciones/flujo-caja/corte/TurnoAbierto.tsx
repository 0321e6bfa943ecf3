/*
 * Draws the open shift: the cash expected in the drawer, four summary figures, the account behind
 * that expected amount, and the split by payment method beside the returns. The sections share no
 * props; they read the same shift summary from the store, so they agree with one another. Until
 * the store marks the shift as summed, the sections that check that flag show a waiting text or
 * drop their notes, so a partial total is not taken for a final one. Making the cut is left to the
 * parent through a callback, and moving money goes through a navigation request.
 */
import { sumarPesos } from '../../../../base/dinero.ts';
import { formatearPesos, OCULTO, SUMANDO } from '../../../../base/formatos.ts';
import { METODOS_DE_PAGO, NOMBRE_METODO_PAGO } from '../../../../base/metodosPago.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { MetodoPago } from '../../../../base/tipos/ventas.ts';
import { cuentaDelCajon } from '../../../../reglas/caja/cuentaDelCajon.ts';
import { textoYaConDevoluciones } from '../../../../reglas/clientes/efectoDevoluciones.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CuentaDelCajon } from '../../../compartido/caja/CuentaDelCajon.tsx';
import { MovimientosDeCaja } from '../../../compartido/caja/MovimientosDeCaja.tsx';
import { usePesosDelTurno } from '../../../compartido/caja/usePesosDelTurno.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import { Rotulo } from '../../../componentes/dinero/Cifra.tsx';
import {
  IconArrowDown,
  IconArrowUp,
  IconCajon,
  IconCart,
  IconCash,
  IconChart,
} from '../../../componentes/iconos/iconos.ts';
import { EstadoDeLaCaja } from './EstadoDeLaCaja.tsx';
import { PanelDevolucionesDelTurno } from './PanelDevolucionesDelTurno.tsx';
import './TurnoAbierto.css';

/**
 * The first call fixes the action and returns the click handler, so it can be called while
 * rendering without navigating. The inner function takes no arguments, which keeps the click event
 * out of the request.
 */
const moverDinero = (accion: 'salida' | 'entrada') => () =>
  pedirNavegacion({ modulo: 'flujo-caja', vista: 'gastos', accion });

/** Cuánto efectivo debería haber ahora y de dónde sale ese número. */
export const TurnoAbierto = ({ alHacerCorte }: { alHacerCorte: () => void }) => (
  <>
    <DeberiaHaber alHacerCorte={alHacerCorte} />
    <CifrasDelTurno />
    <div className="fc-turno">
      <CuentaDelTurno />
      <aside className="fc-lateral">
        <ComoPagaron />
        <PanelDevolucionesDelTurno />
      </aside>
    </div>
  </>
);

/**
 * Holding "caja" is not enough to move money: the buttons for taking out and putting in cash
 * depend on the separate "efectivo" permission, while the cut button is shown regardless of it.
 */
function DeberiaHaber({ alHacerCorte }: { alHacerCorte: () => void }) {
  const esperado = useStore((t) => t.resumenCaja.esperado);
  // The expected amount must go through this formatter and not plain formatearPesos, since someone
  // who counts the drawer blind has to see dots instead of the figure.
  const enPesos = usePesosDelTurno();
  const mueveEfectivo = useStore((t) => t.puede('efectivo'));
  return (
    <section className="card fc-franja fc-estado">
      <div>
        <EstadoDeLaCaja />
        <div className="fc-franja-dato">
          <h4>Debería haber en el cajón</h4>
          <Rotulo tamano="total">{enPesos(esperado)}</Rotulo>
        </div>
        <p className="fc-nota">Cuenta el dinero y captura ese total al hacer el corte.</p>
      </div>
      <div className="fc-acciones">
        <Boton tipo="principal" icono={IconCajon} tamano="cobrar" data-guia="fc-corte" onClick={alHacerCorte}>
          {TAREAS['cerrar-caja'].nombre}
        </Boton>
        {mueveEfectivo && (
          <>
            <Boton icono={IconArrowUp} data-guia="fc-sacar" onClick={moverDinero('salida')}>
              {TAREAS.salida.nombre}
            </Boton>
            <Boton icono={IconArrowDown} data-guia="fc-meter" onClick={moverDinero('entrada')}>
              {TAREAS.entrada.nombre}
            </Boton>
          </>
        )}
      </div>
    </section>
  );
}

function CifrasDelTurno() {
  const enPesos = usePesosDelTurno();
  // sumado tells whether the figures in resumenCaja are complete; the notes below are withheld
  // while it is false.
  const { cifras, fondo, discreto, sumado } = useStore((t) => ({
    sumado: t.turnoSumado,
    cifras: t.resumenCaja,
    fondo: t.caja.fondo,
    discreto: t.discreto,
  }));
  const { tickets, porCobrar, gananciaCobrada, gananciaEnEspera, entradas, abonos, salidas } = cifras;
  // Entries that do not apply become falsy and are filtered out before joining, so no stray
  // separator is left. With 3 tickets, 120 on credit and no text for returns, the line reads "3
  // tickets · $120.00 quedó fiado". The returned amount is negated because it is passed as a
  // change to sales.
  const notasDeLoVendido = [
    contarCon(tickets, 'ticket', 'tickets'),
    porCobrar > 0 && `${formatearPesos(porCobrar)} quedó fiado`,
    textoYaConDevoluciones({ venta: -cifras.devuelto }),
  ];
  // La de una deuda que se perdonó tampoco se cobró, pero ya nadie la debe.
  const notaDeGanancia =
    gananciaEnEspera > 0 && porCobrar > 0
      ? `${formatearPesos(gananciaEnEspera)} más sigue en fiado`
      : 'Lo que ya entró al cajón';
  // The opening fund is formatted directly because it does not depend on the sum being ready.
  // Profit is covered in discreet mode along with its tone and note, as a green figure would
  // already reveal that there was a gain. The last card does not net out withdrawals: 200 of
  // entries, 50 of credit payments and 80 taken out show "+ $250.00" and, below it, "Salieron
  // $80.00 del cajón".
  return (
    <div className="cuatro-datos">
      <DatoDeResumen icono={<IconCash size={18} />} titulo="Fondo inicial" valor={formatearPesos(fondo)}>
        Con lo que abriste el turno
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconCart size={18} />}
        tinta={3}
        titulo="Vendido en el turno"
        valor={enPesos(cifras.vendido)}
      >
        {sumado && notasDeLoVendido.filter(Boolean).join(' · ')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconChart size={18} />}
        tinta={5}
        titulo="Ganancia cobrada"
        valor={discreto ? OCULTO : enPesos(gananciaCobrada)}
        tono={!discreto && sumado && gananciaCobrada > 0 ? 'pos' : undefined}
      >
        {discreto ? 'Tapada en modo discreto' : sumado && notaDeGanancia}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconArrowDown size={18} />}
        tinta={2}
        titulo="Efectivo que no es venta"
        valor={sumado ? `+ ${formatearPesos(sumarPesos([entradas, abonos]))}` : SUMANDO}
      >
        {sumado &&
          (salidas > 0 ? `Salieron ${formatearPesos(salidas)} del cajón` : 'No ha salido dinero del cajón')}
      </DatoDeResumen>
    </div>
  );
}

/**
 * Explains the expected amount line by line, then lists the shift's movements. The list does not
 * wait for the sum, so it can appear while the account still shows the waiting text.
 */
function CuentaDelTurno() {
  const ahora = useAhora('hora');
  const { cifras, fondo, movimientos, sumado } = useStore((t) => ({
    sumado: t.turnoSumado,
    cifras: t.resumenCaja,
    fondo: t.caja.fondo,
    movimientos: t.movsDelTurno,
  }));
  // The element with data-ancla stays mounted in both states, so the anchor exists even before the
  // sum is ready. The fund is added to the summary because it comes from the register; it is
  // spread first, so a field of the same name in cifras would win.
  return (
    <section className="card">
      <h3>De dónde sale ese número</h3>
      <div data-ancla="caja:turno">
        {sumado ? (
          <CuentaDelCajon renglones={cuentaDelCajon({ fondo, ...cifras }, 'turno')} />
        ) : (
          <p className="fc-nota">{SUMANDO}</p>
        )}
      </div>
      {movimientos.length > 0 && (
        <>
          <h3 className="fc-sub">Movimientos del turno</h3>
          <MovimientosDeCaja movimientos={movimientos} dia={ahora} conAncla />
        </>
      )}
    </section>
  );
}

/**
 * Lists what came in by payment method, including credit, whose label says that it does not enter
 * today.
 */
function ComoPagaron() {
  const { porMetodo, ajustes, sumado } = useStore((t) => ({
    sumado: t.turnoSumado,
    porMetodo: t.resumenCaja.porMetodo,
    ajustes: t.config.pos,
  }));
  // Cash and credit have no setting here and are always listed. Typing it as a full Record makes
  // the compiler demand a decision when a payment method is added.
  const seAcepta: Record<MetodoPago, boolean> = {
    efectivo: true,
    tarjeta: ajustes.aceptaTarjeta,
    transferencia: ajustes.aceptaTransferencia,
    fiado: true,
  };
  // A method that is switched off still appears if it holds money: with cards disabled after
  // charging 150, the row stays, and so the amount does not vanish from the breakdown.
  return (
    <section className="card">
      <h3>Cómo te pagaron</h3>
      {sumado ? (
        <dl className="fc-metodos">
          {METODOS_DE_PAGO.filter((id) => seAcepta[id] || porMetodo[id] > 0).map((id) => (
            <div key={id}>
              <dt>{id === 'fiado' ? 'Fiado (no entra hoy)' : NOMBRE_METODO_PAGO[id]}</dt>
              <dd>{formatearPesos(porMetodo[id])}</dd>
            </div>
          ))}
        </dl>
      ) : (
        <p className="fc-nota">{SUMANDO}</p>
      )}
    </section>
  );
}
