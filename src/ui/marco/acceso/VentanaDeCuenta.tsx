/*
 * Gives account changes a common window with a cancel button, a save button and a line for the
 * error. It holds no state: the caller owns the fields passed as children, the busy flag and the
 * error text, and does the saving in alGuardar.
 */
import type { KeyboardEvent, ReactNode } from 'react';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { LineaDeError } from '../../piezas/controles/LineaDeError.tsx';
import { IconCheck } from '../../piezas/iconos/iconos.ts';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import './VentanaDeCuenta.css';

interface PropiedadesDeVentanaDeCuenta {
  open: boolean;
  onClose: () => void;
  titulo: string;
  sub: string;
  boton: string;
  ocupado: boolean;
  error: string;
  alGuardar: () => void;
  children: ReactNode;
}

/** Cambia algo del acceso de quien tiene la sesión: Enter guarda desde cualquier campo. */
export function VentanaDeCuenta(propiedades: PropiedadesDeVentanaDeCuenta) {
  const { open, onClose, ocupado, error, alGuardar } = propiedades;
  const alTeclear = (evento: KeyboardEvent) => {
    // Limited to inputs so that Enter on a button or in a multi-line field inside the window keeps
    // its usual action.
    if (evento.key !== 'Enter' || !(evento.target instanceof HTMLInputElement)) return;
    evento.preventDefault();
    // The key is swallowed even while busy, but a second Enter does not start another save.
    if (!ocupado) alGuardar();
  };
  return (
    <Modal
      open={open}
      onClose={onClose}
      glass
      title={propiedades.titulo}
      sub={propiedades.sub}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton
            tipo="principal"
            icono={IconCheck}
            ocupado={ocupado}
            textoOcupado="Guardando…"
            onClick={alGuardar}
          >
            {propiedades.boton}
          </Boton>
        </>
      }
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: solo recoge el Enter de sus campos */}
      <div className="ventana-de-cuenta" onKeyDown={alTeclear}>
        {propiedades.children}
        {error && <LineaDeError texto={error} tono="mal" />}
      </div>
    </Modal>
  );
}
