import { EN_BANCO } from './banco.ts';
import { crearValorVivo, useValorVivo } from './valorVivo.ts';

/*
 * El guía señala en la pantalla el camino a lo que se buscó. Aquí está lo que la ventana necesita saber de él; cómo
 * camina y cómo se dibuja es del buscador.
 */

/** Todo lo que el guía espera, en milisegundos. */
export const TIEMPOS_DE_GUIA = {
  /** El aro va de un lugar a otro. */
  vuelo: 260,
  /** Ya señalado, da tiempo de leerlo. */
  alSenalar: 300,
  antesDelClic: 150,
  entrePasos: 220,
  /** El menú se abre, y luego lo que se busca en él aparece. */
  menu: 200,
  opcionDelMenu: 900,
  pagina: 2600,
  trasLaPagina: 140,
  elemento: 1600,
  ventana: 700,
  /** Lo último que se señaló se queda a la vista; si algo más se va a abrir, menos. */
  alFinal: 1500,
  antesDeAbrir: 450,
  salida: 180,
};
// Para recorrer todo lo que se puede buscar sin esperar lo que espera una persona.
if (EN_BANCO) Object.assign(globalThis, { tiemposDeGuia: TIEMPOS_DE_GUIA });

export interface EstadoDeGuia {
  activo: boolean;
  /** Ya terminó y se está desvaneciendo. */
  saliendo: boolean;
  /** El camino, como se lee arriba, y en qué parte va: lo anterior ya está hecho. */
  ruta: readonly string[];
  paso: number;
  /** El letrero del aro. */
  rotulo: string;
  /** Cada clic dibuja una onda nueva. */
  clic: number;
}

const EN_REPOSO: EstadoDeGuia = { activo: false, saliendo: false, ruta: [], paso: 0, rotulo: '', clic: 0 };
const guia = crearValorVivo(() => EN_REPOSO);

export const estadoDeGuia = guia.ahora;
export const suscribirGuia = guia.suscribir;
export const useGuia = (): EstadoDeGuia => useValorVivo(guia);
export const ponerGuia = (cambio: Partial<EstadoDeGuia>): void => guia.poner({ ...guia.ahora(), ...cambio });

const menuPorGuia = crearValorVivo(() => false);

export const useMenuPorGuia = (): boolean => useValorVivo(menuPorGuia);
export function forzarMenuPorGuia(si: boolean): void {
  if (si !== menuPorGuia.ahora()) menuPorGuia.poner(si);
}

let caminata = 0;

/** Cada caminata lleva su número y sigue solo mientras sea el más nuevo. */
export const nuevaCaminata = (): number => {
  caminata += 1;
  return caminata;
};
export const sigueLaCaminata = (numero: number): boolean => numero === caminata;

let salida: ReturnType<typeof setTimeout> | undefined;

export function empezarGuia(ruta: readonly string[]): void {
  clearTimeout(salida);
  guia.poner({ ...EN_REPOSO, activo: true, ruta });
}

export function terminarGuia(): void {
  forzarMenuPorGuia(false);
  const { activo, saliendo } = guia.ahora();
  if (!activo || saliendo) return;
  ponerGuia({ saliendo: true, rotulo: '' });
  salida = setTimeout(() => ponerGuia({ activo: false, saliendo: false }), TIEMPOS_DE_GUIA.salida);
}

/** La caminata en curso ya no aprieta, ni pide, ni dice nada más. */
export function cancelarGuia(): void {
  nuevaCaminata();
  terminarGuia();
}
