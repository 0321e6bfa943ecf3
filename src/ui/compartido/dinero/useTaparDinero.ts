import { useStore } from '../../../state/publicar/useStore.tsx';

/** En modo discreto, una frase que dice dinero se tapa entera: por sus otras cifras se podría adivinar. */
export function useTaparDinero(): (frase: string) => string {
  const oculta = useStore((t) => t.oculta);
  return (frase) => (frase.includes('$') ? oculta(frase) : frase);
}
