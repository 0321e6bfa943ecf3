import { cargarHojas } from './cargarHojas.ts';
import type { HojaLeida, HojaPorGuardar } from './hojas.ts';

export type { Celda, HojaLeida, HojaPorGuardar } from './hojas.ts';

export type LibroLeido =
  { ok: true; hojas: HojaLeida[]; error: null } | { ok: false; hojas: []; error: string };

export type LibroGuardado = { ok: true } | { ok: false; error: string };

const noSeLeyo = (error: string): LibroLeido => ({ ok: false, hojas: [], error });

/** Las hojas de un archivo que eligió la persona, de Excel o de texto; primero la que tiene más renglones. */
export async function leerLibro(archivo: Blob): Promise<LibroLeido> {
  try {
    const { leerHojas } = await cargarHojas();
    const hojas = await leerHojas(new Uint8Array(await archivo.arrayBuffer()));
    return hojas.length > 0
      ? { ok: true, hojas, error: null }
      : noSeLeyo('El archivo no tiene ninguna hoja con datos.');
  } catch {
    return noSeLeyo('No pude leer ese archivo. Tiene que ser de Excel (.xlsx o .xls) o un .csv.');
  }
}

/** Guarda un libro como descarga; qué clase de archivo es lo dice su nombre. */
export async function guardarLibro(
  archivo: string,
  hojas: readonly HojaPorGuardar[],
): Promise<LibroGuardado> {
  try {
    const { escribirHojas } = await cargarHojas();
    const tipo = archivo.slice(archivo.lastIndexOf('.') + 1);
    descargar(archivo, new Blob([await escribirHojas(hojas, tipo)]));
    return { ok: true };
  } catch (error) {
    console.error('[hojas] no se pudo guardar', error);
    return { ok: false, error: 'No se pudo guardar el archivo.' };
  }
}

/** La dirección se suelta después: la descarga todavía la está leyendo. */
const SOLTAR_MS = 60_000;

function descargar(nombre: string, contenido: Blob): void {
  const enlace = document.createElement('a');
  enlace.href = URL.createObjectURL(contenido);
  enlace.download = nombre;
  enlace.click();
  setTimeout(() => URL.revokeObjectURL(enlace.href), SOLTAR_MS);
}

/** Cómo llama Excel a una columna, contando desde 0: "A", "Z", "AA". */
export const letraDeColumna = (indice: number): string => {
  const letra = (n: number) => String.fromCharCode(65 + n);
  return indice < 26 ? letra(indice) : letra(Math.floor(indice / 26) - 1) + letra(indice % 26);
};
