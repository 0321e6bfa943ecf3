import { useCallback, useState } from 'react';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Venta } from '../../../base/tipos/ventas.ts';
import type { RenglonDevolvible } from '../../../reglas/clientes/revisarDevolucion.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { BuscadorDeTickets } from './BuscadorDeTickets.tsx';
import { DevolucionesEnRevision } from './DevolucionesEnRevision.tsx';
import { TicketElegido } from './TicketElegido.tsx';
import './Devoluciones.css';

interface Propiedades {
  open: boolean;
  venta: Venta | null;
  filas: readonly RenglonDevolvible[];
  /** La devolución que se acaba de registrar. */
  apuntada: string;
  onElegirTicket: (ventaId: IdDe<'venta'>) => void;
  onElegirRenglon: (lugar: number) => void;
  onSinTicket: () => void;
  onClose: () => void;
  buscar: string;
}

/** Del ticket elegido: los renglones que traen lo que se buscó y los que ya se abrieron. */
const SIN_RENGLONES: { marcadas: ReadonlySet<number>; abiertos: readonly number[] } = {
  marcadas: new Set(),
  abiertos: [],
};

/** El ticket se encuentra por lo que el cliente recuerde: qué llevó, su nombre, el día. */
export function BuscarTicketDevolucion(propiedades: Propiedades) {
  const { open, venta, filas, apuntada, buscar, onElegirTicket, ...resto } = propiedades;
  // Se quedan aquí: al volver de un renglón se sigue viendo la misma búsqueda.
  const [consulta, setConsulta] = useState(buscar);
  const [dia, setDia] = useState('');
  const [{ marcadas, abiertos }, setRenglones] = useState(SIN_RENGLONES);
  // La misma mientras se teclea: cada ticket de la lista se dibuja una vez.
  const elegir = useCallback(
    (id: string, suyas: ReadonlySet<number>) => {
      setRenglones({ marcadas: suyas, abiertos: [] });
      onElegirTicket(id);
    },
    [onElegirTicket],
  );
  /** Con el ticket ya elegido, lo que se pasa por el lector es lo que sigue por devolver. */
  const alLeer = (productoId: IdDe<'producto'>) => {
    const suyas = filas.filter(({ linea, queda }) => linea.productoId === productoId && queda > 0);
    if (suyas.length > 0) setRenglones({ marcadas: new Set(suyas.map(({ i }) => i)), abiertos: [] });
  };
  return (
    <Modal
      open={open}
      onClose={resto.onClose}
      amplio
      title="Devolución"
      sub="Busca el ticket por lo que recuerdes que se llevó."
      className="dv"
      footer={
        <>
          <p className="dv-apuntada" role="status">
            {apuntada}
          </p>
          <Boton tipo="discreto" data-accion="sin-ticket" onClick={resto.onSinTicket}>
            No tiene el ticket
          </Boton>
        </>
      }
    >
      <div className="dv-buscar">
        <BuscadorDeTickets
          consulta={consulta}
          setConsulta={setConsulta}
          dia={dia}
          setDia={setDia}
          elegido={venta?.id ?? null}
          alElegir={elegir}
          alLeer={alLeer}
        />
        <section className="dv-lado" aria-live="polite">
          {venta ? (
            <TicketElegido
              key={venta.id}
              venta={venta}
              filas={filas}
              marcadas={marcadas}
              abiertos={abiertos}
              alElegirRenglon={(lugar) => {
                setRenglones({ marcadas, abiertos: [...abiertos, lugar] });
                resto.onElegirRenglon(lugar);
              }}
            />
          ) : (
            <DevolucionesEnRevision
              sinNada={<p className="dv-espera">Elige un ticket para ver qué se llevó.</p>}
            />
          )}
        </section>
      </div>
    </Modal>
  );
}
