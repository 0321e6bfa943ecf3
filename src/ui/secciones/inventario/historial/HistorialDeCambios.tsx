/*
 * Lists the inventory's change log in a window and reverts the rows the user ticks. The log comes
 * from the store, is narrowed by window and by text, and is drawn in batches whose rows exist only
 * while in view. Ticked ids go through a revision that yields either a problem to show or the rows
 * in order. Saving copies those rows into a confirmation question, and the store is asked to
 * revert them once that question is accepted.
 */
import { useDeferredValue, useMemo, useRef, useState } from 'react';
import { contarCon } from '../../../../base/texto.ts';
import type { RenglonCambio } from '../../../../base/tipos/actividad.ts';
import { filtrarHistorial, ventanasDelHistorial } from '../../../../reglas/historial/consulta.ts';
import { ELIGE_CAMBIOS } from '../../../../reglas/historial/historial.datos.ts';
import { revisarReversion } from '../../../../reglas/historial/reversion.ts';
import { alternarEnLista } from '../../../../reglas/productos/seleccion.ts';
import { cambioDespues } from '../../../../state/acciones/historial.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useEscribirParaBuscar } from '../../../componentes/comunes/useEscribirParaBuscar.ts';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconClock, IconLupa } from '../../../componentes/iconos/iconos.ts';
import { useTandasALaVista } from '../../../componentes/listas/useTandasALaVista.ts';
import { Confirmar } from '../../../componentes/ventanas/Confirmar.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { EntradaDelHistorial } from './EntradaDelHistorial.tsx';
import './Historial.css';

/** Lo que se cambió en el inventario, quién y cuándo, para regresar lo que se elija. */
export function HistorialDeCambios({ onClose }: { onClose: () => void }) {
  const {
    historialCambios: historial,
    revertirCambios,
    toast,
  } = useStore((t) => ({
    historialCambios: t.historialCambios,
    revertirCambios: t.revertirCambios,
    toast: t.toast,
  }));
  const buscador = useRef<HTMLInputElement>(null);
  useEscribirParaBuscar(buscador, true, () => {});
  const [texto, setTexto] = useState('');
  const [ventana, setVentana] = useState('');
  // The first entry of the log starts open and the others closed. The initializer runs on mount
  // alone, so entries that arrive later don't open by themselves; with an empty log nothing is
  // open.
  const [abiertas, setAbiertas] = useState<readonly string[]>(() =>
    historial.slice(0, 1).map(({ id }) => id),
  );
  // Holds row ids, not entry ids. Changing the search or the window doesn't clear it, so a ticked
  // row still counts in the button after the filter hides it.
  const [elegidos, setElegidos] = useState<readonly string[]>([]);
  /** Lo que se preguntó: se revierte eso aunque la tienda cambie mientras se contesta. */
  const [porRevertir, setPorRevertir] = useState<readonly RenglonCambio[]>([]);

  // Typing updates the box at once while the filtering follows behind. What depends on the drawn
  // list, such as opening every match, reads this value and not texto, so both change together.
  const buscado = useDeferredValue(texto);
  const entradas = useMemo(
    () => filtrarHistorial(historial, { ventana, texto: buscado }),
    [historial, ventana, buscado],
  );
  // Batches are counted over the filtered entries, not the whole log. A batch out of view keeps
  // its height on an empty div, so the scroll position doesn't jump.
  const { tandas, vigilar } = useTandasALaVista(entradas.length);
  // Recomputed as ticks change. The problem is handed to the window only when something is ticked,
  // and the question takes its rows from orden, which is the revision's order and not the order of
  // ticking.
  const { problema, orden } = useRevision(elegidos);

  // Works from the rows that were asked about, never from the current ticks. The store answers
  // with how many it reverted, and zero counts as a refusal.
  const revertir = () => {
    const cuantos = revertirCambios(porRevertir.map(({ id }) => id));
    // The question is open while this list has rows, so emptying it before looking at the answer
    // closes it on success and on refusal alike.
    setPorRevertir([]);
    // Si la tienda no quiso, lo marcado se queda.
    if (!cuantos) return;
    toast(cuantos === 1 ? 'Cambio revertido.' : `${cuantos} cambios revertidos.`);
    // Reached only after a successful revert; otherwise the ids of rows already reverted would
    // stay ticked.
    setElegidos([]);
  };
  // Looks at the whole log, not at the filtered entries: an empty log gets the welcome text and no
  // search bar, while a search without matches keeps the bar so it can be changed.
  const hay = historial.length > 0;
  return (
    <VentanaDeCaptura
      open
      onClose={onClose}
      wide
      glass
      title="Historial de cambios"
      sub="Elige lo que quieres revertir: vuelve a como estaba antes."
      verbo={elegidos.length > 0 ? `Revertir, ${contarCon(elegidos.length, 'seleccionado')}` : 'Revertir'}
      sePierde={false}
      alGuardar={() => setPorRevertir(orden.map(({ renglon }) => renglon))}
      falta={elegidos.length > 0 && problema}
      disabled={elegidos.length === 0}
      efectos={elegidos.length > 0 ? [] : [hay ? ELIGE_CAMBIOS : 'Todavía no hay cambios.']}
      cancelar={null}
    >
      {hay && (
        <div className="hc-barra">
          <Entrada
            ref={buscador}
            icono={IconLupa}
            type="search"
            aria-label="Buscar en el historial"
            placeholder="Buscar por producto o dato…"
            autoComplete="off"
            value={texto}
            onChange={({ target }) => setTexto(target.value)}
          />
          <Selector
            ancho={220}
            etiqueta="De qué ventana"
            value={ventana}
            onChange={setVentana}
            opciones={[{ value: '', label: 'Todas las ventanas' }, ...ventanasDelHistorial(historial)]}
          />
        </div>
      )}
      {!hay && (
        <Vacio icon={<IconClock />} title="Aquí queda lo que cambies en el inventario">
          Si algo salió mal, lo regresas a como estaba.
        </Vacio>
      )}
      {hay && entradas.length === 0 && <p className="hc-nada">Nada coincide con esa búsqueda.</p>}
      {entradas.length > 0 && (
        <div className="hc-lista">
          {tandas.map(({ numero, desde, hasta, aLaVista, alto }) => (
            <div
              key={numero}
              ref={vigilar}
              data-tanda={numero}
              style={aLaVista ? undefined : { height: alto }}
            >
              {aLaVista &&
                entradas.slice(desde, hasta).map((entrada) => (
                  <EntradaDelHistorial
                    key={entrada.id}
                    entrada={entrada}
                    abierta={buscado.trim() !== '' || abiertas.includes(entrada.id)}
                    alAbrir={() => setAbiertas((antes) => alternarEnLista(antes, entrada.id))}
                    elegidos={elegidos}
                    setElegidos={(nuevos) => {
                      // The selection spans texto, which is what the box holds now, because
                      // buscado may still be behind. With "sal" in the box, typing "s" after a
                      // tick leaves just "s".
                      setElegidos(nuevos);
                      // Ya se marcó lo que se buscaba: lo que se teclee busca otra cosa.
                      buscador.current?.setSelectionRange(0, texto.length);
                    }}
                  />
                ))}
            </div>
          ))}
        </div>
      )}
      <PreguntaDeReversion
        renglones={porRevertir}
        onClose={() => setPorRevertir([])}
        alConfirmar={revertir}
      />
    </VentanaDeCaptura>
  );
}

/** Lo mismo que revisará la tienda: lo que no se va a poder se dice antes. */
function useRevision(elegidos: readonly string[]) {
  // The lists are looked up by key through t[lista], and find is called on the result straight
  // away, so any list the revision can ask for has to be picked here under that same name.
  const t = useStore((valor) => ({
    historialCambios: valor.historialCambios,
    getProducto: valor.getProducto,
    bajas: valor.bajas,
    conteos: valor.conteos,
    devolucionesProveedor: valor.devolucionesProveedor,
    intercambios: valor.intercambios,
    promociones: valor.promociones,
  }));
  return useMemo(
    () =>
      revisarReversion(
        elegidos,
        t.historialCambios,
        (lista, id) => (t[lista] as readonly { id: string; estado?: string }[]).find((r) => r.id === id),
        cambioDespues(t.getProducto),
      ),
    [elegidos, t],
  );
}

/**
 * The question spells out at most six rows and counts the rest: eight rows give six lines and "Y 2
 * más.", while exactly six give no closing line.
 */
const A_LA_VISTA = 6;

interface PropiedadesDePregunta {
  /**
   * An empty list means the question is closed; there is no separate open flag.
   */
  renglones: readonly RenglonCambio[];
  onClose: () => void;
  alConfirmar: () => void;
}

/**
 * Shows the value each row returns to. Rows marked sensible pass that value through oculta, so the
 * question doesn't reveal a figure the list keeps hidden.
 */
function PreguntaDeReversion({ renglones, onClose, alConfirmar }: PropiedadesDePregunta) {
  const oculta = useStore((t) => t.oculta);
  const cuantos = renglones.length;
  return (
    <Confirmar
      open={cuantos > 0}
      onClose={onClose}
      title={cuantos === 1 ? '¿Revertir este cambio?' : `¿Revertir ${cuantos} cambios?`}
      verbo="Revertir"
      alConfirmar={alConfirmar}
    >
      {renglones.slice(0, A_LA_VISTA).map(({ id, nombre, campo, antes, sensible }) => (
        <p key={id}>
          {nombre} · {campo}: regresa a {sensible ? oculta(antes) : antes}.
        </p>
      ))}
      {cuantos > A_LA_VISTA && <p>Y {cuantos - A_LA_VISTA} más.</p>}
    </Confirmar>
  );
}
