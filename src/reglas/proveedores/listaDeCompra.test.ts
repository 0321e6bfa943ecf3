/*
 * Checks how missing products are grouped by supplier, the order of those groups and the cost of
 * what is ordered.
 */
import { expect, it } from 'vitest';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { costoDePedir, gruposDeCompra } from './listaDeCompra.ts';
import type { RenglonReorden } from './reorden.ts';

/**
 * Month 11 is December; this Thursday is weekday 4, so visit day 5 falls tomorrow.
 */
const JUEVES = new Date(2026, 11, 24, 9);

const falta = (id: string, proveedorId: string | null, mas: Partial<RenglonReorden> = {}) =>
  ({ id, proveedorId, faltan: 5, empaques: 0, costo: 10, ...mas }) as RenglonReorden;
const proveedor = (id: string, nombre: string, diasVisita: number[] = []) =>
  ({ id, nombre, diasVisita }) as Partial<Proveedor> as Proveedor;

it('la compra va por proveedor, primero quien pasa antes, y se piden cajas completas', () => {
  const grupos = gruposDeCompra(
    [
      falta('sinNadie', null),
      falta('borrado', 'yaNoEsta'),
      falta('pan', 'sinDias'),
      falta('refresco', 'manana', { empaques: 2, empaque: { nombre: 'caja', contiene: 12 } }),
      falta('agua', 'manana', { faltan: 4.3 }),
      falta('leche', 'hoy'),
    ],
    [proveedor('sinDias', 'Abarrotes'), proveedor('manana', 'Zeta', [5]), proveedor('hoy', 'Lácteos', [4])],
    JUEVES,
  );
  // A supplier that no longer exists ranks with those without visit days, and its empty name sorts
  // before 'Abarrotes'. Products with no supplier id go last.
  expect(grupos.map((g) => [g.proveedor?.nombre ?? null, g.renglones.map((r) => r.id)])).toEqual([
    ['Lácteos', ['leche']],
    ['Zeta', ['refresco', 'agua']],
    [null, ['borrado']],
    ['Abarrotes', ['pan']],
    [null, ['sinNadie']],
  ]);
  // Two boxes of 12 at 10 cost 240; 4.3 missing units round up to 5, adding 50.
  expect(costoDePedir(grupos[1]!.renglones)).toBe(240 + 50);
});
