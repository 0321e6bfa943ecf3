/*
 * Draws money and number inputs and checks two behaviours: when their content gets selected, and
 * when an amount is reported as too large. A spy on the native `select` stands in for the
 * selection itself. Calling what `dibujar` returned redraws with new props, as a parent that
 * controls the value would.
 */
import { expect, it, vi } from 'vitest';
import { Entrada } from '../controles/Campo.tsx';
import { dibujar, escribir, uno } from '../pruebas/dibujar.tsx';
import { CampoDinero } from './CampoDinero.tsx';

it('al entrar marca el monto escrito: lo que se teclea enseguida toma su lugar', () => {
  const marcar = vi.spyOn(HTMLInputElement.prototype, 'select');
  dibujar(
    <>
      <CampoDinero id="costo" defaultValue="31.00" />
      <CampoDinero id="precio" />
    </>,
  );
  uno('#precio').focus();
  uno('#costo').focus();
  // `contexts` holds the input each call ran on, so the empty `#precio`, focused first, must leave
  // no trace.
  expect(marcar.mock.contexts).toEqual([uno('#costo')]);
});

it.each([
  ['un monto', (value: string) => <CampoDinero value={value} onChange={() => {}} />],
  ['una cifra', (value: string) => <Entrada type="number" value={value} onChange={() => {}} />],
])('marca también %s que llega después de entrar, pero no lo que se está tecleando', (_, con) => {
  // If an earlier case left the method spied, `spyOn` returns that same spy with its old calls;
  // `toHaveBeenCalledOnce` needs the count at zero.
  const marcar = vi.spyOn(HTMLInputElement.prototype, 'select').mockClear();
  const otraVez = dibujar(con(''));
  const campo = uno<HTMLInputElement>('input');
  campo.focus();
  otraVez(con('25.00'));
  expect(marcar).toHaveBeenCalledOnce();
  escribir(campo, '26');
  otraVez(con('26'));
  expect(marcar).toHaveBeenCalledOnce();
});

it('dice que una cifra es demasiado', () => {
  const otraVez = dibujar(<CampoDinero value="9999999" onChange={() => {}} />);
  expect(document.querySelector('[role="alert"]')).toBeNull();
  otraVez(<CampoDinero value="75010553" onChange={() => {}} />);
  expect(uno('[role="alert"]').textContent).toBe('Es demasiado: revisa la cifra.');
});
