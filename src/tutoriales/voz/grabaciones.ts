import { esRegistro } from '../../base/registro.ts';
import { normalizarFrase } from '../pasos/frases.ts';

/** Con esta voz se graban las frases; es parte del nombre de cada grabación. */
export const VOZ = 'tarvi-es-mx-1';

const LETRAS_POR_SEGUNDO = 14.5;
const LO_MENOS_MS = 1200;
const BASES = [2166136261, 16777619];
const PRIMO = 16777619;

interface Grabacion {
  archivo: string;
  ms?: number;
}

type Grabaciones = ReadonlyMap<string, Grabacion>;

/** Lo que se revuelve son las letras completas, no sus bytes: la "ñ" entra de una vez. */
export const huellaDeTexto = (texto: string): string =>
  BASES.map((base) => {
    let huella = base;
    for (let i = 0; i < texto.length; i++) huella = Math.imul(huella ^ texto.charCodeAt(i), PRIMO);
    return (huella >>> 0).toString(16).padStart(8, '0');
  }).join('');

export const idDeClip = (frase: string, voz = VOZ): string =>
  huellaDeTexto(`${voz}|${normalizarFrase(frase)}`);

export const duracionEstimada = (frase: string): number =>
  Math.max(LO_MENOS_MS, Math.round((normalizarFrase(frase).length / LETRAS_POR_SEGUNDO) * 1000));

export const direccionDeVoz = (archivo: string): string =>
  new URL(`tutoriales/${archivo}`, document.baseURI).href;

let grabaciones: Promise<Grabaciones> | undefined;

/** Qué frases están grabadas. Sin la lista todo sigue igual, en silencio. */
export function manifiestoDeVoz(): Promise<Grabaciones> {
  grabaciones ??= pedirManifiesto().catch(() => new Map());
  return grabaciones;
}

async function pedirManifiesto(): Promise<Grabaciones> {
  const respuesta = await fetch(direccionDeVoz('manifiesto.json'));
  const manifiesto: unknown = respuesta.ok ? await respuesta.json() : null;
  const audios = esRegistro(manifiesto) && esRegistro(manifiesto.audios) ? manifiesto.audios : {};
  return new Map(
    Object.entries(audios).filter(
      (entrada): entrada is [string, Grabacion & Record<string, unknown>] =>
        esRegistro(entrada[1]) && typeof entrada[1].archivo === 'string',
    ),
  );
}

export async function duracionDeFrase(frase: string): Promise<number> {
  const ms = (await manifiestoDeVoz()).get(idDeClip(frase))?.ms;
  return typeof ms === 'number' && ms > 0 ? ms : duracionEstimada(frase);
}
