/*
 * Changes the colours and shape of the interface on this computer. Raw ids enter through
 * `inicial`, and `derivar` matches them against the known lists and compares them with what is in
 * use now to phrase the real changes. Those phrases feed the objection, the proposal and the final
 * message, while `ejecutar` applies the matched options.
 */
import { ASPECTOS, type Aspecto, TONOS, type Tono } from '../../state/apariencia/apariencia.datos.ts';
import { ponerAspecto, rendimientoAhora } from '../../state/apariencia/rendimientoVivo.ts';
import { cambiarTono, tonoAhora } from '../../state/apariencia/tema.ts';
import { type FlujoGuiado, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_APARIENCIA } from './apariencia.pasos.tsx';

/**
 * Both stay `unknown` because they hold whatever the request brought; `derivar` is where they
 * become a known option or null.
 */
export type DatosApariencia = {
  tono: unknown;
  aspecto: unknown;
};

export interface AparienciaDerivada {
  tono: Tono | null;
  aspecto: Aspecto | null;
  /** "los colores a Claro": solo lo que de veras cambia. */
  cambios: readonly string[];
}

/**
 * Strict comparison against the list, so a value of another type or an unknown id gives null
 * instead of an error.
 */
const deLista = <T extends { id: string }>(lista: readonly T[], cual: unknown): T | null =>
  lista.find(({ id }) => id === cual) ?? null;

/** Los colores y la forma de esta computadora. */
export const FLUJO_APARIENCIA: FlujoGuiado<DatosApariencia, AparienciaDerivada> = {
  id: 'apariencia',
  titulo: 'Cambiar cómo se ve',
  rapido: true,
  exito: 'Apariencia cambiada',
  pasos: PASOS_APARIENCIA,
  inicial: ({ tono = null, aspecto = null }) => ({ tono, aspecto }),
  derivar(datos) {
    const tono = deLista(TONOS, datos.tono);
    const aspecto = deLista(ASPECTOS, datos.aspecto);
    const cambios: string[] = [];
    // An option equal to the current one adds no phrase. With the tone at 'sistema', asking for
    // 'sistema' and 'ultra' leaves only "la forma a Ultra rendimiento".
    if (tono && tono.id !== tonoAhora()) cambios.push(`los colores a ${tono.nombre}`);
    if (aspecto && aspecto.id !== rendimientoAhora().aspecto) cambios.push(`la forma a ${aspecto.nombre}`);
    return { tono, aspecto, cambios };
  },
  resumen: (_, { tono, aspecto }) => [
    {
      clave: 'tono',
      etiqueta: 'Colores',
      valor: tono?.nombre,
      detalle: `Ahora: ${deLista(TONOS, tonoAhora())?.nombre}`,
      fuerte: true,
    },
    {
      clave: 'aspecto',
      etiqueta: 'Forma',
      valor: aspecto?.nombre,
      detalle: `Ahora: ${deLista(ASPECTOS, rendimientoAhora().aspecto)?.nombre}`,
      fuerte: true,
    },
  ],
  // Objects only when something recognisable was chosen and none of it differs from now. With
  // nothing chosen it returns null and the step does the asking.
  objecion: (_, { tono, aspecto, cambios }) =>
    (tono || aspecto) && cambios.length === 0 ? 'El sistema ya se ve así. No hay nada que cambiar.' : null,
  // `cambios` was worked out before these setters run, so the message still describes the change;
  // deriving again afterwards would find no differences and leave it empty.
  ejecutar(_, __, { tono, aspecto, cambios }) {
    if (tono) cambiarTono(tono.id);
    if (aspecto) ponerAspecto(aspecto.id);
    return seHizo(
      `Listo: cambié ${cambios.join(' y ')}. Si no te gusta, lo regresas desde Configuración › Apariencia o pidiéndomelo.`,
      { modulo: 'configuracion', vista: 'rendimiento', etiqueta: 'Apariencia' },
    );
  },
  // Returning an empty array inside `flatMap` drops the option not chosen, so a single choice
  // shows no stray separator.
  hecho: (_, { tono, aspecto }) => [tono, aspecto].flatMap((elegido) => elegido?.nombre ?? []).join(' · '),
  propuesta: (_, { cambios }) => `cambiar ${cambios.join(' y ')}`,
};
