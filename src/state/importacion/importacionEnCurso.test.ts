/*
 * Interrupts a 600-row import, reads back what was left and finishes it, checking that no row is
 * lost or entered twice.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { filasPorEntrar, type RenglonImportado } from '../../reglas/productos/importacion.ts';
import { importarPorGrupos, leerImportacionPendiente } from './importacionEnCurso.ts';

const FILAS = Array.from(
  { length: 600 },
  (_, i) => ({ nombre: `Dulce ${i}`, codigo: i % 2 ? `${i}` : '' }) as RenglonImportado,
);

test('lo que faltaba de una hoja se recuerda hasta que entra', async () => {
  const productos: { id: string; nombre: string; codigo: string }[] = [];
  const meter = (grupo: readonly RenglonImportado[]) => {
    productos.push(...grupo.map(({ nombre, codigo }) => ({ id: nombre, nombre, codigo })));
    return true;
  };
  // Quien importaba cerró su sesión a la mitad.
  let puede = 1;
  const hoja = { filas: FILAS, categoriaId: 'dulces' };
  // puede-- lets one group through and refuses the second, so only the first 250 rows enter.
  expect(await importarPorGrupos('centro', hoja, (grupo) => puede-- > 0 && meter(grupo))).toBe(250);

  const pendiente = await vi.waitFor(async () => {
    const leida = await leerImportacionPendiente('centro');
    expect(leida?.categoriaId).toBe('dulces');
    return leida!;
  });
  // The rows already in productos are left out, so 600 less 250 leaves 350 to import.
  const filas = filasPorEntrar(pendiente.filas, productos);
  expect(await importarPorGrupos('centro', { ...pendiente, filas }, meter)).toBe(350);
  // 600 distinct ids in a list of 600 rule out both gaps and repeats.
  expect(new Set(productos.map(({ id }) => id)).size).toBe(600);
  expect(productos).toHaveLength(600);
  await vi.waitFor(async () => expect(await leerImportacionPendiente('centro')).toBeNull());
});
