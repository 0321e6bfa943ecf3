/*
 * Shows a person's log with a filter and a growing limit on how many entries are drawn. The filter
 * and the limit live in the caller, which receives a whole new view through setVista; this lets
 * the caller keep or reset them when the period changes. On each render the log is filtered first
 * and cut afterwards.
 */
import { formatearFecha, formatearHora, formatearPesos } from '../../../../base/formatos.ts';
import type { EntradaBitacora, GrupoDeBitacora } from '../../../../reglas/accesos/bitacoraDePersona.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Chips } from '../../../componentes/controles/Opciones.tsx';
import { Suceso, Sucesos } from '../../../componentes/datos/Sucesos.tsx';

type Filtro = 'todo' | 'delicado' | GrupoDeBitacora;

/** Lo que se está viendo de la bitácora. */
export interface VistaDeBitacora {
  filtro: Filtro;
  /**
   * The most entries to draw, counted after filtering.
   */
  cuantas: number;
}

/**
 * Also the base for a change of filter: picking a chip goes back to 60 entries, however far the
 * previous list had been opened.
 */
export const AL_PRINCIPIO: VistaDeBitacora = { filtro: 'todo', cuantas: 60 };
const DE_MAS = 100;

interface PropiedadesDeLoQueHizo {
  bitacora: readonly EntradaBitacora[];
  vista: VistaDeBitacora;
  setVista: (vista: VistaDeBitacora) => void;
}

/** Todo lo que hizo alguien en el periodo; lo delicado va marcado. */
export function LoQueHizo({ bitacora, vista, setVista }: PropiedadesDeLoQueHizo) {
  const { filtro, cuantas } = vista;
  // Taken from the whole log, not from the filtered list, so the number on the chip stays the same
  // whichever filter is on. An entry can appear here and under its own group too.
  const delicadas = bitacora.filter(({ delicado }) => delicado);
  const filtradas =
    filtro === 'todo'
      ? bitacora
      : filtro === 'delicado'
        ? delicadas
        : bitacora.filter(({ grupo }) => grupo === filtro);
  // Entries still hidden; zero or less hides the button. With 230 entries the first view leaves
  // 170, one click raises the limit to 160 and leaves 70, and a second raises it to 260, which
  // gives -30 and removes the button.
  const faltan = filtradas.length - cuantas;
  return (
    <section>
      <header className="tp-titulo">
        <h4 className="ap-titulo">Lo que hizo</h4>
        <Chips<Filtro>
          chicos
          nombre="Qué se ve"
          opciones={[
            { id: 'todo', titulo: `Todo (${bitacora.length})` },
            { id: 'delicado', titulo: `Lo delicado (${delicadas.length})` },
            { id: 'caja', titulo: 'Caja' },
            { id: 'ventas', titulo: 'Ventas' },
            { id: 'inventario', titulo: 'Inventario' },
            { id: 'admin', titulo: 'Ajustes y fiado' },
          ]}
          elegida={filtro}
          alElegir={(id) => setVista({ ...AL_PRINCIPIO, filtro: id })}
        />
      </header>
      {filtradas.length === 0 && (
        <p className="tp-nada">Nada en este periodo{filtro !== 'todo' && ' con ese filtro'}.</p>
      )}
      <Sucesos nombre="Lo que hizo">
        {filtradas.slice(0, cuantas).map(({ hora, texto, monto, detalle, delicado }, i) => (
          <Suceso
            // biome-ignore lint/suspicious/noArrayIndexKey: dos cosas iguales pueden pasar en el mismo instante
            key={i}
            cuando={`${formatearFecha(hora)} · ${formatearHora(hora)}`}
            marca={delicado ? '!' : undefined}
            tono={delicado ? 'aviso' : undefined}
            extra={delicado && <Ficha tono="warn">Delicado</Ficha>}
          >
            {texto}
            {monto != null && (
              <>
                {' '}
                · <strong>{formatearPesos(monto)}</strong>
              </>
            )}
            {detalle && <small> · {detalle}</small>}
          </Suceso>
        ))}
      </Sucesos>
      {faltan > 0 && (
        <Boton tipo="renglon" onClick={() => setVista({ filtro, cuantas: cuantas + DE_MAS })}>
          Ver más ({faltan} más)
        </Boton>
      )}
    </section>
  );
}
