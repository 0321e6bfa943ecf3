import { useEffect, useMemo, useReducer, useRef } from 'react';
import { esFormaCircular } from '../../../../reglas/taller/crear.ts';
import { abrirCuentas, type CuentasTaller } from '../../../../reglas/taller/cuentas.ts';
import {
  conNombresPropios,
  type DatosDeElemento,
  pasosDeElemento,
} from '../../../../reglas/taller/series.ts';
import { ensenaCostos } from '../../../../reglas/taller/tapado.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { sigueIgual, vigilar } from '../../mesa/vistas/useCalculoDeTienda.ts';
import { type Trabajo, useConDescansos } from '../../mesa/vistas/useConDescansos.ts';

type Pasos<T> = (cuentas: CuentasTaller, el: ElementoLienzo) => Trabajo<T>;

interface Calculo<T> {
  pedido: string;
  cuentas: CuentasTaller;
  trabajo: Trabajo<T>;
  terminado: boolean;
}

/**
 * Lo que sale de la tienda para un elemento, o null mientras se calcula. Lo corto se calcula al dibujar; lo largo, con
 * descansos. Si cambió la tienda se sigue viendo lo de antes; si cambió lo que pide, no: diría otra cosa.
 */
export function useCalculoDeElemento<T>(el: ElementoLienzo, pasos: Pasos<T>): T | null {
  const cuentas = cuentasDe(useStore(), useAhora('hora'));
  const pedido = JSON.stringify(el, soloLoQueCuenta);
  const actual = useRef<Calculo<T>>(null);
  const aLaVista = useRef<{ pedido: string; datos: T }>(null);
  const [, repintar] = useReducer((veces: number) => veces + 1, 0);
  // Si la tienda cambia a medio cálculo, primero se termina: con ventas a cada rato no acabaría nunca.
  const previo = actual.current;
  if (previo?.pedido !== pedido || (previo.cuentas !== cuentas && previo.terminado))
    actual.current = { pedido, cuentas, trabajo: pasos(cuentas, el), terminado: false };
  const calculo = actual.current!;
  const hecho = useConDescansos(calculo.trabajo);
  if (hecho) {
    aLaVista.current = { pedido, datos: hecho.datos };
    calculo.terminado = true;
  }
  const atrasado = hecho !== null && calculo.cuentas !== cuentas;
  useEffect(() => {
    if (atrasado) repintar();
  }, [atrasado]);
  return aLaVista.current?.pedido === pedido ? aLaVista.current.datos : null;
}

/** Los números de una gráfica, una tabla o unas cifras, con los nombres que les puso la persona. */
export function useDatosDeElemento(el: ElementoLienzo): DatosDeElemento | null {
  const datos = useCalculoDeElemento(el, pasosSinNombres);
  return useMemo(() => datos && conNombresPropios(datos, el), [datos, el]);
}

const pasosSinNombres: Pasos<DatosDeElemento> = (cuentas, el) =>
  pasosDeElemento(cuentas, { ...el, nombres: {} });

const DE_ASPECTO: ReadonlySet<string> = new Set([
  'x',
  'y',
  'w',
  'h',
  'altoDado',
  'titulo',
  'mostrarTitulo',
  'nombres',
]);

/** Cambiar cómo se ve no vuelve a sacar los números. De la forma solo importa si enseña un total. */
function soloLoQueCuenta(clave: string, valor: unknown): unknown {
  if (DE_ASPECTO.has(clave)) return undefined;
  return clave === 'forma' ? esFormaCircular(valor as ElementoLienzo['forma']) : valor;
}

interface CuentasAbiertas {
  cuentas: CuentasTaller;
  leido: ReadonlyMap<PropertyKey, unknown>;
}

let abiertas: CuentasAbiertas | null = null;

const HORA_MS = 3_600_000;
const mismaHora = (una: Date, otra: Date): boolean =>
  Math.floor(una.getTime() / HORA_MS) === Math.floor(otra.getTime() / HORA_MS);

/** Las mismas para todos los elementos, hasta que cambie algo de lo que leyeron de la tienda. */
function cuentasDe(tienda: ValorTienda, ahora: Date): CuentasTaller {
  if (!abiertas || !mismaHora(abiertas.cuentas.ahora, ahora) || !sigueIgual(abiertas.leido, tienda)) {
    const { vigilada, leido } = vigilar(tienda);
    abiertas = { leido, cuentas: abrirCuentas(vigilada, ahora) };
  }
  return abiertas.cuentas;
}

/** Enseña costos o ganancias y quien está no puede verlos. El modo discreto no cuenta: la hoja va al papel. */
export const useTapado = (el: ElementoLienzo): boolean =>
  useStore((t) => !t.puede('verCifras')) && ensenaCostos(el);
