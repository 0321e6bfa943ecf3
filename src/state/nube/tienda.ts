import { doc as documentoDirecto, updateDoc } from '@firebase/firestore/lite';
import type { ErrorDeNube } from '../errorDeNube.ts';
import { guardarLocal, leerLocal } from '../memoriaLocal.ts';
import { estadoFirebase } from './ajustes.ts';
import { obtenerDbDirecta } from './conexion.ts';
import { rutaTienda } from './esquema.ts';
import { obtenerOido } from './oidoDeLaPagina.ts';
import { tiendaGuardada } from './recordada.ts';

const clavePendiente = () => `tarvi.perfil.pendiente.${tiendaGuardada() ?? 'demo'}`;

export interface PerfilTienda {
  nombre?: string;
  encargado?: string;
  correo?: string;
}

export type ResultadoPerfil =
  | { ok: true; codigo: 'Subido' | 'NadaQueSubir' | 'NadaPendiente' }
  | { ok: false; codigo: string; motivo?: string };

/** Pone el perfil en el documento de la tienda. Si falla, queda pendiente para el siguiente arranque. */
export async function subirPerfilTienda({
  nombre,
  encargado,
  correo,
}: PerfilTienda): Promise<ResultadoPerfil> {
  const { motivo } = estadoFirebase();
  if (motivo) return { ok: false, codigo: 'SinConfigurar', motivo };
  const tiendaId = tiendaGuardada();
  if (!tiendaId) return { ok: false, codigo: 'SinTienda' };
  const campos = {
    ...(nombre && { nombre: nombre.slice(0, 80) }),
    ...(encargado && { encargado: encargado.slice(0, 80) }),
    ...(correo?.trim() && { correo_propietario: correo.trim().toLowerCase().slice(0, 120) }),
  };
  if (Object.keys(campos).length === 0) return { ok: true, codigo: 'NadaQueSubir' };
  const pendiente = clavePendiente();
  try {
    await updateDoc(documentoDirecto(obtenerDbDirecta(), rutaTienda(tiendaId)), campos);
    guardarLocal(pendiente, null);
    return { ok: true, codigo: 'Subido' };
  } catch (error) {
    guardarLocal(pendiente, '1');
    const { code, message } = error as ErrorDeNube;
    return { ok: false, codigo: code ?? 'ErrorDesconocido', motivo: message ?? '' };
  }
}

/** Vuelve a intentar el perfil que no se pudo subir. */
export async function reintentarPerfilPendiente(identidad: {
  negocio?: string;
  encargado?: string;
  correo?: string;
}): Promise<ResultadoPerfil> {
  if (leerLocal(clavePendiente()) !== '1') return { ok: true, codigo: 'NadaPendiente' };
  const { negocio, encargado, correo } = identidad;
  return subirPerfilTienda({ nombre: negocio, encargado, correo });
}

let documentoLeido: { tiendaId: string; datos: Record<string, unknown> } | null = null;

/** Lee el documento de la tienda y lo conserva; sin internet sirve la copia de la computadora. */
export async function leerPerfilTienda(tiendaId: string): Promise<void> {
  try {
    const { documentos } = await obtenerOido().leer({ ruta: rutaTienda(tiendaId) });
    for (const { seFue, valor } of documentos) if (!seFue) documentoLeido = { tiendaId, datos: valor };
  } catch {
    // Vale el que se leyó antes.
  }
}

/** El correo del dueño según el documento de la tienda; "" si no se ha leído o no lo tiene. */
export function correoPropietario(): string {
  const correo =
    documentoLeido?.tiendaId === tiendaGuardada() ? documentoLeido?.datos.correo_propietario : null;
  return typeof correo === 'string' ? correo : '';
}
