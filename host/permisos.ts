import type { Con } from './escritorio.ts';

/** Ninguno: lo que la página necesita de la computadora lo pide por el puente. */
const PERMISOS_CONCEDIDOS: ReadonlySet<string> = new Set();

/** Contesta enseguida cada permiso que pida la página; sin respuesta se quedaría esperando. */
export function configurarPermisos(
  { session }: Con<'session'>,
  esNuestra: (direccion: string) => boolean,
): void {
  const concede = (permiso: string, direccion: string) =>
    PERMISOS_CONCEDIDOS.has(permiso) && esNuestra(direccion);

  session.defaultSession.setPermissionRequestHandler((contenido, permiso, contestar, detalles) => {
    const direccion = detalles?.requestingUrl || contenido?.getURL() || '';
    const si = concede(permiso, direccion);
    if (!si) console.warn('[permisos] denegado:', permiso, direccion);
    contestar(si);
  });
  session.defaultSession.setPermissionCheckHandler((_contenido, permiso, origen) => concede(permiso, origen));
}
