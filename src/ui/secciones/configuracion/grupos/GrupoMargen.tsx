/*
 * Draws the target margin field and shows in its help what that target would say about the
 * products on sale. The draft is turned into a number, with the saved target as fallback, and
 * passed to ProductosBajoObjetivo, which counts the products under it and singles out the one with
 * the lowest margin. Product prices are only read; the one value sent out is the target, through
 * set.
 */
import { useMemo } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { numeroO } from '../../../../reglas/configuracion/borrador.ts';
import {
  bajoObjetivo,
  margenDeProducto,
  margenEntero,
  precioParaMargen,
} from '../../../../reglas/configuracion/margenes.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { CampoCifra } from '../CampoCifra.tsx';
import type { PropiedadesDeApartado } from './tipos.ts';

export function GrupoMargen({ b: { precios }, set, guardado }: PropiedadesDeApartado) {
  // The margin is a share of the selling price, and the help uses a sale of $100, so the
  // percentage doubles as an amount in pesos: 30 gives $30 kept and $70 for the supplier.
  const objetivo = numeroO(precios.margenObjetivo, guardado.precios.margenObjetivo);
  return (
    <GrupoDeAjustes titulo="Tu margen">
      <FilaDeAjuste
        titulo="Tu margen objetivo"
        sub={`Cuánto quieres que te deje lo que vendes · hoy, ${objetivo}%`}
        ayuda={
          <>
            Se mide <strong>sobre el precio de venta</strong>: con {objetivo}%, de cada $100 que cobras te
            quedas {formatearPesos(objetivo)} y {formatearPesos(100 - objetivo)} son del proveedor. Esto{' '}
            <strong>no cambia ni un precio</strong> de los que ya tienes puestos. Sirve para tres cosas:
            sugerirte el precio de un producto nuevo, avisarte cuando el proveedor te suba el costo, y
            marcarte en Inventario lo que se está vendiendo demasiado barato.
            <ProductosBajoObjetivo objetivo={objetivo} />
          </>
        }
      >
        <CampoCifra
          etiqueta="Tu margen objetivo"
          value={precios.margenObjetivo}
          onChange={(texto) => set('precios', 'margenObjetivo', texto)}
          min={0}
          max={95}
          sufijo="%"
        />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}

/** Qué diría ese objetivo de los productos que ya se venden. */
function ProductosBajoObjetivo({ objetivo }: { objetivo: number }) {
  const { productos, discreto } = useStore((t) => ({
    productos: t.productosEnVenta,
    discreto: t.discreto,
  }));
  // peor starts from the first product under the target. That seed also lets reduce run on an
  // empty list, where it returns undefined instead of throwing. The <= keeps the earlier product
  // on a tie, so margins of 12, 8 and 8 select the first 8.
  const { conPrecio, bajos, peor } = useMemo(() => {
    const abajo = productos.filter((p) => bajoObjetivo(p, objetivo));
    return {
      conPrecio: productos.filter(({ precio }) => precio > 0).length,
      bajos: abajo.length,
      peor: abajo.reduce(
        (menor, p) => (menor && margenDeProducto(menor) <= margenDeProducto(p) ? menor : p),
        abajo[0],
      ),
    };
  }, [productos, objetivo]);
  // An undefined peor means that no product is under the target, so it doubles as the empty check
  // and narrows the type for the lines below.
  if (!peor)
    return (
      <NotaDeEfecto>
        Ninguno de tus {conPrecio} productos con precio se vende por debajo de este objetivo.
      </NotaDeEfecto>
    );
  // The count stays visible in discreet mode; the product's name goes together with its figures.
  return (
    <NotaDeEfecto tono="warn">
      Con este objetivo, <strong>{bajos}</strong> de tus {conPrecio} productos con precio se están vendiendo
      por debajo.
      {/* Cualquiera de estas cifras dice lo que costó. */}
      {!discreto && (
        <>
          {' '}
          El que menos deja es <strong>{peor.nombre}</strong>: cuesta {formatearPesos(peor.costo)}, lo vendes
          en {formatearPesos(peor.precio)} y te deja {margenEntero(peor, objetivo)}%. Para llegar a tu
          objetivo tendrías que cobrarlo a{' '}
          <strong>{formatearPesos(precioParaMargen(peor.costo, objetivo))}</strong>.
        </>
      )}
    </NotaDeEfecto>
  );
}
