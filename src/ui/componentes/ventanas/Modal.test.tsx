import { act, useState } from 'react';
import { flushSync } from 'react-dom';
import { describe, expect, it, vi } from 'vitest';
import { alRato, dibujar, teclear, textos, tocar, uno } from '../pruebas/dibujar.tsx';
import { Confirmar } from './Confirmar.tsx';
import { ContextoHerramientas } from './ContextoHerramientas.ts';
import { Modal } from './Modal.tsx';

const titulos = () => textos('.scrim:not([inert]) h3');

const Dos = () => {
  const [abajo, setAbajo] = useState(true);
  const [arriba, setArriba] = useState(true);
  return (
    <Modal open={abajo} onClose={() => setAbajo(false)} title="Producto">
      <Modal open={arriba} onClose={() => setArriba(false)} title="Confirmar" />
    </Modal>
  );
};

const Pantalla = () => {
  const [open, setOpen] = useState(false);
  return (
    <>
      <button type="button" id="abre" onClick={() => setOpen(true)}>
        Abrir
      </button>
      <Modal open={open} onClose={() => setOpen(false)} title="Cliente">
        <input id="nombre" />
      </Modal>
    </>
  );
};

/** Como en el programa: se dibuja mientras todavía se atiende la tecla. */
const SeVaEnElActo = () => {
  const [open, setOpen] = useState(true);
  return <Modal open={open} onClose={() => flushSync(() => setOpen(false))} title="¿Cuánto?" />;
};

/** Una ventana lleva a otra, que toma su lugar. */
const PorPasos = () => {
  const [paso, setPaso] = useState<'menu' | 'monto' | null>(null);
  return (
    <>
      <button type="button" id="saca" onClick={() => setPaso('menu')}>
        Sacar dinero
      </button>
      <Modal open={paso === 'menu'} title="¿Por qué sale?">
        <button type="button" id="retiro" onClick={() => setPaso('monto')}>
          Retiro
        </button>
      </Modal>
      <Modal open={paso === 'monto'} onClose={() => setPaso(null)} title="¿Cuánto?">
        <input />
      </Modal>
    </>
  );
};

/** Su pregunta la quita de una vez, o apaga o se lleva el botón que la abrió. */
const ConPregunta = () => {
  const [esta, setEsta] = useState(false);
  const [preguntando, setPreguntando] = useState(false);
  const [guardar, setGuardar] = useState<'se puede' | 'apagado' | 'ya no está'>('se puede');
  const contestar = (queda: typeof guardar) => {
    setPreguntando(false);
    setGuardar(queda);
  };
  return (
    <>
      <button type="button" id="cuenta" onClick={() => setEsta(true)}>
        Contar
      </button>
      {esta && (
        <Modal open title="Conteo">
          <input defaultValue="24" />
          <input id="nota" />
          {guardar !== 'ya no está' && (
            <button
              type="button"
              id="guarda"
              disabled={guardar === 'apagado'}
              onClick={() => setPreguntando(true)}
            >
              Guardar
            </button>
          )}
          <Modal open={preguntando} title="¿Todo bien?">
            <button type="button" id="revierte" onClick={() => contestar('apagado')}>
              Revertir
            </button>
            <button type="button" id="termina" onClick={() => contestar('ya no está')}>
              Terminar
            </button>
            <button type="button" id="confirma" onClick={() => setEsta(false)}>
              Guardar
            </button>
          </Modal>
        </Modal>
      )}
    </>
  );
};

/** Otra toma su lugar mientras se elige algo. */
const ConRelevo = ({ listo }: { listo: boolean }) => {
  const [eligiendo, setEligiendo] = useState(false);
  const [producto, setProducto] = useState('Refresco');
  const elegir = (otro: string) => {
    setProducto(otro);
    setEligiendo(false);
  };
  return (
    <>
      <Modal open={!eligiendo} title="Intercambio">
        <input id="entrega" defaultValue="6" />
        <button type="button" id="cambia" onClick={() => setEligiendo(true)}>
          {producto}
        </button>
        {/* biome-ignore lint/a11y/noAutofocus: así lo pide quien sabe qué sigue */}
        <input id="recibe" autoFocus={listo && producto === 'Pan'} defaultValue={listo ? '1' : ''} />
      </Modal>
      <Modal open={eligiendo} onClose={() => setEligiendo(false)} title="¿Qué recibes?">
        <input id="busca" />
        {['Refresco', 'Pan'].map((cual) => (
          <button key={cual} type="button" id={cual} onClick={() => elegir(cual)} />
        ))}
      </Modal>
    </>
  );
};

describe('Modal', () => {
  it('el Enter que abrió una ventana, si no se suelta, no aprieta su botón', () => {
    dibujar(<PorPasos />);
    uno('#saca').focus();
    teclear('Enter');
    tocar(uno('#saca'));
    uno('#retiro').focus();
    expect(teclear('Enter', { repeat: true }).defaultPrevented).toBe(true);
    expect(teclear('Enter').defaultPrevented).toBe(false);
  });

  it('un Enter doble no contesta la pregunta que abrió el primero', () => {
    const pregunta = { onClose: () => {}, alConfirmar: () => {}, title: '¿Corregir la existencia?' };
    const pedida = performance.now();
    dibujar(<Confirmar open {...pregunta} verbo="Corregir" />);
    expect(document.activeElement?.textContent).toBe('Corregir');
    const horas = [pedida + 90, pedida + 120, performance.now() + 400];
    const conEnter = horas.map((t) => teclear('Enter', { t }).defaultPrevented);
    expect(conEnter).toEqual([true, true, false]);
  });

  it('la que se abre sola no se queda con el Enter de quien escribía', () => {
    const abrir = dibujar(<Modal open={false} title="¿Cerrar sesión?" />);
    const escribia = alRato(1_000);
    teclear('a', { t: escribia });
    const aparece = vi.spyOn(performance, 'now').mockReturnValue(escribia + 50);
    abrir(<Modal open title="¿Cerrar sesión?" />);
    aparece.mockRestore();
    expect(teclear('Enter', { t: escribia + 120 }).defaultPrevented).toBe(true);
  });

  it('lo que queda al cerrar una con una tecla ya se había visto, por más que tarde en irse', () => {
    dibujar(<SeVaEnElActo />);
    const apretada = alRato(1_000);
    const seFue = vi.spyOn(performance, 'now').mockReturnValue(apretada + 1_000);
    teclear('Escape', { t: apretada });
    seFue.mockRestore();
    expect(titulos()).toEqual([]);
    expect(teclear('Enter', { t: apretada + 450 }).defaultPrevented).toBe(false);
  });

  it('la que se pide otra vez mientras se va empieza donde empezó', () => {
    const pantalla = (open: boolean) => (
      <>
        <button type="button" id="saca" />
        <Modal open={open} title="Sacar dinero">
          {/* biome-ignore lint/a11y/noAutofocus: así lo pide quien sabe qué sigue */}
          <button type="button" id="retiro" autoFocus />
        </Modal>
      </>
    );
    const pedir = dibujar(pantalla(false));
    uno('#saca').focus();
    for (const open of [true, false, true]) pedir(pantalla(open));
    expect(document.activeElement?.id).toBe('retiro');
  });

  it('el segundo toque de un doble clic no cae en lo que se acaba de abrir ni en lo de abajo', () => {
    dibujar(<PorPasos />);
    const toque = (cual: string, detail: number, clientX: number) =>
      act(() => uno(cual).dispatchEvent(new MouseEvent('click', { bubbles: true, detail, clientX })));
    toque('#saca', 1, 100);
    const alApretar = new MouseEvent('mousedown', { bubbles: true, cancelable: true, detail: 2 });
    uno('#retiro').dispatchEvent(alApretar);
    expect(alApretar.defaultPrevented).toBe(true);
    toque('#retiro', 2, 100);
    // El ratón se movió, y el navegador lo cuenta como otro primero.
    toque('#retiro', 1, 107);
    expect(titulos()).toEqual(['¿Por qué sale?']);
    toque('#retiro', 1, 300);
    expect(titulos()).toEqual(['¿Cuánto?']);
    toque('.scrim:not([inert]) [aria-label="Cerrar"]', 1, 500);
    toque('#saca', 2, 500);
    toque('#saca', 1, 495);
    expect(titulos()).toEqual([]);
  });

  it('un Escape cierra solo la ventana de arriba, aunque las dos se abran a la vez', () => {
    dibujar(<Dos />);
    expect(titulos()).toEqual(['Producto', 'Confirmar']);
    expect(teclear('Escape').defaultPrevented).toBe(true);
    expect(titulos()).toEqual(['Producto']);
    teclear('Escape', { repeat: true });
    expect(titulos()).toEqual(['Producto']);
    teclear('Escape');
    expect(titulos()).toEqual([]);
  });

  it('la que no se puede cerrar tampoco deja que se cierre la de abajo', () => {
    const cerrar = vi.fn();
    dibujar(
      <>
        <Modal open onClose={cerrar} title="Abajo" />
        <Modal open title="Espera" />
      </>,
    );
    teclear('Escape');
    expect(cerrar).not.toHaveBeenCalled();
  });

  it('mientras se va sigue en pantalla, pero ya no obedece', () => {
    const cobrar = <button type="button">Finalizar compra</button>;
    const dibujarOtraVez = dibujar(<Modal open title="Cobrar" footer={cobrar} />);
    dibujarOtraVez(<Modal open={false} title="Cobrar" footer={cobrar} />);
    expect(uno('.modal-f button').closest('[inert]')).not.toBeNull();
  });

  it('el foco entra al primer campo, da la vuelta con Tab y regresa a quien la abrió', () => {
    dibujar(<Pantalla />);
    uno('#abre').focus();
    tocar(uno('#abre'));
    expect(document.activeElement?.id).toBe('nombre');
    teclear('Tab');
    expect(document.activeElement?.getAttribute('aria-label')).toBe('Cerrar');
    teclear('Escape');
    expect(document.activeElement?.id).toBe('abre');
  });

  it('al cerrar la última de varios pasos, el foco vuelve a quien abrió la primera', () => {
    dibujar(<PorPasos />);
    for (const boton of ['#saca', '#retiro']) {
      uno(boton).focus();
      tocar(uno(boton));
    }
    teclear('Escape');
    expect(document.activeElement?.id).toBe('saca');
  });

  it.each([
    ['se lleve la ventana', '#confirma', '#cuenta'],
    ['apague el botón que la abrió', '#revierte', '[role="dialog"]'],
    ['se lleve el botón que la abrió', '#termina', '#nota'],
  ])('al contestar una pregunta el foco no se pierde, aunque %s', (_, respuesta, sigue) => {
    dibujar(<ConPregunta />);
    for (const cual of ['#cuenta', '#guarda', respuesta]) {
      uno(cual).focus();
      tocar(uno(cual));
    }
    expect(document.activeElement?.matches(sigue)).toBe(true);
  });

  it.each([
    ['sin elegir nada, en el botón', false, null, '#cambia'],
    ['con otro elegido, en lo que falta escribir', false, '#Pan', '#recibe'],
    ['con todo escrito, en el campo que lo pida', true, '#Pan', '#recibe'],
  ])('la que dejó su lugar a otra sigue, %s', async (_, listo, elegido, sigue) => {
    dibujar(<ConRelevo listo={listo} />);
    expect(document.activeElement?.id).toBe('entrega');
    uno('#cambia').focus();
    tocar(uno('#cambia'));
    expect(document.activeElement?.id).toBe('busca');
    // La primera terminó de irse: al volver se dibuja de nuevo.
    await vi.waitFor(() => expect(document.querySelector('#cambia')).toBeNull());
    if (elegido) tocar(uno(elegido));
    else teclear('Escape');
    expect(document.activeElement?.matches(sigue)).toBe(true);
  });

  it('en una cadena de herramientas, Escape vuelve al menú y la X cierra todo', () => {
    const marcar = vi.fn();
    const abrir = (title: string, className?: string) => (
      <ContextoHerramientas value={{ marcar }}>
        <Modal open onClose={() => {}} title={title} className={className} />
      </ContextoHerramientas>
    );
    const otraVez = dibujar(abrir('Merma'));
    teclear('Escape');
    tocar(uno('[aria-label="Volver a las herramientas"]'));
    tocar(uno('[aria-label="Cerrar"]'));
    expect(marcar.mock.calls).toEqual([[true], [true], [false]]);
    otraVez(abrir('¿Seguro?', 'modal-mini'));
    expect(document.querySelector('[aria-label="Volver a las herramientas"]')).toBeNull();
  });
});
