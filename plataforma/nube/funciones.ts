/*
 * Routes a call to the handler named by the last segment of its path, once the caller has
 * identified itself, and answers with whatever the handler returns under `result`.
 */
import {
  Falla,
  leerJson,
  type Pedido,
  type Quien,
  quienPide,
  type Respuesta,
  responderJson,
} from './comun.ts';

/** Una función del servicio: recibe lo que mandó la página y quién es, y contesta o lanza una `Falla`. */
export type Funcion = (datos: Record<string, unknown>, quien: Quien) => unknown;

export class Funciones {
  readonly #tabla: Record<string, Funcion>;
  readonly #reloj: () => number;

  constructor(tabla: Record<string, Funcion>, reloj: () => number) {
    this.#tabla = tabla;
    this.#reloj = reloj;
  }

  async atender(pedido: Pedido, respuesta: Respuesta, { pathname }: URL): Promise<void> {
    const nombre = pathname.split('/').at(-1) ?? '';
    // Looking at own keys alone keeps inherited names such as `toString` from passing for a
    // function.
    const funcion = Object.hasOwn(this.#tabla, nombre) ? this.#tabla[nombre] : undefined;
    if (!funcion) throw new Falla('NOT_FOUND', `No hay una función ${nombre}.`);
    const { data } = await leerJson(pedido);
    const quien = quienPide(pedido.headers.authorization, this.#reloj());
    if (quien.uid === null) throw new Falla('UNAUTHENTICATED', 'Este equipo no se ha identificado.');
    const datos = typeof data === 'object' && data !== null ? (data as Record<string, unknown>) : {};
    // JSON drops undefined properties, so a handler that returns nothing is answered with an
    // explicit null.
    responderJson(respuesta, { result: (await funcion(datos, quien)) ?? null });
  }
}
