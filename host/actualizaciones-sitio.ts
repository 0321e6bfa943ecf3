import { mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  FIRMA,
  leerManifiesto,
  MANIFIESTO,
  type ManifiestoDeActualizacion,
} from './actualizaciones-nucleo.ts';
import type { Anotar } from './actualizaciones-registro.ts';
import { escribirArchivo } from './escribir.ts';

const PLAZO_RED_MS = 20_000;

/** Su mensaje es la frase que lee la dueña, salvo al revisar el archivo: esos textos van al diario. */
export class ErrorActualizacion extends Error {
  readonly codigo: string;
  constructor(codigo: string, mensaje: string, cause?: unknown) {
    super(mensaje, { cause });
    this.codigo = codigo;
  }
}

export interface OpcionesDelSitio {
  base: string;
  llave: string;
  /** Donde se guardan el último manifiesto bueno y el diario. */
  carpeta: string;
  fetch: (direccion: string, opciones: RequestInit) => Promise<Response>;
}

/** El sitio donde se publican las versiones. De aquí solo sale lo que firmó nuestra llave. */
export function crearSitio({ base, llave, carpeta, fetch }: OpcionesDelSitio, anotar: Anotar) {
  /** Un archivo del sitio; null cuando no está publicado. */
  async function traer(nombre: string): Promise<Buffer | null> {
    const senal = AbortSignal.timeout(PLAZO_RED_MS);
    let respuesta: Response;
    let bytes: Buffer;
    try {
      // La hora en la dirección burla a las cachés del camino.
      respuesta = await fetch(`${base}/${nombre}?t=${Date.now()}`, { cache: 'no-store', signal: senal });
      bytes = Buffer.from(await respuesta.arrayBuffer());
    } catch (causa) {
      throw new ErrorActualizacion('SinRed', 'No hay conexión con el servidor de actualizaciones.', causa);
    }
    if (respuesta.status === 404) return null;
    if (!respuesta.ok)
      throw new ErrorActualizacion(
        'Servidor',
        `El servidor de actualizaciones contestó ${respuesta.status}.`,
      );
    return bytes;
  }

  async function guardar(manifiesto: Buffer, firma: Buffer): Promise<void> {
    try {
      mkdirSync(carpeta, { recursive: true });
      await escribirArchivo(join(carpeta, MANIFIESTO), async () => manifiesto);
      await escribirArchivo(join(carpeta, FIRMA), async () => firma);
    } catch (error) {
      anotar('WARN', 'no se pudo guardar la caché del manifiesto:', error);
    }
  }

  return {
    /** Lo que se ofrece ahora; null si todavía no se publica nada. */
    async leerPublicado(): Promise<ManifiestoDeActualizacion | null> {
      const bytes = await traer(MANIFIESTO);
      if (!bytes) return null;
      const firma = (await traer(FIRMA)) ?? Buffer.alloc(0);
      const lectura = leerManifiesto(bytes, firma.toString('utf8'), llave);
      if (!lectura.ok) {
        anotar('ERROR', 'manifiesto rechazado:', lectura.codigo, lectura.motivo);
        throw new ErrorActualizacion(
          'NoVerificada',
          'Se encontró una actualización que no pasó la verificación de seguridad y se descartó.',
        );
      }
      await guardar(bytes, firma);
      return lectura.manifiesto;
    },

    /** Lo último que se leyó: lo que trajo la versión instalada se puede ver sin internet. */
    leerGuardado(): ManifiestoDeActualizacion | null {
      try {
        const [manifiesto, firma] = [MANIFIESTO, FIRMA].map((nombre) => readFileSync(join(carpeta, nombre)));
        const lectura = leerManifiesto(manifiesto!, firma!.toString('utf8'), llave);
        return lectura.ok ? lectura.manifiesto : null;
      } catch {
        return null;
      }
    },
  };
}
