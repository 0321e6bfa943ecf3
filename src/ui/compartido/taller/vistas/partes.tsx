import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { TextoEditable } from './TextoEditable.tsx';

export type CambiarElemento = (cambios: Partial<ElementoLienzo>) => void;

/** Lo que el elemento le pide a la hoja: abrir su ventana de datos o la suya. */
export type AccionDeElemento = 'agregar' | 'editar' | 'nueva';

/** Lo que recibe la vista de cada clase de elemento. */
export interface PropiedadesDeVistaDeElemento {
  el: ElementoLienzo;
  /** Todos los de la hoja: un texto rodea a los demás. */
  todos: readonly ElementoLienzo[];
  /** Está elegido y se puede escribir en él. */
  activo: boolean;
  cambiar: CambiarElemento;
  /** Sin ella solo se ve: no hay nada que abrir. */
  accion?: (accion: AccionDeElemento) => void;
}

type ConTitulo = Pick<PropiedadesDeVistaDeElemento, 'el' | 'activo' | 'cambiar'> & { defecto: string };

export const TituloElemento = ({ el, activo, cambiar, defecto }: ConTitulo) =>
  el.mostrarTitulo === false ? null : (
    <p className="lz-titulo">
      <TextoEditable
        valor={el.titulo ?? ''}
        placeholder={defecto}
        activo={activo}
        onCambiar={(titulo) => titulo !== el.titulo && cambiar({ titulo })}
      />
    </p>
  );

interface PropiedadesDeVacio {
  texto: string;
  boton?: string;
  onBoton?: () => void;
}

export const VacioElemento = ({ texto, boton, onBoton }: PropiedadesDeVacio) => (
  <div className="lz-vacio">
    <p>{texto}</p>
    {boton && onBoton && (
      // Apretarlo no elige ni arrastra el elemento.
      <Boton tipo="renglon" onPointerDown={(evento) => evento.stopPropagation()} onClick={onBoton}>
        {boton}
      </Boton>
    )}
  </div>
);

/** Vacío regresa al nombre de siempre. */
export function renombrarSerie(
  el: ElementoLienzo,
  { clave, nombre }: { clave: string; nombre: string },
  nuevo: string,
  cambiar: CambiarElemento,
): void {
  if (nuevo !== nombre) cambiar({ nombres: { ...el.nombres, [clave]: nuevo } });
}

interface PropiedadesDeNombre extends Pick<PropiedadesDeVistaDeElemento, 'el' | 'activo' | 'cambiar'> {
  serie: { clave: string; nombre: string };
}

export const NombreDeSerie = ({ el, serie, activo, cambiar }: PropiedadesDeNombre) => (
  <TextoEditable
    valor={serie.nombre}
    placeholder="Nombre"
    activo={activo}
    onCambiar={(nombre) => renombrarSerie(el, serie, nombre, cambiar)}
  />
);
