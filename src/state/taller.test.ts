/*
 * Puts the workshop document through a tutorial and through damaged storage. The module is
 * imported inside the tests, after localStorage has been prepared, because it keeps its document,
 * listeners and set-aside copy at module level. Assertions compare the live document with the
 * saved text, which are meant to differ while a tutorial runs.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { NodoTaller } from '../reglas/taller/tipos.ts';

const CLAVE = 'tarvi.exportador.v1';
const guardado = () => JSON.parse(localStorage.getItem(CLAVE) ?? 'null');
const nodo = (titulo: string): NodoTaller => ({
  tipo: 'pieza',
  id: titulo,
  titulo,
  lienzo: { elementos: [] },
});

beforeEach(() => {
  localStorage.clear();
  // Without this, the next import would return the cached module with the previous test's document
  // still in it.
  vi.resetModules();
});

it('un tutorial trabaja con otro documento y el de la persona vuelve entero', async () => {
  const taller = await import('./taller.ts');
  taller.agregarAlPDF(nodo('suya'));
  const vistos: number[] = [];
  taller.suscribirDocumentoTaller(({ arbol }) => vistos.push(arbol.length));

  taller.apartarDocumentoTaller();
  taller.agregarAlPDF(nodo('del tutorial'));
  // A repeated call must do nothing; otherwise the tutorial's document would replace the person's
  // as the one to restore.
  taller.apartarDocumentoTaller();
  expect(taller.leerDocumentoTaller().arbol).toMatchObject([{ titulo: 'del tutorial' }]);
  expect(guardado().arbol).toMatchObject([{ titulo: 'suya' }]);

  taller.restaurarDocumentoTaller();
  expect(taller.leerDocumentoTaller().arbol).toMatchObject([{ titulo: 'suya' }]);
  expect(guardado().arbol).toHaveLength(1);
  // Listeners hear the two swaps, blank (0) and restored (1), but not the additions made through
  // agregarAlPDF.
  expect(vistos).toEqual([0, 1]);
});

it.each([['nada que se entienda'], ['{"arbol":7}']])('%s se lee como un documento vacío', async (texto) => {
  localStorage.setItem(CLAVE, texto);
  const taller = await import('./taller.ts');
  expect(taller.leerDocumentoTaller()).toEqual({ arbol: [], titulo: '', taller: null });
});

it('lo que se guardó a medias se lee completo, sin lo que no se conoce', async () => {
  const arbol = [
    { tipo: 'carpeta', id: 'c' },
    { tipo: 'pieza', id: 'h', lienzo: {} },
    { tipo: 'otra', id: 'x' },
    null,
  ];
  const contexto = { fuente: 'tienda', ids: ['tienda'] };
  localStorage.setItem(CLAVE, JSON.stringify({ arbol, taller: { contexto } }));
  const taller = await import('./taller.ts');
  const hoja = { titulo: '', lienzo: { elementos: [] } };
  expect(taller.leerDocumentoTaller()).toEqual({
    arbol: [
      { tipo: 'carpeta', id: 'c', titulo: '', hijos: [] },
      { tipo: 'pieza', id: 'h', ...hoja },
    ],
    titulo: '',
    taller: { contexto, ...hoja },
  });
});
