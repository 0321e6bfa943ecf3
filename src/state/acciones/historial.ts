/*
 * Undoes chosen history entries and marks them as reverted. revisarReversion checks the whole
 * selection first and sets the order; then revertir applies each entry's deshacer, going through
 * the catalogue, the categories, the stored lists and the stock as the entry asks. cambioDespues
 * tells that check when a product no longer has the values the entry left.
 */
import { iguales } from '../../base/iguales.ts';
import type { Deshacer, RenglonCambio } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Intercambio } from '../../base/tipos/proveedores.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { quitarDeDevolucionProveedor } from '../../reglas/existencias/devolucionesProveedor.ts';
import {
  type CambioDespues,
  faltaElMasNuevo,
  marcarRevertidos,
  parcheDeReversion,
  revisarReversion,
} from '../../reglas/historial/reversion.ts';
import type { BuscarProducto } from '../../reglas/promociones/promocion.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Catalogo } from './catalogo.ts';
import type { Categorias } from './categorias.ts';
import type { Existencias } from './existencias.ts';

interface Dominios {
  catalogo: Catalogo;
  categorias: Categorias;
  existencias: Existencias;
}

/** Una entrega pudo cambiar el costo o el precio después: revertir lo de antes se llevaría lo suyo. */
export const cambioDespues =
  (buscar: BuscarProducto): CambioDespues =>
  ({ productoId, deshacer }) => {
    const actual = productoId ? buscar(productoId) : null;
    // Without a product or a saved dejo there is nothing to compare, and the entry counts as
    // unchanged. If dejo says precio 18 and the product now has 21, the answer is true.
    if (!actual || !deshacer?.dejo) return false;
    const { venta, ...campos } = deshacer.dejo;
    return (
      // De cómo se vende, solo regresan sus formas.
      (venta !== undefined && !iguales(venta?.formas ?? [], actual.venta?.formas ?? [])) ||
      Object.entries(campos).some(([campo, dejo]) => !iguales(dejo, actual[campo as keyof Producto] ?? null))
    );
  };

/** Regresar un cambio a como estaba. */
export function crearHistorial(nucleo: Nucleo, { catalogo, categorias, existencias }: Dominios) {
  const { cambiar, leer, producto, rechazar } = nucleo;

  function revertirCambios(seleccion: Iterable<string>): number {
    const { problema, orden } = revisarReversion(
      seleccion,
      leer('historialCambios'),
      (lista, id) => (leer(lista) as readonly { id: string; estado?: string }[]).find((r) => r.id === id),
      cambioDespues(producto),
    );
    if (problema) {
      rechazar(problema);
      return 0;
    }
    // The entries run in the order given by the check, and revertir reads the product anew each
    // time, so a second change to the same product starts from what the first left. One that fails
    // is left out, and only those that succeeded are marked and counted.
    const revertidos = orden.filter(({ renglon }) => revertir(renglon)).map(({ renglon }) => renglon.id);
    if (revertidos.length > 0) {
      const quien = nucleo.firma().empleado;
      const ahora = nucleo.estaComputadora.ahora().getTime();
      cambiar('historialCambios', (lista) => marcarRevertidos(lista, revertidos, quien, ahora));
    }
    return revertidos.length;
  }

  // Each part of deshacer is optional and is skipped when missing. The steps that can refuse come
  // first; from the lists onward nothing returns false.
  function revertir(renglon: RenglonCambio): boolean {
    const { parche, categoria, sub, listas = [], devolucion, regreso } = renglon.deshacer ?? {};
    if (parche) {
      const actual = renglon.productoId ? producto(renglon.productoId) : null;
      const cambios = actual && parcheDeReversion(renglon, actual);
      if (!cambios || !catalogo.acciones.actualizarProducto(actual.id, cambios)) return false;
    }
    if (categoria && !categorias.acciones.renombrarCategoria(categoria.id, categoria.antes)) return false;
    const dichos = nucleo.toasts.leer();
    if (sub && !categorias.acciones.renombrarSubcategoria(sub.categoria, sub.nuevo, sub.antes)) {
      // Si el nombre ya es de otra, ya se dijo.
      if (nucleo.toasts.leer() === dichos) rechazar(faltaElMasNuevo(renglon));
      return false;
    }
    // Lo apartado pudo atenderse en parte: regresa lo que el registro todavía guarda.
    const apartado = buscarApartado(listas);
    // Must be known before the loop below takes the record off its list. If 5 were set aside and
    // the record still holds 2, 2 come back; without a record, the 5 in regreso are used.
    const cantidad = regreso && (apartado?.cantidad ?? regreso.cantidad);
    if (apartado) nucleo.sellar('apartado', apartado);
    const conProveedor = leer('devolucionesProveedor').find((d) => d.id === devolucion?.id);
    if (conProveedor) nucleo.sellar('devolucion', conProveedor);
    // With antes, the old record goes back at the head of the list; without it, the record is
    // simply removed, as fits one that the change created.
    for (const { lista, id, antes } of listas) {
      cambiar(lista, (registros) => {
        const demas = (registros as readonly { id: string }[]).filter((r) => r.id !== id);
        return (antes ? [antes, ...demas] : demas) as unknown as DatosTienda[typeof lista];
      });
    }
    if (devolucion) {
      cambiar('devolucionesProveedor', (registros) =>
        registros.flatMap((d) => {
          // When the helper gives back no record, the empty array makes flatMap drop that return
          // altogether.
          if (d.id !== devolucion.id) return d;
          return quitarDeDevolucionProveedor(d, devolucion.productoId) ?? [];
        }),
      );
    }
    const regresa = regreso && producto(regreso.productoId);
    if (regresa && cantidad) {
      existencias.moverExistencia(regresa, cantidad, 'retorno', 'se revirtió desde el historial');
    }
    return true;
  }

  function buscarApartado(listas: NonNullable<Deshacer['listas']>): Intercambio | undefined {
    const id = listas.find((l) => l.lista === 'intercambios')?.id;
    return leer('intercambios').find((i) => i.id === id);
  }

  return { acciones: { revertirCambios } };
}
