import { doc, getDoc } from 'firebase/firestore/lite';
import { aTiempo } from '../aTiempo.ts';
import { reportarIncidencia } from '../incidencias/subirIncidencias.ts';
import { guardarLocal, leerLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import type { Faltante } from '../repositorio/diario.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { obtenerDbDirecta } from './conexion.ts';
import type { ErrorDeNube } from './errores.ts';
import { rutaDoc } from './esquema.ts';

const LLAVE = 'tarvi.diario.perdido';
const enDuda = (tiendaId: string) => `tarvi.diario.duda.${tiendaId}`;

const PACIENCIA_MS = 10_000;
const REINTENTO_MS = 30_000;

const perdido = crearValorVivo<Date | null>(() => {
  const desde = leerLocal(LLAVE);
  return desde === null ? null : new Date(Number(desde));
});

/** Desde cuándo puede faltar lo que esta computadora cobró sin internet; null si no falta nada, o ya se vio. */
export const useDiarioPerdido = (): Date | null => useValorVivo(perdido);

export function olvidarDiarioPerdido(): void {
  guardarLocal(LLAVE, null);
  perdido.poner(null);
}

export function anotarFaltante(tiendaId: string, { desde, sello }: Faltante): void {
  if (sello === null) {
    avisarQueFalta(desde);
    return;
  }
  guardarLocal(enDuda(tiendaId), JSON.stringify({ desde: desde.getTime(), sello }));
  void salirDeDudas(tiendaId);
}

/** Lo que ya no está en el diario casi siempre llegó y se tachó justo antes de un apagón: la nube sabe. */
export async function salirDeDudas(tiendaId: string): Promise<void> {
  const duda = leerRegistroLocal(enDuda(tiendaId));
  if (!duda) return;
  const ruta = rutaDoc(tiendaId, 'sellos', String(duda.sello));
  try {
    const sello = await aTiempo(getDoc(doc(obtenerDbDirecta(), ruta)), PACIENCIA_MS);
    guardarLocal(enDuda(tiendaId), null);
    if (!sello.exists()) avisarQueFalta(new Date(Number(duda.desde)));
  } catch (error) {
    // Ya es de otra tienda: se sabrá si regresa.
    if ((error as ErrorDeNube).code === 'permission-denied') return;
    setTimeout(() => salirDeDudas(tiendaId), REINTENTO_MS);
  }
}

function avisarQueFalta(desde: Date): void {
  // Lo de antes que nadie ha visto sigue faltando.
  const primero = Math.min(desde.getTime(), perdido.ahora()?.getTime() ?? Number.POSITIVE_INFINITY);
  guardarLocal(LLAVE, String(primero));
  perdido.poner(new Date(primero));
  reportarIncidencia({
    gravedad: 'grave',
    mensaje: 'Se dañó el diario de una computadora: puede faltar lo que no había llegado a la nube',
    pila: `desde ${desde.toISOString()}`,
    donde: 'Datos de la tienda',
  });
}
