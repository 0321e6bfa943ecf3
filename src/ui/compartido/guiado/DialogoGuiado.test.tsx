/*
 * Exercises the guided dialog from the outside: keys, touches and scans go in, and the summary,
 * the headings, the buttons and the callbacks are read back. A small one-step flow is the base,
 * and tests replace just the pieces they care about before mounting it in a test store. Timing
 * matters throughout: digits are held for an instant in case they begin a scanned code, steps take
 * time to leave, and the review tests replace performance.now with a clock that only moves forward
 * from one test to the next.
 */
import { act } from 'react';
import { expect, it, vi } from 'vitest';
import {
  alObedecer,
  alRato,
  boton,
  campo,
  dibujar,
  escanear,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { ElegirDeLista } from './campos/Buscadores.tsx';
import { ElegirUna, ElegirVarias } from './campos/Elegir.tsx';
import { PreguntaAparte } from './campos/PreguntaAparte.tsx';
import { CampoTexto } from './campos/Textos.tsx';
import { DialogoGuiado } from './DialogoGuiado.tsx';
import type { FlujoGuiado, PropiedadesDePaso, ResultadoFlujo } from './tipos.ts';

const LISTO: ResultadoFlujo = { ok: true, mensaje: 'Listo', destino: null };

const DeNota = ({ datos, set }: PropiedadesDePaso) => (
  <CampoTexto clave="nota" etiqueta="Nota" datos={datos} set={set} />
);

const DeColor = ({ datos, set }: PropiedadesDePaso) => (
  <ElegirUna
    opciones={[
      { id: 'rojo', titulo: 'Rojo' },
      { id: 'azul', titulo: 'Azul' },
    ]}
    valor={datos.color}
    onElegir={(color) => set({ color })}
  />
);

/**
 * A text field and options in the same step, so a digit could be either written or taken as a
 * choice.
 */
const DeCual = (propiedades: PropiedadesDePaso) => (
  <>
    <DeNota {...propiedades} />
    <DeColor {...propiedades} />
  </>
);

/**
 * The second question exists only while something is marked in the first, so answering one changes
 * which keys and which focus the step offers.
 */
const DosPreguntas = ({ datos, set }: PropiedadesDePaso) => (
  <>
    <ElegirVarias
      opciones={['sal', 'limon'].map((id) => ({ id, titulo: id }))}
      valores={datos.con as string[]}
      onCambiar={(con) => set({ con })}
    />
    {(datos.con as string[]).length > 0 && (
      <PreguntaAparte titulo="¿De cuál?">
        <ElegirUna
          opciones={['rojo', 'azul'].map((id) => ({ id, titulo: id }))}
          valor={datos.color}
          onElegir={(color) => set({ color })}
        />
      </PreguntaAparte>
    )}
  </>
);

/**
 * Searching for "i" leaves two of these eleven, "i" and "Límite", in that order.
 */
const MUCHOS = [...'abcdefghij', 'Límite'].map((nombre) => ({ id: nombre, nombre }));
const DeMuchos = ({ datos, set }: PropiedadesDePaso) => (
  <ElegirDeLista clave="color" lista={MUCHOS} datos={datos} set={set} />
);

/**
 * The overrides are spread last and replace whole properties: passing pasos discards the default
 * step instead of merging with it.
 */
const flujo = (mas: Partial<FlujoGuiado> = {}): FlujoGuiado => ({
  id: 'prueba',
  titulo: 'Prueba',
  rapido: true,
  exito: 'Hecho',
  // The colour can come from what was known beforehand; without it, it starts as null and the only
  // step is incomplete.
  inicial: ({ color = null }) => ({ color, nota: '' }),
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
  // An unanswered colour or note leaves no row on screen, but the 0 must: the first test expects
  // exactly ['0'] at the start.
  resumen: ({ color, nota }) => [
    { clave: 'color', etiqueta: 'Color', valor: color as string },
    { clave: 'nota', etiqueta: 'Nota', valor: nota as string },
    { clave: 'cuantos', etiqueta: 'Cuántos', valor: 0 },
  ],
  ejecutar: () => LISTO,
  ...mas,
});

/** Lo que solo falta autorizar ya sabe de cuál. */
function abrir(cual: FlujoGuiado, confirmar = false) {
  const [onTerminar, onCancelar] = [vi.fn(), vi.fn()];
  const previo = confirmar ? { color: 'rojo' } : {};
  dibujar(
    abrirTienda().con(
      <DialogoGuiado flujo={cual} previo={previo} {...{ confirmar, onTerminar, onCancelar }} />,
    ),
  );
  return { onTerminar, onCancelar };
}

// Runs the same scan twice, first with the focus in the text field and then on an option, and only
// afterwards presses a real digit.
it('se contesta con números y un código leído no contesta nada', async () => {
  abrir(flujo());
  expect(textos('.ag-resumen li strong')).toEqual(['0']);
  for (const lugar of ['input', '.ag-opcion']) {
    uno(lugar).focus();
    // Las teclas de las opciones se ven solo donde eligen.
    expect(uno('.ag-vista').hasAttribute('data-escribe')).toBe(lugar === 'input');
    // The code contains a 2 and a 1, which would choose a colour if its digits were taken one by
    // one.
    escanear('2501055300075');
    expect(boton('Siguiente').disabled).toBe(true);
  }
  teclear('2', { code: 'Digit2' });
  // Un instante, por si empezaba un código.
  await alObedecer();
  // There is no row for the note, so the code read while the text field had the focus was not left
  // written there.
  expect(textos('.ag-resumen li strong')).toEqual(['azul', '0']);
  expect(boton('Siguiente').disabled).toBe(false);
});

// One Enter opens the dialog and another comes 60 ms later, when the focus is already on the first
// option; it must not count as an answer.
it('el segundo Enter de quien la abrió con Enter no elige nada', async () => {
  const alAbrir = performance.now();
  teclear('Enter', { t: alAbrir });
  // With options alone in the step, the initial focus falls on "Rojo" instead of on a text field.
  abrir(flujo({ pasos: [{ ...flujo().pasos[0]!, Campo: DeColor }] }));
  await act(() => new Promise(requestAnimationFrame));
  expect(document.activeElement?.textContent).toContain('Rojo');
  teclear('Enter', { t: alAbrir + 60 });
  expect(textos('.ag-resumen li strong')).toEqual(['0']);
});

// Each row gives the keys pressed during the change, the summary they must leave and the heading
// that must be showing. "2" alone answers and stays; "2" and Enter reach the review. The last row
// stamps its Enter with the present moment instead of using alRato(60), and it must choose
// nothing.
it.each([
  ['la contesta', ['2'], ['azul', '5', '0'], '¿De cuál?'],
  ['con su Enter, sigue adelante', ['2', 'Enter'], ['azul', '5', '0'], 'Revisa antes de guardar'],
  ['un Enter de más no elige nada', ['Enter'], ['5', '0'], '¿De cuál?', () => performance.now()],
])(
  'lo que se teclea mientras cambia la pregunta es de la que sigue: %s',
  async (_, teclas, queda, dice, hora = () => alRato(60)) => {
    const color = { ...flujo().pasos[0]!, Campo: DeColor };
    // Always complete, so an Enter in its field is enough to leave for the colour question.
    const nota = { ...color, id: 'nota', titulo: '¿Y la nota?', completo: () => true, Campo: DeNota };
    abrir(flujo({ pasos: [nota, color] }));
    escribir(campo('Nota'), '5');
    teclear('Enter');
    // Sent without waiting in between, so the keys arrive while the note is still on its way out.
    for (const tecla of teclas) teclear(tecla, { t: hora() });
    // Se va una pregunta, llega la otra con lo que la esperaba, y se va también.
    for (let vez = 0; vez < 3; vez++) await act(() => new Promise((seguir) => setTimeout(seguir, 250)));
    expect(textos('.ag-resumen li strong')).toEqual(queda);
    expect(uno('.ag-vista h3').textContent).toBe(dice);
  },
);

// Step one asks two things, with keys 1 and 2 for the first and 3 and 4 for the second. The second
// step is there only so that going forward can be seen in the counter.
it('las teclas de un paso se cuentan juntas; donde se marcan varias, Enter sigue adelante', async () => {
  Element.prototype.scrollIntoView ??= () => {};
  const { pasos } = flujo();
  abrir(
    flujo({
      // con has to start as a list, because the step reads its length on the first render.
      inicial: () => ({ con: [], color: null }),
      pasos: [
        { ...pasos[0]!, Campo: DosPreguntas },
        { ...pasos[0]!, id: 'otro' },
      ],
    }),
  );
  // The wait is part of the key press: a lone digit takes effect only once it is clear that no
  // code follows.
  const pulsar = async (tecla: string) => {
    teclear(tecla, { code: `Digit${tecla}` });
    await alObedecer();
  };
  await alObedecer();
  await pulsar('1');
  // Four options but three labels: "sal", already marked, shows none and still keeps number 1.
  // "limon" is 2, "rojo" 3 and "azul" 4.
  expect(textos('.ag-opcion .tecla')).toEqual(['2', '3', '4']);
  expect(document.activeElement?.textContent).toContain('rojo');
  // Quien volvió a la de arriba llega con Enter a lo que falta.
  uno('[aria-pressed="true"]').focus();
  // Enter on a marked option must not unmark it; it moves the focus to the question that is still
  // unanswered.
  teclear('Enter');
  expect(document.activeElement?.textContent).toContain('rojo');
  await pulsar('4');
  expect(textos('.ag-resumen li strong')).toEqual(['azul', '0']);
  // Si vuelve a salir ya contestada, Enter no la cambia.
  await pulsar('1');
  // The first press unmarked "sal" and took the second question away; this one marks it again, and
  // the question returns with "azul" still answered, because the colour was never cleared.
  await pulsar('1');
  expect(document.activeElement?.textContent).toContain('azul');

  uno('[aria-pressed="true"]').focus();
  // With both questions answered, the same Enter that earlier moved the focus now leads to the
  // next step.
  teclear('Enter');
  // Checked before the wait, while the old step is still leaving: the Enter that moved on did not
  // unmark anything.
  expect(textos('.es-elegida strong')).toContain('sal');
  await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  expect(uno('.ag-vista header small').textContent).toBe('Paso 2 de 2');
});

it('se busca sin acentos y, al elegir con el teclado, lo elegido se sigue viendo y Enter continúa', async () => {
  const { pasos } = flujo();
  abrir(flujo({ pasos: [{ ...pasos[0]!, Campo: DeMuchos }] }));
  escribir(campo('Busca por nombre'), 'i');
  campo('Busca por nombre').focus();
  // Salieron dos: falta decir cuál.
  teclear('Enter');
  // The results are "i" and "Límite", so 2 takes the second.
  teclear('2', { code: 'Digit2' });
  await alObedecer();
  // The chosen one is now first and the list behind it starts again at "a", so the search no
  // longer narrows it.
  expect(textos('.ag-opcion strong').slice(0, 2)).toEqual(['Límite', 'a']);
  teclear('Enter');
  await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  // Finalizar belongs to the review, which is where the second Enter should have led.
  boton('Finalizar');
});

// The second step counts as complete only while the colour is "rojo". Changing the colour to
// "azul" from the menu undoes that answer, so Listo leads to the second step; choosing "rojo"
// there makes both complete again and Listo returns to the review.
it('al corregir una respuesta, la que por eso ya no vale se pregunta otra vez', async () => {
  const { pasos } = flujo();
  abrir(
    flujo({
      inicial: () => ({ color: 'rojo', nota: 'x' }),
      pasos: [
        pasos[0]!,
        { ...pasos[0]!, id: 'nota', titulo: '¿Y la nota?', completo: ({ color }) => color === 'rojo' },
      ],
    }),
  );
  const dice = () => uno('.ag-vista h3').textContent;
  const tocarY = async (nombre: string) => {
    tocar(boton(nombre));
    await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  };
  await tocarY('Siguiente');
  await tocarY('Siguiente');
  await tocarY('Editar');
  // The first option of the menu is the first step, the colour.
  tocar(uno('.ag-opcion'));
  await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  tocar(uno('.ag-opcion:last-child'));
  await tocarY('Listo');
  expect(dice()).toBe('¿Y la nota?');
  // The second step reuses the same fields, so its first option is "rojo" as well.
  tocar(uno('.ag-opcion'));
  await tocarY('Listo');
  expect(dice()).toBe('Revisa antes de guardar');
});

// The step is complete only while the register is open. It is closed from the store once the
// review is already showing, so Finalizar must go back to the question without running anything,
// and colour and note must survive.
it('si otra caja movió lo que se contestó, al finalizar se pregunta otra vez y lo demás se queda', async () => {
  const { pasos } = flujo();
  const ejecutar = vi.fn(() => LISTO);
  const tienda = abrirTienda();
  tienda.t().abrirCaja(100);
  const cual = flujo({
    ejecutar,
    inicial: () => ({ color: 'rojo', nota: 'x' }),
    pasos: [{ ...pasos[0]!, completo: (_, __, { caja }) => caja.abierta }],
  });
  dibujar(tienda.con(<DialogoGuiado flujo={cual} onTerminar={vi.fn()} onCancelar={vi.fn()} />));
  tocar(boton('Siguiente'));
  await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  await act(async () => void tienda.t().cerrarCaja(100));
  tocar(boton('Finalizar'));
  await act(() => new Promise((seguir) => setTimeout(seguir, 300)));
  expect(ejecutar).not.toHaveBeenCalled();
  expect(uno('.ag-vista h3').textContent).toBe('¿De cuál?');
  expect(textos('.ag-resumen li strong')).toEqual(['rojo', 'x', '0']);
});

// The first attempt answers that it was cancelled, and the button must work again; the second
// succeeds, and from then on no touch may run it a third time.
it('autoriza una sola vez, y quien cierra la ventana de guardar puede volver a intentarlo', async () => {
  const respuestas: ResultadoFlujo[] = [{ ...LISTO, ok: false, codigo: 'Cancelado' }, LISTO];
  // The current call is already recorded when this runs, so the first one reads index 0, the
  // cancellation, and the second reads index 1.
  const ejecutar = vi.fn(async () => respuestas[ejecutar.mock.calls.length - 1]!);
  const { onTerminar } = abrir(flujo({ ejecutar }), true);
  for (const veces of [1, 2]) {
    tocar(boton('Autorizar'));
    // Lets the pending answer settle, so the button is ready for the next round.
    await act(async () => {});
    expect(ejecutar).toHaveBeenCalledTimes(veces);
  }
  // Even after the successful answer, the end has not been announced yet at this point.
  expect(onTerminar).not.toHaveBeenCalled();
  // Mientras la revisión se va, su botón todavía está.
  tocar(uno('.ag-revision .btn-primary'));
  expect(ejecutar).toHaveBeenCalledTimes(2);
});

// The error is thrown, not returned, and still has to reach onTerminar once, as a result with ok
// false.
it('lo que falla al guardar lo dice y no se repite; con una objeción no se intenta', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const ejecutar = vi.fn(() => {
    throw new Error('sin disco');
  });
  const { onTerminar } = abrir(flujo({ ejecutar }), true);
  act(() => boton('Autorizar').click());
  expect(onTerminar).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ ok: false }));

  // A second dialog is opened in the same test, so the button is looked up through the title of
  // its own dialog.
  abrir(flujo({ titulo: 'Otra', objecion: () => 'La caja está cerrada.' }), true);
  expect(uno('[aria-label="Otra"] .btn-primary').matches(':disabled')).toBe(true);
});

/** Cada prueba es más tarde que las de antes, como en una ventana que sigue abierta. */
let reloj = Date.now() + 60_000;

/** Aprieta Enter a esos milisegundos de este momento. */
function conEnters(...cuando: number[]): void {
  // The focus goes to the review itself, so these Enters belong to the view and not to one of its
  // buttons.
  uno('.ag-revision').focus();
  // Times are relative to reloj: -5 is a key pressed just before the review opened, 800 one
  // pressed 800 ms after.
  for (const ms of cuando) teclear('Enter', { t: reloj + ms });
}

// Columns: the case, whether it is an authorization, the Enter times in ms and how many runs are
// expected. An Enter too close to the previous one does not count: 200 and 800 are 600 ms apart
// and the second works, while gaps of 250 ms, or of 360 between -50 and 310, never do. Without an
// authorization, a lone Enter at 310 is enough.
it.each<[string, boolean, number[], number]>([
  ['uno solo autoriza', true, [800], 1],
  ['uno de más al abrirse no estorba al bueno', true, [200, 800], 1],
  ['quien lo aprieta una y otra vez no está leyendo', true, [150, 400, 650, 900, 1150, 1400], 0],
  ['el que ya venía en camino no cuenta', true, [-5], 0],
  ['al terminar de contestar se espera menos', false, [310], 1],
  ['y tampoco cuentan los seguidos', false, [-50, 310], 0],
])('de los Enter en la revisión, %s', (_, confirmar, cuando, veces) => {
  // Ten seconds of distance, more than the latest Enter here (1400 ms), so keys from an earlier
  // case cannot look like part of this one.
  reloj += 10_000;
  vi.spyOn(performance, 'now').mockImplementation(() => reloj);
  const ejecutar = vi.fn(() => LISTO);
  // With no steps at all, the dialog opens directly on the review.
  abrir(flujo({ ejecutar, pasos: [] }), confirmar);
  conEnters(...cuando);
  expect(ejecutar).toHaveBeenCalledTimes(veces);
});

// The wait starts again when the summary changes, not just on opening. The dialog has been open
// for 5000 ms when the register opens; after that, Enters at 100 and 600 ms are refused and the
// one at 1100 runs.
it('lo que otra caja acaba de cambiar en el resumen se tiene que leer otra vez', async () => {
  reloj += 10_000;
  vi.spyOn(performance, 'now').mockImplementation(() => reloj);
  const ejecutar = vi.fn(() => LISTO);
  const tienda = abrirTienda();
  const cual = flujo({
    ejecutar,
    pasos: [],
    // The only row depends on the register, so opening it changes what the person had already
    // read.
    resumen: (_, __, { caja }) => [
      { clave: 'caja', etiqueta: 'Caja', valor: caja.abierta ? 'Abierta' : 'Cerrada' },
    ],
  });
  dibujar(tienda.con(<DialogoGuiado confirmar flujo={cual} onTerminar={vi.fn()} onCancelar={vi.fn()} />));
  reloj += 5000;
  await act(async () => void tienda.t().abrirCaja(100));
  expect(textos('.ag-resumen li strong')).toEqual(['Abierta']);
  conEnters(100);
  // Ni con el botón, que ya tenía el foco o el puntero encima.
  boton('Autorizar').focus();
  teclear('Enter', { t: reloj + 600 });
  expect(ejecutar).not.toHaveBeenCalled();
  conEnters(1100);
  expect(ejecutar).toHaveBeenCalledOnce();
});

// With the register open the step does not apply and authorizing is possible. Closing it makes the
// step apply and be incomplete at once, as when a chosen record disappears, and the button must go
// off.
it('ya no se puede autorizar lo que se borró en otra caja, ni lo que a esa persona no se le acepta', async () => {
  const ejecutar = vi.fn(() => LISTO);
  const tienda = abrirTienda();
  tienda.t().abrirCaja(100);
  const { pasos } = flujo();
  const cual = flujo({
    ejecutar,
    pasos: [
      {
        ...pasos[0]!,
        aplica: (_, __, { caja }) => !caja.abierta,
        completo: (_, __, { caja }) => caja.abierta,
      },
    ],
  });
  const suyo = { flujo: cual, confirmar: true, onTerminar: vi.fn(), onCancelar: vi.fn() };
  const volverADibujar = dibujar(tienda.con(<DialogoGuiado {...suyo} />));
  expect(boton('Autorizar').disabled).toBe(false);
  volverADibujar(tienda.con(<DialogoGuiado {...suyo} impedimento={() => 'Pídeselo al dueño.'} />));
  expect(boton('Autorizar').disabled).toBe(true);
  // Removes the impediment first, so that the last refusal can come only from the register.
  volverADibujar(tienda.con(<DialogoGuiado {...suyo} />));
  await act(async () => void tienda.t().cerrarCaja(100));
  expect(boton('Autorizar').disabled).toBe(true);
  expect(uno('.ag-revision').textContent).toContain('ya no está en la tienda');
});

// onCancelar is a mock that removes nothing, so the dialog is still there after the first Escape
// and the same test can go on. "Seguir aquí" leaves the count at 1, and only "Salir" raises it to
// 2.
it('Escape cierra lo que no se ha contestado; con algo contestado pregunta antes', async () => {
  const { onCancelar } = abrir(flujo());
  teclear('Escape');
  expect(onCancelar).toHaveBeenCalledOnce();
  tocar(uno('.ag-opcion:last-child'));
  teclear('Escape');
  expect(uno('.modal').textContent).toContain('Lo que contestaste se pierde.');
  tocar(boton('Seguir aquí'));
  expect(onCancelar).toHaveBeenCalledOnce();
  teclear('Escape');
  tocar(boton('Salir'));
  expect(onCancelar).toHaveBeenCalledTimes(2);
});
