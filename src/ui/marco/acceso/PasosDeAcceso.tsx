/*
 * Runs the access screen as a small state machine: password, email, code and new password, with a
 * lock view that covers whichever step is current. The steps report back through callbacks, and
 * seguir turns the outcome of a password attempt into a lock, a change of step or an error. What
 * must outlive a step, such as the email, the service's message and the entry waiting for a new
 * password, is kept here. The clock ticks every second, which moves the countdown and ends the
 * lock.
 */
import { AnimatePresence } from 'motion/react';
import * as m from 'motion/react-m';
import { useState } from 'react';
import { fechaHoyLarga, formatearHora } from '../../../base/formatos.ts';
import type { Acceso } from '../../../base/tipos/accesos.ts';
import { bloqueoLocal } from '../../../state/sesion/sesionDeAcceso.ts';
import { callarDobleClic } from '../../componentes/capas/callarDobleClic.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import type { ErrorConTono } from '../../componentes/controles/LineaDeError.tsx';
import { IconLock } from '../../componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../../componentes/movimiento/presets.datos.ts';
import { abrirSesion, type Desenlace, type Entrada, entrarConContrasena } from './entrada.ts';
import { PasoCodigo } from './PasoCodigo.tsx';
import { PasoContrasenaNueva } from './PasoContrasenaNueva.tsx';
import { PasoCorreo } from './PasoCorreo.tsx';
import { PasoEntrar } from './PasoEntrar.tsx';
import { VistaBloqueada } from './VistaBloqueada.tsx';

const ANIMACION_DE_ACCESO = {
  initial: { opacity: 0, transform: 'translateY(8px)' },
  animate: {
    opacity: 1,
    transform: 'translateY(0px)',
    transition: { duration: 0.24, ease: CURVA_PRINCIPAL },
  },
  exit: {
    opacity: 0,
    transform: 'translateY(-6px)',
    transition: { duration: 0.14, ease: CURVA_PRINCIPAL },
  },
};

type Paso = 'entrar' | 'correo' | 'codigo' | 'nueva';

interface PropiedadesDePasos {
  tiendaId: string | null;
  accesos: readonly Acceso[];
  negocio: string;
  /** Por qué se pide otra vez la contraseña, si no fue al abrir ni al salir. */
  aviso?: string | null;
}

export function PasosDeAcceso({ tiendaId, accesos, negocio, aviso }: PropiedadesDePasos) {
  const ahora = useAhora('segundo');
  const [paso, setPaso] = useState<Paso>('entrar');
  // aviso only sets the first error; later changes to the prop are not picked up.
  const [error, setError] = useState<ErrorConTono | null>(aviso ? { texto: aviso, tono: 'aviso' } : null);
  // Starts from the stored lock, so mounting the screen again does not lift it.
  const [bloqueadoHasta, setBloqueadoHasta] = useState(() => bloqueoLocal(tiendaId).hasta);
  const [correo, setCorreo] = useState('');
  const [mensaje, setMensaje] = useState('');
  const [pendiente, setPendiente] = useState<Entrada | null>(null);

  const bloqueado = bloqueadoHasta > ahora.getTime();
  // Adjusts state during render, and React renders again at once. Setting it to 0 makes the
  // condition false the next time, which prevents a loop. With a lock until 10,000 and a clock at
  // 10,000, the lock is already over.
  if (bloqueadoHasta && !bloqueado) {
    setBloqueadoHasta(0);
    setError(null);
  }

  // The error is cleared on each change of step because all the steps share it.
  const ir = (destino: Paso) => {
    setPaso(destino);
    callarDobleClic();
    setError(null);
  };
  /** Contesta si hay que borrar lo que se escribió. */
  const seguir = (desenlace: Desenlace): boolean => {
    // Outcomes are told apart by which key they carry. One with dentro matches no branch and falls
    // to the final true, like a lock or a forced change: the password typed is no longer needed.
    if ('bloqueadoHasta' in desenlace) setBloqueadoHasta(desenlace.bloqueadoHasta);
    else if ('cambiar' in desenlace) {
      // Kept without opening a session; the new password step receives it as entrada and opens the
      // session from there.
      setPendiente(desenlace.cambiar);
      ir('nueva');
    } else if ('error' in desenlace) {
      setError(desenlace.error);
      return desenlace.borrar ?? false;
    }
    return true;
  };

  const comunes = { error, alFallar: setError };
  // Functions rather than elements, so only the current step's view is built.
  const vistas = {
    entrar: () => (
      <PasoEntrar
        {...comunes}
        alEntrar={async (contrasena) => seguir(await entrarConContrasena(tiendaId, accesos, contrasena))}
        alOlvidar={() => ir('correo')}
      />
    ),
    correo: () => (
      <PasoCorreo
        {...comunes}
        correo={correo}
        setCorreo={setCorreo}
        alMandar={(texto) => {
          setMensaje(texto);
          ir('codigo');
        }}
        alVolver={() => ir('entrar')}
      />
    ),
    // Opens the session without a password, so nothing is saved here for entering offline later.
    // The new password step does pass one.
    codigo: () => (
      <PasoCodigo
        {...comunes}
        correo={correo}
        mensaje={mensaje}
        alEntrar={(entrada) => abrirSesion(tiendaId, entrada)}
        alPedirOtro={() => ir('correo')}
      />
    ),
    nueva: () => (
      <PasoContrasenaNueva
        {...comunes}
        entrada={pendiente}
        alEntrar={(entrada, contrasena) => abrirSesion(tiendaId, entrada, contrasena)}
        alVolver={() => ir('entrar')}
      />
    ),
  };

  return (
    <div className="portada-cuerpo acceso-cuerpo">
      <header className="acceso-cabeza">
        <IconLock size={17} />
        <strong>{negocio || 'Tu tienda'}</strong>
        <time>
          {fechaHoyLarga(ahora)} · {formatearHora(ahora)}
        </time>
      </header>
      <AnimatePresence mode="wait" initial={false}>
        <m.div key={bloqueado ? 'bloqueado' : paso} {...ANIMACION_DE_ACCESO}>
          {bloqueado ? (
            <VistaBloqueada
              faltanMs={bloqueadoHasta - ahora.getTime()}
              alValidar={() => {
                // Solo en pantalla: entrar con contraseña sigue bloqueado.
                setBloqueadoHasta(0);
                // The stored lock is untouched: a later offline attempt reads it again and brings
                // the lock view back.
                ir('correo');
              }}
            />
          ) : (
            vistas[paso]()
          )}
        </m.div>
      </AnimatePresence>
    </div>
  );
}
