import {
  createContext,
  type ReactNode,
  startTransition,
  useContext,
  useEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { esRegistro, mismosCampos } from '../../base/registro.ts';
import { enTiempoLibre } from '../enTiempoLibre.ts';
import type { Tienda, ValorTienda } from '../tienda/tienda.ts';

const ContextoTienda = createContext<Tienda | null>(null);

export const ProveedorDeTienda = ({ tienda, children }: { tienda: Tienda; children: ReactNode }) => (
  <ContextoTienda value={tienda}>{children}</ContextoTienda>
);

const sinCambios = () => () => {};

/**
 * La tienda publicada. Con un selector, quien la usa se repinta solo cuando cambia lo que eligió; puede
 * elegir varias claves a la vez: `useStore((t) => ({ config: t.config, toast: t.toast }))`.
 */
export function useStore(): ValorTienda;
export function useStore<T>(elegir: (tienda: ValorTienda) => T): T;
export function useStore<T>(elegir?: (tienda: ValorTienda) => T): T | ValorTienda | null {
  const tienda = useContext(ContextoTienda);
  const previo = useRef<T | null>(null);
  return useSyncExternalStore(tienda?.suscribir ?? sinCambios, () => {
    if (!tienda) return null;
    if (!elegir) return tienda.valor();
    const elegido = elegir(tienda.valor());
    if (!mismoContenido(previo.current, elegido)) previo.current = elegido;
    return previo.current;
  });
}

/**
 * La tienda como esté al preguntar, para una tarea que tarda: lo que se pintó al empezarla ya puede ser viejo. Quien la
 * usa no se repinta con la tienda.
 */
export function useTiendaAhora(): () => ValorTienda {
  const tienda = useContext(ContextoTienda);
  if (!tienda) throw new Error('No hay una tienda alrededor.');
  return tienda.valor;
}

/**
 * La tienda para lo que nadie está esperando: cuando cambia algo que `importa`, se dibuja después y de poco en poco, sin
 * detener a quien cobra.
 */
export function useTiendaDespues(importa: (tienda: ValorTienda) => boolean): ValorTienda {
  const tienda = useContext(ContextoTienda);
  if (!tienda) throw new Error('No hay una tienda alrededor.');
  const [valor, setValor] = useState(tienda.valor);
  const siImporta = useRef(importa);
  siImporta.current = importa;
  useEffect(() => {
    const revisar = () => {
      if (siImporta.current(tienda.valor())) startTransition(() => setValor(tienda.valor));
    };
    revisar();
    return tienda.suscribir(revisar);
  }, [tienda]);
  return valor;
}

/**
 * Como `useStore`, para un número que cuesta calcular y nadie espera: se saca cuando la página descansa, no a
 * medio cobro.
 */
export function useStoreSinPrisa(elegir: (tienda: ValorTienda) => number): number {
  const tienda = useContext(ContextoTienda);
  const comoElegir = useRef(elegir);
  comoElegir.current = elegir;
  const [valor, setValor] = useState(0);
  useEffect(() => {
    if (!tienda) return;
    let cancelar: (() => void) | null = null;
    const pedir = () => {
      cancelar ??= enTiempoLibre(() => {
        cancelar = null;
        setValor(comoElegir.current(tienda.valor()));
      });
    };
    pedir();
    const dejar = tienda.suscribir(pedir);
    return () => {
      dejar();
      cancelar?.();
    };
  }, [tienda]);
  return valor;
}

/** Un registro hecho en el momento cuenta como el mismo si cada una de sus claves lo es. */
const mismoContenido = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) || (esRegistro(a) && esRegistro(b) && mismosCampos(a, b));
