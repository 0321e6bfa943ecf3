/*
 * Settles who a credit sale is charged to. With someone chosen, or a new customer under way, it
 * shows a card; otherwise it shows a search box over a grid of customers. The text box, the grid
 * and the register button share one key handler, so the keyboard keeps working as focus moves
 * between them. The highlighted customer is worked out on each render from the pointer, the last
 * question and the results. Enter asks first unless the text alone settles it, and the answer
 * leaves through onElegir or onNuevo.
 */
import { type KeyboardEvent, useMemo, useRef, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Cliente } from '../../../../base/tipos/clientes.ts';
import { buscarEnLibreta } from '../../../../reglas/clientes/buscarEnLibreta.ts';
import { nombreCliente } from '../../../../reglas/clientes/ficha.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Iniciales } from '../../../componentes/datos/Iniciales.tsx';
import { IconLupa, IconPlus } from '../../../componentes/iconos/iconos.ts';
import { useSegundoEnter } from '../../../componentes/teclado/useSegundoEnter.ts';
import { useRenglonesALaVista } from '../useRenglonesALaVista.ts';

interface Propiedades {
  clientes: readonly Cliente[];
  /** El elegido, o vacío. */
  valor: string;
  nuevo: boolean;
  nombreNuevo: string;
  onElegir: (id: string) => void;
  /**
   * Receives the search text exactly as typed, without trimming; it may be empty.
   */
  onNuevo: (escrito: string) => void;
}

export function ElegirClienteCobro({ clientes, valor, nuevo, nombreNuevo, onElegir, onNuevo }: Propiedades) {
  // An id that is not in the list counts as nobody chosen, so the search box comes back unless a
  // new customer is under way.
  const elegido = clientes.find((c) => c.id === valor);
  if (!elegido && !nuevo) return <Buscador clientes={clientes} onElegir={onElegir} onNuevo={onNuevo} />;

  const nombre = elegido ? nombreCliente(elegido) : nombreNuevo.trim() || 'Cliente nuevo';
  const deuda = elegido && (elegido.deuda > 0 ? `Ya debe ${formatearPesos(elegido.deuda)}` : 'Sin deuda');
  return (
    <div className="cli-elegido">
      {/* La referencia va entre paréntesis: no es un apellido. */}
      <Iniciales nombre={elegido?.nombre ?? nombre} elegido />
      <span>
        <strong>{nombre}</strong>
        <small>
          {elegido
            ? `${deuda} · límite ${formatearPesos(elegido.limite)}`
            : 'Se dará de alta en la libreta al cerrar la venta'}
        </small>
      </span>
      <Boton tipo="renglon" onClick={() => onElegir('')}>
        Cambiar
      </Boton>
    </div>
  );
}

const COLUMNAS = 2;
/** Por quien se pregunta cuando no se encuentra a nadie. */
const ALTA = 'alta';

type PropiedadesDelBuscador = Pick<Propiedades, 'clientes' | 'onElegir' | 'onNuevo'>;

/**
 * Mounted only while nobody is chosen, so "Cambiar" brings it back with an empty text.
 */
function Buscador({ clientes, onElegir, onNuevo }: PropiedadesDelBuscador) {
  const [texto, setTexto] = useState('');
  /** Con el ratón. */
  const [apuntado, apuntar] = useState<string | null>(null);
  const { preguntado, preguntar, yaEsEse } = useSegundoEnter();
  const campo = useRef<HTMLInputElement>(null);
  const alta = useRef<HTMLButtonElement>(null);
  // Sorted on a copy because sort reorders the array in place, and this one belongs to the caller.
  const porDeuda = useMemo(() => [...clientes].sort((a, b) => b.deuda - a.deuda), [clientes]);
  const { encontrados, nombrado } = useMemo(() => buscarEnLibreta(porDeuda, texto), [porDeuda, texto]);
  // The pointer wins over the question, and the first result is the fallback. Matching by id keeps
  // the mark on the same person when the order changes: if Juan Ruiz drops from 90 to 20 and falls
  // behind another Juan who owes 50, Enter still takes Juan Ruiz.
  const elMarcado = encontrados.find(({ id }) => id === (apuntado ?? preguntado)) ?? encontrados[0];
  const marcado = elMarcado ? encontrados.indexOf(elMarcado) : 0;
  const porQuien = elMarcado?.id ?? ALTA;
  const lista = useRenglonesALaVista<HTMLDivElement>(encontrados.length, {
    columnas: COLUMNAS,
    marcado,
    clave: texto,
  });

  // Forgets the pointer first; otherwise it would keep winning over the customer set here. Called
  // with nobody, it also withdraws the question.
  const marcar = (cliente?: Cliente) => {
    apuntar(null);
    preguntar(cliente?.id ?? null);
  };
  const buscar = (escrito: string) => {
    setTexto(escrito);
    marcar();
  };
  // Stops at both ends: with 3 results and the last one marked, a step forward gives min(3, 2) =
  // 2. With no results the index is 0, which finds nobody.
  const mover = (paso: number) =>
    marcar(encontrados[Math.max(0, Math.min(marcado + paso, encontrados.length - 1))]);
  const tomar = () => {
    // In the tests, "ana" and one Enter take Ana, while "juan" fits two people and has to be
    // confirmed. Arrowing to someone already counts as the question, so a single Enter follows.
    const loDiceLoEscrito = !preguntado && elMarcado === nombrado;
    // An empty customer list skips the question and goes straight to registering. If the pointer
    // has moved to someone else since the question, yaEsEse fails and it is asked again.
    if (clientes.length > 0 && !loDiceLoEscrito && !yaEsEse(porQuien)) {
      // Quien no lo oyó teclea el monto: en el texto, buscaría a "juan20".
      (lista.recuadro.current ?? alta.current)?.focus();
    } else if (elMarcado) onElegir(elMarcado.id);
    else onNuevo(texto);
  };

  const alTeclear = (evento: KeyboardEvent<HTMLElement>) => {
    const { key, target, currentTarget } = evento;
    // Al cliente al que se llegó con Tab se le da espacio, como a cualquier botón.
    if (target !== currentTarget || !campo.current) return;
    const escribiendo = target === campo.current;
    const { selectionStart: inicio, selectionEnd: fin, value } = campo.current;
    // In the text box the side arrows belong to the caret until it reaches the edge with nothing
    // selected: in "juan", ArrowRight moves the mark only with the caret at 4. Elsewhere they move
    // it right away.
    const alFinal = !escribiendo || (inicio === value.length && fin === value.length);
    const alPrincipio = !escribiendo || (inicio === 0 && fin === 0);
    if (key === 'ArrowDown' || (key === 'ArrowRight' && alFinal)) mover(1);
    else if (key === 'ArrowUp' || (key === 'ArrowLeft' && alPrincipio)) mover(-1);
    else if (key === 'Enter') {
      tomar();
      // Este Enter es de a quién se le fía: el del cobro es otro.
      evento.stopPropagation();
    } else if (key === 'Escape' && (texto || !escribiendo)) {
      // A second Escape, with the text empty and focus back in the box, is not handled here and
      // travels on to the outer handlers.
      buscar('');
      campo.current.focus();
      evento.stopPropagation();
    } else {
      // El nombre se sigue escribiendo donde se quedó.
      if (/^([\p{L} ]|Backspace)$/u.test(key)) campo.current.focus();
      // Leaves before preventDefault so that the letter just pressed lands in the box that now has
      // focus. Digits do not match the pattern and stay out of the name.
      return;
    }
    // Keeps the arrows from also moving the caret or scrolling, and Enter from also clicking the
    // register button.
    evento.preventDefault();
  };

  const pregunta = elMarcado
    ? `¿A ${nombreCliente(elMarcado)}?`
    : `Nadie con «${texto.trim()}» en la libreta`;
  return (
    <div className="cli-buscar" data-lista={encontrados.length > 0 ? '' : undefined}>
      <div className="cli-titulo">
        <h4 aria-live="polite">{preguntado === porQuien ? pregunta : '¿A quién se le fía?'}</h4>
        <Boton tipo="renglon" icono={IconPlus} onClick={() => onNuevo(texto)}>
          Cliente nuevo
        </Boton>
      </div>
      <Entrada
        ref={campo}
        icono={IconLupa}
        // Al fiar, lo que falta es decir a quién.
        autoFocus
        aria-label="Buscar cliente de la libreta"
        placeholder="Escribe el nombre y dale Enter…"
        autoComplete="off"
        spellCheck={false}
        value={texto}
        onChange={(e) => buscar(e.target.value)}
        onKeyDown={alTeclear}
      />
      {encontrados.length === 0 ? (
        <Boton
          ref={alta}
          className="cli-alta"
          icono={IconPlus}
          onClick={() => onNuevo(texto)}
          onKeyDown={alTeclear}
        >
          {texto.trim() ? `Dar de alta “${texto.trim()}” en la libreta` : 'Dar de alta a tu primer cliente'}
        </Boton>
      ) : (
        // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar en cuadrícula
        <div
          className="cli-grid"
          role="group"
          aria-label="Clientes"
          tabIndex={-1}
          ref={lista.recuadro}
          onScroll={lista.alDesplazar}
          onKeyDown={alTeclear}
        >
          {lista.antes > 0 && <div className="cli-hueco" style={{ height: lista.antes }} />}
          {encontrados.slice(lista.desde, lista.hasta).map((cliente) => {
            // A limit of 0 never gets the limit mark; a debt of 500 against a limit of 500 already
            // does.
            const { deuda, limite } = cliente;
            return (
              <button
                key={cliente.id}
                type="button"
                className="opt cli"
                data-marcada={cliente === elMarcado ? '' : undefined}
                data-limite={limite > 0 && deuda >= limite ? '' : undefined}
                onPointerMove={(e) => (e.movementX || e.movementY) && apuntar(cliente.id)}
                onClick={() => onElegir(cliente.id)}
              >
                <span>{nombreCliente(cliente)}</span>
                <span>{deuda > 0 ? formatearPesos(deuda) : '—'}</span>
              </button>
            );
          })}
          {lista.despues > 0 && <div className="cli-hueco" style={{ height: lista.despues }} />}
        </div>
      )}
    </div>
  );
}
