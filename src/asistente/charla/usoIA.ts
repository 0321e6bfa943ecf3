/*
 * Records what each use of the model cost, as a capped list of single uses and as monthly sums in
 * local storage, and adds shared uses to a daily document in the cloud. One entry point turns the
 * raw cost into a record of plain numbers, then updates the list, the month and, if sharing is on,
 * the cloud. The local keys end in the store's id, so stores that take turns on one computer don't
 * mix. The upload runs unawaited, and a refusal for lack of permission is noted locally.
 */
import { claveDia } from '../../base/fechas.ts';
import { comoRegistro, esRegistro } from '../../base/registro.ts';
import type { ErrorDeNube } from '../../state/errorDeNube.ts';
import { guardarLocal, leerListaLocal, leerRegistroLocal } from '../../state/memoriaLocal.ts';
import { rutaDoc, SUB } from '../../state/nube/esquema.ts';
import { tiendaGuardada } from '../../state/nube/recordada.ts';
import { quienSube, sumarEnDocumento } from '../../state/nube/subida.ts';

/** Cuánto se usa el asistente y cuánto cuesta: en esta computadora y, si la tienda lo comparte, en la nube. */

const MAX_USO_IA = 300;
const MESES_USO_IA = 12;

/**
 * These are summed by month and by day. Of the next list, only `segundosAudio` joins the daily
 * sums; the rest stay in the single records.
 */
const CONTADORES_USO = [
  'tokensEntrada',
  'tokensSalida',
  'segundosFacturados',
  'caracteresVoz',
  'costoTokensUsd',
  'tokensConCostoEntrada',
  'tokensConCostoSalida',
] as const;

const OTROS_COSTOS = [
  'segundosAudio',
  'transcribeUsd',
  'bedrockUsd',
  'pollyUsd',
  'totalUsd',
  'totalMxn',
] as const;

type Contador = (typeof CONTADORES_USO)[number];
type Costo = Contador | (typeof OTROS_COSTOS)[number];

export interface RegistroUsoIA extends Record<Costo, number> {
  id: string;
  cuando: string;
  tipo: 'texto' | 'voz';
  tipoCambio: number | null;
}

/**
 * NaN and the infinities become 0 too, since one of them would spoil every later sum. Negatives
 * pass through here.
 */
const cifra = (valor: unknown): number => (typeof valor === 'number' && Number.isFinite(valor) ? valor : 0);
/**
 * Stored sums go through this as well, so a damaged or missing total restarts from 0.
 */
const cuenta = (valor: unknown): number => Math.max(0, cifra(valor));

/**
 * The store is looked up on each call, so the key follows a change of store without a reload.
 */
const llave = (que: string): string => `${que}.${tiendaGuardada() ?? 'demo'}`;
const guardar = (que: string, valor: unknown): void => guardarLocal(llave(que), JSON.stringify(valor));

const USO = 'tarvi.auditoria.v1';
const MESES = 'tarvi.auditoria.meses.v1';
const RECHAZOS = 'tarvi_telemetria_errores';

/** `costo` llega en cada respuesta del modelo; sin un total en pesos no cuenta. */
export function anotarUsoIA(tipo: RegistroUsoIA['tipo'], costo: unknown, compartir: boolean): void {
  if (!esRegistro(costo) || typeof costo.totalMxn !== 'number') return;
  const registro = {
    id: `${Date.now()}-${Math.random().toString(36).slice(2, 7).padEnd(5, '0')}`,
    cuando: new Date().toISOString(),
    tipo,
    ...Object.fromEntries([...CONTADORES_USO, ...OTROS_COSTOS].map((campo) => [campo, cifra(costo[campo])])),
    tipoCambio: typeof costo.tipoCambio === 'number' ? costo.tipoCambio : null,
  } as RegistroUsoIA;
  // The newest goes first, so the cut drops the oldest.
  guardar(USO, [registro, ...leerListaLocal(llave(USO))].slice(0, MAX_USO_IA));
  sumarUsoDelMes(registro);
  if (compartir) void sumarUsoEnLaNube(registro, tiendaGuardada());
}

function sumarUsoDelMes(registro: RegistroUsoIA): void {
  const mes = claveDia(new Date(registro.cuando)).slice(0, 7);
  const meses = leerRegistroLocal(llave(MESES)) ?? {};
  const antes = comoRegistro(meses[mes]);
  const sumas = Object.fromEntries(
    CONTADORES_USO.map((campo) => [campo, cuenta(antes[campo]) + cuenta(registro[campo])]),
  );
  const delTipo = (tipo: RegistroUsoIA['tipo']) => Number(registro.tipo === tipo);
  const suyo = {
    ...sumas,
    chat: cuenta(antes.chat) + delTipo('texto'),
    voz: cuenta(antes.voz) + delTipo('voz'),
  };
  // Keys such as `2020-01` sort as text in date order, so descending order before the cut keeps
  // the latest twelve. The spread replaces the month's earlier sums with the new ones.
  const ultimos = Object.entries({ ...meses, [mes]: suyo })
    .sort(([a], [b]) => (a < b ? 1 : -1))
    .slice(0, MESES_USO_IA);
  guardar(MESES, Object.fromEntries(ultimos));
}

/** Nadie la espera, y lo que falle no interrumpe la conversación. */
async function sumarUsoEnLaNube(registro: RegistroUsoIA, tiendaId: string | null): Promise<void> {
  if (!tiendaId) return;
  try {
    const quien = await quienSube();
    // Mientras tanto la computadora pudo pasar a otra tienda.
    if (quien?.tiendaId !== tiendaId || tiendaGuardada() !== tiendaId) return;
    // The day comes from when the use happened, not from when the upload gets through, so a wait
    // past midnight doesn't move it.
    const dia = claveDia(new Date(registro.cuando));
    const sumas = Object.fromEntries(
      [...CONTADORES_USO, 'segundosAudio' as const].map((campo) => [campo, registro[campo]]),
    );
    // Sends the amounts of this one use, to be added to what the day already has.
    await sumarEnDocumento(
      rutaDoc(tiendaId, SUB.telemetria, dia),
      { fecha: dia, mes: dia.slice(0, 7) },
      { ...sumas, peticiones: 1, peticionesVoz: Number(registro.tipo === 'voz') },
      'actualizado',
    );
  } catch (error) {
    // Anything can be thrown, and destructuring null or undefined would throw again from inside
    // the catch.
    const { code, message = '' } = (error ?? {}) as ErrorDeNube;
    // The note is saved under the current store's key, so after a change of store it would land on
    // the wrong one.
    if (code === 'permission-denied' && tiendaGuardada() === tiendaId) anotarRechazo(code, message);
  }
}

function anotarRechazo(codigo: string, mensaje: string): void {
  const antes = leerRegistroLocal(llave(RECHAZOS));
  const ultimo = new Date().toISOString();
  // The first refusal keeps its time while the last one and the total move on; with nothing
  // stored, both times are equal and the total is 1.
  guardar(RECHAZOS, {
    codigo,
    mensaje: mensaje.slice(0, 300),
    primero: antes?.primero ?? ultimo,
    ultimo,
    total: cuenta(antes?.total) + 1,
  });
}
