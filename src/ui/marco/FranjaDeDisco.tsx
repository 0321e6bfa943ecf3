/*
 * Turns the state of the disk into a warning strip, or into nothing when the state is 'bien'. The
 * wording lives in one table keyed by state, so the component picks a row and splits it into the
 * bold lead and the rest.
 */
import { type EstadoDelDisco, useDisco } from '../../state/nube/disco.ts';
import { Franja } from '../componentes/avisos/Franja.tsx';
import { IconAlert } from '../componentes/iconos/iconos.ts';

/**
 * Exclude leaves 'bien' out, so adding a state to EstadoDelDisco without its text here fails type
 * checking.
 */
const DICE: Record<Exclude<EstadoDelDisco, 'bien'>, [fuerte: string, resto: string]> = {
  poco: [
    'Queda poco espacio en el disco de esta computadora.',
    'Borra lo que no uses, para que Tarvi siga guardando tus ventas en ella.',
  ],
  lleno: [
    'El disco de esta computadora está lleno.',
    'Puedes seguir vendiendo: tus ventas se guardan en la nube. Libera espacio antes de quedarte sin internet.',
  ],
  memoria: [
    'No cierres Tarvi ni apagues la computadora.',
    'El disco está lleno y no hay internet: lo último que hiciste solo está en la memoria. Libera espacio o espera a que vuelva el internet.',
  ],
  sinLeer: [
    'Hay ventas de antes que todavía no salen de esta computadora.',
    'El disco no deja leerlas, y se mandan en cuanto se pueda. Puedes seguir vendiendo; mientras, faltan en tus cuentas.',
  ],
};

/** Sin lugar en el disco se puede vender, pero hay que saberlo. */
export function FranjaDeDisco() {
  const estado = useDisco();
  // This return also narrows the type: past it estado can index DICE.
  if (estado === 'bien') return null;
  const [fuerte, resto] = DICE[estado];
  return (
    <Franja icono={IconAlert} urge={estado === 'memoria'} fuerte={fuerte}>
      {` ${resto}`}
    </Franja>
  );
}
