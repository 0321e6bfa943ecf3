import { type KeyboardEvent, type RefObject, useEffect, useRef, useState } from 'react';
import { capaDeArriba } from '../../ui/componentes/capas/pilaDeCapas.ts';
import { esCampoEditable } from '../../ui/componentes/comunes/campos.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { IconSend } from '../../ui/componentes/iconos/iconos.ts';

interface PropiedadesDeCampo {
  /** Lo que se quedó escrito sigue ahí al volver a abrir el panel. */
  borrador: RefObject<string>;
  /** Hay una tarea abierta: se contesta allá. */
  enTarea: boolean;
  ocupado: boolean;
  /** Otra cosa del panel tiene el teclado. */
  sinFoco: boolean;
  alEnviar: (texto: string) => void;
}

export function CampoDePregunta({ borrador, enTarea, ocupado, sinFoco, alEnviar }: PropiedadesDeCampo) {
  const campo = useRef<HTMLTextAreaElement>(null);
  // El navegador guarda lo escrito: dibujarlo también aquí cambiaría dos veces la página en cada tecla.
  const [alAbrir] = useState(borrador.current);
  const [vacio, setVacio] = useState(!alAbrir.trim());
  const apagado = enTarea || ocupado;
  const listo = !enTarea && !sinFoco;
  const reciente = useRef(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: también al mandar un ejemplo, cuyo botón se va con el foco
  useEffect(() => {
    if (!listo) return;
    // La respuesta puede llegar cuando la persona ya escribe en otra parte.
    if (reciente.current || !(esCampoEditable() || capaDeArriba()))
      campo.current?.focus({ preventScroll: true });
    // El navegador deja el cursor al principio de lo que quedó escrito, y se sigue por el final.
    if (reciente.current) campo.current?.setSelectionRange(alAbrir.length, alAbrir.length);
    reciente.current = false;
  }, [listo, ocupado]);

  const escribir = (nuevo: string) => {
    borrador.current = nuevo;
    setVacio(!nuevo.trim());
  };
  const enviar = () => {
    const pregunta = borrador.current.trim();
    if (!pregunta || apagado) return;
    if (campo.current) campo.current.value = '';
    escribir('');
    alEnviar(pregunta);
  };
  const alTeclear = (evento: KeyboardEvent) => {
    if (evento.key !== 'Enter' || evento.shiftKey || evento.nativeEvent.isComposing) return;
    evento.preventDefault();
    enviar();
  };

  return (
    <div className="chat-campo">
      <textarea
        ref={campo}
        className="input"
        rows={1}
        aria-label="Tu pregunta"
        placeholder={enTarea ? 'Completando proceso en el panel…' : 'Escribe tu pregunta…'}
        disabled={enTarea}
        // Apagado soltaría el foco, y el mostrador se lo llevaría a su buscador.
        readOnly={ocupado}
        defaultValue={alAbrir}
        onChange={({ target }) => escribir(target.value)}
        onKeyDown={alTeclear}
      />
      <Boton
        tipo={vacio || apagado ? 'sereno' : 'principal'}
        icono={IconSend}
        nombre="Enviar"
        disabled={vacio || apagado}
        onClick={enviar}
      />
    </div>
  );
}
