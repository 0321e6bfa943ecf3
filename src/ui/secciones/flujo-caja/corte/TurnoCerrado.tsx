/*
 * Shown while the register is closed: it explains why a starting fund is needed, offers the button
 * to open, and recalls the last cut. Opening itself belongs to the parent, which is told through
 * alAbrir.
 */
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconCajon } from '../../../componentes/iconos/iconos.ts';
import { EstadoDeLaCaja } from './EstadoDeLaCaja.tsx';
import { UltimoCorte } from './UltimoCorte.tsx';

export function TurnoCerrado({ alAbrir }: { alAbrir: () => void }) {
  // The first cut in the list is taken as the latest. With no cuts yet this is undefined and the
  // summary below is left out.
  const ultimo = useStore((t) => t.cortes[0]);
  return (
    <section className="card fc-cerrada">
      <div className="toldo toldo-caja" />
      <div className="fc-franja">
        <div>
          <EstadoDeLaCaja />
          <h3>Abre la caja para empezar tu turno</h3>
          <p>
            Di con cuánto efectivo empiezas. Sin el fondo no se puede saber cuánto debería haber al cerrar, y
            hasta abrirla no se puede cobrar.
          </p>
        </div>
        <Boton tipo="principal" icono={IconCajon} tamano="cobrar" data-guia="fc-abrir" onClick={alAbrir}>
          {TAREAS['abrir-caja'].nombre}
        </Boton>
      </div>
      {ultimo && <UltimoCorte corte={ultimo} />}
    </section>
  );
}
