import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { SalidaBaja } from '../../base/tipos/existencias.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import type { DestinoBajaId, ModoBajaId } from './bajas.datos.ts';
import { revisarBaja, salidaDeBaja, textosDeBaja } from './revisarBaja.ts';
import { costoDeCantidad } from './valor.ts';

/** Lo que se decide al dar de baja, sea uno o varios. */
export interface BorradorDeBaja {
  destino: DestinoBajaId | null;
  motivoId: string | null;
  /** Qué pasó, si el motivo es otro. */
  otro: string;
  fecha: ClaveDia;
  responsable: string;
  /** null mientras nadie lo elija: vale el de los productos. */
  proveedorId: IdDe<'proveedor'> | null;
}

/** Con uno solo puede salir o seguir vendiéndose una parte. */
export interface BajaDeUno extends BorradorDeBaja {
  modoQueda: ModoBajaId;
  /** Cuánto se guarda mientras lo demás se vende. */
  guarda: string;
  /** Cuánto sale; null es todo lo que hay. */
  cantidad: string | null;
}

export const bajaVacia = (hoy: ClaveDia, responsable: string): BajaDeUno => ({
  destino: null,
  motivoId: null,
  otro: '',
  fecha: hoy,
  responsable,
  proveedorId: null,
  modoQueda: 'todo',
  guarda: '',
  cantidad: null,
});

interface DondeSeDaDeBaja {
  prod: Producto;
  /** Lo que ningún ticket tiene apartado. */
  libre: Cantidad;
  hoy: ClaveDia;
  proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
}

const loQueHay = ({ prod, libre }: DondeSeDaDeBaja) => {
  const hay = redondearCantidad(libre);
  return {
    base: unidadBaseProducto(prod),
    hay,
    apartado: Math.max(0, redondearCantidad(prod.stock - libre)),
    /** Lo que costó lo que hay. */
    valor: costoDeCantidad(prod, hay),
  };
};

export interface LecturaDeBaja {
  base: UnidadBase;
  hay: Cantidad;
  apartado: Cantidad;
  valor: Pesos;
  /** El elegido, si queda algo a lo que le pueda pasar. */
  destino: DestinoBajaId | null;
  cantidad: string;
  problema: string | null;
  salida: SalidaBaja | null;
  reserva: Cantidad | null;
  textos: readonly string[];
}

/** Todo lo que sale de lo escrito. En salida, el producto ya estaba de baja. */
export function leerBaja(escrito: BajaDeUno, donde: DondeSeDaDeBaja & { enSalida: boolean }): LecturaDeBaja {
  const { prod, proveedor, hoy, enSalida } = donde;
  const lugar = loQueHay(donde);
  const { base, hay, valor } = lugar;
  const destino = hay > 0 ? escrito.destino : null;
  const cantidad = escrito.cantidad ?? escribirCantidad(hay);
  const datos = { ...escrito, ...lugar, destino, cantidad, proveedorId: proveedor?.id, hoy };
  const problema = revisarBaja({ ...datos, enSalida });
  const sale = destino === 'desecho' || destino === 'devolucion';
  const plan = sale && !problema ? salidaDeBaja({ ...escrito, prod, proveedor, destino, cantidad }) : null;
  const enParte = destino === 'queda' && escrito.modoQueda === 'parte';
  const seQueda = !sale && !enSalida && (destino === 'queda' || hay <= 0) && !(enParte && problema);
  return {
    ...lugar,
    destino,
    cantidad,
    problema,
    salida: plan?.salida ?? null,
    reserva: enParte ? redondearCantidad(leerNumero(escrito.guarda)) : null,
    textos:
      plan?.textos ??
      (seQueda ? textosDeBaja({ hay, base, valor, guarda: enParte ? escrito.guarda : null }) : []),
  };
}

/** Lo primero que falta por decidir para todos los que se dan de baja juntos, o null. */
export function problemaDeBajaDeVarios(
  { destino, motivoId, otro, fecha, responsable }: BorradorDeBaja,
  { hoy, proveedor }: Pick<DondeSeDaDeBaja, 'hoy' | 'proveedor'>,
): string | null {
  if (!destino) return 'Di qué pasa con lo que queda.';
  if (destino === 'queda') return null;
  if (destino === 'devolucion' && !proveedor) return 'Elige a qué proveedor se los devuelves.';
  if (destino === 'desecho' && !motivoId) return 'Di por qué sale.';
  if (destino === 'desecho' && motivoId === 'otro' && !otro.trim()) return 'Escribe qué pasó.';
  if (!fecha || fecha > hoy) return 'Elige una fecha que no sea futura.';
  return responsable.trim() ? null : 'Di quién es el responsable.';
}

export interface PreviaDeBaja {
  base: UnidadBase;
  hay: Cantidad;
  salida: SalidaBaja | null;
  problema: string | null;
  hecho: boolean;
  valor: Pesos;
  perdida: Pesos;
}

/** Un producto de los que se dan de baja juntos: sale o se queda todo lo que hay. */
export function previaRenglonBaja(decidido: BorradorDeBaja, donde: DondeSeDaDeBaja): PreviaDeBaja {
  const lectura = { ...decidido, modoQueda: 'todo', guarda: '', cantidad: null } as const;
  const { base, hay, valor, problema, salida } = leerBaja(lectura, { ...donde, enSalida: false });
  return { base, hay, valor, problema, salida, hecho: !problema, perdida: salida?.perdida ?? 0 };
}
