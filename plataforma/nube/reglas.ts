import { validarCorreo } from '../../src/base/contacto.ts';
import { CAMPOS_DE_LA_TIENDA } from '../../src/base/perfilTienda.ts';
import type { Quien } from './comun.ts';
import type { Reglas } from './firestore.ts';
import { COLECCIONES_LIBRES } from './reglas.datos.ts';
import { type Campos, deCampos, horaComparable, iguales, type Valor } from './valores.ts';

interface Cambio {
  quien: Quien;
  antes?: Campos | undefined;
  despues?: Campos | undefined;
  hora: string;
  documento: string;
}

interface Regla {
  /** "lo suyo": solo el documento con el nombre de su identidad. */
  leer: boolean | 'lo suyo';
  escribir: (cambio: Cambio) => boolean;
}

const nunca = () => false;
const ponerSinBorrar = ({ despues }: Cambio) => despues !== undefined;

const LIBRE: Regla = { leer: true, escribir: () => true };

const DE_LA_TIENDA: Record<string, Regla> = {
  ...Object.fromEntries(Object.keys(COLECCIONES_LIBRES).map((nombre) => [nombre, LIBRE])),
  accesos: { leer: true, escribir: nunca },
  eventosAcceso: { leer: true, escribir: nunca },
  entorno: { leer: true, escribir: soloEmpezar },
  dispositivos: { leer: true, escribir: sinMandar },
  equipos: { leer: 'lo suyo', escribir: soloDecirCualEs },
  telemetria: { leer: false, escribir: ponerSinBorrar },
  consentimientos: { leer: false, escribir: ponerSinBorrar },
  cola_correos: { leer: false, escribir: soloCorreoNuevo },
  sellos: { leer: true, escribir: soloSelloNuevo },
};

/**
 * Reportes de fallas y de aparatos: los manda también el equipo que aún no tiene tienda. Nadie los cambia después:
 * cualquiera podría escribir sobre los de otro.
 */
const PARA_SOPORTE = new Set(['incidencias', 'aparatos_reportes']);

const reglaDe = (coleccion = ''): Regla | undefined =>
  Object.hasOwn(DE_LA_TIENDA, coleccion) ? DE_LA_TIENDA[coleccion] : undefined;

const esSuya = (quien: Quien, partes: string[]) =>
  partes[0] === 'tiendas' && quien.uid !== null && quien.tiendaId !== null && partes[1] === quien.tiendaId;

/**
 * Lo que no está en la tabla, los registros del propio servicio también, no lo toca ninguna página. `buscar` da lo que
 * hay en un documento.
 */
export const reglasCon = (buscar: (ruta: string) => Campos | undefined): Reglas => ({
  puedeLeer(quien, ruta) {
    const partes = ruta.split('/');
    if (!esSuya(quien, partes)) return false;
    if (partes.length === 2) return true;
    const leer = partes.length === 4 && reglaDe(partes[2])?.leer;
    return leer === 'lo suyo' ? partes[3] === quien.uid : leer === true;
  },

  puedeEscribir(quien, ruta, antes, despues, hora = '') {
    const partes = ruta.split('/');
    if (partes.length === 2 && PARA_SOPORTE.has(partes[0]!))
      return quien.uid !== null && antes === undefined && despues !== undefined;
    if (!esSuya(quien, partes) || estaDesactivado(quien, buscar)) return false;
    if (partes.length === 2) return soloPerfil(antes, despues);
    const cambio = { quien, antes, despues, hora, documento: partes[3]! };
    return partes.length === 4 && reglaDe(partes[2])?.escribir(cambio) === true;
  },
});

/** La computadora de esa identidad está desactivada: lee, para poder decirlo y entrar, pero no escribe. */
export function estaDesactivado(
  { uid, tiendaId }: Quien,
  buscar: (ruta: string) => Campos | undefined,
): boolean {
  const leer = (ruta: string) => deCampos(buscar(`tiendas/${tiendaId}/${ruta}`) ?? {});
  const { computadora } = leer(`equipos/${uid}`);
  return computadora !== undefined && leer(`dispositivos/${computadora}`).desactivada === true;
}

/** Cada identidad dice una vez qué computadora es, y nadie lo cambia: registrarse con otro nombre no la libra. */
function soloDecirCualEs({ quien, documento, antes, despues }: Cambio): boolean {
  if (documento !== quien.uid || !despues) return false;
  const { computadora, ...otros } = deCampos(despues);
  const seEntiende = typeof computadora === 'string' && computadora !== '' && Object.keys(otros).length === 0;
  return seEntiende && (!antes || iguales(antes.computadora, despues.computadora));
}

function soloPerfil(antes: Campos | undefined, despues: Campos | undefined): boolean {
  if (!antes || !despues) return false;
  const claves = new Set([...Object.keys(antes), ...Object.keys(despues)]);
  return [...claves].every(
    (clave) =>
      (CAMPOS_DE_LA_TIENDA as readonly string[]).includes(clave) || iguales(antes[clave], despues[clave]),
  );
}

/** Desactivar una computadora y mandarle mensajes pasa por el servicio, que sabe quién es el dueño. */
function sinMandar({ antes, despues }: Cambio): boolean {
  const delServicio = ['desactivada', 'desactivadaPor', 'aviso'];
  return despues !== undefined && delServicio.every((campo) => iguales(antes?.[campo], despues[campo]));
}

function soloEmpezar({ documento, despues }: Cambio): boolean {
  return documento === 'estado' && despues !== undefined && deCampos(despues).iniciado === true;
}

const esLaDeAhora = (valor: Valor | undefined, hora: string): boolean =>
  valor !== undefined &&
  'timestampValue' in valor &&
  horaComparable(valor.timestampValue) === horaComparable(hora);

/**
 * Un sello dice que algo ya se hizo: se pone una vez, con la hora de la nube, y nadie lo cambia. Después de `vence`,
 * un año más tarde, la nube lo borra sola.
 */
function soloSelloNuevo({ antes, despues, hora }: Cambio): boolean {
  return !antes && esLaDeAhora(despues?.hora, hora) && 'timestampValue' in (despues?.vence ?? {});
}

const CAMPOS_DE_CORREO = ['asunto', 'creado', 'cuerpo', 'estado', 'intentos', 'para'];

function soloCorreoNuevo({ antes, despues, hora }: Cambio): boolean {
  if (antes || !despues || Object.keys(despues).sort().join() !== CAMPOS_DE_CORREO.join()) return false;
  const { estado, intentos, ...correo } = deCampos(despues);
  return (
    validarCorreo(correo).ok && estado === 'pendiente' && intentos === 0 && esLaDeAhora(despues.creado, hora)
  );
}
