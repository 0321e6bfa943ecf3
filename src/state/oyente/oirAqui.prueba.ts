import type { Firestore } from '@firebase/firestore';
import { crearOido, type Oido } from './oido.ts';
import { crearOyente } from './oyente.ts';

/** Lo que la página escucha, sin otro hilo de por medio. */
export function oirAqui(db: Firestore): Oido {
  const { oido, recibir } = crearOido((pedido) => atender(pedido));
  const atender = crearOyente(db, (aviso) => recibir(() => aviso));
  return oido;
}
