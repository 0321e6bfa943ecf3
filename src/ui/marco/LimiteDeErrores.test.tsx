/*
 * Checks that text typed in a window survives when that window throws while drawing inside
 * LimiteDeErrores. The tree is drawn healthy, typed into and redrawn with the failure; then the
 * recovery record is read back from localStorage.
 */
import { expect, it, vi } from 'vitest';
import { guardarRecuperacion } from '../../state/recuperacion/registro.ts';
import { dibujar, escribir, uno } from '../componentes/pruebas/dibujar.tsx';
import { useCaptura } from '../componentes/ventanas/useCaptura.ts';
import { LimiteDeErrores } from './LimiteDeErrores.tsx';

const Gasto = ({ falla }: { falla: boolean }) => {
  const [{ monto }, poner] = useCaptura(true, { monto: '' }, { tarea: 'gasto' });
  // It throws only on the second draw, when the draft already holds '50'.
  if (falla) throw new Error('al dibujar');
  return <input value={monto} onChange={(e) => poner({ monto: e.target.value })} />;
};

it('lo que se escribía en una ventana queda para volver, aunque la falla la desarme', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const enTienda = (falla: boolean) => (
    <LimiteDeErrores lugarActual={() => ''} alFallar={() => {}} dibujarFalla={() => null}>
      <Gasto falla={falla} />
    </LimiteDeErrores>
  );
  const otraVez = dibujar(enTienda(false));
  escribir(uno<HTMLInputElement>('input'), '50');
  otraVez(enTienda(true));
  // Saving comes after the failure, so the draft must have outlived Gasto to reach the record.
  guardarRecuperacion();
  expect(JSON.parse(localStorage.getItem('tarvi.recuperacion.v1') ?? '{}')).toMatchObject({
    borradores: { gasto: { monto: '50' } },
    ventana: { id: 'gasto', titulo: 'Registrar gasto' },
  });
});
