/*
 * Questions a device step by step and returns a record of what it sent, even when the questioning
 * breaks off halfway. `interrogar` checks the request, builds the record and lets `planear` choose
 * a routine by device and connection. The routines send their steps through `hacer`, which has
 * `grabar` open a link, listen and close, and then adds the result to the shared record. That
 * record is changed in place, so an exception leaves the finished steps in it. Windows printers
 * skip the steps and contribute only the state of their queue.
 */
import { setTimeout as esperar } from 'node:timers/promises';
import type {
  Aparato,
  FichaAparato,
  FormaDeHablar,
  PasoGrabado,
  TrozoGrabado,
} from '../../src/base/tipos/aparatos.ts';
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import {
  analizarBytes,
  BAUDIOS_TICKETERA,
  codigoDeError,
  deHex,
  ErrorDeAparato,
  type FabricaDePuertos,
  FORMAS_DE_BITS,
  FORMAS_DE_FABRICA,
  type FormaSerie,
  hex,
  leerNombres,
  meritaPreguntas,
  objeto,
  type PorRed,
  type PorSerie,
  PREGUNTAS_BASCULA,
  PREGUNTAS_TICKETERA,
  type Pregunta,
  resumenDe,
  sanearConexion,
  TODAS_LAS_VELOCIDADES,
} from '../aparatos-nucleo/index.ts';
import type { AbrirEnlace } from './bascula.ts';
import type { Anotar } from './bitacora.ts';
import { respuestaAlSaludo } from './enlace-bascula.ts';
import { caber, concluir, limpiarMotivo, limpiarRelato, nombreDe, viaDe } from './ficha.ts';
import { identidadDe } from './identidad.ts';
import { type ColaDelGestor, estadoDeCola } from './windows.ts';

/** Lo más que se graba de un paso. */
export const TOPE_TROZO = 2048;
const PLAZO_RED_MS = 4000;
/**
 * Floor for the scaled listening time: a 900 ms window at scale 0.001 would round to 1 ms, so 250
 * ms is used.
 */
const VENTANA_MINIMA_MS = 250;
/**
 * Typed as unknown so that `includes` accepts raw input, while `satisfies` still holds the entries
 * to real device kinds.
 */
const APARATOS: readonly unknown[] = ['bascula', 'ticketera', 'cajon'] satisfies Aparato[];

const FORMAS_A_PREGUNTAR = 3;

interface Paso {
  que: string;
  ventana: number;
  envio?: string;
  /** Velocidad y bits con los que se abre el puerto. */
  forma?: FormaSerie;
}

/**
 * Short label for the step names: 8 data bits with parity "none" gives "8N".
 */
const escribirBits = ({ bitsDatos, paridad }: Omit<FormaSerie, 'baudios'>) =>
  `${bitsDatos}${paridad.charAt(0).toUpperCase()}`;

/**
 * Conoce a fondo un aparato que no se entiende: qué es, qué manda solo y qué contesta a cada pregunta.
 * A las ticketeras y cajones solo se les pregunta cómo están y cómo se llaman: nada imprime.
 */
export function crearInterrogatorio({
  abrir,
  detenerBascula,
  serie,
  cola,
  anotar,
  avisar,
  escala,
}: {
  abrir: AbrirEnlace;
  detenerBascula(): Promise<unknown>;
  serie: FabricaDePuertos;
  cola: ColaDelGestor;
  anotar: Anotar;
  avisar(canal: string, dato: unknown): void;
  escala: number;
}) {
  // Records one step over a link of its own. A link that fails to open is not thrown: the step
  // comes back with the error code and no chunks.
  async function grabar(conexion: PorSerie | PorRed, { envio = '', ventana }: Paso) {
    const recibido: TrozoGrabado[] = [];
    const enlace = await abrir(conexion, { plazo: PLAZO_RED_MS }).catch((error) => codigoDeError(error));
    if (typeof enlace === 'string') return { codigo: enlace, recibido };
    const inicio = Date.now();
    // Byte budget for the step. After a chunk of 2000 bytes 48 remain, so a following chunk of 100
    // is cut to 48; the budget drops to -52 and later chunks are not stored.
    let cabe = TOPE_TROZO;
    // A failed write is swallowed on purpose: the step still listens to the end and keeps whatever
    // arrived.
    const mandar = (bytes: Uint8Array) => enlace.escribir(bytes).catch(() => {});
    // A link that drops does not cut the step short; the window runs out and the earlier chunks
    // stay.
    enlace.alCaer(() => {});
    enlace.alDato((bytes) => {
      if (cabe > 0) recibido.push({ t: Date.now() - inicio, hex: hex(bytes, cabe) });
      cabe -= bytes.length;
      // Applies only when the step sent the greeting. The scale holds back its weight until its
      // own greeting is answered, so the reply has to go out from inside the listener.
      const saludo = envio === SALUDO_CAS && respuestaAlSaludo('CAS', bytes);
      if (saludo) void mandar(saludo);
    });
    // Sent after the listener is in place, so a quick reply is not missed.
    if (envio) await mandar(deHex(envio));
    await esperar(Math.max(VENTANA_MINIMA_MS, Math.round(ventana * escala)));
    // Awaited because the next step may open the same port, which has to be closed by then.
    await enlace.cerrar();
    return { codigo: null, recibido };
  }

  /** Qué hacerle según lo que es y cómo está conectado. Cada paso queda en la ficha en cuanto termina. */
  function planear(conexion: PorSerie | PorRed, ficha: FichaAparato) {
    const hacer = async (paso: Paso): Promise<PasoGrabado> => {
      const { que, envio = '' } = paso;
      avisar('aparatos:deteccion', { paso: ficha.grabacion.length + 1, de: null, que, interrogatorio: true });
      // The step's speed and bits replace those of the connection in a copy, so the next step
      // starts again from the original. On the network `forma` has no effect.
      const conForma = conexion.tipo === 'serie' ? { ...conexion, ...paso.forma } : conexion;
      const { codigo, recibido } = await grabar(conForma, paso);
      const grabado = {
        forma: formaDe(conForma),
        envio,
        que,
        recibido,
        analisis: analizarBytes(recibido),
        codigo,
      };
      ficha.grabacion.push(grabado);
      return grabado;
    };
    // For steps where another speed cannot help: a missing or busy port ends the plan. The step is
    // already in the record when this throws; other error codes are left to the caller's loop.
    const hacerOParar = async (paso: Paso) => {
      const grabado = await hacer(paso);
      const { codigo } = grabado;
      if (codigo === 'PuertoNoExiste' || codigo === 'PuertoOcupado') throw new ErrorDeAparato(codigo);
      return grabado;
    };

    async function basculaPorRed() {
      // Listening comes before asking, to catch a scale that sends without being asked.
      await hacer({ que: 'escuchar', ventana: 2000 });
      for (const { id, hex: envio } of PREGUNTAS_BASCULA)
        await hacer({ que: `preguntar ${id}`, envio, ventana: 800 });
    }

    // Works in two rounds: listen at each combination of speed and bits, then ask at the ones that
    // gave readable text. Asking at all of them would multiply the number of questions by the
    // number of combinations.
    async function basculaPorSerie() {
      const legibles: { forma: FormaSerie; paso: PasoGrabado }[] = [];
      for (const baudios of TODAS_LAS_VELOCIDADES) {
        for (const bits of FORMAS_DE_BITS) {
          const forma = { baudios, ...bits };
          const que = `escuchar ${baudios} ${escribirBits(bits)}`;
          const paso = await hacerOParar({ que, forma, ventana: 900 });
          if (paso.analisis.bytes > 0 && meritaPreguntas(paso.analisis)) legibles.push({ forma, paso });
        }
      }
      // Most legible first, at most three: 95, 40, 90 and 70 leave 95, 90 and 70.
      const mejores = legibles
        .sort((a, b) => b.paso.analisis.legibles - a.paso.analisis.legibles)
        .slice(0, FORMAS_A_PREGUNTAR)
        .map(({ forma }) => forma);
      // A scale that speaks only when asked leaves the list empty, so the factory settings are
      // tried instead.
      for (const forma of mejores.length > 0 ? mejores : FORMAS_DE_FABRICA) {
        for (const { id, hex: envio } of PREGUNTAS_BASCULA) {
          const que = `preguntar ${id} a ${forma.baudios} ${escribirBits(forma)}`;
          await hacer({ que, envio, forma, ventana: 700 });
        }
      }
    }

    async function preguntarATicketera({ id, hex: envio }: Pregunta, baudios?: number) {
      const paso = await hacerOParar({
        que: baudios ? `preguntar ${id} a ${baudios}` : `preguntar ${id}`,
        envio,
        ventana: 400,
        ...(baudios && { forma: { baudios, bitsDatos: 8, paridad: 'none' } }),
      });
      // Only replies to these questions are read as names; the other steps stay in the record as
      // bytes.
      if (!/^GS_I_6\d$/.test(id)) return;
      // Chunks are joined first because a name can arrive split between two. The Set drops
      // repeats, since over serial the same question is asked at several speeds.
      const bytes = Buffer.concat(paso.recibido.map((trozo) => deHex(trozo.hex)));
      ficha.nombres = [...new Set([...ficha.nombres, ...leerNombres(bytes)])];
    }

    async function ticketera() {
      // The single undefined gives a network printer exactly one pass, with no speed in its steps.
      for (const baudios of conexion.tipo === 'serie' ? BAUDIOS_TICKETERA : [undefined])
        for (const pregunta of PREGUNTAS_TICKETERA) await preguntarATicketera(pregunta, baudios);
    }

    // Cash drawers take this path too, as they are reached through a printer.
    if (ficha.aparato !== 'bascula') return ticketera;
    return conexion.tipo === 'red' ? basculaPorRed : basculaPorSerie;
  }

  return async function interrogar(carga: unknown): Promise<RespuestaA<PuenteAparatos['interrogar']>> {
    const { aparato: crudo, conexion: cruda, motivo, quePaso } = objeto(carga);
    if (!APARATOS.includes(crudo)) return { ok: false, codigo: 'ConexionInvalida' };
    const aparato = crudo as Aparato;
    const limpia = sanearConexion(cruda);
    if (!limpia.ok) return limpia;
    const { conexion } = limpia;
    // Must finish before the first step, which may need the port that the scale's listening holds.
    if (aparato === 'bascula') await detenerBascula();

    const inicio = Date.now();
    // Identity is gathered before any step. The conclusion starts as that of an empty recording
    // and is replaced once the steps end.
    const ficha: FichaAparato = {
      formato: 1,
      aparato,
      motivo: limpiarMotivo(motivo),
      quePaso: limpiarRelato(quePaso),
      cuando: new Date(inicio).toISOString(),
      identidad: await identidadDe(conexion, { serie, cola }),
      grabacion: [],
      nombres: [],
      conclusion: concluir([], 0),
      nombre: null,
      via: null,
    };
    try {
      if (conexion.tipo === 'windows') ficha.windows = await estadoDeCola(cola, conexion.impresora);
      else await planear(conexion, ficha)();
    } catch (error) {
      // Lo que se alcanzó a grabar también le sirve a soporte.
      ficha.error = codigoDeError(error);
    }
    // Runs after success and failure alike. It also comes before `caber`, so the conclusion counts
    // the full recording and not the trimmed one.
    ficha.conclusion = concluir(ficha.grabacion, Date.now() - inicio);
    ficha.nombre = nombreDe(ficha);
    ficha.via = viaDe(ficha);
    const { pasos, pasosConRespuesta: conRespuesta, ms } = ficha.conclusion;
    const datos = { conexion: resumenDe(conexion), pasos, conRespuesta, ms, error: ficha.error ?? null };
    anotar(aparato, 'interrogatorio', datos);
    return { ok: true, ficha: caber(ficha) };
  };
}

/** ENQ: una báscula de caja lo saluda, y hasta que se le contesta da el peso. */
const SALUDO_CAS = '05';

/**
 * Keeps just the speaking settings in the step, leaving out the host or port name that the
 * identity already holds.
 */
const formaDe = (conexion: PorSerie | PorRed): FormaDeHablar =>
  conexion.tipo === 'red'
    ? { tipo: 'red' }
    : {
        tipo: 'serie',
        baudios: conexion.baudios,
        bitsDatos: conexion.bitsDatos,
        paridad: conexion.paridad,
      };
