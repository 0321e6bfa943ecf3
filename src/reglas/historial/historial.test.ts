/*
 * Checks the undo of product history and the search over that history. The tests build entries
 * with the same builders the program uses, so the ids, keys and undo patches are real ones, and
 * then ask whether the chosen rows may go back and with what patch. Time is a plain number passed
 * in, and a larger one means a newer change. The entries are not mutated: marking rows as reverted
 * returns a new list, which the tests compare with the old one.
 */
import { describe, expect, it } from 'vitest';
import type { Producto, VentaDeProducto } from '../../base/tipos/catalogo.ts';
import { partesOfrecidas } from '../productos/preciosPorParte.ts';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import { filtrarHistorial, textoDeCambios, ventanasDelHistorial } from './consulta.ts';
import { NO_SE_DESHACE_UNIDAD } from './historial.datos.ts';
import { entradaHistorial, renglonCambio, renglonesDeEdicion } from './renglones.ts';
import { marcarRevertidos, parcheDeReversion, renglonesReversibles, revisarReversion } from './reversion.ts';

const refresco = producto({ precio: 10 });
/**
 * The product passed in must be as it was before the edit, because the undo patch is copied from
 * it and not from the text in antes. That is why the second price change below passes a product
 * whose price is already 12.
 */
const editar = (ahora: number, campo: string, antes: string, despues: string, prod: Producto = refresco) =>
  entradaHistorial({
    ventana: 'Editar productos',
    accion: prod.nombre,
    quien: 'Ana',
    ahora,
    renglones: renglonesDeEdicion(prod, [{ campo, antes, despues }], { ahora }),
  });
const idDe = (entrada: ReturnType<typeof editar>) => entrada.renglones[0]?.id ?? '';
/**
 * A lookup that finds no record. It is enough for rows without an exige condition, since the
 * lookup is consulted just for those that carry one.
 */
const nada = () => null;

// The three rows share instant 5, so the time part of their ids is equal and the running sequence
// is what tells them apart.
it('dos renglones del mismo instante no comparten id', () => {
  const ids = [1, 2, 3].map(() => renglonCambio({ nombre: 'x', campo: 'Precio', ahora: 5 }).id);
  expect(new Set(ids).size).toBe(3);
});

describe('revertir', () => {
  const primero = editar(1, 'Precio', '$10.00', '$12.00');
  const segundo = editar(2, 'Precio', '$12.00', '$15.00', { ...refresco, precio: 12 });
  const historial = [primero, segundo];

  // Choosing the older row alone is refused because the newer one, neither chosen nor reverted,
  // has the same key. With both chosen, the newer goes first: the price returns to 12 and then to
  // 10, whatever order the ids came in. Once the newer row is marked as reverted it no longer
  // blocks the older one.
  it('un dato regresa un cambio a la vez, del más nuevo al más viejo', () => {
    expect(revisarReversion([idDe(primero)], historial, nada)).toEqual({
      problema: 'Refresco: después volviste a cambiar precio. Revierte también el cambio más nuevo.',
      orden: [],
    });
    const { orden } = revisarReversion([idDe(primero), idDe(segundo)], historial, nada);
    expect(orden.map((o) => parcheDeReversion(o.renglon, refresco))).toEqual([
      { precio: 12 },
      { precio: 10 },
    ]);
    const sinElNuevo = marcarRevertidos(historial, [idDe(segundo)], 'Ana', 9);
    expect(revisarReversion([idDe(primero)], sinElNuevo, nada).problema).toBeNull();
    expect(revisarReversion([idDe(segundo)], sinElNuevo, nada).problema).toBe('Refresco: Ya se revirtió.');
    expect(revisarReversion([], historial, nada).problema).toBe('Elige qué cambios quieres revertir.');
  });

  // The unit field has no entry in CAMPOS_DESHACER, so its row is born with a reason not to be
  // undone. An exchange row depends instead on its record still being in the state it had, here
  // pendiente.
  it('lo que cambió de unidad o ya atendió el proveedor no se revierte', () => {
    const unidad = editar(3, 'Se vende', 'Por pieza', 'Por kilo');
    expect(renglonesReversibles(unidad)).toEqual([]);
    expect(revisarReversion([idDe(unidad)], [unidad], nada).problema).toMatch(
      /^Refresco: Cambió cómo se cuenta/,
    );
    const exige = { lista: 'intercambios', id: 'ic', estado: 'pendiente' } as const;
    const renglon = renglonCambio({
      nombre: 'Refresco',
      campo: 'Intercambio',
      deshacer: { exige },
      ahora: 3,
    });
    const entrada = { ...unidad, renglones: [renglon] };
    // Joining list and id in one string checks that both arrive as the row stored them; any other
    // pair finds nothing.
    const revisar = (estado: string) =>
      revisarReversion([renglon.id], [entrada], (lista, id) =>
        lista + id === 'intercambiosic' ? { estado } : null,
      );
    expect(revisar('pendiente').problema).toBeNull();
    expect(revisar('hecho').problema).toMatch(/ya se atendió con el proveedor/);
  });

  // Newest first, Mayoreo at 3 came after the unit change at 2, so it can return. Precio and
  // Mínimo share the entry with that change and are blocked even though Precio sits above it. At
  // 1, Costo is blocked for being told in the old unit, while Nombre does not depend on it. The
  // unit change at 4 belongs to another product, so its key affects nobody here.
  it('lo que se dijo por pieza no regresa a un producto que ahora va por kilo', () => {
    const editarVarios = (ahora: number, ...campos: string[]) => {
      const cambios = campos.map((campo) => ({ campo, antes: 'a', despues: 'b' }));
      const renglones = renglonesDeEdicion(refresco, cambios, { ahora });
      return entradaHistorial({ ventana: 'Editar productos', accion: 'Refresco', ahora, renglones });
    };
    const historial = [
      editar(4, 'Se vende', 'Por pieza', 'Por kilo', producto({ id: 'otro' })),
      editarVarios(3, 'Mayoreo'),
      editarVarios(2, 'Precio', 'Se vende', 'Mínimo'),
      editarVarios(1, 'Costo', 'Nombre'),
    ];
    const problemas = historial.slice(1).flatMap((e) =>
      e.renglones.map(({ id, campo }) => {
        const { problema } = revisarReversion([id], historial, nada);
        return [campo, problema];
      }),
    );
    const noSePuede = `Refresco: ${NO_SE_DESHACE_UNIDAD}`;
    expect(Object.fromEntries(problemas)).toEqual({
      Mayoreo: null,
      Precio: noSePuede,
      'Se vende': noSePuede,
      Mínimo: noSePuede,
      Costo: noSePuede,
      Nombre: null,
    });
  });

  // A subcategory's key contains its name, so the two renames have different keys:
  // bebidas/Néctares and bebidas/Aguas. The newer row also blocks the key built from its antes,
  // bebidas/Néctares, and that is how the older one is found to be stale.
  it('un nombre de subcategoría que se volvió a cambiar pide revertir también lo nuevo', () => {
    const renombrar = (ahora: number, antes: string, nuevo: string) => {
      const deshacer = { sub: { categoria: 'bebidas', antes, nuevo } };
      const datos = { productoId: `bebidas/${nuevo}`, nombre: 'Subcategoría', campo: 'Nombre' };
      const renglones = [renglonCambio({ ...datos, antes, despues: nuevo, deshacer, ahora })];
      return entradaHistorial({ ventana: 'Categorías', accion: 'Renombrar', ahora, renglones });
    };
    const cambios = [renombrar(1, 'Jugos', 'Néctares'), renombrar(2, 'Néctares', 'Aguas')];
    const [viejo, nuevo] = cambios.map(idDe) as [string, string];
    expect(revisarReversion([viejo], cambios, nada).problema).toBe(
      'Subcategoría: después volviste a cambiar nombre. Revierte también el cambio más nuevo.',
    );
    expect(revisarReversion([viejo, nuevo], cambios, nada).orden).toHaveLength(2);
  });
});

describe('un dato vuelve solo', () => {
  const venta = (resto: Partial<VentaDeProducto>): VentaDeProducto => ({
    unidadBase: 'kilo',
    modos: ['peso_exacto', 'fraccion_rapida', 'monto_pesos'],
    opciones: [],
    formas: [],
    ...resto,
  });
  const queso = producto({ unidad: 'kg', venta: venta({}), precioMedio: 20, precioCuarto: null });
  // Builds the row from the product as it was, eraAsi laid over the current one, and then spreads
  // the resulting patch over the current product. The antes text matters for Medio and Cuarto,
  // where it decides whether the part is offered again.
  const revertir = (campo: string, antes: string, eraAsi: Partial<Producto>, ahora = queso) => {
    const [renglon] = renglonesDeEdicion({ ...ahora, ...eraAsi }, [{ campo, antes, despues: '' }], {
      ahora: 1,
    });
    return { ...ahora, ...(renglon && parcheDeReversion(renglon, ahora)) };
  };

  // Removing the half leaves the quarter, so fraccion_rapida stays among the modes. Removing the
  // quarter too leaves no parts, and the mode goes away with both prices. Bringing back the
  // quarter at 9 restores that part alone.
  it('el medio deja de ofrecerse, o se vuelve a ofrecer, sin tocar el cuarto', () => {
    const sinMedio = revertir('Medio', 'No se ofrece', { precioMedio: null });
    expect([partesOfrecidas(sinMedio), sinMedio.precioMedio]).toEqual([['cuarto'], null]);
    const sinNada = revertir('Cuarto', 'No se ofrece', {}, sinMedio);
    expect(partesOfrecidas(sinNada)).toEqual([]);
    expect(sinNada.venta?.modos).toEqual(['peso_exacto', 'monto_pesos']);
    const conCuarto = revertir('Cuarto', '$9.00', { precioCuarto: 9 }, sinNada);
    expect([partesOfrecidas(conCuarto), conCuarto.precioCuarto]).toEqual([['cuarto'], 9]);
  });

  // The patch holds the whole old venta, but just its formas are taken; the modes come from the
  // current product.
  it('las formas de venta regresan sin llevarse lo que cambió después', () => {
    const formas = [{ id: 'a', nombre: 'Bola', cantidadBase: 0.4, precio: 18 }];
    const despues = { ...queso, venta: venta({ modos: ['peso_exacto'] }) };
    const revertido = revertir('Formas de venta', 'Bola $18.00', { venta: venta({ formas }) }, despues);
    expect(revertido.venta).toEqual(venta({ modos: ['peso_exacto'], formas }));
  });

  // The missing value is stored as null in the patch and turned back into undefined, which
  // overwrites the 5 when spread.
  it('quitar el acceso rápido lo deja como si nunca lo hubiera tenido', () => {
    expect(revertir('Acceso rápido', 'No', { fijo: undefined }, { ...queso, fijo: 5 }).fijo).toBeUndefined();
  });
});

// Spaces, case and accents do not matter in the search, and results come newest first, hence 2
// before 1.
it('busca por dato, por valor o por lo que se hizo', () => {
  const historial = [editar(1, 'Precio', '$10.00', '$12.00'), editar(2, 'Código', 'Sin código', '750')];
  const buscar = (texto: string, ventana?: string) =>
    filtrarHistorial(historial, { texto, ventana }).map((e) => e.fecha);
  expect([buscar('precio'), buscar(' CODIGO '), buscar('refresco'), buscar('', 'Promociones')]).toEqual([
    [1],
    [2],
    [2, 1],
    [],
  ]);
  expect(ventanasDelHistorial(historial)).toEqual(['Editar productos']);
  const revertido = marcarRevertidos(historial, [idDe(historial[0]!)], 'Ana', 9)[0]!;
  expect([historial[0]!, revertido].map(textoDeCambios)).toEqual(['1 cambio', '1 cambio, 1 revertido']);
});
