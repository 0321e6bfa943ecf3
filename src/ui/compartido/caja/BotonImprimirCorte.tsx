/*
 * Button that prints a cash cut and tells how it went in a toast. It takes the business name from
 * the store's settings and passes it along with the cut; a failure is explained with the device's
 * own message.
 */
import { useState } from 'react';
import type { Corte } from '../../../base/tipos/caja.ts';
import {
  hayPuenteAparatos,
  imprimirCorte,
  mensajeDeAparato,
  useAparatosListos,
} from '../../../state/aparatos/index.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconFile } from '../../componentes/iconos/iconos.ts';

export interface PropiedadesDeImprimir {
  corte: Corte | null | undefined;
  /** Para un renglón. */
  chico?: boolean;
}

/** Solo está donde hay una ticketera con qué imprimirlo. */
export function BotonImprimirCorte({ corte, chico = false }: PropiedadesDeImprimir) {
  const { toast, negocio } = useStore((t) => ({ toast: t.toast, negocio: t.config.identidad.negocio }));
  const { ticketera } = useAparatosListos();
  const [imprimiendo, setImprimiendo] = useState(false);
  // Goes after the hooks, since React needs the same ones to run in every render. A cut, a ticket
  // printer and the device bridge must all be there, or nothing is drawn.
  if (!corte || !ticketera || !hayPuenteAparatos()) return null;

  const imprimir = async () => {
    // Keeps the button busy, with its other label, until the printer answers.
    setImprimiendo(true);
    const resultado = await imprimirCorte(corte, { negocio });
    setImprimiendo(false);
    if (resultado.ok) toast('Corte impreso');
    else toast(`El corte no se imprimió. ${mensajeDeAparato(resultado)}`, 'bad');
  };
  return (
    <Boton
      tipo={chico ? 'renglon-discreto' : 'discreto'}
      icono={chico ? undefined : IconFile}
      data-accion="imprimir-corte"
      ocupado={imprimiendo}
      onClick={imprimir}
    >
      {imprimiendo ? 'Imprimiendo…' : 'Imprimir'}
    </Boton>
  );
}
