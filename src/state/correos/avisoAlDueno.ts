import type { CorreoPorEnviar } from '../../base/contacto.ts';
import { reportarIncidencia } from '../incidencias/subirIncidencias.ts';
import { encolarCorreo } from './colaDeCorreos.ts';

/**
 * Un correo que nadie está esperando ver salir. Que falle no es asunto de quien abre o cierra la caja: lo sabe
 * soporte. Una computadora sin nube nunca los manda, y eso no es una falla.
 */
export async function mandarAvisoAlDueno(carta: CorreoPorEnviar): Promise<void> {
  const respuesta = await encolarCorreo(carta);
  if (respuesta.ok || respuesta.codigo === 'SinFirebase') return;
  reportarIncidencia({
    mensaje: `El aviso al dueño no se pudo dejar en la cola: ${respuesta.codigo} · ${respuesta.motivo}`,
    donde: 'Avisos por correo al dueño',
  });
}
