import { aCentavos, aPesos, dividirRedondeando, sumarEnCentavos, sumarPesos } from '../../base/dinero.ts';
import { aMedianoche, diaLocal, diasEntre, sumarDias } from '../../base/fechas.ts';
import type { Gasto, Pausa } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { Merma } from '../../base/tipos/existencias.ts';
import { perdidoEn } from '../existencias/valor.ts';
import { CATEGORIAS_GASTO } from './recurrentes.datos.ts';

type Recurrente = Pick<Gasto, 'tipo' | 'frecuencia' | 'fechaInicio'> & { pausas?: readonly Pausa[] | null };

/** Topes para un periodo sin fin: cincuenta años de meses, casi un siglo de semanas. */
const MESES_A_LO_MAS = 600;
const PASOS_A_LO_MAS = 5000;

const diasPorPaso = (frecuencia: Gasto['frecuencia']): number => (frecuencia === 'quincenal' ? 15 : 7);

/** Lo que dice la etiqueta de un registro: su frecuencia se lee igual que se guarda, también una desconocida. */
export const normalizarFrecuencia = <T>(frecuencia: T): T => frecuencia;

/** El mismo día del mes, o el último si ese mes es más corto. */
export function sumarMeses(fecha: Date, meses: number): Date {
  const anio = fecha.getFullYear();
  const mes = fecha.getMonth() + meses;
  const ultimo = diaLocal(anio, mes + 1, 0).getDate();
  return diaLocal(anio, mes, Math.min(fecha.getDate(), ultimo));
}

/** Una pausa vale desde su primer día hasta la víspera del día en que se reactivó. */
export const enPausa = ({ pausas }: { pausas?: readonly Pausa[] | null }, dia: Date): boolean =>
  (pausas ?? []).some(
    ({ desde, hasta }) => dia >= aMedianoche(desde) && (!hasta || dia < aMedianoche(hasta)),
  );

/** Los días en que un registro recurrente cae entre dos fechas, con las dos incluidas. */
export function ocurrenciasEnRango(registro: Recurrente, desde: Date | number, hasta: Date | number): Date[] {
  if (registro.tipo !== 'recurrente' || !registro.fechaInicio) return [];
  const inicio = aMedianoche(registro.fechaInicio);
  const primero = aMedianoche(desde);
  const ultimo = aMedianoche(hasta);
  const mensual = registro.frecuencia === 'mensual';
  const paso = diasPorPaso(registro.frecuencia);
  // Por días del calendario: con horas, la semana del cambio de horario se pierde un cobro.
  const saltados = mensual ? 0 : Math.max(0, Math.ceil(diasEntre(inicio, primero) / paso));

  const dias: Date[] = [];
  for (let n = saltados; n < (mensual ? MESES_A_LO_MAS : PASOS_A_LO_MAS); n++) {
    const dia = mensual ? sumarMeses(inicio, n) : sumarDias(inicio, n * paso);
    if (!(dia <= ultimo)) break;
    if (dia >= primero && !enPausa(registro, dia)) dias.push(dia);
  }
  return dias;
}

export interface DetalleEnRango {
  registro: Gasto;
  ocurrencias: number;
  /** Solo en los recurrentes. */
  fechas?: Date[];
  monto: Pesos;
}

export interface TotalEnRango {
  total: Pesos;
  unicos: Pesos;
  recurrentes: Pesos;
  detalle: DetalleEnRango[];
}

function detalleEnRango(registro: Gasto, desde: Date | number, hasta: Date | number): DetalleEnRango | null {
  const montoC = aCentavos(registro.monto);
  if (registro.tipo === 'recurrente') {
    const fechas = ocurrenciasEnRango(registro, desde, hasta);
    const ocurrencias = fechas.length;
    return ocurrencias > 0 ? { registro, ocurrencias, fechas, monto: aPesos(ocurrencias * montoC) } : null;
  }
  const dia = aMedianoche(registro.fechaRegistro);
  const cuenta = montoC > 0 && dia >= aMedianoche(desde) && dia <= aMedianoche(hasta);
  return cuenta ? { registro, ocurrencias: 1, monto: aPesos(montoC) } : null;
}

export const montoEnRango = (registro: Gasto, desde: Date | number, hasta: Date | number): Pesos =>
  detalleEnRango(registro, desde, hasta)?.monto ?? 0;

/** Lo que suman unos gastos o ingresos en un periodo. Las pausas deciden; `activo` es solo de hoy en adelante. */
export function totalEnRango(
  registros: readonly Gasto[],
  desde: Date | number,
  hasta: Date | number,
): TotalEnRango {
  const detalle = registros.flatMap((r) => detalleEnRango(r, desde, hasta) ?? []);
  const totalC = sumarEnCentavos(detalle.map((d) => d.monto));
  const recurrentesC = sumarEnCentavos(
    detalle.filter((d) => d.registro.tipo === 'recurrente').map((d) => d.monto),
  );
  return {
    total: aPesos(totalC),
    unicos: aPesos(totalC - recurrentesC),
    recurrentes: aPesos(recurrentesC),
    detalle,
  };
}

export interface TotalDeCategoria {
  categoria: string;
  total: Pesos;
  items: DetalleEnRango[];
}

/** El periodo por categoría, en el orden de `categorias`; dentro de cada una, lo más caro primero. */
export function porCategoria(
  registros: readonly Gasto[],
  desde: Date | number,
  hasta: Date | number,
  categorias: readonly string[] = CATEGORIAS_GASTO,
): TotalDeCategoria[] {
  const { detalle } = totalEnRango(registros, desde, hasta);
  return categorias.flatMap((categoria) => {
    const items = detalle.filter((d) => d.registro.categoria === categoria).sort((a, b) => b.monto - a.monto);
    return items.length > 0 ? [{ categoria, total: sumarPesos(items.map((d) => d.monto)), items }] : [];
  });
}

/** La categoría en la que más se fue; si empatan, la que aparece primero. */
export function categoriaMayor(
  registros: readonly Gasto[],
  desde: Date | number,
  hasta: Date | number,
): { categoria: string; monto: Pesos } | null {
  const categorias = [...new Set(registros.map((r) => r.categoria))];
  const [mayor] = porCategoria(registros, desde, hasta, categorias)
    .filter((c) => c.total > 0)
    .sort((a, b) => b.total - a.total);
  return mayor ? { categoria: mayor.categoria, monto: mayor.total } : null;
}

/** Centésimas de vez al mes: un mes tiene 4.33 semanas. */
const VECES_AL_MES = { mensual: 100, quincenal: 200, semanal: 433 };

/** A cuánto sale al mes un registro recurrente. */
export function montoMensual({
  tipo,
  frecuencia,
  monto,
}: Pick<Gasto, 'tipo' | 'frecuencia' | 'monto'>): Pesos {
  if (tipo !== 'recurrente') return 0;
  const veces =
    frecuencia === 'mensual' || frecuencia === 'quincenal' ? VECES_AL_MES[frecuencia] : VECES_AL_MES.semanal;
  return aPesos(dividirRedondeando(aCentavos(monto) * veces, 100));
}

export const totalMensualFijo = (registros: readonly Gasto[]): Pesos =>
  sumarPesos(registros.filter((r) => r.activo).map(montoMensual));

/** Lo perdido en merma. La que viene de una devolución ya se restó de la ganancia al devolver. */
export const perdidaEnRango = (mermas: readonly Merma[], desde: Date | number, hasta: Date | number): Pesos =>
  perdidoEn(mermas.filter((m) => !m.deDevolucion && m.hora >= desde && m.hora <= hasta));

/** La otra parte: lo que un cliente devolvió y se tiró. */
export const perdidaAlDevolver = (
  mermas: readonly Merma[],
  desde: Date | number,
  hasta: Date | number,
): Pesos => perdidoEn(mermas.filter((m) => m.deDevolucion && m.hora >= desde && m.hora <= hasta));

export const gananciaBruta = (generada: Pesos, mermas: Pesos = 0): Pesos =>
  aPesos(aCentavos(generada) - aCentavos(mermas));

export const gananciaNeta = (generada: Pesos, gastos: Pesos, ingresos: Pesos = 0, mermas: Pesos = 0): Pesos =>
  aPesos(aCentavos(gananciaBruta(generada, mermas)) - aCentavos(gastos) + aCentavos(ingresos));
