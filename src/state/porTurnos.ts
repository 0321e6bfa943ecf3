import { enTiempoLibre } from './enTiempoLibre.ts';

/** Lo que se trabaja de corrido: menos que un cuadro de la pantalla, también en una computadora lenta. */
const TURNO_MS = 8;

/** Para un trabajo largo: dice si ya toca descansar, porque el lector y el teclado van antes. */
export function crearDescansos(): () => Promise<void> | null {
  let inicio = performance.now();
  return () => {
    if (performance.now() - inicio < TURNO_MS) return null;
    return new Promise((seguir) =>
      enTiempoLibre(() => {
        inicio = performance.now();
        seguir();
      }),
    );
  };
}

/** Termina un trabajo paso por paso sin detener la página. Null si a medio camino ya no hizo falta. */
export async function porTurnos<R>(
  trabajo: Iterator<unknown, R>,
  sigue: () => boolean = () => true,
): Promise<R | null> {
  const descansar = crearDescansos();
  for (let paso = trabajo.next(); ; paso = trabajo.next()) {
    if (paso.done) return paso.value;
    const descanso = descansar();
    if (!descanso) continue;
    await descanso;
    if (!sigue()) return null;
  }
}
