/*
 * Shows the time left on the lock and offers validation by email as the way out; the parent
 * supplies the time, so the countdown moves only when it renders again.
 */
import { LIMITES_ACCESO } from '../../../reglas/accesos/accesos.datos.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';

interface PropiedadesDeBloqueo {
  faltanMs: number;
  alValidar: () => void;
}

/** "3:00" a "0:01". */
function cuentaAtras(ms: number): string {
  // Rounds up, so 400 ms still reads 0:01 and 61,200 ms gives 62 seconds, 1:02. The bounds keep it
  // from going below zero or above the full lock.
  const segundos = Math.min(Math.max(Math.ceil(ms / 1000), 0), LIMITES_ACCESO.bloqueoMs / 1000);
  return `${Math.floor(segundos / 60)}:${String(segundos % 60).padStart(2, '0')}`;
}

export const VistaBloqueada = ({ faltanMs, alValidar }: PropiedadesDeBloqueo) => (
  <section className="acceso-paso">
    <header>
      <h2>El sistema se bloqueó</h2>
      <p>
        El sistema se bloqueó por varios intentos fallidos. Inténtalo en 3 minutos, o valida tu usuario con el
        correo de tu cuenta.
      </p>
    </header>
    <p className="acceso-cuenta" role="timer" aria-live="polite">
      {cuentaAtras(faltanMs)}
    </p>
    <Boton tipo="principal" tamano="entrada" autoFocus onClick={alValidar}>
      Validar con mi correo
    </Boton>
  </section>
);
