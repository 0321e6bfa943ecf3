import { otroConNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import { pideVaciar } from './lectura.ts';
import type { Editable } from './tipos.ts';

export const otroConElMismoNombre = <T extends Editable>(
  lista: readonly T[],
  { id }: Editable,
  nombre: string,
): T | null => otroConNombre(lista, nombre, id);

const exacto = <T extends Editable>(lista: readonly T[], texto: string): T | undefined =>
  lista.find(({ id, nombre }) => id === texto || normalizarTexto(nombre) === normalizarTexto(texto));

/** El que se llama así o, si solo hay uno, el que se le parece. */
export function elUnicoParecido<T extends Editable>(lista: readonly T[], texto: string): T | null {
  const buscado = normalizarTexto(texto);
  if (!buscado) return null;
  const parecidos = lista.filter(({ nombre }) => {
    const suyo = normalizarTexto(nombre);
    return suyo !== '' && (suyo.includes(buscado) || buscado.includes(suyo));
  });
  return exacto(lista, texto) ?? (parecidos.length === 1 ? parecidos[0]! : null);
}

/** Lo mismo, o null si se pidió quitarlo. "Sin azúcar" puede ser un nombre: por eso va primero el exacto. */
export const encontrarOQuitar = <T extends Editable>(
  lista: readonly T[],
  texto: string,
): T | null | undefined =>
  exacto(lista, texto) ?? (pideVaciar(texto) ? null : (elUnicoParecido(lista, texto) ?? undefined));
