/** Lo que suele pesar una pieza de lo que se vende por kilo. */
export interface PesoPorPieza {
  /** Palabras o frases del nombre, sin acentos. */
  claves: readonly string[];
  /**
   * The name to show, with its accents, unlike the keys: "limon" finds the row and "limón" is what
   * reads well. It does not identify a row, since three of them say "chile", and it may differ
   * from the word that matched: "tomatillo" gives "tomate", while plain "tomate" gives "jitomate".
   */
  singular: string;
  /**
   * Written out in full because adding an s is not enough: "limón" becomes "limones", "nopal"
   * becomes "nopales", and in "cabezas de ajo" the change falls on the first word.
   */
  plural: string;
  /**
   * Grams for one piece, not kilos, so a quantity sold by the kilo has to be converted: three
   * jitomates of 150 are 450 g, or 0.45 kg. They are round, usual weights, good for an estimate
   * and not for replacing the scale. Keep them above zero, because going from weight to pieces
   * means dividing by them. The matching key decides a lot here: "tomate verde" weighs 40 and
   * "tomate" 150.
   */
  gramos: number;
}

/** Gana la clave más larga ("chile serrano" antes que "chile"); entre iguales, la fila de más arriba. */
export const PESOS_POR_PIEZA: readonly PesoPorPieza[] = [
  { claves: ['tomate verde', 'tomatillo'], singular: 'tomate', plural: 'tomates', gramos: 40 },
  { claves: ['chile poblano', 'chile morron', 'pimiento'], singular: 'chile', plural: 'chiles', gramos: 120 },
  { claves: ['chile jalapeno'], singular: 'chile', plural: 'chiles', gramos: 20 },
  { claves: ['chile serrano', 'chile'], singular: 'chile', plural: 'chiles', gramos: 10 },
  { claves: ['jitomate', 'tomate'], singular: 'jitomate', plural: 'jitomates', gramos: 150 },
  { claves: ['cebolla'], singular: 'cebolla', plural: 'cebollas', gramos: 200 },
  { claves: ['papa'], singular: 'papa', plural: 'papas', gramos: 200 },
  { claves: ['zanahoria'], singular: 'zanahoria', plural: 'zanahorias', gramos: 100 },
  { claves: ['calabaza', 'calabacita'], singular: 'calabaza', plural: 'calabazas', gramos: 200 },
  { claves: ['pepino'], singular: 'pepino', plural: 'pepinos', gramos: 300 },
  { claves: ['chayote'], singular: 'chayote', plural: 'chayotes', gramos: 300 },
  { claves: ['nopal'], singular: 'nopal', plural: 'nopales', gramos: 80 },
  { claves: ['ajo'], singular: 'cabeza de ajo', plural: 'cabezas de ajo', gramos: 50 },
  { claves: ['lechuga'], singular: 'lechuga', plural: 'lechugas', gramos: 500 },
  { claves: ['brocoli'], singular: 'brócoli', plural: 'brócolis', gramos: 500 },
  { claves: ['coliflor'], singular: 'coliflor', plural: 'coliflores', gramos: 1000 },
  { claves: ['elote'], singular: 'elote', plural: 'elotes', gramos: 300 },
  { claves: ['betabel'], singular: 'betabel', plural: 'betabeles', gramos: 200 },
  { claves: ['platano', 'banana'], singular: 'plátano', plural: 'plátanos', gramos: 150 },
  { claves: ['manzana'], singular: 'manzana', plural: 'manzanas', gramos: 180 },
  { claves: ['naranja'], singular: 'naranja', plural: 'naranjas', gramos: 200 },
  { claves: ['mandarina'], singular: 'mandarina', plural: 'mandarinas', gramos: 120 },
  { claves: ['toronja'], singular: 'toronja', plural: 'toronjas', gramos: 300 },
  { claves: ['limon'], singular: 'limón', plural: 'limones', gramos: 40 },
  { claves: ['mango'], singular: 'mango', plural: 'mangos', gramos: 350 },
  { claves: ['pera'], singular: 'pera', plural: 'peras', gramos: 200 },
  { claves: ['durazno'], singular: 'durazno', plural: 'duraznos', gramos: 120 },
  { claves: ['guayaba'], singular: 'guayaba', plural: 'guayabas', gramos: 80 },
  { claves: ['aguacate'], singular: 'aguacate', plural: 'aguacates', gramos: 200 },
  { claves: ['papaya'], singular: 'papaya', plural: 'papayas', gramos: 1500 },
  { claves: ['melon'], singular: 'melón', plural: 'melones', gramos: 1500 },
  { claves: ['pina'], singular: 'piña', plural: 'piñas', gramos: 1500 },
  { claves: ['sandia'], singular: 'sandía', plural: 'sandías', gramos: 6000 },
  { claves: ['huevo', 'blanquillo'], singular: 'huevo', plural: 'huevos', gramos: 60 },
];
