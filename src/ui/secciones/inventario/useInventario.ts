import { useCallback, useRef, useState } from 'react';
import type { Cantidad, IdDe } from '../../../base/tipos/comunes.ts';
import type { Baja } from '../../../base/tipos/existencias.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import type { DesdeBaja } from '../../compartido/productos/useProductoNuevo.ts';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { type AccionDeInventario, HERRAMIENTAS_EN_MENU, type HerramientaEnMenu } from './acciones.datos.ts';

export type PestanaDeInventario = 'productos' | 'promociones';
export type VistaDeHerramientas = 'menu' | HerramientaEnMenu;
type TareaConVentana = Exclude<
  AccionDeInventario,
  HerramientaEnMenu | 'almacen' | 'promo' | 'intercambio' | 'herramientas'
>;

/** Abre cualquier tarea del inventario, si la persona puede hacerla. */
export type AbrirModal = (
  accion: AccionDeInventario,
  productoId?: IdDe<'producto'> | null,
  /** Lo que ya se había escrito de ese producto. */
  cantidad?: Cantidad,
) => void;

interface Abierto {
  tarea: TareaConVentana | null;
  herramienta: VistaDeHerramientas | null;
  /** Con el que empieza lo que se abre. */
  productoId: IdDe<'producto'> | null;
  enVenta: DesdeBaja | null;
  vistaDeBajas: 'elegir' | 'almacen';
  /** Lo que se buscó sin hallarlo: con eso empieza un producto nuevo. */
  buscado: string;
}

const NADA: Abierto = {
  tarea: null,
  herramienta: null,
  productoId: null,
  enVenta: null,
  vistaDeBajas: 'elegir',
  buscado: '',
};

const esDeMenu = (accion: AccionDeInventario): accion is HerramientaEnMenu =>
  HERRAMIENTAS_EN_MENU.some((id) => id === accion);

/** Qué está abierto sobre el inventario, y la única puerta para abrirlo. */
export function useInventario() {
  const { dejaPasar } = useTareas();
  const [abierto, setAbierto] = useState(NADA);
  const [ficha, setFicha] = useState<string | null>(null);
  const [pestana, setPestana] = useState<PestanaDeInventario>('productos');
  /** Lo que dice el buscador cuando no halla nada. */
  const sinHallar = useRef('');
  const cambiar = useCallback(
    (cambios: Partial<Abierto>) => setAbierto((antes) => ({ ...antes, ...cambios })),
    [],
  );

  const abrirModal: AbrirModal = useCallback(
    (accion, productoId = null, cantidad = 0) => {
      if (accion !== 'herramientas' && !dejaPasar(accion)) return;
      cambiar({ productoId, enVenta: null, vistaDeBajas: 'elegir', buscado: sinHallar.current });
      if (accion === 'intercambio') {
        const datos = productoId ? { productoId, cantidad } : {};
        pedirNavegacion({ modulo: 'abastecimiento', vista: 'proveedores', accion, ...datos });
      } else if (accion === 'promo') setPestana('promociones');
      else if (accion === 'herramientas') cambiar({ herramienta: 'menu' });
      else if (accion === 'almacen') cambiar({ herramienta: 'baja', vistaDeBajas: 'almacen' });
      else if (esDeMenu(accion)) cambiar({ herramienta: accion });
      else cambiar({ tarea: accion });
    },
    [dejaPasar, cambiar],
  );

  useAterrizar('inventario', ({ accion, buscado }) => {
    setAbierto(NADA);
    setFicha(null);
    setPestana('productos');
    if (accion) abrirModal(accion);
    if (buscado) cambiar({ buscado });
    return true;
  });

  return {
    ...abierto,
    ficha,
    pestana,
    sinHallar,
    abrirModal,
    abrirFicha: setFicha,
    setPestana,
    setHerramienta: (herramienta: VistaDeHerramientas | null) => cambiar({ herramienta }),
    cerrarTarea: () => cambiar({ tarea: null }),
    ponerEnVenta: (doc: Baja, hay: number) =>
      cambiar({ herramienta: null, tarea: 'nuevo', enVenta: { doc, hay }, buscado: '' }),
    /** Nada tapa la lista: el teclado y el lector son de ella. */
    despejado: !abierto.tarea && !abierto.herramienta && !ficha,
  };
}
