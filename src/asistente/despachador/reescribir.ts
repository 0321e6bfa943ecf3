/*
 * Turns a request to open or close the till into a change of a setting when the words describe how
 * it should be done from now on. The first rule that matches both the tool and the phrase chooses
 * the field, and the value comes from a figure or from a yes or no in the text. The result is an
 * editar_dato action with the same id, or null when there is nothing to rewrite.
 */
import type { Dicho } from '../../reglas/palabras/dicho.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { numeroPositivo } from '../../reglas/palabras/valorUtil.ts';
import type { AccionIA } from '../../state/ia/tipos.ts';
import { cifrasEscritas } from '../edicion/lectura.ts';

const APAGAR = /\b(?:(?:desactiv|apag|quit)\w*|ya no|sin|no quiero|deja de)\b/;
const ENCENDER = /\b(?:(?:activ|enciend|prend|pon|usa|haz)\w*|quiero)\b/;

/** De un texto como el de `textoParaBuscar`. "Ya no lo hagas" gana aunque también diga "quiero". */
export function siONoDicho(texto: string): 'sí' | 'no' | null {
  if (APAGAR.test(texto)) return 'no';
  return ENCENDER.test(texto) ? 'sí' : null;
}

interface Regla {
  herramientas: readonly string[];
  frase: RegExp;
  campo: (texto: string) => string;
}

const FONDO = 'tienda.fondo_base';

/** Lo que suena a abrir o cerrar la caja y en realidad es cambiar cómo se hace siempre. */
const REGLAS_REESCRITURA: readonly Regla[] = [
  {
    herramientas: ['cerrar_caja', 'abrir_caja'],
    frase: /\b(?:a ciegas|ciego|ciegas)\b/,
    campo: () => 'tienda.corte_ciego',
  },
  {
    herramientas: ['abrir_caja'],
    frase: /\b(?:fondo (?:sugerido|base|de siempre|por defecto|de fabrica)|amanecer con)\b/,
    campo: () => FONDO,
  },
  {
    herramientas: ['abrir_caja', 'cerrar_caja'],
    frase: /\b(?:avis|correo|notific)\w*\b.*\bcuando\b/,
    // The words decide, not the tool: "avisame cuando cierre" gives tienda.avisar_cierre even if
    // abrir_caja was asked for. Without a closing word it is the opening notice.
    campo: (texto) =>
      /\b(?:cierr|cerr)|\bcorte\b/.test(texto) ? 'tienda.avisar_cierre' : 'tienda.avisar_apertura',
  },
];

export function reescribirAccion(
  { herramienta, argumentos, id }: AccionIA,
  dicho: Dicho | null,
): AccionIA | null {
  const texto = textoParaBuscar(dicho?.ultimo);
  const regla = REGLAS_REESCRITURA.find(
    ({ herramientas, frase }) => herramientas.includes(herramienta) && frase.test(texto),
  );
  if (!regla) return null;
  const campo = regla.campo(texto);
  // The two ways of having no value differ. A fondo with no figure leaves undefined, and the
  // action goes out with only campo; an unclear yes or no leaves null, and nothing is rewritten.
  // "quiero el corte a ciegas" gives 'sí'.
  const valor =
    campo === FONDO
      ? (numeroPositivo(argumentos.fondo) ?? cifrasEscritas(dicho?.ultimo ?? '')[0])
      : siONoDicho(texto);
  if (valor === null) return null;
  return {
    herramienta: 'editar_dato',
    argumentos: valor === undefined ? { campo } : { campo, valor: String(valor) },
    id,
  };
}
