import type { LecturaPeso, UnidadBascula } from '../../src/base/tipos/aparatos.ts';
import {
  type AvisoDeBascula,
  cortarCas,
  enCaracteres,
  FIN_DE_TRAMA,
  type FormatoDeTrama,
  leerCas,
  STX,
} from '../aparatos-protocolos/index.ts';
import { enKilos, type Leido, leerTrama, type PesoLeido } from './trama.ts';

export interface LectorDeBascula {
  /** Lo que va llegando, como llegue. */
  recibir(bytes: Uint8Array): void;
  /** La báscula lleva un rato callada: lee lo que haya quedado sin fin de renglón. */
  vaciar(): void;
  /** Una conexión nueva. */
  reiniciar(): void;
}

export interface OpcionesDeLector {
  unidad?: UnidadBascula;
  formato?: FormatoDeTrama;
  alPeso(lectura: LecturaPeso): void;
  ahora?(): number;
}

const TOPE_SIN_FIN = 256;
const LO_QUE_QUEDA = 64;
/** Un renglón de estado habla del peso que acaba de llegar, no de uno viejo. */
const DEL_MISMO_PESO_MS = 1500;
const QUIETOS = 3;
const MISMO_PESO_KG = 0.0015;

const soloElFinal = <T extends { length: number; slice(desde: number): T }>(pendiente: T): T =>
  pendiente.length > TOPE_SIN_FIN ? pendiente.slice(-LO_QUE_QUEDA) : pendiente;

/**
 * Convierte lo que manda una báscula en pesos que se pueden cobrar. Un peso nunca sale de media trama:
 * se llega a media conversación, y por Bluetooth "1.250 kg" puede llegar como "1.2" y luego "50 kg".
 */
export function crearLectorDeBascula({
  unidad = 'auto',
  formato = 'auto',
  alPeso,
  ahora = Date.now,
}: OpcionesDeLector): LectorDeBascula {
  const soloContesta = formato === 'cas' || formato === 'toledo';
  let pendiente = '';
  let pendienteCas: Uint8Array = new Uint8Array();
  let recientes: number[] = [];
  let ultimo: { lectura: LecturaPeso; ts: number } | null = null;
  /** Ya terminó una trama: esta báscula sí marca dónde acaban. */
  let huboFin = false;
  let tirarPrimera = false;
  let enSilencio = '';

  const estaQuieto = (kg: number) => {
    recientes = [...recientes, kg].slice(-QUIETOS);
    return recientes.length === QUIETOS && recientes.every((otro) => Math.abs(otro - kg) <= MISMO_PESO_KG);
  };

  const publicarPeso = ({ kg, estable, crudo }: PesoLeido, provisional: boolean) => {
    const ts = ahora();
    const quieto = estaQuieto(kg);
    const lectura = { kg, estable: provisional ? quieto : (estable ?? quieto), aviso: null, crudo, ts };
    ultimo = { lectura, ts };
    alPeso(lectura);
  };

  const publicarAviso = (leido: AvisoDeBascula) => {
    const ts = ahora();
    const repite = leido.estado && (leido.aviso === null || leido.aviso === 'movimiento');
    if (repite && ultimo && ts - ultimo.ts < DEL_MISMO_PESO_MS) {
      alPeso({ ...ultimo.lectura, estable: leido.aviso === null && leido.estable, ts });
      return;
    }
    recientes = [];
    if (leido.aviso) alPeso({ ...leido, estable: false, ts });
  };

  const publicar = (leido: Leido | null, provisional = false) => {
    if (leido?.kg == null) {
      if (leido) publicarAviso(leido);
    } else publicarPeso(leido, provisional);
  };

  const recibirCas = (bytes: Uint8Array) => {
    const { tramas, resto } = cortarCas(Buffer.concat([pendienteCas, bytes]));
    pendienteCas = soloElFinal(resto);
    for (const { datos, bccOk } of tramas) {
      const leido = leerCas(datos, bccOk);
      if (leido && 'valor' in leido) {
        const peso = enKilos(leido, unidad);
        if (peso?.kg != null) publicar(peso);
      } else publicar(leido);
    }
  };

  return {
    recibir(bytes) {
      if (formato === 'cas') return recibirCas(bytes);
      // Los pedazos vacíos cuentan: el primero puede ser lo que había antes de un salto de renglón.
      const pedazos = (pendiente + enCaracteres(bytes)).split(formato === 'toledo' ? '\r' : FIN_DE_TRAMA);
      pendiente = soloElFinal(pedazos.pop() ?? '');
      if (pedazos.length === 0) return;
      huboFin = true;
      if (tirarPrimera) pedazos.shift();
      tirarPrimera = false;
      for (const pedazo of pedazos)
        publicar(leerTrama(formato === 'toledo' ? desdeSuInicio(pedazo) : pedazo, { formato, unidad }));
    },

    vaciar() {
      if (soloContesta || huboFin || !pendiente.trim()) return;
      const texto = pendiente;
      pendiente = '';
      // Puede ser media trama: la marca de quieta se le cree hasta que el mismo texto se repite.
      publicar(leerTrama(texto, { formato, unidad }), texto !== enSilencio);
      enSilencio = texto;
    },

    reiniciar() {
      pendiente = '';
      pendienteCas = new Uint8Array();
      recientes = [];
      ultimo = null;
      huboFin = false;
      enSilencio = '';
      // Lo que llegue hasta el primer fin puede ser la cola de una trama que empezó sin nadie escuchando.
      tirarPrimera = !soloContesta;
    },
  };
}

/** Lo de antes del inicio sobró de la respuesta anterior. El byte de estado puede ser igual al de inicio. */
function desdeSuInicio(pedazo: string): string {
  const alFinal = pedazo.endsWith(`?${STX}`);
  const inicio = pedazo.lastIndexOf(STX, alFinal ? pedazo.length - 2 : undefined);
  return inicio < 0 ? pedazo : pedazo.slice(inicio);
}
