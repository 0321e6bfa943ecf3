import { tiendaGuardada } from '../nube/recordada.ts';

const PACIENCIA_MS = 4_000;
const ARRANQUE_MS = 20_000;
const DE_IDENTIDAD = /(identitytoolkit|securetoken)\.googleapis\.com/;

/**
 * Con el módem prendido pero sin internet, comprobar la identidad tarda medio minuto en darse por vencida, y hasta
 * entonces no se lee ni la copia local. Una computadora que ya conoce su tienda no espera tanto al abrir.
 */
export function apurarIdentidad(): void {
  if (!tiendaGuardada()) return;
  const pedir = window.fetch;
  const conPrisa: typeof fetch = (recurso, opciones) =>
    DE_IDENTIDAD.test(String(recurso))
      ? pedir(recurso, { ...opciones, signal: AbortSignal.timeout(PACIENCIA_MS) })
      : pedir(recurso, opciones);
  window.fetch = conPrisa;
  setTimeout(() => {
    if (window.fetch === conPrisa) window.fetch = pedir;
  }, ARRANQUE_MS);
}
