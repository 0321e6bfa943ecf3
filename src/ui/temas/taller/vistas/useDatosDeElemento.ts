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
import { porTurnos } from '../../../../state/porTurnos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { useAhora } from '../../../piezas/comunes/useAhora.ts';
import { crearCola } from '../../../piezas/grafica/colaDeDibujo.ts';
import { sigueIgual, vigilar } from '../../mesa/vistas/useCalculoDeTienda.ts';

type Pasos<T> = (cuentas: CuentasTaller, el: ElementoLienzo) => Iterator<unknown, T>;

interface Calculo<T> {
  pedido: string;
  cuentas: CuentasTaller;
  /** null mientras se calcula. */
  hecho: { datos: T } | null;
}

/**
 * Lo que sale de la tienda para un elemento, o null la primera vez que tarda. Lo corto se calcula al dibujar; lo
 * largo, por turnos, y mientras se sigue viendo lo de antes.
 */
export function useCalculoDeElemento<T>(el: ElementoLienzo, pasos: Pasos<T>): T | null {
  const cuentas = cuentasDe(useStore(), useAhora('hora'));
  const pedido = JSON.stringify(el, soloLoQueCuenta);
  const [, repintar] = useReducer((veces: number) => veces + 1, 0);
  const actual = useRef<Calculo<T>>(null);
  const aLaVista = useRef<T>(null);
  const trabajo = useRef<Iterator<unknown, T>>(null);

  if (actual.current?.pedido !== pedido || actual.current.cuentas !== cuentas) {
    trabajo.current = pasos(cuentas, el);
    actual.current = { pedido, cuentas, hecho: adelantar(trabajo.current) };
  }
  const calculo = actual.current;
  if (calculo.hecho) aLaVista.current = calculo.hecho.datos;

  useEffect(() => {
    const pendiente = trabajo.current;
    if (calculo.hecho || !pendiente) return;
    let vigente = true;
    void encolar(async () => {
      if (!vigente) return;
      const datos = await porTurnos(pendiente, () => vigente);
      if (!vigente || datos === null) return;
      calculo.hecho = { datos };
      repintar();
    });
    return () => {
      vigente = false;
    };
  }, [calculo]);
  return aLaVista.current;
}

/** Los números de una gráfica, una tabla o unas cifras, con los nombres que les puso la persona. */
export function useDatosDeElemento(el: ElementoLienzo): DatosDeElemento | null {
  const datos = useCalculoDeElemento(el, pasosSinNombres);
  return useMemo(() => datos && conNombresPropios(datos, el), [datos, el]);
}

const pasosSinNombres: Pasos<DatosDeElemento> = (cuentas, el) =>
  pasosDeElemento(cuentas, { ...el, nombres: {} });

const DE_ASPECTO: ReadonlySet<string> = new Set(['x', 'y', 'w', 'h', 'titulo', 'mostrarTitulo', 'nombres']);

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

const encolar = crearCola();

/** Lo que calculan entre todos los elementos mientras se dibujan. En una tienda chica alcanza para no esperar. */
const AL_DIBUJAR_MS = 8;
let usado = 0;

function adelantar<T>(trabajo: Iterator<unknown, T>): { datos: T } | null {
  if (usado === 0) {
    queueMicrotask(() => {
      usado = 0;
    });
  }
  const inicio = performance.now() - usado;
  let hecho: { datos: T } | null = null;
  while (!hecho && usado < AL_DIBUJAR_MS) {
    const paso = trabajo.next();
    if (paso.done) hecho = { datos: paso.value };
    usado = performance.now() - inicio;
  }
  return hecho;
}

/** Enseña costos o ganancias y quien está no puede verlos. El modo discreto no cuenta: la hoja va al papel. */
export const useTapado = (el: ElementoLienzo): boolean =>
  useStore((t) => !t.puede('verCifras')) && ensenaCostos(el);
