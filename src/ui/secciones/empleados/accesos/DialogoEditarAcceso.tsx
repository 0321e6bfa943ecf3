import type { Acceso } from '../../../../base/tipos/accesos.ts';
import { validarAcceso } from '../../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../../state/sesion/sesion.ts';
import { IconCheck } from '../../../piezas/iconos/iconos.ts';
import { useCaptura } from '../../../piezas/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../piezas/ventanas/VentanaDeCaptura.tsx';
import { borradorDePersona, CamposDeAcceso } from './CamposDeAcceso.tsx';

interface PropiedadesDeEditar {
  acceso: Acceso;
  open: boolean;
  onClose: () => void;
}

export function DialogoEditarAcceso({ acceso, open, onClose }: PropiedadesDeEditar) {
  const toast = useStore((t) => t.toast);
  const guardada = borradorDePersona(acceso);
  // Que la persona entre en otra computadora también llega aquí: solo se vuelve a llenar si cambiaron sus datos.
  const [persona, poner] = useCaptura(open && Object.values(guardada).join('\n'), () => ({
    ...guardada,
    error: '',
  }));

  const guardar = async () => {
    const revisado = validarAcceso(persona);
    if (!revisado.ok) return poner({ error: revisado.motivo });
    const sesion = sesionActual()?.token;
    if (!sesion) return poner({ error: 'Hace falta internet para guardar.' });
    const respuesta = await llamarAcceso('editar', { sesion, accesoId: acceso.id, ...revisado.datos });
    if (!respuesta.ok) return poner({ error: respuesta.motivo });
    toast('Datos guardados');
    onClose();
  };
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      className="modal-medio"
      title={`Datos de ${acceso.nombre}`}
      verbo="Guardar"
      icono={IconCheck}
      alGuardar={guardar}
      enter="guarda"
      error={persona.error}
    >
      <CamposDeAcceso persona={persona} poner={poner} />
    </VentanaDeCaptura>
  );
}
