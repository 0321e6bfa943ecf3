/*
 * Draws the buttons for the inventory tasks the person is allowed to do, plus one that opens the
 * tools. A table gives the order and the icons, permissions filter it, and each button opens the
 * modal named after its task.
 */
import { memo } from 'react';
import { TAREAS, type TareaDe } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useTeclaDeTarea } from '../../../compartido/atajos/useTeclaDeAtajo.ts';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import {
  IconArrowDown,
  IconChevronDerecha,
  IconDrop,
  IconEdit,
  type Icono,
  IconPlus,
  IconScale,
} from '../../../componentes/iconos/iconos.ts';
import { HERRAMIENTAS_INVENTARIO } from '../acciones.datos.ts';
import type { AbrirModal } from '../useInventario.ts';

interface BotonDeTarea {
  /**
   * One key does everything: it is the permission asked for, the modal opened, the shortcut looked
   * up and the source of the label.
   */
  tarea: TareaDe<'inventario'>;
  Icono: Icono;
}

const BOTONES: readonly BotonDeTarea[] = [
  { tarea: 'nuevo', Icono: IconPlus },
  { tarea: 'reabastecer', Icono: IconArrowDown },
  { tarea: 'merma', Icono: IconDrop },
  { tarea: 'conteo', Icono: IconScale },
  { tarea: 'editar', Icono: IconEdit },
];

/** Lo que se le hace a la mercancía: solo lo que la persona puede hacer. */
export const AccionesDeInventario = memo(({ abrirModal }: { abrirModal: AbrirModal }) => {
  const { puedeHacer } = useTareas();
  // The tools button appears as soon as one tool is allowed, even if no task is.
  return (
    <div className="inv-acciones">
      {BOTONES.filter(({ tarea }) => puedeHacer(tarea)).map((boton) => (
        <Accion key={boton.tarea} {...boton} abrirModal={abrirModal} />
      ))}
      {HERRAMIENTAS_INVENTARIO.some(({ id }) => puedeHacer(id)) && (
        <Boton
          tipo="discreto"
          className="inv-herramientas"
          data-guia="inv-herramientas"
          onClick={() => abrirModal('herramientas')}
        >
          Ver herramientas
          <IconChevronDerecha size={18} />
        </Boton>
      )}
    </div>
  );
});

/**
 * A component of its own because it calls a hook for the shortcut key. Inside the filtered map,
 * the number of hook calls would change with the permissions, which React doesn't allow.
 */
function Accion({ tarea, Icono, abrirModal }: BotonDeTarea & { abrirModal: AbrirModal }) {
  const tecla = useTeclaDeTarea(tarea);
  return (
    <Boton
      tipo={tarea === 'nuevo' ? 'principal' : 'sereno'}
      icono={Icono}
      tecla={tecla}
      data-guia={`inv-${tarea}`}
      onClick={() => abrirModal(tarea)}
    >
      {TAREAS[tarea].nombre}
    </Boton>
  );
}
