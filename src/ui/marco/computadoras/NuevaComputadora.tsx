/*
 * Gives the computer an entry among a store's devices and asks for a name only when other devices
 * are already listed. One effect does the deciding: a device with a local record goes to
 * `latirDispositivo`, otherwise the list is fetched and `recordarDispositivo` gets a chance to
 * match it. What stays unmatched is registered at once in an empty list, or fills `otras`, which
 * opens the form. Submitting the form comes back through `guardar`, which registers the name and
 * clears `otras`.
 */
import { AnimatePresence } from 'motion/react';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { nombreParaOtra, ordinal } from '../../../reglas/accesos/llave.ts';
import {
  dispositivoLocal,
  latirDispositivo,
  listarDispositivos,
  nombreLimpio,
  recordarDispositivo,
  registrarDispositivo,
} from '../../../state/dispositivos/dispositivosTienda.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconComputadora } from '../../componentes/iconos/iconos.ts';
import { pitidoDeError } from '../../componentes/lector/pitido.ts';
import { useTeclasDeLector } from '../acceso/useTeclasDeLector.ts';
import { Portada } from '../Portada.tsx';
import './Computadoras.css';

interface PropiedadesDeNueva {
  tiendaId: string;
  /** Otra cosa ocupa la ventana. */
  bloqueada: boolean;
}

/** La primera vez que una computadora abre la tienda se le pone nombre; la primera de todas se lo pone sola. */
export function NuevaComputadora({ tiendaId, bloqueada }: PropiedadesDeNueva) {
  // A store without protection counts as entered even with no session; a protected one needs a
  // session first.
  const adentro = useStore((t) => !t.protegido || t.sesion !== null);
  const [otras, setOtras] = useState<{ cuantas: number; nombre: string } | null>(null);
  // Gates both the effect and the form, so nothing is looked up or asked while another thing holds
  // the window.
  const lista = adentro && !bloqueada;

  useEffect(() => {
    if (!lista) return;
    if (dispositivoLocal(tiendaId)) {
      latirDispositivo(tiendaId);
      return;
    }
    // Belongs to one run of the effect. The cleanup turns it off, so a list that arrives after a
    // change of store or a block neither registers nor opens the form.
    let vigente = true;
    async function presentarse() {
      const computadoras = await listarDispositivos(tiendaId);
      const conocida = computadoras && (await recordarDispositivo(tiendaId, computadoras));
      // A missing list stops here, so a failed lookup is not taken for a store with no devices; an
      // empty array is truthy and goes on.
      if (!vigente || !computadoras || conocida !== null) return;
      if (computadoras.length === 0) registrarDispositivo(tiendaId, 'Computadora 1', true);
      else setOtras({ cuantas: computadoras.length, nombre: nombreParaOtra(computadoras) });
    }
    void presentarse();
    return () => {
      vigente = false;
    };
  }, [lista, tiendaId]);

  const guardar = (nombre: string) => {
    // The count gives the fallback name: with two other devices, a name that cleans to nothing can
    // fall back to "Computadora 3".
    registrarDispositivo(tiendaId, nombreLimpio(nombre, `Computadora ${(otras?.cuantas ?? 0) + 1}`), true);
    setOtras(null);
  };
  return (
    <AnimatePresence>
      {otras && lista && (
        <PonerleNombre numero={otras.cuantas + 1} propuesto={otras.nombre} alGuardar={guardar} />
      )}
    </AnimatePresence>
  );
}

interface PropiedadesDeNombre {
  numero: number;
  propuesto: string;
  alGuardar: (nombre: string) => void;
}

function PonerleNombre({ numero, propuesto, alGuardar }: PropiedadesDeNombre) {
  const negocio = useStore((t) => t.config.identidad.negocio).trim() || 'tu tienda';
  // `propuesto` only seeds the field; what the person types lives here until submit.
  const [nombre, setNombre] = useState(propuesto);
  const campo = useRef<HTMLInputElement>(null);
  const teclas = useTeclasDeLector();
  const enviar = (evento: FormEvent) => {
    evento.preventDefault();
    // Quien pasa un producto ya quiere vender: su código quedaría de nombre.
    if (teclas.fueronDeUnLector(nombre)) {
      pitidoDeError();
      // React must write the proposed name into the input before `select()` runs, or the selection
      // would be made over the old text.
      flushSync(() => setNombre(propuesto));
      campo.current?.select();
    } else if (nombre.trim()) alGuardar(nombre);
  };
  return (
    <Portada className="scrim nueva-computadora" nombre={`Nueva computadora en ${negocio}`}>
      <EnPantalla cosa="ventana" />
      <form
        className="portada-cuerpo"
        onSubmit={enviar}
        onKeyDown={(evento) => {
          // Keys pressed in the form stay out of React handlers further up, and each is noted for
          // the scanner check made on submit.
          evento.stopPropagation();
          teclas.anotar(evento);
        }}
      >
        <IconComputadora size={26} className="computadora-icono" />
        <div>
          <h2>Nueva computadora en {negocio}</h2>
          <p>
            El sistema detectó que se inició el punto de venta {negocio} en un {ordinal(numero)} dispositivo.
            Agrega un identificador a este nuevo dispositivo para continuar.
          </p>
        </div>
        <input
          ref={campo}
          className="input input-lg"
          aria-label="Nombre de esta computadora"
          // biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer aquí
          autoFocus
          maxLength={40}
          spellCheck={false}
          value={nombre}
          onFocus={({ target }) => target.select()}
          onChange={({ target }) => setNombre(target.value)}
        />
        <Boton type="submit" tipo="principal" tamano="entrada" tecla="Enter" disabled={!nombre.trim()}>
          Guardar
        </Boton>
      </form>
    </Portada>
  );
}
