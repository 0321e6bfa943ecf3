/*
 * Finds the ticketera and the scale among what the computer reports, tries candidates one by one
 * and saves the first that answers for each. The order matters: the ticketera is saved first, and
 * the scale search then reads those settings to avoid its port. The network is searched only when
 * no ticketera was found, and those addresses are returned as suggestions without being saved.
 * Progress texts go out through a callback along the way.
 */
import type { AvanceDeteccion, HallazgoAparatos, PedidoBascula } from '../../base/tipos/aparatos.ts';
import { ajustarAparato, leerAjustesAparatos } from './ajustes.ts';
import {
  basculaDesdeHallazgo,
  type CandidatoTicketera,
  candidatosTicketera,
  puertosParaBascula,
  ticketeraContesto,
} from './candidatos.ts';
import { buscarAparatos, conAvance, reconocerConexion } from './ordenes.ts';
import { hayPuenteAparatos, pedirAAparatos } from './puente.ts';
import type { AjustesTicketera } from './sanearAjustes.ts';

export interface TicketeraHallada {
  nombre: string;
  via: CandidatoTicketera['via'];
  papel: AjustesTicketera['papel'];
  /** El ancho lo dijo la impresora; si no, hay que preguntarlo. */
  papelSeguro: boolean;
}

export interface BasculaHallada {
  com: string;
  cfg: PedidoBascula;
  /**
   * Weight read during detection; null is allowed, so finding a scale does not guarantee a
   * reading.
   */
  kg: number | null;
}

export interface ResultadoDeConectar {
  ok: boolean;
  codigo?: 'SoloEnLaApp';
  hallados: HallazgoAparatos | null;
  ticketera: TicketeraHallada | null;
  bascula: BasculaHallada | null;
  /** Direcciones de la red donde parece haber una ticketera. */
  enRed: string[];
  usbSinInstalar: string[];
}

const CABEN_EN_RED = 6;

type Contar = (texto: string) => void;

/** Busca la ticketera y la báscula, y las deja puestas. `alProgreso` va diciendo qué está probando. */
export async function conectarMisAparatos(alProgreso: Contar = () => {}): Promise<ResultadoDeConectar> {
  const nada = { hallados: null, ticketera: null, bascula: null, enRed: [], usbSinInstalar: [] };
  if (!hayPuenteAparatos()) return { ok: false, codigo: 'SoloEnLaApp', ...nada };

  alProgreso('Buscando lo que tienes conectado…');
  const hallados = await buscarAparatos();
  const ticketera = await conectarTicketera(hallados, alProgreso);
  const bascula = await conectarBascula(hallados, alProgreso);
  // A ticketera that already answered makes the network search pointless, so it is skipped.
  const enRed = ticketera ? [] : await ticketerasEnRed(hallados, alProgreso);
  // The empty text tells the screen that nothing is being tried any more.
  alProgreso('');
  return { ok: true, hallados, ticketera, bascula, enRed, usbSinInstalar: hallados.usbSinInstalar };
}

async function conectarTicketera(
  hallados: HallazgoAparatos,
  alProgreso: Contar,
): Promise<TicketeraHallada | null> {
  for (const candidato of candidatosTicketera(hallados)) {
    alProgreso(`Probando la ticketera: ${candidato.nombre}…`);
    const actual = leerAjustesAparatos().ticketera;
    // The candidate is laid over the current settings only for this trial. Nothing is saved until
    // it answers, so a failed candidate leaves the settings as they were.
    const respuesta = await reconocerConexion({ ...actual, ...candidato.cfg, activa: true });
    if (!respuesta.ok || !ticketeraContesto(candidato, respuesta)) continue;
    // When the candidate does not know its paper width, the current one is kept and `papelSeguro`
    // comes back false so that the user can be asked.
    const papel = candidato.papel ?? actual.papel;
    ajustarAparato('ticketera', {
      ...candidato.cfg,
      activa: true,
      papel,
      ...(respuesta.via === 'serie' && { baudios: respuesta.baudios }),
    });
    // A `windows` reply is not read for names, so the candidate's own name is used, as it is when
    // the list is empty.
    const nombres = respuesta.via === 'windows' ? [] : respuesta.nombres;
    return {
      nombre: nombres.join(' ') || candidato.nombre,
      via: candidato.via,
      papel,
      papelSeguro: candidato.papel !== null,
    };
  }
  return null;
}

async function conectarBascula(
  hallados: HallazgoAparatos,
  alProgreso: Contar,
): Promise<BasculaHallada | null> {
  const { activa, conexion, com: suPuerto } = leerAjustesAparatos().ticketera;
  // A port is reserved only if the saved ticketera is active and serial. This also holds for one
  // configured earlier that did not answer this time.
  const ocupado = activa && conexion === 'serie' ? suPuerto : '';
  for (const { com } of puertosParaBascula(hallados, ocupado)) {
    const donde = `Buscando la báscula en ${com}`;
    alProgreso(`${donde}…`);
    const contar = ({ que }: AvanceDeteccion) => que && alProgreso(`${donde} · ${que}…`);
    const { unidad } = leerAjustesAparatos().bascula;
    const respuesta = await conAvance(contar, () =>
      pedirAAparatos('buscarBascula', { conexion: { tipo: 'serie', com }, unidad }),
    );
    if (!respuesta.ok) continue;
    const { cfg, kg } = respuesta;
    ajustarAparato('bascula', { ...basculaDesdeHallazgo(cfg), activa: true });
    return { com, cfg, kg };
  }
  return null;
}

async function ticketerasEnRed({ impresoras }: HallazgoAparatos, alProgreso: Contar): Promise<string[]> {
  alProgreso('Buscando ticketeras en tu red…');
  const respuesta = await pedirAAparatos('buscarEnRed');
  if (!respuesta.ok) return [];
  const deHojas = impresoras.filter(({ ticketera }) => !ticketera).map(({ host }) => host);
  // Sheet printers are removed before cutting the list, so they take up no places: 8 hosts with 2
  // of them still give 6.
  return respuesta.hosts.filter((host) => !deHojas.includes(host)).slice(0, CABEN_EN_RED);
}
