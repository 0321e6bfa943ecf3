/*
 * Edits the permissions of one access as a draft and saves them in one go. The draft starts from
 * what permisosDeEmpleado works out for that access and the current config, and each change in the
 * editor replaces it whole. Comparing draft and saved list decides whether saving is enabled and
 * whether the window is told that something would be lost.
 */
import type { Acceso } from '../../../../base/tipos/accesos.ts';
import { permisosDeEmpleado } from '../../../../reglas/accesos/permisosDeAcceso.ts';
import type { IdPermiso } from '../../../../reglas/configuracion/permisos.datos.ts';
import { useGuardarPermisos } from '../../../../state/publicar/useGuardarPermisos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { EditorDePermisos, mismosPermisos } from './EditorDePermisos.tsx';

interface PropiedadesDeDialogo {
  acceso: Acceso;
  open: boolean;
  onClose: () => void;
}

export function DialogoPermisos({ acceso, open, onClose }: PropiedadesDeDialogo) {
  const { config, toast } = useStore((t) => ({ config: t.config, toast: t.toast }));
  const guardarPermisos = useGuardarPermisos();
  const guardados = permisosDeEmpleado(acceso, config);
  const [{ permisos }, poner] = useCaptura<{ permisos: IdPermiso[] }>(open, () => ({ permisos: guardados }));
  // Compared by content, so ticking a permission and unticking it again counts as no change and
  // disables saving once more.
  const cambio = !mismosPermisos(guardados, permisos);

  const guardar = () => {
    // A falsy result stops here: no toast, and the window stays open with the draft as it was,
    // ready for another try.
    if (!guardarPermisos(acceso.id, permisos)) return;
    toast(`Permisos de ${acceso.nombre} guardados.`);
    onClose();
  };
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={`Permisos de ${acceso.nombre}`}
      sub="Marca lo que puede hacer. Los cambios valen desde su siguiente acción, también si ahora mismo está dentro."
      verbo="Guardar permisos"
      icono={IconCheck}
      alGuardar={guardar}
      disabled={!cambio}
      sePierde={open && cambio && 'Los permisos que cambiaste se pierden.'}
      efectos={cambio ? ['Tienes cambios sin guardar.'] : undefined}
    >
      <EditorDePermisos
        valor={permisos}
        onChange={(nuevos) => poner({ permisos: nuevos })}
        nombre={acceso.nombre}
      />
    </VentanaDeCaptura>
  );
}
