/*
 * Gathers what is connected to the computer: serial ports, installed printers, problems and free
 * USB ports, plus printers that answer on the network. `buscar` asks each source separately and
 * joins the printers listed by the window with what Windows knows of them. The full result goes to
 * the caller, while the log gets a summary with the addresses covered. `buscarEnRed` relies on
 * `barrer`, and `instalarTicketera` passes a checked port to the queue.
 */
import type {
  HallazgoAparatos,
  ImpresoraInstalada,
  PuertoClasificado,
} from '../../src/base/tipos/aparatos.ts';
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import { esPuertoUsb } from '../aparatos-conexiones/index.ts';
import {
  clasificarPuerto,
  type FabricaDePuertos,
  fallo,
  type ImpresoraDeWindows,
  type Inventario,
  objeto,
  PUERTO_DE_RED,
  papelPorNombre,
  pareceTicketera,
  taparDirecciones,
} from '../aparatos-nucleo/index.ts';
import { barrer, type Interfaces } from './barrido.ts';
import type { Anotar } from './bitacora.ts';
import type { ColaDelGestor } from './windows.ts';

/** Las impresoras instaladas, como las lista la ventana de escritorio. */
export type ListarImpresoras = () => Promise<{ nombre: string; predeterminada?: boolean }[]>;

const SIN_INVENTARIO: Inventario = { impresoras: [], usbLibres: [], dispositivos: [] };

/**
 * Needs a name already filtered as COM and digits: 'COM10' gives 10, but 'ttyS0' would give NaN
 * and spoil the order.
 */
const numeroDe = ({ com }: PuertoClasificado) => Number(com.slice(3));

/** Qué hay conectado, sin preguntarle nada a la tienda. Lo que no se pueda leer queda vacío. */
export function crearBusqueda({
  serie,
  cola,
  impresoras,
  interfaces,
  anotar,
}: {
  serie: FabricaDePuertos;
  cola: ColaDelGestor;
  impresoras: ListarImpresoras;
  interfaces?(): Interfaces;
  anotar: Anotar;
}) {
  // Null means that the ports couldn't be read, and an empty list that there are none. `buscar`
  // turns the difference into its `serie` field.
  async function listarPuertos(): Promise<PuertoClasificado[] | null> {
    try {
      return (await serie.listar())
        .map(clasificarPuerto)
        .filter(({ com }) => /^COM\d+$/.test(com))
        .sort((a, b) => numeroDe(a) - numeroDe(b));
    } catch {
      return null;
    }
  }

  return {
    async buscar(): Promise<{ ok: true } & HallazgoAparatos> {
      const puertos = await listarPuertos();
      // Each source has its own `catch`, so one that fails leaves its part empty without losing
      // the others.
      const instaladas = await impresoras().catch(() => []);
      // If the queue doesn't have `problemas`, the optional call skips the `catch` as well and
      // gives undefined, which the `??` turns into an empty list. The inventory below works the
      // same way.
      const problemas = (await cola.problemas?.().catch(() => [])) ?? [];
      const inventario = (await cola.inventario?.().catch(() => SIN_INVENTARIO)) ?? SIN_INVENTARIO;
      // Printers are paired with the inventory by their exact name; one that isn't there is still
      // listed, with less detail. Free USB ports are reported just when `hayImpresoraUsb` finds a
      // connected device that could use them.
      const hallazgo = {
        puertos: puertos ?? [],
        impresoras: instaladas.map((una) =>
          describir(
            una,
            inventario.impresoras.find(({ nombre }) => nombre === una.nombre),
          ),
        ),
        usbSinInstalar: hayImpresoraUsb(inventario) ? inventario.usbLibres : [],
        problemas,
        serie: puertos !== null,
        simulados: serie.simulados !== undefined,
      };
      anotar('puertos', 'buscar', resumir(hallazgo));
      return { ok: true, ...hallazgo };
    },

    async buscarEnRed({
      puerto = PUERTO_DE_RED,
      extra = [],
    }: {
      puerto?: number;
      extra?: readonly string[];
    } = {}): Promise<RespuestaA<PuenteAparatos['buscarEnRed']>> {
      // Without `interfaces` this passes undefined, and `barrer` then uses the real network
      // interfaces of the computer.
      const { hosts, redes } = await barrer({ puerto, extra }, interfaces?.());
      anotar('ticketera', 'buscarEnRed', { redes, abiertos: hosts });
      return { ok: true, hosts, puerto, redes };
    },

    async instalarTicketera(carga: unknown): Promise<RespuestaA<PuenteAparatos['instalar']>> {
      const { puerto } = objeto(carga);
      // The value comes from outside as unknown, so its form is checked before asking whether the
      // queue can install.
      if (!esPuertoUsb(puerto)) return { ok: false, codigo: 'ConexionInvalida' };
      if (!cola.instalar) return { ok: false, codigo: 'SoloEnLaApp' };
      try {
        const resultado = await cola.instalar(puerto);
        // A refusal arrives as a normal result with its code and is logged as such; an exception
        // goes to the `catch`, which turns it into an answer of the same form.
        const codigo = resultado.ok ? null : resultado.codigo;
        anotar('ticketera', 'instalar', { puerto, ok: resultado.ok, codigo });
        return resultado;
      } catch (error) {
        return fallo(error);
      }
    },
  };
}

function describir(
  { nombre, predeterminada = false }: { nombre: string; predeterminada?: boolean },
  deWindows?: ImpresoraDeWindows,
): ImpresoraInstalada {
  // Without a Windows record the driver and port are empty text, and the type of printer and paper
  // are worked out from the name. `host` and `puertoTcp` are added together, and just when there
  // is a host.
  const { controlador = '', puerto = '', host, puertoTcp } = deWindows ?? {};
  return {
    nombre,
    predeterminada: predeterminada || deWindows?.predeterminada === true,
    controlador,
    puerto,
    ...(host && { host, puertoTcp }),
    ticketera: pareceTicketera({ nombre, controlador }),
    papel: papelPorNombre(nombre, controlador),
  };
}

/** Windows deja puertos USB viejos: solo cuentan si hay una impresora conectada que los use. */
const hayImpresoraUsb = ({ usbLibres, dispositivos }: Inventario) =>
  usbLibres.length > 0 &&
  dispositivos.some(({ nombre, servicio }) => servicio === 'usbprint' || /print|impres/i.test(nombre));

/** La bitácora acompaña a los reportes: lo que identifica a un aparato Bluetooth se queda aquí. */
const resumir = ({ puertos, impresoras, usbSinInstalar, problemas }: HallazgoAparatos) => ({
  puertos: puertos.map(({ com, tipo, chip }) => [com, tipo, ...(chip ? [chip.vid, chip.pid] : [])].join(':')),
  impresoras: impresoras
    .slice(0, 12)
    .map(({ nombre, controlador, puerto, ticketera }) =>
      taparDirecciones([nombre, controlador, puerto, ...(ticketera ? ['ticketera'] : [])].join('|')),
    ),
  usbSinInstalar,
  problemas: problemas.map((problema) => ({ ...problema, id: taparDirecciones(problema.id) })),
});
