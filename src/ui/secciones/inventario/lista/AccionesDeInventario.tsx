import { memo } from 'react';
import type { Tarea } from '../../../../reglas/configuracion/permisoDeTarea.datos.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import {
  IconArrowDown,
  IconChevronDerecha,
  IconDrop,
  IconEdit,
  type Icono,
  IconPlus,
  IconScale,
} from '../../../piezas/iconos/iconos.ts';
import { useTeclaDeAtajo } from '../../../temas/atajos/useTeclaDeAtajo.ts';
import { useTareas } from '../../../temas/tareas/useTareas.ts';
import { type AccionDeInventario, HERRAMIENTAS_INVENTARIO } from '../acciones.datos.ts';
import type { AbrirModal } from '../useInventario.ts';

interface BotonDeAccion {
  accion: Tarea & AccionDeInventario;
  texto: string;
  Icono: Icono;
  atajo?: string;
}

const BOTONES: readonly BotonDeAccion[] = [
  {
    accion: 'nuevo',
    texto: 'Producto nuevo',
    Icono: IconPlus,
    atajo: 'producto-nuevo',
  },
  {
    accion: 'reabastecer',
    texto: 'Reabastecer',
    Icono: IconArrowDown,
    atajo: 'reabastecer',
  },
  { accion: 'merma', texto: 'Registrar merma', Icono: IconDrop, atajo: 'merma' },
  { accion: 'conteo', texto: 'Pesar o contar', Icono: IconScale, atajo: 'conteo' },
  { accion: 'editar', texto: 'Editar productos', Icono: IconEdit },
];

/** Lo que se le hace a la mercancía: solo lo que la persona puede hacer. */
export const AccionesDeInventario = memo(({ abrirModal }: { abrirModal: AbrirModal }) => {
  const { puedeHacer } = useTareas();
  return (
    <div className="inv-acciones">
      {BOTONES.filter(({ accion }) => puedeHacer(accion)).map((boton) => (
        <Accion key={boton.accion} {...boton} abrirModal={abrirModal} />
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

function Accion({
  accion,
  texto,
  Icono,
  atajo = '',
  abrirModal,
}: BotonDeAccion & { abrirModal: AbrirModal }) {
  const tecla = useTeclaDeAtajo(atajo);
  return (
    <Boton
      tipo={accion === 'nuevo' ? 'principal' : 'sereno'}
      icono={Icono}
      tecla={tecla}
      data-guia={`inv-${accion}`}
      onClick={() => abrirModal(accion)}
    >
      {texto}
    </Boton>
  );
}
