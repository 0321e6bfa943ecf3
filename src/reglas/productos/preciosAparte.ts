import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { enumerar } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { avisoDeMargen } from './avisosDeMargen.ts';
import { esMedidaGranel, MEDIDAS_GRANEL, partesOfrecidas } from './preciosPorParte.ts';
import { unidadBaseProducto } from './unidades.ts';

const PRECIO_DE_PARTE = { medio: 'precioMedio', cuarto: 'precioCuarto' } as const;

const estorba = (cual: string, suyo: Pesos, otro: string): string =>
  `${cual} está en ${formatearPesos(suyo)} y tiene que ser más barato que ${otro}.`;

/**
 * El mayoreo, el medio o el cuarto que a ese precio dejarían de tener sentido, y por qué; null si ninguno. Un producto
 * así ya no se puede guardar en su ventana.
 */
export function precioQueEstorba(producto: Producto, precio: Pesos | null): string | null {
  // Sin cambiarlo no se estorban más de lo que ya.
  if (precio === null || precio === producto.precio) return null;
  const { mayoreo } = producto;
  const dicho =
    mayoreo && mayoreo.precio >= precio
      ? estorba('El mayoreo', mayoreo.precio, 'el precio normal')
      : parteQueEstorba(producto, { ...producto, precio });
  return dicho && `${dicho} Cámbialo primero.`;
}

/**
 * El medio o el cuarto que por lo que se cambió cuesta lo que el entero o más; null si ninguno. El que ya estaba así puede
 * quedarse, pero no subir.
 */
export function parteQueEstorba(era: Producto, queda: Producto): string | null {
  const medida = unidadBaseProducto(queda);
  if (!esMedidaGranel(medida)) return null;
  const parte = partesOfrecidas(queda).find((id) => {
    const suyo = PRECIO_DE_PARTE[id];
    const [antes, ahora] = [era[suyo] ?? 0, queda[suyo] ?? 0];
    return ahora >= queda.precio && (antes < era.precio || antes < ahora);
  });
  const { partes, singular } = MEDIDAS_GRANEL[medida];
  const { etiqueta = '' } = partes.find(({ id }) => id === parte) ?? {};
  return parte
    ? estorba(`El ${etiqueta.toLowerCase()}`, queda[PRECIO_DE_PARTE[parte]]!, `el ${singular} entero`)
    : null;
}

interface PreciosNuevos {
  precio: Pesos | null;
  /** Con él se dice también cuáles pierden, aunque el precio sea el mismo. */
  costo: Pesos | null;
}

/** El medio, el cuarto y el mayoreo no siguen al precio ni al costo: los que se quedan como estaban. */
export function preciosQueSeQuedan(producto: Producto, { precio, costo }: PreciosNuevos): string | null {
  const otroPrecio = precio !== null && precio !== producto.precio;
  const suyos = [
    ['medio', producto.precioMedio, 2],
    ['cuarto', producto.precioCuarto, 4],
    ['mayoreo', producto.mayoreo?.precio, 1],
  ] as const;
  const seQuedan = suyos.flatMap(([nombre, suyo, divisor]) => {
    if (!suyo) return [];
    const aviso = avisoDeMargen({
      precio: suyo,
      costo: costo && redondearPesos(costo / divisor),
      unidad: '',
    });
    const dicho = `${nombre} en ${formatearPesos(suyo)}`;
    if (aviso?.pierde) return `${dicho} (${aviso.corto.toLowerCase()})`;
    return otroPrecio ? dicho : [];
  });
  if (seQuedan.length === 0) return null;
  return `Su ${enumerar(seQuedan)} no ${seQuedan.length === 1 ? 'cambia' : 'cambian'}.`;
}
