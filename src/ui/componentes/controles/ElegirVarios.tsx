import { type ReactNode, useMemo, useState } from 'react';
import { contarCon, normalizarTexto } from '../../../base/texto.ts';
import { marcarConEnter } from '../comunes/campos.ts';
import { useListaProgresiva } from '../comunes/useListaProgresiva.ts';
import { IconLupa } from '../iconos/iconos.ts';
import { Boton } from './Boton.tsx';
import { Entrada } from './Campo.tsx';
import { ChipDeOpcion } from './Opciones.tsx';
import './ElegirVarios.css';

export interface OpcionDeVarias {
  id: string;
  titulo: string;
  /** A la derecha. */
  nota?: string;
  /** Con qué chip se acota. */
  grupo?: string;
  /** Es parte de la de arriba. */
  dentro?: boolean;
}

export interface PropiedadesDeElegirVarios {
  /** Qué se elige; lo dice el lector de pantalla. */
  nombre: string;
  opciones: readonly OpcionDeVarias[];
  elegidas: ReadonlySet<string>;
  onChange: (elegidas: ReadonlySet<string>) => void;
  /** El chip que no acota: "Toda Bebidas". */
  todas?: string;
  /** No se marcan más que estas. */
  max?: number;
  /** Otra manera de buscar en ellas: por cómo suena, por código. `false`: son tan pocas que no hace falta. */
  buscar?: ((texto: string) => readonly OpcionDeVarias[]) | false;
  /** Otros chips para acotar, de la pantalla. */
  children?: ReactNode;
}

/** Muchas cosas de las que se marcan algunas. Lo marcado sigue marcado aunque la búsqueda lo esconda. */
export function ElegirVarios({
  nombre,
  opciones,
  elegidas,
  onChange,
  todas = 'Todas',
  max = Number.POSITIVE_INFINITY,
  buscar,
  children,
}: PropiedadesDeElegirVarios) {
  const [texto, setTexto] = useState('');
  const [grupo, setGrupo] = useState<string | null>(null);
  const grupos = useMemo(() => [...new Set(opciones.flatMap((o) => o.grupo ?? []))], [opciones]);
  const vistas = useMemo(() => {
    if (buscar && texto.trim()) return buscar(texto).filter((o) => !grupo || o.grupo === grupo);
    const palabras = normalizarTexto(texto).split(' ').filter(Boolean);
    return opciones.filter((opcion) => {
      const suyo = normalizarTexto(`${opcion.titulo} ${opcion.nota ?? ''}`);
      return (!grupo || opcion.grupo === grupo) && palabras.every((palabra) => suyo.includes(palabra));
    });
  }, [opciones, texto, grupo, buscar]);
  const cuantas = useListaProgresiva(vistas.length);

  const marcar = (ids: readonly string[], si: boolean) => {
    const nuevas = new Set(elegidas);
    for (const id of ids) si ? nuevas.add(id) : nuevas.delete(id);
    onChange(new Set([...nuevas].slice(0, max)));
  };

  return (
    <div className="elegir-varios">
      <div className="elegir-varios-barra">
        {buscar !== false && (
          <Entrada
            icono={IconLupa}
            type="search"
            placeholder="Buscar…"
            aria-label={`Buscar en ${nombre}`}
            value={texto}
            onChange={(e) => setTexto(e.target.value)}
            onKeyDown={marcarConEnter(vistas[0] && (() => marcar([vistas[0]!.id], true)))}
          />
        )}
        <span role="status">
          {elegidas.size === 0 ? 'Ninguno elegido' : contarCon(elegidas.size, 'elegido')}
        </span>
        <Boton
          tipo="renglon"
          disabled={vistas.length === 0}
          onClick={() =>
            marcar(
              vistas.map(({ id }) => id),
              true,
            )
          }
        >
          Marcar los que se ven
        </Boton>
        <Boton tipo="renglon-discreto" disabled={elegidas.size === 0} onClick={() => onChange(new Set())}>
          Quitar todos
        </Boton>
      </div>
      {children}
      {grupos.length > 1 && (
        <div className="elegir-varios-chips">
          {[null, ...grupos].map((cual) => (
            <ChipDeOpcion key={cual ?? ''} elegido={cual === grupo} onClick={() => setGrupo(cual)}>
              {cual ?? todas}
            </ChipDeOpcion>
          ))}
        </div>
      )}
      {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja desplazar */}
      <div className="elegir-varios-lista" role="group" aria-label={nombre}>
        {vistas.slice(0, cuantas).map(({ id, titulo, nota, dentro }) => (
          <label key={id} data-dentro={dentro || undefined}>
            <input
              type="checkbox"
              checked={elegidas.has(id)}
              onChange={(e) => marcar([id], e.target.checked)}
            />
            <strong>{titulo}</strong>
            {nota && <small>{nota}</small>}
          </label>
        ))}
        {vistas.length === 0 && <p>Nada coincide.</p>}
      </div>
    </div>
  );
}
