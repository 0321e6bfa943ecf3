import { Component, type ComponentContainer } from '@firebase/component';
import type { FirebaseApp } from 'firebase/app';
import type { Falla } from './mensajes.ts';

interface Pase {
  accessToken: string;
}

export interface PedidoDePase {
  id: number;
  forzar: boolean;
}

export type DeLaIdentidad =
  { tipo: 'cambio'; uid: string | null } | { tipo: 'pase'; id: number; pase: Pase | null; falla?: Falla };

interface Espera {
  seguir(pase: Pase | null): void;
  fallar(falla: Falla): void;
}

/**
 * Le dice a Firestore quién es esta computadora. La identidad la cuida la página, del otro lado de `puerto`: dos que la
 * cuidaran podrían no ser la misma. Va antes de abrir la base.
 */
export function prestarIdentidad(app: FirebaseApp, puerto: MessagePort): void {
  const esperan = new Map<number, Espera>();
  const escuchas = new Set<() => void>();
  let uid: string | null | undefined;
  let ultimoId = 0;

  puerto.onmessage = ({ data }: MessageEvent<DeLaIdentidad>) => {
    if (data.tipo === 'cambio') {
      uid = data.uid;
      for (const avisar of escuchas) avisar();
      return;
    }
    const espera = esperan.get(data.id);
    esperan.delete(data.id);
    if (data.falla) espera?.fallar(data.falla);
    else espera?.seguir(data.pase);
  };

  /** Lo que Firestore espera de `firebase/auth`. */
  const comoLaPide = {
    getUid: () => uid ?? null,
    getToken: (forzar = false) =>
      new Promise<Pase | null>((seguir, fallar) => {
        const id = ++ultimoId;
        esperan.set(id, { seguir, fallar });
        puerto.postMessage({ id, forzar } satisfies PedidoDePase);
      }),
    addAuthTokenListener(escucha: () => void) {
      escuchas.add(escucha);
      // Después, como lo haría `firebase/auth`: avisado de inmediato, Firestore espera para siempre el siguiente.
      if (uid !== undefined) queueMicrotask(escucha);
    },
    removeAuthTokenListener: (escucha: () => void) => void escuchas.delete(escucha),
  };
  const { container } = app as FirebaseApp & { container: ComponentContainer };
  const componente = new Component('auth-internal' as never, () => comoLaPide as never, 'PUBLIC' as never);
  container.addComponent(componente.setInstantiationMode('EAGER' as never));
}
