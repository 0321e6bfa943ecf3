import { enTiempoLibre, sigueLibre } from './enTiempoLibre.ts';

/** Lo que se trabaja de corrido: menos que un cuadro de la pantalla, también en una computadora lenta. */
const DE_CORRIDO_MS = 8;

/** Cede el paso y sigue: lo que alguien está esperando no aguarda a que la página descanse. */
export const enSeguida = (seguir: () => void): void => {
  // Un canal de mensajes por descanso también cede, pero quedarían miles, y tirarlos traba la página.
  if (typeof scheduler === 'object') void scheduler.postTask(seguir);
  else setTimeout(seguir, 0);
};

/** Para un trabajo largo: dice si ya toca descansar, porque el lector y el teclado van antes. */
export function crearDescansos(
  cuando: (seguir: () => void) => void = enTiempoLibre,
): () => Promise<void> | null {
  let inicio = performance.now();
  return () => {
    if (performance.now() - inicio < DE_CORRIDO_MS) return null;
    return new Promise((seguir) =>
      cuando(() => {
        inicio = performance.now();
        seguir();
      }),
    );
  };
}

/** Entre un trecho y otro del mismo descanso pasan el lector y el teclado. */
const enCadaDescanso = (seguir: () => void): void => {
  if (sigueLibre()) enSeguida(seguir);
  else enTiempoLibre(seguir);
};

/** Termina un trabajo paso por paso sin detener la página. Null si a medio camino ya no hizo falta. */
export async function conDescansos<R>(
  trabajo: Iterator<unknown, R>,
  sigue: () => boolean = () => true,
  cuando: (seguir: () => void) => void = enCadaDescanso,
): Promise<R | null> {
  const descansar = crearDescansos(cuando);
  for (let paso = trabajo.next(); ; paso = trabajo.next()) {
    if (paso.done) return paso.value;
    const descanso = descansar();
    if (!descanso) continue;
    await descanso;
    if (!sigue()) return null;
  }
}
