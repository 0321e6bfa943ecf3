import { redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { TipoMovimiento } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { Conteo, Merma } from '../../base/tipos/existencias.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import { unidadBaseProducto } from '../../reglas/productos/unidades.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';

export type Existencias = ReturnType<typeof crearExistencias>;

const MAX_CONTEOS = 1000;

export interface ConteoPorAplicar {
  p: Producto;
  dif: Cantidad;
  real: Cantidad;
  referencia: Cantidad;
  motivo: string;
  perdida: Pesos;
  origen?: 'inventario' | 'venta' | 'asistente';
  doc?: Conteo;
}

/** Las maneras de mover lo que hay en el estante. Las demás acciones pasan por aquí. */
export function crearExistencias(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { medio, cambiar } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  const sumarExistencia = (id: string, cuanto: Cantidad) =>
    nucleo.cambiarProducto(id, (p) => ({ ...p, stock: redondearCantidad(p.stock + cuanto) }));

  const ponerMerma = (merma: Omit<Merma, 'id' | 'empleado'> & Partial<Merma>) =>
    cambiar('mermas', (lista) => alFrente(lista, { id: medio.uid('m'), ...nucleo.firma(), ...merma }));

  /** Dinero perdido sin que salga nada del estante. */
  function registrarPerdida(datos: {
    productoId?: string | null;
    producto: string;
    unidad?: string;
    cantidad?: Cantidad;
    motivo: string;
    perdida: Pesos;
    deuda?: boolean;
  }): void {
    const perdida = redondearPesos(datos.perdida);
    if (perdida <= 0) return;
    const { productoId = null, producto: nombre, unidad = 'pieza', cantidad = 0, motivo, deuda } = datos;
    ponerMerma({
      hora: medio.ahora(),
      producto: nombre,
      productoId,
      cantidad,
      unidad,
      motivo,
      perdida,
      sinExistencia: true,
      ...(deuda && { deuda }),
    });
    registrarMovimiento({ tipo: 'merma', productoId, nombre, monto: -perdida, detalle: motivo });
  }

  function moverExistencia(p: Producto, cantidad: Cantidad, tipo: TipoMovimiento, detalle: string): void {
    sumarExistencia(p.id, cantidad);
    const { id: productoId, nombre, unidad } = p;
    registrarMovimiento({ tipo, productoId, nombre, cantidad, unidad, monto: 0, detalle });
  }

  function aplicarConteo(conteo: ConteoPorAplicar): void {
    const { p, dif, real, referencia, motivo, perdida, origen = 'inventario' } = conteo;
    const fecha = medio.ahora();
    const antes = redondearCantidad(p.stock);
    const despues = redondearCantidad(antes + dif);
    nucleo.cambiarProducto(p.id, (actual) => ({
      ...actual,
      stock: redondearCantidad(actual.stock + dif),
      ultimoConteo: { fecha, antes, despues },
    }));
    const doc: Conteo = conteo.doc ?? {
      id: medio.uid('ct'),
      productoId: p.id,
      nombre: p.nombre,
      base: unidadBaseProducto(p),
      sistema: referencia,
      real,
      dif,
      final: despues,
      motivo,
      perdida,
      quien: nucleo.firma().empleado,
      fecha: fecha.getTime(),
    };
    cambiar('conteos', (lista) => [doc, ...lista].slice(0, MAX_CONTEOS));
    if (dif === 0) return;

    const { id: productoId, nombre, unidad } = p;
    if (perdida > 0) {
      const falta = { cantidad: -dif, unidad, motivo, perdida, ajuste: true };
      ponerMerma({ hora: fecha, producto: nombre, productoId, ...falta });
    }
    const desde = { inventario: '', venta: ' (desde la caja)', asistente: ' (desde el asistente)' }[origen];
    const costo = costoDeCantidad(p, Math.abs(dif));
    registrarMovimiento({
      tipo: 'ajuste',
      productoId,
      nombre,
      cantidad: dif,
      unidad,
      monto: dif < 0 ? -costo : costo,
      detalle: `${motivo}: había ${escribirCantidad(antes)}, hay ${escribirCantidad(despues)}${desde}`,
    });
  }

  return { sumarExistencia, ponerMerma, registrarPerdida, moverExistencia, aplicarConteo };
}
