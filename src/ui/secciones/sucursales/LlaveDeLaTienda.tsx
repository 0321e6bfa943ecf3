/*
 * Shows the store's key, creates the first one and replaces it on request. On mounting with a
 * saved store, consultar asks for the key and leaves the answer in consulta, which decides what
 * the panel draws: waiting, error with retry, button to create, or the key itself. Creating and
 * replacing share crear, which puts the new key in that same state, so no second query is needed.
 * SuLlave and DialogoCambiarLlave keep no copy of the key; they report back to the panel through
 * callbacks.
 */
import { useCallback, useEffect, useState } from 'react';
import { ocultarLlave } from '../../../reglas/accesos/llave.ts';
import { llamarLlaveTienda } from '../../../state/nube/llave.ts';
import { marcarLlaveExiste } from '../../../state/nube/llaveConocida.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../state/sesion/sesion.ts';
import { copiarTexto } from '../../componentes/comunes/copiarTexto.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { LineaDeError } from '../../componentes/controles/LineaDeError.tsx';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { IconEdit, IconEye, IconEyeOff, IconNota, IconUsers } from '../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';

/**
 * null means there is no answer yet, motivo that the query failed, and llave that it was answered.
 * A llave without content is a valid answer: the store does not have one yet.
 */
type Consulta = { llave: string } | { motivo: string } | null;

const alEncontrarla = (llave: string) => {
  const tiendaId = tiendaGuardada();
  // Both conditions matter: a successful answer may come without a key, and the mark needs a store
  // id to be filed under.
  if (llave && tiendaId) marcarLlaveExiste(tiendaId);
};

/** Siempre en el mismo lugar: taparla o enseñarla no mueve nada. */
const enDosRenglones = (llave: string): string[] => llave.match(/^(?:[^-]*-){4}|.+$/g) ?? [];

/** Con la llave se abre la tienda en otra computadora, o se recupera si esta se descompone. */
export function LlaveDeLaTienda({ negocio }: { negocio: string }) {
  const toast = useStore((t) => t.toast);
  const [consulta, setConsulta] = useState<Consulta>(null);
  // Starts hidden, so a key that arrives from the query is drawn covered until someone asks to see
  // it.
  const [visible, setVisible] = useState(false);
  const [creando, setCreando] = useState(false);
  const [cambiando, setCambiando] = useState(false);

  // The empty dependency list keeps the same function between renders. The effect below depends on
  // it, so a new function per render would repeat the query after each setConsulta, without end.
  const consultar = useCallback(async () => {
    // Going back to null removes the previous error and its retry button while the new answer is
    // on its way.
    setConsulta(null);
    const respuesta = await llamarLlaveTienda('ver', { sesion: sesionActual()?.token });
    setConsulta(respuesta);
    if (respuesta.ok) alEncontrarla(respuesta.llave);
  }, []);
  // Reduced to a boolean so that the effect runs again when a store appears, not on every render.
  // Without a store nothing is queried and the panel keeps its waiting text.
  const hayTienda = tiendaGuardada() !== null;
  useEffect(() => {
    if (hayTienda) void consultar();
  }, [hayTienda, consultar]);

  // renovar tells the first key (false) from a replacement (true), both for the call and for the
  // closing toast.
  const crear = async (renovar: boolean) => {
    const respuesta = await llamarLlaveTienda('crear', { sesion: sesionActual()?.token, renovar });
    // On refusal consulta is left untouched, so a key already on screen stays there, and the
    // replacement window stays open because cambiando does not change.
    if (!respuesta.ok) {
      toast(respuesta.motivo, 'bad');
      return;
    }
    alEncontrarla(respuesta.llave);
    setConsulta(respuesta);
    // The new key is shown uncovered even if the previous one was hidden. Closing the window on
    // the next line does nothing when creating the first key, since it was not open.
    setVisible(true);
    setCambiando(false);
    toast(
      renovar ? 'Llave cambiada. La anterior ya no sirve.' : 'Llave creada. Guárdala en un lugar seguro.',
    );
  };
  // creando belongs to the first key's button alone. In a replacement the wait is carried by the
  // promise that the window receives from alCambiar.
  const crearLaPrimera = async () => {
    setCreando(true);
    await crear(false);
    setCreando(false);
  };
  // The four blocks exclude one another: the checks with in separate failure from answer, and then
  // the content of llave separates a store without a key from one that has it. The replacement
  // window stays outside them, governed by cambiando.
  return (
    <Panel titulo={`La llave de ${negocio}`}>
      <p>
        Es el acceso permanente y único de tu punto de venta. Con ella recuperas todo —inventario, ventas,
        fiado— si se borra el sistema, y abres tu tienda en otras computadoras.
      </p>
      {consulta === null && (
        <p>{hayTienda ? 'Consultando tu llave…' : 'La llave aparece cuando empieces tu tienda.'}</p>
      )}
      {consulta && 'motivo' in consulta && (
        <>
          <LineaDeError texto={consulta.motivo} tono="mal" />
          <Boton onClick={consultar}>Reintentar</Boton>
        </>
      )}
      {consulta && 'llave' in consulta && !consulta.llave && (
        <>
          <p>Tu tienda todavía no tiene llave. Créala una vez y guárdala donde no se pierda.</p>
          <Boton tipo="principal" ocupado={creando} textoOcupado="Creando…" onClick={crearLaPrimera}>
            Crear la llave de mi tienda
          </Boton>
        </>
      )}
      {consulta && 'llave' in consulta && consulta.llave && (
        <SuLlave
          llave={consulta.llave}
          visible={visible}
          alAlternar={() => setVisible(!visible)}
          alCambiarla={() => setCambiando(true)}
        />
      )}
      <DialogoCambiarLlave
        open={cambiando}
        onClose={() => setCambiando(false)}
        alCambiar={() => crear(true)}
      />
    </Panel>
  );
}

interface PropiedadesDeLlave {
  llave: string;
  visible: boolean;
  alAlternar: () => void;
  alCambiarla: () => void;
}

/**
 * visible changes what is drawn and nothing else: copying takes the real llave even while it is
 * covered. The drawn text is cut after its fourth hyphen, so AA-BB-CC-DD-EE-FF gives AA-BB-CC-DD-
 * and EE-FF; with fewer than four hyphens it stays on one line.
 */
function SuLlave({ llave, visible, alAlternar, alCambiarla }: PropiedadesDeLlave) {
  const toast = useStore((t) => t.toast);
  return (
    <>
      <p className="suc2-llave" role="status" aria-label="Llave de la tienda" data-copiable="">
        {enDosRenglones(visible ? llave : ocultarLlave(llave)).map((renglon) => (
          <span key={renglon}>{renglon}</span>
        ))}
      </p>
      <div className="suc2-botones">
        <Boton icono={visible ? IconEyeOff : IconEye} onClick={alAlternar}>
          {visible ? 'Ocultar' : 'Mostrar'}
        </Boton>
        <Boton
          icono={IconNota}
          onClick={async () =>
            (await copiarTexto(llave))
              ? toast('Llave copiada')
              : toast('No se pudo copiar: selecciónala y cópiala a mano.', 'bad')
          }
        >
          Copiar
        </Boton>
      </div>
      <ul className="suc2-reglas">
        <li>
          <IconUsers size={18} />
          No la compartas con tus empleados: quien la tenga puede abrir tu tienda en cualquier computadora.
        </li>
        <li>
          <IconEdit size={18} />
          Apúntala en papel o guárdala en tu teléfono. Si la pierdes, aquí la vuelves a ver.
        </li>
      </ul>
      <Boton tipo="renglon" onClick={alCambiarla}>
        Cambiar llave
      </Boton>
    </>
  );
}

interface PropiedadesDeCambiar {
  open: boolean;
  onClose: () => void;
  /**
   * The promise also resolves when the change is refused, so its end does not mean success. The
   * parent closes the window by lowering open.
   */
  alCambiar: () => Promise<void>;
}

function DialogoCambiarLlave({ open, onClose, alCambiar }: PropiedadesDeCambiar) {
  // The typed word is compared without outer spaces and in capitals: " cambiar " enables the
  // button, "cambia" does not.
  const [{ escrito }, poner] = useCaptura(open, { escrito: '' });
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title="Cambiar la llave de la tienda"
      verbo="Cambiar llave"
      textoOcupado="Cambiando…"
      peligro
      sePierde={false}
      alGuardar={alCambiar}
      disabled={escrito.trim().toUpperCase() !== 'CAMBIAR'}
    >
      <p>
        La llave actual dejará de servir en ese momento. Las computadoras que ya están abiertas siguen
        funcionando; lo que ya no se podrá es entrar con la llave vieja en una computadora nueva.
      </p>
      <Campo label="Escribe CAMBIAR para confirmar">
        <input
          className="input"
          // biome-ignore lint/a11y/noAutofocus: es lo único que se escribe aquí
          autoFocus
          spellCheck={false}
          value={escrito}
          onChange={({ target }) => poner({ escrito: target.value })}
        />
      </Campo>
    </VentanaDeCaptura>
  );
}
