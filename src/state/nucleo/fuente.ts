import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import type {
  Actualizador,
  Alcance,
  Entregas,
  HorasDeLaNube,
  Repositorio,
  Sellos,
} from '../repositorio/tipos.ts';

/** De dónde salen las colecciones de la tienda y a dónde van sus cambios. */
export interface Fuente extends Sellos, Entregas {
  leer<C extends Coleccion>(coleccion: C): DatosTienda[C];
  horas(coleccion: Coleccion, id: string): HorasDeLaNube;
  cambiar<C extends Coleccion>(coleccion: C, cambio: Actualizador<C>): void;
  suscribir(escucha: () => void): () => void;
  /** Qué ventas están cargadas; null cuando están todas. */
  alcance(): Alcance | null;
  ampliar(desde: Date): Promise<void>;
  /** Lo que todavía está llegando: la tienda abre con lo que hace falta para cobrar. */
  faltan(): ReadonlySet<Coleccion>;
  /** Lo que se ve es lo mismo que ven las demás computadoras: nada va en camino. */
  alCorriente(): boolean;
  ponerseAlCorriente(): Promise<void>;
  /** La tienda vinculada y empezada, o null en la de demostración. */
  readonly tiendaId: string | null;
}

export type Semillas = { [C in Coleccion]: DatosTienda[C] | (() => DatosTienda[C]) };

/** Con lo que empieza una colección. */
export function loSembrado<C extends Coleccion>(semillas: Semillas, coleccion: C): DatosTienda[C] {
  const semilla: unknown = semillas[coleccion];
  return (typeof semilla === 'function' ? semilla() : semilla) as DatosTienda[C];
}

const NADA: ReadonlySet<Coleccion> = new Set();

/** Todo en la memoria de la página. Cada colección se siembra la primera vez que alguien la lee. */
export function crearFuenteEnMemoria(semillas: Semillas): Fuente {
  const datos: Partial<DatosTienda> = {};
  const escuchas = new Set<() => void>();
  const leer = <C extends Coleccion>(coleccion: C): DatosTienda[C] => {
    if (datos[coleccion] === undefined) datos[coleccion] = loSembrado(semillas, coleccion);
    return datos[coleccion] as DatosTienda[C];
  };
  return {
    tiendaId: null,
    leer,
    horas: () => ({ llego: 0, seVe: 0 }),
    cambiar(coleccion, cambio) {
      const previo = leer(coleccion);
      const valor = cambio(previo);
      if (valor === previo) return;
      datos[coleccion] = valor;
      for (const avisar of [...escuchas]) avisar();
    },
    suscribir(escucha) {
      escuchas.add(escucha);
      return () => escuchas.delete(escucha);
    },
    alcance: () => null,
    ampliar: () => Promise.resolve(),
    faltan: () => NADA,
    alCorriente: () => true,
    ponerseAlCorriente: async () => {},
    // Una tienda que vive en una sola página no compite con nadie.
    sellar: () => {},
    alPerderSello: () => () => {},
    guardado: async () => 'disco',
    entregado: async () => {},
  };
}

export function crearFuenteDeNube(repositorio: Repositorio): Fuente {
  return {
    tiendaId: repositorio.tiendaId,
    leer: (coleccion) => repositorio.leer().datos[coleccion],
    horas: (coleccion, id) => repositorio.horas(coleccion, id),
    cambiar: (coleccion, cambio) => repositorio.cambiar(coleccion, cambio),
    suscribir: (escucha) => repositorio.suscribir(escucha),
    alcance: () => repositorio.leer().ventanas.ventas,
    ampliar: (desde) => repositorio.ampliar('ventas', desde),
    faltan: () => repositorio.leer().faltan,
    alCorriente: () => repositorio.alCorriente(),
    ponerseAlCorriente: () => repositorio.ponerseAlCorriente(),
    sellar: (sello) => repositorio.sellar(sello),
    alPerderSello: (escucha) => repositorio.alPerderSello(escucha),
    guardado: () => repositorio.guardado(),
    entregado: () => repositorio.entregado(),
  };
}

/** Tienda vinculada que aún no empieza: solo su configuración vive en la nube. */
export function crearFuenteDeDemostracion(repositorio: Repositorio, memoria: Fuente): Fuente {
  const nube = crearFuenteDeNube(repositorio);
  const de = (coleccion: Coleccion) => (coleccion === 'config' ? nube : memoria);
  return {
    ...memoria,
    leer: (coleccion) => de(coleccion).leer(coleccion),
    cambiar: (coleccion, cambio) => de(coleccion).cambiar(coleccion, cambio),
    suscribir(escucha) {
      const dejar = [memoria.suscribir(escucha), nube.suscribir(escucha)];
      return () => {
        for (const soltar of dejar) soltar();
      };
    },
  };
}
