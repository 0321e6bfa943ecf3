/*
 * Keeps a stored record per device and answers sign-up, lookup and token renewal, told apart by
 * how the path ends. Sign-up stores an unlinked device before issuing its pass; lookup and renewal
 * start from that stored record. The shop is copied from the record into the pass when it is
 * issued, so a device that has just been linked needs a new pass to show it.
 */
import { randomUUID } from 'node:crypto';
import type { Almacen } from './almacen.ts';
import {
  hacerPase,
  leerCuerpo,
  leerJson,
  leerPase,
  type Pedido,
  type Respuesta,
  responderJson,
} from './comun.ts';
import { leer, poner } from './registros.ts';

const PASE_S = 3600;

/** Un equipo: su identidad anónima y la tienda a la que está vinculado. */
export interface Equipo {
  uid: string;
  tiendaId: string | null;
  desde: Date;
}

const rutaDe = (uid: string) => `servicio_equipos/${uid}`;

const fallar = (respuesta: Respuesta, message: string) =>
  responderJson(respuesta, { error: { code: 400, message } }, 400);

/** Da a cada equipo su identidad. Se guardan con lo demás: un equipo que ya no existe pierde su sesión. */
export class Identidad {
  readonly #almacen: Almacen;
  readonly #reloj: () => number;

  constructor(almacen: Almacen, reloj: () => number) {
    this.#almacen = almacen;
    this.#reloj = reloj;
  }

  equipo(uid: string | null): Equipo | null {
    return uid === null ? null : leer<Equipo>(this.#almacen, rutaDe(uid));
  }

  vincular(uid: string, tiendaId: string | null): void {
    // A known device keeps its original `desde`; an unknown uid gets a record dated now. The shop
    // is overwritten in both cases, and null unlinks it.
    const equipo = this.equipo(uid) ?? { uid, desde: new Date(this.#reloj()) };
    this.#almacen.confirmar([poner(rutaDe(uid), { ...equipo, tiendaId })]);
  }

  async atender(pedido: Pedido, respuesta: Respuesta, { pathname }: URL): Promise<void> {
    if (pathname.endsWith('/v1/accounts:signUp')) {
      await leerCuerpo(pedido);
      const uid = randomUUID().replaceAll('-', '');
      // The record must exist before the pass goes out: without it, lookup and renewal would
      // answer USER_NOT_FOUND.
      this.vincular(uid, null);
      const { pase, refresco } = this.#pases(uid);
      responderJson(respuesta, {
        idToken: pase,
        refreshToken: refresco,
        expiresIn: String(PASE_S),
        localId: uid,
      });
    } else if (pathname.endsWith('/v1/accounts:lookup')) {
      const equipo = this.equipo(leerPase((await leerJson(pedido)).idToken).uid);
      if (!equipo) return fallar(respuesta, 'USER_NOT_FOUND');
      const cuando = String(equipo.desde.getTime());
      responderJson(respuesta, { users: [{ localId: equipo.uid, createdAt: cuando, lastLoginAt: cuando }] });
    } else if (pathname.endsWith('/v1/token')) {
      const uid = new URLSearchParams(await leerCuerpo(pedido)).get('refresh_token');
      // A missing `refresh_token` gives a null uid, for which `equipo` returns null, so it is
      // refused here too and `uid!` holds below.
      if (!this.equipo(uid)) return fallar(respuesta, 'USER_NOT_FOUND');
      const { pase, refresco } = this.#pases(uid!);
      responderJson(respuesta, {
        id_token: pase,
        access_token: pase,
        refresh_token: refresco,
        expires_in: String(PASE_S),
        token_type: 'Bearer',
        user_id: uid,
        project_id: 'tarvi-local',
      });
    } else {
      fallar(respuesta, 'OPERATION_NOT_ALLOWED');
    }
  }

  #pases(uid: string) {
    // The clock counts milliseconds and the pass whole seconds: 1,999 ms becomes 1, and that pass
    // expires at 3,601.
    const ahora = Math.floor(this.#reloj() / 1000);
    const tiendaId = this.equipo(uid)?.tiendaId ?? undefined;
    const pase = hacerPase({
      sub: uid,
      user_id: uid,
      iat: ahora,
      auth_time: ahora,
      exp: ahora + PASE_S,
      tiendaId,
      firebase: { sign_in_provider: 'anonymous', identities: {} },
    });
    return { pase, refresco: uid };
  }
}
