import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { cliente } from '../../../../reglas/clientes/ejemplos.prueba.ts';
import { campo, dibujar, escribir, teclear, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { ElegirClienteCobro } from './ElegirClienteCobro.tsx';

const DEBEN = { Mariana: 500, 'Juan Ruiz': 90, 'Juan Pérez': 50, Ana: 10 };
const CLIENTES = Object.entries(DEBEN).map(([nombre, deuda]) => cliente({ id: nombre, nombre, deuda }));

/** Lo que otra caja le cobra a Juan Ruiz entre dos teclas: ya debe menos que el otro Juan. */
const OTRA_CAJA = 'otra caja';
const QUIEN = '¿A quién se le fía?';
/** El ratón pasa encima del último de la lista. */
const RATON = 'ratón';

function pasarElRaton(): void {
  const movimiento = new PointerEvent('pointermove', { bubbles: true, movementX: 3 });
  act(() => void [...document.querySelectorAll('.cli')].at(-1)?.dispatchEvent(movimiento));
}

/** Lo que dice el título, o a quién se eligió. */
function alFiarle(clientes: typeof CLIENTES, texto: string, teclas: readonly string[]): string[] {
  const [onElegir, onNuevo] = [vi.fn(), vi.fn()];
  const con = (libreta: typeof CLIENTES) => (
    <ElegirClienteCobro clientes={libreta} {...{ onElegir, onNuevo }} valor="" nuevo={false} nombreNuevo="" />
  );
  const poner = dibujar(con(clientes));
  const buscador = campo('Buscar cliente de la libreta');
  escribir(buscador, texto);
  buscador.focus();
  return teclas.map((tecla) => {
    if (tecla === OTRA_CAJA)
      poner(con(clientes.map((c) => (c.id === 'Juan Ruiz' ? { ...c, deuda: 20 } : c))));
    else if (tecla === RATON) pasarElRaton();
    else teclear(tecla);
    const [elegido] = onElegir.mock.lastCall ?? [];
    const [nuevo] = onNuevo.mock.lastCall ?? [];
    if (nuevo !== undefined) return `alta de ${nuevo}`;
    return elegido ?? uno('.cli-titulo h4').textContent;
  });
}

test.each([
  ['ana', ['Enter'], ['Ana']],
  ['juan', ['Enter', 'Enter'], ['¿A Juan Ruiz?', 'Juan Ruiz']],
  ['juan', ['Enter', 'ArrowDown', 'Enter'], ['¿A Juan Ruiz?', '¿A Juan Pérez?', 'Juan Pérez']],
  ['juan', ['ArrowDown', 'Enter'], ['¿A Juan Pérez?', 'Juan Pérez']],
  ['', ['Enter', 'Enter'], ['¿A Mariana?', 'Mariana']],
  // Se toma a quien se preguntó, en el lugar que esté; si ya se marcó a otro, se pregunta otra vez.
  ['juan', ['Enter', OTRA_CAJA, 'Enter'], ['¿A Juan Ruiz?', '¿A Juan Ruiz?', 'Juan Ruiz']],
  ['juan', ['Enter', RATON, 'Enter', 'Enter'], ['¿A Juan Ruiz?', QUIEN, '¿A Juan Pérez?', 'Juan Pérez']],
  ['betto', ['Enter', 'Enter'], ['Nadie con «betto» en la libreta', 'alta de betto']],
])('al fiar, con «%s» y %j', (texto, teclas, pasa) => {
  expect(alFiarle(CLIENTES, texto, teclas)).toEqual(pasa);
});

test('con la libreta vacía, el primer Enter da de alta', () => {
  expect(alFiarle([], 'chayo', ['Enter'])).toEqual(['alta de chayo']);
});

test('después de preguntar, un monto no se escribe en el nombre, y una letra sí', () => {
  alFiarle(CLIENTES, 'juan', ['Enter']);
  const buscador = campo('Buscar cliente de la libreta');
  teclear('2');
  expect(document.activeElement).not.toBe(buscador);
  teclear(' ');
  expect(document.activeElement).toBe(buscador);
});
