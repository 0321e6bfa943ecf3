import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import './TextoEditable.css';

export interface PropiedadesDeTextoEditable {
  valor: string;
  placeholder: string;
  onCambiar: (texto: string) => void;
  /** Se puede escribir en él. */
  activo: boolean;
  className?: string;
  multilinea?: boolean;
  /** Avisa con cada letra. */
  enVivo?: boolean;
}

/** Un texto de la hoja que se escribe en su lugar. */
export function TextoEditable(propiedades: PropiedadesDeTextoEditable) {
  const {
    valor,
    placeholder,
    onCambiar,
    activo,
    className = '',
    multilinea = false,
    enVivo = false,
  } = propiedades;
  const texto = useRef<HTMLSpanElement>(null);
  const escrito = () => texto.current?.textContent ?? '';
  const entregar = () => {
    const lugar = texto.current;
    if (!lugar) return;
    const nuevo = multilinea ? escrito() : escrito().replace(/\s+/g, ' ').trim();
    if (nuevo !== escrito()) lugar.textContent = nuevo;
    if (nuevo !== valor) onCambiar(nuevo);
  };
  // Al apretar otra cosa, deja de poder escribirse antes de perder el foco, y ya no avisa que lo perdió.
  const seEscribia = useRef(activo);
  useLayoutEffect(() => {
    if (seEscribia.current && !activo) entregar();
    seEscribia.current = activo;
  });
  // Siempre, y no solo al cambiar el valor: vaciar un nombre regresa al que ya tenía.
  useLayoutEffect(() => {
    const lugar = texto.current;
    // Lo que se está escribiendo no se reescribe: el cursor se iría al principio.
    if (lugar && document.activeElement !== lugar && lugar.textContent !== valor) lugar.textContent = valor;
  });

  const alTeclear = (evento: KeyboardEvent<HTMLSpanElement>) => {
    evento.stopPropagation();
    if (evento.key !== 'Escape' && (multilinea || evento.key !== 'Enter')) return;
    evento.preventDefault();
    // Escape es de lo que se escribe, no de la ventana.
    evento.nativeEvent.stopImmediatePropagation();
    evento.currentTarget.blur();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: con `contentEditable` es un campo
    <span
      ref={texto}
      className={`lz-editable ${className}`.trim()}
      contentEditable={activo ? 'plaintext-only' : undefined}
      suppressContentEditableWarning
      spellCheck={false}
      data-vacio={valor ? undefined : placeholder}
      onKeyDown={alTeclear}
      onInput={() => enVivo && onCambiar(escrito())}
      onBlur={() => activo && entregar()}
    />
  );
}
