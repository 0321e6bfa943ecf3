import { type CSSProperties, type KeyboardEvent, memo, type ReactNode, useMemo, useRef } from 'react';
import type { TonoDeCifra } from '../dinero/Cifra.tsx';
import { IconArrowDown, IconArrowUp } from '../iconos/iconos.ts';
import { useAnchosFirmes } from './useAnchosFirmes.ts';
import { POCOS, useTandasALaVista } from './useTandasALaVista.ts';
import './Tabla.css';

export interface ColumnaDeTabla<Fila> {
  titulo: string;
  /** El título es solo para quien no ve la pantalla: la columna de los botones. */
  sinTitulo?: boolean;
  celda: (fila: Fila) => ReactNode;
  /** Un juicio sobre lo que dice la celda, con su color. */
  tono?: (fila: Fila) => TonoDeCifra | undefined;
  /** La primera va a la izquierda y las demás a la derecha. */
  lado?: 'izquierda' | 'centro' | 'derecha';
  /** En pixeles; lo que no quepa baja de renglón. Sin él mide lo que pida su contenido. */
  ancho?: number;
  /**
   * Cuántas partes toma del lugar que sobra. Su texto se acomoda en renglones y no empuja a nadie. Si ninguna lo
   * dice, todo es de la primera.
   */
  crece?: number;
  /** El criterio con el que su encabezado ordena. */
  orden?: string;
  /** Su total, al pie. */
  pie?: ReactNode;
}

export interface OrdenDeTabla {
  id: string;
  desc: boolean;
}

export interface PropiedadesDeTabla<Fila> {
  /** Qué lista es, para quien no la ve. */
  nombre: string;
  columnas: readonly ColumnaDeTabla<Fila>[];
  filas: readonly Fila[];
  clave: (fila: Fila) => string;
  /** Con lo que la navegación encuentra el renglón: `producto:12`. */
  ancla?: (fila: Fila) => string;
  /** El renglón al que se llegó: se dibuja aunque esté muy abajo. */
  llegada?: string | null;
  orden?: OrdenDeTabla | null;
  alOrdenar?: (id: string) => void;
  /** Qué hará tocar ese encabezado, para quien no ve su flecha. */
  queOrdena?: (id: string) => string;
  /** Tocar el renglón, o Enter o espacio en él. */
  alTocar?: (fila: Fila) => void;
  /** El renglón del que trata lo demás de la pantalla. */
  elegida?: string | null;
  /** Al abrirla, los primeros renglones entran uno tras otro. */
  entrada?: boolean;
  /** Lo que se ve si no hay filas: un `Vacio` o una frase. */
  vacio?: ReactNode;
  /** Para ventanas y tarjetas: renglones de 46 px, que se aprietan en una ventana baja, o de 36. */
  tamano?: 'normal' | 'media' | 'compacta';
  /** Dentro de un `Panel` o de una tarjeta, que ya tienen marco. */
  sinMarco?: boolean;
  /** Hasta dónde crece antes de desplazarse por su cuenta; sin él corre con la página. */
  alto?: number | string;
  className?: string;
}

export function Tabla<Fila>(propiedades: PropiedadesDeTabla<Fila>) {
  const { filas, clave, llegada, vacio, tamano, sinMarco, alto, className = '' } = propiedades;
  const columnas = useMemo(() => repartir(propiedades.columnas), [propiedades.columnas]);
  const tabla = useRef<HTMLTableElement>(null);
  const larga = filas.length > POCOS;
  const lugar = llegada == null ? -1 : filas.findIndex((fila) => clave(fila) === llegada);
  const { tandas, vigilar } = useTandasALaVista(filas.length, lugar);
  useAnchosFirmes(tabla, larga);

  const marco = `${sinMarco ? 'tabla-suelta' : 'tabla-panel'} ${className}`.trim();
  if (filas.length === 0 && vacio !== undefined) return <div className={marco}>{vacio}</div>;
  return (
    <div className={marco} data-corre={alto === undefined ? undefined : ''} style={{ maxHeight: alto }}>
      <table
        ref={tabla}
        className="table"
        data-tamano={tamano}
        data-entrada={propiedades.entrada || undefined}
        aria-label={propiedades.nombre}
        aria-rowcount={larga ? filas.length + 1 : undefined}
      >
        <thead>
          <tr>
            {columnas.map((columna) => (
              <Encabezado
                key={columna.titulo}
                columna={columna}
                orden={propiedades.orden}
                alOrdenar={propiedades.alOrdenar}
                queOrdena={propiedades.queOrdena}
              />
            ))}
          </tr>
        </thead>
        {tandas.map(({ numero, desde, hasta, aLaVista, alto: altoDeTanda }) => (
          <tbody key={numero} ref={larga ? vigilar : undefined} data-tanda={numero}>
            {aLaVista ? (
              filas
                .slice(desde, hasta)
                .map((fila, i) => (
                  <Renglon
                    key={clave(fila)}
                    fila={fila}
                    numero={larga ? desde + i + 2 : undefined}
                    columnas={columnas}
                    ancla={propiedades.ancla?.(fila)}
                    elegida={propiedades.elegida != null && clave(fila) === propiedades.elegida}
                    alTocar={propiedades.alTocar}
                    turno={propiedades.entrada && desde === 0 ? i : undefined}
                  />
                ))
            ) : (
              <tr className="tabla-hueco">
                <td colSpan={columnas.length} style={{ height: altoDeTanda }} />
              </tr>
            )}
          </tbody>
        ))}
        {columnas.some(({ pie }) => pie !== undefined) && (
          <tfoot>
            <tr>
              {columnas.map(({ titulo, lado, pie }) => (
                <td key={titulo} data-lado={lado}>
                  {pie}
                </td>
              ))}
            </tr>
          </tfoot>
        )}
      </table>
    </div>
  );
}

/** Las columnas con su parte, de 0 a 1, del lugar que sobra. */
function repartir<Fila>(columnas: readonly ColumnaDeTabla<Fila>[]): readonly ColumnaDeTabla<Fila>[] {
  const partes = columnas.reduce((suma, { crece = 0 }) => suma + crece, 0);
  return columnas.map((columna, i) => ({
    ...columna,
    crece: partes > 0 ? (columna.crece ?? 0) / partes : Number(i === 0),
  }));
}

interface PropiedadesDeEncabezado<Fila> {
  columna: ColumnaDeTabla<Fila>;
  orden?: OrdenDeTabla | null;
  alOrdenar?: (id: string) => void;
  queOrdena?: (id: string) => string;
}

function Encabezado<Fila>({ columna, orden, alOrdenar, queOrdena }: PropiedadesDeEncabezado<Fila>) {
  const { titulo, sinTitulo, lado, ancho, crece, orden: criterio } = columna;
  const actual = criterio !== undefined && orden?.id === criterio;
  const Flecha = orden?.desc ? IconArrowDown : IconArrowUp;
  return (
    <th
      scope="col"
      data-lado={lado}
      data-crece={crece ? '' : undefined}
      style={{ width: crece ? `${crece * 100}%` : ancho }}
      aria-sort={actual ? (orden.desc ? 'descending' : 'ascending') : undefined}
    >
      {criterio !== undefined && alOrdenar ? (
        <button
          type="button"
          className="tabla-orden"
          aria-description={queOrdena?.(criterio)}
          onClick={() => alOrdenar(criterio)}
        >
          {titulo}
          <Flecha size={14} visibility={actual ? undefined : 'hidden'} />
        </button>
      ) : (
        <span className={sinTitulo ? 'solo-lectores' : undefined}>{titulo}</span>
      )}
    </th>
  );
}

interface PropiedadesDeRenglon<Fila> {
  fila: Fila;
  /** Su lugar en la lista completa, con el encabezado en 1. */
  numero?: number;
  columnas: readonly ColumnaDeTabla<Fila>[];
  ancla?: string;
  elegida: boolean;
  alTocar?: (fila: Fila) => void;
  /** En qué lugar entra, si entra con movimiento. */
  turno?: number;
}

/** Mientras se corre la lista, los renglones que ya estaban no se vuelven a dibujar. */
const Renglon = memo(function Renglon<Fila>(propiedades: PropiedadesDeRenglon<Fila>) {
  const { fila, columnas, alTocar, turno } = propiedades;
  const alTeclear = (evento: KeyboardEvent) => {
    if (!['Enter', ' '].includes(evento.key) || evento.target !== evento.currentTarget) return;
    evento.preventDefault();
    alTocar?.(fila);
  };
  return (
    <tr
      data-ancla={propiedades.ancla}
      data-elegida={propiedades.elegida || undefined}
      aria-rowindex={propiedades.numero}
      tabIndex={alTocar && 0}
      style={turno === undefined ? undefined : ({ '--turno': turno } as CSSProperties)}
      onClick={alTocar && (({ target }) => esDeUnControl(target) || alTocar(fila))}
      onKeyDown={alTocar && alTeclear}
    >
      {columnas.map(({ titulo, lado, ancho, crece, tono, celda }) => (
        <td
          key={titulo}
          data-lado={lado}
          data-crece={crece ? '' : undefined}
          data-tono={tono?.(fila)}
          style={ancho ? { whiteSpace: 'normal' } : undefined}
        >
          {celda(fila)}
        </td>
      ))}
    </tr>
  );
}) as <Fila>(propiedades: PropiedadesDeRenglon<Fila>) => ReactNode;

const esDeUnControl = (donde: EventTarget) =>
  donde instanceof Element && donde.closest('button, a, input, select, label') !== null;
