/*
 * Drives the export workshop through its buttons and fields, checking what is on screen and what
 * remains in the stored document. Each test starts from cleared storage, and abrir saves a
 * document before drawing so the workshop opens on it. Together they cover unsaved changes, the
 * navigation path, focus, and how an open sheet stays linked to its entry in the PDF summary.
 */
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { nuevoElemento } from '../../reglas/taller/crear.ts';
import type { DocumentoTaller, HojaTaller, NodoTaller } from '../../reglas/taller/tipos.ts';
import { guardarDocumentoTaller, leerDocumentoTaller } from '../../state/taller.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { encolarDibujo } from '../../ui/componentes/grafica/colaDeDibujo.ts';
import {
  boton,
  campo,
  dibujar,
  escribir,
  teclear,
  textos,
  tocar,
  uno,
} from '../../ui/componentes/pruebas/dibujar.tsx';
import { TallerExportacion } from './TallerExportacion.tsx';
import { useDocumentoTaller } from './useDocumentoTaller.ts';

/**
 * The hook can run only inside a component, hence this small wrapper.
 */
const Taller = () => <TallerExportacion doc={useDocumentoTaller()} onVerHoja={() => {}} />;

const abrir = (documento: Partial<DocumentoTaller> = {}) => {
  guardarDocumentoTaller({ arbol: [], titulo: '', taller: null, ...documento });
  dibujar(abrirTienda().con(<Taller />));
};
/**
 * The id is also the title, which lets the tests find a sheet by its name and compare the order
 * easily.
 */
const hoja = (id: string): HojaTaller => ({
  id,
  tipo: 'pieza',
  titulo: id,
  lienzo: { elementos: [nuevoElemento('texto', 0, { titulo: id, texto: 'Hola' })] },
});
/**
 * Reduces the tree to titles, with a folder as a list headed by its own: ['Primera', ['Lo demás',
 * 'dos', 'tres']]. By default it reads storage at the moment of the call.
 */
const comoVa = (arbol: readonly NodoTaller[] = leerDocumentoTaller().arbol): unknown[] =>
  arbol.map((nodo) => (nodo.tipo === 'carpeta' ? [nodo.titulo, ...comoVa(nodo.hijos)] : nodo.titulo));
const pregunta = () => document.querySelector('.ta-salir');
const alInicio = () => tocar(boton('Exportación avanzada'));

beforeEach(() => {
  localStorage.clear();
  // Aquí nada mide: la hoja se queda a su escala de siempre.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});

it('una hoja con cambios no se cierra sin preguntar, y se agrega una sola vez', () => {
  abrir();
  tocar(boton('Ventas'));
  escribir(campo('Nombre de esta hoja'), 'Mis ventas');
  // Sin nada en ella no hay qué perder.
  alInicio();
  // Changing only the name of a sheet with no elements does not count as something to lose.
  expect(pregunta()).toBeNull();

  tocar(boton('Ventas'));
  tocar(boton('Tabla'));
  alInicio();
  tocar(boton('Quedarme'));
  expect(uno('.hoja-taller')).toBeTruthy();
  alInicio();
  tocar(boton('Agregar al PDF'));
  expect(pregunta()).toBeNull();
  // Another change after adding makes the sheet unsaved again. Saving it on the way out must
  // update the same entry, so the summary ends with one line holding both elements.
  tocar(boton('Cifras'));
  alInicio();
  tocar(boton('Agregarla y salir'));
  expect(textos('.nav-cabeza h3')).toEqual(['¿Qué quieres poner en tu PDF?']);
  expect(textos('.rs-texto small')).toEqual(['1 tabla · 1 cifras']);
});

it('abrir otra vez la misma hoja después de agregarla la abre como quedó', () => {
  abrir({ arbol: [hoja('uno')] });
  const editar = () => {
    tocar(uno('[aria-label="Opciones"]'));
    tocar(boton('Editar en el taller'));
  };
  editar();
  tocar(boton('Tabla'));
  escribir(campo('Nombre de esta hoja'), 'Con su tabla');
  // Asks for the sheet that is already open while it has unsaved changes. Once they are saved, it
  // must reopen with them and not with the content it had when the button was pressed.
  editar();
  tocar(boton('Agregarla y salir'));
  expect(campo('Nombre de esta hoja').value).toBe('Con su tabla');
  // The original text plus the table added before saving.
  expect(leerDocumentoTaller().taller?.lienzo.elementos).toHaveLength(2);
});

it('un cuadro de texto nuevo se escribe, y las teclas de una copia son de su cuadro', () => {
  abrir({ arbol: [hoja('uno')] });
  tocar(uno('[aria-label="Opciones"]'));
  tocar(boton('Editar en el taller'));
  // Wrapped in act so that whatever React updates on focus is finished before the next click.
  act(() => uno('.lz-el').focus());
  tocar(boton('Duplicar'));
  // Position 1 is the copy: focus has to move there, or the keys would still act on the original.
  expect(document.activeElement).toBe(document.querySelectorAll('.lz-el')[1]);
  tocar(boton('Cuadro de texto'));
  expect(document.activeElement).toBe(document.querySelectorAll('.lz-editable')[2]);
});

it('cada paso del camino lleva a su pantalla, también el de la hoja abierta', () => {
  // The id is null because the sheet is not in the PDF, and cambios is false so that leaving it
  // raises no question.
  abrir({
    taller: {
      id: null,
      titulo: 'Bebidas',
      contexto: { fuente: 'categoria', ids: ['cat:bebidas'] },
      lienzo: { elementos: [] },
      cambios: false,
      ruta: [
        { tipo: 'seccion', id: 'productos', nombre: 'Productos' },
        { tipo: 'categoria', id: 'bebidas', nombre: 'Bebidas' },
        { tipo: 'taller', id: 'cat', nombre: 'Toda la categoría' },
      ],
    },
  });
  // The last step is the open sheet itself, so pressing it closes the sheet and returns to the
  // category it was opened from.
  tocar(boton('Toda la categoría'));
  expect(textos('nav li')).toEqual(['Exportación avanzada', 'Productos', 'Bebidas']);
  expect(textos('.nav-cabeza h3')).toEqual(['Bebidas']);
});

it('ver lo que lleva una hoja no ofrece botones que ahí no abren nada', async () => {
  abrir({ arbol: [{ ...hoja('uno'), lienzo: { elementos: [nuevoElemento('tabla', 0)] } }] });
  tocar(boton('uno'));
  // Lo que cuesta dibujar se forma, y se forma otra vez al calcularse.
  for (let vez = 0; vez < 3; vez++) await act(() => encolarDibujo(() => {}));
  expect(textos('.ver-nodo .lz-vacio')).toEqual(['Esta tabla todavía no tiene datos.']);
});

/**
 * The closing key decides the outcome: Enter accepts the name and Escape abandons it.
 */
const renombrar = (nombre: string, tecla: string) => {
  tocar(uno('[aria-label="Opciones"]'));
  tocar(boton('Cambiar el nombre'));
  escribir(uno<HTMLTextAreaElement>('[aria-label="Nombre"]'), nombre);
  teclear(tecla);
};

// The rename happens outside the open sheet, so saving afterwards would bring back 'uno' if the
// sheet still held its old title.
it('la hoja abierta que se renombra en el resumen conserva su nombre nuevo al guardarla', () => {
  abrir({ arbol: [hoja('uno')] });
  tocar(uno('[aria-label="Opciones"]'));
  tocar(boton('Editar en el taller'));
  renombrar('Enero', 'Enter');
  tocar(boton('Tabla'));
  tocar(boton('Guardar cambios en el PDF'));
  expect(comoVa()).toEqual(['Enero']);
});

it('la hoja abierta que se quita del resumen se puede volver a agregar', () => {
  abrir({ arbol: [hoja('uno')] });
  tocar(uno('[aria-label="Opciones"]'));
  tocar(boton('Editar en el taller'));
  expect(boton('Guardado en el PDF ✓')).toBeTruthy();
  tocar(uno('[aria-label="Opciones"]'));
  tocar(boton('Quitar del PDF'));
  expect(comoVa()).toEqual([]);
  // The button offers adding again, which shows that the open sheet no longer considers itself
  // saved once its entry is gone.
  tocar(boton('Agregar al PDF'));
  expect(comoVa()).toEqual(['uno']);
});

it('lo del PDF se renombra y se agrupa en su lugar', () => {
  abrir({ arbol: [hoja('uno'), hoja('dos'), hoja('tres')] });
  tocar(uno('[aria-label="Opciones"]'));
  teclear('Escape');
  expect(document.querySelector('.rs-menu')).toBeNull();
  renombrar('otro', 'Escape');
  // A name made only of spaces is refused even with Enter, so the three titles stay as they were.
  renombrar('   ', 'Enter');
  expect(comoVa()).toEqual(['uno', 'dos', 'tres']);
  // The surrounding spaces are dropped, and the sheet is stored as 'Primera'.
  renombrar(' Primera ', 'Enter');

  const casillas = document.querySelectorAll<HTMLInputElement>('.rs-nodo input');
  // Ticked from last to first on purpose: the folder must keep the order of the document, 'dos'
  // before 'tres', not that of the clicks.
  tocar(casillas[2]!);
  tocar(casillas[1]!);
  escribir(campo('Título de la carpeta'), 'Lo demás');
  tocar(boton('Agrupar en carpeta'));
  expect(comoVa()).toEqual(['Primera', ['Lo demás', 'dos', 'tres']]);
  expect(document.querySelector('.rs-agrupar')).toBeNull();
});
