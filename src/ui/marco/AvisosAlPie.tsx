/*
 * Draws the notices stacked in the bottom corner, keeping no state of its own. Aviso gives them
 * one shape: title, text, buttons and an optional corner X. The other notices fill it with their
 * wording and pass the taps straight to callbacks from the caller.
 */
import type { ReactNode } from 'react';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconCheck, IconX } from '../componentes/iconos/iconos.ts';
import type { Lentitud } from './useLentitud.ts';
import '../componentes/avisos/avisos.css';

/*
 * Ninguno de sus botones se alcanza con Tab: lo que se teclea o se escanea en el mostrador no puede acabar
 * apretándolos.
 */

/** Uno sobre otro, en la esquina de abajo. */
export const AvisosAlPie = ({ children }: { children: ReactNode }) => (
  <div className="avisos-al-pie">{children}</div>
);

interface PropiedadesDeAviso {
  titulo: ReactNode;
  botones: ReactNode;
  /** La equis de la esquina, con lo que pasa al tocarla. */
  cerrar?: { nombre: string; alTocar: () => void };
  /** Producto agotado del que habla. */
  agotado?: string;
  children: ReactNode;
}

/**
 * The polite status role lets a screen reader finish what it is saying before it reads the notice.
 * data-agotado is left out of the markup when no product is given, and the X appears only with
 * cerrar. Its tabIndex of -1 takes it out of the Tab order but still allows clicks.
 */
export const Aviso = ({ titulo, botones, cerrar, agotado, children }: PropiedadesDeAviso) => (
  <aside className="aviso" role="status" aria-live="polite" data-agotado={agotado}>
    <strong>{titulo}</strong>
    <p>{children}</p>
    <div className="aviso-botones">
      {botones}
      {cerrar && (
        <Boton
          tipo="mini"
          tabIndex={-1}
          className="aviso-cerrar"
          icono={IconX}
          nombre={cerrar.nombre}
          onClick={cerrar.alTocar}
        />
      )}
    </div>
  </aside>
);

/**
 * Takes its props in the shape that useLentitud returns. When visible is false the result is
 * false, which React draws as nothing. The X calls descartar, apart from the two buttons, and its
 * name states the consequence of the tap.
 */
export const AvisoLentitud = ({ visible, optimizar, verOpciones, descartar }: Lentitud) =>
  visible && (
    <Aviso
      titulo="Se detectó lentitud visual"
      botones={
        <>
          <Boton tipo="principal" tabIndex={-1} onClick={optimizar}>
            Optimizar ahora
          </Boton>
          <Boton tabIndex={-1} onClick={verOpciones}>
            Ver opciones
          </Boton>
        </>
      }
      cerrar={{ nombre: 'No volver a sugerirlo en 7 días', alTocar: descartar }}
    >
      El aspecto Esencial quita animaciones, sombras y transparencias. No cambia ni una cifra.
    </Aviso>
  );

export interface PropiedadesDeAgotado {
  /**
   * Not shown to the person: it reaches the markup as data-agotado, while nombre goes into the
   * title.
   */
  productoId: IdDe<'producto'>;
  nombre: string;
  /** Qué queda guardado en la bodega. */
  texto: string;
  irAlAlmacen: () => void;
  entendido: () => void;
}

export const AvisoDeAgotado = ({
  productoId,
  nombre,
  texto,
  irAlAlmacen,
  entendido,
}: PropiedadesDeAgotado) => (
  <Aviso
    agotado={productoId}
    titulo={`${nombre} agotó existencias`}
    botones={
      <>
        <Boton tipo="principal" tabIndex={-1} onClick={irAlAlmacen}>
          Ir a Aún en almacén
        </Boton>
        <Boton tabIndex={-1} onClick={entendido}>
          Entendido
        </Boton>
      </>
    }
  >
    {texto}
  </Aviso>
);

export const NotaDeRecuperacion = ({ entendido }: { entendido: () => void }) => (
  <Aviso
    titulo={
      <span className="aviso-titulo">
        <IconCheck size={18} />
        Tarvi se recuperó de una falla.
      </span>
    }
    botones={<Boton onClick={entendido}>Entendido</Boton>}
  >
    Volviste a donde estabas y el reporte ya va al soporte.
  </Aviso>
);
