/*
 * Asks about the drawer and, on a yes, enables it through the printer in the shared settings; that
 * change alone swaps the question for the test. A drawer that is already active skips the
 * question.
 */
import { useState } from 'react';
import { ajustarAparato, useAjustesAparatos } from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { ProbarCajon } from './ProbarCajon.tsx';

/** El cajón no se puede buscar: cuelga de la ticketera y no contesta. Hay que preguntar. */
export function PreguntaCajon() {
  const { activo } = useAjustesAparatos().cajon;
  // A «no» lives just in this component and isn't saved, so the question returns the next time it
  // is mounted.
  const [noTiene, setNoTiene] = useState(false);
  if (activo) return <ProbarCajon />;
  if (noTiene) return null;
  return (
    <FilaDeAjuste
      titulo="¿Tienes un cajón de dinero?"
      sub="El que se conecta a la ticketera con un cable parecido al del teléfono"
    >
      <div className="apa-botones">
        <Boton onClick={() => ajustarAparato('cajon', { activo: true, via: 'ticketera' })}>Sí, tengo</Boton>
        <Boton tipo="discreto" onClick={() => setNoTiene(true)}>
          No tengo
        </Boton>
      </div>
    </FilaDeAjuste>
  );
}
