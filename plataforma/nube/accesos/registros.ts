import type { Acceso, EventoAcceso, TipoEventoAcceso } from '../../../src/base/tipos/accesos.ts';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import type { Almacen, Escritura } from '../almacen.ts';
import { borrar, leer, leerTodos, poner } from '../registros.ts';
import { estaDesactivado } from '../reglas.ts';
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

const MINUTO = 60_000;
const HORA = 60 * MINUTO;
const { codigosVentana: veces, codigosVentanaMs: ventanaMs } = LIMITES_ACCESO;

/** Lo que solo se puede unas cuantas veces en cada rato, casi todo porque ayudaría a adivinar. */
const TOPES = {
  /** Códigos que se piden para un correo. */
  codigo: { veces, ventanaMs },
  /** Códigos equivocados para un correo, desde una computadora y desde todas. */
  codigoMaloAqui: { veces: 10, ventanaMs: 24 * HORA },
  codigoMalo: { veces: 30, ventanaMs: 24 * HORA },
  /** Entradas que borran los fallos de antes. */
  perdon: { veces, ventanaMs },
  cambioDeContrasena: { veces, ventanaMs },
  /** Computadoras nuevas con una misma llave: cada una trae intentos para adivinar una contraseña. */
  computadora: { veces: 10, ventanaMs: HORA },
  /**
   * Contraseñas equivocadas en todas las computadoras que no son de casa, juntas: quien tenga la llave puede traer las
   * que quiera. Así, una de cuatro cifras aguanta casi un año.
   */
  deAfuera: { veces: 30, ventanaMs: 24 * HORA },
  avisoDeAfuera: { veces: 1, ventanaMs: 24 * HORA },
  correo: { veces: 60, ventanaMs: HORA },
};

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

  /** null si la tienda no tiene esa computadora. */
  cambiarComputadora(id: string, cambios: object): Escritura | null {
    const ruta = this.#publica(`dispositivos/${id}`);
    const mascara = Object.keys(cambios).map((campo) => [campo]);
    return id && this.#almacen.leer(ruta) ? { ...poner(ruta, cambios), mascara } : null;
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

  /** En esa computadora ya entró alguien de la tienda, y no está desactivada: podría ser una robada. */
  esDeCasa = (uid: string): boolean =>
    leer(this.#almacen, this.#privada(`deCasa/${uid}`)) !== null &&
    !estaDesactivado({ uid, tiendaId: this.#tiendaId }, (ruta) => this.#almacen.leer(ruta)?.campos);
  ponerDeCasa = (uid: string, desde: number): Escritura =>
    poner(this.#privada(`deCasa/${uid}`), { desde: new Date(desde) });

  #cuenta(tope: keyof typeof TOPES, de: string, ahora: number) {
    const ruta = this.#privada(`cuentas/${huella(`${tope} ${de}`)}`);
    const veces = leer<{ veces: number[] }>(this.#almacen, ruta)?.veces ?? [];
    const recientes = veces.filter((cuando) => cuando > ahora - TOPES[tope].ventanaMs);
    return { ruta, recientes, cabe: recientes.length < TOPES[tope].veces };
  }

  cabe = (tope: keyof typeof TOPES, de: string, ahora: number): boolean => this.#cuenta(tope, de, ahora).cabe;

  /** Apunta una vez más; falso si ya no se puede. */
  contar(tope: keyof typeof TOPES, de: string, ahora: number): boolean {
    const { ruta, recientes, cabe } = this.#cuenta(tope, de, ahora);
    if (cabe) this.confirmar([poner(ruta, { veces: [...recientes, ahora] })]);
    return cabe;
  }

  /** La última no debía contar. */
  descontar(tope: keyof typeof TOPES, de: string, ahora: number): void {
    const { ruta, recientes } = this.#cuenta(tope, de, ahora);
    this.confirmar([poner(ruta, { veces: recientes.slice(0, -1) })]);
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
