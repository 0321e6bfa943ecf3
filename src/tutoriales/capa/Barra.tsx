import { useEffect, useState } from 'react';
import { useTutorial } from '../../state/tutorial/tutorial.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import {
  IconAdelantar,
  IconContinuar,
  IconEspera,
  IconRetroceder,
  IconTutorial,
} from '../../ui/componentes/iconos/iconos.ts';
import { MANDOS } from '../motor/corredor.ts';
import { convieneArriba, suscribirLuces } from '../motor/luces.ts';

/** Si algo alumbrado queda debajo de la barra, ella se quita. */
function useBarraArriba(): boolean {
  const [arriba, setArriba] = useState(false);
  useEffect(() => suscribirLuces((luces) => setArriba((estaba) => convieneArriba(luces, estaba))), []);
  return arriba;
}

export function Barra() {
  const { titulo, numero, paso, total, texto, pausado, puedeVolver, tenue, tocado } = useTutorial();
  const arriba = useBarraArriba();
  const van = numero ?? paso + 1;
  const avance = total > 0 ? Math.min(100, Math.round((van / total) * 100)) : 0;

  return (
    <div
      className="tut-barra"
      role="status"
      aria-live="polite"
      data-arriba={arriba ? '' : undefined}
      data-tenue={tenue && !tocado && !pausado ? '' : undefined}
    >
      <div className="tut-barra-cab">
        <span className="tut-marca">
          <IconTutorial size={16} />
          {titulo || 'Tutorial'}
        </span>
        <span className="tut-cuenta">
          {van} de {Math.max(van, total)}
        </span>
      </div>
      <p className="tut-texto">{texto}</p>
      <div className="tut-pista">
        <span style={{ width: `${avance}%` }} />
      </div>
      {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila */}
      <div className="tut-mandos" role="group" aria-label="Controles del tutorial">
        <Boton
          tipo="sereno"
          className="tut-mando"
          icono={IconRetroceder}
          nombre="Retroceder"
          title="Volver a la frase anterior (flecha izquierda)"
          disabled={!puedeVolver}
          onClick={MANDOS.retroceder}
        />
        <Boton
          tipo={pausado ? 'principal' : 'sereno'}
          className="tut-mando tut-mando-pausa"
          icono={pausado ? IconContinuar : IconEspera}
          title="Pausar o continuar (barra espaciadora)"
          onClick={MANDOS.pausarOContinuar}
        >
          {pausado ? 'Continuar' : 'Pausa'}
        </Boton>
        <Boton
          tipo="sereno"
          className="tut-mando"
          icono={IconAdelantar}
          nombre="Adelantar"
          title="Adelantar a la siguiente frase (flecha derecha)"
          onClick={MANDOS.adelantar}
        />
        <Boton
          tipo="discreto"
          className="tut-mando tut-salir"
          tecla="Esc"
          title="Terminar el tutorial (Escape)"
          onClick={MANDOS.detener}
        >
          Terminar
        </Boton>
      </div>
    </div>
  );
}
