/*
 * Takes cash out of the open drawer, either as a business expense or as an owner's withdrawal. The
 * typed amount stays as text in the draft and is parsed and compared with the drawer balance in
 * derivar, whose results feed the summary and the execution. Execution checks again that the
 * drawer is open, settles the reason text, records the withdrawal through sacar and treats a
 * missing movement id as failure. Its closing message reveals the remaining cash only where the
 * configuration allows it.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { cajonTapado } from '../../reglas/cifras/resumen.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { leerDecimal, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_SALIDA } from './salida.pasos.tsx';

/**
 * The keys are the accepted values of clase: the type is derived from them and inicial checks
 * incoming data against them, so a new class needs an entry here as well as an option in the step.
 */
const CLASES = {
  gasto: 'Gasto del negocio',
  retiro_dueno: 'Retiro del dueño',
  proveedor: 'Pago a proveedor',
};
export type ClaseDeSalida = keyof typeof CLASES;

export type DatosSalida = {
  clase: ClaseDeSalida | null;
  monto: string;
  motivo: string;
};

export interface SalidaDerivada {
  monto: Pesos;
  enCaja: Pesos;
  /** Es más de lo que hay en el cajón. */
  excede: boolean;
  queda: Pesos;
}

const CAJA_CERRADA = 'La caja está cerrada, así que no hay cajón del que sacar. Ábrela en Flujo de caja.';
const ES_DE_ABASTECIMIENTO =
  'Pagarle a un proveedor se hace en Abastecimiento, no como salida suelta: ahí baja su deuda y se registra la salida sola. Si lo apunto por aquí, el dinero sale del cajón y él sigue apareciendo sin cobrar.';

/** Devuelve el movimiento que quedó en el cajón. */
function sacar(tienda: ValorTienda, clase: ClaseDeSalida | null, monto: Pesos, motivo: string) {
  // Anything that isn't an expense goes in as a plain drawer movement tagged with its class. When
  // the store returns nothing, the result is undefined, which the caller reads as failure.
  if (clase !== 'gasto') return tienda.salidaDeCaja({ monto, motivo, clase })?.id;
  // Sacar el dinero no basta: sin su gasto, nunca se restaría de la ganancia.
  const gasto = tienda.registrarGasto({
    categoria: 'Otro',
    descripcion: motivo,
    monto,
    metodoPago: 'efectivo',
    enEfectivoHoy: true,
  });
  // An expense has its own record, so the id handed back is that of the linked drawer movement,
  // the one the success link has to point to.
  return gasto?.movCajaId;
}

/** Sale dinero del cajón. */
export const FLUJO_SALIDA: FlujoGuiado<DatosSalida, SalidaDerivada> = {
  id: 'salida',
  titulo: 'Sacar efectivo',
  rapido: false,
  exito: 'Salida registrada',
  pasos: PASOS_SALIDA,
  inicial: ({ clase, monto, motivo }) => ({
    clase: unaDe(clase, Object.keys(CLASES) as ClaseDeSalida[]),
    monto: textoDe(monto),
    motivo: textoDe(motivo),
  }),
  // With 500 in the drawer and 120 typed, queda is 380 and excede is false. Typing 600 sets excede
  // and makes queda -100, so queda is only meaningful while excede is false.
  derivar({ monto: escrito }, { efectivoEnCaja: enCaja }) {
    const monto = redondearPesos(leerDecimal(escrito));
    return { monto, enCaja, excede: monto > enCaja, queda: redondearPesos(enCaja - monto) };
  },
  resumen: ({ clase, motivo }, { monto }) => [
    { clave: 'clase', etiqueta: 'Clase', valor: clase && CLASES[clase], fuerte: true },
    {
      clave: 'monto',
      etiqueta: 'Sale del cajón',
      valor: monto > 0 ? formatearPesos(monto) : null,
      detalle: motivo.trim(),
      tono: 'warn',
    },
  ],
  // The closed drawer is reported before the supplier case, because with no drawer open the class
  // makes no difference.
  objecion: ({ clase }, _, { caja }) =>
    caja.abierta ? (clase === 'proveedor' ? ES_DE_ABASTECIMIENTO : null) : CAJA_CERRADA,
  ejecutar(tienda, { clase, motivo: escrito }, { monto, queda, excede }) {
    // Con la caja cerrada el gasto se guardaría sin salir de ningún lado.
    if (!tienda.caja.abierta) return noSeHizo(CAJA_CERRADA);
    const esRetiro = clase === 'retiro_dueno';
    // A reason made only of spaces counts as blank. The fallback is used for the stored movement,
    // the message and the link label alike, so all three agree.
    const motivo = escrito.trim() || (esRetiro ? CLASES.retiro_dueno : 'Salida de efectivo');
    const movimientoId = sacar(tienda, clase, monto, motivo);
    if (!movimientoId)
      return noSeHizo(
        excede
          ? `No pude registrar la salida: en el cajón no hay ${formatearPesos(monto)}.`
          : 'No pude registrar la salida, así que no toqué nada.',
      );
    const esTuyo = esRetiro
      ? ' Como es un retiro tuyo, no se apunta como gasto: esa ganancia ya estaba generada.'
      : '';
    const { config, esDueno } = tienda;
    // queda was derived before the withdrawal was recorded, so it already has the amount
    // subtracted and must not be reduced again here.
    const loQueQueda = cajonTapado(config, esDueno) ? '' : ` En el cajón quedan ${formatearPesos(queda)}.`;
    return seHizo(
      `Registré la salida de ${formatearPesos(monto)} (${motivo}).${loQueQueda}${esTuyo}`,
      // Con el corte a ciegas los movimientos del turno no se enseñan.
      config.caja.corteCiego
        ? null
        : { modulo: 'flujo-caja', vista: 'corte', movimientoId, etiqueta: motivo },
    );
  },
  hecho: (_, { monto }) => formatearPesos(monto),
};
