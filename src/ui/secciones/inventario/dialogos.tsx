import { type ComponentType, Suspense, useState } from 'react';
import type { Baja } from '../../../base/tipos/existencias.ts';
import { parteQueSeCarga } from '../../piezas/comunes/parteQueSeCarga.ts';

/** Un producto dado de baja que se vuelve a vender, con lo que todavía hay. */
export interface PuestaEnVenta {
  doc: Baja;
  hay: number;
}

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
  ProductoNuevo: Ventana & {
    nombreInicial?: string;
    desdeBaja?: PuestaEnVenta | null;
    onCreado?: (producto: never) => void;
  };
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

const CARGADOS = new Map<string, ReturnType<typeof parteQueSeCarga<object>>>();

function cargar(nombre: string) {
  if (!CARGADOS.has(nombre)) CARGADOS.set(nombre, parteQueSeCarga<object>(ARCHIVOS, nombre));
  return CARGADOS.get(nombre);
}

type Propiedades<N extends keyof DialogosDeInventario> = { de: N } & DialogosDeInventario[N];

/** Una ventana del inventario. No se carga hasta la primera vez que se abre. */
export function Dialogo<N extends keyof DialogosDeInventario>({ de, ...datos }: Propiedades<N>) {
  const abierta = !('open' in datos) || datos.open === true;
  const [seAbrio, setSeAbrio] = useState(false);
  if (abierta && !seAbrio) setSeAbrio(true);
  const Ventana = cargar(de);
  if (!Ventana || !(abierta || seAbrio)) return null;
  return (
    <Suspense fallback={null}>
      <Ventana {...datos} />
    </Suspense>
  );
}
