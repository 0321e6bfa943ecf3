/*
 * Builds the guided flow that records money going out or coming in without a sale, once for an
 * expense and once for an income. What the request brought fills the starting answers, and derivar
 * combines the answers with the state of the drawer. The summary, the closing line and the write
 * to the shop work from those derived figures, while the objection looks at the drawer directly.
 * Success is reported only when the shop hands back a record. The kind is fixed in the closure, so
 * both flows share this code.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Frecuencia } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { GastoOIngreso } from '../../reglas/caja/gastos.ts';
import { FRECUENCIAS } from '../../reglas/caja/recurrentes.datos.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import {
  etiquetaFuente,
  type FuenteDePago,
  leerDecimal,
  repartirPago,
  textoDe,
  unaDe,
} from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { METODOS, type MetodoDeRegistro, TEXTOS, type TextosDeRegistro } from './gastoOIngreso.datos.ts';
import { pasosDelRegistro } from './gastoOIngreso.pasos.tsx';

export type DatosRegistro = {
  categoria: string;
  descripcion: string;
  monto: string;
  /**
   * Null means not answered yet. The summary then leaves the row without a value, while derivar
   * treats it as not repeating.
   */
  tipo: 'unico' | 'recurrente' | null;
  frecuencia: Frecuencia;
  metodoPago: MetodoDeRegistro | null;
  fuente: FuenteDePago | null;
  dueno: string;
  /** Se pidió meterlo al cajón. */
  alCajon: boolean;
  /** Al abrir ya se sabía que salió del cajón: con qué se completa es su propio paso. */
  origenAparte: boolean;
};

export interface RegistroDerivado {
  /** Las palabras de su clase. */
  textos: TextosDeRegistro;
  monto: Pesos;
  efectivo: boolean;
  recurrente: boolean;
  enCaja: Pesos;
  /** Mueve el cajón de hoy. */
  tocaCajon: boolean;
  /** Se pregunta con qué dinero se completó. */
  pideOrigen: boolean;
}

/** Dinero que sale o entra sin ser venta. */
function flujoDeGastoOIngreso(clase: GastoOIngreso): FlujoGuiado<DatosRegistro, RegistroDerivado> {
  const esGasto = clase === 'gasto';
  const textos = TEXTOS[clase];

  function derivar(datos: DatosRegistro, ctx: ContextoFlujo): RegistroDerivado {
    const monto = redondearPesos(leerDecimal(datos.monto));
    const efectivo = datos.metodoPago === 'efectivo';
    const recurrente = datos.tipo === 'recurrente';
    // Cash alone is not enough: a repeating record, or a closed drawer, leaves today's drawer
    // untouched.
    const tocaCajon = efectivo && !recurrente && ctx.caja.abierta;
    // Take a one-off cash expense of 250 with the drawer open. With 100 in it, pideOrigen is true
    // because 250 > 100; with 1000 it is true only if origenAparte was set at the start. An income
    // never asks, since esGasto is false.
    return {
      textos,
      monto,
      efectivo,
      recurrente,
      enCaja: ctx.efectivoEnCaja,
      tocaCajon,
      pideOrigen: esGasto && tocaCajon && (datos.origenAparte || monto > ctx.efectivoEnCaja),
    };
  }

  function resumen(datos: DatosRegistro, d: RegistroDerivado): RenglonResumen[] {
    // The fallback keeps the row filled when no entry of FRECUENCIAS has this value.
    const cadaCuanto = FRECUENCIAS.find(({ value }) => value === datos.frecuencia)?.label ?? 'Sí';
    return [
      { clave: 'categoria', etiqueta: textos.etiqueta, valor: datos.categoria, fuerte: true },
      {
        clave: 'monto',
        etiqueta: 'Importe',
        valor: d.monto > 0 ? formatearPesos(d.monto) : null,
        detalle: datos.descripcion.trim(),
        tono: textos.tono,
      },
      {
        clave: 'cuando',
        etiqueta: 'Se repite',
        valor: datos.tipo && (d.recurrente ? cadaCuanto : 'No, una sola vez'),
      },
      {
        clave: 'metodo',
        etiqueta: textos.etiquetaMetodo,
        valor: METODOS.find(({ id }) => id === datos.metodoPago)?.titulo,
        detalle: d.tocaCajon ? 'Mueve el cajón de hoy' : 'No toca el cajón',
      },
      {
        clave: 'origen',
        etiqueta: 'Salió de',
        valor: d.pideOrigen ? etiquetaFuente(datos.fuente, datos.dueno) : null,
      },
    ];
  }

  return {
    id: clase,
    titulo: textos.titulo,
    rapido: false,
    exito: textos.exito,
    pasos: pasosDelRegistro(clase),
    // The request may leave things out, so recurrente has three outcomes: true, false, or null for
    // anything else. The list for the payment method holds just 'efectivo'. origenAparte is
    // settled here once and does not follow later answers; derivar still requires tocaCajon, so
    // switching to a repeating expense stops the question.
    inicial: ({ categoria, descripcion, monto, recurrente, metodoPago, alCajon }, { caja }) => ({
      categoria: unaDe(categoria, textos.categorias) ?? '',
      descripcion: textoDe(descripcion),
      monto: textoDe(monto),
      tipo: recurrente === true ? 'recurrente' : recurrente === false ? 'unico' : null,
      frecuencia: 'mensual',
      metodoPago: unaDe(metodoPago, ['efectivo']),
      fuente: null,
      dueno: '',
      alCajon: alCajon === true,
      origenAparte: esGasto && metodoPago === 'efectivo' && recurrente !== true && caja.abierta,
    }),
    derivar,
    resumen,
    objecion: ({ alCajon }, _, { caja }) =>
      alCajon && !caja.abierta
        ? 'La caja está cerrada: no hay cajón al que meter dinero. Ábrela primero.'
        : null,
    ejecutar(tienda, datos, { monto, recurrente, enCaja, tocaCajon, pideOrigen }) {
      const { categoria, descripcion, dueno } = datos;
      // A source chosen earlier is dropped when the question no longer applies, for example after
      // the amount was lowered to what the drawer can cover.
      const fuente = pideOrigen ? datos.fuente : null;
      const externo = fuente ? repartirPago(fuente, monto, enCaja).montoExterno : 0;
      const registro = tienda[esGasto ? 'registrarGasto' : 'registrarIngreso']({
        categoria,
        descripcion,
        monto,
        tipo: recurrente ? 'recurrente' : 'unico',
        frecuencia: recurrente ? datos.frecuencia : null,
        metodoPago: datos.metodoPago ?? undefined,
        enEfectivoHoy: tocaCajon,
        externo,
        fuente: etiquetaFuente(fuente, dueno),
      });
      // With 250 to pay, 100 in the drawer and externo 0, 250 > 100 and the reply asks about the
      // rest. With externo 150 the remaining 100 fits, so the general reply is used.
      if (!registro)
        return noSeHizo(
          pideOrigen && monto - externo > enCaja
            ? `No pude registrar el gasto: en el cajón no hay ${formatearPesos(monto)}. Dime de dónde salió el resto.`
            : `No pude registrar el ${clase}, así que no toqué nada.`,
        );
      const fijo = recurrente ? ' Queda como fijo y se proyectará cada periodo.' : '';
      // tocaCajon requires a record that does not repeat, so the drawer phrase and the one about a
      // fixed record never appear together.
      return seHizo(
        `Apunté el ${clase} de ${categoria} por ${formatearPesos(monto)}${tocaCajon ? ', y ya se movió del cajón.' : '.'}${fijo}`,
        {
          modulo: 'flujo-caja',
          vista: 'gastos',
          [esGasto ? 'gastoId' : 'ingresoId']: registro.id,
          etiqueta: categoria,
        },
      );
    },
    // The filter removes an empty category and the false left by a zero amount, so no loose
    // separator remains.
    hecho: ({ categoria }, { monto }) =>
      [categoria, monto > 0 && formatearPesos(monto)].filter(Boolean).join(' · '),
  };
}

export const FLUJO_GASTO = flujoDeGastoOIngreso('gasto');
export const FLUJO_INGRESO = flujoDeGastoOIngreso('ingreso');
