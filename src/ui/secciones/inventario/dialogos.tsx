/*
 * Loads the inventory's windows on demand and keeps them in a cache shared by the whole module.
 * Idle preloading and the opening of a window both go through `cargar`, so whichever comes first
 * spares the other the work. Dialogo draws nothing until its window has been opened once and its
 * code has arrived.
 */
import { type ComponentProps, type ComponentType, useEffect, useReducer, useState } from 'react';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';
import { useEnCamino } from '../../componentes/teclado/useEnCamino.ts';

/** Lo que se puede abrir sobre el inventario. */
const VENTANAS = {
  Reabastecer: async () => (await import('../../compartido/surtido/Reabastecer.tsx')).Reabastecer,
  ProductoNuevo: async () => (await import('../../compartido/productos/ProductoNuevo.tsx')).ProductoNuevo,
  FichaDeProducto: async () =>
    (await import('../../compartido/productos/FichaDeProducto.tsx')).FichaDeProducto,
  DeclararMerma: async () => (await import('./movimientos/DeclararMerma.tsx')).DeclararMerma,
  PesarOContar: async () => (await import('./movimientos/PesarOContar.tsx')).PesarOContar,
  DialogoEditarProductos: async () =>
    (await import('./productos/DialogoEditarProductos.tsx')).DialogoEditarProductos,
  ImportarProductos: async () => (await import('./productos/ImportarProductos.tsx')).ImportarProductos,
  VentanaDeBajas: async () => (await import('./bajas/VentanaDeBajas.tsx')).VentanaDeBajas,
  RenombrarCategorias: async () => (await import('./historial/RenombrarCategorias.tsx')).RenombrarCategorias,
  HistorialDeCambios: async () => (await import('./historial/HistorialDeCambios.tsx')).HistorialDeCambios,
  Promociones: async () => (await import('./promociones/Promociones.tsx')).Promociones,
};
type Nombre = keyof typeof VENTANAS;
type Ventana<N extends Nombre> = Awaited<ReturnType<(typeof VENTANAS)[N]>>;

const cargadas = new Map<Nombre, ComponentType>();

async function cargar(nombre: Nombre): Promise<void> {
  // Calls that overlap can both import, but the module is the same, so the second one stores the
  // same component again.
  if (!cargadas.has(nombre)) cargadas.set(nombre, (await VENTANAS[nombre]()) as ComponentType);
}

/** Cuando nadie usa la página, para que cada ventana se abra al momento. */
export const usePrecargarDialogos = () =>
  useEffect(() => {
    const nombres = Object.keys(VENTANAS) as Nombre[];
    let cancelar = () => {};
    // Takes one name at a time and schedules the next only when the previous window has loaded, so
    // the downloads do not pile up.
    const seguir = () => {
      const nombre = nombres.shift();
      if (nombre) cancelar = enTiempoLibre(() => void cargar(nombre).then(seguir));
    };
    seguir();
    return () => {
      // Cancelling does not cover a load already under way, which still calls `seguir` when it
      // ends; with the list empty that call schedules nothing.
      nombres.length = 0;
      cancelar();
    };
  }, []);

type Propiedades<N extends Nombre> = { de: N } & ComponentProps<Ventana<N>>;

/** Una ventana del inventario: se carga cuando hace falta y se queda montada, para que se vea cómo se va. */
export function Dialogo<N extends Nombre>({ de, ...datos }: Propiedades<N>) {
  // A window without an `open` property counts as open for as long as it is mounted.
  const abierta = !('open' in datos) || datos.open === true;
  const [seAbrio, setSeAbrio] = useState(abierta);
  // The cache is a plain Map that React does not watch, so this counter forces the render that
  // finds the window just loaded.
  const [, yaCargo] = useReducer((veces: number) => veces + 1, 0);
  // Goes from false to true and never back, which keeps the window mounted after closing; the
  // second condition stops it from setting state on every render.
  if (abierta && !seAbrio) setSeAbrio(true);
  const Ventana = cargadas.get(de);
  const falta = seAbrio && !Ventana;
  useEnCamino(falta, 'ventana');
  useEffect(() => {
    if (falta) void cargar(de).then(yaCargo);
  }, [falta, de]);
  return seAbrio && Ventana ? <Ventana {...datos} /> : null;
}
