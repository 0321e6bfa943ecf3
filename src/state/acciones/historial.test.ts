/*
 * Runs the history against a whole tienda built on test doubles, with a clock the test moves by
 * hand. One test makes a day's worth of changes and reverts them all at once; the other checks how
 * entries are matched to a person. Both read the store again through t(), so each step sees the
 * latest data.
 */
import { expect, test } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import type { CambioCampo } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { bitacoraDePersona } from '../../reglas/accesos/bitacoraDePersona.ts';
import { renglonesReversibles } from '../../reglas/historial/reversion.ts';
import { promocionVacia } from '../../reglas/promociones/promocion.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

test('después de un día de cambios, revertir todo deja los precios y la existencia como deben', () => {
  const deAyer = [
    producto({ id: 'arroz', nombre: 'Arroz', categoria: 'abarrotes', sub: 'Harinas' }),
    producto({ id: 'queso', nombre: 'Queso', categoria: 'lacteos' }),
    producto({ id: 'pan', nombre: 'Pan', categoria: 'abarrotes', sub: 'Harinas' }),
  ];
  const computadora = crearComputadoraDePrueba();
  const t = crearTienda(crearFuenteDePrueba({ productos: deAyer }), computadora).valor;
  const prod = (id: string) => t().getProducto(id) as Producto;
  // The clock moves a minute before each edit, so no two edits share a time.
  const editar = (id: string, parche: Partial<Producto>, ...cambios: CambioCampo[]) => {
    computadora.pasar(60_000);
    t().editarProductos([{ prod: prod(id), parche, cambios }], { ventana: 'Editar productos', accion: id });
  };
  const proveedor = t().altaProveedor({ nombre: 'Norte' })!;

  editar('arroz', { precio: 18 }, { campo: 'Precio', antes: '$15.00', despues: '$18.00' });
  editar(
    'arroz',
    { precio: 21, nombre: 'Arroz extra' },
    { campo: 'Precio', antes: '$18.00', despues: '$21.00' },
    { campo: 'Nombre', antes: 'Arroz', despues: 'Arroz extra' },
  );
  t().registrarMerma('arroz', 1, 'Se rompió');
  computadora.pasar(60_000);
  t().registrarBaja({
    items: [{ prod: prod('queso'), salida: { tipo: 'devolucion', cantidad: 4, valor: 40 } }],
    destino: 'devolucion',
    proveedor,
    ventana: 'Dar de baja',
  });
  computadora.pasar(60_000);
  t().apartarParaIntercambio({ prod: prod('pan'), cantidad: 3, proveedor });
  t().registrarMerma('pan', 2, 'Caducó');
  const promo = promocionVacia('pm', '2026-12-21');
  computadora.pasar(60_000);
  t().guardarPromocion(promo);
  computadora.pasar(60_000);
  t().guardarPromocion({ ...promo, pausada: true }, 'Pausar');

  const reversibles = t().historialCambios.flatMap(renglonesReversibles);
  // Seven adds up as two prices and one name on arroz, the return of queso, the pan set aside, and
  // the promotion's creation and its pause.
  expect(t().revertirCambios(reversibles)).toBe(7);
  const [arroz, queso, pan] = deAyer;
  // Mermas are not reverted: arroz keeps its loss of 1 and pan its loss of 2, which is why they
  // end at 9 and 8. The 4 queso and 3 pan that were waiting for the proveedor are back, and precio
  // and nombre are the original ones.
  expect(t().productos).toEqual([{ ...arroz, stock: 9 }, queso, { ...pan, stock: 8 }]);
  const { promociones, intercambios, devolucionesProveedor, bajas } = t();
  expect([promociones, intercambios, devolucionesProveedor, bajas]).toEqual([[], [], [], []]);
  // What was reverted no longer offers itself for reverting.
  expect(t().historialCambios.flatMap(renglonesReversibles)).toEqual([]);
});

test('lo que alguien cambió es suyo aunque ya se llame de otra manera, y no de otro que se llame igual', () => {
  const computadora = crearComputadoraDePrueba();
  const beto = { id: 'beto', nombre: 'Beto', rol: 'dueno', activo: true, tieneContrasena: true } as Acceso;
  const t = crearTienda(crearFuenteDePrueba({ accesos: [beto] }), computadora).valor;
  computadora.cambiarSesion({
    sesionId: 's',
    acceso: beto,
    token: null,
    desde: computadora.ahora(),
  } as Sesion);
  // Saved after the session changes, so the entry is signed by beto.
  t().guardarPromocion(promocionVacia('pm', '2026-12-21'));
  const loDe = (id: string, nombre: string) =>
    bitacoraDePersona({ id, nombre }, t()).map(({ texto }) => texto);
  // The id decides: beto is found under another name, and a new id with the name Beto gets
  // nothing.
  expect(loDe('beto', 'Humberto')).toEqual(['usó «Promociones»']);
  expect(loDe('nuevo', 'Beto')).toEqual([]);
});
