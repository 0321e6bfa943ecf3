/*
 * Checks how one change is spread over many products. First it covers the rule that fills the rows
 * with text, then the state computed for one product's row, and last the lists of actions and ways
 * plus the limit on quick accesses. The rule and the row are separate steps: aplicarCambioDeLote
 * returns text, and estadoRenglonLote takes such text and turns it into changes, problem, notes
 * and patch. The tests share the product jabon and no mutable state, so their order does not
 * matter.
 */
import { describe, expect, it } from 'vitest';
import { producto } from '../proveedores/ejemplos.prueba.ts';
import {
  type AccionDeLoteId,
  accionesDeLote,
  aplicarCambioDeLote,
  type EleccionDeLote,
  estadoRenglonLote,
  type ModoDeCambio,
  modosDeCambio,
  problemaDeAccesosRapidos,
  SIN_ELECCION,
} from './edicionDeVarios.ts';

const jabon = producto({ nombre: 'Jabón', precio: 10, costo: 7 });

// Results are text with two decimals for money, or null when the rule does not fit. Percentages
// count to one decimal: 12.34 up on 1000 cents gives 1000 × 1123 / 1000 = 1123, so 11.23. A 30 %
// margin over the cost of 7 is 7 / 0.7 = 10. Lowering by 10 leaves 0, and a price of 0 is refused,
// while a minimum of 0 is accepted.
it.each<[AccionDeLoteId, ModoDeCambio, string, string | null]>([
  ['precio', 'igual', '12.5', '12.50'],
  ['precio', 'mas', '1.25', '11.25'],
  ['precio', 'menos', '10', null],
  ['precio', 'masPct', '12.34', '11.23'],
  ['precio', 'menosPct', '12.34', '8.77'],
  ['precio', 'menosPct', '100', null],
  ['precio', 'margen', '30', '10.00'],
  ['precio', 'margen', '100', null],
  ['precio', 'igual', '0', null],
  ['precio', 'igual', '', null],
  ['costo', 'masPct', '10', '7.70'],
  ['costo', 'margen', '30', null],
  ['minimo', 'igual', '0', '0'],
  ['minimo', 'mas', '3', null],
])('%s, %s %s: %s', (accion, modo, valor, queda) => {
  expect(aplicarCambioDeLote({ accion, modo, valor }, jabon)).toBe(queda);
});

it('sin costo no hay margen que alcanzar, y sin precio no hay qué subir', () => {
  const nuevo = producto({ costo: 0, precio: 0 });
  const poner = (modo: ModoDeCambio) => aplicarCambioDeLote({ accion: 'precio', modo, valor: '30' }, nuevo);
  // A percentage of 0 stays 0 and is dropped as null, but adding pesos to 0 does give a price.
  expect([poner('margen'), poner('masPct'), poner('mas')]).toEqual([null, null, '30.00']);
});

describe('el renglón de un producto', () => {
  const estado = (accion: AccionDeLoteId, valor: string, p = jabon, comun: Partial<EleccionDeLote> = {}) => {
    // The blank selection is spread first so that a test names just the field it chooses. The 5 in
    // ahora comes back as fijo when quick access is switched on.
    const { notas, ...resto } = estadoRenglonLote(p, accion, valor, {
      comun: { ...SIN_ELECCION, ...comun },
      ahora: 5,
    });
    return { ...resto, notas: notas.map(({ texto }) => texto) };
  };

  it('sin tocar no se guarda; con lo mismo que tenía, tampoco', () => {
    // Blank text is trimmed away, so the row counts as untouched, yet deja is still worked out
    // from the saved figures: 10 - 7 = 3.
    expect(estado('precio', ' ')).toMatchObject({ tocado: false, hecho: false, problema: null, deja: 3 });
    // Typing the price it already had marks the row as touched but yields no changes, and hecho
    // needs both.
    expect(estado('precio', '10')).toMatchObject({ tocado: true, hecho: false, problema: null });
  });

  it('dice lo que deja y lo que no va a cambiar', () => {
    const queso = producto({
      ...{ unidad: 'kg', precio: 40, precioMedio: 20, precioCuarto: 10, costo: 35 },
      venta: {
        ...{ unidadBase: 'kilo', modos: ['peso_exacto', 'fraccion_rapida'], opciones: [] },
        formas: [{ id: 'f', nombre: 'Bola', cantidadBase: 0.4, precio: 18 }],
      },
    });
    // Selling below cost is a warning and does not block: 30 - 35 = -5, and -5 / 30 is -16.7 %.
    // The half price stays at 20 in the patch, although half of 30 would be 15. The notes come in
    // the order in which notaCambioDePrecio adds them.
    expect(estado('precio', '30', queso)).toMatchObject({
      ...{ hecho: true, margen: -16.7, deja: -5 },
      parche: { precio: 30, precioMedio: 20 },
      notas: [
        'Queda abajo de lo que te cuesta.',
        'Su medio en $20.00 y cuarto en $10.00 no cambian.',
        'Sus formas de venta conservan su precio.',
      ],
    });
  });

  it('lo que iba sin precios fijos puede tener uno', () => {
    const cloro = producto({
      ...{ unidad: 'kg', precio: 0 },
      venta: { unidadBase: 'kilo', modos: ['peso_exacto', 'monto_pesos'], opciones: [], formas: [] },
    });
    // Its price of 0 does not block an unrelated change, because a product sold by weight and by
    // money may go without a fixed price.
    expect(estado('minimo', '3', cloro).hecho).toBe(true);
    expect(estado('precio', '12', cloro)).toMatchObject({ hecho: true, parche: { precio: 12 } });
  });

  it('el mayoreo no puede quedar más caro que el precio', () => {
    const conMayoreo = producto({ ...jabon, mayoreo: { desde: 6, precio: 9 } });
    // Equal prices fail too, as the check is wholesale >= normal, here 9 >= 9. A row with a
    // problem carries no patch.
    expect(estado('precio', '9', conMayoreo)).toMatchObject({
      ...{ hecho: false, parche: null },
      problema: 'El mayoreo tiene que ser más barato que el precio normal.',
    });
  });

  it('lo que se elige para todos solo alcanza a quien le cambia algo', () => {
    const limpieza = { categoria: 'limpieza' };
    expect(estado('categoria', '', jabon, limpieza).hecho).toBe(true);
    // These actions have no text per row, so being touched depends on having changes: a product
    // already in that category is left out.
    expect(estado('categoria', '', producto({ categoria: 'limpieza' }), limpieza).hecho).toBe(false);
    expect(estado('acceso', '', jabon, { acceso: true })).toMatchObject({ hecho: true, parche: { fijo: 5 } });
  });
});

it('en modo discreto no se ven los costos, y no caben más accesos rápidos que los del mostrador', () => {
  expect(accionesDeLote({ discreto: true }).map(({ id }) => id)).not.toContain('costo');
  const costo = accionesDeLote({ discreto: false }).find(({ id }) => id === 'costo')!;
  expect(modosDeCambio(costo).map(({ id }) => id)).not.toContain('margen');

  // fijo starts at 1 because it is tested for truthiness; a 0 would count as having no quick
  // access.
  const conAcceso = Array.from({ length: 10 }, (_, i) => producto({ id: `f${i}`, fijo: i + 1 }));
  const nuevos = Array.from({ length: 5 }, (_, i) => producto({ id: `n${i}` }));
  const todos = [...conAcceso, ...nuevos];
  // The chosen products are also in the list on sale, but they are counted once: 10 already have
  // access and 5 would gain it, 15 in total. With two chosen the total is exactly 12, which still
  // fits.
  expect(problemaDeAccesosRapidos(nuevos, todos, true)).toBe('Caben 12 accesos rápidos y quedarían 15.');
  expect(problemaDeAccesosRapidos(nuevos.slice(0, 2), todos, true)).toBeNull();
  expect(problemaDeAccesosRapidos(nuevos, todos, false)).toBeNull();
});
