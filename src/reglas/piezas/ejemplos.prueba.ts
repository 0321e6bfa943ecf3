import type { Gasto } from '../../base/tipos/caja.ts';
import type { CifraPrevia } from '../../base/tipos/catalogo.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Merma } from '../../base/tipos/existencias.ts';
import type { Resumenes, Venta } from '../../base/tipos/ventas.ts';
import { cifrasPreviasPorDia, contextoCifrasPrevias, totalesDelPeriodo } from '../caja/cifrasPrevias.ts';
import { linea, producto, venta } from '../clientes/ejemplos.prueba.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { aplicarEfecto, construirResumenes } from '../ventas/resumen.ts';
import { calcularPieza } from './calcularPieza.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import type { Pieza, PiezaDe, TipoPieza } from './tipos.ts';

/** Un marzo corto que se puede sumar a mano. */

export const AHORA = new Date(2026, 2, 31, 20);
export const marzo = (dia: number, hora = 12, minuto = 0): Date => new Date(2026, 2, dia, hora, minuto);

export const COCA = producto({ precio: 10, costo: 6, stock: 8 });
export const ARROZ = producto({
  id: 'arroz',
  nombre: 'Arroz',
  categoria: 'abarrotes',
  unidad: 'kg',
  precio: 30,
  costo: 20,
  stock: -2,
});
/** No se ha vendido nunca: 5 × $8 parados. */
export const JABON = producto({
  id: 'jabon',
  nombre: 'Jabón',
  categoria: null,
  precio: 12,
  costo: 8,
  stock: 5,
});

export const ACEITE = producto({
  id: 'aceite',
  nombre: 'Aceite',
  categoria: 'abarrotes',
  unidad: 'kg',
  inventario: { unidadBase: 'litro', factorConversion: 1 },
  precio: 40,
  costo: 0,
  stock: 3,
});

const cocas = (cantidad: number) => linea({ cantidad, total: 10 * cantidad, costo: 6 * cantidad });
const arroz = (kilos: number) =>
  linea({
    productoId: 'arroz',
    nombre: 'Arroz',
    categoria: 'abarrotes',
    unidad: 'kg',
    cantidad: kilos,
    total: 30 * kilos,
    costo: 20 * kilos,
  });

export function vender(
  id: string,
  hora: Date,
  lineas: Venta['lineas'],
  metodo: Venta['pagos'][number]['metodo'] = 'efectivo',
): Venta {
  const total = lineas.reduce((suma, l) => suma + l.total, 0);
  const costo = lineas.reduce((suma, l) => suma + l.costo, 0);
  const fiado = metodo === 'fiado' ? total : 0;
  const pagos = [{ metodo, monto: total }];
  return venta({
    id,
    hora,
    lineas,
    total,
    costo,
    ganancia: total - costo,
    pagos,
    fiado,
    fiadoOriginal: fiado,
    cobrado: total - fiado,
  });
}

/** $135 en cuatro tickets, del más nuevo al más viejo. */
export const VENTAS: Venta[] = [
  vender('v4', marzo(31, 13, 5), [cocas(1)]),
  vender('v3', marzo(31, 9, 30), [cocas(2), arroz(1)], 'fiado'),
  vender('v2', marzo(10, 18, 40), [arroz(1.5)], 'tarjeta'),
  vender('v1', marzo(2, 9, 15), [cocas(3)]),
];

/** Regresaron una coca: $10 menos de venta y $4 menos de ganancia. */
export const DEVOLUCION = {
  id: 'd',
  hora: marzo(31, 14),
  ventaExtra: -10,
  gananciaExtra: -4,
  costoExtra: -6,
  efecto: [
    {
      productoId: 'coca',
      nombre: 'Coca 600',
      categoria: 'bebidas',
      unidad: 'pieza',
      cantidad: -1,
      ingreso: -10,
      ganancia: -4,
    },
  ],
} as unknown as Devolucion;

export const gasto = (datos: Partial<Gasto> = {}): Gasto => ({
  id: 'g',
  categoria: 'Luz',
  descripcion: '',
  monto: 15,
  tipo: 'unico',
  frecuencia: null,
  metodoPago: 'efectivo',
  fechaRegistro: marzo(12),
  fechaInicio: null,
  activo: true,
  pausas: [],
  movCajaId: null,
  ...datos,
});

export const merma = (datos: Partial<Merma> = {}): Merma => ({
  id: 'm',
  hora: marzo(10),
  producto: 'Coca 600',
  productoId: 'coca',
  cantidad: 1,
  unidad: 'pieza',
  motivo: 'Se rompió',
  perdida: 6,
  empleado: 'Ana',
  ...datos,
});

/** $25 de gastos: la luz, y $2 de basura cada uno de los cinco domingos. */
const GASTOS = [
  gasto(),
  gasto({
    id: 'basura',
    descripcion: 'Camión de la basura',
    monto: 2,
    tipo: 'recurrente',
    frecuencia: 'semanal',
    fechaInicio: marzo(1),
  }),
];

interface Tienda extends DatosDePiezas {
  resumenes: Resumenes;
}

export function tienda({
  ventas = VENTAS,
  cifrasPrevias = [],
  ...datos
}: Partial<DatosDePiezas> & { ventas?: Venta[]; cifrasPrevias?: CifraPrevia[] } = {}): Tienda {
  const devoluciones = datos.devoluciones ?? [DEVOLUCION];
  const resumenes = construirResumenes(ventas);
  for (const devolucion of devoluciones) {
    const clave = `2026-03-${String(devolucion.hora.getDate()).padStart(2, '0')}`;
    resumenes[clave] = aplicarEfecto(resumenes[clave], clave, devolucion);
  }
  const contexto = {
    ...contextoCifrasPrevias({ resumenes, cortes: [], ventas }),
    previas: cifrasPreviasPorDia(cifrasPrevias),
    ahora: AHORA,
  };
  return {
    productos: [COCA, ARROZ, JABON, ACEITE],
    bajas: [],
    clientes: [],
    proveedores: [],
    recepciones: [],
    mermas: [merma(), merma({ id: 'devuelta', deDevolucion: true })],
    devoluciones,
    solicitudes: [],
    gastos: GASTOS,
    ingresos: [gasto({ id: 'i', categoria: 'Renta de un cuarto', monto: 8 })],
    movsDelTurno: [],
    caja: { abierta: false, fondo: 0, empleado: null, desde: null },
    config: CONFIG_INICIAL,
    reorden: [],
    nombreCategoria: (id) => ({ bebidas: 'Bebidas' })[id ?? ''] ?? id ?? '',
    agregadoRango: (desde, hasta) => totalesDelPeriodo(contexto, desde, hasta),
    ventasEnRango: (desde, hasta) => ventas.filter((v) => v.hora >= desde && v.hora <= hasta),
    ...datos,
    resumenes,
  };
}

/** La pieza ya calculada; la prueba falla si no se pudo. */
export function calcular<T extends TipoPieza>(
  pieza: Pieza & { tipo: T },
  datos: DatosDePiezas = tienda(),
): PiezaDe<T> {
  const calculada = calcularPieza(pieza, datos, AHORA);
  if (calculada.error !== undefined) throw new Error(calculada.error);
  return calculada as PiezaDe<T>;
}
