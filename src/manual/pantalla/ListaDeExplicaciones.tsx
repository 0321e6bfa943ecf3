/*
 * Draws explanations as buttons that start their tutorial, each with its title and a short line of
 * details. The list goes through useRelevo, and what that returns is what gets drawn.
 */
import { memo } from 'react';
import { TITULOS_DE_SECCION } from '../../tutoriales/comunes/titulos.ts';
import { correrExplicacion } from '../../tutoriales/motor/explicaciones.ts';
import type { Explicacion } from '../../tutoriales/pasos/tipos.ts';
import { useRelevo } from '../../ui/componentes/comunes/useRelevo.ts';
import { IconTutorial } from '../../ui/componentes/iconos/iconos.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';
import { duracionDeExplicacion } from './duracionDeExplicacion.ts';

const TANDA = 8;

interface PropiedadesDeBoton {
  tut: Explicacion;
  tema: TemaDelManual;
  /** Ya suena un tutorial: mientras, no se puede empezar otro. */
  activo: boolean;
  /** Dice de qué tema es: entre resultados no se sabe. */
  conTema?: boolean;
}

export function ListaDeExplicaciones({
  lista,
  ...resto
}: Pick<PropiedadesDeBoton, 'activo' | 'conTema'> & {
  /**
   * The explanation's id alone is the React key, so the same one must not come twice, even under
   * different topics.
   */
  lista: readonly Pick<PropiedadesDeBoton, 'tut' | 'tema'>[];
}) {
  const aLaVista = useRelevo(lista, TANDA);
  return (
    <div className="manual-tuts">
      {aLaVista.map(({ tut, tema }) => (
        <BotonDeExplicacion key={tut.id} tut={tut} tema={tema} {...resto} />
      ))}
    </div>
  );
}

/**
 * memo compares props one by one. The list spreads `activo` and `conTema` as plain values, so a
 * button is redrawn only when one of its own props changes.
 */
const BotonDeExplicacion = memo(({ tut, tema, activo, conTema = false }: PropiedadesDeBoton) => {
  const { titulo, modulo, pasos } = tut;
  // Pieces that do not apply are left false or empty and filtered out before joining. Without
  // `conTema`, an explanation of the manual itself shows just its duration.
  const datos = [
    conTema && tema.titulo,
    modulo && modulo !== 'manual' && `En ${TITULOS_DE_SECCION[modulo]}`,
    duracionDeExplicacion(pasos),
  ];
  return (
    <button
      type="button"
      className="manual-tut res-panel"
      disabled={activo}
      onClick={() => void correrExplicacion(tut)}
    >
      <IconTutorial size={20} />
      <span className="manual-tut-t">{titulo}</span>
      <span className="manual-tut-d">{datos.filter(Boolean).join(' · ')}</span>
    </button>
  );
});
