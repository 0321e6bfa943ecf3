const ESTADOS: Record<string, string> = {
  ':hover': '.es-encima',
  ':active': '.es-apretado',
  ':focus-visible': '.es-foco',
  ':focus-within': '.es-escribiendo',
  ':focus': '.es-escribiendo',
};

/** Para ver juntos los estados que dependen del ratón y del foco, cada regla vale también por clase. */
export function forzarEstados(): void {
  for (const hoja of document.styleSheets) {
    try {
      ampliar(hoja.cssRules);
    } catch {
      // Una hoja de otro origen no se deja leer.
    }
  }
}

function ampliar(reglas: CSSRuleList): void {
  for (const regla of reglas) {
    if (regla instanceof CSSStyleRule) {
      const original = regla.selectorText;
      const conClase = Object.entries(ESTADOS).reduce(
        (texto, [estado, clase]) => texto.replace(new RegExp(`${estado}(?![\\w-])`, 'g'), clase),
        original,
      );
      if (conClase !== original && !original.includes('.es-'))
        regla.selectorText = `${original}, ${conClase}`;
    }
    if ('cssRules' in regla) ampliar(regla.cssRules as CSSRuleList);
  }
}
