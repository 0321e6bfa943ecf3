/*
 * Keeps one shared link to a scale open while somebody watches the weight, and answers single
 * weighings through that same link. `escuchar` cleans the request, opens or joins the link and
 * adds one to its count; `detener` takes one off and lets go at zero. Notices travel from the link
 * through `publicar` to the window and to the subscribers added by `unPeso`. A new opening first
 * waits on `soltando`, so the previous link has given the port back by then.
 */
import type { AvisoPeso, CodigoAparato, LecturaPeso } from '../../src/base/tipos/aparatos.ts';
import { abrirRed, escribirSerie } from '../aparatos-conexiones/index.ts';
import {
  comoError,
  type Enlace,
  ErrorDeAparato,
  objeto,
  type PorRed,
  type PorSerie,
  protocoloDe,
  type Rechazo,
  sanearConexion,
  UNIDADES,
  unoDe,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';
import {
  type AvisoDePeso,
  type EnlaceDeBascula,
  iniciarEnlace,
  type PedidoLimpio,
} from './enlace-bascula.ts';
import type { Puertos } from './puertos.ts';

const PLAZO_PESAR_MS = 3500;
const PLAZO_PEDIR_MS = 3000;

const POR_AVISO: Partial<Record<AvisoPeso, CodigoAparato>> = {
  negativo: 'PesoNegativo',
  sobrecarga: 'Sobrecarga',
};

/** Abre la conexión de una báscula; con `plazo`, el de la red. */
export type AbrirEnlace = (conexion: PorSerie | PorRed, opciones?: { plazo?: number }) => Promise<Enlace>;

export const crearAbrirEnlace =
  (puertos: Puertos): AbrirEnlace =>
  async (conexion, opciones) => {
    if (conexion.tipo === 'red') return abrirRed(conexion, opciones);
    const { puerto, cerrar } = await puertos.abrirAparte(conexion);
    // Set before closing, so that the 'close' event caused by our own closing isn't reported as
    // SeCorto.
    let cerrado = false;
    return {
      escribir: (bytes) => escribirSerie(puerto, bytes, { plazo: PLAZO_PEDIR_MS }),
      alDato: (oir) => void puerto.on('data', oir),
      alCaer(oir) {
        const avisar = (falla: ErrorDeAparato) => !cerrado && oir(falla);
        puerto.on('error', (error) => avisar(comoError(error)));
        puerto.on('close', (error?: Error | null) =>
          avisar(error ? comoError(error) : new ErrorDeAparato('SeCorto', 'el puerto se cerró')),
        );
      },
      cerrar() {
        cerrado = true;
        return cerrar();
      },
    };
  };

function sanearBascula(pedido: unknown): { ok: true; cfg: PedidoLimpio } | Rechazo {
  const { conexion, peticion, unidad } = objeto(pedido);
  const limpia = sanearConexion(conexion, ['serie', 'red']);
  if (!limpia.ok) return limpia;
  return {
    ok: true,
    cfg: {
      conexion: limpia.conexion,
      peticion: protocoloDe(peticion).id,
      unidad: unoDe(UNIDADES, unidad, 'auto'),
    },
  };
}

/** Una sola conexión con la báscula, que dura mientras alguien mire el peso. */
export function crearBascula({
  abrir,
  anotar,
  avisar,
}: {
  abrir: AbrirEnlace;
  anotar: Anotar;
  avisar(canal: string, dato: unknown): void;
}) {
  let actual: { clave: string; oyentes: number; enlace: EnlaceDeBascula } | null = null;
  const suscritos = new Set<(aviso: AvisoDePeso) => void>();
  /** La conexión anterior, que todavía puede estar soltando el puerto. */
  let soltando: Promise<unknown> = Promise.resolve();

  /** No espera a un puerto que apenas se abría: quien quiera usarlo espera a `soltando`. */
  async function soltar() {
    const parado = actual?.enlace.parar();
    // Chains on the earlier promise instead of replacing it: after two quick stops, the next
    // opening waits for both ports to be free.
    soltando = Promise.all([soltando, parado?.libre]);
    // Cleared before the wait below, so a request that arrives meanwhile starts a new link instead
    // of joining one that is stopping.
    actual = null;
    // A weighing left without its subscription still answers, because its own deadline keeps
    // running.
    suscritos.clear();
    await parado?.cerrado;
  }

  async function detenerTodo() {
    await soltar();
    await soltando;
    return { ok: true as const };
  }

  function iniciar(cfg: PedidoLimpio) {
    return iniciarEnlace({
      cfg,
      // Quien cierra la ventana de pesar y la vuelve a abrir llega antes de que el puerto esté libre.
      abrir: async (conexion) => {
        await soltando;
        return abrir(conexion);
      },
      anotar,
      publicar(aviso) {
        avisar('aparatos:peso', aviso);
        // Goes over a copy because a listener takes itself out of the set when it gets its weight.
        for (const oir of [...suscritos]) oir(aviso);
      },
    });
  }

  // A request with the same clean configuration joins the current link; a different one takes the
  // scale over, stopping the link and dropping its count and subscribers.
  async function escuchar(pedido: unknown) {
    const limpio = sanearBascula(pedido);
    if (!limpio.ok) return limpio;
    const clave = JSON.stringify(limpio.cfg);
    // Mientras se suelta la anterior puede llegar otro pedido.
    while (actual && actual.clave !== clave) await detenerTodo();
    // There is no wait between the last check of the loop and the increment, so two equal requests
    // can't each open a link.
    actual ??= { clave, oyentes: 0, enlace: iniciar(limpio.cfg) };
    actual.oyentes++;
    return { ok: true as const };
  }

  async function detener() {
    if (actual && --actual.oyentes <= 0) await soltar();
    return { ok: true as const };
  }

  // Counts as one more watcher while it lasts: if somebody else is watching, the link survives it,
  // and otherwise it is opened and released here. A rejected request was not counted, so it
  // returns without calling `detener`.
  async function pesar(pedido: unknown) {
    const empezo = await escuchar(pedido);
    if (!empezo.ok) return empezo;
    const resultado = await unPeso();
    await detener();
    return resultado;
  }

  /** El primer peso quieto; si no para de moverse, el último que dio. */
  function unPeso() {
    type Resultado =
      { ok: true; kg: number; estable: boolean; crudo: string } | { ok: false; codigo: CodigoAparato };
    return new Promise<Resultado>((contestar) => {
      let ultima: LecturaPeso | null = null;
      let porAviso: CodigoAparato | undefined;
      let error: CodigoAparato | undefined;

      const terminar = (resultado: Resultado) => {
        clearTimeout(reloj);
        suscritos.delete(oir);
        contestar(resultado);
      };
      const conPeso = ({ kg, estable, crudo }: LecturaPeso): Resultado => ({
        ok: true,
        kg: kg ?? 0,
        estable,
        crudo,
      });
      const oir = (aviso: AvisoDePeso) => {
        if ('error' in aviso) {
          error = aviso.error;
          // Silence isn't final, since the scale may still speak before the deadline; any other
          // error answers at once.
          if (error !== 'BasculaCallada') terminar({ ok: false, codigo: error });
        } else if (aviso.kg !== null) {
          ultima = aviso;
          if (aviso.estable) terminar(conPeso(aviso));
        } else if (aviso.aviso) porAviso = POR_AVISO[aviso.aviso];
      };
      // At the deadline a moving weight beats any explanation, then comes the scale's own notice,
      // then the error. A scale that swings around 2 kg gives its last reading with `estable`
      // false.
      const reloj = setTimeout(
        () =>
          terminar(ultima ? conPeso(ultima) : { ok: false, codigo: porAviso ?? error ?? 'BasculaCallada' }),
        PLAZO_PESAR_MS,
      );
      // Subscribing comes last because `oir` can call `terminar`, which needs `reloj` to exist
      // already.
      suscritos.add(oir);
    });
  }

  return {
    escuchar,
    detener,
    detenerTodo,
    pesar,
    // True from the moment the link is created, even if the port is still opening. A network scale
    // takes no COM port, so it gives false.
    usa(com: string): boolean {
      const conexion = actual?.enlace.cfg.conexion;
      return conexion?.tipo === 'serie' && conexion.com === com;
    },
  };
}
