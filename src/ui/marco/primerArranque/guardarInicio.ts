/*
 * Carries out the two actions of the first run: entering with a key and saving the shop's details.
 * Both report failure by throwing, so the screens can show the message.
 */
import { subirLoEscrito } from '../../../state/nube/escrituraPendiente.ts';
import { entrarConLlave } from '../../../state/nube/llave.ts';
import { subirPerfilTienda } from '../../../state/nube/tienda.ts';
import { valorDeLaTienda } from '../../../state/publicar/EntornoDatos.tsx';
import type { DatosDeInicio } from './PasoConfiguracionRapida.tsx';

export async function usarLlave(llave: string): Promise<{ nombre?: string }> {
  // The function is passed, not called: entrarConLlave decides when the exit is written.
  const respuesta = await entrarConLlave(llave, anotarLaSalida);
  if (!respuesta.ok) throw new Error(respuesta.motivo || 'No pudimos entrar con esa llave.');
  return respuesta;
}

async function anotarLaSalida(): Promise<void> {
  const anterior = valorDeLaTienda();
  if (!anterior?.sesion) return;
  // Close first, then upload, so the exit is among the writes being sent.
  anterior.cerrarSesion();
  await subirLoEscrito();
}

type GuardarIdentidad = (seccion: 'identidad', datos: DatosDeInicio) => boolean | null;

/** Guarda los tres datos en la tienda y los manda al servidor; si eso falla, salen en otro arranque. */
export async function guardarInicio(guardar: GuardarIdentidad, datos: DatosDeInicio): Promise<void> {
  // False and null both count as not saved. The empty message lets PrimerArranque fall back to its
  // own text.
  if (!guardar('identidad', datos)) throw new Error();
  const { negocio, encargado, correo } = datos;
  const perfil = await subirPerfilTienda({ nombre: negocio, encargado, correo });
  // Never throws: the details are already saved here. These two codes aren't even logged.
  if (!perfil.ok && perfil.codigo !== 'SinConfigurar' && perfil.codigo !== 'SinTienda') {
    console.info('[perfil] quedó pendiente de subir:', perfil.codigo);
  }
}
