/*
 * Common frame for the sign-in steps: title, text, the step's own fields, an error line, the
 * submit button and an optional second button. Each step owns its state and passes in ocupado,
 * error and a ref to its input. The form calls alEnviar and puts the focus back in that input when
 * an attempt ends.
 */
import { type ReactNode, type RefObject, useEffect, useRef } from 'react';
import { Boton, type PropiedadesDeBoton } from '../../componentes/controles/Boton.tsx';
import { type ErrorConTono, LineaDeError } from '../../componentes/controles/LineaDeError.tsx';

/** Lo que cada paso recibe para decir qué salió mal. */
export interface PasoConError {
  error: ErrorConTono | null;
  alFallar: (error: ErrorConTono | null) => void;
}

interface PropiedadesDeFormulario {
  titulo: string;
  texto: ReactNode;
  error: ErrorConTono | null;
  boton: string;
  botonOcupado: string;
  ocupado: boolean;
  tecla?: PropiedadesDeBoton['tecla'];
  apagado?: boolean;
  alEnviar: () => void;
  /** El campo donde se escribe: el foco vuelve a él después de cada intento. */
  campo: RefObject<HTMLInputElement | null>;
  otro?: { texto: string; tocar: () => void };
  children: ReactNode;
}

export function FormularioDeAcceso(propiedades: PropiedadesDeFormulario) {
  const { titulo, texto, error, ocupado, apagado = false, alEnviar, campo, otro } = propiedades;
  // Separates the first render from the end of an attempt, since ocupado is false in both. It is a
  // ref because changing it needs no new render.
  const yaEnvio = useRef(false);
  // On mount nothing is focused from here. Once ocupado has gone to true and back to false, the
  // focus returns to the field so the user can retype at once.
  useEffect(() => {
    if (ocupado) yaEnvio.current = true;
    else if (yaEnvio.current) campo.current?.focus();
  }, [ocupado, campo]);

  return (
    <form
      className="acceso-paso"
      noValidate
      onSubmit={(evento) => {
        evento.preventDefault();
        // Pressing Enter in a field can submit again while a request is running; that second
        // submit is ignored.
        if (!ocupado) alEnviar();
      }}
    >
      <header>
        <h2>{titulo}</h2>
        <p>{texto}</p>
      </header>
      {propiedades.children}
      {error && <LineaDeError {...error} />}
      <Boton
        type="submit"
        tipo="principal"
        tamano="entrada"
        tecla={ocupado ? undefined : propiedades.tecla}
        disabled={apagado && !ocupado}
        ocupado={ocupado}
      >
        {ocupado ? propiedades.botonOcupado : propiedades.boton}
      </Boton>
      {otro && (
        <Boton tipo="discreto" disabled={ocupado} onClick={otro.tocar}>
          {otro.texto}
        </Boton>
      )}
    </form>
  );
}
