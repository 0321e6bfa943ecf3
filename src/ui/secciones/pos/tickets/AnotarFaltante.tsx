/*
 * Asks for the name of a product a customer wanted and hands the text to the caller. The text
 * lives in useCaptura until onOk answers, and that answer decides whether the window closes.
 */
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /** Si no se pudo, lo escrito se queda. */
  onOk: (texto: string) => boolean | null;
}

/** Un cliente pidió algo que no había. */
export function AnotarFaltante({ open, onClose, onOk }: Propiedades) {
  // hayCaptura feeds sePierde, so the warning about losing the text is passed on only when there
  // is something captured.
  const [{ texto }, poner, { hayCaptura }] = useCaptura(open, { texto: '' });
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title="¿Qué te pidieron?"
      sub="Anota lo que te pidieron y no tenías."
      className="modal-mini"
      verbo="Anotar"
      disabled={!texto.trim()}
      sePierde={hayCaptura && 'Lo que te pidieron no queda anotado.'}
      alGuardar={() => {
        // Both false and null keep the window open; only true closes it.
        if (onOk(texto)) onClose();
      }}
      enter="guarda"
    >
      <Campo label="Producto">
        <input
          className="input"
          placeholder="Sabritas de churro"
          value={texto}
          onChange={({ target }) => poner({ texto: target.value })}
        />
      </Campo>
    </VentanaDeCaptura>
  );
}
