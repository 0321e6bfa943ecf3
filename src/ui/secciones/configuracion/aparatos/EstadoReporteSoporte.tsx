/*
 * Turns the state of a support report into a single note: nothing while there is no report,
 * progress while it is being prepared, then either the failure or the notice built by
 * avisoFueraDeCatalogo.
 */
import type { Aparato } from '../../../../base/tipos/aparatos.ts';
import {
  avisoFueraDeCatalogo,
  type EstadoDelReporte,
  mensajeDeAparato,
} from '../../../../state/aparatos/index.ts';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';

/** Cómo va el reporte que sale a soporte cuando ya no queda nada que arreglar. */
export function EstadoReporteSoporte({
  aparato,
  reporte,
}: {
  aparato: Aparato;
  reporte: EstadoDelReporte | null;
}) {
  if (!reporte) return null;
  // This check has to come before reading ok, because it narrows the union to the finished
  // results.
  if ('preparando' in reporte) {
    // The step is left out until there is one to show; 3 gives « · paso 3».
    const paso = reporte.paso ? ` · paso ${reporte.paso}` : '';
    return <NotaDeEfecto>Preparando el reporte para soporte{paso}… No desconectes el aparato.</NotaDeEfecto>;
  }
  if (!reporte.ok) return <NotaDeEfecto tono="bad">{mensajeDeAparato(reporte)}</NotaDeEfecto>;
  const { titulo, cuerpo, tiempo } = avisoFueraDeCatalogo({ aparato, ...reporte });
  return (
    <NotaDeEfecto tono="warn">
      <strong>{titulo}.</strong> {cuerpo} <strong>{tiempo}.</strong>
    </NotaDeEfecto>
  );
}
