import { useSyncExternalStore } from 'react';
import type { Dispositivo } from '../../base/tipos/accesos.ts';
import { milisegundosDe, nombreLimpio } from '../../reglas/accesos/computadoras.ts';
import { HORA_DE_LA_NUBE } from '../documento/operaciones.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerRegistroLocal } from '../memoriaLocal.ts';
import { estadoFirebase } from '../nube/ajustes.ts';
import { rutaDoc, rutaSub, SUB } from '../nube/esquema.ts';
import { identificarEquipo } from '../nube/identidad.ts';
import { obtenerOido } from '../nube/oidoDeLaPagina.ts';
import { tiendaGuardada } from '../nube/recordada.ts';
import { conexionDeLaPagina, salidaDe } from '../nube/salidaDeLaPagina.ts';
import type { DocumentoEscuchado } from '../oyente/mensajes.ts';
import { sinContestar } from '../repositorio/enCamino.ts';
import { crearValorVivo } from '../valorVivo.ts';

export * from '../../reglas/accesos/computadoras.ts';

type TiendaId = string | null | undefined;

/** Esta computadora, como la conoce una tienda. */
export interface DispositivoLocal {
  id: string;
  nombre: string;
}

const claveDe = (tiendaId: string) => `tarvi.dispositivo.${tiendaId}`;

/** La tienda, si además hay nube con la que hablar. */
const conNube = (tiendaId: TiendaId): string | null => (tiendaId && estadoFirebase().listo ? tiendaId : null);

export function dispositivoLocal(tiendaId: TiendaId): DispositivoLocal | null {
  const guardado = tiendaId ? leerRegistroLocal(claveDe(tiendaId)) : null;
  const { id, nombre } = guardado ?? {};
  return typeof id === 'string' && id && typeof nombre === 'string' && nombre.trim() ? { id, nombre } : null;
}

const ultimoGuardado = crearValorVivo<DispositivoLocal | null>(() => null);

function guardarDispositivo(tiendaId: string, dispositivo: DispositivoLocal): void {
  guardarFirme(claveDe(tiendaId), JSON.stringify(dispositivo));
  ultimoGuardado.poner(dispositivo);
}

const leFaltaNombre = (): boolean => {
  const tiendaId = tiendaGuardada();
  return tiendaId !== null && dispositivoLocal(tiendaId) === null;
};

/** Su tienda todavía no sabe cómo se llama esta computadora. */
export const useLeFaltaNombre = (): boolean => useSyncExternalStore(ultimoGuardado.suscribir, leFaltaNombre);

const nuevoId = () =>
  crypto.randomUUID?.().replaceAll('-', '') ??
  `d${Date.now().toString(36)}${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`;

export const horaDelServidor = (): typeof HORA_DE_LA_NUBE => HORA_DE_LA_NUBE;

/** Lo que escribe la página. Desactivar una computadora o mandarle un mensaje se le pide al servicio de accesos. */
type CampoLibre = 'nombre' | 'visto' | 'creado' | 'avisoVisto' | 'avisoVistoPor';
export type CambiosDeDispositivo = { [campo in CampoLibre]?: Dispositivo[campo] };

const fundir = (tiendaId: string, id: string, cambios: CambiosDeDispositivo): void =>
  salidaDe(tiendaId).poner(SUB.dispositivos, id, cambios);

/** Da nombre a esta computadora en la tienda, o se lo cambia. */
export function registrarDispositivo(
  tiendaId: TiendaId,
  nombre: string,
  nuevo = false,
): DispositivoLocal | null {
  const tienda = conNube(tiendaId);
  if (!tienda) return null;
  const anterior = dispositivoLocal(tienda);
  const registro = { id: anterior?.id ?? nuevoId(), nombre: nombreLimpio(nombre) };
  guardarDispositivo(tienda, registro);
  fundir(tienda, registro.id, {
    nombre: registro.nombre,
    visto: horaDelServidor(),
    ...((nuevo || !anterior) && { creado: horaDelServidor() }),
  });
  void decirCualEs(tienda, registro.id);
  return registro;
}

/** La nube conoce identidades, no computadoras: así sabe cuál es la de una desactivada, que no puede escribir. */
async function decirCualEs(tienda: string, computadora: string): Promise<void> {
  const equipo = await identificarEquipo();
  if (equipo.ok && tiendaGuardada() === tienda) {
    salidaDe(tienda).poner(SUB.equipos, equipo.uid, { computadora });
  }
}

/**
 * La que la nube dice que es esta computadora, cuando aquí se olvidó: con otro nombre, una desactivada no se enteraría
 * de que lo está. null si es nueva; nada si no se pudo saber.
 */
export async function recordarDispositivo(
  tiendaId: TiendaId,
  computadoras: readonly Dispositivo[],
): Promise<DispositivoLocal | null | undefined> {
  const tienda = conNube(tiendaId);
  if (!tienda) return undefined;
  const equipo = await identificarEquipo();
  if (!equipo.ok) return undefined;
  try {
    const pregunta = { ruta: rutaDoc(tienda, SUB.equipos, equipo.uid) };
    const { documentos, deLaNube } = await obtenerOido().leer(pregunta);
    const apunte = documentos.find(({ seFue }) => !seFue);
    if (!apunte && !deLaNube) return undefined;
    const mia = computadoras.find(({ id }) => id === apunte?.valor.computadora);
    if (!mia) return null;
    const registro = { id: mia.id, nombre: nombreLimpio(mia.nombre) };
    guardarDispositivo(tienda, registro);
    return registro;
  } catch {
    return undefined;
  }
}

/** Las ventas hechas aquí que la nube todavía no tiene. */
export function ventasPorMandar(tiendaId: TiendaId): number {
  const tienda = conNube(tiendaId);
  const lotes = tienda ? salidaDe(tienda).enCamino() : [];
  return lotes
    .filter(sinContestar)
    .flatMap(({ escrituras }) => escrituras)
    .filter(({ campo, operacion }) => campo === SUB.ventas && operacion.tipo === 'crear').length;
}

/** Anota que esta computadora abrió la tienda. */
export function latirDispositivo(tiendaId: TiendaId): void {
  const registro = dispositivoLocal(tiendaId);
  if (!registro || !cambiarDispositivo(tiendaId, registro.id, { visto: horaDelServidor() })) return;
  void decirCualEs(tiendaId as string, registro.id);
}

export function cambiarDispositivo(tiendaId: TiendaId, id: string, cambios: CambiosDeDispositivo): boolean {
  const tienda = conNube(tiendaId);
  if (!tienda || !id) return false;
  fundir(tienda, id, cambios);
  return true;
}

const leer = ({ id, valor }: DocumentoEscuchado): Dispositivo => ({ ...valor, id });

const porAntiguedad = (dispositivos: Iterable<Dispositivo>): Dispositivo[] =>
  [...dispositivos].sort((a, b) => (milisegundosDe(a.creado) ?? 0) - (milisegundosDe(b.creado) ?? 0));

/** Las de la tienda, como se vieron la última vez: sin internet también se sabe cuáles son. */
export const computadorasVistas = crearValorVivo<readonly Dispositivo[]>(() => []);

function seguirLista(
  tienda: string,
  escucha: (dispositivos: Dispositivo[]) => void,
  alFallar: (insistir: () => void) => void,
): () => void {
  const vistos = new Map<string, Dispositivo>();
  return obtenerOido().escuchar(
    { ruta: rutaSub(tienda, SUB.dispositivos) },
    ({ documentos, esLaUltima }, deNuevo) => {
      if (deNuevo) vistos.clear();
      for (const documento of documentos) {
        if (documento.seFue) vistos.delete(documento.id);
        else vistos.set(documento.id, leer(documento));
      }
      if (esLaUltima) escucha(porAntiguedad(vistos.values()));
    },
    (_falla, insistir) => alFallar(insistir),
  );
}

/** Sigue a esta computadora entre las de la tienda; si otra le cambió el nombre, aquí también cambia. */
export function escucharMiDispositivo(
  tiendaId: TiendaId,
  escucha: (dispositivo: Dispositivo | null) => void,
): () => void {
  const tienda = conNube(tiendaId);
  const registro = dispositivoLocal(tienda);
  if (!tienda || !registro) return () => {};
  let desactivada = false;
  const dejar = seguirLista(
    tienda,
    (dispositivos) => {
      computadorasVistas.poner(dispositivos);
      const dispositivo = dispositivos.find(({ id }) => id === registro.id) ?? null;
      const nombre = nombreLimpio(dispositivo?.nombre, '');
      if (nombre && nombre !== dispositivoLocal(tienda)?.nombre) {
        guardarDispositivo(tienda, { id: registro.id, nombre });
      }
      // Lo que esperaba el permiso sale ya, sin aguardar al siguiente intento.
      if (desactivada && !dispositivo?.desactivada) conexionDeLaPagina.avisarQueVolvio?.();
      desactivada = dispositivo?.desactivada === true;
      escucha(dispositivo);
    },
    (insistir) => insistir(),
  );
  return () => {
    dejar();
    computadorasVistas.poner([]); // la que sigue puede ser otra tienda
  };
}

/** Sigue las computadoras de la tienda, de la más antigua a la más nueva; null si no se puede. */
export function escucharDispositivos(
  tiendaId: TiendaId,
  escucha: (dispositivos: Dispositivo[] | null) => void,
): () => void {
  const tienda = conNube(tiendaId);
  if (tienda) return seguirLista(tienda, escucha, () => escucha(null));
  escucha(tiendaId ? null : []);
  return () => {};
}

export async function listarDispositivos(tiendaId: TiendaId): Promise<Dispositivo[] | null> {
  const tienda = conNube(tiendaId);
  if (!tienda) return null;
  try {
    const { documentos, deLaNube } = await obtenerOido().leer({ ruta: rutaSub(tienda, SUB.dispositivos) });
    // Sin internet y sin copia llega una lista vacía: no quiere decir que no haya ninguna.
    return documentos.length === 0 && !deLaNube ? null : porAntiguedad(documentos.map(leer));
  } catch {
    return null;
  }
}
