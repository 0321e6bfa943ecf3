/*
 * Shows how a restoration is going, in one of two forms, or nothing when the store holds none.
 * While seDetuvo says it still advances, the strip gives its progress; once it counts as stopped,
 * the strip becomes a warning, and the owner also gets buttons to continue with a copy or cancel.
 * Cancelling passes through a confirmation dialog whose open state is kept here.
 */
import { useState } from 'react';
import { formatearHora } from '../../base/formatos.ts';
import { estaRestaurando, seDetuvo } from '../../reglas/respaldo/restauracion.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { Franja } from '../componentes/avisos/Franja.tsx';
import { useAhora } from '../componentes/comunes/useAhora.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconAlert, IconInfo } from '../componentes/iconos/iconos.ts';
import { Confirmar } from '../componentes/ventanas/Confirmar.tsx';

/** Mientras la tienda vuelve a una copia nadie abre la caja: aquí se dice quién la está poniendo y cómo va. */
export function FranjaDeRestauracion() {
  const { restauracion, esDueno, cancelar } = useStore((t) => ({
    restauracion: t.restauracion,
    esDueno: t.esDueno,
    cancelar: t.cancelarRestauracion,
  }));
  const ahora = useAhora();
  const [preguntando, setPreguntando] = useState(false);
  // The hooks above must stay before this return, because React needs them to run in the same
  // order on every draw.
  if (!restauracion) return null;
  const { hechas, total, avance, dispositivo } = restauracion;

  if (!seDetuvo(restauracion, ahora)) {
    // With 1 of 3 done it reads 33 %. While total is 0 the percentage is left out, since 0 / 0
    // would print NaN.
    return (
      <Franja icono={IconInfo} tono="info" fuerte={estaRestaurando(restauracion)}>
        {total > 0 && ` Lleva ${Math.round((hechas / total) * 100)} %.`} La caja se abre cuando termine.
      </Franja>
    );
  }
  // Someone who is not the owner gets no buttons, and the sentence ends by sending them to the
  // owner instead. Without a device name the text falls back to 'esa computadora'.
  return (
    <>
      <Franja
        icono={IconAlert}
        fuerte="Una restauración se quedó a medias."
        botones={
          esDueno && (
            <>
              <Boton
                tipo="renglon"
                onClick={() => pedirNavegacion({ modulo: 'configuracion', vista: 'respaldo' })}
              >
                Seguir con una copia
              </Boton>
              <Boton tipo="renglon-discreto" onClick={() => setPreguntando(true)}>
                Cancelarla
              </Boton>
            </>
          )
        }
      >
        {` Desde las ${formatearHora(avance)} no avanza; sigue sola al abrir ${dispositivo ?? 'esa computadora'} con internet`}
        {esDueno ? '.' : '; si no se puede, avísale al dueño.'}
      </Franja>
      <Confirmar
        open={preguntando}
        onClose={() => setPreguntando(false)}
        title="¿Cancelar la restauración?"
        verbo="Cancelar la restauración"
        cancelar="No cancelar"
        peligro
        alConfirmar={() => {
          // The dialog closes first and the cancellation is not awaited, so the question doesn't
          // stay open while it runs.
          setPreguntando(false);
          void cancelar();
        }}
      >
        {hechas > 0
          ? 'Parte de la tienda ya quedó como en la copia y parte no. Después, restaura una copia completa.'
          : 'Todavía no había cambiado nada.'}
      </Confirmar>
    </>
  );
}
