import type { CodigoAparato, LecturaPeso, PedidoBascula } from '../../src/base/tipos/aparatos.ts';
import {
  codigoDeError,
  comoError,
  crearLectorDeBascula,
  deHex,
  type Enlace,
  hex,
  type PorRed,
  type PorSerie,
  protocoloDe,
  resumenDe,
} from '../aparatos-nucleo/index.ts';
import type { Anotar } from './bitacora.ts';

export const CADA_PETICION = 300;
export const SILENCIO_MAX = 3000;
/** Después de tanto sin un byte, la trama que quedó sin fin ya está completa. */
export const SIN_DATOS_MS = 150;
const CADA_REVISION_MS = 1000;
const RECONEXION_MS = 1000;
const RECONEXION_MAX_MS = 5000;
/** De cada conexión se anota solo el principio: basta para saber por qué no se entiende a una báscula. */
const SE_ANOTAN = 3;
const NADA = Buffer.alloc(0);

export interface PedidoLimpio extends PedidoBascula {
  conexion: PorSerie | PorRed;
}

export type AvisoDePeso = LecturaPeso | { error: CodigoAparato };

export interface EnlaceDeBascula {
  readonly cfg: PedidoLimpio;
  /** Un puerto que se estaba abriendo se cierra en cuanto abre: antes no está libre. */
  parar(): { cerrado: Promise<void>; libre: Promise<unknown> };
}

/** Si la báscula saluda en vez de dar el peso, lo que hay que contestarle. */
export function respuestaAlSaludo(peticion: string, bytes: Uint8Array): Buffer | null {
  const { saludo } = protocoloDe(peticion);
  return saludo && bytes.includes(saludo.ack) ? deHex(saludo.luego) : null;
}

/** La conexión viva con la báscula: pide el peso, publica cada lectura y, si se cae, vuelve sola. */
export function iniciarEnlace({
  cfg,
  abrir,
  anotar,
  publicar,
}: {
  cfg: PedidoLimpio;
  abrir(conexion: PorSerie | PorRed): Promise<Enlace>;
  anotar: Anotar;
  publicar(aviso: AvisoDePeso): void;
}): EnlaceDeBascula {
  const { formato, hex: peticion } = protocoloDe(cfg.peticion);
  const conexion = resumenDe(cfg.conexion);
  let viva = true;
  let enlace: Enlace | null = null;
  let error: CodigoAparato | null = null;
  let espera = RECONEXION_MS;
  let visto = 0;
  let cayendo = false;
  let lecturas = 0;
  let pidiendo: NodeJS.Timeout | undefined;
  let revisando: NodeJS.Timeout | undefined;
  let vaciando: NodeJS.Timeout | undefined;
  let reconectando: NodeJS.Timeout | undefined;

  const lector = crearLectorDeBascula({ formato, unidad: cfg.unidad, alPeso: recibirPeso });

  function recibirPeso(lectura: LecturaPeso): void {
    const { kg, estable, aviso, crudo } = lectura;
    if (++lecturas <= SE_ANOTAN || aviso)
      anotar('bascula', 'lectura', { kg, estable, aviso, crudo: crudo.slice(0, 40) });
    error = null;
    visto = performance.now();
    publicar(lectura);
  }

  async function conectar(): Promise<void> {
    if (!viva) return;
    try {
      const nuevo = await abrir(cfg.conexion);
      if (viva) atender(nuevo);
      else await nuevo.cerrar();
    } catch (falla) {
      void caer(falla);
    }
  }

  function atender(nuevo: Enlace): void {
    enlace = nuevo;
    visto = performance.now();
    lecturas = 0;
    let trozos = 0;
    anotar('bascula', 'conecto', { conexion, peticion: cfg.peticion });
    lector.reiniciar();

    // Lo que falle tarde en una conexión ya soltada no tira la siguiente.
    const alFallar = (falla: unknown) => {
      if (enlace === nuevo) void caer(falla);
    };
    const mandar = (bytes: Uint8Array) => void nuevo.escribir(bytes).catch(alFallar);
    nuevo.alCaer(alFallar);
    nuevo.alDato((bytes) => {
      if (++trozos <= SE_ANOTAN) anotar('bascula', 'rx', { rx: hex(bytes, 32) });
      const saludo = respuestaAlSaludo(cfg.peticion, bytes);
      if (saludo) mandar(saludo);
      lector.recibir(bytes);
      clearTimeout(vaciando);
      vaciando = setTimeout(lector.vaciar, SIN_DATOS_MS);
    });
    if (peticion) {
      const pedir = () => mandar(deHex(peticion));
      pidiendo = setInterval(pedir, CADA_PETICION);
      pedir();
    }
    revisando = setInterval(() => {
      revisarSilencio();
      // Si la desenchufan mientras se lee, el puerto se queda abierto y callado: dice que ya no está hasta que se usa.
      if (!peticion && callada()) mandar(NADA);
    }, CADA_REVISION_MS);
  }

  const callada = () => performance.now() - visto > SILENCIO_MAX;

  function revisarSilencio(): void {
    if (!callada()) {
      espera = RECONEXION_MS;
    } else if (error !== 'BasculaCallada') {
      error = 'BasculaCallada';
      anotar('bascula', 'callada', { conexion, peticion: cfg.peticion });
      publicar({ error });
    }
  }

  async function caer(falla: unknown): Promise<void> {
    if (!viva || cayendo) return;
    cayendo = true;
    error = codigoDeError(falla);
    const detalle = comoError(falla).detalle.slice(0, 120);
    anotar('bascula', 'cayo', { conexion, codigo: error, detalle });
    publicar({ error });
    await soltar();
    cayendo = false;
    if (!viva) return;
    reconectando = setTimeout(() => {
      conectando = conectar();
    }, espera);
    espera = Math.min(espera * 2, RECONEXION_MAX_MS);
  }

  async function soltar(): Promise<void> {
    clearInterval(pidiendo);
    clearInterval(revisando);
    clearTimeout(vaciando);
    clearTimeout(reconectando);
    const previo = enlace;
    enlace = null;
    await previo?.cerrar();
  }

  let conectando = conectar();

  return {
    cfg,
    parar() {
      viva = false;
      const cerrado = soltar();
      return { cerrado, libre: Promise.all([cerrado, conectando]) };
    },
  };
}
