import { uid } from '../../base/ids.ts';
import type { AccesoEnSesion, LatidoSesion, Sesion } from '../../base/tipos/accesos.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { alCambiarIdentidad, estadoIdentidad } from '../nube/identidad.ts';
import { ahoraEnLaNube } from '../nube/reloj.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

const CLAVE_SESION = 'tarvi.sesion';
const CLAVE_LATIDO = 'tarvi.sesion.viva';
const LATIDO_MS = 60_000;

/** Dura lo que la ventana: al recargar sigue, al cerrar se acaba. */
const deLaVentana = () => sessionStorage;

const vivo = crearValorVivo<Sesion | null>(leerSesion);
let huerfana = vivo.ahora() ? null : recogerHuerfana();

function leerSesion(): Sesion | null {
  const guardada = leerRegistroLocal(CLAVE_SESION, deLaVentana) as Partial<Sesion> | null;
  if (!guardada?.acceso?.id) return null;
  return { ...guardada, desde: new Date(guardada.desde ?? ahoraEnLaNube()) } as Sesion;
}

/** El rastro de una ventana que se cerró con la sesión abierta; se recoge una sola vez. */
function recogerHuerfana(): LatidoSesion | null {
  const latido = leerRegistroLocal(CLAVE_LATIDO) as LatidoSesion | null;
  if (!latido?.sesionId) return null;
  guardarLocal(CLAVE_LATIDO, null);
  return latido;
}

const latidoDe = ({ sesionId, token, tiendaId }: Sesion): LatidoSesion => ({
  sesionId,
  token,
  tiendaId,
  visto: ahoraEnLaNube(),
});

const latir = (sesion: Sesion | null) =>
  guardarLocal(CLAVE_LATIDO, sesion && JSON.stringify(latidoDe(sesion)));

function cambiar(sesion: Sesion | null): void {
  guardarLocal(CLAVE_SESION, sesion && JSON.stringify(sesion), deLaVentana);
  latir(sesion);
  vivo.poner(sesion);
}

export const sesionActual = vivo.ahora;
export const alCambiarSesion = vivo.suscribir;
export const useSesion = (): Sesion | null => useValorVivo(vivo);

export function iniciarSesion({
  acceso,
  token,
  modo,
  recuperacion = false,
  tiendaId,
}: Pick<Sesion, 'acceso' | 'modo'> & Partial<Pick<Sesion, 'token' | 'recuperacion' | 'tiendaId'>>): void {
  cambiar({
    acceso,
    token: token ?? null,
    modo,
    recuperacion,
    tiendaId: tiendaId ?? null,
    desde: new Date(ahoraEnLaNube()),
    sesionId: uid('ses'),
    aviso: null,
  });
}

export function tocarSesion(
  cambios: Partial<Omit<Sesion, 'acceso'>> & { acceso?: Partial<AccesoEnSesion> },
): void {
  const sesion = vivo.ahora();
  if (sesion) cambiar({ ...sesion, ...cambios, acceso: { ...sesion.acceso, ...cambios.acceso } });
}

export const terminarSesion = (): void => cambiar(null);

export const sesionHuerfana = (): LatidoSesion | null => huerfana;

export function olvidarHuerfana(): void {
  huerfana = null;
}

setInterval(() => {
  const sesion = vivo.ahora();
  if (sesion) latir(sesion);
}, LATIDO_MS);

// Quien entró a una tienda no tiene por qué poder entrar a otra.
alCambiarIdentidad(() => {
  const { tiendaId, codigo } = estadoIdentidad();
  const sesion = vivo.ahora();
  const seSabe = tiendaId !== null || codigo === 'SinTienda';
  if (!sesion?.tiendaId || !seSabe || sesion.tiendaId === tiendaId) return;
  // En la tienda de ahora no está su registro: se cierra cuando la computadora vuelva a la suya.
  huerfana = latidoDe(sesion);
  terminarSesion();
});
