/*
 * Checks how the weight field guesses between kilos and grams, when it stops guessing, and how the
 * amount in the system moves the limit.
 */
import { expect, test, vi } from 'vitest';
import { dibujar, escribir, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { CampoPeso } from './CampoPeso.tsx';

test('entiende si son kilos o gramos hasta que alguien lo diga', () => {
  const onChangeKg = vi.fn();
  const otraVez = dibujar(<CampoPeso valorKg={null} onChangeKg={onChangeKg} />);
  const campo = uno<HTMLInputElement>('input');
  const probar = (texto: string) => {
    escribir(campo, texto);
    const [kilos] = onChangeKg.mock.lastCall!;
    // The reported kilos are passed back as the new value, as a parent holding the state would do,
    // and the typed text must survive that.
    otraVez(<CampoPeso valorKg={kilos} onChangeKg={onChangeKg} />);
    return [kilos, document.querySelector('.campo-peso p')?.textContent];
  };
  expect(probar('250')).toEqual([0.25, '= 0.25 kg · supuesto, puedes cambiarlo']);
  expect(probar('0.5')).toEqual([0.5, '= 0.5 kg (500 g) · supuesto, puedes cambiarlo']);
  expect(probar('99')[0]).toBe(99);
  expect(probar('100')[0]).toBe(0.1);
  // The first tab is kilos: the "100" just read as 0.1 kg becomes 100 kg, and from then on 250
  // stays in kilos.
  tocar(uno('.mv-pestana'));
  expect(onChangeKg).toHaveBeenLastCalledWith(100, '100');
  expect(probar('250')).toEqual([250, '= 250 kg']);
  otraVez(<CampoPeso valorKg="" onChangeKg={onChangeKg} />);
  expect(campo.value).toBe('');
});

// Grams need a number of at least 100 and above twice the stock: with 60 kg, 120 is still kilos
// and 121 becomes 0.121.
test.each([
  [1000, '998.5', 998.5],
  [60, '120', 120],
  [60, '121', 0.121],
])('con %s kg en el sistema, «%s» son %s kg', (hay, escrito, kilos) => {
  const onChangeKg = vi.fn();
  dibujar(<CampoPeso valorKg={null} hay={hay} onChangeKg={onChangeKg} />);
  escribir(uno('input'), escrito);
  expect(onChangeKg).toHaveBeenLastCalledWith(kilos, escrito);
});
