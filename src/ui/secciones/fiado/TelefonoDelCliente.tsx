import { useState } from 'react';
import { formatearTelefono, problemaDeTelefono, telefonoValido } from '../../../base/contacto.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo } from '../../piezas/controles/Campo.tsx';
import { Ficha } from '../../piezas/controles/Ficha.tsx';
import { Modal } from '../../piezas/ventanas/Modal.tsx';
import { CampoTelefono } from './CampoTelefono.tsx';
import { useCliente } from './useCliente.ts';

interface Propiedades {
  clienteId: string | null;
  onClose: () => void;
  onOk: (clienteId: string, telefono: string) => void;
}

export function TelefonoDelCliente({ clienteId, ...resto }: Propiedades) {
  const mostrado = useCliente(clienteId);
  return (
    mostrado && (
      <Ventana key={mostrado.vez} abierta={clienteId !== null} cliente={mostrado.cliente} {...resto} />
    )
  );
}

interface PropiedadesDeVentana extends Omit<Propiedades, 'clienteId'> {
  abierta: boolean;
  cliente: Cliente;
}

function Ventana({ abierta, cliente, onClose, onOk }: PropiedadesDeVentana) {
  const [telefono, setTelefono] = useState(() => formatearTelefono(cliente.telefono));
  const listo = telefonoValido(telefono);
  const guardar = () => listo && onOk(cliente.id, telefono);
  return (
    <Modal
      open={abierta}
      onClose={onClose}
      title={`Teléfono de ${cliente.nombre}`}
      sub="Para recordatorios por WhatsApp"
      className="modal-mini"
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={!listo} onClick={guardar}>
            Guardar número
          </Boton>
        </>
      }
    >
      <Campo
        label="Teléfono (WhatsApp)"
        hint={problemaDeTelefono(telefono) ?? '10 dígitos con lada, sin +52'}
      >
        <CampoTelefono
          value={telefono}
          onChange={({ target }) => setTelefono(target.value)}
          onKeyDown={(evento) => {
            if (evento.key !== 'Enter') return;
            // Al cerrarse, el foco vuelve al botón que la abrió: este Enter no es para él.
            evento.preventDefault();
            if (!evento.repeat) guardar();
          }}
        />
      </Campo>
      {listo && (
        <p>
          <Ficha tono="ok">Número listo: {formatearTelefono(telefono)}</Ficha>
        </p>
      )}
    </Modal>
  );
}
