/*
 * Asks for the correct amount of a corte already counted, and the reason for the change. The typed
 * text becomes pesos on each render, and that value governs the button, its label and what is
 * delivered. This window saves nothing itself: guardar hands amount and reason to onOk and then
 * closes through cerrar, the same way out used by cancelling.
 */
import { useState } from 'react';
import { cifraPositiva } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { CampoDinero } from '../../piezas/dinero/CampoDinero.tsx';
import { useCamposDeDinero } from '../../piezas/dinero/useCamposDeDinero.ts';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import type { PropiedadesDeCorteAbierto } from './ResultadoDeCorte.tsx';
import { diaDelCorte } from './textosDelCorte.ts';
import './Caja.css';

export interface PropiedadesDeCorregir extends PropiedadesDeCorteAbierto {
  /**
   * Receives an amount already converted and not null. The reason goes exactly as written, and
   * leaving it out does not stop the saving.
   */
  onOk: (monto: Pesos, motivo: string) => void;
}

/** Lo contado estaba mal: se escribe otra vez, sin borrar lo primero. */
export function DialogoCorregirConteo({ corte, onClose, onOk }: PropiedadesDeCorregir) {
  const [monto, setMonto] = useState('');
  const [motivo, setMotivo] = useState('');
  const campos = useCamposDeDinero();

  // null means that what is written does not serve as an amount; the button is disabled and
  // guardar leaves without calling onOk.
  const pesos = cifraPositiva(monto);
  // The fields live in this component, which can stay mounted while corte is null. Without
  // resetting them, the next corte would open with the amount and reason of the previous one.
  const cerrar = () => {
    setMonto('');
    setMotivo('');
    onClose();
  };
  const guardar = () => {
    if (pesos === null) return;
    onOk(pesos, motivo);
    cerrar();
  };
  return (
    <Modal
      open={!!corte}
      onClose={cerrar}
      title="Corregir lo contado"
      sub={corte && `Corte del ${diaDelCorte(corte)} · se contaron ${formatearPesos(corte.contado)}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={cerrar}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={pesos === null} onClick={guardar}>
            Guardar {formatearPesos(pesos)}
          </Boton>
        </>
      }
    >
      <div className="caja-ventana" ref={campos}>
        <Campo label="Cantidad correcta">
          <CampoDinero className="input-lg" value={monto} onChange={(e) => setMonto(e.target.value)} />
        </Campo>
        <Campo label="Por qué cambió" hint="Queda escrito quién lo corrigió y cuándo.">
          <input
            className="input"
            placeholder="Aparecieron $100 debajo del cajón"
            value={motivo}
            onChange={(e) => setMotivo(e.target.value)}
          />
        </Campo>
        <p className="caja-pie">
          No se borra el primer conteo: quedan los dos montos con su hora, para poder revisarlo después.
        </p>
      </div>
    </Modal>
  );
}
