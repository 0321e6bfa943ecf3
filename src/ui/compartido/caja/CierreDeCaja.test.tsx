/*
 * Exercises the closing window as a cashier would: counting pieces or typing one total, choosing
 * how much stays, trying to leave, and closing. `esperado` and `fondo` are passed by hand in each
 * test, and `onOk` stands for whoever makes the cut, so its return value decides whether the
 * window closes. Most amounts come from 100-peso pieces, which keeps the sums easy to follow.
 */
import { expect, test, vi } from 'vitest';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../componentes/pruebas/dibujar.tsx';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { CierreDeCaja } from './CierreDeCaja.tsx';

const DE_MAS = 'No puedes dejar más dinero del que contaste.';
const NO_ALCANZA = 'No alcanza: contaste menos que el fondo con el que abriste.';

test('se cierra cuando lo que se deja cabe en lo que se contó, y mientras no, se dice por qué', () => {
  const onOk = vi.fn();
  const ventana = (
    <CierreDeCaja open onClose={() => {}} esperado={900} fondo={500} denominaciones={[100, 50]} onOk={onOk} />
  );
  dibujar(abrirTienda().con(ventana));
  const texto = () => uno('.modal').textContent;
  const cerrar = () => uno<HTMLButtonElement>('.modal-f .btn-primary');
  // Taken by position: the first option leaves the opening fund, the skipped one withdraws
  // everything and the third takes a custom amount.
  const [fondo, , personalizado] = document.querySelectorAll<HTMLButtonElement>('.cierre-op');
  const [deCien] = document.querySelectorAll<HTMLInputElement>('.ciego-denom input');

  expect(fondo).toMatchObject({ disabled: true, textContent: expect.stringContaining(NO_ALCANZA) });
  expect(texto()).not.toContain(DE_MAS);

  tocar(personalizado!);
  // Nothing is counted yet, so leaving 250 out of 0 is too much.
  escribir(uno('.cierre-opciones input'), '250');
  expect(texto()).toContain(DE_MAS);
  expect(cerrar().disabled).toBe(true);

  // Nine pieces of 100 make 900: the 500 fund now fits, and leaving 250 withdraws 650.
  escribir(deCien!, '9');
  teclear('Escape');
  expect(document.body.textContent).toContain('Lo que contaste se pierde.');
  tocar(boton('Seguir aquí'));
  expect(texto()).toContain('Se retiran $650.00 del cajón y quedan $250.00 para abrir mañana.');
  expect(fondo!.disabled).toBe(false);
  tocar(cerrar());
  // The breakdown keeps the pieces as typed, text and not number, under their denomination.
  expect(onOk).toHaveBeenCalledWith(900, { queda: 250, desglose: { 100: '9' } });
});

test('con solo Enter, un cajón que no cubre el fondo lleva a decir cuánto se queda', () => {
  const onOk = vi.fn();
  const ventana = (
    <CierreDeCaja open onClose={() => {}} esperado={900} fondo={500} denominaciones={[100, 50]} onOk={onOk} />
  );
  dibujar(abrirTienda().con(ventana));
  const [deCien, deCincuenta] = document.querySelectorAll<HTMLInputElement>('.ciego-denom input');
  deCien!.focus();
  teclear('Enter');
  teclear('Enter');
  // Sin contar nada, falta contar.
  expect(document.activeElement).toBe(deCien);
  // Three pieces make 300, less than the 500 fund. The fund is only the preselected option, so the
  // window asks for a choice instead of complaining about leaving too much.
  escribir(deCien!, '3');
  expect(uno('.modal').textContent).not.toContain(DE_MAS);
  expect(uno('.modal').textContent).toContain('Elige cuánto se queda en el cajón.');
  teclear('Enter');
  expect(document.activeElement).toBe(deCincuenta);
  teclear('Enter');
  // The fund option is disabled, so Enter lands on the next one.
  expect(document.activeElement?.textContent).toContain('Retirar todo');
});

test('si el corte no se pudo hacer, lo contado sigue ahí para intentarlo otra vez', () => {
  // The first attempt returns `null`, as when the cut fails, and the second returns a cut. Both
  // must receive the same 900.
  const onOk = vi.fn().mockReturnValueOnce(null).mockReturnValueOnce({ id: 'corte' });
  const onClose = vi.fn();
  const ventana = (
    <CierreDeCaja open onClose={onClose} esperado={0} fondo={0} denominaciones={[100]} onOk={onOk} />
  );
  dibujar(abrirTienda().con(ventana));
  escribir(uno('.ciego-denom input'), '9');
  tocar(boton('Retirar todo'));
  tocar(uno('.modal-f .btn-primary'));
  expect(onClose).not.toHaveBeenCalled();
  tocar(uno('.modal-f .btn-primary'));
  expect(onOk.mock.calls.map(([total]) => total)).toEqual([900, 900]);
  expect(onClose).toHaveBeenCalledOnce();
});

test('lo contado de una vez no se olvida por ver el arqueo exacto: al salir se pregunta', () => {
  const onClose = vi.fn();
  const ventana = (
    <CierreDeCaja open onClose={onClose} esperado={0} fondo={0} denominaciones={[100]} onOk={() => null} />
  );
  dibujar(abrirTienda().con(ventana));
  tocar(boton('Corte rápido'));
  escribir(campo('Efectivo contado'), '4500');
  tocar(boton('Arqueo exacto'));
  // Changing mode twice must keep the typed 4500; Escape then has something to lose and asks
  // first.
  tocar(boton('Corte rápido'));
  teclear('Escape');
  expect(onClose).not.toHaveBeenCalled();
  expect(uno('.modal-mini').textContent).toContain('Lo que contaste se pierde.');
});

test('de una vez dice lo que suman las piezas, también si se vuelven a contar', () => {
  const ventana = (
    <CierreDeCaja open onClose={vi.fn()} esperado={0} fondo={0} denominaciones={[100]} onOk={() => null} />
  );
  dibujar(abrirTienda().con(ventana));
  // The quick total was never typed, so it keeps following the pieces: 9 give 900, then 12 give
  // 1200. A second round shows that the first sum wasn't stored as if written.
  for (const piezas of ['9', '12']) {
    tocar(boton('Arqueo exacto'));
    escribir(campo('$100'), piezas);
    tocar(boton('Corte rápido'));
    expect(campo('Efectivo contado').value).toBe(`${piezas}00`);
  }
});

test('lo que otra caja cobra o paga mientras aquí se cuenta se dice antes de cerrar', () => {
  const tienda = abrirTienda();
  const conEsperado = (esperado: number | null) =>
    tienda.con(
      <CierreDeCaja
        open
        {...{ esperado }}
        onClose={vi.fn()}
        fondo={0}
        denominaciones={[100]}
        onOk={vi.fn()}
      />,
    );
  // Al empezar todavía llegaban las ventas del turno.
  const otraVez = dibujar(conEsperado(null));
  // The first known figure, 900, becomes the reference. From there 939 means 39 came in, 900 again
  // means nothing to say, and 861 means 39 went out.
  const avisos = [900, 939, 900, 861].map((esperado) => {
    otraVez(conEsperado(esperado));
    return textos('.pie-estado p');
  });
  expect(avisos).toEqual([
    [],
    ['Mientras contabas entraron $39.00 en otra caja: revisa que estén en lo que contaste.'],
    [],
    ['Mientras contabas salieron $39.00 en otra caja: revisa que ya no estén en lo que contaste.'],
  ]);
});
