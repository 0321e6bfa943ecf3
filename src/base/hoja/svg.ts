/** Un dibujo sin nada que corra o que traiga algo de fuera; texto vacío cuando no es un dibujo. */
export function limpiarSVG(valor: unknown): string {
  const texto = String(valor ?? '');
  if (!/^\s*<svg[\s>]/i.test(texto)) return '';
  return texto
    .replace(/<script\b[\s\S]*?<\/script\s*>/gi, '')
    .replace(/<script\b[\s\S]*$/i, '')
    .replace(/<foreignObject\b[\s\S]*?<\/foreignObject\s*>/gi, '')
    .replace(/<\/?(iframe|object|embed|use)\b[^>]*>/gi, '')
    .replace(/\s+on[a-z]+\s*=\s*("[^"]*"|'[^']*'|[^\s>]*)/gi, '')
    .replace(/\s+(xlink:)?href\s*=\s*("\s*javascript:[^"]*"|'\s*javascript:[^']*')/gi, '');
}
