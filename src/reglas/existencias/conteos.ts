import {
  enterosSiPieza,
  leerNumero,
  redondearCantidad,
  redondearDecimales,
  sumarPesos,
} from '../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Milisegundos, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { Conteo, ExistenciaVista } from '../../base/tipos/existencias.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import {
  MAX_CIFRA_CONTEO,
  MOTIVOS_CONTEO,
  type MotivoConteo,
  PARTE_DE_COMPRA_QUE_AVISA,
  VECES_AVISO_CONTEO,
} from './conteos.datos.ts';
import { costoDeCantidad } from './valor.ts';

export const motivoConteo = (id: unknown): MotivoConteo | null =>
  MOTIVOS_CONTEO.find((m) => m.id === id) ?? null;

/** Los motivos que explican una diferencia: los que faltan no son los que sobran. */
export function motivosConteoPara(dif: Cantidad): MotivoConteo[] {
  if (dif === 0) return [];
  const lado = dif < 0 ? 'falta' : 'sobra';
  return MOTIVOS_CONTEO.filter((m) => m.lado === 'ambos' || m.lado === lado);
}

export interface EvaluacionConteo {
  base: UnidadBase;
  /** La existencia en este momento. */
  ahora: Cantidad;
  /** La que había al empezar a contar. */
  foto: Cantidad;
  /** Lo que se movió mientras tanto. */
  movido: Cantidad;
  real: Cantidad | null;
  /** Lo que decía el sistema cuando se contó. */
  referencia: Cantidad;
  dif: Cantidad;
  final: Cantidad;
  cuadra: boolean;
  motivo: MotivoConteo | null;
  perdida: Pesos;
  /** Lo que costó la diferencia. */
  valor: Pesos;
  /** Contra qué se contó; sin ella, contra lo que se vea al guardar. */
  vista?: ExistenciaVista;
  /** Una advertencia que no impide guardar. */
  aviso: string | null;
  problema: string | null;
}

export interface DatosDeConteo {
  prod: Producto;
  foto?: Cantidad | null;
  tecleado: unknown;
  motivoId?: string | null;
  otro?: string;
  /** Si contó antes o después de lo que se movió mientras tanto. */
  momento?: 'antes' | 'despues' | null;
  /** Lo que tienen los tickets abiertos. */
  apartado?: Cantidad;
}

export function evaluarConteo(datos: DatosDeConteo): EvaluacionConteo {
  const { prod, tecleado, motivoId = null, otro = '', momento = null, apartado = 0 } = datos;
  const base = unidadBaseProducto(prod);
  const ahora = redondearCantidad(prod.stock);
  const foto = redondearCantidad(datos.foto ?? ahora);
  const movido = redondearCantidad(ahora - foto);
  const evaluacion: EvaluacionConteo = {
    base,
    ahora,
    foto,
    movido,
    real: null,
    referencia: ahora,
    dif: 0,
    final: ahora,
    cuadra: false,
    motivo: null,
    perdida: 0,
    valor: 0,
    aviso: null,
    problema: null,
  };
  const con = (cambios: Partial<EvaluacionConteo>): EvaluacionConteo => Object.assign(evaluacion, cambios);

  const ilegible = problemaDeCifra(tecleado, base);
  if (ilegible) return con({ problema: ilegible });
  const real = redondearCantidad(leerNumero(tecleado));
  con({ real });
  if (movido !== 0 && !momento) {
    return con({ problema: 'Di si contaste antes o después de ese movimiento.' });
  }
  const referencia = movido !== 0 && momento === 'antes' ? foto : ahora;
  const dif = redondearCantidad(real - referencia);
  const final = redondearCantidad(ahora + dif);
  con({ referencia, dif, final, cuadra: dif === 0 });
  if (final < 0) return con({ problema: 'Con esa cifra la existencia quedaría en negativo.' });
  if (final < redondearCantidad(apartado)) {
    const enTickets = formatearCantidad(apartado, base);
    return con({ problema: `No puede haber menos de lo que está en tickets abiertos (${enTickets}).` });
  }
  con({ aviso: avisoDeDedazo(real, referencia) });
  if (dif === 0) return evaluacion;
  const motivo = motivosConteoPara(dif).find((m) => m.id === motivoId) ?? null;
  const valor = costoDeCantidad(prod, Math.abs(dif));
  con({ motivo, valor });
  if (!motivo) return con({ problema: dif < 0 ? 'Di por qué falta.' : 'Di por qué sobra.' });
  if (motivo.id === 'otro' && !otro.trim()) return con({ problema: 'Escribe qué pasó.' });
  return con({ perdida: dif < 0 && !motivo.sinPerdida ? valor : 0 });
}

/** 4800 en lugar de 48. */
export const avisoDeDedazo = (real: Cantidad, referencia: Cantidad): string | null =>
  referencia > 0 && real >= VECES_AVISO_CONTEO * referencia
    ? 'Es mucho más de lo que dice el sistema: revisa que no sea un dedazo.'
    : null;

function problemaDeCifra(tecleado: unknown, base: UnidadBase): string | null {
  if (String(tecleado ?? '').trim() === '') return 'Escribe cuánto hay de verdad.';
  const cifra = leerNumero(tecleado);
  if (cifra === null || Math.abs(cifra) > MAX_CIFRA_CONTEO) {
    return Number(tecleado) > 0
      ? 'Eso no parece una cantidad: revisa la cifra.'
      : 'Escribe cuánto hay con números.';
  }
  if (cifra < 0) return 'No puede haber menos de cero.';
  return enterosSiPieza(base, cifra) ? null : 'Las piezas van en enteros.';
}

/** "+3 pz", "−1.65 kg". */
export const conSigno = (dif: Cantidad, base: UnidadBase): string =>
  `${dif < 0 ? '−' : '+'}${formatearCantidad(Math.abs(dif), base)}`;

/** Cuando falta buena parte de lo último que llegó, quizá nunca llegó completo. */
export function avisoDeUltimaCompra(
  { ultimaCompra }: Pick<Producto, 'ultimaCompra'>,
  { dif, base }: Pick<EvaluacionConteo, 'dif' | 'base'>,
): string | null {
  const unidades = leerNumero(ultimaCompra?.unidades) ?? 0;
  if (dif >= 0 || unidades <= 0) return null;
  const parte = redondearDecimales((-100 * dif) / unidades, 1) / 10;
  if (parte < PARTE_DE_COMPRA_QUE_AVISA) return null;
  return `Es el ${parte}% de tu última compra (${formatearCantidad(unidades, base)}). Si se repite, pesa la mercancía al recibirla: puede ser la báscula del proveedor.`;
}

/** Qué va a pasar al guardar el conteo. */
export function textosDeConteo(evaluacion: EvaluacionConteo): string[] {
  const { base, ahora, real, dif, final, motivo, perdida, problema } = evaluacion;
  if (real === null || problema) return [];
  const queda = formatearCantidad(final, base);
  if (dif === 0) return [`Cuadra: se anota el conteo y la existencia sigue en ${queda}.`];
  const textos = [`La existencia pasa de ${formatearCantidad(ahora, base)} a ${queda}.`];
  if (dif > 0) textos.push('Lo que sobra entra al estante; no mueve dinero.');
  else if (perdida > 0) textos.push(`Se apunta como merma: ${formatearPesos(perdida)} a lo que te costó.`);
  else if (motivo?.sinPerdida) {
    textos.push('No cuenta como pérdida: ese producto nunca estuvo en el estante.');
  }
  return textos;
}

/** El motivo que se dio, como se guarda. */
export const textoDelMotivo = ({ motivo }: Pick<EvaluacionConteo, 'motivo'>, otro = ''): string =>
  motivo?.id === 'otro' ? otro.trim() : (motivo?.texto ?? '');

/** Cuándo se contó por última vez. De dos cajas que cuentan sin verse, el producto recuerda la que llegó al final. */
export function ultimoConteoDe(prod: Producto, conteos: readonly Conteo[]): Milisegundos | null {
  const suyos = conteos.filter((c) => c.productoId === prod.id);
  const fechas = [prod.ultimoConteo?.fecha, ...suyos.flatMap(({ fecha, cuando }) => [fecha, cuando])];
  const validas = fechas.map(enMilisegundos).filter(Number.isFinite);
  return validas.length > 0 ? Math.max(...validas) : null;
}

/** La nube puede entregar la fecha en su propio registro, que se convierte con `toMillis`. */
function enMilisegundos(fecha: unknown): number {
  if (fecha === null || fecha === undefined) return Number.NaN;
  const { toMillis } = fecha as { toMillis?: unknown };
  if (typeof toMillis === 'function') return Number(toMillis.call(fecha));
  return new Date(fecha as Date | number | string).getTime();
}

export interface ResumenConteos {
  total: number;
  cuadran: number;
  conDiferencia: number;
  perdida: Pesos;
}

export function resumenConteos(conteos: readonly Pick<Conteo, 'dif' | 'perdida'>[]): ResumenConteos {
  const cuadran = conteos.filter((c) => c.dif === 0).length;
  return {
    total: conteos.length,
    cuadran,
    conDiferencia: conteos.length - cuadran,
    perdida: sumarPesos(conteos.map((c) => c.perdida)),
  };
}
