/*
 * Drives the keyboard guard with synthetic keys on the body, then focuses an input and signals
 * arrival, checking which keys reached the page and that nothing held back is typed later.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { empezarGuia, estadoDeGuia } from '../../state/guia.ts';
import { cuidarCamino } from './cuidarCamino.ts';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it.each([
  ['Escape', []],
  ['F4', ['F4']],
])(
  '%s detiene el camino y se olvida lo que se había adelantado; solo el atajo sigue al suyo',
  async (tecla, siguen) => {
    document.body.innerHTML = '<input>';
    const apretadas: string[] = [];
    document.body.onkeydown = ({ key }) => void apretadas.push(key);
    empezarGuia(['Inventario']);
    const llegar = cuidarCamino(({ key }) => key === 'F4');
    for (const key of ['P', 'a', tecla])
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
    const campo = document.querySelector('input')!;
    campo.focus();
    llegar();
    // Fake timers are drained first, so the assertions see the guide fully closed and any delayed
    // typing already done.
    await vi.runAllTimersAsync();
    expect(apretadas).toEqual(siguen);
    expect(estadoDeGuia().activo).toBe(false);
    expect(campo.value).toBe('');
  },
);
