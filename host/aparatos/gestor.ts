/*
 * Wires the device modules together and returns their operations as one flat object. The log, the
 * per-device queues and the serial ports are created once here and handed to the modules that need
 * them. Outside pieces such as the serial factory, the Windows queue and the drawing function come
 * in as options, so tests can replace them.
 */
import { crearColaDeWindows, probarRed, serieReal } from '../aparatos-conexiones/index.ts';
import { type FabricaDePuertos, fallo, sanearConexion } from '../aparatos-nucleo/index.ts';
import type { Interfaces } from './barrido.ts';
import { crearAbrirEnlace, crearBascula } from './bascula.ts';
import { crearBitacora } from './bitacora.ts';
import { crearBusqueda, type ListarImpresoras } from './busqueda.ts';
import { crearBusquedaDeBascula } from './busqueda-bascula.ts';
import { crearEntrega } from './entrega.ts';
import { crearFilas } from './filas.ts';
import { crearImpresion, type Dibujar } from './impresion.ts';
import { crearInterrogatorio } from './interrogatorio.ts';
import { crearPuertos, ESPERA_ABIERTO } from './puertos.ts';
import { crearReconocimiento } from './reconocimiento.ts';
import { type ColaDelGestor, crearEntregaPorWindows, ESPERA_COLA } from './windows.ts';

export interface OpcionesDelGestor {
  serie?: FabricaDePuertos;
  cola?: ColaDelGestor;
  impresoras?: ListarImpresoras;
  dibujar?: Dibujar;
  /** Manda un aviso a la página. */
  avisar?(canal: string, dato: unknown): void;
  esperaCola?: number;
  escalaBusqueda?: number;
  esperaAbierto?: number;
  /** Las redes de esta computadora. */
  interfaces?(): Interfaces;
}

export type Gestor = ReturnType<typeof crearGestor>;

/**
 * Lo único que toca los aparatos del mostrador. No guarda ajustes: cada petición trae su conexión completa.
 * Toda operación contesta con un resultado, nunca con un error, y ninguna espera para siempre.
 */
export function crearGestor({
  serie = serieReal(),
  cola = crearColaDeWindows(),
  impresoras = async () => [],
  dibujar,
  avisar = () => {},
  esperaCola = ESPERA_COLA,
  escalaBusqueda: escala = 1,
  esperaAbierto = ESPERA_ABIERTO,
  interfaces,
}: OpcionesDelGestor = {}) {
  const { anotar, leerBitacora } = crearBitacora();
  // A single set of queues is shared by delivery, printing and recognition. With one each, two
  // jobs for the same device could overlap.
  const enFila = crearFilas();
  // bascula is declared two lines below, so it must be read inside the arrow function. Passing
  // bascula.usa directly would throw while the manager is being built.
  const puertos = crearPuertos({ serie, esperaAbierto, esDeLaBascula: (com) => bascula.usa(com) });
  const abrir = crearAbrirEnlace(puertos);
  const bascula = crearBascula({ abrir, anotar, avisar });
  const { escuchar, detener, detenerTodo, pesar } = bascula;
  const porWindows = crearEntregaPorWindows({ cola, anotar, esperaCola });
  const entrega = crearEntrega({ enFila, puertos, porWindows, anotar });

  return {
    ...crearBusqueda({ serie, cola, impresoras, interfaces, anotar }),
    ...crearImpresion({ entrega, enFila, dibujar, anotar }),
    detectarTicketera: crearReconocimiento({ enFila, puertos, cola, anotar }),
    detectarBascula: crearBusquedaDeBascula({ abrir, detenerTodo, anotar, avisar, escala }),
    interrogar: crearInterrogatorio({
      abrir,
      detenerBascula: detenerTodo,
      serie,
      cola,
      anotar,
      avisar,
      escala,
    }),
    escuchar,
    detener,
    detenerTodo,
    pesar,
    anotar,
    leerBitacora,

    async probarRed(cruda: unknown) {
      const limpia = sanearConexion(cruda, ['red']);
      // A rejected connection already has the shape of a result, so it goes back as it is.
      if (!limpia.ok) return limpia;
      try {
        return { ok: true as const, ms: await probarRed(limpia.conexion) };
      } catch (error) {
        return fallo(error);
      }
    },

    // The order matters: the scale is stopped first so that it is no longer using a port when the
    // ports are released. The Windows queue goes last, and cerrar is optional because a
    // replacement queue may have nothing to close.
    async cerrarTodo() {
      await detenerTodo();
      await puertos.soltarTodos();
      cola.cerrar?.();
    },
  };
}
