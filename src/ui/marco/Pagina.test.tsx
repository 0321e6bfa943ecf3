import { act, type ReactNode, useEffect } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { type IdSeccion, SECCIONES } from '../../reglas/configuracion/secciones.ts';
import { dibujar } from '../componentes/pruebas/dibujar.tsx';
import { Pagina } from './Pagina.tsx';

vi.mock('./Cabecera.tsx', () => ({ Cabecera: () => null }));

const corriendo = new Set<string>();
let cuantosDibujos = 0;
function Contenido({ id }: { id: IdSeccion }) {
  cuantosDibujos++;
  useEffect(() => {
    corriendo.add(id);
    return () => void corriendo.delete(id);
  }, [id]);
  return <p>{id}</p>;
}

function Falla(): ReactNode {
  throw new Error('no se puede');
}

/**
 * Kept as one shared function because Pagina memoizes content by dibujar: a new function on each
 * draw would draw 'pos' again and spoil the count of zero.
 */
const lo = (id: IdSeccion): ReactNode => <Contenido id={id} />;
const en = (id: IdSeccion, contenido = lo) => (
  <main className="contenido">
    <Pagina seccion={SECCIONES.find((seccion) => seccion.id === id)!} dibujar={contenido} />
  </main>
);
/**
 * A page prepared in a detached container doesn't appear here, since the query only reaches the
 * document.
 */
const aLaVista = () => [...document.querySelectorAll('.page')].map((pagina) => pagina.textContent);
/** La sección ya se vio completa, y la página descansa. */
const reposar = () => act(() => vi.advanceTimersByTimeAsync(3000));

beforeEach(() => {
  vi.useFakeTimers();
  return () => void vi.useRealTimers();
});

test('el mostrador se prepara fuera de la ventana, y al pedirlo ya está dibujado', async () => {
  const ir = dibujar(en('resumen'));
  await reposar();
  expect(aLaVista()).toEqual(['resumen']);
  expect([...corriendo]).toEqual(['resumen']);

  // Reset once 'pos' has been prepared, so zero afterwards proves that opening it reused that
  // drawing.
  cuantosDibujos = 0;
  ir(en('pos'));
  await reposar();
  expect(aLaVista()).toEqual(['pos']);
  expect([...corriendo]).toEqual(['pos']);
  expect(cuantosDibujos).toBe(0);

  ir(en('fiado'));
  await reposar();
  expect(aLaVista()).toEqual(['fiado']);
  expect([...corriendo]).toEqual(['fiado']);
});

test('a quien pide otra sección antes de que la primera se vea completa se le da enseguida', () => {
  const ir = dibujar(en('resumen'));
  ir(en('inventario'));
  // There is no rest before this, so the first page never counted as settled and is replaced
  // without its exit animation.
  expect(aLaVista()).toEqual(['inventario']);
  ir(en('pos'));
  expect(aLaVista()).toEqual(['pos']);
});

test('si el mostrador no se puede dibujar, las demás secciones siguen', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const conFalla = (id: IdSeccion) => (id === 'pos' ? <Falla /> : lo(id));
  dibujar(en('resumen', conFalla));
  await reposar();
  // The failure in 'pos' is held back while it is hidden, and would be thrown again only on
  // showing it.
  expect(aLaVista()).toEqual(['resumen']);
});
