import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import {
  EJEMPLOS_BASICOS,
  EJEMPLOS_DE_PRODUCTO,
  PRODUCTOS_EJEMPLO,
  productoVendidoDeEjemplo,
} from '../../reglas/tutorial/ejemplos.datos.ts';
import { ventasDeEjemplo } from '../../reglas/tutorial/ventasDeEjemplo.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

/** Lo que un tutorial muestra sobre los datos de la tienda mientras corre. Nada de esto se guarda. */
export interface EjemplosTutorial {
  productos: Producto[];
  clientes: Cliente[];
  proveedores: Proveedor[];
  ventas: Venta[];
}

export type TipoDeEjemplo = keyof EjemplosTutorial | keyof typeof EJEMPLOS_DE_PRODUCTO;

export const SIN_EJEMPLOS: EjemplosTutorial = { productos: [], clientes: [], proveedores: [], ventas: [] };
const ejemplos = crearValorVivo(() => SIN_EJEMPLOS);

export const ejemplosActuales = ejemplos.ahora;
export const suscribirEjemplos = ejemplos.suscribir;
export const ponerEjemplos = ejemplos.poner;
export const useEjemplos = (): EjemplosTutorial => useValorVivo(ejemplos);
export const hayEjemplos = (): boolean => ejemplosActuales() !== SIN_EJEMPLOS;

export function quitarEjemplos(): void {
  if (hayEjemplos()) ponerEjemplos(SIN_EJEMPLOS);
}

/** Agrega un ejemplo de ese tipo, si aún no hay. */
export function ponerEjemplo(tipo: TipoDeEjemplo): void {
  const actuales = ejemplosActuales();
  if (cuantosEjemplos(tipo) > 0) return;
  const ahora = new Date();
  switch (tipo) {
    case 'ventas': {
      const vendidos = PRODUCTOS_EJEMPLO.filter((v) => !actuales.productos.some((p) => p.id === v.id));
      const productos = [...actuales.productos, ...vendidos.map((v) => productoVendidoDeEjemplo(v, ahora))];
      ponerEjemplos({ ...actuales, productos, ventas: ventasDeEjemplo(ahora) });
      break;
    }
    case 'granel':
    case 'formas':
      ponerEjemplos({
        ...actuales,
        productos: [...actuales.productos, EJEMPLOS_DE_PRODUCTO[tipo](ahora)],
      });
      break;
    case 'productos':
    case 'clientes':
    case 'proveedores':
      ponerEjemplos({ ...actuales, [tipo]: [EJEMPLOS_BASICOS[tipo](ahora)] });
      break;
  }
}

function cuantosEjemplos(tipo: TipoDeEjemplo): number {
  const actuales = ejemplosActuales();
  return tipo === 'granel' || tipo === 'formas'
    ? actuales.productos.filter((p) => p.simTipo === tipo).length
    : (actuales[tipo]?.length ?? 0);
}

/** Lo que la tienda tiene de verdad, para que un tutorial sepa si necesita ejemplos. */
export type ConteosReales = Record<TipoDeEjemplo, number> & {
  /** El primer producto suelto y el primero con formas de venta, o nada. */
  nombres: { granel: string; formas: string };
};

let reales: ConteosReales = {
  productos: 0,
  clientes: 0,
  proveedores: 0,
  ventas: 0,
  granel: 0,
  formas: 0,
  nombres: { granel: '', formas: '' },
};

export function anotarConteosReales(conteos: ConteosReales): void {
  reales = conteos;
}

export const hayDeTipo = (tipo: TipoDeEjemplo): boolean => reales[tipo] + cuantosEjemplos(tipo) > 0;
export const nombreRealDe = (tipo: 'granel' | 'formas'): string => reales.nombres[tipo];

const corriendo = crearValorVivo(() => false);

export const tutorialCorriendo = corriendo.ahora;
export const suscribirTutorialCorriendo = corriendo.suscribir;
export function fijarTutorialCorriendo(corre: boolean): void {
  if (corre !== tutorialCorriendo()) corriendo.poner(corre);
}
