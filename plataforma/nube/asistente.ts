/*
 * Answers chat questions and period readings from prepared tables, with no model behind them. Both
 * exported functions first go through `preparada`, which demands a store and then looks in the
 * written text for a failure, a delay and a reply, in that order. The chat wraps what it gets with
 * `ok` and a cost; the reading builds its own text when nothing matched.
 */
import { setTimeout as esperar } from 'node:timers/promises';
import type { DatosLectura } from '../../src/reglas/papel/lectura/datosParaLectura.ts';
import {
  COSTO,
  DE_AFUERA,
  type Encontrado,
  FALLAS,
  LO_ENCONTRADO,
  RESPUESTA_INVALIDA,
  RESPUESTAS,
  TARDA,
} from './asistente.datos.ts';
import { Falla, type Quien } from './comun.ts';
import type { Funcion } from './funciones.ts';

/**
 * El asistente sin modelo: contesta lo que tiene preparado. Lo que alguien escribe elige la respuesta: en el chat, su
 * pregunta; en la lectura de un periodo, el nombre del negocio. "tabla", "SinConexion" o "tarda" la cambian.
 */
async function preparada<R>(
  escrito: unknown,
  { tiendaId }: Quien,
  respuestas: Readonly<Record<string, R>>,
): Promise<R | undefined> {
  if (!tiendaId) throw new Falla('FAILED_PRECONDITION', 'Esta computadora no está en ninguna tienda.');
  const texto = String(escrito ?? '').toLowerCase();
  // Table order decides, not position in the text: "merma en una tabla" gets `tabla`, which is
  // listed before `merma`. Accents count, since only case is evened out.
  const pedida = <T>(tabla: Readonly<Record<string, T>>): T | undefined =>
    Object.entries(tabla).find(([palabra]) => texto.includes(palabra.toLowerCase()))?.[1];

  const falla = pedida(FALLAS);
  if (falla) throw new Falla(falla, 'Falla preparada.');
  // With `ref: false` this wait alone doesn't keep the process alive; once it ends, the reply
  // still goes out.
  if (texto.includes(TARDA.palabra)) await esperar(TARDA.ms, null, { ref: false });
  return pedida(respuestas);
}

export const iaChat: Funcion = async ({ mensajes, consultaResuelta, externoAutorizado }, quien) => {
  const pregunta = (mensajes as { texto: string }[]).at(-1)?.texto ?? '';
  const respuesta = await preparada(pregunta, quien, RESPUESTAS);
  // A plain string goes out bare, because spreading it below would turn it into numbered letters.
  if (typeof respuesta === 'string') return respuesta;

  const contestar = () => {
    // La segunda vez trae la misma pregunta, con lo que la página encontró.
    if (consultaResuelta) {
      // Comes before `respuesta`, or "vendido hoy" would ask for the same lookup again.
      const { nombre, resultado } = consultaResuelta as { nombre: string; resultado: Encontrado };
      return { texto: LO_ENCONTRADO[nombre]?.(resultado) ?? `Esto encontré:${enRenglones(resultado)}` };
    }
    if (pregunta.includes(DE_AFUERA.palabra) && !externoAutorizado) return DE_AFUERA.respuesta;
    return respuesta ?? { texto: `Me preguntaste: «${pregunta}». Aquí no hay un modelo que lo conteste.` };
  };
  // `ok: true` goes first so that a prepared `ok: false`, as in `ErrorRaro`, replaces it.
  return { ok: true, ...contestar(), costo: COSTO };
};

const enRenglones = (resultado: object): string =>
  Object.entries(resultado)
    .map(([clave, valor]) => `\n${clave.replaceAll('_', ' ')}: ${JSON.stringify(valor)}`)
    .join('');

export const iaAnalizar: Funcion = async ({ datos, contexto }, quien) =>
  (await preparada((contexto as { tienda: string }).tienda, quien, RESPUESTA_INVALIDA)) ?? {
    ok: true,
    texto: lectura(datos as DatosLectura),
  };

const lectura = ({ periodo, dinero }: DatosLectura): string =>
  [
    `PANORAMA: Vendiste ${dinero.vendido} en ${periodo.diasConVenta} de ${periodo.dias} días; después de gastos quedaron ${dinero.gananciaNeta}.`,
    `HALLAZGO: Tu mejor día | ${periodo.mejorDia}.`,
    `HALLAZGO: Cada ticket deja ${dinero.ticketPromedio} en promedio.`,
    `RIESGO: Mercancía entregada y no cobrada | En el periodo se fiaron ${dinero.fiadoNuevoDelPeriodo}.`,
    `ACCIÓN: Cuida el margen | Fue de ${dinero.margenDelPeriodo} y tu objetivo es ${dinero.margenObjetivo}.`,
  ].join('\n');
