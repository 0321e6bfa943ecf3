/** Día del calendario local, "2026-12-21". Como texto, se ordena igual que las fechas. */
export type ClaveDia = string;

export const dosCifras = (n: number): string => String(n).padStart(2, '0');

export function claveDia(fecha: Date | number | string): ClaveDia {
  const d = fecha instanceof Date ? fecha : new Date(fecha);
  return `${String(d.getFullYear()).padStart(4, '0')}-${dosCifras(d.getMonth() + 1)}-${dosCifras(d.getDate())}`;
}

/** "09:05", "21:30": se ordena y se compara como texto. */
export const horaDe24 = (fecha: Date): string =>
  `${dosCifras(fecha.getHours())}:${dosCifras(fecha.getMinutes())}`;

/** Medianoche local de una clave que se sabe buena. */
export function deClaveDia(clave: ClaveDia): Date {
  const [anio, mes, dia] = clave.split('-').map(Number) as [number, number, number];
  return diaLocal(anio, mes - 1, dia);
}

/** Medianoche local del día que nombra la clave, o null si ese día no existe ("2025-02-30"). */
export function fechaDeClaveDia(clave: unknown): Date | null {
  if (typeof clave !== 'string' || !/^\d{4}-\d{2}-\d{2}$/.test(clave) || clave.startsWith('0000'))
    return null;
  const fecha = deClaveDia(clave);
  return claveDia(fecha) === clave ? fecha : null;
}

/** Lo que alguien tecleó: "25/12/26" llega como el año 26. Con tres cifras, el año sigue a medias. */
export function diaEscrito(clave: string): ClaveDia | '' {
  if (!clave.startsWith('0')) return clave;
  return clave.startsWith('00') ? `20${clave.slice(2)}` : '';
}

export const diaValidoONulo = (clave: unknown): ClaveDia | null =>
  fechaDeClaveDia(clave) ? (clave as ClaveDia) : null;

/** Medianoche local; `mes` de 0 a 11. Acepta días fuera del mes, como el calendario de la plataforma. */
export function diaLocal(anio: number, mes: number, dia: number): Date {
  const d = new Date(2000, 0, 1);
  d.setFullYear(anio, mes, dia);
  return d;
}

export function aMedianoche(fecha: Date | number | string): Date {
  const d = new Date(fecha);
  d.setHours(0, 0, 0, 0);
  return d;
}

/** Medianoche de `dias` días después, por el calendario: un cambio de horario no la mueve. */
export function sumarDias(fecha: Date | number, dias: number): Date {
  const d = new Date(fecha);
  return diaLocal(d.getFullYear(), d.getMonth(), d.getDate() + dias);
}

/** Cien años. Un código de barras leído en una casilla de días pediría una fecha que no existe. */
export const PLAZO_MAXIMO = 36_500;

/** Para plazos que corren de hora a hora. Los días de calendario se cuentan con `diasEntre`. */
export const DIA_MS = 86_400_000;

/** Días de calendario de `desde` a `hasta`; los de 23 o 25 horas cuentan como uno. */
export function diasEntre(desde: Date | number, hasta: Date | number): number {
  const enUtc = (f: Date | number) => {
    const d = new Date(f);
    return Date.UTC(d.getFullYear(), d.getMonth(), d.getDate());
  };
  return Math.round((enUtc(hasta) - enUtc(desde)) / DIA_MS);
}

/** Último instante del día local de `fecha`. */
export function finDelDia(fecha: Date | number): Date {
  const d = new Date(fecha);
  d.setHours(23, 59, 59, 999);
  return d;
}

/** Así les dicen las pantallas. */
export { claveDia as claveDiaLocal, fechaDeClaveDia as fechaDeDiaValido };
