/*
 * Checks that saving from this version does not erase what a newer one stored. The first test
 * saves one settings section at a time and compares the whole configuration, so a loss in any
 * other section would show too. The second edits a product and repeats a stock removal, with extra
 * fields planted in the nested records. The casts are needed because the types do not admit those
 * extras.
 */
import { expect, test } from 'vitest';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { borradorDeProducto, parcheDeBorrador } from '../../reglas/productos/edicion.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

// Las computadoras se actualizan una por una: la que sigue en la versión anterior guarda registros que no entiende del todo.

const deOtraVersion = {
  ...CONFIG_INICIAL,
  equipo: {
    ...CONFIG_INICIAL.equipo,
    avisarFaltante: true,
    permisos: { ana: ['caja', 'facturar'], luis: ['facturar', 'mermas'], rosa: ['caja'] },
  },
  identidad: { ...CONFIG_INICIAL.identidad, rfc: 'XAXX010101000' },
  atajos: { ...CONFIG_INICIAL.atajos, facturar: 'Ctrl+Shift+Y' },
  caja: { ...CONFIG_INICIAL.caja, cajones: 2, denominaciones: [2000, 500, 200] },
} as ConfigTienda;

// In ana's case 'caja' is known here and was unticked, so it goes, while 'facturar' is unknown and
// returns at the end. Likewise 200 is dropped from the denominations but 2000 survives. Rosa,
// absent from the saved permissions, disappears.
test.each([
  ['equipo', { avisarCierre: false }, { avisarCierre: false }],
  [
    'equipo',
    { permisos: { ana: ['mermas'], luis: ['mermas'] } },
    { permisos: { ana: ['mermas', 'facturar'], luis: ['facturar', 'mermas'] } },
  ],
  ['identidad', { negocio: ' La Luz ' }, { negocio: 'La Luz' }],
  ['atajos', { ...CONFIG_INICIAL.atajos, 'ir-pos': '' }, { 'ir-pos': '' }],
  ['caja', { fondoBase: '80' }, { fondoBase: 80 }],
  ['caja', { denominaciones: [500, 100] }, { denominaciones: [500, 100, 2000] }],
] as const)('al guardar %s con %j, lo que puso una versión más nueva se queda', (seccion, cambios, queda) => {
  const fuente = crearFuenteDePrueba({ config: deOtraVersion });
  const { valor: t } = crearTienda(fuente, crearComputadoraDePrueba());
  expect(t().guardarConfig(seccion, cambios as never)).toBe(true);
  expect(fuente.leer('config')).toEqual({
    ...deOtraVersion,
    [seccion]: { ...deOtraVersion[seccion], ...queda },
  });
});

test('editar un producto o apuntar otra salida de su baja conserva lo que aquí no se conoce', () => {
  const refresco = producto({
    mayoreo: { desde: 6, precio: 12, hasta: 24 } as never,
    venta: {
      ...{ unidadBase: 'pieza', modos: ['unidad_entera'], opciones: [] },
      formas: [{ id: 'f1', nombre: 'Medio', cantidadBase: 0.5, precio: 8, foto: 'medio.png' } as never],
    },
  });
  const fuente = crearFuenteDePrueba({ productos: [refresco] });
  const { valor: t } = crearTienda(fuente, crearComputadoraDePrueba());
  // The draft holds text as typed and has no place for hasta or foto, so both can survive only if
  // the patch is merged over the stored product.
  const borrador = {
    ...borradorDeProducto(refresco),
    precio: '16',
    mayoreo: { on: true, desde: '6', precio: '13' },
  };
  const parche = parcheDeBorrador(refresco, borrador, { ahora: 1 });
  t().editarProductos([{ prod: refresco, parche, cambios: [] }], { ventana: 'Editar', accion: 'Refresco' });
  expect(fuente.leer('productos')).toMatchObject([
    { precio: 16, mayoreo: { precio: 13, hasta: 24 }, venta: { formas: [{ precio: 8, foto: 'medio.png' }] } },
  ]);

  const darDeBaja = (reserva: number | null) =>
    t().registrarBaja({ items: [{ prod: refresco }], reserva, destino: 'desecho', ventana: 'Baja' });
  darDeBaja(4);
  // Plants two fields on the stored record, as another version would, between one removal and the
  // next.
  fuente.cambiar('bajas', ([baja]) => [{ ...baja!, avisoVisto: 1, autorizo: 'Ana' } as never]);
  darDeBaja(null);
  // A null reserve leaves the 4 alone and keeps avisoVisto. The single expected element also
  // proves that the second removal joined the same record.
  expect(fuente.leer('bajas')).toMatchObject([{ reserva: 4, avisoVisto: 1, autorizo: 'Ana' }]);
  darDeBaja(2);
  // A new reserve, 4 to 2, clears avisoVisto, yet the unknown autorizo is still carried over.
  expect(fuente.leer('bajas')).toMatchObject([{ reserva: 2, avisoVisto: undefined, autorizo: 'Ana' }]);
});
