/*
 * Keeps the lists of tools in step with each other and checks how a person's words lead to tools
 * and screens. A tool added to the catalogue, the handlers or the menu alone makes the first test
 * fail.
 */
import { expect, it } from 'vitest';
import { capacidadesPara } from './capacidades.ts';
import { HERRAMIENTAS } from './despachar.ts';
import { CATALOGO_HERRAMIENTAS } from './herramientas.datos.ts';
import { GRUPOS_HERRAMIENTAS } from './menu.datos.ts';
import { buscarPantalla } from './pantallas.ts';

it('todo lo que se ofrece, al modelo o en el menú, se puede hacer', () => {
  const delMenu = GRUPOS_HERRAMIENTAS.flatMap((grupo) => grupo.herramientas).map((una) => una.herramienta);
  const ofrecidas = CATALOGO_HERRAMIENTAS.map(({ id }) => id);
  expect([...ofrecidas].sort()).toEqual([...HERRAMIENTAS.keys()].sort());
  // The menu may repeat a tool, so its list is deduplicated; `abrir_pantalla` is added by hand
  // because the menu leaves it out.
  expect([...new Set(delMenu), 'abrir_pantalla'].sort()).toEqual([...ofrecidas].sort());
});

it.each([
  ['quiero subir el precio del frijol', ['actualizar_precio'], false],
  ['me das un caramelo', [], false],
  ['¿dónde está el corte?', ['cerrar_caja'], true],
  ['', [], false],
])('«%s» suena a %j', (texto, herramientas, navegacion) => {
  expect(capacidadesPara(texto)).toMatchObject({ herramientas, navegacion });
});

it('sin nada que venga al caso no se le cuenta nada más al modelo', () => {
  expect(capacidadesPara('hola', { conFijo: false }).texto).toBe('');
  // The `s` flag lets `.*` cross lines, so this fixes the opening, one screen and the order of the
  // parts without listing every screen.
  expect(capacidadesPara('¿dónde está el corte?', { conFijo: false }).texto).toMatch(
    /^\nPANTALLAS Y VENTANAS.*\n- ir-pos: Punto de venta — Cobrar al cliente\n.*\n\nLO QUE PIDE SUENA A: cerrar_caja\. Si/s,
  );
});

it.each(['ir-inventario', 'inventario', ' Inventario '])('«%s» es la misma pantalla', (nombre) => {
  expect(buscarPantalla(nombre)?.id).toBe('ir-inventario');
});
