/*
 * Checks that a draft outlives the field that held it and that a second Enter does not send it
 * again.
 */
import { expect, test, vi } from 'vitest';
import { dibujar, escribir, teclear, uno } from '../../ui/componentes/pruebas/dibujar.tsx';
import { CampoDePregunta } from './CampoDePregunta.tsx';

/**
 * Lives outside the component, as in the panel, so it survives a remount.
 */
const borrador = { current: '' };
const alEnviar = vi.fn();
const Campo = ({ ocupado = false }) => (
  <CampoDePregunta
    borrador={borrador}
    enTarea={false}
    ocupado={ocupado}
    sinFoco={false}
    alEnviar={alEnviar}
  />
);

test('lo que se dejó escrito sigue ahí al volver, y se manda una sola vez', () => {
  const volverADibujar = dibujar(<Campo key="antes" />);
  escribir(uno<HTMLTextAreaElement>('textarea'), ' ¿Quién me debe más? ');
  // Another key forces a new textarea; the text can only come from the draft.
  volverADibujar(<Campo key="al volver" />);
  const campo = uno<HTMLTextAreaElement>('textarea');
  expect(campo.value).toBe(' ¿Quién me debe más? ');
  expect(campo.selectionStart).toBe(campo.value.length);

  campo.focus();
  teclear('Enter');
  volverADibujar(<Campo key="al volver" ocupado />);
  volverADibujar(<Campo key="al volver" />);
  // The first Enter emptied the draft, so this one finds nothing to send.
  teclear('Enter');
  expect(alEnviar).toHaveBeenCalledExactlyOnceWith('¿Quién me debe más?');
  expect(campo.value).toBe('');
});
