/*
 * Calls generateBundle with an empty bundle, so no page module can supply the xlsx licence and it
 * must come from the packages added separately.
 */
import { expect, it } from 'vitest';
import { licenciasDeTerceros } from './licencias.mjs';

it('lo que corre en otro hilo también lleva su licencia', () => {
  let texto = '';
  const emitFile = ({ source }: { source: string }) => {
    texto = source;
  };
  licenciasDeTerceros().generateBundle.call({ emitFile }, null, {});
  expect(texto).toMatch(/@e965\/xlsx [\d.]+ — Apache-2.0/);
});
