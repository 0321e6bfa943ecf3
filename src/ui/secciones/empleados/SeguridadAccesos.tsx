/*
 * Shows the log of access events, newest first, with the number of lockouts since midnight in the
 * header. With no events at all it returns an explanatory empty state instead. Both the count and
 * the list come from the same store array, but only the list is cut to a maximum length.
 */
import { aMedianoche } from '../../../base/fechas.ts';
import { formatearFecha, formatearHora } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { TipoEventoAcceso } from '../../../base/tipos/accesos.ts';
import { TEXTOS_DE_EVENTO_DE_ACCESO } from '../../../reglas/accesos/accesos.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { Suceso, Sucesos, type TonoDeSuceso } from '../../componentes/datos/Sucesos.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconLock } from '../../componentes/iconos/iconos.ts';

/**
 * Limits the rows drawn, not the count of lockouts: with 250 events, the 50 oldest are left out of
 * the list.
 */
const A_LA_VISTA = 200;

/**
 * Partial on purpose: an event type without an entry gets an undefined tone.
 */
const TONOS_DE_EVENTO: { [T in TipoEventoAcceso]?: TonoDeSuceso } = {
  bloqueo: 'mal',
  codigo: 'aviso',
  recuperacion: 'aviso',
  baja: 'aviso',
};

/** Lo que pasó en la puerta: quién entró y quién no pudo. */
export function SeguridadAccesos() {
  const eventos = useStore((t) => t.eventosAcceso);
  // Read before the early return below, since hooks must run in the same order on every render.
  const hoy = aMedianoche(useAhora());
  if (eventos.length === 0)
    return (
      <Vacio icon={<IconLock />} title="Nada que reportar">
        Aquí quedan los intentos que bloquearon la entrada, los códigos pedidos por correo, las contraseñas
        cambiadas y los accesos dados o quitados.
      </Vacio>
    );
  // Counted over all events, before sorting and cutting. A lockout at exactly midnight counts as
  // today's.
  const bloqueos = eventos.filter(({ tipo, hora }) => tipo === 'bloqueo' && hora >= hoy).length;
  return (
    <Panel
      titulo="Seguridad de los accesos"
      accion={
        bloqueos > 0 ? (
          <span data-juicio="neg">{contarCon(bloqueos, 'bloqueo')} hoy</span>
        ) : (
          <small>Sin bloqueos hoy</small>
        )
      }
    >
      <Sucesos>
        {eventos
          .toSorted((a, b) => b.hora.getTime() - a.hora.getTime())
          .slice(0, A_LA_VISTA)
          .map(({ id, tipo, hora, nombre, detalle }) => (
            <Suceso
              key={id}
              cuando={`${formatearFecha(hora)} · ${formatearHora(hora)}`}
              tono={TONOS_DE_EVENTO[tipo]}
            >
              <strong>{nombre || 'Alguien'}</strong> {TEXTOS_DE_EVENTO_DE_ACCESO[tipo] ?? tipo}
              {detalle && <small> · {detalle}</small>}
            </Suceso>
          ))}
      </Sucesos>
    </Panel>
  );
}
