/*
 * Tests the guided dialog with a small one-step flow that asks for a colour and a note. Each test
 * builds the flow with its own overrides, opens it in a test store and acts through keys, scans or
 * clicks. Between them they check keyboard answers against scanned codes, retrying after a
 * cancelled save, and what happens when saving throws or an objection exists.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import { boton, dibujar, escanear, teclear, textos, tocar, uno } from '../../piezas/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { ElegirUna } from './campos/Elegir.tsx';
import { CampoTexto } from './campos/Textos.tsx';
import { DialogoGuiado } from './DialogoGuiado.tsx';
import type { FlujoGuiado, PropiedadesDePaso, ResultadoFlujo } from './tipos.ts';

const LISTO: ResultadoFlujo = { ok: true, mensaje: 'Listo', destino: null };

/**
 * Has both a text input and option buttons, so a scan can be tried with the focus on either kind
 * of element.
 */
const DeCual = ({ datos, set }: PropiedadesDePaso) => (
  <>
    <CampoTexto clave="nota" etiqueta="Nota" datos={datos} set={set} />
    <ElegirUna
      opciones={[
        { id: 'rojo', titulo: 'Rojo' },
        { id: 'azul', titulo: 'Azul' },
      ]}
      valor={datos.color}
      onElegir={(color) => set({ color })}
    />
  </>
);

/**
 * The overrides are spread last and replace whole properties: passing pasos would drop the default
 * step, not add to it.
 */
const flujo = (mas: Partial<FlujoGuiado> = {}): FlujoGuiado => ({
  id: 'prueba',
  titulo: 'Prueba',
  rapido: true,
  exito: 'Hecho',
  inicial: () => ({ color: null, nota: '' }),
  derivar: () => null,
  pasos: [
    {
      id: 'color',
      titulo: '¿De cuál?',
      ayuda: '',
      aplica: () => true,
      completo: ({ color }) => color !== null,
      Campo: DeCual,
    },
  ],
  // The three values cover a null, an empty text and a zero. The first test expects only the 0 to
  // be listed at the start, so a zero must count as an answer.
  resumen: ({ color, nota }) => [
    { clave: 'color', etiqueta: 'Color', valor: color as string },
    { clave: 'nota', etiqueta: 'Nota', valor: nota as string },
    { clave: 'cuantos', etiqueta: 'Cuántos', valor: 0 },
  ],
  ejecutar: () => LISTO,
  ...mas,
});

function abrir(cual: FlujoGuiado, confirmar = false) {
  const [onTerminar, onCancelar] = [vi.fn(), vi.fn()];
  dibujar(
    abrirTienda().con(
      <DialogoGuiado flujo={cual} confirmar={confirmar} onTerminar={onTerminar} onCancelar={onCancelar} />,
    ),
  );
  return { onTerminar, onCancelar };
}

// The scanned code starts with 2, the same key that picks the second option, so this shows that a
// burst of digits is told apart from a single key press.
it('se contesta con números y un código leído no contesta nada', async () => {
  abrir(flujo());
  expect(textos('.ag-resumen li strong')).toEqual(['0']);
  for (const lugar of ['input', '.ag-opcion']) {
    uno(lugar).focus();
    escanear('2501055300075');
    expect(boton('Siguiente').disabled).toBe(true);
  }
  teclear('2', { code: 'Digit2' });
  // Un instante, por si empezaba un código.
  await act(() => new Promise((seguir) => setTimeout(seguir, 50)));
  expect(textos('.ag-resumen li strong')).toEqual(['azul', '0']);
  expect(boton('Siguiente').disabled).toBe(false);
});

it('autoriza una sola vez, y quien cierra la ventana de guardar puede volver a intentarlo', async () => {
  const respuestas: ResultadoFlujo[] = [{ ...LISTO, ok: false, codigo: 'Cancelado' }, LISTO];
  // The mock has already recorded the current call when this runs, hence the -1: the first call
  // gets the cancelled result and the second gets LISTO.
  const ejecutar = vi.fn(async () => respuestas[ejecutar.mock.calls.length - 1]!);
  const { onTerminar } = abrir(flujo({ ejecutar }), true);
  for (const veces of [1, 2]) {
    tocar(boton('Autorizar'));
    // An empty async act lets the resolved promise and its state updates settle before the count
    // is checked.
    await act(async () => {});
    expect(ejecutar).toHaveBeenCalledTimes(veces);
  }
  expect(onTerminar).not.toHaveBeenCalled();
  // Mientras la revisión se va, su botón todavía está.
  tocar(uno('.ag-revision .btn-primary'));
  expect(ejecutar).toHaveBeenCalledTimes(2);
});

it('lo que falla al guardar lo dice y no se repite; con una objeción no se intenta', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const ejecutar = vi.fn(() => {
    throw new Error('sin disco');
  });
  const { onTerminar } = abrir(flujo({ ejecutar }), true);
  act(() => boton('Autorizar').click());
  expect(onTerminar).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ ok: false }));

  abrir(flujo({ titulo: 'Otra', objecion: () => 'La caja está cerrada.' }), true);
  // The title label picks out this dialog. The :disabled selector also matches a button disabled
  // by an enclosing fieldset, which the button's own property would not show.
  expect(uno('[aria-label="Otra"] .btn-primary').matches(':disabled')).toBe(true);
});
