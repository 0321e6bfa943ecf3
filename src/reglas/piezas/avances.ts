import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import { bajoObjetivo, margenDeProducto } from '../configuracion/margenes.ts';
import { unidadCorta } from '../productos/unidades.ts';
import { cantidadPorTraer } from '../proveedores/reorden.ts';
import { type DatosDePiezas, productosALaVenta } from './datosDePiezas.ts';
import { leerLimite } from './leerPieza.ts';
import type { DatosProgreso, FuenteDeProgreso, ItemDeProgreso, Pieza } from './tipos.ts';

type Avance = Omit<DatosProgreso, 'ocultos'>;

const menosPrimero = (a: ItemDeProgreso, b: ItemDeProgreso) => a.parte - b.parte;

export const AVANCES_PIEZA: Readonly<
  Record<FuenteDeProgreso, (datos: DatosDePiezas) => Avance | { error: string }>
> = {
  credito: ({ clientes }) => ({
    titulo: 'Cuánto han usado de su crédito',
    sensible: false,
    items: clientes
      .filter((c) => c.deuda > 0 && c.limite > 0)
      .map(
        ({ nombre, deuda, limite }): ItemDeProgreso => ({
          nombre,
          valor: deuda,
          tope: limite,
          formato: 'dinero',
          parte: deuda / limite,
          tono: deuda > limite ? 'mal' : 'pendiente',
        }),
      )
      .sort((a, b) => b.parte - a.parte),
  }),

  resurtido: ({ reorden }) => ({
    titulo: 'Cuánto queda en el estante',
    sensible: false,
    items: reorden
      .map((renglon): ItemDeProgreso => {
        const { nombre, stock } = renglon;
        const tope = redondearCantidad(stock + cantidadPorTraer(renglon));
        return {
          nombre,
          valor: stock,
          tope,
          formato: 'cantidad',
          unidad: unidadCorta(renglon),
          parte: tope > 0 ? stock / tope : 0,
          tono: stock <= 0 ? 'mal' : 'pendiente',
        };
      })
      .sort(menosPrimero),
  }),

  margen(datos) {
    const objetivo = datos.config.precios.margenObjetivo;
    if (!(objetivo > 0)) return { error: 'No tienes un margen objetivo en Configuración.' };
    return {
      titulo: `Margen contra tu objetivo del ${escribirCantidad(objetivo)}%`,
      sensible: true,
      items: productosALaVenta(datos)
        .filter((p) => p.precio > 0)
        .map((producto): ItemDeProgreso => {
          const margen = margenDeProducto(producto);
          return {
            nombre: producto.nombre,
            valor: margen,
            tope: objetivo,
            formato: 'porcentaje',
            parte: margen / objetivo,
            tono: bajoObjetivo(producto, objetivo) ? 'pendiente' : 'bien',
          };
        })
        .sort(menosPrimero),
    };
  },
};

export function calcularProgreso(pieza: Pieza, datos: DatosDePiezas): DatosProgreso | { error: string } {
  const fuente = pieza.fuente as FuenteDeProgreso;
  if (!Object.hasOwn(AVANCES_PIEZA, fuente)) return { error: 'Ese avance no existe en el sistema.' };
  const avance = AVANCES_PIEZA[fuente](datos);
  if ('error' in avance) return avance;
  const limite = leerLimite(pieza.limite, 8);
  return {
    ...avance,
    items: avance.items.slice(0, limite),
    ocultos: Math.max(0, avance.items.length - limite),
  };
}
