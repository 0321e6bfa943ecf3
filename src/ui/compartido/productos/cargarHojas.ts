import type { TrabajoDeHojas } from './hojas.trabajador.ts';
import type { HojaLeida, HojaPorGuardar } from './hojas.ts';

export interface Hojas {
  leerHojas: (bytes: Uint8Array) => Promise<HojaLeida[]>;
  escribirHojas: (hojas: readonly HojaPorGuardar[], tipo: string) => Promise<Uint8Array<ArrayBuffer>>;
}

/**
 * Quien sabe leer y escribir hojas de cálculo. Se carga hasta que hace falta y trabaja aparte: con veinte mil productos
 * la ventana sigue respondiendo.
 */
export async function cargarHojas(): Promise<Hojas> {
  // Va dentro del programa: la página se abre como archivo y desde ahí no se puede cargar otro para trabajar aparte.
  const { default: Trabajador } = await import('./hojas.trabajador.ts?worker&inline');
  const pedir = <T>(trabajo: TrabajoDeHojas): Promise<T> => {
    // Uno por trabajo: al terminar se va, con la memoria que ocupó.
    const trabajador = new Trabajador();
    return new Promise<T>((resolver, fallar) => {
      trabajador.onmessage = ({ data }) => (data.ok ? resolver(data.hecho) : fallar(new Error(data.error)));
      trabajador.onerror = (evento) => fallar(new Error(evento.message));
      trabajador.postMessage(trabajo);
    }).finally(() => trabajador.terminate());
  };
  return {
    leerHojas: (bytes) => pedir({ que: 'leerHojas', con: [bytes] }),
    escribirHojas: (hojas, tipo) => pedir({ que: 'escribirHojas', con: [hojas, tipo] }),
  };
}
