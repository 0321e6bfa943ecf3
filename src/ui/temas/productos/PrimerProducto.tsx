import { Boton } from '../../piezas/controles/Boton.tsx';
import { Vacio } from '../../piezas/datos/Vacio.tsx';
import { IconFile, IconPlus } from '../../piezas/iconos/iconos.ts';

interface Propiedades {
  alRegistrar: () => void;
  /** Sin permiso no se ofrece. */
  alImportar: (() => void) | undefined;
  /** En esa pantalla no hay nada más importante que hacer. */
  principal?: boolean;
}

/** Con lo que empieza una tienda: sin productos no hay nada que cobrar. */
export const PrimerProducto = ({ alRegistrar, alImportar, principal = false }: Propiedades) => (
  <Vacio
    title="Tu inventario está vacío"
    accion={
      <div className="opts">
        <Boton tipo={principal ? 'principal' : 'sereno'} icono={IconPlus} onClick={alRegistrar}>
          Registrar producto
        </Boton>
        {alImportar && (
          <Boton icono={IconFile} onClick={alImportar}>
            Traer mi lista de Excel
          </Boton>
        )}
      </div>
    }
  >
    Empieza registrando tu primer producto. Puedes escanearlo o escribir su nombre.
  </Vacio>
);
