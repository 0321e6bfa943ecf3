/*
 * Shows the buttons for the chosen element, picked by its tipo: text gets its letter controls,
 * other types get editing and a title switch, and charts also get a choice of forms. Nothing is
 * stored here. A press sends just the changed fields through cambiar, or calls accion, quitar or
 * duplicar, and the buttons show the new state once el comes back with it.
 */
import type { ReactNode } from 'react';
import { FORMAS_GRAFICA } from '../../../../reglas/taller/catalogos.datos.ts';
import type { AlineacionDeTexto, ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import type { AccionDeElemento, CambiarElemento } from '../vistas/partes.tsx';

interface Propiedades {
  el: ElementoLienzo;
  cambiar: CambiarElemento;
  accion: (accion: AccionDeElemento) => void;
  quitar: () => void;
  duplicar: () => void;
}

interface PropiedadesDeAccion {
  onClick: () => void;
  /**
   * Goes to aria-pressed. Left undefined, the attribute is not written, so a plain action is not
   * announced as a switch that is off.
   */
  elegida?: boolean;
  ayuda?: string;
  quita?: boolean;
  children: ReactNode;
}

const Accion = ({ onClick, elegida, ayuda, quita, children }: PropiedadesDeAccion) => (
  <button
    type="button"
    className={quita ? 'lz-acc lz-acc-quitar' : 'lz-acc'}
    aria-pressed={elegida}
    aria-label={ayuda}
    title={ayuda}
    onClick={onClick}
  >
    {children}
  </button>
);

const CON_SERIES = ['grafica', 'tabla', 'cifras'];

/** Lo que se le puede hacer al elemento elegido, junto a él. */
export function AccionesElemento({ el, cambiar, accion, quitar, duplicar }: Propiedades) {
  // A mostrarTitulo that was never set counts as shown: the first press writes false and the next
  // one true.
  const { tipo, forma, mostrarTitulo } = el;
  // The row sits inside the element's own frame, so a press here must not bubble: the frame would
  // start a drag with it.
  return (
    <div className="lz-acciones" onPointerDown={(evento) => evento.stopPropagation()}>
      {CON_SERIES.includes(tipo) && <Accion onClick={() => accion('agregar')}>+ Agregar</Accion>}
      {tipo !== 'texto' && <Accion onClick={() => accion('editar')}>Editar</Accion>}
      {tipo === 'grafica' && (
        <>
          <span className="lz-formas">
            {FORMAS_GRAFICA.map(({ id, nombre }) => (
              <Accion key={id} elegida={id === forma} onClick={() => cambiar({ forma: id })}>
                {nombre}
              </Accion>
            ))}
          </span>
          <span className="lz-otro-renglon" />
        </>
      )}
      {tipo === 'texto' && <DeTexto el={el} cambiar={cambiar} />}
      {tipo !== 'texto' && (
        <Accion onClick={() => cambiar({ mostrarTitulo: mostrarTitulo === false })}>
          {mostrarTitulo === false ? 'Poner título' : 'Quitar título'}
        </Accion>
      )}
      <Accion onClick={duplicar}>Duplicar</Accion>
      {tipo === 'grafica' && <Accion onClick={() => accion('nueva')}>Nueva gráfica</Accion>}
      <Accion quita onClick={quitar}>
        Quitar
      </Accion>
    </div>
  );
}

const TAM = 12;
/**
 * Keeps the letter between 7 and 48, so at 48 a press on A+ writes 48 again.
 */
const acotar = (tam: number) => Math.min(48, Math.max(7, tam));

const ALINEACIONES: readonly { id: AlineacionDeTexto; signo: string; ayuda: string }[] = [
  { id: 'left', signo: '⇤', ayuda: 'A la izquierda' },
  { id: 'center', signo: '↔', ayuda: 'Centrado' },
  { id: 'right', signo: '⇥', ayuda: 'A la derecha' },
  { id: 'justify', signo: '≡', ayuda: 'Justificado' },
];

/** Cada toque pasa al siguiente. */
const COLORES = [
  { id: '', nombre: 'Negro' },
  { id: 'suave', nombre: 'Gris' },
  { id: 'acento', nombre: 'Color' },
] as const;

function DeTexto({ el, cambiar }: Pick<Propiedades, 'el' | 'cambiar'>) {
  // Defaults resolve from left to right, so tam must come before tamBase: with neither set both
  // are 12, and with tam 20 alone tamBase is 20.
  const { tam = TAM, tamBase = tam, ajustar = false, negrita = false, alinear = 'left', rodear = false } = el;
  // With ajustar on, the buttons change tamBase and leave tam alone. The ajustar switch copies tam
  // into tamBase, so fitting starts from the size set by hand.
  const agrandar = (cuanto: number) =>
    cambiar(ajustar ? { tamBase: acotar(tamBase + cuanto) } : { tam: acotar(tam + cuanto) });
  // A color outside the list gives -1: the label falls back to Negro and the next press lands on
  // (-1 + 1) % 3 = 0.
  const color = COLORES.findIndex(({ id }) => id === (el.color ?? ''));
  return (
    <>
      <Accion ayuda="Letra más chica" onClick={() => agrandar(-1)}>
        A−
      </Accion>
      <Accion ayuda="Letra más grande" onClick={() => agrandar(1)}>
        A+
      </Accion>
      <Accion elegida={negrita} onClick={() => cambiar({ negrita: !negrita })}>
        Negrita
      </Accion>
      {ALINEACIONES.map(({ id, signo, ayuda }) => (
        <Accion key={id} elegida={id === alinear} ayuda={ayuda} onClick={() => cambiar({ alinear: id })}>
          {signo}
        </Accion>
      ))}
      <Accion
        ayuda="Color de la letra"
        onClick={() => cambiar({ color: COLORES[(color + 1) % COLORES.length]!.id })}
      >
        {COLORES[color]?.nombre ?? 'Negro'}
      </Accion>
      <Accion elegida={ajustar} onClick={() => cambiar({ ajustar: !ajustar, tamBase: tam })}>
        Ajustar letra al cuadro
      </Accion>
      <Accion
        elegida={rodear}
        ayuda="Si el cuadro se encima a una gráfica, el texto le da la vuelta"
        onClick={() => cambiar({ rodear: !rodear })}
      >
        Rodear lo que tape
      </Accion>
    </>
  );
}
