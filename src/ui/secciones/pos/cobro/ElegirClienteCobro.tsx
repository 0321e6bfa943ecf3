import { type KeyboardEvent, useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Cliente } from '../../../../base/tipos/clientes.ts';
import { buscarParaFiar } from '../../../../reglas/clientes/buscarEnLibreta.ts';
import { nombreCliente } from '../../../../reglas/clientes/ficha.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Iniciales } from '../../../componentes/datos/Iniciales.tsx';
import { IconLupa, IconPlus } from '../../../componentes/iconos/iconos.ts';
import { useRenglonesALaVista } from '../useRenglonesALaVista.ts';

interface Propiedades {
  clientes: readonly Cliente[];
  /** El elegido, o vacío. */
  valor: string;
  nuevo: boolean;
  nombreNuevo: string;
  onElegir: (id: string) => void;
  onNuevo: (escrito: string) => void;
}

export function ElegirClienteCobro({ clientes, valor, nuevo, nombreNuevo, onElegir, onNuevo }: Propiedades) {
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

type PropiedadesDelBuscador = Pick<Propiedades, 'clientes' | 'onElegir' | 'onNuevo'>;

function Buscador({ clientes, onElegir, onNuevo }: PropiedadesDelBuscador) {
  const [texto, setTexto] = useState('');
  const [marcado, setMarcado] = useState(0);
  const porDeuda = useMemo(() => [...clientes].sort((a, b) => b.deuda - a.deuda), [clientes]);
  const encontrados = useMemo(() => buscarParaFiar(porDeuda, texto), [porDeuda, texto]);
  const lista = useRenglonesALaVista<HTMLDivElement>(encontrados.length, {
    columnas: COLUMNAS,
    marcado,
    clave: texto,
  });

  const buscar = (escrito: string) => {
    setTexto(escrito);
    setMarcado(0);
  };
  const mover = (paso: number) => setMarcado((i) => Math.max(0, Math.min(i + paso, encontrados.length - 1)));

  const alTeclear = (evento: KeyboardEvent<HTMLInputElement>) => {
    const { selectionStart: inicio, selectionEnd: fin, value } = evento.currentTarget;
    const alFinal = inicio === value.length && fin === value.length;
    const alPrincipio = inicio === 0 && fin === 0;
    const { key } = evento;
    if (key === 'ArrowDown' || (key === 'ArrowRight' && alFinal)) mover(1);
    else if (key === 'ArrowUp' || (key === 'ArrowLeft' && alPrincipio)) mover(-1);
    else if (key === 'Enter') {
      const cliente = encontrados[marcado];
      if (cliente) onElegir(cliente.id);
      else onNuevo(texto);
      // Este Enter eligió a alguien: el del cobro es otro.
      evento.stopPropagation();
    } else if (key === 'Escape' && texto) {
      buscar('');
      evento.stopPropagation();
    } else return;
    evento.preventDefault();
  };

  return (
    <div className="cli-buscar" data-lista={encontrados.length > 0 ? '' : undefined}>
      <div className="cli-titulo">
        <h4>¿A quién se le fía?</h4>
        <Boton tipo="renglon" icono={IconPlus} onClick={() => onNuevo(texto)}>
          Cliente nuevo
        </Boton>
      </div>
      <Entrada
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
        <Boton className="cli-alta" icono={IconPlus} onClick={() => onNuevo(texto)}>
          {texto.trim() ? `Dar de alta “${texto.trim()}” en la libreta` : 'Dar de alta a tu primer cliente'}
        </Boton>
      ) : (
        // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar en cuadrícula
        <div
          className="cli-grid"
          role="group"
          aria-label="Clientes"
          ref={lista.recuadro}
          onScroll={lista.alDesplazar}
        >
          {lista.antes > 0 && <div className="cli-hueco" style={{ height: lista.antes }} />}
          {encontrados.slice(lista.desde, lista.hasta).map((cliente, i) => {
            const lugar = lista.desde + i;
            const { deuda, limite } = cliente;
            return (
              <button
                key={cliente.id}
                type="button"
                className="opt cli"
                data-marcada={lugar === marcado ? '' : undefined}
                data-limite={limite > 0 && deuda >= limite ? '' : undefined}
                onPointerMove={(e) => (e.movementX || e.movementY) && lugar !== marcado && setMarcado(lugar)}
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
