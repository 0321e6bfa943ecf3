import { contarReales } from '../nucleo/conteosReales.ts';
import type { EstaComputadora } from '../nucleo/estaComputadora.ts';
import type { Fuente } from '../nucleo/fuente.ts';
import { crearNucleo } from '../nucleo/nucleo.ts';
import { anotarConteosReales } from '../tutorial/ejemplos.ts';
import { crearDominios, type Dominios } from './dominios.ts';
import { armarClaves, type Dominio, type Publicado } from './valor.ts';

type Union<T> = (T extends unknown ? (t: T) => void : never) extends (t: infer I) => void ? I : never;

/** Todo lo que las pantallas leen y pueden hacer. */
export type ValorTienda = Union<{ [D in keyof Dominios]: Publicado<Dominios[D]> }[keyof Dominios]>;

export type Tienda = ReturnType<typeof crearTienda>;

export function crearTienda(fuente: Fuente, estaComputadora: EstaComputadora) {
  const nucleo = crearNucleo(fuente, estaComputadora);
  const dominios = crearDominios(nucleo);
  const claves = armarClaves(nucleo, Object.values(dominios), dominios.tickets.valores.carrito);
  const publicar = () => Object.defineProperties({}, claves) as ValorTienda;
  let valor = publicar();
  nucleo.suscribir(() => {
    valor = publicar();
  });

  return {
    /** El valor publicado; es otro cada vez que algo cambió. */
    valor: () => valor,
    suscribir: nucleo.suscribir,
    /** Pone en marcha lo que la tienda hace sola: seguir a la nube, respaldos, sesiones. */
    empezar(): () => void {
      anotarConteosReales(contarReales(nucleo, dominios.tickets.fueraDeVenta));
      const dejar = [nucleo, ...Object.values<Dominio>(dominios)].map(({ empezar }) => empezar?.());
      return () => {
        for (const parar of dejar) parar?.();
      };
    },
  };
}
