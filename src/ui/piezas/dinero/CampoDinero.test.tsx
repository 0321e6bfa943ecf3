/*
 * Checks when money and number fields select their content: a frame after focus, or on the render
 * that brings a late value. Both tests count calls to a spy on the native select method.
 */
import { expect, it, vi } from 'vitest';
import { Entrada } from '../controles/Campo.tsx';
import { dibujar, escribir, uno } from '../pruebas/dibujar.tsx';
import { CampoDinero } from './CampoDinero.tsx';

it('al entrar marca el monto escrito, salvo que el foco ya se haya ido', async () => {
  const marcar = vi.spyOn(HTMLInputElement.prototype, 'select');
  const cuadro = () => new Promise((listo) => requestAnimationFrame(listo));
  dibujar(
    <>
      <CampoDinero id="costo" defaultValue="31.00" />
      <CampoDinero id="precio" />
    </>,
  );
  uno('#costo').focus();
  await cuadro();
  expect(marcar.mock.contexts).toEqual([uno('#costo')]);
  // The focus leaves costo again before the frame runs, so its pending selection must be skipped
  // and the count stays at one.
  uno('#precio').focus();
  uno('#costo').focus();
  uno('#precio').focus();
  await cuadro();
  expect(marcar).toHaveBeenCalledOnce();
});

it.each([
  ['un monto', (value: string) => <CampoDinero value={value} onChange={() => {}} />],
  ['una cifra', (value: string) => <Entrada type="number" value={value} onChange={() => {}} />],
])('marca también %s que llega después de entrar, pero no lo que se está tecleando', (_, con) => {
  // The spy may still carry calls from the test above, so its count is cleared.
  const marcar = vi.spyOn(HTMLInputElement.prototype, 'select').mockClear();
  const otraVez = dibujar(con(''));
  const campo = uno<HTMLInputElement>('input');
  campo.focus();
  otraVez(con('25.00'));
  expect(marcar).toHaveBeenCalledOnce();
  // Once the person types, a new value must not be selected, or the next digit would replace it.
  escribir(campo, '26');
  otraVez(con('26'));
  expect(marcar).toHaveBeenCalledOnce();
});
