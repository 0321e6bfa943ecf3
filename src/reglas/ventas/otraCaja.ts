import { DIA_MS } from '../../base/fechas.ts';
import type { Dispositivo } from '../../base/tipos/accesos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { milisegundosDe } from '../accesos/computadoras.ts';

const SEMANA_MS = 7 * DIA_MS;

interface LoQueSeSabe {
  /** Las de la tienda. */
  computadoras: readonly Dispositivo[];
  ventas: readonly Pick<Venta, 'hora' | 'dispositivoId'>[];
}

/**
 * Lo que no cuadró en un corte puede venir en camino: esa semana trabajó otra computadora, aunque de ella todavía no se
 * haya visto ninguna venta. Pasada una semana ya no se espera.
 */
export function puedeLlegarMas(
  { hasta }: Pick<Corte, 'hasta'>,
  { computadoras, ventas }: LoQueSeSabe,
  estaCaja: string,
  ahora: Date,
): boolean {
  const fin = hasta.getTime();
  const desde = fin - SEMANA_MS;
  const esOtra = (id: string) =>
    id !== estaCaja && !computadoras.some((una) => una.id === id && una.desactivada);
  const seVio = ({ id, creado, visto }: Dispositivo) =>
    (milisegundosDe(creado) ?? 0) <= fin && (milisegundosDe(visto) ?? 0) >= desde && esOtra(id);
  const vendio = ({ hora, dispositivoId }: LoQueSeSabe['ventas'][number]) =>
    dispositivoId && hora.getTime() >= desde && hora <= hasta && esOtra(dispositivoId);
  return ahora.getTime() - fin < SEMANA_MS && (computadoras.some(seVio) || ventas.some(vendio));
}
