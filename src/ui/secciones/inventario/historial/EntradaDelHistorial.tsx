/*
 * Shows one history entry as a header that unfolds into its changed values, and lets the user mark
 * the ones to revert. The selection belongs to the parent: the rows and the select-all button
 * compute a new list of ids and pass it to `setElegidos`. The reversal rules decide which rows can
 * be marked, and long entries are drawn in slices as they come into view.
 */
import { fechaSinAnio, formatearHora } from '../../../../base/formatos.ts';
import type { EntradaHistorial, RenglonCambio } from '../../../../base/tipos/actividad.ts';
import { textoDeCambios } from '../../../../reglas/historial/consulta.ts';
import { porQueNoSeRevierte, renglonesReversibles } from '../../../../reglas/historial/reversion.ts';
import { alternarEnLista } from '../../../../reglas/productos/seleccion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconCheck, IconChevronDerecha, IconClock } from '../../../componentes/iconos/iconos.ts';
import { useTandasALaVista } from '../../../componentes/listas/useTandasALaVista.ts';

interface Propiedades {
  entrada: EntradaHistorial;
  abierta: boolean;
  alAbrir: () => void;
  /**
   * Ids of change rows, not of entries. It may include rows that belong to other entries, so
   * updates must keep those.
   */
  elegidos: readonly string[];
  setElegidos: (elegidos: readonly string[]) => void;
}

/** Lo que se cambió de una vez, con un renglón por dato. */
export function EntradaDelHistorial({ entrada, abierta, alAbrir, elegidos, setElegidos }: Propiedades) {
  const { id, ventana, accion, quien, fecha } = entrada;
  const cuando = new Date(fecha);
  return (
    <section className="hc-tanda" data-tanda={id}>
      <button type="button" className="hc-cabeza" aria-expanded={abierta} onClick={alAbrir}>
        <IconChevronDerecha size={17} />
        <strong>{ventana}</strong>
        <small>{accion}</small>
        <span>
          <IconClock size={15} />
          {[`${fechaSinAnio(cuando)} · ${formatearHora(cuando)}`, quien, textoDeCambios(entrada)]
            .filter(Boolean)
            .join(' · ')}
        </span>
      </button>
      {abierta && <Renglones {...{ entrada, elegidos, setElegidos }} />}
    </section>
  );
}

function Renglones({ entrada, elegidos, setElegidos }: Omit<Propiedades, 'abierta' | 'alAbrir'>) {
  const { renglones } = entrada;
  // Slices out of view become an empty block with their height, which keeps the scroll length
  // without drawing all the rows.
  const { tandas, vigilar } = useTandasALaVista(renglones.length);
  const reversibles = renglonesReversibles(entrada);
  const marcados = new Set(elegidos);
  // With no reversible rows this is true, but the button that uses it appears only from two
  // upwards.
  const todos = reversibles.every((id) => marcados.has(id));
  // Touches only this entry's rows. With x from another entry and a marked, where a and b are
  // reversible, the first press gives x, a, b and the next one leaves x. Taking its own rows out
  // first keeps a from appearing twice.
  const alternarTodos = () => {
    const suyos = new Set(reversibles);
    const demas = elegidos.filter((id) => !suyos.has(id));
    setElegidos(todos ? demas : [...demas, ...reversibles]);
  };
  return (
    <div className="hc-renglones">
      {reversibles.length > 1 && (
        <Boton tipo="renglon-discreto" onClick={alternarTodos}>
          {todos ? 'Quitar selección' : `Seleccionar los ${reversibles.length}`}
        </Boton>
      )}
      {tandas.map(({ numero, desde, hasta, aLaVista, alto }) => (
        <div key={numero} ref={vigilar} data-tanda={numero} style={aLaVista ? undefined : { height: alto }}>
          {aLaVista &&
            renglones
              .slice(desde, hasta)
              .map((renglon) => (
                <Fila
                  key={renglon.id}
                  renglon={renglon}
                  elegido={marcados.has(renglon.id)}
                  alTocar={() => setElegidos(alternarEnLista(elegidos, renglon.id))}
                />
              ))}
        </div>
      ))}
    </div>
  );
}

interface PropiedadesDeFila {
  renglon: RenglonCambio;
  elegido: boolean;
  alTocar: () => void;
}

function Fila({ renglon, elegido, alTocar }: PropiedadesDeFila) {
  const oculta = useStore((t) => t.oculta);
  const { id, nombre, campo, antes, despues, sensible, revertido, motivoNo } = renglon;
  // Only sensitive values go through the store's mask; the others are shown as they are.
  const ver = sensible ? oculta : (texto: string) => texto;
  // porQueNoSeRevierte returns a reason, so having none means the row can be chosen.
  const sePuede = !porQueNoSeRevierte(renglon);
  // A reverted row tells when and by whom, leaving out the name if it is empty; any other row
  // shows its reason for not being reversible, if it has one.
  const estado = revertido
    ? ['Revertido', fechaSinAnio(revertido.fecha), revertido.quien].filter(Boolean).join(' · ')
    : motivoNo;
  // The row is marked with `aria-disabled` instead of `disabled`, so the handler has to be removed
  // by hand or a click would still select it.
  return (
    // biome-ignore lint/a11y/useSemanticElements: una casilla no lleva adentro lo que cambió
    <button
      type="button"
      role="checkbox"
      className="hc-fila"
      data-renglon={id}
      aria-checked={elegido}
      aria-disabled={!sePuede}
      // Con el teclado se llega solo a lo que se puede elegir.
      tabIndex={sePuede ? 0 : -1}
      onClick={sePuede ? alTocar : undefined}
    >
      <span className="hc-caja">{elegido && <IconCheck size={15} />}</span>
      <strong>{nombre}</strong>
      <small>{campo}</small>
      <span>
        {ver(antes)} → <b>{ver(despues)}</b>
      </span>
      {estado && <em>{estado}</em>}
    </button>
  );
}
