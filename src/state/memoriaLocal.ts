/** La memoria de esta computadora. Puede faltar o estar llena: nada de lo que depende de ella falla por eso. */
export function leerLocal(clave: string, donde: () => Storage = () => localStorage): string | null {
  try {
    return donde().getItem(clave);
  } catch {
    return null;
  }
}

/** Sin valor, olvida la clave. */
export function guardarLocal(
  clave: string,
  valor: string | null,
  donde: () => Storage = () => localStorage,
): void {
  try {
    if (valor === null) donde().removeItem(clave);
    else donde().setItem(clave, valor);
  } catch {
    // Se pierde al cerrar la página.
  }
}

function leerJsonLocal(clave: string, donde?: () => Storage): unknown {
  try {
    return JSON.parse(leerLocal(clave, donde) ?? 'null');
  } catch {
    return null;
  }
}

/** Un registro guardado como JSON; null si falta o no se entiende. */
export function leerRegistroLocal(clave: string, donde?: () => Storage): Record<string, unknown> | null {
  const valor = leerJsonLocal(clave, donde);
  return typeof valor === 'object' && !Array.isArray(valor)
    ? (valor as Record<string, unknown> | null)
    : null;
}

/** Una lista guardada como JSON; vacía si falta o no se entiende. */
export function leerListaLocal(clave: string): unknown[] {
  const valor = leerJsonLocal(clave);
  return Array.isArray(valor) ? valor : [];
}
