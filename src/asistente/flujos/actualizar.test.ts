/*
 * Covers the update flow through its phases: reasons to refuse, installing, and requesting a
 * download. The update state and the download request are mocked, while the install path runs
 * through its real module up to a stubbed app bridge. Each case sets the phase through the
 * actualizar helper before the flow is built.
 */
import { afterEach, expect, it, vi } from 'vitest';
import type { EstadoActualizacion } from '../../base/tipos/actualizaciones.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { FLUJO_ACTUALIZAR } from './actualizar.ts';
import { pedirFlujo } from './flujo.prueba.ts';

/**
 * vi.mock factories are lifted above ordinary declarations, so what they use must be hoisted too.
 * The mocked reader returns ahora.estado at call time, which lets each case swap it.
 */
const ahora = vi.hoisted(() => ({
  estado: { fase: 'no-disponible', nueva: null } as Partial<EstadoActualizacion>,
}));
/**
 * The promise never settles: a flow that awaited the download would hang the test.
 */
const pedirInstalacion = vi.hoisted(() => vi.fn(() => new Promise<never>(() => {})));
vi.mock('../../state/actualizaciones/actualizaciones', () => ({
  estadoActualizacionAhora: () => ahora.estado,
  pedirInstalacion,
}));

const REFRESCO = {
  id: 'r',
  nombre: 'Refresco',
  unidad: 'pieza',
  precio: 18,
  costo: 10,
  stock: 5,
} as Producto;

const actualizar = (fase: EstadoActualizacion['fase'], version = '2.0.0') => {
  // An empty version stands for no update found, giving nueva as null.
  ahora.estado = { fase, nueva: version ? ({ version } as EstadoActualizacion['nueva']) : null };
  return pedirFlujo(FLUJO_ACTUALIZAR, {}, { semillas: { productos: [REFRESCO] } });
};

afterEach(() => void vi.unstubAllGlobals());

it.each([
  ['no-disponible', '', 'solo se instalan en la app de escritorio'],
  ['descargando', '2.0.0', 'Ya se está bajando'],
  ['al-dia', '', 'Ya tienes la versión más reciente'],
] as const)('con la actualización %s dice por qué no', (fase, version, motivo) => {
  expect(actualizar(fase, version).objecion()).toContain(motivo);
});

it('la instala si no hay venta a medias, también si empieza mientras se sube lo pendiente', async () => {
  const instalar = vi.fn(async () => ({ ok: true }));
  vi.stubGlobal('app', { actualizaciones: { instalar } });
  const flujo = actualizar('lista');
  expect([flujo.objecion(), flujo.propuesta()]).toEqual([null, 'instalar Tarvi 2.0.0']);

  // Left unawaited so the product enters the cart after hacer has started; the refusal then proves
  // that the cart is checked again before installing.
  const enCurso = flujo.hacer();
  flujo.t().agregar(REFRESCO);
  const hay = 'Hay un ticket abierto en el punto de venta. Cóbralo o vacíalo antes de instalar.';
  expect(await enCurso).toMatchObject({ ok: false, mensaje: hay });
  expect(flujo.objecion()).toBe(hay);
  expect(instalar).not.toHaveBeenCalled();

  flujo.t().limpiarCarrito();
  expect(await flujo.hacer()).toMatchObject({
    ok: true,
    mensaje: expect.stringContaining('Instalando Tarvi 2.0.0'),
  });
  expect(instalar).toHaveBeenCalledOnce();
});

it('la que falta bajar se pide sin esperarla, y si no se puede lo dice', async () => {
  expect((await actualizar('disponible').hacer()).mensaje).toContain('se está bajando Tarvi 2.0.0');
  expect(pedirInstalacion).toHaveBeenCalledOnce();
  // 'error' still carries 2.0.0 by default, but it matches neither of the phases that can be run.
  expect(await actualizar('error').hacer()).toMatchObject({
    ok: false,
    mensaje: 'Todavía no la puedo bajar. Inténtalo desde Configuración › Actualizaciones.',
  });
});
