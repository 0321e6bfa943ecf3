/*
 * Drives the update banner through a stubbed window.app, checking when a tap may lead to an
 * installation. Each test opens a fresh page, taps the button and then pushes phases through the
 * listener that the banner registered. One tap covers both download and installation, unless an
 * open ticket or an open window holds the installation back.
 */
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { EstadoActualizacion } from '../../../base/tipos/actualizaciones';
import type { Producto } from '../../../base/tipos/catalogo';
import { dibujar, tocar, uno } from '../../comunes/pruebas/dibujar';
import { Modal } from '../../ventanas/Modal';

/**
 * The button reads 1.9 MB because it goes by descarga: 2e6 / 1,048,576 = 1.907. With tamano it
 * would be about 8.6.
 */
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

const instalar = vi.fn(async () => ({ ok: true }));
const descargar = vi.fn(async () => ({ ok: true }));
/**
 * Assigned when the banner subscribes through alCambiar, so call cambiar only after abrirPagina.
 */
let avisar: (estado: EstadoActualizacion) => void;

/** La página guarda lo que sabe de la versión nueva: cada prueba abre otra. */
async function abrirPagina() {
  // Both dynamic imports must come after the reset: any module that the banner and the store
  // provider share, such as the one with the store's context, is then the same new copy for both.
  vi.resetModules();
  const { abrirTienda } = await import('../../comunes/pruebas/tiendaDePrueba');
  const { BannerDeActualizacion } = await import('./BannerDeActualizacion');
  const tienda = abrirTienda({ productos: [REFRESCO] });
  const banner = tienda.con(<BannerDeActualizacion />);
  const otraVez = dibujar(banner);
  await tienda.alDia();
  return { ...tienda, banner, otraVez };
}
const cambiar = (fase: EstadoActualizacion['fase']) => act(async () => avisar({ ...OFRECIDA, fase }));
const boton = () => uno<HTMLButtonElement>('.actualizacion .res-boton:not(.es-discreto)');

beforeEach(() => {
  const actualizaciones = {
    estado: async () => OFRECIDA,
    alCambiar(escucha: typeof avisar) {
      avisar = escucha;
      return () => {};
    },
    descargar,
    instalar,
  };
  vi.stubGlobal('app', { actualizaciones });
});
afterEach(() => {
  vi.unstubAllGlobals();
  // instalar and descargar live as long as the file; clearing drops their recorded calls, so
  // toHaveBeenCalledOnce counts from zero in each test.
  vi.clearAllMocks();
});

test('un toque baja la versión y la instala en cuanto está lista', async () => {
  await abrirPagina();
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
  // Emptying the ticket does not resume the installation by itself; it takes a second tap.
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
      <Modal open title="Producto nuevo" />
    </>,
  );
  await cambiar('lista');
  expect(instalar).not.toHaveBeenCalled();
  expect(boton().textContent).toBe('Instalar y reiniciar');
});
