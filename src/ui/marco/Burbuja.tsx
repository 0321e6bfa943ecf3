import * as m from 'motion/react-m';
import './Burbuja.css';

export interface PropiedadesDeBurbuja {
  /** Centro del botón al que señala, en píxeles desde lo alto del riel. */
  altura: number;
  titulo: string;
  texto: string;
  /** Con él es una invitación que espera: tarda en salir, late y se toca. */
  alTocar?: () => void;
}

/** Señala una sección del riel. Va junto a él; quien la muestra la envuelve en `AnimatePresence`. */
export function Burbuja({ altura, titulo, texto, alTocar }: PropiedadesDeBurbuja) {
  const movimiento = {
    style: { top: altura },
    initial: { opacity: 0, transform: 'translate(-8px, -50%)' },
    animate: {
      opacity: 1,
      transform: 'translate(0px, -50%)',
      transition: alTocar ? { duration: 0.22, delay: 0.6 } : { duration: 0.18 },
    },
    exit: { opacity: 0, transition: { duration: 0.18 } },
  };
  const contenido = (
    <>
      <strong>{titulo}</strong>
      <span>{texto}</span>
    </>
  );
  return alTocar ? (
    <m.button
      type="button"
      tabIndex={-1}
      className="burbuja burbuja-invita"
      onClick={alTocar}
      {...movimiento}
    >
      {contenido}
    </m.button>
  ) : (
    <m.div className="burbuja" {...movimiento}>
      {contenido}
    </m.div>
  );
}
