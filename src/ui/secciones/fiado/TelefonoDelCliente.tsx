/*
 * Asks for a client's phone number in a small window and hands it over once it is valid. The text
 * lives in a capture tied to the client, and the same validity check enables the save button and
 * shows the «ready» tag. Saving and closing belong to whoever opens it.
 */
import { formatearTelefono, problemaDeTelefono, telefonoValido } from '../../../base/contacto.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoTelefono } from '../../componentes/controles/CampoTelefono.tsx';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { useCliente } from './useCliente.ts';

interface Propiedades {
  /**
   * Null means closed.
   */
  clienteId: IdDe<'cliente'> | null;
  onClose: () => void;
  /**
   * The phone arrives as written in the field, with whatever formatting it has.
   */
  onOk: (clienteId: IdDe<'cliente'>, telefono: string) => void;
}

export function TelefonoDelCliente({ clienteId, onClose, onOk }: Propiedades) {
  // Remains available while the window closes, so the title does not lose its name halfway.
  const cliente = useCliente(clienteId)?.cliente;
  const [{ telefono }, poner, { hayCaptura }] = useCaptura(clienteId, () => ({
    telefono: formatearTelefono(cliente?.telefono),
  }));
  // Nobody to show yet. It has to come after the hooks above, which must run on each render.
  if (!cliente) return null;
  const listo = telefonoValido(telefono);
  return (
    <VentanaDeCaptura
      open={clienteId !== null}
      onClose={onClose}
      title={`Teléfono de ${cliente.nombre}`}
      sub="Para recordatorios por WhatsApp"
      className="modal-mini"
      verbo="Guardar número"
      disabled={!listo}
      sePierde={hayCaptura && 'El número que escribiste se pierde.'}
      alGuardar={() => onOk(cliente.id, telefono)}
      enter="guarda"
    >
      <Campo
        label="Teléfono (WhatsApp)"
        hint={problemaDeTelefono(telefono) ?? '10 dígitos con lada, sin +52'}
      >
        <CampoTelefono value={telefono} onChange={({ target }) => poner({ telefono: target.value })} />
      </Campo>
      {listo && (
        <p>
          <Ficha tono="ok">Número listo: {formatearTelefono(telefono)}</Ficha>
        </p>
      )}
    </VentanaDeCaptura>
  );
}
