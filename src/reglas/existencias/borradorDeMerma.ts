import { redondearCantidad } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { MotivoMerma } from './mermas.datos.ts';
import {
  type CalculoMerma,
  calcularCantidadMerma,
  type DineroMerma,
  dineroDeMerma,
  motivoMerma,
  type QuienPagaMerma,
  revisarMerma,
} from './mermas.ts';
import { type UnidadMerma, unidadesParaMerma, unidadPropia } from './unidadesDeMerma.ts';
import { costoDeCantidad } from './valor.ts';

/** Lo que se va escribiendo al registrar una merma. */
export interface BorradorDeMerma {
  /** Cómo se cuenta; null es la primera manera de la lista. */
  unidadId: string | null;
  /** Cuánto, en esa unidad; un peso va siempre en kilos o litros. */
  texto: string;
  /** Lo que pesa cada pieza; null es lo que suele pesar. */
  gramos: string | null;
  motivoId: string | null;
  /** Qué pasó, si el motivo es otro. */
  otro: string;
  quien: QuienPagaMerma;
  /** Cuánto pone quien lo paga; null es a precio de lista. */
  puesto: string | null;
}

export const mermaVacia = (): BorradorDeMerma => ({
  unidadId: null,
  texto: '',
  gramos: null,
  motivoId: null,
  otro: '',
  quien: 'tienda',
  puesto: null,
});

export interface LecturaDeMerma {
  lista: readonly UnidadMerma[];
  calculo: CalculoMerma;
  motivo: MotivoMerma | null;
  dinero: DineroMerma;
  problema: string | null;
}

interface DondeSePierde {
  prod: Producto;
  /** Lo que ningún ticket tiene apartado. */
  libre: Cantidad;
}

/** Todo lo que sale de lo escrito: cuánto se descuenta, cuánto se pierde y qué falta. */
export function leerMerma(
  c: BorradorDeMerma,
  { prod, libre, cajaAbierta }: DondeSePierde & { cajaAbierta: boolean },
): LecturaDeMerma {
  const lista = unidadesParaMerma(prod);
  const calculo = calcularCantidadMerma({ ...c, prod, libre, lista });
  const motivo = motivoMerma(c.motivoId);
  return {
    lista,
    calculo,
    motivo,
    dinero: dineroDeMerma({ ...c, prod, motivo, cantidad: calculo.cantidad }),
    problema: revisarMerma({ ...c, calculo, cajaAbierta }),
  };
}

export interface MermaRapida {
  cantidad: Cantidad;
  perdida: Pesos;
  despues: Cantidad;
  hecho: boolean;
  problema: string | null;
}

/** Un renglón de la merma de varios: solo en la unidad del producto. */
export function estadoDeMermaRapida({ prod, libre, texto }: DondeSePierde & { texto: string }): MermaRapida {
  const { cantidad, problema } = calcularCantidadMerma({
    prod,
    libre,
    texto,
    lista: [unidadPropia(prod)],
    unidadId: 'base',
  });
  const tocado = texto.trim() !== '';
  return {
    cantidad,
    perdida: costoDeCantidad(prod, cantidad),
    despues: redondearCantidad(prod.stock - cantidad),
    hecho: tocado && !problema,
    problema: tocado ? problema : null,
  };
}
