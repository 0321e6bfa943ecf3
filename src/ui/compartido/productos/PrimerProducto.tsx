import { destinoDe, type TareaPedible } from '../../../reglas/configuracion/solicitudes.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { IconFile, IconPlus } from '../../componentes/iconos/iconos.ts';
import { useTareas } from '../tareas/useTareas.ts';
import { useLectorDeProductos } from './useLectorDeProductos.ts';

interface Propiedades {
  /** En esa pantalla no hay nada más importante que hacer. */
  principal?: boolean;
}

const abrir = (tarea: TareaPedible) => () => pedirNavegacion(destinoDe(tarea));

/** Con lo que empieza una tienda: sin productos no hay nada que cobrar, que surtir ni que contar. */
export function PrimerProducto({ principal = false }: Propiedades) {
  const { puedeHacer } = useTareas();
  useLectorDeProductos();
  return (
    <Vacio
      title="Tu inventario está vacío"
      accion={
        <div className="opts">
          <Boton tipo={principal ? 'principal' : 'sereno'} icono={IconPlus} onClick={abrir('nuevo')}>
            Registrar producto
          </Boton>
          {puedeHacer('importar') && (
            <Boton icono={IconFile} onClick={abrir('importar')}>
              Traer mi lista de Excel
            </Boton>
          )}
        </div>
      }
    >
      Empieza registrando tu primer producto. Puedes escanearlo o escribir su nombre.
    </Vacio>
  );
}
