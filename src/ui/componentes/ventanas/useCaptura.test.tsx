/*
 * Checks how useCaptura tells what a person wrote from how the window opened, by running steps on
 * a minimal component and reading hayCaptura. The component leaves the hook's latest result in a
 * shared variable on each render, and the steps act on it in order. Stored drafts come from a mock
 * that answers null unless a test sets one.
 */
import { act } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { tomarBorrador } from '../../../state/recuperacion/recuperado.ts';
import { dibujar } from '../pruebas/dibujar.tsx';
import { useCaptura } from './useCaptura.ts';

vi.mock('../../../state/recuperacion/recuperado.ts', () => ({ tomarBorrador: vi.fn(() => null) }));
afterEach(() => vi.mocked(tomarBorrador).mockReturnValue(null));

const AL_ABRIR = {
  monto: '20',
  nota: '',
  proveedor: null as string | null,
  dias: [] as number[],
  contados: {} as Record<string, { texto: string; motivo: string | null }>,
};
type Gasto = ReturnType<typeof useCaptura<typeof AL_ABRIR>>;

let gasto: Gasto;
const Ventana = ({ open }: { open: boolean }) => {
  gasto = useCaptura(open, AL_ABRIR, { tarea: 'gasto' });
  return null;
};

/** Lo que se lleva escrito después de todo eso. */
function abrir(...pasos: ((gasto: Gasto) => void)[]): Gasto {
  const otraVez = dibujar(<Ventana open />);
  for (const paso of pasos) act(() => paso(gasto));
  // Kept before closing, because the next render overwrites gasto.
  const abierta = gasto;
  otraVez(<Ventana open={false} />);
  expect(gasto[2].hayCaptura).toBe(false);
  return abierta;
}
const poner =
  (cambios: Partial<typeof AL_ABRIR>) =>
  ([, poner]: Gasto) =>
    poner(cambios);
const proponer =
  (cambios: Partial<typeof AL_ABRIR>) =>
  ([, , { proponer }]: Gasto) =>
    proponer(cambios);

// The boolean is the expected hayCaptura. ' 20 ' is trimmed to '20' and matches the opening value;
// an emptied p1 row has only blank fields, which equals no row at all. proponer changes both sides
// of the comparison, so the proposed 80 alone doesn't count.
it.each<[string, boolean, ((gasto: Gasto) => void)[]]>([
  ['nada', false, []],
  ['otra cifra', true, [poner({ monto: '50' })]],
  ['la misma que decía', false, [poner({ monto: '50' }), poner({ monto: ' 20 ' })]],
  ['un espacio, y un proveedor que se eligió y se quitó', false, [poner({ nota: ' ', proveedor: '' })]],
  ['algo adentro de una lista', true, [poner({ dias: [1] })]],
  ['un renglón que se vació', false, [poner({ contados: { p1: { texto: '', motivo: null } } })]],
  ['un renglón', true, [poner({ contados: { p1: { texto: '3', motivo: null } } })]],
  ['lo que pone la ventana', false, [proponer({ monto: '80' })]],
  [
    'una nota antes de que la ventana ponga algo',
    true,
    [poner({ nota: 'Hielo' }), proponer({ monto: '80' })],
  ],
])('lo escrito se distingue de cómo se abrió: %s', (_, hayCaptura, pasos) => {
  expect(abrir(...pasos)[2].hayCaptura).toBe(hayCaptura);
});

it('lo que volvió después de una falla es algo escrito', () => {
  // The draft goes into escrito alone, so 75 is compared with the opening 20.
  vi.mocked(tomarBorrador).mockReturnValue({ monto: '75' });
  const [escrito, , { hayCaptura }] = abrir();
  expect([escrito.monto, hayCaptura]).toEqual(['75', true]);
});
