import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconPlus } from '../../componentes/iconos/iconos.ts';
import { useTareas } from '../tareas/useTareas.ts';

/** Lleva a dar de alta lo que se buscó y no está. A quien no puede no se le ofrece. */
export function RegistrarLoBuscado({ buscado }: { buscado: string }) {
  const { puedeHacer } = useTareas();
  if (!puedeHacer('nuevo')) return null;
  return (
    <Boton
      icono={IconPlus}
      onClick={() => pedirNavegacion({ modulo: 'inventario', accion: 'nuevo', buscado: buscado.trim() })}
    >
      Registrar producto
    </Boton>
  );
}
