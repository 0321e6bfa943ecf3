/*
 * Sign-in step for the code sent by email. It collects the digits, has the access service check
 * them together with the address, and hands the successful response to alEntrar. Failures go up
 * through alFallar and come back as the error prop, which FormularioDeAcceso draws.
 */
import { useRef, useState } from 'react';
import { LIMITES_ACCESO } from '../../../reglas/accesos/accesos.datos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import type { Entrada } from './entrada.ts';
import { FormularioDeAcceso, type PasoConError } from './FormularioDeAcceso.tsx';

interface PropiedadesDePasoCodigo extends PasoConError {
  correo: string;
  mensaje: string;
  alEntrar: (entrada: Entrada) => void;
  alPedirOtro: () => void;
}

const LARGO = LIMITES_ACCESO.codigoDigitos;

export function PasoCodigo({
  error,
  alFallar,
  correo,
  mensaje,
  alEntrar,
  alPedirOtro,
}: PropiedadesDePasoCodigo) {
  const campo = useRef<HTMLInputElement>(null);
  // Holds digits only, at most LARGO of them: the input strips everything else before storing, so
  // a pasted "12 34" is kept as "1234" if LARGO allows four. Being a string, it also keeps leading
  // zeros.
  const [codigo, setCodigo] = useState('');
  const [ocupado, setOcupado] = useState(false);

  const verificar = async () => {
    // Answers a short code locally, without spending a request on it, and in the milder "aviso"
    // tone.
    if (codigo.length < LARGO) {
      alFallar({ texto: `El código tiene ${LARGO} cifras.`, tono: 'aviso' });
      return;
    }
    setOcupado(true);
    const respuesta = await llamarAcceso('verificarCodigo', { correo, codigo });
    // Released before the result is looked at, so both outcomes leave the step usable. On a
    // failure this is also what makes FormularioDeAcceso return the focus to the input.
    setOcupado(false);
    if (respuesta.ok) {
      alEntrar(respuesta);
      return;
    }
    // The rejected code is erased so the next one can be typed from scratch. This happens on a
    // connection failure as well.
    setCodigo('');
    const sinRed = 'No hubo conexión con el servidor de Tarvi. Vuelve a intentarlo.';
    alFallar({ texto: respuesta.sinRed ? sinRed : respuesta.motivo, tono: 'mal' });
  };

  return (
    <FormularioDeAcceso
      titulo="Escribe tu código"
      texto={mensaje}
      error={error}
      boton="Entrar"
      botonOcupado="Comprobando…"
      ocupado={ocupado}
      apagado={codigo.length < LARGO}
      alEnviar={verificar}
      campo={campo}
      otro={{ texto: 'Pedir otro código', tocar: alPedirOtro }}
    >
      <input
        ref={campo}
        className="input acceso-campo acceso-codigo"
        aria-label={`Código de ${LARGO} cifras`}
        placeholder="0000"
        inputMode="numeric"
        autoComplete="one-time-code"
        // biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer en este paso
        autoFocus
        readOnly={ocupado}
        value={codigo}
        onChange={({ target }) => setCodigo(target.value.replace(/\D/g, '').slice(0, LARGO))}
      />
    </FormularioDeAcceso>
  );
}
