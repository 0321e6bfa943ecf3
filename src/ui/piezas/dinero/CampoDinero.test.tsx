import { expect, it, vi } from 'vitest';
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
  uno('#precio').focus();
  uno('#costo').focus();
  uno('#precio').focus();
  await cuadro();
  expect(marcar).toHaveBeenCalledOnce();
});

it('marca también el monto que llega después de entrar, pero no lo que se está tecleando', () => {
  const marcar = vi.spyOn(HTMLInputElement.prototype, 'select').mockClear();
  const otraVez = dibujar(<CampoDinero value="" onChange={() => {}} />);
  const campo = uno<HTMLInputElement>('input');
  campo.focus();
  otraVez(<CampoDinero value="25.00" onChange={() => {}} />);
  expect(marcar).toHaveBeenCalledOnce();
  escribir(campo, '26');
  otraVez(<CampoDinero value="26" onChange={() => {}} />);
  expect(marcar).toHaveBeenCalledOnce();
});
