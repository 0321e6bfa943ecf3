import { useEffect, useState } from 'react';
import { leerNumero } from '../../base/dinero';
import { formatearPesos } from '../../base/formatos';
import { useStore } from '../../state/publicar/useStore';
import { Boton } from '../controles/Boton';
import { Campo } from '../controles/Campo';
import { CampoDinero } from '../dinero/CampoDinero';
import { Modal } from '../ventanas/Modal';

/** Lo que el mostrador abre y es de otras partes del programa. */

export const BotonAyuda = (_: { seccion: string }) => null;
export const BotonTutorial = (_: { modulo: string }) => null;
export const DialogoDevolucion = (_: { open: boolean; onClose: () => void }) => null;

interface PropiedadesDeApertura {
  open: boolean;
  onClose: () => void;
  onOk: (fondo: number) => void;
}

export function AperturaDeCaja({ open, onClose, onOk }: PropiedadesDeApertura) {
  const fondoSugerido = useStore((t) => t.fondoSugerido);
  const [texto, setTexto] = useState('');
  useEffect(() => {
    if (open) setTexto(String(fondoSugerido));
  }, [open, fondoSugerido]);
  const fondo = leerNumero(texto);
  const abrir = () => {
    if (fondo === null || fondo < 0) return;
    onOk(fondo);
    onClose();
  };
  return (
    <Modal
      open={open}
      onClose={onClose}
      title="Apertura de caja"
      sub="El dinero con el que arrancas para poder dar cambio."
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={fondo === null || fondo < 0} onClick={abrir}>
            Abrir con {formatearPesos(fondo)}
          </Boton>
        </>
      }
    >
      <Campo label="Fondo inicial">
        <CampoDinero
          value={texto}
          onChange={(e) => setTexto(e.target.value)}
          onKeyDown={(e) => e.key === 'Enter' && abrir()}
        />
      </Campo>
    </Modal>
  );
}
