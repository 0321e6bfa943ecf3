/*
 * Follows keys from the press to their effect. Those typed while something already asked for is on
 * its way wait in a queue and go, in order, to what appears; those that belong to a scanned code
 * must not act as shortcuts. Small components play the section, its window and their search
 * fields, and `alObedecer` lets the queue empty before results are read. Navigation, Enter state
 * and recorded calls outlive a test, so they are cleared after each one.
 */
import { act, type ReactNode, useEffect, useRef, useState } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import {
  esperarPantalla,
  pedirNavegacion,
  terminarNavegacion,
} from '../../../state/navegacion/navegacion.ts';
import { useAterrizar } from '../../../state/navegacion/useAterrizar.ts';
import { useEscribirParaBuscar } from '../comunes/useEscribirParaBuscar.ts';
import { useLecturasPerdidas } from '../lector/useLectorDeCodigos.ts';
import { alObedecer, alRato, dibujar, escanear, teclear, uno } from '../pruebas/dibujar.tsx';
import { Modal } from '../ventanas/Modal.tsx';
import { cambiarEnter, yaSiguio } from './enter.ts';
import { alLlegar } from './porLlegar.ts';
import { oirTeclas } from './teclado.ts';

const guardado = vi.fn();
const atajo = vi.fn();

/** La que se deja y, cuando carga, la que abre la ventana que se pidió. */
const Tienda = ({ cargada }: { cargada: boolean }) => {
  useLecturasPerdidas(() => {});
  return cargada ? <FlujoDeCaja /> : <input id="de-antes" />;
};

function FlujoDeCaja() {
  const [abierta, setAbierta] = useState(false);
  const [fondo, setFondo] = useState('500');
  // Opens the window in answer to the pending navigation request, so it can only appear once the
  // section itself has been drawn.
  useAterrizar('flujo-caja', () => {
    setAbierta(true);
    return true;
  });
  return (
    <Modal open={abierta} onClose={() => setAbierta(false)} title="Abrir caja">
      <input
        id="fondo"
        value={fondo}
        onFocus={({ target }) => target.select()}
        onChange={({ target }) => setFondo(target.value)}
        onKeyDown={({ key }) => key === 'Enter' && guardado(fondo)}
      />
      <input id="nota" />
    </Modal>
  );
}

afterEach(() => {
  terminarNavegacion();
  // Las teclas de una prueba no son de quien teclea en la otra.
  cambiarEnter(false);
  // Without this, `guardado.mock.calls[0]` could be a save from an earlier row.
  vi.clearAllMocks();
});

// The optional fourth value gives the time of each key. By default keys come 60 ms apart; the
// impatient row uses the real clock, so its two Enters are practically simultaneous. The field
// selects its "500" on focus, which is why typing 8, 0, 0 leaves "800" and not "500800".
it.each([
  ['toma el lugar de lo propuesto', ['8', '0', '0'], { fondo: '800' }],
  ['con su Enter, se guarda', ['8', '0', '0', 'Enter'], { fondo: '800', guardado: '800' }],
  [
    'un Enter de quien se impacienta no guarda nada',
    ['Enter', 'Enter'],
    { fondo: '500' },
    () => performance.now(),
  ],
  ['Tab pasa al siguiente campo', ['8', 'Tab', 'x'], { fondo: '8', nota: 'x' }],
  ['Escape cierra lo que estaba por abrirse', ['8', 'Escape'], {}],
])(
  'lo que se teclea antes de que se vea la ventana es para ella: %s',
  async (_, teclas, queda, hora = () => alRato(60)) => {
    const cargar = dibujar(<Tienda cargada={false} />);
    const deAntes = uno<HTMLInputElement>('#de-antes');
    deAntes.focus();
    act(() => pedirNavegacion({ modulo: 'flujo-caja', accion: 'abrir-caja' }));
    for (const tecla of teclas) teclear(tecla, { t: hora() });
    // A dispatched keydown writes nothing by itself, so text here would mean that the queued keys
    // had been delivered to the field being left.
    expect(deAntes.value).toBe('');
    cargar(<Tienda cargada />);
    await alObedecer();
    // A window on its way out can still be in the document, hence the `inert` filter. An empty or
    // absent field becomes undefined, which `toEqual` treats as a missing property, so the Escape
    // row can expect `{}`.
    const valor = (id: string) =>
      document.querySelector<HTMLInputElement>(`.scrim:not([inert]) #${id}`)?.value || undefined;
    expect({ fondo: valor('fondo'), nota: valor('nota'), guardado: guardado.mock.calls[0]?.[0] }).toEqual(
      queda,
    );
  },
);

it('donde no se escribe, una tecla manda; las de un código, no', async () => {
  const dejar = oirTeclas('atajo', ({ key }) => atajo(key));
  dibujar(<Tienda cargada />);
  escanear('4012345678901');
  // At 120 ms apart these are a person's keys, unlike the 5 ms of `escanear`.
  for (const tecla of '23') teclear(tecla, { t: alRato(120) });
  await alObedecer();
  expect(atajo.mock.calls.flat()).toEqual(['2', '3']);
  // La página ocupada no alcanza a obedecerla antes que el código que viene detrás.
  teclear('1', { code: 'Digit1', t: alRato(1_000) });
  // The 7 appears only at the start of this code, so the 110 ms pause falls once, between the lone
  // "1" and the scan; the remaining digits follow every 4 ms.
  for (const cifra of '7501055310241')
    teclear(cifra, { code: `Digit${cifra}`, t: alRato(cifra === '7' ? 110 : 4) });
  teclear('Enter', { t: alRato(4) });
  await alObedecer();
  // Calls accumulate through the test: only the "1" is new, and no digit of the second code got
  // in.
  expect(atajo.mock.calls.flat()).toEqual(['2', '3', '1']);
  dejar();
});

it.each([
  ['seccion', 'aprieta el botón que sigue a la vista', false],
  ['ventana', 'espera: es para ella', true],
] as const)('mientras llega una %s, Enter %s', async (que, _, espera) => {
  dibujar(<button type="button">Herramientas</button>);
  uno('button').focus();
  // Announces something on its way without drawing it; calling the returned function says it has
  // arrived.
  const yaLlego = esperarPantalla(que);
  expect(teclear('Enter').defaultPrevented).toBe(espera);
  yaLlego();
  await alObedecer();
});

const cambiarPaso = vi.fn();
function Paso() {
  const [paso, setPaso] = useState('antes');
  useEffect(() => {
    // Hands the state setter to code outside the component, so a queued function can change what
    // is drawn.
    cambiarPaso.mockImplementation(() => setPaso('después'));
  }, []);
  return <p>{paso}</p>;
}

it('lo que un código adelantado cambió ya se ve cuando llega la tecla que le sigue', async () => {
  dibujar(<Paso />);
  const yaLlego = esperarPantalla('ventana');
  const visto = new Promise((ver) => {
    alLlegar(() => {
      cambiarPaso();
      // This microtask runs once `flushSync` has returned, so it reads what the next key in the
      // queue would find.
      queueMicrotask(() => ver(uno('p').textContent));
    });
  });
  yaLlego();
  expect(await visto).toBe('después');
  await alObedecer();
});

it('lo que cierra un producto que tuvo que esperar lo pidió quien lo pasó: su Enter cuenta', async () => {
  const pantalla = (open: boolean) => <Modal open={open} title="Elegir producto" />;
  const poner = dibujar(pantalla(true));
  const yaLlego = esperarPantalla('ventana');
  const cerrada = new Promise<void>((seguir) => {
    alLlegar(() => {
      yaSiguio();
      poner(pantalla(false));
      seguir();
    });
  });
  yaLlego();
  await cerrada;
  await alObedecer();
  // 60 ms after the closing would be too soon for a window that went away by itself.
  expect(teclear('Enter', { t: performance.now() + 60 }).defaultPrevented).toBe(false);
});

/** La sección y su ventana buscan con lo que se teclea. */
function ConBuscador({ de, children }: { de: string; children?: ReactNode }) {
  const campo = useRef<HTMLInputElement>(null);
  useEscribirParaBuscar(campo, true, () => {});
  return (
    <>
      <input id={de} ref={campo} />
      {children}
    </>
  );
}

it('al cerrarse una ventana, lo que se teclea ya no es de su buscador aunque todavía se vea', () => {
  const pantalla = (open: boolean) => (
    <ConBuscador de="seccion">
      <Modal open={open} title="Elegir producto">
        <ConBuscador de="ventana" />
      </Modal>
    </ConBuscador>
  );
  const cerrar = dibujar(pantalla(true));
  cerrar(pantalla(false));
  // With no field focused, the key falls on the page and the two search hooks have to settle whose
  // it is.
  act(() => uno('#ventana').blur());
  teclear('c');
  const escrito = ['ventana', 'seccion'].map(
    (id) => document.querySelector<HTMLInputElement>(`#${id}`)?.value,
  );
  expect(escrito).toEqual(['', 'c']);
});

it('quien pasa un producto ya sabe a qué le da Enter, aunque la pantalla acabe de cambiar', () => {
  dibujar(<Tienda cargada />);
  // Lo que tarda el lector.
  vi.spyOn(performance, 'now').mockReturnValueOnce(alRato(0) + 1_000);
  // Takes the one mocked clock value, so nothing else may read the clock in between. The change is
  // dated 1,000 ms ahead, just where the scan starts: thirteen digits and an Enter at 5 ms each
  // make 70, and the last Enter comes 60 later. Those 130 ms are under LEER_MS, so it counts only
  // because a code was passed.
  cambiarEnter();
  escanear('7501055310241');
  expect(teclear('Enter', { t: alRato(60) }).defaultPrevented).toBe(false);
});
