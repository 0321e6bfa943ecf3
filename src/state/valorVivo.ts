import { useSyncExternalStore } from 'react';

/** Un valor del módulo que la pantalla observa: cambia fuera de React y avisa en el momento. */
export interface ValorVivo<T> {
  ahora(): T;
  poner(valor: T): void;
  suscribir(escucha: () => void): () => void;
}

/** `inicial` se calcula en la primera lectura, no al cargar el módulo. */
export function crearValorVivo<T>(inicial: () => T): ValorVivo<T> {
  const escuchas = new Set<() => void>();
  let actual: { valor: T } | null = null;
  return {
    ahora() {
      actual ??= { valor: inicial() };
      return actual.valor;
    },
    poner(valor) {
      actual = { valor };
      for (const escucha of [...escuchas]) escucha();
    },
    suscribir(escucha) {
      escuchas.add(escucha);
      return () => escuchas.delete(escucha);
    },
  };
}

export const useValorVivo = <T>(vivo: ValorVivo<T>): T => useSyncExternalStore(vivo.suscribir, vivo.ahora);
