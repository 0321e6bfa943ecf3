/** Si es un objeto común, de campos: ni lista, ni fecha, ni nada con clase propia. */
export function esRegistro(valor: unknown): valor is Record<string, unknown> {
  if (typeof valor !== 'object' || valor === null) return false;
  const prototipo = Object.getPrototypeOf(valor);
  return prototipo === Object.prototype || prototipo === null;
}
