import { guardarLocal, leerLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { type Lote, momentoDe, type Testigo } from '../repositorio/diario.ts';
import type { Salida } from '../repositorio/salida.ts';
import { anotarPorSubir, leerPorSubir } from '../respaldo/copias.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { reportarDeLosDatos } from './fallas.ts';

const CLAVE = 'tarvi.diario.perdido';
const claveDeTestigo = (tiendaId: string) => `tarvi.diario.testigo.${tiendaId}`;
const claveDeDuda = (tiendaId: string) => `tarvi.diario.duda.${tiendaId}`;

const VOLVER_A_PREGUNTAR_MS = 10_000;

const perdido = crearValorVivo<Date | null>(() => {
  const desde = leerLocal(CLAVE);
  return desde === null ? null : new Date(Number(desde));
});

/** Desde cuándo puede faltar lo que esta computadora cobró sin internet; null si no falta nada, o ya se vio. */
export const useDiarioPerdido = (): Date | null => useValorVivo(perdido);

export function olvidarDiarioPerdido(): void {
  guardarLocal(CLAVE, null);
  perdido.poner(null);
}

/** Lo último que se supo del diario. */
interface LoQueHabia {
  /** Cuándo se hizo el lote más viejo. */
  desde: number;
  ultimo?: { clave: string; sello: string };
}

export function crearTestigo(tiendaId: string): Testigo {
  const clave = claveDeTestigo(tiendaId);
  const anotado = leerPorSubir(tiendaId);
  return {
    async alLeer(lotes) {
      const nota = await anotado;
      if (nota !== null) guardarLocal(clave, nota);
      const habia = leerRegistroLocal(clave) as LoQueHabia | null;
      const ultimo = habia?.ultimo;
      if (!ultimo || lotes.some(({ clave }) => clave === ultimo.clave)) return;
      const desde = Math.max(habia.desde, ...lotes.map(momentoDelLote));
      guardarLocal(claveDeDuda(tiendaId), JSON.stringify({ desde, sello: ultimo.sello }));
    },
    alCambiar(quedan) {
      const lotes = [...quedan.values()];
      const ultimo = lotes.at(-1);
      const hay: LoQueHabia = {
        desde: lotes[0] ? momentoDelLote(lotes[0]) : Date.now(),
        ...(ultimo && { ultimo: { clave: ultimo.clave, sello: ultimo.sellos[0] ?? ultimo.clave } }),
      };
      const nota = JSON.stringify(hay);
      // Sin la aplicación de escritorio solo queda esta, que tarda hasta un minuto en llegar al disco.
      guardarLocal(clave, nota);
      void anotarPorSubir(tiendaId, nota);
    },
  };
}

const momentoDelLote = ({ clave }: Lote): number => momentoDe(clave);

/**
 * Lo que ya no está en el diario casi siempre llegó a la nube y se tachó justo antes de un apagón. Ella sabe: si llegó lo
 * último que había, también lo de antes.
 */
export async function salirDeDudas(tiendaId: string, salida: Salida): Promise<void> {
  await salida.lista;
  const duda = leerRegistroLocal(claveDeDuda(tiendaId));
  if (!duda) return;
  let sello: object | null | undefined;
  while (sello === undefined) {
    if (salida.cerrada) return;
    sello = await salida.leer('sellos', String(duda.sello));
    if (sello === undefined) await new Promise((seguir) => setTimeout(seguir, VOLVER_A_PREGUNTAR_MS));
  }
  guardarLocal(claveDeDuda(tiendaId), null);
  if (sello === null) avisarQueFalta(Number(duda.desde));
}

function avisarQueFalta(desde: number): void {
  // Lo de antes que nadie ha visto sigue faltando.
  const primero = Math.min(desde, perdido.ahora()?.getTime() ?? desde);
  guardarLocal(CLAVE, String(primero));
  perdido.poner(new Date(primero));
  reportarDeLosDatos(
    'Se dañó el diario de una computadora: puede faltar lo que no había llegado a la nube',
    `desde ${new Date(desde).toISOString()}`,
  );
}
