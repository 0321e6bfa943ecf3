import { formatearHora } from '../../../../base/formatos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import './EstadoDeLaCaja.css';

/** El renglón que dice si la caja está abierta, desde cuándo y quién la abrió. */
export function EstadoDeLaCaja() {
  const { abierta, desde, empleado } = useStore((t) => t.caja);
  return (
    <p className="fc-situacion" data-abierta={abierta || undefined}>
      {abierta ? `Caja abierta desde las ${formatearHora(desde ?? undefined)} · ${empleado}` : 'Caja cerrada'}
    </p>
  );
}
