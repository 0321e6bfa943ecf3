import { leerNumero } from '../../base/dinero.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { productoDeFila, type RenglonImportado } from '../../reglas/productos/importacion.ts';
import { primeraCompra } from '../../reglas/productos/primeraCompra.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';
import type { Categorias } from './categorias.ts';

export const textoDeImportados = (cuantos: number): string =>
  contarCon(cuantos, 'producto importado', 'productos importados');

interface Dominios {
  bitacora: Bitacora;
  categorias: Categorias;
}

/** Productos que llegan juntos, de una hoja de cálculo ya revisada. */
export function crearImportacion(nucleo: Nucleo, { bitacora, categorias }: Dominios) {
  const { estaComputadora, cambiar, toast } = nucleo;

  /** Con miles, quien importa los manda por grupos y al final dice él cuántos fueron. */
  function importarProductos(
    filas: readonly RenglonImportado[],
    porDefecto: string | null = null,
    { avisar = true } = {},
  ): number {
    const nuevas = Array.isArray(filas) ? filas.filter((f) => f.estado === 'nuevo') : [];
    if (nuevas.length === 0) return 0;
    const categoriaDe = categorias.paraImportar(nuevas, porDefecto);
    const productos = nuevas.map((fila) => {
      const { pesaje: _, ...datos } = productoDeFila(fila, categoriaDe(fila), nucleo.config());
      const stock = datos.stock ?? 0;
      const costo = datos.costo ?? 0;
      return {
        ventaDiaria: 0,
        ...datos,
        id: estaComputadora.uid('p'),
        minimo: leerNumero(datos.minimo) ?? 0,
        ultimaCompra: primeraCompra(stock, costo, estaComputadora.ahora()),
      } as Producto;
    });
    const conExistencia = productos.filter((p) => p.stock > 0);
    bitacora.registrarMovimientos(
      conExistencia.map((p) => ({
        tipo: 'alta',
        productoId: p.id,
        nombre: p.nombre,
        cantidad: p.stock,
        unidad: p.unidad,
        monto: p.ultimaCompra?.total ?? 0,
        detalle: 'importado desde una hoja de cálculo',
      })),
    );
    // Después de sus renglones: de un lote que se parte, lo que trae cada uno no llega más tarde que él.
    cambiar('productos', (lista) => alFrente(lista, ...productos));
    const cuantos = productos.length;
    if (avisar) toast(textoDeImportados(cuantos));
    return cuantos;
  }

  return { acciones: { importarProductos } };
}
