import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { CATALOGO_HERRAMIENTAS, FRASES_IR_A, FUERA_DEL_ASISTENTE } from './herramientas.datos.ts';
import { PANTALLAS_PARA_IA } from './pantallas.ts';

/** Lo que se le cuenta al modelo de lo que puede hacer. */

/** Una palabra corta tiene que estar completa: en "caramelo" no se pidió nada "caro". */
const seDice = (texto: string, clave: string): boolean =>
  clave.includes(' ') || clave.length >= 5 ? texto.includes(clave) : texto.split(' ').includes(clave);

/** Las herramientas a las que suena un texto, en el orden del catálogo. */
export function herramientasMencionadas(texto: string): string[] {
  const dicho = textoParaBuscar(texto);
  return CATALOGO_HERRAMIENTAS.filter(({ di }) => di.some((clave) => seDice(dicho, clave))).map(
    ({ id }) => id,
  );
}

export function pideIrAPantalla(texto: string): boolean {
  const dicho = textoParaBuscar(texto);
  return FRASES_IR_A.some((frase) => dicho.includes(frase));
}

/** Va en todas las preguntas, siempre igual. */
export const CAPACIDADES_FIJAS = [
  'PUEDES HACER ESTAS COSAS. Cada renglón es una herramienta que existe y que',
  'funciona AHORA MISMO. Si lo que te piden es una de estas, la usas: nunca',
  'contestas que no puedes ni que no lo tienes.',
  ...CATALOGO_HERRAMIENTAS.map(({ id, hace }) => `- ${id}: ${hace}`),
  '',
  'Y SOLO esto no lo haces tú (di en qué pantalla se hace):',
  ...FUERA_DEL_ASISTENTE.map(({ que, donde }) => `- ${que} -> ${donde}`),
].join('\n');

const PANTALLAS = [
  'PANTALLAS Y VENTANAS a las que puedes llevarlo con abrir_pantalla, pasando',
  'el id tal cual:',
  ...PANTALLAS_PARA_IA.map(({ id, nombre, desc }) => `- ${id}: ${nombre} — ${desc}`),
].join('\n');

/** Lo que viene al caso en una pregunta; con `conFijo`, detrás de lo de siempre. */
export function capacidadesPara(texto: string, { conFijo = true } = {}) {
  const herramientas = herramientasMencionadas(texto);
  const navegacion = pideIrAPantalla(texto);
  const partes = conFijo ? [CAPACIDADES_FIJAS] : [];
  if (navegacion) partes.push('', PANTALLAS);
  if (herramientas.length > 0)
    partes.push(
      '',
      `LO QUE PIDE SUENA A: ${herramientas.join(', ')}. Si es eso, úsala ya, sin preguntar si estás seguro.`,
    );
  return { texto: partes.join('\n'), herramientas, navegacion };
}
