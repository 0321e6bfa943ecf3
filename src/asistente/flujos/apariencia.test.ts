/*
 * Runs the appearance flow against the live tone and shape, checking both its wording and the
 * state it leaves behind.
 */
import { beforeEach, expect, it } from 'vitest';
import { ponerAspecto, rendimientoAhora } from '../../state/apariencia/rendimientoVivo.ts';
import { cambiarTono, tonoAhora } from '../../state/apariencia/tema.ts';
import { FLUJO_APARIENCIA } from './apariencia.ts';
import { pedirFlujo } from './flujo.prueba.ts';

// Tone and shape outlive each test, and the expected texts depend on starting from 'sistema' in
// both.
beforeEach(() => {
  cambiarTono('sistema');
  ponerAspecto('sistema');
});

// The second case asks for the tone already in use, so only the shape may appear in the text.
it.each([
  [{ tono: 'claro', aspecto: 'esencial' }, 'los colores a Claro y la forma a Esencial'],
  [{ tono: 'sistema', aspecto: 'ultra' }, 'la forma a Ultra rendimiento'],
])('%o cambia %s', async (previo, cambios) => {
  const flujo = pedirFlujo(FLUJO_APARIENCIA, previo);
  expect([flujo.preguntas(), flujo.objecion()]).toEqual([[], null]);
  expect(flujo.propuesta()).toBe(`cambiar ${cambios}`);
  expect((await flujo.hacer()).mensaje).toContain(`Listo: cambié ${cambios}.`);
  expect({ tono: tonoAhora(), aspecto: rendimientoAhora().aspecto }).toEqual(previo);
});

it('lo que ya está así no se cambia; lo que no existe se pregunta', () => {
  expect(pedirFlujo(FLUJO_APARIENCIA, { tono: 'sistema' }).objecion()).toMatch(/ya se ve así/);
  // An unknown tone is treated as unanswered, so the step stays pending.
  expect(pedirFlujo(FLUJO_APARIENCIA, { tono: 'rosa' }).faltan()).toEqual(['cambio']);
});
