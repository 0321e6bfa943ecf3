import { MAX_CIFRA } from '../../base/dinero.ts';

export interface MotivoConteo {
  id: 'peso' | 'captura' | 'merma' | 'faltante' | 'sobrante' | 'otro';
  texto: string;
  /** Si explica que falte, que sobre o las dos cosas. */
  lado: 'ambos' | 'falta' | 'sobra';
  sinPerdida?: boolean;
  nota?: string;
}

export const MOTIVOS_CONTEO: readonly MotivoConteo[] = [
  {
    id: 'peso',
    texto: 'Error de peso al recibir',
    lado: 'ambos',
    nota: 'Lo que llegó no pesaba lo que decían.',
  },
  {
    id: 'captura',
    texto: 'Error de captura',
    lado: 'ambos',
    sinPerdida: true,
    nota: 'Se escribió mal una cifra: no cuenta como pérdida.',
  },
  { id: 'merma', texto: 'Merma sin registrar', lado: 'falta', nota: 'Se perdió y nadie lo apuntó.' },
  { id: 'faltante', texto: 'Faltante sin explicar', lado: 'falta', nota: 'Falta y no se sabe por qué.' },
  { id: 'sobrante', texto: 'Sobrante sin explicar', lado: 'sobra', nota: 'Sobra y no se sabe por qué.' },
  { id: 'otro', texto: 'Otro', lado: 'ambos' },
];

/** Lo más que puede decir un conteo. */
export const MAX_CIFRA_CONTEO = MAX_CIFRA;
/** Desde tantas veces lo que dice el sistema, se pregunta si fue un dedazo. */
export const VECES_AVISO_CONTEO = 10;
/** Lo que falta, en por ciento de la última compra, para sospechar de ella. */
export const PARTE_DE_COMPRA_QUE_AVISA = 5;
