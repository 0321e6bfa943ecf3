/**
 * Zero and false count as filled; '  ' counts as empty.
 */
export const estaVacio = (valor: unknown): boolean =>
  valor === null || valor === undefined || (typeof valor === 'string' && valor.trim() === '');
