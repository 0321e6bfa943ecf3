/*
 * Draws one card of the board: the comparison on top and its controls below. It holds no state of
 * its own; each control calls one of the `manos` with the card or its id, the board changes its
 * list, and the new card comes back as a prop. Discreet mode is the exception, read straight from
 * the store.
 */
import { memo } from 'react';
import { FORMAS_GRAFICA } from '../../../../reglas/taller/catalogos.datos.ts';
import type { TarjetaComparacion } from '../../../../reglas/taller/comparaciones.ts';
import { ensenaCostos } from '../../../../reglas/taller/tapado.ts';
import type { ElementoLienzo, FormaGrafica } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { PiezaTapada } from '../../../compartido/mesa/vistas/marco.tsx';
import { VistaElemento } from '../../../compartido/taller/vistas/VistaElemento.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { IconFile, IconTrash } from '../../../componentes/iconos/iconos.ts';

/** Lo que el tablero hace con cualquiera de sus tarjetas. */
export interface ManosDelTablero {
  /**
   * Takes the id of the card to mark as selected.
   */
  elegir: (id: string) => void;
  /**
   * Merges the given fields into the card, so send just those that change.
   */
  cambiar: (id: string, cambios: Partial<TarjetaComparacion>) => void;
  /**
   * Opens the data wizard on this card.
   */
  abrir: (tarjeta: TarjetaComparacion, modo: 'agregar' | 'editar') => void;
  /**
   * Needs the card exactly as received in the props, because the board looks for its position by
   * identity.
   */
  duplicar: (tarjeta: TarjetaComparacion) => void;
  llevarAlPDF: (tarjeta: TarjetaComparacion) => void;
  quitar: (id: string) => void;
}

interface Propiedades {
  tarjeta: TarjetaComparacion;
  elegida: boolean;
  /** Siempre las mismas: cambiar una tarjeta no vuelve a dibujar las demás. */
  manos: ManosDelTablero;
}

/**
 * A constant outside the component, so the view gets the same empty list on each render instead of
 * a new one.
 */
const NINGUNO: readonly ElementoLienzo[] = [];

/**
 * One selector covers two fields: the chart entries stand for a `forma`, while 'tabla' and
 * 'cifras' stand for a `tipo`. Picking either of those two sends no `forma`, so the card keeps its
 * last one; picking a chart sends both fields.
 */
const FORMAS = [
  ...FORMAS_GRAFICA.map(({ id, nombre }) => ({ value: id as string, label: nombre })),
  { value: 'tabla', label: 'Tabla' },
  { value: 'cifras', label: 'Cifras' },
];

/**
 * The memo compares `tarjeta`, `elegida` and `manos`. Editing one card makes a new object for that
 * one alone, so the rest are skipped; selecting another redraws the two whose `elegida` changes.
 */
export const TarjetaDelTablero = memo(function TarjetaDelTablero({ tarjeta, elegida, manos }: Propiedades) {
  const { id } = tarjeta;
  // Runs on pointer down and on focus. Focus events bubble in React, so reaching a button inside
  // with the keyboard selects the card as well.
  const elegir = () => manos.elegir(id);
  const cambiar = (cambios: Partial<TarjetaComparacion>) => manos.cambiar(id, cambios);
  const abrir = (modo: 'agregar' | 'editar') => manos.abrir(tarjeta, modo);
  // Covered just when both things hold: discreet mode is on and the card shows costs. The hook
  // stays on the left of the && so that it runs on each render, as hooks must. Only the drawing is
  // replaced; the footer keeps working.
  const tapada = useStore((t) => t.discreto) && ensenaCostos(tarjeta);
  const { tipo, forma, ancho } = tarjeta;
  // Any width other than 'completo' counts as half, so the button then offers to widen the card.
  const completa = ancho === 'completo';
  return (
    <article
      className="card tablero-tarjeta"
      data-ancho={ancho}
      data-tipo={tipo}
      data-sel={elegida || undefined}
      onPointerDown={elegir}
      onFocus={elegir}
    >
      <div className="tablero-dibujo">
        {tapada ? (
          <PiezaTapada que={tarjeta.titulo || undefined} />
        ) : (
          <VistaElemento
            el={tarjeta}
            todos={NINGUNO}
            activo={elegida}
            cambiar={cambiar}
            accion={(accion) => abrir(accion === 'editar' ? 'editar' : 'agregar')}
          />
        )}
      </div>
      <footer>
        <Boton tipo="renglon-discreto" onClick={() => abrir('agregar')}>
          + Agregar datos
        </Boton>
        <Boton tipo="renglon-discreto" onClick={() => abrir('editar')}>
          Editar
        </Boton>
        <Selector
          ancho={136}
          etiqueta="Forma"
          value={tipo === 'grafica' ? forma : tipo}
          opciones={FORMAS}
          onChange={(otra) =>
            cambiar(
              otra === 'tabla' || otra === 'cifras'
                ? { tipo: otra }
                : { tipo: 'grafica', forma: otra as FormaGrafica },
            )
          }
        />
        <Boton tipo="renglon-discreto" onClick={() => cambiar({ ancho: completa ? 'mitad' : 'completo' })}>
          {completa ? 'Más angosta' : 'Más ancha'}
        </Boton>
        <Boton tipo="renglon-discreto" onClick={() => manos.duplicar(tarjeta)}>
          Duplicar
        </Boton>
        <Boton
          tipo="renglon-discreto"
          icono={IconFile}
          title="La agrega al resumen de la exportación avanzada"
          onClick={() => manos.llevarAlPDF(tarjeta)}
        >
          Llevar al PDF
        </Boton>
        <Boton tipo="mini" icono={IconTrash} nombre="Quitar" onClick={() => manos.quitar(id)} />
      </footer>
    </article>
  );
});
