/** Copia por el camino que la ventana permita; dice si llegó al portapapeles. */
export async function copiarTexto(texto: string): Promise<boolean> {
  if (!texto) return false;
  // Without window.app this is undefined, and a rejection becomes null; either way the textarea is
  // tried next, then navigator.clipboard.
  const porElPuente = await window.app?.copiar(texto).catch(() => null);
  if (porElPuente?.ok || copiarConTextarea(texto)) return true;
  try {
    await navigator.clipboard.writeText(texto);
    return true;
  } catch {
    return false;
  }
}

export function copiarConTextarea(texto: string): boolean {
  if (typeof document === 'undefined') return false;
  // Read before selecting the textarea, which can take the focus; finally gives it back even when
  // the copy throws.
  const enfocado = document.activeElement;
  const area = document.createElement('textarea');
  area.value = texto;
  area.readOnly = true;
  area.style.cssText = 'position:fixed;left:-9999px;top:0;opacity:0;pointer-events:none';
  document.body.append(area);
  try {
    area.select();
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    area.remove();
    if (enfocado instanceof HTMLElement) enfocado.focus({ preventScroll: true });
  }
}
