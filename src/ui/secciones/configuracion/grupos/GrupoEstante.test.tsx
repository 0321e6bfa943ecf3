/*
 * Checks the sentences that the shelf group's help panels build from store data: the sample order
 * and the count of products by level. Each case fills a test store, renders the group with the
 * same config as draft and as saved copy, opens one panel and looks for the expected text.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import { claveDia } from '../../../../base/fechas.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { producto } from '../../../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { GrupoEstante } from './GrupoEstante.tsx';

/** El día de la tienda de prueba. */
const HOY = new Date(2026, 11, 21, 10);
const porLitro = { inventario: { unidadBase: 'litro' } } as Partial<Producto>;

// In the first case 15 sold gives 15 / 7 = 2.143 a day; seven days need 15, less the 2 left, so
// 13. In the second, seven days at 1 a day would need just 7, but the minimum of 10 raises the
// order to 19. In the third, 14 - 1.5 = 12.5 comes out as 13.
it.each<[string, Partial<Producto>, number, string]>([
  [
    'piezas enteras',
    { stock: 2, minimo: 3 },
    15,
    'vende 2.143 pz al día y te quedan 2 pz, así que Abastecimiento pediría 13 pz',
  ],
  [
    'lo que pide su mínimo',
    { stock: 1, minimo: 10 },
    7,
    'vende 1 pz al día y te quedan 1 pz, así que Abastecimiento pediría 19 pz',
  ],
  [
    'la unidad del producto',
    { ...porLitro, stock: 1.5, minimo: 3 },
    14,
    'vende 2 L al día y te quedan 1.5 L, así que Abastecimiento pediría 13 L',
  ],
])('el ejemplo pide lo mismo que Abastecimiento: %s', (_, datos, vendidas, dice) => {
  // The component reads the clock itself, and the sales below are filed under this day. Only Date
  // is faked, so real timers keep running for the rendering.
  vi.useFakeTimers({ toFake: ['Date'], now: HOY });
  onTestFinished(() => void vi.useRealTimers());
  const resumenes = { [claveDia(HOY)]: { productos: { refresco: { cantidad: vendidas } } } };
  const tienda = abrirTienda({ productos: [producto(datos)], resumenes: resumenes as never });
  const { config } = tienda.t();
  dibujar(tienda.con(<GrupoEstante b={config as never} guardado={config} set={() => {}} sucias={[]} />));
  tocar(uno('[aria-label="Qué es Para cuántos días quieres tener mercancía"]'));
  expect(uno('.ayuda-panel').textContent).toContain(`Refresco ${dice} para aguantar 7 días.`);
});

it.each([
  [[0], 'De tu producto: 1 agotado, 0 en rojo, 0 en ámbar y 0 bien surtidos.'],
  [[0, 0, 40], 'De tus 3 productos: 2 agotados, 0 en rojo, 0 en ámbar y 1 bien surtido.'],
])('con %j en el estante dice cómo está, sin lo que se dio de baja', (existencias, dice) => {
  const enVenta = existencias.map((stock, i) => producto({ id: `p${i}`, stock }));
  // Out of stock and with an active baja: if it were counted, the first case would report two
  // products, both agotados.
  const productos = [...enVenta, producto({ id: 'velas', stock: 0 })];
  const bajas = [{ id: 'b', productoId: 'velas', activa: true, salidas: [] }] as never;
  const tienda = abrirTienda({ productos, bajas });
  const { config } = tienda.t();
  dibujar(tienda.con(<GrupoEstante b={config as never} guardado={config} set={() => {}} sucias={[]} />));
  tocar(uno('[aria-label="Qué es El estante"]'));
  expect(uno('.ayuda-panel').textContent).toContain(dice);
});
