/*
 * Checks when the update banner may install by itself and when it must wait for the person. A fake
 * of the desktop bridge is placed on the global object, and the tests push phases through it as
 * the real program would. Each test opens a page with the update on offer, taps the button, and
 * then looks at whether the install was called.
 */
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { EstadoActualizacion } from '../../../../base/tipos/actualizaciones.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { dibujar, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { BannerDeActualizacion } from './BannerDeActualizacion.tsx';

// La página busca al programa al cargar, antes que cualquier prueba.
const programa = vi.hoisted(() => {
  const programa = {
    // Does nothing until the page subscribes through alCambiar, which puts the page's own listener
    // here. From then on, calling avisar delivers a state to the page.
    avisar: (_estado: unknown) => {},
    estado: async () => null,
    alCambiar(escucha: (estado: unknown) => void) {
      programa.avisar = escucha;
      return () => {};
    },
    descargar: vi.fn(async () => ({ ok: true })),
    instalar: vi.fn(async () => ({ ok: true })),
  };
  Object.assign(globalThis, { app: { actualizaciones: programa } });
  return programa;
});
const { descargar, instalar } = programa;

const OFRECIDA: EstadoActualizacion = {
  fase: 'disponible',
  versionActual: '1.0.0',
  ultimaRevision: null,
  nueva: { version: '1.1.0', publicada: '', visible: true, notas: null, tamano: 9e6, descarga: 2e6 },
  progreso: null,
  error: null,
  historial: [],
};
const REFRESCO = { id: 'p1', nombre: 'Refresco', unidad: 'pieza', precio: 18, stock: 9 } as Producto;

/**
 * Wrapped in act so that the renders and effects caused by the new phase have finished before the
 * test goes on.
 */
const cambiar = (fase: EstadoActualizacion['fase']) =>
  act(async () => programa.avisar({ ...OFRECIDA, fase }));
/**
 * Skips the discreet button that opens the release notes, leaving the one that acts.
 */
const boton = () => uno<HTMLButtonElement>('.actualizacion .res-boton:not(.es-discreto)');

async function abrirPagina() {
  const tienda = abrirTienda({ productos: [REFRESCO] });
  const banner = tienda.con(<BannerDeActualizacion />);
  const otraVez = dibujar(banner);
  await cambiar('disponible');
  return { ...tienda, banner, otraVez };
}

// Clears the recorded calls, since the two mocks are shared by all the tests and
// toHaveBeenCalledOnce would otherwise count earlier ones.
beforeEach(() => {
  vi.clearAllMocks();
});

test('un toque baja la versión y la instala en cuanto está lista', async () => {
  await abrirPagina();
  // The label uses the download size and not the full installer: 2,000,000 / 1,048,576 is about
  // 1.9.
  expect(boton().textContent).toBe('Instalar · 1.9 MB');
  tocar(boton());
  expect(descargar).toHaveBeenCalledOnce();
  await cambiar('descargando');
  expect(instalar).not.toHaveBeenCalled();
  await cambiar('lista');
  expect(instalar).toHaveBeenCalledOnce();
});

test('con un ticket abierto no instala: espera a que la persona lo pida', async () => {
  const { t, alDia } = await abrirPagina();
  tocar(boton());
  t().abrirCaja('100');
  t().agregar(REFRESCO);
  await alDia();
  await cambiar('lista');
  expect(uno('.actualizacion').textContent).toContain('Hay un ticket abierto');
  expect(boton().disabled).toBe(true);

  t().limpiarCarrito();
  await alDia();
  // Clearing the ticket does not revive the first request. It was used up when the phase became
  // 'lista', so a second tap is needed.
  expect(instalar).not.toHaveBeenCalled();
  tocar(boton());
  await alDia();
  expect(instalar).toHaveBeenCalledOnce();
});

test('con una ventana a medio llenar tampoco se cierra Tarvi solo', async () => {
  const { banner, otraVez } = await abrirPagina();
  tocar(boton());
  otraVez(
    <>
      {banner}
      <VentanaDeCaptura
        open
        onClose={() => {}}
        title="Producto nuevo"
        verbo="Guardar"
        alGuardar={() => {}}
        sePierde="Lo que escribiste se pierde."
      >
        {null}
      </VentanaDeCaptura>
    </>,
  );
  await cambiar('lista');
  expect(instalar).not.toHaveBeenCalled();
  expect(boton().textContent).toBe('Instalar y reiniciar');
  // The tap goes through the exit question, which shows what the open window would lose before
  // anything is installed.
  tocar(boton());
  expect(instalar).not.toHaveBeenCalled();
  expect(document.body.textContent).toContain('Lo que escribiste se pierde.');
});
