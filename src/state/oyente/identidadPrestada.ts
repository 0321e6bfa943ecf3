import type { FirebaseApp } from '@firebase/app';
import { Component, type ComponentContainer } from '@firebase/component';
import type { Falla } from './mensajes.ts';

interface Pase {
  accessToken: string;
}

export interface PedidoDePase {
  id: number;
  forzar: boolean;
}

export interface RespuestaDePase {
  id: number;
  pase: Pase | null;
  falla?: Falla;
}

/** Lo que `@firebase/auth` le da a Firestore. */
interface Identidad {
  getUid(): string | null;
  getToken(forzar?: boolean): Promise<Pase | null>;
  addAuthTokenListener(escucha: () => void): void;
  removeAuthTokenListener(escucha: () => void): void;
}

const piezasDe = (app: FirebaseApp) => (app as FirebaseApp & { container: ComponentContainer }).container;

interface Espera {
  seguir(pase: Pase | null): void;
  fallar(falla: Falla): void;
}

/**
 * Le dice a Firestore quién es esta computadora. La identidad la cuida la página, que entrega los pases por `puerto`:
 * dos que la cuidaran podrían no ser la misma. Va antes de abrir la base. Regresa cómo avisar que cambió.
 */
export function prestarIdentidad(app: FirebaseApp, puerto: MessagePort): (uid: string | null) => void {
  const esperan = new Map<number, Espera>();
  const escuchas = new Set<() => void>();
  let uid: string | null | undefined;
  let ultimoId = 0;

  puerto.onmessage = ({ data: { id, pase, falla } }: MessageEvent<RespuestaDePase>) => {
    const espera = esperan.get(id);
    esperan.delete(id);
    if (falla) espera?.fallar(falla);
    else espera?.seguir(pase);
  };

  const prestada: Identidad = {
    getUid: () => uid ?? null,
    getToken: (forzar = false) =>
      new Promise((seguir, fallar) => {
        const id = ++ultimoId;
        esperan.set(id, { seguir, fallar });
        puerto.postMessage({ id, forzar } satisfies PedidoDePase);
      }),
    addAuthTokenListener(escucha) {
      escuchas.add(escucha);
      // Después, como lo haría `@firebase/auth`: avisado de inmediato, Firestore espera para siempre el siguiente.
      if (uid !== undefined) queueMicrotask(escucha);
    },
    removeAuthTokenListener: (escucha) => void escuchas.delete(escucha),
  };
  const componente = new Component('auth-internal' as never, () => prestada as never, 'PUBLIC' as never);
  piezasDe(app).addComponent(componente.setInstantiationMode('EAGER' as never));
  return (nuevo) => {
    uid = nuevo;
    for (const avisar of escuchas) avisar();
  };
}
