import type { Acceso, EventoAcceso, TipoEventoAcceso } from '../../../src/base/tipos/accesos.ts';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import type { Almacen, Escritura } from '../almacen.ts';
import { borrar, leer, leerTodos, poner } from '../registros.ts';
import { type Guardada, huella } from './secretos.ts';

/** Las contraseñas de una persona. La temporal no quita la suya: un correo perdido no deja a nadie fuera. */
export interface Contrasenas {
  propia: Guardada | null;
  temporal: (Guardada & { hasta: number }) | null;
  /** La sesión que hizo el último cambio, para reconocerlo si lo repite. */
  cambiadaPor: string | null;
}

export interface SesionGuardada {
  id: string;
  accesoId: string;
  tiendaId: string;
  uid: string;
  hasta: number;
  origen: 'contrasena' | 'temporal' | 'codigo';
}

export interface Codigo {
  huella: string;
  hasta: number;
  intentos: number;
}

export interface Intentos {
  fallos: number;
  hasta: number;
}

const SESIONES = 'servicio_sesiones';
const SIN_CONTRASENAS: Contrasenas = { propia: null, temporal: null, cambiadaPor: null };

/**
 * Lo que el servicio guarda de una tienda. Las personas y sus eventos los leen todos sus equipos; lo
 * demás vive fuera de "tiendas/", donde ninguna página lee.
 */
export class Registros {
  readonly #almacen: Almacen;
  readonly #tiendaId: string;

  constructor(almacen: Almacen, tiendaId: string) {
    this.#almacen = almacen;
    this.#tiendaId = tiendaId;
  }

  #publica = (resto: string) => `tiendas/${this.#tiendaId}/${resto}`;
  #privada = (resto: string) => `servicio_tiendas/${this.#tiendaId}/${resto}`;

  confirmar(escrituras: Escritura[]): void {
    this.#almacen.confirmar(escrituras);
  }

  accesos = (): Acceso[] => leerTodos<Acceso>(this.#almacen, this.#publica('accesos'));
  acceso = (id: string): Acceso | null =>
    id ? leer<Acceso>(this.#almacen, this.#publica(`accesos/${id}`)) : null;

  /** `creado` va solo con uno nuevo; después conserva el suyo. */
  ponerAcceso(acceso: Acceso, creado?: number): Escritura {
    return poner(
      this.#publica(`accesos/${acceso.id}`),
      creado === undefined ? acceso : { ...acceso, __orden: creado },
    );
  }

  evento(
    tipo: TipoEventoAcceso,
    cuando: number,
    resto: Pick<EventoAcceso, 'nombre' | 'detalle'> = {},
  ): Escritura {
    const id = `ev_${crypto.randomUUID()}`;
    return poner(this.#publica(`eventosAcceso/${id}`), {
      id,
      tipo,
      hora: new Date(cuando),
      ...resto,
      __orden: cuando,
    });
  }

  empezada = (): boolean =>
    leer<{ iniciado?: boolean }>(this.#almacen, this.#publica('entorno/estado'))?.iniciado === true;

  identidad = (): { correo?: string; negocio?: string } =>
    leer<{ identidad?: object }>(this.#almacen, this.#publica('config/actual'))?.identidad ?? {};

  contrasenas = (accesoId: string): Contrasenas =>
    leer<Contrasenas>(this.#almacen, this.#privada(`contrasenas/${accesoId}`)) ?? SIN_CONTRASENAS;
  ponerContrasenas = (accesoId: string, contrasenas: Contrasenas): Escritura =>
    poner(this.#privada(`contrasenas/${accesoId}`), contrasenas);

  codigo = (accesoId: string): Codigo | null => leer(this.#almacen, this.#privada(`codigos/${accesoId}`));
  ponerCodigo = (accesoId: string, codigo: Codigo): Escritura =>
    poner(this.#privada(`codigos/${accesoId}`), codigo);
  quitarCodigo = (accesoId: string): Escritura => borrar(this.#privada(`codigos/${accesoId}`));

  /** Por computadora: un mostrador no puede dejar fuera a los demás. */
  intentos = (uid: string): Intentos =>
    leer(this.#almacen, this.#privada(`intentos/${uid}`)) ?? { fallos: 0, hasta: 0 };
  ponerIntentos = (uid: string, intentos: Intentos): Escritura =>
    poner(this.#privada(`intentos/${uid}`), intentos);

  /** Apunta una vez más algo que solo se puede unas cuantas veces por ventana; falso si ya no se puede. */
  contar(que: string, ahora: number): boolean {
    const ruta = this.#privada(`cuentas/${huella(que)}`);
    const veces = leer<{ veces: number[] }>(this.#almacen, ruta)?.veces ?? [];
    const recientes = veces.filter((cuando) => cuando > ahora - LIMITES_ACCESO.codigosVentanaMs);
    if (recientes.length >= LIMITES_ACCESO.codigosVentana) return false;
    this.confirmar([poner(ruta, { veces: [...recientes, ahora] })]);
    return true;
  }

  sesion = (pase: unknown): SesionGuardada | null =>
    typeof pase === 'string' && pase ? leer(this.#almacen, `${SESIONES}/${huella(pase)}`) : null;
  ponerSesion = (sesion: SesionGuardada): Escritura => poner(`${SESIONES}/${sesion.id}`, sesion);
  quitarSesion = (pase: unknown): Escritura => borrar(`${SESIONES}/${huella(String(pase))}`);

  /** Acaba con las sesiones de una persona, menos la que lo pide, y con las que ya vencieron. */
  quitarSesiones(accesoId: string | null, ahora: number, menos?: string): Escritura[] {
    return leerTodos<SesionGuardada>(this.#almacen, SESIONES)
      .filter(
        (s) =>
          s.hasta <= ahora || (s.tiendaId === this.#tiendaId && s.accesoId === accesoId && s.id !== menos),
      )
      .map(({ id }) => borrar(`${SESIONES}/${id}`));
  }
}
