/*
 * Asks for the password and hands it to the parent, which decides what it opens. Key presses are
 * timed on the side, so that a barcode scanned into the field is dropped before it can be sent as
 * an attempt. The typed text lives only here, while errors live in the parent: alFallar(null)
 * clears them and the promise from alEntrar tells whether to empty the field.
 */
import { useRef, useState } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconEye, IconEyeOff } from '../../componentes/iconos/iconos.ts';
import { pitidoDeError } from '../../componentes/lector/pitido.ts';
import { FormularioDeAcceso, type PasoConError } from './FormularioDeAcceso.tsx';
import { useTeclasDeLector } from './useTeclasDeLector.ts';

interface PropiedadesDePasoEntrar extends PasoConError {
  /** Contesta si hay que borrar lo escrito. */
  alEntrar: (contrasena: string) => Promise<boolean>;
  alOlvidar: () => void;
}

export function PasoEntrar({ error, alFallar, alEntrar, alOlvidar }: PropiedadesDePasoEntrar) {
  const campo = useRef<HTMLInputElement>(null);
  const [contrasena, setContrasena] = useState('');
  const [visible, setVisible] = useState(false);
  const [ocupado, setOcupado] = useState(false);
  // It keeps the digits pressed with their times. The check empties that record, so a burst can be
  // judged only once per submission.
  const teclas = useTeclasDeLector();

  const entrar = async () => {
    // Un producto escaneado aquí contaría como contraseña fallida, y a las cinco la tienda se bloquea.
    if (teclas.fueronDeUnLector(contrasena)) {
      // Reached when the text equals the recorded digits, has at least 8 of them and averages
      // under 35 ms per key. Eight digits typed 120 ms apart go through as a password.
      pitidoDeError();
      setContrasena('');
      return;
    }
    setOcupado(true);
    alFallar(null);
    const borrar = await alEntrar(contrasena);
    setOcupado(false);
    // A false answer keeps the text, for instance when there is no connection and nobody has
    // entered on this computer, so it can be sent again without retyping.
    if (borrar) setContrasena('');
  };

  return (
    <FormularioDeAcceso
      titulo="Escribe tu contraseña"
      texto="Cada persona de la tienda tiene la suya. Con ella el sistema sabe quién atiende y apunta a tu nombre las ventas, las salidas de dinero y los cortes de caja."
      error={error}
      boton="Entrar"
      botonOcupado="Comprobando…"
      tecla="Enter"
      ocupado={ocupado}
      apagado={!contrasena}
      alEnviar={entrar}
      campo={campo}
      otro={{ texto: '¿Olvidaste tu contraseña?', tocar: alOlvidar }}
    >
      <span className="entrada acceso-campo">
        <input
          ref={campo}
          type={visible ? 'text' : 'password'}
          aria-label="Tu contraseña"
          placeholder="Contraseña"
          autoComplete="current-password"
          spellCheck={false}
          // biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer aquí
          autoFocus
          readOnly={ocupado}
          value={contrasena}
          onKeyDown={teclas.anotar}
          onChange={({ target }) => {
            setContrasena(target.value);
            // The old error speaks of the previous text, so it goes with the first change.
            alFallar(null);
          }}
        />
        <Boton
          tipo="mini"
          icono={visible ? IconEyeOff : IconEye}
          nombre={visible ? 'Ocultar la contraseña' : 'Ver la contraseña'}
          onClick={() => {
            setVisible(!visible);
            // The click can take the focus to the button; this puts it back so typing continues in
            // the field.
            campo.current?.focus();
          }}
        />
      </span>
    </FormularioDeAcceso>
  );
}
