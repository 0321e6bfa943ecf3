/*
 * Prepares a task with the data already known and reports what it still needs from the person. The
 * flow supplies its starting data, the values derived from them and a possible objection; then the
 * steps that apply are checked for completeness. The result is a refusal by rule, a guided task
 * when steps are missing or the flow is not quick, or a task that only awaits authorization. All
 * of them carry `ok: false`, because nothing has been done yet.
 */
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { contextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { type Candidato, type DatosDeFlujo, pasosQueAplican } from '../../ui/compartido/guiado/tipos.ts';
import { FLUJOS } from '../flujos/indice.ts';
import { FRASES_DE_PASO } from './frases.datos.ts';
import type { ResultadoDespacho } from './tipos.ts';

export const rechazoPorRegla = (mensaje: string): ResultadoDespacho => ({
  ok: false,
  motivo: 'regla',
  mensaje,
  destino: null,
  opciones: [],
});

export const TODAVIA_NO = rechazoPorRegla(
  'Eso todavía no lo puedo hacer yo. Por ahora se hace en la pantalla.',
);

/** "Qué producto es, cuánto y 1 cosa más". */
export function frasesQueFaltan(pasos: readonly { id: string }[]): string {
  // Repeats are removed after the lookup, so two steps without a phrase of their own give a single
  // "un dato".
  const frases = [...new Set(pasos.map(({ id }) => FRASES_DE_PASO.get(id) ?? 'un dato'))];
  if (frases.length <= 2) return frases.join(' y ');
  // Four phrases name the first two and end in "2 cosas más"; three end in "1 cosa más".
  const otras = frases.length - 2;
  return `${frases[0]}, ${frases[1]} y ${otras} ${otras === 1 ? 'cosa' : 'cosas'} más`;
}

/** Una propuesta que falla no impide autorizar: en la ventana se ve todo el cambio. */
function sinFallar(proponer: () => string | undefined): string {
  try {
    return proponer() ?? '';
  } catch {
    return '';
  }
}

/** La tarea con lo que ya se sabe: para autorizarse, si no le falta nada, o para contestar el resto. */
export function abrirFlujo(
  tienda: ValorTienda,
  id: string,
  previo: DatosDeFlujo = {},
  { nota = null, opciones = [] }: { nota?: string | null; opciones?: readonly Candidato[] } = {},
): ResultadoDespacho {
  const flujo = FLUJOS.get(id);
  if (!flujo) {
    console.warn('[despachador] flujo desconocido:', id);
    return TODAVIA_NO;
  }
  const ctx = contextoFlujo(tienda);
  const datos = flujo.inicial(previo, ctx);
  const d = flujo.derivar(datos, ctx);
  // Checked before the missing steps, so nobody is asked to complete a task that would be refused
  // anyway.
  const objecion = flujo.objecion?.(datos, d, ctx);
  if (objecion) return rechazoPorRegla(objecion);

  const faltan = pasosQueAplican(flujo, datos, ctx).filter((paso) => !paso.completo(datos, d, ctx));
  // Options travel only with a guided task, where there may be something left to choose. `previo`
  // goes back as it was received, not as the filled-in `datos`.
  const abierto = (motivo: 'guiado' | 'confirmar', mensaje: string): ResultadoDespacho => ({
    ok: false,
    motivo,
    mensaje: nota ? `${nota} ${mensaje}` : mensaje,
    destino: null,
    opciones: motivo === 'guiado' ? opciones : [],
    flujo: id,
    previo,
  });
  if (faltan.length > 0)
    return abierto('guiado', `Te abro el asistente para completar ${frasesQueFaltan(faltan)}.`);
  if (!flujo.rapido)
    return abierto(
      'guiado',
      `Te abro el asistente de ${flujo.titulo.toLowerCase()} para que lo revises antes de guardar.`,
    );
  // A proposal that throws or comes back empty leads to the message with the flow's title.
  const propuesta = sinFallar(() => flujo.propuesta?.(datos, d, ctx));
  return abierto(
    'confirmar',
    propuesta
      ? `Te lo dejo listo para autorizar: ${propuesta}. Tócale Autorizar a la izquierda, o recházalo.`
      : `Te dejo «${flujo.titulo}» a la izquierda: revísalo y tócale Autorizar, o recházalo.`,
  );
}
