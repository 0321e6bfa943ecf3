import { sinAcentos } from '../../base/texto.ts';

const SIES: ReadonlySet<string> = new Set([
  'si',
  'sip',
  'sale',
  'dale',
  'va',
  'orale',
  'claro',
  'dsl',
  'dale pues',
  'dime',
  'dimelo',
  'dalo',
  'dale ya',
  'dale si',
  'dale va',
  'adelante',
  'hazlo',
  'hazla',
  'contestame',
  'contesta',
  'ok',
  'okey',
  'okay',
  'dale gas',
  'por supuesto',
  'dale hazlo',
  'si porfa',
  'si dale',
  'si hazlo',
  'si por favor',
]);

/** Un "sí" a lo que se acaba de preguntar, y no otra pregunta. */
export const esSiBreve = (texto: string): boolean =>
  SIES.has(
    sinAcentos(texto)
      .replace(/[^a-z\s]/g, ' ')
      .replace(/\s+/g, ' ')
      .trim(),
  );
