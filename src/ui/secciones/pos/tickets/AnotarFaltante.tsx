import { useState } from 'react';
import { useAlAbrir } from '../../../piezas/comunes/useAlAbrir.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { Campo } from '../../../piezas/controles/Campo.tsx';
import { Modal } from '../../../piezas/ventanas/Modal.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  onOk: (texto: string) => void;
}

/** Un cliente pidió algo que no había. */
export function AnotarFaltante({ open, onClose, onOk }: Propiedades) {
  const [texto, setTexto] = useState('');
  useAlAbrir(open, () => setTexto(''));
  const anotar = () => {
    if (!texto.trim()) return;
    onOk(texto);
    onClose();
  };
  return (
    <Modal
      open={open}
      onClose={onClose}
      title="¿Qué te pidieron?"
      sub="Anota lo que te pidieron y no tenías."
      className="modal-mini"
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={!texto.trim()} onClick={anotar}>
            Anotar
          </Boton>
        </>
      }
    >
      <Campo label="Producto">
        <input
          className="input"
          placeholder="Sabritas de churro"
          value={texto}
          onChange={(e) => setTexto(e.target.value)}
          onKeyDown={(evento) => {
            if (evento.key !== 'Enter') return;
            evento.stopPropagation();
            evento.preventDefault();
            anotar();
          }}
        />
      </Campo>
    </Modal>
  );
}
