import { abrirSerie, cerrarSerie } from '../aparatos-conexiones/index.ts';
import {
  ErrorDeAparato,
  type FabricaDePuertos,
  type PorSerie,
  type PuertoSerie,
} from '../aparatos-nucleo/index.ts';

/** Un puerto Bluetooth tarda en enlazar: entre dos ventas seguidas conviene que siga abierto. */
export const ESPERA_ABIERTO = 8000;

interface Abierto {
  puerto: PuertoSerie;
  baudios: number;
  reloj?: NodeJS.Timeout;
}

export interface Puertos {
  /** Hace algo con el puerto de una ticketera o un cajón, ya abierto. */
  conSerie<T>(conexion: PorSerie, hacer: (puerto: PuertoSerie) => Promise<T>): Promise<T>;
  /** Abre un puerto para quien se lo queda; a él le toca cerrarlo, con `cerrar`. */
  abrirAparte(conexion: PorSerie): Promise<{ puerto: PuertoSerie; cerrar(): Promise<void> }>;
  soltarTodos(): Promise<void>;
}

export function crearPuertos({
  serie,
  esperaAbierto,
  esDeLaBascula,
}: {
  serie: FabricaDePuertos;
  esperaAbierto: number;
  esDeLaBascula(com: string): boolean;
}): Puertos {
  const abiertos = new Map<string, Abierto>();
  /** Windows no abre un puerto que no ha terminado de cerrarse: quien llega primero espera aquí. */
  const cerrando = new Map<string, Promise<void>>();

  function cerrar(com: string, puerto: PuertoSerie): Promise<void> {
    const cierre = cerrarSerie(puerto).finally(() => {
      if (cerrando.get(com) === cierre) cerrando.delete(com);
    });
    cerrando.set(com, cierre);
    return cierre;
  }

  async function soltar(com: string): Promise<void> {
    const abierto = abiertos.get(com);
    if (!abierto) return cerrando.get(com);
    abiertos.delete(com);
    clearTimeout(abierto.reloj);
    return cerrar(com, abierto.puerto);
  }

  async function tomar(conexion: PorSerie): Promise<Abierto> {
    const { com, baudios } = conexion;
    await cerrando.get(com);
    const previo = abiertos.get(com);
    if (previo?.puerto.isOpen && previo.baudios === baudios) return previo;
    await soltar(com);
    const nuevo = { puerto: await abrirSerie(serie, conexion), baudios };
    abiertos.set(com, nuevo);
    return nuevo;
  }

  return {
    async conSerie(conexion, hacer) {
      const { com } = conexion;
      if (esDeLaBascula(com)) throw new ErrorDeAparato('PuertoDeLaBascula', com);
      const abierto = await tomar(conexion);
      clearTimeout(abierto.reloj);
      try {
        const hecho = await hacer(abierto.puerto);
        abierto.reloj = setTimeout(() => abiertos.get(com) === abierto && soltar(com), esperaAbierto).unref();
        return hecho;
      } catch (error) {
        await soltar(com);
        throw error;
      }
    },

    async abrirAparte(conexion) {
      await soltar(conexion.com);
      const puerto = await abrirSerie(serie, conexion);
      return { puerto, cerrar: () => cerrar(conexion.com, puerto) };
    },

    async soltarTodos() {
      await Promise.all([...abiertos.keys()].map(soltar));
    },
  };
}
