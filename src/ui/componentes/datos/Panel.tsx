import { type ComponentProps, type ReactNode, useId } from 'react';
import './Panel.css';

export interface PropiedadesDePanel extends Omit<ComponentProps<'section'>, 'title'> {
  titulo?: ReactNode;
  /** Qué es o qué se hace aquí, en una frase. */
  nota?: ReactNode;
  /** A la derecha del título: un botón, un filtro, una ficha. */
  accion?: ReactNode;
  /** Lo que lleva llega hasta las orillas, bajo una línea: una tabla o `Renglones`. */
  alRas?: boolean;
  /** Es una parte de una lista más larga: su título va chico, como el encabezado de una tabla. */
  grupo?: boolean;
  /** Al final, tras una línea. */
  pie?: ReactNode;
  /** "article" si se entiende sola: así la encuentran los tutoriales. */
  como?: 'section' | 'article';
}

/** Una tarjeta con su título. Dentro no van más tarjetas: se separa con líneas. */
export function Panel({
  titulo,
  nota,
  accion,
  grupo = false,
  alRas = grupo,
  pie,
  como: Etiqueta = 'section',
  className = '',
  children,
  ...resto
}: PropiedadesDePanel) {
  const id = useId();
  return (
    <Etiqueta
      className={`panel ${className}`.trim()}
      data-al-ras={alRas || undefined}
      data-grupo={grupo || undefined}
      aria-labelledby={titulo ? id : undefined}
      {...resto}
    >
      {(titulo || accion) && (
        <header className="panel-cabeza">
          <div>
            <h3 id={id}>{titulo}</h3>
            {nota && <p>{nota}</p>}
          </div>
          {accion}
        </header>
      )}
      {children}
      {pie && <footer className="panel-pie">{pie}</footer>}
    </Etiqueta>
  );
}
