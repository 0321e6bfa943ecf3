/*
 * Edits the store's identity: business name, who attends, phone and email. The three plain text
 * fields share one hook that shows a local draft, saves it to the config after a pause, and runs
 * the cloud upload on leaving the field if something was typed. The phone has its own hook, which
 * validates on leaving and saves only then. The upload reads the profile from a ref that each save
 * refreshes at once, so the save has to come before the upload.
 */
import { useEffect, useRef, useState } from 'react';
import {
  correoValido,
  formatearTelefono,
  normalizarTelefono,
  problemaDeTelefono,
} from '../../../base/contacto.ts';
import type { Identidad } from '../../../base/tipos/config.ts';
import { subirPerfilTienda } from '../../../state/nube/tienda.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../componentes/controles/Ajustes.tsx';
import { CampoTelefono } from '../../componentes/controles/CampoTelefono.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';

/** Cada letra guardada sería un renglón en la bitácora y un viaje a la nube. */
const AL_DEJAR_DE_TECLEAR_MS = 600;

/** Cómo se llama el negocio y cómo localizar a su dueño. Se guarda solo. */
export function SeccionPerfil() {
  const { identidad, esDueno, guardarConfig, toast } = useStore((t) => ({
    identidad: t.config.identidad,
    esDueno: t.esDueno,
    guardarConfig: t.guardarConfig,
    toast: t.toast,
  }));
  // Holds the profile as of the latest save, even before React draws again. Leaving a field saves
  // and uploads in the same event, when the identidad of this render is still the old one.
  const perfil = useRef(identidad);
  perfil.current = identidad;
  // Takes the field first and returns the function that saves its value, so each hook gets a saver
  // bound to its own field.
  const guardar = (campo: keyof Identidad) => (valor: string) => {
    // The upload will read this trimmed copy, while guardarConfig receives the text as it was
    // typed.
    perfil.current = { ...perfil.current, [campo]: valor.trim() };
    guardarConfig('identidad', { [campo]: valor });
  };
  // En la ficha de la tienda está a quién reconocer si hay que recuperarla: solo entra una dirección que sirva.
  const subir = () => {
    const { negocio, encargado, correo } = perfil.current;
    // Only the owner's session uploads, and the phone is not part of what is sent. The promise is
    // not awaited, so leaving the field does not wait for the network.
    if (esDueno && correoValido(correo)) void subirPerfilTienda({ nombre: negocio, encargado, correo });
  };

  const nombre = useCampoQueSeGuarda(identidad.negocio, guardar('negocio'), subir);
  const encargado = useCampoQueSeGuarda(identidad.encargado, guardar('encargado'), subir);
  const correo = useCampoQueSeGuarda(identidad.correo, guardar('correo'), subir);
  const telefono = useTelefono(identidad.telefono, guardar('telefono'), () =>
    toast('No guardé el teléfono: revisa que sean diez dígitos.', 'bad'),
  );
  return (
    <div className="cfg-perfil">
      <GrupoDeAjustes titulo="Tu perfil">
        <FilaDeAjuste titulo="Nombre del negocio" sub="Sale en el menú y encabeza los reportes">
          <input className="input" aria-label="Nombre del negocio" placeholder="Mi tienda" {...nombre} />
        </FilaDeAjuste>
        <FilaDeAjuste
          titulo="Quién atiende"
          sub="Se estampa en cada venta, corte y movimiento"
          ayuda={
            <>
              No es un sistema de usuarios ni hay turnos con nombre: es el nombre que queda escrito en cada
              venta, corte, merma y movimiento de caja, para que dentro de meses se sepa quién lo hizo.
              <NotaDeEfecto>
                Cambiarlo <strong>no reescribe el pasado</strong>: lo que ya está apuntado conserva el nombre
                que tenía cuando ocurrió.
              </NotaDeEfecto>
            </>
          }
        >
          <input className="input" aria-label="Quién atiende" placeholder="Tu nombre" {...encargado} />
        </FilaDeAjuste>
        <FilaDeAjuste
          titulo="Teléfono de contacto"
          sub="Diez dígitos. Por si hay que localizarte"
          aviso={telefono.problema}
          ayuda={
            <>
              Es el teléfono <strong>del negocio</strong>, no el de un cliente. Se guarda en este equipo y
              sirve para que soporte pueda llamarte; la cobranza por WhatsApp usa el número de cada cliente,
              que vive en su ficha de la libreta.
            </>
          }
        >
          <CampoTelefono aria-label="Teléfono de contacto" placeholder="477 123 4567" {...telefono.campo} />
        </FilaDeAjuste>
        <FilaDeAjuste
          titulo="Correo de contacto"
          sub="Aquí llegan los cortes de caja que mandes"
          aviso={
            identidad.correo &&
            !correoValido(identidad.correo) &&
            'Esa dirección no es válida, así que no se le podrá mandar nada.'
          }
          ayuda={
            <>
              Es la dirección del dueño: la que se propone al mandarte por correo el corte de caja o un
              reporte, y con la que se te identifica si hay que recuperar la tienda.
              {identidad.correo ? (
                <NotaDeEfecto>Está puesto, así que los envíos ya tienen a dónde ir.</NotaDeEfecto>
              ) : (
                <NotaDeEfecto tono="warn">
                  Todavía no has dado ninguno. Sin correo no hay a dónde mandar un corte.
                </NotaDeEfecto>
              )}
            </>
          }
        >
          <input
            className="input"
            type="email"
            aria-label="Correo de contacto"
            placeholder="tucorreo@ejemplo.mx"
            {...correo}
          />
        </FilaDeAjuste>
      </GrupoDeAjustes>
    </div>
  );
}

/** Un texto que se guarda al dejar de teclear, al salir del campo o de la pantalla. */
function useCampoQueSeGuarda(guardado: string, guardar: (texto: string) => void, alSalir: () => void) {
  // Null means nobody is editing, and the field shows the stored value. An empty string is a real
  // draft, which is why the value is chosen with ?? and not with ||.
  const [escrito, setEscrito] = useState<string | null>(null);
  // The text still to be saved and its timer, or null when nothing is pending. It is a ref because
  // timers and the unmount cleanup need the current value and not that of an old render.
  const porGuardar = useRef<{ texto: string; reloj: ReturnType<typeof setTimeout> } | null>(null);
  // Refreshed on each render, so a timer started several renders ago still calls the latest
  // callbacks.
  const ultimas = useRef({ guardar, alSalir });
  ultimas.current = { guardar, alSalir };

  // Created once and kept for the life of the component. It reads only refs, so it does not go
  // stale. Calling it twice is harmless: the first call empties porGuardar and the second returns
  // at once.
  const [terminar] = useState(() => () => {
    if (!porGuardar.current) return;
    clearTimeout(porGuardar.current.reloj);
    ultimas.current.guardar(porGuardar.current.texto);
    porGuardar.current = null;
  });
  // Stays true after the timer has saved, because the upload waits for the exit. Without it,
  // merely passing through the field would trigger an upload.
  const cambio = useRef(false);
  const salir = () => {
    // First save what is pending, then run alSalir: the other way round, the upload would carry
    // the text from before the last keystrokes.
    terminar();
    setEscrito(null);
    if (cambio.current) ultimas.current.alSalir();
    cambio.current = false;
  };
  const alIrse = useRef(salir);
  alIrse.current = salir;
  // The empty list makes this cleanup run on unmount and not on each render. Going through the ref
  // reaches the latest salir, so a draft is saved even if the screen closes before blur.
  useEffect(() => () => alIrse.current(), []);

  return {
    value: escrito ?? guardado,
    onChange: ({ target }: { target: { value: string } }) => {
      // Each keystroke restarts the wait. Letters typed at 0, 300 and 500 ms give a single save at
      // 1100 ms.
      clearTimeout(porGuardar.current?.reloj);
      porGuardar.current = {
        texto: target.value,
        reloj: setTimeout(terminar, AL_DEJAR_DE_TECLEAR_MS),
      };
      cambio.current = true;
      setEscrito(target.value);
    },
    onBlur: salir,
  };
}

/** Un teléfono se guarda entero o no se guarda: a medias no sirve para llamar. */
function useTelefono(guardado: string, guardar: (telefono: string) => void, alRechazar: () => void) {
  const [escrito, setEscrito] = useState<string | null>(null);
  const salir = () => {
    // Null means the field was entered but not typed in, so there is nothing to validate or save.
    if (escrito === null) return;
    const telefono = normalizarTelefono(escrito);
    // A text that yields no number is rejected when it would replace a stored one, and the old
    // number stays. Blank text skips the warning, which lets a person delete the phone on purpose.
    if (!telefono && guardado && escrito.trim()) alRechazar();
    else if (telefono !== guardado) guardar(telefono);
    // Dropping the draft shows the stored number again, formatted, whether the new one was
    // accepted or rejected.
    setEscrito(null);
  };
  return {
    problema: escrito !== null && problemaDeTelefono(escrito),
    campo: {
      value: escrito ?? formatearTelefono(guardado),
      onChange: ({ target }: { target: { value: string } }) => setEscrito(target.value),
      onBlur: salir,
    },
  };
}
