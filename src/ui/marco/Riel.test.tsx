/*
 * Tests two things about Riel: that the rail and the open menu give the same help text, and that
 * the menu waits for real pointer movement before opening. Each test draws the rail with common
 * properties and overrides what it needs.
 */
import { act } from 'react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { IconCart } from '../componentes/iconos/iconos.ts';
import { dibujar, uno } from '../componentes/pruebas/dibujar.tsx';
import { type PropiedadesDelRiel, Riel } from './Riel.tsx';

/**
 * 'Fiado' has no tecla, so its help is the bare name unless a charge blocks it.
 */
const MODULOS = [
  { id: 'pos', nombre: 'Punto de venta', icon: IconCart, tecla: 'Ctrl + 1' },
  { id: 'fiado', nombre: 'Fiado', icon: IconCart },
];

const dibujarRiel = (propiedades: Partial<PropiedadesDelRiel> = {}) =>
  dibujar(
    <Riel
      actual="pos"
      alElegir={() => {}}
      modulos={MODULOS}
      pie={[]}
      negocio="La Esquina"
      usuario="Lupita"
      caja="Caja cerrada"
      {...propiedades}
    />,
  );

test.each([
  [false, ['Punto de venta · tecla Ctrl + 1', 'Fiado']],
  [true, ['Punto de venta · tecla Ctrl + 1', 'Hay un cobro a medias: termínalo antes de moverte']],
])(
  'el menú abierto, que tapa al riel, también dice la tecla y por qué no deja pasar (cobrando: %s)',
  (bloqueado, ayudas) => {
    dibujarRiel({ abierto: true, bloqueado });
    const de = (clase: string) =>
      [...document.querySelectorAll<HTMLElement>(clase)].map(({ title }) => title);
    expect(de('.cajon-item')).toEqual(ayudas);
    expect(de('.rail-boton')).toEqual(ayudas);
  },
);

test('al cerrarse una ventana sobre el puntero quieto el menú no se abre; al moverlo, sí', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  dibujarRiel();
  const puntero = (tipo: string, clientX: number) =>
    act(() => {
      // React derives enter and leave from out and over events; a relatedTarget outside the rail
      // makes each one count as crossing its edge.
      const evento = { bubbles: true, clientX, clientY: 90, relatedTarget: document.body };
      uno('.rail').dispatchEvent(new PointerEvent(tipo, evento));
      vi.advanceTimersByTime(200);
    });
  const abierto = () => document.querySelector('.cajon-item') !== null;
  puntero('pointerout', 30);
  puntero('pointerover', 30);
  expect(abierto()).toBe(false);
  // The first event at a new position: 32 instead of 30.
  puntero('pointermove', 32);
  expect(abierto()).toBe(true);
});
