import { vi } from 'vitest';
import type { PuenteAparatos } from '../../base/tipos/puente.ts';

type Simulado = { [M in keyof PuenteAparatos]?: (...carga: never[]) => unknown };

/** La computadora, como la ve la página: contesta lo que diga la prueba, y a lo demás que sí. */
export function ponerPuente(miembros: Simulado = {}) {
  const si = async () => ({ ok: true });
  const bitacora = async () => ({ ok: true, sucesos: [] });
  const oir = () => () => {};
  const base = { imprimir: si, cajon: si, bitacora, detener: si, escuchar: si, alPeso: oir, alBuscar: oir };
  const aparatos = Object.fromEntries(
    Object.entries({ ...base, ...miembros }).map(([nombre, hacer]) => [
      nombre,
      vi.fn(hacer as () => unknown),
    ]),
  );
  vi.stubGlobal('app', { aparatos, versions: { electron: '45' } });
  return aparatos as Record<keyof PuenteAparatos, ReturnType<typeof vi.fn>>;
}
