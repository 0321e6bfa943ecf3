import { memo } from 'react';
import { correrExplicacion } from '../../tutoriales/motor/explicaciones.ts';
import type { Explicacion } from '../../tutoriales/pasos/tipos.ts';
import { TITULOS_DE_SECCION } from '../../tutoriales/piezas/titulos.ts';
import { useListaProgresiva } from '../../ui/piezas/comunes/useListaProgresiva.ts';
import { IconTutorial } from '../../ui/piezas/iconos/iconos.ts';
import type { TemaDelManual } from '../explicaciones/crearExplicacion.ts';
import { duracionDeExplicacion } from './duracionDeExplicacion.ts';

/** Una pantalla entera de golpe no cabe en un cuadro de una computadora lenta. */
const TANDAS = { primero: 8, tanda: 8 };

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
  lista: readonly Pick<PropiedadesDeBoton, 'tut' | 'tema'>[];
}) {
  const cuantas = useListaProgresiva(lista.length, TANDAS);
  return (
    <div className="manual-tuts">
      {lista.slice(0, cuantas).map(({ tut, tema }) => (
        <BotonDeExplicacion key={tut.id} tut={tut} tema={tema} {...resto} />
      ))}
    </div>
  );
}

const BotonDeExplicacion = memo(({ tut, tema, activo, conTema = false }: PropiedadesDeBoton) => {
  const { titulo, modulo, pasos } = tut;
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
      <span className="manual-tut-play" aria-hidden="true">
        <IconTutorial size={20} />
      </span>
      <span className="manual-tut-texto">
        <span className="manual-tut-t">{titulo}</span>
        <span className="manual-tut-d">{datos.filter(Boolean).join(' · ')}</span>
      </span>
    </button>
  );
});
