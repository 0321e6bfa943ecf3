import type { TipoDeEjemplo } from '../../state/tutorial/ejemplos.ts';
import type {
  AccionDeClic,
  AccionEnFrase,
  Buscado,
  Momento,
  ObjetivoDeTutorial,
  PasoDeTutorial,
  ResaltadoDeGrafica,
  ValorTecleado,
} from './tipos.ts';

/** Con qué se escriben los pasos. Un momento es la seña en la frase ("lo abro") o qué tanto de ella (0.5). */

export const buscado = (sel: string, texto?: string, extra?: Omit<Buscado, 'sel' | 'texto'>): Buscado => ({
  sel,
  ...(texto !== undefined && { texto }),
  ...extra,
});

export const datoDeResumen = (texto: string): Buscado => buscado('.res-dato', texto);

export const enVentana: typeof buscado = (sel, texto, extra) => buscado(`.scrim ${sel}`, texto, extra);

export const BOTON_CERRAR_VENTANA: Buscado = enVentana('[aria-label="Cerrar"]');

export const campoEnVentana = (texto: string): Buscado => enVentana('label.field', texto);

/** Lo que se contesta tocando, con sus opciones. No siempre se pregunta lo mismo. */
export const preguntaEnVentana = (texto: string): Buscado =>
  enVentana('.ap-titulo', texto, { opcional: true });

/** Donde se escribe, dentro de ese campo. */
export const entradaDeCampo = (texto: string): Buscado =>
  buscado('input', undefined, { dentro: campoEnVentana(texto) });

export const boton = (texto: string, extra?: Omit<Buscado, 'sel' | 'texto'>): Buscado =>
  buscado('button, [role=button]', texto, extra);

const momento = (cuando: string | number): Momento =>
  typeof cuando === 'string' ? { en: cuando } : { a: cuando };

export const escribirEn = (
  cuando: string | number,
  escribe: ObjetivoDeTutorial,
  valor: ValorTecleado,
): AccionEnFrase => ({ ...momento(cuando), escribe, valor });

export const clicEn = (
  cuando: string | number,
  clic: ObjetivoDeTutorial,
  extra?: Omit<AccionDeClic, 'clic'>,
): AccionEnFrase => ({ ...momento(cuando), clic, antes: 300, despues: 380, ...extra });

export const alumbrarEn = (cuando: string | number, foco: ObjetivoDeTutorial): AccionEnFrase => ({
  ...momento(cuando),
  foco,
});

export const serieEn = (
  cuando: string | number,
  en: ObjetivoDeTutorial,
  extra?: Omit<ResaltadoDeGrafica, 'en'>,
): AccionEnFrase => ({ ...momento(cuando), serie: { en, i: 0, ...extra } });

export const cerrarEn = (cuando: string | number): AccionEnFrase => ({ ...momento(cuando), cerrar: true });

export const pasoCerrarVentana = (
  frase = 'De cualquier ventana sales con la cruz de arriba a la derecha, o con la tecla Escape. Esta la cierro.',
  palabra = 'cierro',
): PasoDeTutorial => ({ di: frase, foco: BOTON_CERRAR_VENTANA, durante: [cerrarEn(palabra)] });

export const pasoCerrarSinGuardar = (): PasoDeTutorial => pasoCerrarVentana('La cierro sin guardar nada.');

/** Cierra la ventana solo si la hay. */
export const PASO_CERRAR_SI_HAY_VENTANA: PasoDeTutorial = { ...pasoCerrarSinGuardar(), si: '.scrim' };

export const FRASES_DE_EJEMPLO = {
  productos: 'Aún no tienes productos. Te enseño con uno de ejemplo: no se guarda y al final desaparece.',
  clientes: 'Nadie te debe todavía. Te enseño con un cliente de ejemplo: no se guarda y al final desaparece.',
  proveedores: 'Aún no tienes proveedores. Te enseño con uno de ejemplo: no se guarda y al final desaparece.',
} satisfies Partial<Record<TipoDeEjemplo, string>>;

/**
 * El paso como está si la tienda tiene de eso (o si se cumple su `si`); si no, primero pone un ejemplo, lo dice, y sigue
 * con `frase`, que conviene corta: las dos se leen juntas.
 */
export function conEjemplo(
  paso: PasoDeTutorial,
  tipo: keyof typeof FRASES_DE_EJEMPLO,
  frase = paso.di ?? '',
): PasoDeTutorial {
  const { si = { hay: tipo }, ...resto } = paso;
  const conUno: PasoDeTutorial = {
    ...resto,
    di: `${FRASES_DE_EJEMPLO[tipo]} ${frase}`,
    haz: [{ simula: tipo }, ...(resto.haz ?? [])],
  };
  return { ...resto, si, sino: conUno };
}

/** Ese paso, y lo que se diría en su lugar, solo después de que se vio la `marca`. */
export const trasMarca = (marca: string, paso: PasoDeTutorial): PasoDeTutorial => ({
  cuando: marca,
  ...paso,
  ...(paso.sino && { sino: trasMarca(marca, paso.sino) }),
});

/** Lo de un botón que no todos tienen: si no está, se saltan los pasos completos, también el que cierra su ventana. */
export const siSePuede = (
  puerta: ObjetivoDeTutorial,
  marca: string,
  [primero, ...siguen]: readonly [PasoDeTutorial, ...PasoDeTutorial[]],
): PasoDeTutorial[] => [{ ...primero, si: puerta, marca }, ...siguen.map((paso) => trasMarca(marca, paso))];
