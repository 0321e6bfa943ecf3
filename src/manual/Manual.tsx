/*
 * Draws the Manual: a search field and, below it, either the explanations found or the topic cards
 * with the open topic's detail. The owner flag and permissions decide the visible topics, and the
 * search index is made from those same topics. The field keeps its own text while `buscado`
 * follows it as a transition, so typing does not wait for the search. The search and the open
 * topic are also copied outside the component, so that returning from an explanation can restore
 * them.
 */
import * as m from 'motion/react-m';
import { startTransition, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { contarCon } from '../base/texto.ts';
import { EN_BANCO } from '../state/banco.ts';
import { enTiempoLibre } from '../state/enTiempoLibre.ts';
import { useAterrizar } from '../state/navegacion/useAterrizar.ts';
import { useStore } from '../state/publicar/useStore.tsx';
import { estadoTutorial, useTutorialActivo } from '../state/tutorial/tutorial.ts';
import { useEscribirParaBuscar } from '../ui/componentes/comunes/useEscribirParaBuscar.ts';
import {
  IconBook,
  IconBox,
  IconCajon,
  IconCart,
  IconCash,
  IconChart,
  IconFile,
  IconGear,
  IconLupa,
  type Icono,
  IconResumen,
  IconScale,
  IconSucursales,
  IconTag,
  IconTruck,
  IconUsers,
} from '../ui/componentes/iconos/iconos.ts';
import { CURVA_PRINCIPAL } from '../ui/componentes/movimiento/presets.datos.ts';
import { buscarEntradas } from './busqueda/buscarEntradas.ts';
import type { TemaDelManual } from './explicaciones/crearExplicacion.ts';
import { MANUAL_COMPLETO } from './explicaciones/manualCompleto.ts';
import { indiceDelManual } from './pantalla/indiceDelManual.ts';
import { ListaDeExplicaciones } from './pantalla/ListaDeExplicaciones.tsx';
import { temasVisibles } from './pantalla/temasVisibles.ts';
import './pantalla/Manual.css';

// Para correrlas todas y ver qué dejan.
if (EN_BANCO) Object.assign(globalThis, { manualDelBanco: MANUAL_COMPLETO });

const RESULTADOS = 24;

/**
 * Keyed by topic id. A topic with no entry here is still listed, just without an icon.
 */
const ICONOS: Readonly<Record<string, Icono>> = {
  inicio: IconResumen,
  ventas: IconCart,
  productos: IconBox,
  mercancia: IconScale,
  promociones: IconTag,
  fiado: IconBook,
  proveedores: IconTruck,
  caja: IconCajon,
  gastos: IconCash,
  reportes: IconChart,
  pdf: IconFile,
  empleados: IconUsers,
  configuracion: IconGear,
  cuenta: IconSucursales,
};

/** Lo que se buscaba y el tema abierto: al volver de una explicación se sigue con la siguiente. */
let dejado = { buscado: '', abierto: null as string | null };
/**
 * The remembered search returns only if the current tutorial id begins with `manual:`, such as
 * `manual:perdonar`. With no id, or one of another kind, the screen starts blank.
 */
const alVolver = () => (estadoTutorial().id?.startsWith('manual:') ? dejado : { buscado: '', abierto: null });

/** Cómo se hace cada cosa: se busca o se escoge por tema, y se explica haciéndola en la pantalla de verdad. */
export function Manual() {
  const { esDueno, puede } = useStore((t) => ({ esDueno: t.esDueno, puede: t.puede }));
  const activo = useTutorialActivo();
  /** Guarda lo escrito: la letra se ve en el acto, y lo que encuentra, en cuanto haya lugar. */
  const campo = useRef<HTMLInputElement>(null);
  // Attached only while results are on screen. Otherwise it is null, and Enter in the field does
  // nothing.
  const hallazgos = useRef<HTMLElement>(null);
  // Read once, on mount, and never set again. The effect below overwrites `dejado` after the first
  // render, so a later read would no longer tell what the previous visit left.
  const [{ buscado: deAntes, abierto: temaDeAntes }] = useState(alVolver);
  const [buscado, setBuscado] = useState(deAntes);
  const [abierto, setAbierto] = useState(temaDeAntes);
  // Also runs after the first render, so arriving without a `manual:` tutorial replaces the old
  // memory with blanks.
  useEffect(() => {
    dejado = { buscado, abierto };
  }, [buscado, abierto]);
  // Setting `value` by hand does not fire `onChange`, so the field and `buscado` have to be
  // updated together. An arrival with no text to search leaves both as they were.
  useAterrizar('manual', ({ buscado: pedido }) => {
    if (pedido && campo.current) {
      campo.current.value = pedido;
      campo.current.focus();
      setBuscado(pedido);
    }
    return true;
  });
  // Turned off while a tutorial is active, so that stray keys are not taken as a search.
  useEscribirParaBuscar(campo, !activo, () => {});
  const temas = temasVisibles(esDueno, puede);
  // The effect and the memo below depend on this object, so both repeat their work whenever the
  // call returns a different one.
  const indice = indiceDelManual(temas);
  // Prepares the index in parts during idle time, ahead of the first search. A search made earlier
  // does not wait for this: it asks for the index through `deCorrido()`. What `enTiempoLibre`
  // returns serves as the effect's cleanup.
  useEffect(() => enTiempoLibre(() => void indice.porPartes()), [indice]);
  // Only this check trims. Two spaces leave the topics on screen, while `buscarEntradas` receives
  // the text just as it was typed.
  const buscando = buscado.trim() !== '';
  const hallados = useMemo(
    () =>
      buscando ? buscarEntradas(indice.deCorrido(), buscado, RESULTADOS).map(({ entrada }) => entrada) : [],
    [buscando, indice, buscado],
  );
  // Looked up among the visible topics, so a remembered id that is no longer among them gives
  // undefined, and the cards show with none open.
  const tema = temas.find(({ id }) => id === abierto);
  // The card is marked at once and the detail follows when there is time. Going from Fiado to
  // Caja, Caja is marked while Fiado's detail is still showing; then the `key` changes and the new
  // detail mounts. Closing does not lag, because the detail also requires `tema`.
  const explicado = useDeferredValue(tema);

  return (
    <div className="manual">
      <section className="manual-hero res-panel">
        <h2>¿Qué quieres aprender?</h2>
        <p>
          {temas.reduce((suma, { tutoriales }) => suma + tutoriales.length, 0)} explicaciones con voz. Escribe
          lo que necesitas, con tus palabras, o elige un tema.
        </p>
        <label className="manual-buscar">
          <IconLupa size={22} />
          <input
            ref={campo}
            type="search"
            defaultValue={deAntes}
            aria-label="Buscar en el Manual"
            placeholder="Por ejemplo: cómo registro una merma, cambiar un precio, hacer el corte…"
            autoComplete="off"
            spellCheck={false}
            onChange={({ target }) => startTransition(() => setBuscado(target.value))}
            // Va a la primera, sin empezarla: un tutorial se queda con la pantalla.
            onKeyDown={({ key }) => key === 'Enter' && hallazgos.current?.querySelector('button')?.focus()}
          />
        </label>
      </section>
      {buscando ? (
        <section className="manual-resultados" ref={hallazgos}>
          <h3 role="status">
            {hallados.length > 0
              ? `Encontré ${contarCon(hallados.length, 'explicación', 'explicaciones')}`
              : 'No encontré nada con esas palabras. Prueba con otras, o busca por tema.'}
          </h3>
          <ListaDeExplicaciones lista={hallados} activo={activo} conTema />
        </section>
      ) : (
        <div className="manual-cuerpo" data-abierto={tema ? '' : undefined}>
          <Temas temas={temas} elegido={tema} alElegir={setAbierto} />
          {tema && explicado && <Detalle key={explicado.id} tema={explicado} activo={activo} />}
        </div>
      )}
    </div>
  );
}

/**
 * Holds no state of its own: the open card is found by comparing objects, so `elegido` must come
 * from the same `temas` array.
 */
const Temas = ({
  temas,
  elegido,
  alElegir,
}: {
  temas: readonly TemaDelManual[];
  elegido: TemaDelManual | undefined;
  /**
   * Receives null when the open card is pressed again, which closes it.
   */
  alElegir: (id: string | null) => void;
}) => (
  <div className="manual-temas">
    {temas.map((tema) => {
      const { id, titulo, desc, tutoriales } = tema;
      const Dibujo = ICONOS[id];
      return (
        <button
          key={id}
          type="button"
          className="manual-tema res-panel"
          data-elegido={tema === elegido ? '' : undefined}
          aria-expanded={tema === elegido}
          onClick={() => alElegir(tema === elegido ? null : id)}
        >
          {Dibujo && <Dibujo />}
          <span className="manual-tema-t">{titulo}</span>
          <span className="manual-tema-n">{tutoriales.length}</span>
          {!elegido && <span className="manual-tema-d">{desc}</span>}
        </button>
      );
    })}
  </div>
);

/**
 * Mounted anew for each topic through its `key`, so the entrance animation plays every time the
 * topic changes.
 */
function Detalle({ tema, activo }: { tema: TemaDelManual; activo: boolean }) {
  // Pairs each explanation with its topic, the same shape the search results have, so one list
  // component serves both. The memo keeps the array identical until the topic changes.
  const lista = useMemo(() => tema.tutoriales.map((tut) => ({ tut, tema })), [tema]);
  return (
    <m.section
      className="manual-detalle"
      initial={{ opacity: 0, transform: 'translateY(10px)' }}
      animate={{ opacity: 1, transform: 'translateY(0px)' }}
      transition={{ duration: 0.32, ease: CURVA_PRINCIPAL }}
    >
      <header>
        <h2>{tema.titulo}</h2>
        <p>{tema.desc}</p>
      </header>
      <ListaDeExplicaciones lista={lista} activo={activo} />
    </m.section>
  );
}
