import { type ComponentType, useEffect, useReducer, useState } from 'react';
import type { Baja } from '../../../base/tipos/existencias.ts';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';
import type { PropiedadesDeProductoNuevo } from '../../temas/productos/useProductoNuevo.ts';

interface Ventana {
  open: boolean;
  onClose: () => void;
}

/**
 * Lo que se puede abrir sobre el inventario y lo que recibe. Cada una se llama como su archivo, que basta con poner en
 * su carpeta.
 */
export interface DialogosDeInventario {
  // src/ui/temas/surtido
  Reabastecer: Ventana & { productoInicial?: string | null; proveedorInicial?: string | null };
  // src/ui/temas/productos
  ProductoNuevo: PropiedadesDeProductoNuevo;
  FichaDeProducto: { productoId: string | null; onClose: () => void };
  // movimientos
  DeclararMerma: Ventana & { onIr: (accion: 'intercambio' | 'conteo', productoId: string) => void };
  PesarOContar: Ventana & { productoInicial: string | null };
  // productos
  DialogoEditarProductos: Ventana & { productoInicial: string | null };
  ImportarProductos: Ventana;
  // bajas
  VentanaDeBajas: Ventana & {
    productoId: string | null;
    vistaInicial: 'elegir' | 'almacen';
    onPonerEnVenta: (baja: Baja, hay: number) => void;
  };
  // historial
  RenombrarCategorias: { onClose: () => void };
  HistorialDeCambios: { onClose: () => void };
  // promociones: la pestaña
  Promociones: { open?: boolean };
}

const ARCHIVOS = import.meta.glob<Record<string, ComponentType<never>>>([
  './{movimientos,productos,bajas,historial,promociones}/{DeclararMerma,PesarOContar,DialogoEditarProductos}.tsx',
  './{movimientos,productos,bajas,historial,promociones}/{ImportarProductos,VentanaDeBajas,RenombrarCategorias}.tsx',
  './{movimientos,productos,bajas,historial,promociones}/{HistorialDeCambios,Promociones}.tsx',
  '../../temas/{surtido,productos}/{Reabastecer,ProductoNuevo,FichaDeProducto}.tsx',
]);

const cargadas = new Map<string, ComponentType>();

/** La que todavía no existe no se carga, y su botón no abre nada. */
async function cargar(nombre: string): Promise<void> {
  const archivo = Object.keys(ARCHIVOS).find((ruta) => ruta.endsWith(`/${nombre}.tsx`));
  if (!archivo || cargadas.has(nombre)) return;
  const modulo = await ARCHIVOS[archivo]!();
  cargadas.set(nombre, modulo[nombre] as ComponentType);
}

/** Cuando nadie usa la página, para que cada ventana se abra al momento. */
export const usePrecargarDialogos = () =>
  useEffect(() => {
    const nombres = Object.keys(ARCHIVOS).map((ruta) => ruta.split('/').at(-1)!.replace('.tsx', ''));
    let cancelar = () => {};
    const seguir = () => {
      const nombre = nombres.pop();
      if (nombre) cancelar = enTiempoLibre(() => void cargar(nombre).then(seguir));
    };
    seguir();
    return () => {
      nombres.length = 0;
      cancelar();
    };
  }, []);

type Propiedades<N extends keyof DialogosDeInventario> = { de: N } & DialogosDeInventario[N];

/** Una ventana del inventario: se carga cuando hace falta y se queda montada, para que se vea cómo se va. */
export function Dialogo<N extends keyof DialogosDeInventario>({ de, ...datos }: Propiedades<N>) {
  const abierta = !('open' in datos) || datos.open === true;
  const [seAbrio, setSeAbrio] = useState(abierta);
  const [, yaCargo] = useReducer((veces: number) => veces + 1, 0);
  if (abierta && !seAbrio) setSeAbrio(true);
  const Ventana = cargadas.get(de);
  const falta = seAbrio && !Ventana;
  useEffect(() => {
    if (falta) void cargar(de).then(yaCargo);
  }, [falta, de]);
  return seAbrio && Ventana ? <Ventana {...datos} /> : null;
}
