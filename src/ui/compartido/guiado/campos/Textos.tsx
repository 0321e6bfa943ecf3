import type { ReactNode } from 'react';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import type { QueSeEscribe } from '../../../componentes/dinero/leerTecleado.ts';
import { problemaDeLoEscrito } from '../lecturas.ts';
import type { DatosDeFlujo } from '../tipos.ts';
import './Textos.css';

/** Lo que todo campo de un paso recibe. */
export interface ConDatos {
  datos: DatosDeFlujo;
  set: (cambios: DatosDeFlujo) => void;
}

interface PropiedadesDeRotulado {
  etiqueta: ReactNode;
  pista?: ReactNode;
  error?: ReactNode;
  children: ReactNode;
}

export const CampoRotulado = ({ etiqueta, pista, error, children }: PropiedadesDeRotulado) => (
  <Campo className="ag-campo" label={etiqueta} hint={pista} error={error}>
    {children}
  </Campo>
);

/** Lo de antes, al lado de lo nuevo: se lee y no se escribe. */
export const CampoFijo = ({ etiqueta, valor }: { etiqueta: ReactNode; valor: string }) => (
  <CampoRotulado etiqueta={etiqueta}>
    <input className="input ag-fijo" readOnly tabIndex={-1} value={valor} />
  </CampoRotulado>
);

export interface PropiedadesDeCampoTexto extends ConDatos {
  clave: string;
  etiqueta: ReactNode;
  pista?: ReactNode;
  /** Por qué lo escrito no se entiende. */
  error?: ReactNode;
  placeholder?: string;
  /** El teclado de la pantalla: cifras o correo. */
  modo?: 'decimal' | 'numeric' | 'email';
  /** Si aquí solo van cifras, qué son. */
  seEscribe?: QueSeEscribe;
  /** Empieza con el foco. */
  foco?: boolean;
  /** Aquí se puede pasar un código por el lector. */
  recibeCodigo?: boolean;
  /** Escoge cuáles opciones se ven. */
  busca?: boolean;
  /** Lo que dice en gris es lo de siempre: vacío, Enter lo pone. */
  propone?: boolean;
  /** Acomoda lo que se teclea. */
  alEscribir?: (texto: string) => string;
}

export const CampoTexto = ({
  datos,
  set,
  clave,
  etiqueta,
  pista,
  error,
  placeholder,
  modo,
  seEscribe,
  foco = false,
  recibeCodigo,
  busca,
  propone,
  alEscribir = (texto) => texto,
}: PropiedadesDeCampoTexto) => (
  <CampoRotulado etiqueta={etiqueta} pista={pista} error={error}>
    <input
      className="input"
      // biome-ignore lint/a11y/noAutofocus: es lo que se acaba de preguntar
      autoFocus={foco}
      autoComplete="off"
      inputMode={modo}
      data-cifras={modo ? '' : undefined}
      data-se-escribe={seEscribe}
      data-recibe-codigo={recibeCodigo ? '' : undefined}
      data-busca={busca ? '' : undefined}
      data-propone={propone ? '' : undefined}
      placeholder={placeholder}
      value={String(datos[clave] ?? '')}
      // Una cifra propuesta se cambia tecleando la otra, no agregándole más.
      onFocus={({ target }) => modo && target.select()}
      onChange={({ target }) => set({ [clave]: alEscribir(target.value) })}
    />
  </CampoRotulado>
);

/** Una cantidad, si no se dice otra cosa. */
export const CampoDecimal = ({
  placeholder = '0.00',
  seEscribe = 'cantidad',
  ...resto
}: PropiedadesDeCampoTexto) => (
  <CampoTexto
    {...resto}
    modo="decimal"
    seEscribe={seEscribe}
    placeholder={placeholder}
    error={problemaDeLoEscrito(resto.datos[resto.clave])}
  />
);

export const CampoPesos = (campo: PropiedadesDeCampoTexto) => <CampoDecimal {...campo} seEscribe="pesos" />;
