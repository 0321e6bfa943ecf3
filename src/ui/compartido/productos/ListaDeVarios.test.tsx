/*
 * Exercises the list that applies one operation to many products, from the outside: it draws the
 * list in a test store, then types, presses and scans as a person would. Lista plays the screen
 * that uses it, holding the ids and the captured text and deciding when a row is done or has a
 * problem. The button and question helpers look only in windows that are not inert, so a test acts
 * on the one on top. The callback mocks are shared and cleared before each test.
 */
import { act, useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { salirDelPrograma } from '../../componentes/capas/salirDelPrograma.ts';
import { dibujar, escanear, escribir, teclear, tocar, uno } from '../../componentes/pruebas/dibujar.tsx';
import { ContextoHerramientas } from '../../componentes/ventanas/ContextoHerramientas.ts';
import { abrirTienda } from '../pruebas/tiendaDePrueba.tsx';
import { CampoConUnidad } from './CampoConUnidad.tsx';
import { ListaDeVarios } from './ListaDeVarios.tsx';
import { useCapturaDeLote } from './useCapturaDeLote.ts';

const producto = (id: string, nombre: string, codigo: string) =>
  ({ id, nombre, codigo, unidad: 'pieza', precio: 20, stock: 5 }) as Producto;
/**
 * Three products with a role of their own, plus 199 fillers, m0 to m198, enough to reach the limit
 * of 200.
 */
const PRODUCTOS = [
  producto('p1', 'Arroz', '0750000000017'),
  producto('p2', 'Azúcar', '0750000000024'),
  producto('p3', 'Queso', '0750000000031'),
  ...Array.from({ length: 199 }, (_, i) => producto(`m${i}`, `Dulce ${i}`, `${i}`)),
];

const onGuardar = vi.fn();
const onCerrar = vi.fn();
const onVacia = vi.fn();
const marcar = vi.fn();
beforeEach(vi.clearAllMocks);

function Lista({ iniciales }: { iniciales: readonly string[] }) {
  const [ids, setIds] = useState(iniciales);
  const { de, poner, escritas } = useCapturaDeLote({ texto: '' });
  return (
    <ContextoHerramientas value={{ marcar }}>
      <ListaDeVarios
        titulo="Merma de varios"
        {...{ ids, setIds, onCerrar, onVacia }}
        columnas={[{ titulo: 'Se perdió', num: true, ancho: 100 }]}
        noEnVarios={({ id }) => (id === 'p3' ? 'Se pesa aparte' : null)}
        hayCaptura={escritas.size > 0}
        filaDe={({ id }) => {
          // Empty text becomes 0, so an untouched row is neither done nor a problem. With a stock
          // of 5, '3' is done and '9' is a problem.
          const cuanto = Number(de(id).texto);
          return {
            cuanto,
            hecho: cuanto > 0 && cuanto <= 5,
            problema: cuanto > 5 ? 'Solo hay 5.' : null,
            celdas: [
              <CampoConUnidad
                key="texto"
                corta="pz"
                value={de(id).texto}
                onChange={(e) => poner(id, { texto: e.target.value })}
              />,
            ],
          };
        }}
        onGuardar={(filas) => onGuardar(filas.map(({ p, cuanto }) => [p.id, cuanto]))}
      />
    </ContextoHerramientas>
  );
}

function abrir(...iniciales: string[]) {
  const tienda = abrirTienda({ productos: PRODUCTOS });
  dibujar(tienda.con(<Lista iniciales={iniciales} />));
  return tienda;
}
const renglon = (id: string) => uno(`[data-lote="${id}"]`);
const campo = (id: string) => uno<HTMLInputElement>(`[data-lote="${id}"] input`);
/**
 * Matches the start of the text or the exact title, and keeps the last match in the document.
 */
const boton = (texto: string) =>
  [...document.querySelectorAll<HTMLButtonElement>('.scrim:not([inert]) button')].findLast(
    (b) => b.textContent?.startsWith(texto) || b.title === texto,
  )!;
const pregunta = () => document.querySelector('.scrim:not([inert]) .modal-mini')?.textContent;

test('guarda solo los listos, tal como estaban al preguntar', () => {
  // 'borrado' does not exist in the store, so it gets no row and the count below says 2 products,
  // not 3.
  abrir('p1', 'p2', 'borrado');
  expect(boton('Cambiar').disabled).toBe(true);
  escribir(campo('p2'), '9');
  expect(uno('.pie-falta').textContent).toBe('Azúcar: Solo hay 5.');
  escribir(campo('p2'), '3');
  expect(uno('.pie-cuenta').textContent).toBe('1 de 2 productos');
  tocar(boton('Cambiar'));
  expect(pregunta()).toContain('A Arroz no le cambiaste nada');
  // Arroz is changed with the question already open. Guardar still saves only Azúcar, as it was
  // when asked; the next Cambiar finds both rows done and saves them without asking.
  escribir(campo('p1'), '4');
  tocar(boton('Guardar'));
  expect(onGuardar).toHaveBeenCalledWith([['p2', 3]]);
  tocar(boton('Cambiar'));
  expect(onGuardar).toHaveBeenLastCalledWith([
    ['p1', 4],
    ['p2', 3],
  ]);
});

test('en una computadora lenta, lo escrito en un renglón sigue ahí al pasar al otro', () => {
  abrir('p1', 'p2', 'm1');
  const campos = [...document.querySelectorAll<HTMLInputElement>('.lote input')];
  // Todo en un `act`: la pantalla no alcanza a ponerse al corriente entre una tecla y otra.
  act(() => {
    for (const campo of campos) {
      campo.focus();
      escribir(campo, '2');
    }
    // Checked inside the act, because leaving it would let the delayed rows catch up and hide a
    // lost value.
    expect(campos.map(({ value }) => value)).toEqual(['2', '2', '2']);
  });
});

test('lo que se escanea se agrega o se enfoca, y no aprieta nada mientras hay una pregunta', () => {
  vi.useFakeTimers();
  const { avisos } = abrir('p1');
  const pasar = (codigo: string) => {
    escanear(codigo);
    act(() => vi.advanceTimersByTime(50));
  };
  pasar('0750000000024');
  expect(document.activeElement).toBe(campo('p2'));
  pasar('0750000000017');
  expect(document.activeElement).toBe(campo('p1'));
  // Queso is refused by noEnVarios and the next code belongs to no product: each gives a notice
  // and the list stays at two rows.
  pasar('0750000000031');
  pasar('0990000000000');
  expect(avisos()).toEqual(['Queso: se pesa aparte.', 'Ese código no está dado de alta: 0990000000000']);
  expect(document.querySelectorAll('[data-lote]')).toHaveLength(2);

  tocar(boton('Quitar Azúcar de la lista'));
  pasar('0750000000024');
  expect(pregunta()).toContain('¿Quitar Azúcar?');
  expect(renglon('p2')).toBeTruthy();
  vi.useRealTimers();
});

test('a lo que se agrega desde la lista se le escribe de inmediato', async () => {
  abrir('p1');
  tocar(boton('Agregar productos'));
  tocar(boton('Azúcar'));
  tocar(boton('Agregar, 1 seleccionado'));
  // Waits because the row has to be drawn, and the list be back on top, before its field can take
  // the focus.
  await vi.waitFor(() => expect(document.activeElement).toBe(campo('p2')));
});

test('caben doscientos', () => {
  // Skipping the three named products leaves the 199 fillers; with Arroz that is exactly 200, so
  // the scanned Azúcar is the one left out.
  const { avisos } = abrir('p1', ...PRODUCTOS.slice(3).map(({ id }) => id));
  escanear('0750000000024');
  expect(avisos()).toEqual(['Caben 200 productos a la vez: 1 se quedaron fuera.']);
});

test('quitar el último regresa a elegir productos', () => {
  abrir('p1');
  // The first press is the button of the row and only opens the question; the second confirms it.
  tocar(boton('Quitar Arroz de la lista'));
  tocar(boton('Quitar de la lista'));
  expect(onVacia).toHaveBeenCalledOnce();
});

test('salir con algo escrito lo pregunta, y al seguir ya no se vuelve al menú', () => {
  abrir('p1');
  escribir(campo('p1'), '2');
  teclear('Escape');
  expect(pregunta()).toContain('¿Salir sin guardar?');
  tocar(boton('Seguir aquí'));
  expect(marcar).not.toHaveBeenCalled();
  // Otra ventana ocupa su lugar, y lo escrito sigue esperando.
  tocar(boton('Agregar productos'));
  const cerrarTarvi = vi.fn();
  // Leaving the program must wait for the answer too. Salir then calls cerrarTarvi and not
  // onCerrar, since it resumes the exit that was asked for.
  act(() => salirDelPrograma(cerrarTarvi));
  expect(cerrarTarvi).not.toHaveBeenCalled();
  expect(pregunta()).toContain('Lo que escribiste en esta lista se pierde.');
  tocar(boton('Salir'));
  expect([cerrarTarvi.mock.calls.length, onCerrar.mock.calls.length]).toEqual([1, 0]);
  // Back on the list, closing it asks the same question, but this time Salir ends in onCerrar.
  teclear('Escape');
  tocar(boton('Cerrar'));
  tocar(boton('Salir'));
  expect(onCerrar).toHaveBeenCalledOnce();
});
