/*
 * Keeps two kinds of promotion: one stored inside a product, and those in the `promociones` list.
 * The first is cleaned, checked for completeness and given its dates before it is saved. The
 * second is written as received, and each save or removal leaves history rows holding the previous
 * version, so it can be put back.
 */
import { leerNumero, redondearPesos } from '../../base/dinero.ts';
import { etiquetaPromo, leerNxM } from '../../base/mostrador.ts';
import type { PromoProducto } from '../../base/tipos/catalogo.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { nombreDePromocion } from '../../reglas/promociones/nombre.ts';
import { finDePeriodoPromo } from '../../reglas/ventas/periodoPromo.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';

/** Las promociones: la de un solo producto y las que juntan varios. */
export function crearPromociones(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { estaComputadora, cambiar, leer, toast, rechazar, producto } = nucleo;
  const { registrarMovimiento } = bitacora.acciones;

  // A null `promo` removes the current one and skips the completeness check. False means the
  // product does not exist or the promotion lacks a value, and nothing was written.
  function configurarPromocion(productoId: IdDe<'producto'>, promo: PromoProducto | null): boolean {
    const p = producto(productoId);
    if (!p) return false;
    const lista = promo && limpiarPromo(promo);
    if (lista && !promoCompleta(lista)) {
      rechazar('A esa promoción le falta un dato: no se guardó.');
      return false;
    }
    const ahora = estaComputadora.ahora();
    const puesta = lista && {
      ...lista,
      desde: ahora.getTime(),
      hasta: finDePeriodoPromo(lista.vigencia, lista.dias, ahora.getTime()),
    };
    nucleo.cambiarProducto(productoId, (actual) => ({ ...actual, promo: puesta }));
    const detalle = puesta ? `promoción: ${etiquetaPromo(puesta)}` : 'promoción retirada';
    registrarMovimiento({ tipo: 'promo', productoId, nombre: p.nombre, detalle });
    toast(puesta ? `Promoción activa en ${p.nombre}` : 'Promoción retirada');
    return true;
  }

  // `previa` travels whole inside `deshacer`; null there says the promotion did not exist before.
  const cambioDePromocion = (promo: Promocion, previa: Promocion | null, antes: string, despues: string) =>
    renglonCambio({
      productoId: promo.id,
      nombre: promo.nombre || nombreDePromocion(promo, producto),
      campo: 'Promoción',
      antes,
      despues,
      ahora: estaComputadora.ahora().getTime(),
      deshacer: { listas: [{ lista: 'promociones', id: promo.id, antes: previa }] },
    });

  /** Una o muchas a la vez: juntas son un solo renglón del historial y no sacan de él lo de antes. */
  function guardarPromocion(una: Promocion | readonly Promocion[], accion = 'Guardar'): boolean {
    const promos = [una].flat();
    const previas = new Map(leer('promociones').map((p) => [p.id, p]));
    const cambiadas = new Map(promos.map((p) => [p.id, p]));
    // New promotions go to the front and edited ones keep their place: saving C and a changed B
    // over A, B gives C, A, B. `previas` has to be read before this write, or the new ones would
    // look as if they already existed.
    cambiar('promociones', (lista) => [
      ...promos.filter(({ id }) => !previas.has(id)),
      ...lista.map((p) => cambiadas.get(p.id) ?? p),
    ]);
    const renglones = promos.map((promo) => {
      const previa = previas.get(promo.id) ?? null;
      return cambioDePromocion(promo, previa, previa ? 'Puesta' : 'Sin promoción', accion);
    });
    bitacora.apuntar('Promociones', accion, renglones);
    // A promotion may cover several products, so the log is tied to the first one in `compra`, or
    // to none if it is empty. `renglones` was built from the same array, which is why the index
    // matches.
    bitacora.registrarMovimientos(
      promos.map(({ compra }, i) => ({
        tipo: 'promo',
        productoId: compra[0]?.productoId ?? null,
        nombre: renglones[i]!.nombre,
        detalle: `promoción: ${accion.toLowerCase()}`,
      })),
    );
    return true;
  }

  function quitarPromocion(promo: Promocion): boolean {
    // Prefers the saved version over the caller's, which may be old, since this is what undoing
    // would restore.
    const previa = leer('promociones').find((p) => p.id === promo.id) ?? promo;
    cambiar('promociones', (lista) => lista.filter((p) => p.id !== promo.id));
    bitacora.apuntar('Promociones', 'Borrar', [cambioDePromocion(promo, previa, 'Puesta', 'Quitada')]);
    return true;
  }

  return {
    valores: { promociones: () => leer('promociones') },
    acciones: { configurarPromocion, guardarPromocion, quitarPromocion },
  };
}

/**
 * Missing, unreadable or negative numbers end as 0, which `promoCompleta` then treats as a missing
 * value.
 */
const limpiarPromo = (promo: PromoProducto): PromoProducto => ({
  ...promo,
  valor: Math.max(0, redondearPesos(leerNumero(promo.valor) ?? 0)),
  piezas: Math.max(0, Math.round(leerNumero(promo.piezas) ?? 0)),
});

/**
 * A `tipo` that `leerNxM` can read needs no other number. A discount must lie strictly between 0
 * and 100, so 100 is refused, and a package needs at least 2 pieces and a price. An unknown `tipo`
 * is incomplete.
 */
function promoCompleta({ tipo, valor = 0, piezas = 0 }: PromoProducto): boolean {
  if (leerNxM(tipo)) return true;
  if (tipo === 'precio') return valor > 0;
  if (tipo === 'descuento') return valor > 0 && valor < 100;
  return tipo === 'paquete' && piezas >= 2 && valor > 0;
}
