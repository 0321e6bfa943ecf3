import { normalizarCorreo, normalizarTelefono, recortarTexto } from '../../base/contacto.ts';
import { leerNumero, redondearPesos } from '../../base/dinero.ts';
import { diaValidoONulo } from '../../base/fechas.ts';
import { fechaConAnio } from '../../base/formatos.ts';
import { idDeTexto } from '../../base/ids.ts';
import { type Revision, rechazo } from '../../base/revision.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';

/** Los datos de un cliente de la libreta: cómo se le llama y qué se guarda de él. */

const LARGO_REFERENCIA = 40;

export type ConNombre = Pick<Cliente, 'nombre'> & Partial<Pick<Cliente, 'referencia'>>;

export function nombreCliente({ nombre, referencia }: ConNombre): string {
  const cual = recortarTexto(referencia);
  return cual ? `${nombre} (${cual})` : nombre;
}

/** Con la misma clave es la misma persona. Se busca en cada tecla contra toda la libreta. */
const claveDe = unaVezPorCada(({ nombre, referencia }: ConNombre): string =>
  JSON.stringify([nombre, referencia].map((texto) => normalizarTexto(texto))),
);

/** Otro cliente que se llama igual y tiene la misma referencia. */
export function clienteRepetido<C extends ConNombre & { id: string }>(
  clientes: readonly C[],
  nombre: string,
  referencia = '',
  menos: string | null = null,
): C | null {
  const clave = claveDe({ nombre, referencia });
  return clientes.find((c) => c.id !== menos && claveDe(c) === clave) ?? null;
}

const leerReferencia = (valor: unknown): string => recortarTexto(valor).slice(0, LARGO_REFERENCIA).trim();

function leerLimite(valor: unknown): Pesos | null {
  const limite = leerNumero(valor);
  return limite !== null && limite >= 0 ? redondearPesos(limite) : null;
}

const yaEsta = (otro: ConNombre) =>
  rechazo(`Ya tienes a ${nombreCliente(otro)} en la libreta. Escribe una referencia para distinguirlos.`);

export type DatosCliente = Partial<
  Record<'nombre' | 'referencia' | 'telefono' | 'correo' | 'limite' | 'pagaEl' | 'desde', unknown>
>;

interface Libreta {
  clientes: readonly Cliente[];
  limiteDefault: Pesos;
  /** La última copia a la que se volvió: a quien se fue con ella todavía le puede llegar algo de antes. */
  restauracion?: string | undefined;
}

/**
 * Dos cajas sin internet que dan de alta a la misma persona le ponen el mismo id, y sus cuentas se juntan. `otroId` es
 * para cuando ya lo tiene alguien a quien le cambiaron el nombre.
 */
export function armarCliente(
  otroId: string,
  datos: DatosCliente,
  { clientes, limiteDefault, restauracion = '' }: Libreta,
): Revision<Cliente> {
  const nombre = recortarTexto(datos.nombre);
  const referencia = leerReferencia(datos.referencia);
  if (!nombre) return rechazo('El cliente necesita un nombre.');
  const otro = clienteRepetido(clientes, nombre, referencia);
  if (otro) return yaEsta(otro);
  const suId = idDeTexto('c', claveDe({ nombre, referencia }) + restauracion);
  const cliente: Cliente = {
    id: clientes.some(({ id }) => id === suId) ? otroId : suId,
    nombre,
    referencia,
    telefono: normalizarTelefono(datos.telefono),
    correo: normalizarCorreo(datos.correo),
    deuda: 0,
    limite: leerLimite(datos.limite) ?? limiteDefault,
    pagaEl: diaValidoONulo(datos.pagaEl),
    desde: recortarTexto(datos.desde) || 'hoy',
    movimientos: [],
  };
  return { ok: true, plan: cliente };
}

/** Desde cuándo está en la libreta. El "hoy" con que se guardó deja de ser cierto: lo dice su primer movimiento. */
export function enLaLibretaDesde({ desde, movimientos }: Pick<Cliente, 'desde' | 'movimientos'>): string {
  if (desde !== 'hoy') return desde;
  const primero = movimientos.at(-1);
  return primero ? `el ${fechaConAnio(primero.fecha)}` : '';
}

export interface CambiosDeCliente {
  cambios: Partial<Cliente>;
  /** Lo que no se guardó por falta de permiso. */
  aviso: string | null;
}

interface QuienEdita {
  clientes: readonly Cliente[];
  /** Tiene el permiso "limiteFiado". */
  puedeLimite: boolean;
}

/** Lo que sí cambia del cliente. Lo que no se entiende se ignora; un nombre vacío no borra el que tiene. */
export function cambiosDeCliente(
  cliente: Cliente,
  datos: DatosCliente,
  { clientes, puedeLimite }: QuienEdita,
): Revision<CambiosDeCliente> {
  const cambios: Partial<Cliente> = {};
  const nombre = recortarTexto(datos.nombre);
  if (nombre) cambios.nombre = nombre;
  if (datos.referencia !== undefined) cambios.referencia = leerReferencia(datos.referencia);
  if (datos.telefono !== undefined) cambios.telefono = normalizarTelefono(datos.telefono);
  if (datos.correo !== undefined) cambios.correo = normalizarCorreo(datos.correo);
  if (datos.pagaEl !== undefined) {
    const dia = diaValidoONulo(datos.pagaEl);
    if (dia || !datos.pagaEl) cambios.pagaEl = dia;
  }
  const limite = leerLimite(datos.limite);
  let aviso: string | null = null;
  if (limite !== null) {
    if (puedeLimite || limite === cliente.limite) cambios.limite = limite;
    else aviso = 'El límite de fiado no cambió: no tienes ese permiso.';
  }
  if (Object.keys(cambios).length === 0) return rechazo(aviso);

  if (cambios.nombre !== undefined || cambios.referencia !== undefined) {
    const { nombre: comoSeLlama, referencia } = { ...cliente, ...cambios };
    const otro = clienteRepetido(clientes, comoSeLlama, referencia, cliente.id);
    if (otro) return yaEsta(otro);
  }
  return { ok: true, plan: { cambios, aviso } };
}
