/*
 * Opens the cash drawer and relies on the user to say whether it moved, because a successful send
 * doesn't prove that it opened. Each «no» asks siguienteArreglo for a signal not yet tried, saves
 * it and opens again. When none is left, the original pin is put back and the failure is reported.
 * The refs carry the tried keys and the starting pin across the rounds of a single test.
 */
import { useRef, useState } from 'react';
import {
  abrirCajonDeDinero,
  ajustarAparato,
  leerAjustesAparatos,
  mensajeDeAparato,
  queFaltaAlAparato,
  reportarFalloAparato,
  siguienteArreglo,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { FilaDePrueba, usePrueba } from './pruebas.tsx';

/**
 * Used both as the message on screen and as the failure that is reported, so the two agree.
 */
const NO_ABRE = { ok: false, codigo: 'CajonNoAbre', detalle: 'probó las tres señales de apertura' } as const;

/** Abre el cajón y pregunta si abrió; si no, prueba las otras señales. */
export function ProbarCajon() {
  const ajustes = useAjustesAparatos();
  const { ocupado, resultado, correr } = usePrueba(abrirCajonDeDinero);
  const [contestada, setContestada] = useState<'bien' | 'mal' | null>(null);
  const [arreglo, setArreglo] = useState('');
  // A ref and not state: nothing on screen depends on it, and noAbrio needs the list up to date
  // without waiting for a render.
  const probados = useRef<string[]>([]);
  const pinDeAntes = useRef(ajustes.cajon.pin);

  const abrir = () => {
    setContestada(null);
    void correr();
  };
  const empezar = () => {
    // Captured on each new test, before any round changes the pin, so that giving up returns to
    // what was set when the user pressed the button.
    pinDeAntes.current = ajustes.cajon.pin;
    // The current pin counts as tried, since the first opening uses it; with pin 2 the list starts
    // as «pin:2» and the same signal isn't proposed again.
    probados.current = [`pin:${ajustes.cajon.pin}`];
    setArreglo('');
    abrir();
  };
  const noAbrio = () => {
    // Takes the settings straight from the store, so it works from what the previous round saved
    // and not from what was last rendered.
    const siguiente = siguienteArreglo('cajon', 'noAbrio', leerAjustesAparatos(), probados.current);
    setArreglo(siguiente?.di ?? '');
    if (siguiente) {
      // The key is noted and the change saved before opening: the key keeps the next «no» from
      // getting the same proposal, and the change has to be in place for the new attempt.
      probados.current.push(siguiente.clave);
      ajustarAparato('cajon', siguiente.parche);
      abrir();
    } else {
      // Si era la llave o el cable, al arreglarlo tiene que abrir como antes.
      ajustarAparato('cajon', { pin: pinDeAntes.current });
      setContestada('mal');
      void reportarFalloAparato('cajon', NO_ABRE);
    }
  };

  // After giving up, the last attempt may still count as ok, so NO_ABRE takes its place; otherwise
  // no failure would be shown.
  const falla = contestada === 'mal' ? NO_ABRE : resultado;
  return (
    <FilaDePrueba
      titulo="Probar el cajón"
      sub="Tiene que abrirse"
      boton="Abrir el cajón"
      haciendo="Abriendo…"
      ocupado={ocupado}
      falta={queFaltaAlAparato('cajon', ajustes)}
      alTocar={empezar}
    >
      {falla && !falla.ok && <NotaDeEfecto tono="bad">{mensajeDeAparato(falla)}</NotaDeEfecto>}
      {contestada === 'bien' && (
        <NotaDeEfecto>Listo: el cajón se abre solo al cobrar en efectivo.</NotaDeEfecto>
      )}
      {resultado?.ok && !contestada && (
        <>
          {arreglo && <NotaDeEfecto>{arreglo}</NotaDeEfecto>}
          <p className="apa-pregunta">{arreglo ? '¿Ahora sí se abrió?' : '¿Se abrió el cajón?'}</p>
          <div className="apa-botones">
            <Boton onClick={() => setContestada('bien')}>Sí, se abrió</Boton>
            <Boton tipo="discreto" onClick={noAbrio}>
              No se abrió
            </Boton>
          </div>
        </>
      )}
    </FilaDePrueba>
  );
}
