/*
 * Drives the global search box as a user would, by typing and pressing keys, and then checks the
 * list or the navigation left pending. Results come late, because values are deferred and products
 * and the Manual's search arrive afterwards, so the tests poll instead of expecting an immediate
 * answer.
 */
import { act } from 'react';
import { afterEach, expect, it } from 'vitest';
import { SECCIONES } from '../reglas/configuracion/secciones.ts';
import { PRODUCTOS_DEMO } from '../reglas/demo/catalogo.datos.ts';
import { cancelarGuia } from '../state/guia.ts';
import { navegacionPendiente, pedirNavegacion, terminarNavegacion } from '../state/navegacion/navegacion.ts';
import { abrirTienda } from '../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { campo, dibujar, escribir, teclear, textos } from '../ui/componentes/pruebas/dibujar.tsx';
import { BuscadorGlobal } from './BuscadorGlobal.tsx';
// El buscador lo carga hasta que hace falta; aquí esa espera no es lo que se prueba.
import './pantalla/buscarEnElManual.ts';

/**
 * Lets 50 ms pass inside `act`. The loops below allow 60 of these, about three seconds, before the
 * assertion after them decides.
 */
const unMomento = () => act(() => new Promise((seguir) => setTimeout(seguir, 50)));

// The guide and the pending navigation live outside the rendered tree. One left over would end the
// next test's `!navegacionPendiente()` loop at once, with the wrong destination.
afterEach(() => {
  cancelarGuia();
  terminarNavegacion();
});

// The second column is the text the Manual is asked to search for. It can be shorter than what was
// typed: from «se quebró un garrafón» only «quebró» is passed on.
it.each([
  ['vender por kilo', 'vender por kilo'],
  // De lo que se quebró no habla ninguna explicación.
  ['se quebró un garrafón', 'quebró'],
])('lo que no se llama de ninguna manera se ofrece explicado en el Manual: «%s»', async (texto, buscado) => {
  dibujar(abrirTienda().con(<BuscadorGlobal actual="pos" modulos={SECCIONES} />));
  const buscador = campo('Buscar en todo el sistema');
  act(() => buscador.focus());
  escribir(buscador, texto);
  for (let vez = 0; vez < 60 && textos('.bg-op').length === 0; vez++) await unMomento();
  expect(textos('.bg-op-tipo')).toContain('Manual');
  teclear('Enter');
  for (let vez = 0; vez < 60 && !navegacionPendiente(); vez++) await unMomento();
  expect(navegacionPendiente()).toMatchObject({ modulo: 'manual', buscado });
});

it('si una tecla lleva a otra parte, la lista no se queda tapándola', async () => {
  dibujar(abrirTienda().con(<BuscadorGlobal actual="pos" modulos={SECCIONES} />));
  const buscador = campo('Buscar en todo el sistema');
  act(() => buscador.focus());
  escribir(buscador, 'caja');
  await unMomento();
  expect(textos('.bg-op').length).toBeGreaterThan(0);
  // Requests the navigation directly, without going through the list. The box reacts to the new
  // request by clearing its text, closing and dropping focus, which is why `document.body` ends up
  // active.
  act(() => pedirNavegacion({ modulo: 'pos', accion: 'espera' }));
  expect([textos('.bg-op'), buscador.value, document.activeElement]).toEqual([[], '', document.body]);
});

it('un Enter antes de que lleguen los productos va al que se escribió, no a lo que se le parece', async () => {
  const tienda = abrirTienda({ productos: [...PRODUCTOS_DEMO] });
  dibujar(tienda.con(<BuscadorGlobal actual="inventario" modulos={SECCIONES} />));
  const buscador = campo('Buscar en todo el sistema');
  act(() => buscador.focus());
  escribir(buscador, 'coca');
  // Pressed with no wait after typing, while products may still be missing. The box remembers the
  // Enter and tries again as its index changes, so the expected product is `b2` and not an
  // earlier, weaker match.
  teclear('Enter');
  for (let vez = 0; vez < 60 && !navegacionPendiente(); vez++) await unMomento();
  expect(navegacionPendiente()).toMatchObject({ modulo: 'inventario', productoId: 'b2' });
});
