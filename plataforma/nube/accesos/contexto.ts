import type { Acceso, AccesoEnSesion } from '../../../src/base/tipos/accesos.ts';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import type { Escritura } from '../almacen.ts';
import type { Buzon } from '../buzon.ts';
import { negar } from './negativas.ts';
import type { Registros, SesionGuardada } from './registros.ts';
import { esLaContrasena, huella, inventarPase } from './secretos.ts';

export type Datos = Readonly<Record<string, unknown>>;

/** Lo que una operación sabe de quien la pide. */
export interface Contexto {
  registros: Registros;
  buzon: Buzon;
  ahora: number;
  uid: string;
  tiendaId: string;
  datos: Datos;
}

/** Además, la persona que tiene la sesión abierta. */
export interface ContextoDePersona extends Contexto {
  yo: Acceso;
  sesion: SesionGuardada;
}

export type Operacion = (contexto: Contexto) => object | Promise<object>;
type OperacionDePersona = (contexto: ContextoDePersona) => object | Promise<object>;

export const texto = (valor: unknown): string => (typeof valor === 'string' ? valor : '');
export const estaActivo = ({ activo }: Acceso): boolean => activo !== false;
export const estaProtegida = (registros: Registros): boolean =>
  registros.accesos().some((acceso) => estaActivo(acceso) && acceso.tieneContrasena);

/** El papel de la persona se lee de su registro en cada llamada: el pase no lo sabe. */
export function identificar(contexto: Contexto): ContextoDePersona {
  const { registros, datos, ahora, uid, tiendaId } = contexto;
  const sesion = registros.sesion(datos.sesion);
  const vale = sesion && sesion.hasta > ahora && sesion.uid === uid && sesion.tiendaId === tiendaId;
  const yo = vale ? registros.acceso(sesion.accesoId) : null;
  if (!sesion || !yo || !estaActivo(yo)) throw negar('SesionVencida');
  return { ...contexto, yo, sesion };
}

export const conSesion =
  (operacion: OperacionDePersona): Operacion =>
  (contexto) =>
    operacion(identificar(contexto));

export const delDueno = (operacion: OperacionDePersona): Operacion =>
  conSesion((contexto) => {
    if (contexto.yo.rol !== 'dueno') throw negar('SoloDueno');
    return operacion(contexto);
  });

/** Sin contraseñas la tienda es de quien esté en ella; con ellas, solo manda el dueño, y se sabe su nombre. */
export const conDueno =
  (operacion: (contexto: Contexto, dueno: string | null) => object): Operacion =>
  (contexto) =>
    estaProtegida(contexto.registros)
      ? delDueno((suyo) => operacion(suyo, suyo.yo.nombre))(contexto)
      : operacion(contexto, null);

export function elegido({ registros, datos }: Contexto): Acceso {
  const acceso = registros.acceso(texto(datos.accesoId));
  if (!acceso) throw negar('NoExiste');
  return acceso;
}

/** Lo que la página recibe de una persona. */
export const presentar = (acceso: Acceso): AccesoEnSesion => ({
  id: acceso.id,
  nombre: acceso.nombre,
  rol: acceso.rol,
  correo: acceso.correo,
  telefono: acceso.telefono,
  debeCambiar: false,
  cambiosContrasena: acceso.cambiosContrasena ?? 0,
});

export function abrirSesion(
  { registros, uid, tiendaId, ahora }: Contexto,
  accesoId: string,
  origen: SesionGuardada['origen'],
): { pase: string; escrituras: Escritura[] } {
  const pase = inventarPase();
  const hasta = ahora + LIMITES_ACCESO.sesionMs;
  const sesion = { id: huella(pase), accesoId, tiendaId, uid, hasta, origen };
  const escrituras = [
    ...registros.quitarSesiones(null, ahora),
    registros.ponerSesion(sesion),
    registros.ponerDeCasa(uid, ahora),
  ];
  return { pase, escrituras };
}

/** Nadie más de la tienda puede tener esa contraseña: al entrar, ella sola dice quién es. */
export async function exigirContrasenaLibre(
  registros: Registros,
  contrasena: string,
  menos?: string,
): Promise<void> {
  const ajenas = registros
    .accesos()
    .filter(({ id }) => id !== menos)
    .flatMap(({ id }) => {
      const { propia, temporal } = registros.contrasenas(id);
      return [propia, temporal];
    });
  const iguales = await Promise.all(ajenas.map((guardada) => esLaContrasena(contrasena, guardada)));
  if (iguales.includes(true)) throw negar('ContrasenaOcupada');
}

export function exigirCorreoLibre(registros: Registros, correo: string, menos?: string): void {
  const ocupado = registros.accesos().some((acceso) => acceso.id !== menos && acceso.correo === correo);
  if (correo && ocupado) throw negar('CorreoOcupado');
}
