import { horaVistaDesde } from '../../../../base/formatos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import './EstadoDeLaCaja.css';

/** El renglón que dice si la caja está abierta, desde cuándo y quién la abrió. */
export function EstadoDeLaCaja() {
  const { abierta, desde, empleado } = useStore((t) => t.caja);
  const ahora = useAhora('hora');
  return (
    <p className="fc-situacion" data-abierta={abierta || undefined}>
      {abierta
        ? `Caja abierta desde las ${horaVistaDesde(ahora, desde ?? ahora)} · ${empleado}`
        : 'Caja cerrada'}
    </p>
  );
}
