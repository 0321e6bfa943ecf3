/*
 * Drives useLectorDeCodigos with synthetic key events and checks what it reads, what it blocks and
 * what is left in a text field. Two clocks are in play: reloj supplies the time stamped on a key,
 * while vitest's fake timers decide when pending work runs, so moving one does not move the other.
 * pasar sends a code plus its Enter and copies into the field the characters nobody prevented.
 * Mostrador mounts the hook beside that field and routes its callbacks into the shared mocks and
 * intentos.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { esperarPantalla } from '../../../state/navegacion/navegacion.ts';
import { dibujar, teclear, uno } from '../pruebas/dibujar.tsx';
import type { IntentoDeLectura } from './lector.ts';
import { useLectorDeCodigos } from './useLectorDeCodigos.ts';

const CODIGO = '0450012345678';
/**
 * Moves only forward and is not reset between tests. The 5,000 ms added before each one is far
 * beyond DESCANSO_MS (250), so keys from one test cannot join those of the next.
 */
let reloj = 10_000;

/**
 * Teclea los dígitos con las pausas dadas (la última es la del Enter) y escribe los que nadie detuvo. Todos
 * llegan en el mismo instante, como después de un rato ocupada: solo la hora de cada tecla los distingue.
 */
function pasar(digitos: string, pausas: number | readonly number[], caracteres = digitos): KeyboardEvent {
  const campo = document.activeElement as HTMLInputElement;
  // The wait after character i, so a 13-digit code needs 13 values: 12 gaps and the one before
  // Enter. A list that runs short falls back to 20 ms.
  const pausa = (i: number) => (typeof pausas === 'number' ? pausas : (pausas[i] ?? 20));
  [...digitos].forEach((digito, i) => {
    if (i > 0) reloj += pausa(i - 1);
    const evento = teclear(caracteres[i]!, { code: `Digit${digito}`, t: reloj });
    // Dispatched events do not type by themselves, so this stands in for the browser's default
    // action. The instanceof check covers runs with nothing focused, where the active element is
    // the body.
    if (!evento.defaultPrevented && campo instanceof HTMLInputElement) campo.value += caracteres[i];
  });
  reloj += pausa(digitos.length - 1);
  return teclear('Enter', { code: 'Enter', t: reloj });
}

const leido = vi.fn<(codigo: string) => void>();
const layout = vi.fn();
const intentos: IntentoDeLectura['veredicto'][] = [];

const Mostrador = () => {
  useLectorDeCodigos((codigo) => leido(codigo), {
    onLayout: ({ sugerido }) => layout(sugerido),
    onIntento: ({ veredicto }) => intentos.push(veredicto),
  });
  return <input id="buscar" defaultValue="azú" />;
};

beforeEach(() => {
  reloj += 5_000;
  vi.useFakeTimers();
});
afterEach(() => {
  // Pending timers run out before the real ones return, so nothing held in one test leaks into the
  // next. intentos is a plain array that clearAllMocks does not reach, so it is emptied by hand.
  vi.runAllTimers();
  vi.useRealTimers();
  vi.clearAllMocks();
  intentos.length = 0;
});

describe('useLectorDeCodigos', () => {
  const uniforme = (pausa: number) => Array.from({ length: 13 }, () => pausa);
  const conPausas = (...lentas: number[]) => [...lentas, ...uniforme(20)].slice(0, 13);

  // With gaps of mostly 20 ms, loQueCabe gives max(45, 32) = 45, so a 150 splits the keys, yet it
  // stays under ATRASO_MS (180) and delLector still goes back to the first digit. At a uniform 150
  // the pace itself is over 75 and nothing counts as a code.
  it.each([
    ['una lectura pareja', uniforme(20), true],
    ['una computadora ocupada que atrasa una tecla', conPausas(20, 20, 150), true],
    ['otra que atrasa dos', conPausas(20, 20, 150, 20, 20, 150), true],
    ['alguien tecleando', uniforme(300), false],
    ['alguien tecleando rápido', uniforme(150), false],
  ])('%s', (_, pausas, esLectura) => {
    dibujar(<Mostrador />);
    uno('#buscar').focus();
    const enter = pasar(CODIGO, pausas);
    expect(leido.mock.calls).toEqual(esLectura ? [[CODIGO]] : []);
    if (esLectura) expect(enter.defaultPrevented).toBe(true);
    expect(uno<HTMLInputElement>('#buscar').value).toBe(esLectura ? 'azú' : `azú${CODIGO}`);
  });

  it.each([
    ['todo elegido, lo que siga lo reemplaza', 0, 3],
    ['una parte elegida, lo que siga se agrega', 1, 0],
  ])('después de un código, en un campo con %s', (_, desde, elegidas) => {
    dibujar(<Mostrador />);
    const campo = uno<HTMLInputElement>('#buscar');
    campo.focus();
    campo.setSelectionRange(desde, 3);
    pasar(CODIGO, 20);
    expect(campo.value).toBe('azú');
    expect(campo.selectionEnd! - campo.selectionStart!).toBe(elegidas);
  });

  it('un código corto se escribe completo y su Enter no aprieta nada', () => {
    dibujar(<Mostrador />);
    uno('#buscar').focus();
    // Five digits fall short of LARGO_MINIMO (6), so they stay as text, but gaps of 20 ms are
    // machine-fast and that is enough to block the Enter.
    expect(pasar('04500', 20).defaultPrevented).toBe(true);
    expect(uno<HTMLInputElement>('#buscar').value).toBe('azú04500');
    expect(intentos).toEqual(['humano']);
  });

  it.each([
    ['12', 120],
    ['250', 90],
  ])('una cantidad tecleada de prisa (%s) se escribe y su Enter vale', (cantidad, pausa) => {
    dibujar(<Mostrador />);
    uno('#buscar').focus();
    expect(pasar(cantidad, pausa).defaultPrevented).toBe(false);
    expect(uno<HTMLInputElement>('#buscar').value).toBe(`azú${cantidad}`);
    // Quien cuenta con el lector en la otra mano pasa el siguiente enseguida.
    reloj += 60;
    pasar(CODIGO, 20);
    expect(leido).toHaveBeenCalledWith(CODIGO);
  });

  it('sin Enter, lo retenido vuelve al campo; el resto de un código partido no se toma por otro', () => {
    dibujar(<Mostrador />);
    uno('#buscar').focus();
    for (const digito of '045') {
      const evento = teclear(digito, { code: `Digit${digito}`, t: reloj });
      if (!evento.defaultPrevented) uno<HTMLInputElement>('#buscar').value += digito;
      reloj += 20;
    }
    vi.advanceTimersByTime(180);
    expect(uno<HTMLInputElement>('#buscar').value).toBe('azú045');
    // The loop left reloj 20 ms past the last digit, so the gap is 220, over ATRASO_MS. The ten
    // digits that follow are long enough to pass as a code; delLector rejects them because the
    // three before the rest were machine-fast.
    reloj += 200;
    pasar('0012345678', 20);
    expect(leido).not.toHaveBeenCalled();
  });

  it('un Enter que tarda todavía lee el código que ya se había quedado escrito', () => {
    dibujar(<Mostrador />);
    const campo = uno<HTMLInputElement>('#buscar');
    campo.focus();
    for (const digito of CODIGO) {
      const evento = teclear(digito, { code: `Digit${digito}`, t: reloj });
      if (!evento.defaultPrevented) campo.value += digito;
      reloj += 20;
    }
    vi.advanceTimersByTime(200);
    expect(campo.value).toBe(`azú${CODIGO}`);
    // This is 220 ms after the last digit, still within the DESCANSO_MS (250) allowed at a fast
    // pace. The code already written has to be taken back out of the field.
    expect(teclear('Enter', { t: reloj + 200 }).defaultPrevented).toBe(true);
    expect(leido.mock.calls).toEqual([[CODIGO]]);
    expect(campo.value).toBe('azú');
  });

  it('donde casi todo es de un lector, la primera cifra se escribe al siguiente cuadro si viene sola', () => {
    dibujar(<Mostrador />);
    const campo = uno<HTMLInputElement>('#buscar');
    campo.dataset.esperaLecturas = '';
    campo.focus();
    const alEscribir = vi.fn();
    campo.addEventListener('input', alEscribir);
    pasar(CODIGO, 5);
    expect(leido).toHaveBeenCalledWith(CODIGO);
    expect(alEscribir).not.toHaveBeenCalled();

    reloj += 1000;
    teclear('7', { code: 'Digit7', t: reloj });
    vi.advanceTimersByTime(16);
    expect(campo.value).toBe('azú7');
    // Lo que se apriete antes de ese cuadro no se le adelanta.
    reloj += 300;
    teclear('5', { code: 'Digit5', t: reloj });
    expect(teclear('Enter', { t: reloj + 100 }).defaultPrevented).toBe(false);
    expect(campo.value).toBe('azú75');
  });

  it('una cantidad tecleada justo antes de pasar el producto no es parte de su código', () => {
    dibujar(<Mostrador />);
    uno('#buscar').focus();
    // At a 5 ms pace the limit is 45, so the gaps of 90 and 150 make chunks start at positions 0,
    // 1 and 2. The last one holds 13 digits with a matching check digit, which leaves 12 in the
    // field.
    pasar('127501055310555', [90, 150, ...uniforme(5)]);
    expect(leido.mock.calls).toEqual([['7501055310555']]);
    expect(uno<HTMLInputElement>('#buscar').value).toBe('azú12');
  });

  it.each([
    ['', '17501055310248'],
    ['100', '17501055310248'],
    ['200', '7501055310241'],
  ])('de un lector lento, tras teclear "%s", también entra completo el %s', (tecleado, codigo) => {
    dibujar(<Mostrador />);
    const campo = uno<HTMLInputElement>('#buscar');
    campo.focus();
    // 180 equals ATRASO_MS without passing it, so it does not count as a rest. At a pace of 50 the
    // limit is 80, and it is the 90s and the 180 going over it that separate the quantity from the
    // code.
    const antes = [...tecleado].map((_, i) => (i === tecleado.length - 1 ? 180 : 90));
    pasar(tecleado + codigo, [...antes, ...[...codigo].map(() => 50)]);
    expect(leido.mock.calls).toEqual([[codigo]]);
    expect(campo.value).toBe(`azú${tecleado}`);

    // El campo que lo pide se queda con él.
    reloj += 1000;
    campo.dataset.recibeCodigo = '';
    campo.value = '';
    pasar(codigo, 50);
    vi.advanceTimersByTime(100);
    expect(campo.value).toBe(codigo);
  });

  it('un código que empezó fuera de un campo entra completo aunque el cursor llegue a medio camino', () => {
    dibujar(<Mostrador />);
    [...CODIGO].forEach((digito, i) => {
      if (i === 4) uno('#buscar').focus();
      reloj += i === 4 ? 100 : 5;
      teclear(digito, { code: `Digit${digito}`, t: reloj });
    });
    teclear('Enter', { t: reloj + 5 });
    expect(leido.mock.calls).toEqual([[CODIGO]]);
    expect(uno<HTMLInputElement>('#buscar').value).toBe('azú');
  });

  it.each([
    ['a medio código', true],
    ['después', false],
  ])(
    'lo que se ve %s no se queda con las primeras cifras, aunque las demás lleguen tarde',
    async (_, aMedias) => {
      dibujar(<Mostrador />);
      uno('#buscar').focus();
      const yaSeVe = esperarPantalla('ventana');
      for (const [i, digito] of [...CODIGO].entries()) {
        reloj += 5;
        teclear(digito, { code: `Digit${digito}`, t: reloj });
        if (i !== 1) continue;
        // The timers advance 100 ms in all after the second digit, while the third is stamped just
        // 5 ms later: the keys were quick and their delivery slow.
        await vi.advanceTimersByTimeAsync(60);
        if (aMedias) yaSeVe();
        await vi.advanceTimersByTimeAsync(40);
      }
      teclear('Enter', { t: reloj + 5 });
      yaSeVe();
      await vi.advanceTimersByTimeAsync(100);
      expect(leido.mock.calls).toEqual([[CODIGO]]);
      expect(uno<HTMLInputElement>('#buscar').value).toBe('azú');
    },
  );

  it('un código pegado al anterior, como los manda un lector que los guardó, entra completo', () => {
    dibujar(<Mostrador />);
    pasar(CODIGO, 4);
    reloj += 4;
    pasar('7501055310241', 4);
    expect(leido.mock.calls).toEqual([[CODIGO], ['7501055310241']]);
  });

  it('con dos Enter al final, el segundo tampoco aprieta nada', () => {
    dibujar(<Mostrador />);
    pasar('123456', 20);
    expect(teclear('Enter', { t: reloj + 10 }).defaultPrevented).toBe(true);
  });

  it.each([
    ['con Shift apretado, las cifras', '123456', '!"#$%&'],
    ['con las mayúsculas fijas, las letras', 'ABCDEF', 'abcdef'],
  ])('%s son las mismas', (_, codigo, caracteres) => {
    dibujar(<Mostrador />);
    [...codigo].forEach((tecla, i) => {
      reloj += 10;
      const code = /\d/.test(tecla) ? `Digit${tecla}` : `Key${tecla}`;
      // With shiftKey reported, the physical key decides: a Digit4 that arrives as $ is read as 4,
      // with no layout notice.
      teclear(caracteres[i]!, { code, shiftKey: true, t: reloj });
    });
    teclear('Enter', { t: reloj + 10 });
    expect(leido.mock.calls).toEqual([[codigo]]);
    expect(layout).not.toHaveBeenCalled();
  });

  it('con el teclado en otro idioma avisa los dígitos que eran', () => {
    dibujar(<Mostrador />);
    // The same characters as in the table above but without shiftKey, so Shift cannot explain
    // them. The digits go to onLayout and no scan is reported.
    pasar('123456', 20, '!"#$%&');
    expect(layout.mock.calls).toEqual([['123456']]);
    expect(leido).not.toHaveBeenCalled();
  });
});
