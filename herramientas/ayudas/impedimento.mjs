/** Algo que la persona puede remediar: se le dice en una frase, sin el rastro del programa. */
export class Impedimento extends Error {}

/** Corre la orden entera; si algo lo impide, lo dice y sale con falla. */
export function correr(orden) {
  orden().catch((error) => {
    console.error(error instanceof Impedimento ? `\n${error.message}` : error);
    process.exit(1);
  });
}
