/*
 * Drives the capture window through its rendered page, with keys and clicks, and checks where the
 * cursor lands, what gets saved and when leaving asks first. Small host components keep the state
 * a caller would keep: they open and close the window and turn what is written into its
 * missing-field and loss messages. One shared mock takes the saves and is reset before each test,
 * so call counts start at zero. The helpers look up elements on demand, because a reopened window
 * draws new ones.
 */
import { act, useState } from 'react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { salirDelPrograma } from '../capas/salirDelPrograma.ts';
import { CampoDinero } from '../dinero/CampoDinero.tsx';
import { alObedecer, boton, dibujar, escribir, teclear, tocar, uno } from '../pruebas/dibujar.tsx';
import { entregarTecla } from '../teclado/entregarTecla.ts';
import { ContextoHerramientas } from './ContextoHerramientas.ts';
import { Modal } from './Modal.tsx';
import { useCaptura } from './useCaptura.ts';
import { type PropiedadesDeCaptura, VentanaDeCaptura } from './VentanaDeCaptura.tsx';

/**
 * Returns undefined unless a test says otherwise, so the window doesn't become busy and a second
 * save goes through at once.
 */
const guardado = vi.fn<(escrito: object) => unknown>();
beforeEach(() => vi.resetAllMocks());

const Gasto = ({ enter }: Pick<PropiedadesDeCaptura, 'enter'>) => {
  const [open, setOpen] = useState(true);
  // Tied to open, so each opening starts from two empty strings. An empty monto keeps the main
  // button disabled through falta, and hayCaptura decides whether leaving has something to lose.
  const [escrito, poner, { hayCaptura }] = useCaptura(open, { monto: '', nota: '' });
  return (
    <>
      <button type="button" id="abrir" onClick={() => setOpen(true)} />
      <VentanaDeCaptura
        open={open}
        onClose={() => setOpen(false)}
        title="Gasto"
        verbo="Guardar"
        enter={enter}
        falta={!escrito.monto && 'Escribe cuánto.'}
        sePierde={hayCaptura && 'El gasto se pierde.'}
        efectos={['Sale del cajón.']}
        alGuardar={() => guardado(escrito)}
      >
        <CampoDinero id="monto" value={escrito.monto} onChange={(e) => poner({ monto: e.target.value })} />
        <input type="checkbox" />
        <input id="nota" value={escrito.nota} onChange={(e) => poner({ nota: e.target.value })} />
      </VentanaDeCaptura>
    </>
  );
};

/**
 * The unanswered question comes before the field in the document, and answering it is what clears
 * falta. The button beside the field gives Enter one more place where it could wrongly stop.
 */
const ConCausa = () => {
  const [causa, setCausa] = useState(false);
  return (
    <VentanaDeCaptura
      open
      onClose={() => {}}
      title="Merma"
      verbo="Guardar"
      falta={!causa && 'Di por qué.'}
      sePierde={false}
      alGuardar={() => {}}
    >
      <div data-pregunta="">
        <button type="button" id="caduco" aria-pressed={causa} onClick={() => setCausa(true)} />
      </div>
      <table>
        <tbody>
          <tr>
            <td>
              <input id="cuanto" />
              <button type="button" id="todo" />
            </td>
          </tr>
        </tbody>
      </table>
    </VentanaDeCaptura>
  );
};

/**
 * disabled without falta: the main button can't take the cursor and no reason is supplied. Props
 * written after the spread replace these.
 */
const SIN_GUARDAR = {
  open: true,
  onClose: () => {},
  verbo: 'Guardar',
  disabled: true,
  alGuardar: () => {},
  sePierde: false,
} as const;

const ConPromocion = () => {
  const [esta, setEsta] = useState(true);
  return (
    <VentanaDeCaptura {...SIN_GUARDAR} title="Producto">
      <input id="nombre" required />
      <button type="button" id="promo" aria-pressed={esta} onClick={() => setEsta(!esta)} />
      <input id="dias" />
    </VentanaDeCaptura>
  );
};

/** Su pregunta se contesta en otra ventana. */
const ConBusqueda = () => {
  const [buscando, setBuscando] = useState(false);
  return (
    <VentanaDeCaptura {...SIN_GUARDAR} title="Cambio">
      <div data-pregunta="">
        <button type="button" id="elige" onClick={() => setBuscando(true)} />
      </div>
      <Modal open={buscando} title="¿Cuál?">
        <input id="busca" />
      </Modal>
    </VentanaDeCaptura>
  );
};

const monto = () => uno<HTMLInputElement>('#monto');
const guardar = () => uno<HTMLButtonElement>('.modal-f .btn-primary');
/**
 * Buttons without an id are told apart by their classes, hence names such as btn-primary in the
 * expectations.
 */
const enfocado = () => document.activeElement?.id || document.activeElement?.className;
/** Aquí no hay navegador que lleve el cursor: es la que tuvo que esperar. Contesta a dónde llegó. */
const conTab = (shiftKey: boolean) => {
  const tecla = { key: 'Tab', shiftKey, bubbles: true, cancelable: true };
  act(() => void entregarTecla(new KeyboardEvent('keydown', tecla)));
  return enfocado();
};

describe('VentanaDeCaptura', () => {
  // Each row gives the mode, where the cursor is after each of two Enters starting in monto, and
  // how many saves result. The checkbox between the fields is passed over. With "termina" the
  // first Enter moves to nota and the second saves there.
  it.each([
    ['revisa', ['nota', 'btn-primary'], 0],
    ['termina', ['nota', 'nota'], 1],
    ['guarda', ['monto', 'monto'], 2],
  ] as const)('Enter "%s"', (enter, lugares, veces) => {
    dibujar(<Gasto enter={enter} />);
    escribir(monto(), '50');
    const recorrido = lugares.map(() => {
      teclear('Enter');
      return enfocado();
    });
    expect(recorrido).toEqual(lugares);
    expect(guardado).toHaveBeenCalledTimes(veces);
  });

  it('Tab sigue adelante y del botón vuelve al primer campo; con Shift se llega a todo', () => {
    dibujar(<Gasto />);
    escribir(monto(), '50');
    uno('#nota').focus();
    // Cancelar only closes here, so it carries data-sin-tab and forward Tab skips it; going
    // backwards reaches it, after the X and the main button.
    expect([false, false].map(conTab)).toEqual(['btn-primary', 'monto']);
    expect([true, true, true].map(conTab)).toEqual([
      'btn-mini btn-solo-icono',
      'btn-primary',
      'btn-discreto',
    ]);
  });

  it('una letra en lugar de una cifra suena: el campo se la salta', async () => {
    // An attempt to open audio throws but still counts as a call: w and e give two, and 5 adds
    // none.
    const sonar = vi.fn().mockThrow('sin bocinas');
    vi.stubGlobal('AudioContext', sonar);
    dibujar(<Gasto />);
    monto().focus();
    for (const letra of ['w', 'e', '5']) {
      teclear(letra);
      await alObedecer();
    }
    expect(sonar).toHaveBeenCalledTimes(2);
  });

  it('con Tab se pasa por el botón discreto que hace algo más que cerrar', () => {
    dibujar(
      <VentanaDeCaptura {...SIN_GUARDAR} title="Merma" cancelar="Otro producto" alCancelar={() => {}}>
        <input id="cuanto" />
      </VentanaDeCaptura>,
    );
    expect([false, false].map(conTab)).toEqual(['btn-discreto', 'cuanto']);
  });

  it('con algo escrito, la equis del programa también pregunta antes de cerrarlo', () => {
    const cerrar = vi.fn();
    dibujar(<Gasto />);
    salirDelPrograma(cerrar);
    expect(cerrar).toHaveBeenCalledTimes(1);
    escribir(uno('#nota'), 'Hielo');
    // This time the call opens the question, a state change that needs act; the first call ran
    // cerrar directly.
    act(() => salirDelPrograma(cerrar));
    expect(document.body.textContent).toContain('El gasto se pierde.');
    expect(cerrar).toHaveBeenCalledTimes(1);
    tocar(boton('Salir'));
    expect(cerrar).toHaveBeenCalledTimes(2);
  });

  it('dice lo que falta y no guarda; después, lo que va a pasar', () => {
    dibujar(<Gasto enter="guarda" />);
    teclear('Enter');
    expect(guardado).not.toHaveBeenCalled();
    expect([uno('.pie-estado').textContent, guardar().disabled]).toEqual(['Escribe cuánto.', true]);
    escribir(monto(), '50');
    expect([uno('.pie-estado').textContent, guardar().disabled]).toEqual(['Sale del cajón.', false]);
  });

  it('al llegar al final regresa a lo que falta contestar, y la tecla que sigue ya es de guardar', () => {
    dibujar(<ConCausa />);
    uno('#cuanto').focus();
    teclear('Enter');
    expect(enfocado()).toBe('caduco');
    teclear('Enter');
    expect(enfocado()).toBe('btn-primary');
  });

  it('Enter en una opción ya puesta no la quita: sigue adelante, y del último va al nombre que falta', () => {
    dibujar(<ConPromocion />);
    uno('#promo').focus();
    // The browser turns Enter on a button into a click, which would switch the pressed option off,
    // so the default has to be prevented.
    expect(teclear('Enter').defaultPrevented).toBe(true);
    expect(enfocado()).toBe('dias');
    // dias is the last field and the main button is disabled, so the cursor goes back to the
    // required field that is still empty.
    teclear('Enter');
    expect(enfocado()).toBe('nombre');
  });

  it('si la pregunta se contesta en otra ventana, el cursor se queda en esa', () => {
    dibujar(<ConBusqueda />);
    uno('#elige').focus();
    teclear('Enter');
    expect(enfocado()).toBe('busca');
  });

  it.each([
    ['Escape', 'con algo escrito', () => teclear('Escape'), true],
    ['«Otro producto»', 'con algo escrito', () => tocar(boton('Otro producto')), true],
    ['Escape', 'sin nada escrito', () => teclear('Escape'), false],
  ])('%s, %s, pregunta antes de salir: %#', (_, cuando, salir, pregunta) => {
    const alSalir = vi.fn();
    const ventana = { open: true, title: 'Editar', verbo: 'Guardar', cancelar: 'Otro producto' };
    const sePierde = cuando === 'con algo escrito' && 'El precio se pierde.';
    dibujar(
      <VentanaDeCaptura
        {...ventana}
        sePierde={sePierde}
        onClose={alSalir}
        alCancelar={alSalir}
        alGuardar={() => {}}
      />,
    );
    salir();
    if (pregunta) {
      tocar(boton('Seguir aquí'));
      expect(alSalir).not.toHaveBeenCalled();
      // Staying discards the pending exit, so a second attempt has to ask again. alSalir serves
      // both routes, and one call in total proves that only the confirmed attempt went through.
      salir();
      expect(document.body.textContent).toContain('El precio se pierde.');
      tocar(boton('Salir'));
    }
    expect(alSalir).toHaveBeenCalledOnce();
  });

  it('solo vuelve al menú quien de verdad se va: si pregunta y se sigue, al guardar se cierra todo', () => {
    const marcar = vi.fn();
    // Modal inherits this chain, which draws the back arrow and makes Escape count as a return to
    // the menu. marcar runs inside salir, so refusing the question leaves it uncalled.
    dibujar(
      <ContextoHerramientas value={{ marcar }}>
        <VentanaDeCaptura {...SIN_GUARDAR} title="Dar de baja" sePierde="Lo que escribiste se pierde." />
      </ContextoHerramientas>,
    );
    for (const salir of [() => teclear('Escape'), () => tocar(uno('[aria-label^="Volver a"]'))]) {
      salir();
      tocar(boton('Seguir aquí'));
    }
    expect(marcar).not.toHaveBeenCalled();
    teclear('Escape');
    tocar(boton('Salir'));
    expect(marcar).toHaveBeenCalledExactlyOnceWith(true);
  });

  it('«Cancelar» cierra enseguida, también con algo escrito', () => {
    dibujar(<Gasto />);
    escribir(uno('#nota'), 'Hielo');
    tocar(boton('Cancelar'));
    // A closing window can stay in the document during its exit animation, marked inert, so only
    // live ones are looked for.
    expect(document.querySelector('.scrim:not([inert])')).toBeNull();
    const cerrarTarvi = vi.fn();
    salirDelPrograma(cerrarTarvi);
    expect(cerrarTarvi).toHaveBeenCalledOnce();
  });

  it('mientras guarda no se guarda otra vez ni se cierra', async () => {
    let terminar = () => {};
    // A promise runs its executor at once, so terminar is already the real resolver while the save
    // is pending. The next save gets undefined.
    guardado.mockReturnValueOnce(new Promise<void>((listo) => (terminar = listo)));
    dibujar(<Gasto enter="guarda" />);
    escribir(monto(), '50');
    // The first Enter starts the save and sets enCurso, which turns away further calls to guardar;
    // Escape finds no onClose while busy.
    teclear('Enter');
    teclear('Enter');
    tocar(guardar());
    teclear('Escape');
    expect(guardado).toHaveBeenCalledOnce();
    expect(document.querySelector('.scrim:not([inert])')).not.toBeNull();
    await act(async () => terminar());
    tocar(guardar());
    expect(guardado).toHaveBeenCalledTimes(2);
  });

  it('mientras se va, un Enter de más no guarda otra vez', () => {
    dibujar(<Gasto enter="guarda" />);
    const monto = uno<HTMLInputElement>('#monto');
    escribir(monto, '20');
    tocar(boton('Cancelar'));
    monto.focus();
    teclear('Enter');
    // The field must still be connected: otherwise zero saves would prove nothing about
    // ventana.open blocking guardar during the exit.
    expect([monto.isConnected, guardado.mock.calls.length]).toEqual([true, 0]);
  });

  it('cada vez empieza vacía', () => {
    dibujar(<Gasto />);
    escribir(monto(), '50');
    tocar(boton('Cancelar'));
    tocar(uno('#abrir'));
    expect(monto().value).toBe('');
  });
});
