/*
 * Builds a whole shop counter out of simulated devices and lays it over the real serial ports,
 * queue and printer list. One receipt printer is reachable through COM92, a local network port and
 * a Windows queue, so its paper state and half-received bytes are shared by the three routes. The
 * result offers the same kinds of access it was given, plus simular, which changes the COM91 scale
 * while everything runs.
 */
import type { ColaDeImpresion, FabricaDePuertos } from '../aparatos-nucleo/index.ts';
import { deHex, objeto } from '../aparatos-nucleo/index.ts';
import type { AparatoSimulado } from './aparato.ts';
import { crearBasculaSimulada } from './bascula.ts';
import { crearColaSimulada } from './cola.ts';
import { servirEnRed } from './red.ts';
import { serieSimulada } from './serie.ts';
import { crearTicketeraSimulada } from './ticketera.ts';

/**
 * Also the routing key: conSimulada compares printer names with this exact text.
 */
export const NOMBRE_SIMULADA = 'Ticketera simulada (Windows)';
const PUERTO_DE_LA_TICKETERA = 9100;
/**
 * Settings for the devices that insist on them. COM91 and COM92 declare none, so they understand
 * any speed or parity.
 */
const DE_MOSTRADOR = { baudios: 9600, bitsDatos: 8, paridad: 'none' } as const;

/** Habla en un protocolo que nadie conoce: con ella se ve el camino del reporte a soporte. */
function crearBasculaDesconocida(): AparatoSimulado {
  const trama = deHex('02 81 34 12 00 0d');
  return {
    ajuste: DE_MOSTRADOR,
    // Nothing it is asked gets an answer; it just repeats the same six bytes every 150 ms.
    recibir() {},
    conectar(emitir) {
      const reloj = setInterval(() => emitir(trama), 150);
      return () => clearInterval(reloj);
    },
  };
}

type Impresoras = () => Promise<{ nombre: string; predeterminada?: boolean }[]>;

/** Un mostrador completo sin un solo aparato, para desarrollar y probar desde la ventana. */
export function armarMostrador(real: {
  serie: FabricaDePuertos;
  cola: ColaDeImpresion;
  impresoras: Impresoras;
  avisar(canal: string, dato: unknown): void;
}) {
  const ticketera = crearTicketeraSimulada({ alPapel: (papel) => real.avisar('aparatos:papel', papel) });
  // Kept in a variable because simular needs it later; the other scales stay at their starting
  // weight.
  const bascula = crearBasculaSimulada({ formato: 'cas', kg: 0.385 });
  const serie = serieSimulada(
    {
      COM91: bascula,
      COM92: ticketera,
      COM93: crearBasculaSimulada({
        modo: 'peticion',
        formato: 'toledo',
        pide: '57',
        kg: 1.25,
        ajuste: { baudios: 9600, bitsDatos: 7, paridad: 'even' },
      }),
      COM94: crearBasculaSimulada({ modo: 'peticion', formato: 'casEcr', kg: 2.5, ajuste: DE_MOSTRADOR }),
      COM95: crearBasculaDesconocida(),
    },
    real.serie,
    {
      COM91: { vendorId: '1a86', productId: '7523' },
      COM92: { vendorId: '0416', productId: '5011' },
      COM95: { vendorId: '067b', productId: '2303', manufacturer: 'Prolific' },
    },
  );
  // Con dos programas abiertos, el puerto lo tiene el primero.
  servirEnRed(ticketera, PUERTO_DE_LA_TICKETERA).catch(() => {});
  console.log(
    `[aparatos] simulados: básculas en COM91 (manda sola), COM93 (Toledo) y COM94 (CAS de caja); ticketera en COM92, en 127.0.0.1:${PUERTO_DE_LA_TICKETERA} y como «${NOMBRE_SIMULADA}»`,
  );

  // Bytes that come through the simulated queue reach the printer without a way to reply, so
  // status questions inside a print job go unanswered there. If listing the real printers fails,
  // the simulated one is still listed.
  return {
    serie,
    cola: conSimulada(real.cola, crearColaSimulada({ alRecibir: (bytes) => ticketera.recibir(bytes) })),
    impresoras: (async () => [
      { nombre: NOMBRE_SIMULADA, predeterminada: false },
      ...(await real.impresoras().catch(() => [])),
    ]) satisfies Impresoras,
    simular(carga: unknown) {
      const { kg, estable, muda } = objeto(carga);
      // Missing fields have defaults: without kg the weight becomes 0, the reading is stable
      // unless estable is exactly false, and the scale talks unless muda is exactly true.
      bascula.poner(kg, estable !== false);
      bascula.estado.muda = muda === true;
      return { ok: true };
    },
  };
}

/** La cola de Windows, con una impresora más. */
function conSimulada(real: ColaDeImpresion, simulada: ReturnType<typeof crearColaSimulada>): ColaDeImpresion {
  const colaDe = (nombre: string) => (nombre === NOMBRE_SIMULADA ? simulada : real);
  return {
    enviar: (nombre, bytes) => colaDe(nombre).enviar(nombre, bytes),
    estado: (nombre) => colaDe(nombre).estado(nombre),
    sigue: (nombre, trabajo) => colaDe(nombre).sigue(nombre, trabajo),
    cancelar: (nombre, trabajo) => colaDe(nombre).cancelar(nombre, trabajo),
    identidad: (nombre) => colaDe(nombre).identidad(nombre),
    // These calls name no simulated printer to route by, so they go straight to the real queue.
    problemas: () => real.problemas(),
    instalar: (puerto) => real.instalar(puerto),
    cerrar: () => real.cerrar(),
    async inventario() {
      const vacio = { impresoras: [], usbLibres: [], dispositivos: [] };
      // A real inventory that fails counts as empty, so the simulated printer shows up anyway.
      const { impresoras, ...resto } = await real.inventario().catch(() => vacio);
      const suya = {
        nombre: NOMBRE_SIMULADA,
        controlador: 'POS-80C',
        puerto: 'USB001',
        predeterminada: false,
        estado: 'Normal',
      };
      return { impresoras: [suya, ...impresoras], ...resto };
    },
  };
}
