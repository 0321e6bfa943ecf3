/*
 * Lets the user change only the period type of a ready-made table; the choice stays local until
 * the window is accepted, and closing it leaves the element as it was.
 */
import { useState } from 'react';
import { PERIODOS_TALLER } from '../../../reglas/taller/catalogos.datos.ts';
import { nuevoPeriodoTaller } from '../../../reglas/taller/crear.ts';
import type { PropiedadesDeAsistente } from '../../../ui/compartido/taller/asistente/AsistenteDeDatos.tsx';
import { ChipDeOpcion } from '../../../ui/componentes/controles/Opciones.tsx';
import { VentanaDeCaptura } from '../../../ui/componentes/ventanas/VentanaDeCaptura.tsx';

/** Un cuadro ya hecho solo se cambia de periodo. */
export function PeriodoDeCuadro({ el, onListo, onCerrar }: Omit<PropiedadesDeAsistente, 'contexto'>) {
  // Starts from the element's first period, or from 'mes' if it has none.
  const [tipo, setTipo] = useState(el.periodos?.[0]?.tipo ?? 'mes');
  // Keeps the other fields of the first period and changes just its type. The result holds exactly
  // one period, even when the element had none.
  const terminar = () =>
    onListo({ ...el, periodos: [{ ...(el.periodos?.[0] ?? nuevoPeriodoTaller()), tipo }] });
  return (
    <VentanaDeCaptura
      open
      glass
      onClose={onCerrar}
      title={el.titulo || 'Cuadro'}
      sub="¿De qué periodo?"
      verbo="Listo"
      sePierde={false}
      alGuardar={terminar}
    >
      <div className="ta-chips">
        {PERIODOS_TALLER.filter(({ id }) => id !== 'personalizado').map(({ id, nombre }) => (
          <ChipDeOpcion key={id} elegido={id === tipo} onClick={() => setTipo(id)}>
            {nombre}
          </ChipDeOpcion>
        ))}
      </div>
    </VentanaDeCaptura>
  );
}
