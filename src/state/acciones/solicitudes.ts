/*
 * Keeps the list of things customers asked for that were not available. Each request is found by
 * its normalized text, so asking again adds a date to the open record instead of creating another.
 * The count and latest date are not stored but derived from those dates. Records are never deleted
 * here: they are marked as resolved or dismissed, and surtir dismisses them when matching products
 * arrive.
 */
import { recortarTexto } from '../../base/contacto.ts';
import { claveDeNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Producto, Solicitud } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { alFrente } from '../documento/listas.ts';
import { derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

export type Solicitudes = ReturnType<typeof crearSolicitudes>;

/** Lo que la gente pide y no hay. */
export function crearSolicitudes(nucleo: Nucleo) {
  const { estaComputadora, cambiar, leer, toast } = nucleo;

  const solicitudes = derivar(
    () => [leer('solicitudes')],
    (lista) =>
      lista.map((s) => {
        // toSorted copies, so the stored order, oldest first as appended, is untouched. Mentions
        // on the 3rd and the 9th give veces 2 and fecha the 9th; with none, fecha is null.
        const menciones = s.menciones.toSorted((a, b) => b.getTime() - a.getTime());
        return { ...s, menciones, veces: menciones.length, fecha: menciones[0] ?? null };
      }),
  );

  const editar = (id: IdDe<'solicitud'>, cambios: Partial<Solicitud>) =>
    cambiar('solicitudes', (lista) => lista.map((s) => (s.id === id ? { ...s, ...cambios } : s)));

  function registrarSolicitud(escrito: unknown): boolean {
    const texto = recortarTexto(escrito);
    if (!texto) return false;
    const clave = normalizarTexto(texto);
    const ahora = estaComputadora.ahora();
    // A dismissed request is skipped, so asking again opens a new record with one mention. A
    // resolved one still matches and stays resolved.
    const previa = leer('solicitudes').find((s) => s.clave === clave && !s.descartado);
    // Al final: así viaja sola y se junta con las de otras cajas.
    if (previa) editar(previa.id, { menciones: [...previa.menciones, ahora] });
    else {
      const nueva: Solicitud = {
        id: estaComputadora.uid('s'),
        texto,
        clave,
        menciones: [ahora],
        descartado: false,
        descartadoEn: null,
        resuelto: false,
        resueltoEn: null,
        productoId: null,
      };
      cambiar('solicitudes', (lista) => alFrente(lista, nueva));
    }
    toast('Anotado: lo pidieron y no había');
    return true;
  }

  const descartar = (id: IdDe<'solicitud'>) =>
    editar(id, { descartado: true, descartadoEn: estaComputadora.ahora() });

  function descartarSolicitud(id: IdDe<'solicitud'>): void {
    descartar(id);
    toast('Ya no aparecerá en la lista');
  }

  function resolverSolicitud(id: IdDe<'solicitud'>, productoId: IdDe<'producto'> | null = null): void {
    editar(id, { resuelto: true, resueltoEn: estaComputadora.ahora(), productoId });
  }

  /** Llegó lo que pedían: si lo vuelven a pedir, se cuenta desde cero. */
  function surtir(llegaron: readonly Producto[]): void {
    // Each descartar builds a new list through map, so this loop keeps walking the one it started
    // with.
    for (const { id, clave, productoId, resuelto, descartado } of leer('solicitudes')) {
      const suyo = llegaron.find((p) => p.id === productoId || claveDeNombre(p) === clave);
      // Lo que se dio de alta y no se ha acabado nadie lo estaba esperando.
      if (suyo && !descartado && (!resuelto || suyo.stock <= 0)) descartar(id);
    }
  }

  return {
    surtir,
    valores: { solicitudes },
    acciones: { registrarSolicitud, descartarSolicitud, resolverSolicitud },
  };
}
