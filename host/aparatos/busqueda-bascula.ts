/*
 * Finds out how to talk to a scale by trying one candidate after another until a weight or a
 * status comes out. `detectarBascula` cleans the connection, stops whoever is using the scale and
 * goes through the candidates in order. For each one `probar` opens a link, listens for a limited
 * time and closes it. Every attempt is logged and returned, so a failed search also tells what was
 * heard.
 */
import type { CodigoAparato, LecturaPeso } from '../../src/base/tipos/aparatos.ts';
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import {
  CANDIDATOS_BASCULA,
  codigoDeError,
  crearLectorDeBascula,
  deHex,
  hex,
  objeto,
  type PorRed,
  type PorSerie,
  protocoloDe,
  resumenDe,
  sanearConexion,
  UNIDADES,
  unoDe,
} from '../aparatos-nucleo/index.ts';
import type { AbrirEnlace } from './bascula.ts';
import type { Anotar } from './bitacora.ts';
import { CADA_PETICION, respuestaAlSaludo, SIN_DATOS_MS } from './enlace-bascula.ts';

/**
 * Tried in this order. With `escala` at 1, a silent network scale uses up 1300 + 9 × 1700 = 16600
 * ms of listening, besides the time to connect.
 */
const POR_RED = ['continuo', 'P', 'P_CRLF', 'W', 'SMA', 'CAS', 'TOLEDO', 'NCI', 'ENQ', 'S'];
const PLAZO_RED_MS = 4000;
const MUESTRA = 64;

interface Intento {
  bytes: number;
  muestra: Buffer;
  lectura: LecturaPeso | null;
  codigo?: CodigoAparato;
}

/** Prueba velocidad, bits y protocolo hasta que sale un peso. */
export function crearBusquedaDeBascula({
  abrir,
  detenerTodo,
  anotar,
  avisar,
  escala,
}: {
  abrir: AbrirEnlace;
  detenerTodo(): Promise<unknown>;
  anotar: Anotar;
  avisar(canal: string, dato: unknown): void;
  /** Para acortar las esperas con aparatos simulados. */
  escala: number;
}) {
  /** A la que manda sola se le oyen dos tramas: se empieza a media, y el ruido a veces parece un peso. */
  const ventanaDe = (peticion: string) =>
    peticion === 'continuo'
      ? Math.max(900, Math.round(1300 * escala))
      : Math.max(300, Math.round(1700 * escala));

  // Opens its own link, listens until there are enough readings or the window ends, and closes it
  // before returning. A failed opening isn't thrown: it comes back as `codigo` with zero bytes.
  async function probar(conexion: PorSerie | PorRed, peticion: string): Promise<Intento> {
    const { formato, hex: pregunta } = protocoloDe(peticion);
    let bytes = 0;
    let muestra = Buffer.alloc(0) as Buffer;
    let lectura: LecturaPeso | null = null;
    const enlace = await abrir(conexion, { plazo: PLAZO_RED_MS }).catch((error) => codigoDeError(error));
    if (typeof enlace === 'string') return { bytes, muestra, lectura, codigo: enlace };

    // Two readings are needed when there is no question to send, one when there is. If a scale
    // that sends by itself gives a single frame, `faltan` stays at 1 and the reading is discarded
    // at the end.
    let faltan = pregunta ? 1 : 2;
    const relojes: NodeJS.Timeout[] = [];
    let vaciando: NodeJS.Timeout | undefined;
    await new Promise<void>((terminar) => {
      const lector = crearLectorDeBascula({
        formato,
        alPeso(leida) {
          // Unreadable frames don't count towards `faltan`, though their bytes were already added
          // up.
          if (leida.aviso === 'ilegible') return;
          // Keeps the first reading, unless it came without a weight and a later one brings it.
          if (!lectura || (lectura.kg === null && leida.kg !== null)) lectura = leida;
          if (--faltan <= 0) terminar();
        },
      });
      lector.reiniciar();
      // Si algo falla, lo dirá el silencio.
      const mandar = (envio: Uint8Array) => void enlace.escribir(envio).catch(() => {});
      enlace.alCaer(() => {});
      enlace.alDato((trozo) => {
        bytes += trozo.length;
        muestra = Buffer.concat([muestra, trozo]).subarray(0, MUESTRA);
        const saludo = respuestaAlSaludo(peticion, trozo);
        if (saludo) mandar(saludo);
        lector.recibir(trozo);
        // Each chunk restarts the wait, so `vaciar` runs after a silence. A frame without a
        // terminator, like the simulated `sinFin`, gives no other sign that it has ended.
        clearTimeout(vaciando);
        vaciando = setTimeout(lector.vaciar, SIN_DATOS_MS);
      });
      if (pregunta) {
        const pedir = () => mandar(deHex(pregunta));
        // The interval first fires after a full period, hence the separate call that asks right
        // away.
        relojes.push(setInterval(pedir, CADA_PETICION));
        pedir();
      }
      relojes.push(setTimeout(terminar, ventanaDe(peticion)));
    });
    clearTimeout(vaciando);
    // In Node `clearTimeout` also stops an interval, so one loop serves for both kinds of timer.
    for (const reloj of relojes) clearTimeout(reloj);
    // Waits for the closing because the next candidate usually opens the same port with other
    // settings.
    await enlace.cerrar();
    return { bytes, muestra, lectura: faltan <= 0 ? lectura : null };
  }

  return async function detectarBascula(
    carga: unknown,
  ): Promise<RespuestaA<PuenteAparatos['buscarBascula']>> {
    const { conexion: cruda, unidad } = objeto(carga);
    const limpia = sanearConexion(cruda, ['serie', 'red']);
    if (!limpia.ok) return limpia;
    // The link being watched may hold this very port, so it is released before the first attempt.
    await detenerTodo();

    const inicio = Date.now();
    const candidatos = candidatosPara(limpia.conexion);
    const intentos: object[] = [];
    let hablo = false;
    const noEncontrada = (codigo: CodigoAparato) => {
      anotar('bascula', 'no-encontrada', { codigo, ms: Date.now() - inicio });
      return { ok: false as const, codigo, intentos };
    };

    for (const [lugar, { conexion, peticion }] of candidatos.entries()) {
      avisar('aparatos:deteccion', {
        paso: lugar + 1,
        de: candidatos.length,
        que: protocoloDe(peticion).nombre,
        baudios: conexion.tipo === 'serie' ? conexion.baudios : null,
      });
      const { bytes, muestra, lectura, codigo = null } = await probar(conexion, peticion);
      // `leyo` is null without a reading; otherwise it is the weight, the notice or 'estado'. A
      // weight of 0 is kept, since `??` skips just null and undefined.
      const intento = {
        protocolo: peticion,
        ...resumenDe(conexion),
        bytes,
        rx: hex(muestra, 24),
        leyo: lectura && (lectura.kg ?? lectura.aviso ?? 'estado'),
        codigo,
      };
      intentos.push(intento);
      anotar('bascula', 'buscar', intento);
      // Another speed or protocol wouldn't change these two answers, so the remaining candidates
      // are skipped. Other opening failures let the search go on.
      if (codigo === 'PuertoNoExiste' || codigo === 'PuertoOcupado') return noEncontrada(codigo);
      hablo ||= bytes > 0;
      if (lectura) {
        const ms = Date.now() - inicio;
        anotar('bascula', 'encontrada', { ...resumenDe(conexion), protocolo: peticion, ms });
        const { kg, estable, aviso, crudo } = lectura;
        const cfg = { conexion, peticion, unidad: unoDe(UNIDADES, unidad, 'auto') };
        return { ok: true, cfg, kg, estable, aviso, crudo, intentos };
      }
    }
    // Que hable raro y que no hable llevan a pasos distintos: soporte, o revisar el cable.
    return noEncontrada(hablo ? 'BasculaIlegible' : 'BasculaMuda');
  };
}

function candidatosPara(conexion: PorSerie | PorRed): { conexion: PorSerie | PorRed; peticion: string }[] {
  // Over the network just the protocol changes; over serial each candidate also overrides the port
  // settings it carries.
  if (conexion.tipo === 'red') return POR_RED.map((peticion) => ({ conexion, peticion }));
  return CANDIDATOS_BASCULA.map(({ protocolo, ...forma }) => ({
    conexion: { ...conexion, ...forma },
    peticion: protocolo,
  }));
}
