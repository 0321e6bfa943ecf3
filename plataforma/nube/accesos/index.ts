import type { Almacen } from '../almacen.ts';
import type { Buzon } from '../buzon.ts';
import type { Quien } from '../comun.ts';
import type { Funcion } from '../funciones.ts';
import { avisarComputadora, desactivarComputadora, reactivarComputadora } from './computadoras.ts';
import { type Contexto, conDueno, type Datos, type Operacion } from './contexto.ts';
import { entrar, recuperar, salir, verificarCodigo } from './entrada.ts';
import { crear, desactivar, editar, enviarContrasena, fijarContrasena, reactivar } from './equipo.ts';
import { negar } from './negativas.ts';
import { cambiarContrasena, cambiarCorreo } from './propio.ts';
import { Registros } from './registros.ts';

const OPERACIONES = new Map<unknown, Operacion>(
  Object.entries({
    entrar,
    recuperar,
    verificarCodigo,
    cambiarContrasena,
    cambiarCorreo,
    crear,
    fijarContrasena,
    enviarContrasena,
    editar,
    desactivar,
    reactivar,
    desactivarComputadora,
    reactivarComputadora,
    avisarComputadora,
    salir,
  }),
);

/** Quién entra a cada tienda y con qué contraseña. */
export class Accesos {
  readonly #almacen: Almacen;
  readonly #buzon: Buzon;
  readonly #reloj: () => number;
  readonly #filas = new Map<string, Promise<unknown>>();

  constructor(almacen: Almacen, buzon: Buzon, reloj: () => number) {
    this.#almacen = almacen;
    this.#buzon = buzon;
    this.#reloj = reloj;
  }

  readonly funcion: Funcion = ({ accion, datos }, quien) => {
    const operacion = OPERACIONES.get(accion);
    if (!operacion) throw negar('AccionDesconocida');
    // Salir sirve siempre: el pase puede ser de una tienda en la que este equipo ya no está.
    if (!quien.tiendaId && operacion !== salir) throw negar('SinTienda');
    return this.#enFila(quien.tiendaId ?? '', () => operacion(this.#contexto(quien, datos)));
  };

  /** Lanza una negativa si la tienda tiene contraseñas y la sesión no es de un dueño. */
  exigirDueno(quien: Quien, sesion: unknown): void {
    void conDueno(() => ({}))(this.#contexto(quien, { sesion }));
  }

  #contexto({ uid, tiendaId }: Quien, datos: unknown): Contexto {
    return {
      registros: new Registros(this.#almacen, tiendaId ?? ''),
      buzon: this.#buzon,
      ahora: this.#reloj(),
      uid: uid!,
      tiendaId: tiendaId ?? '',
      datos: typeof datos === 'object' && datos !== null ? (datos as Datos) : {},
    };
  }

  // Una operación a la vez por tienda: comparar contraseñas tarda, y mientras tanto otra podría
  // tomar el mismo correo, la misma contraseña o el último lugar.
  #enFila<T>(tiendaId: string, tarea: () => T | Promise<T>): Promise<T> {
    const turno = (this.#filas.get(tiendaId) ?? Promise.resolve()).then(tarea);
    this.#filas.set(
      tiendaId,
      turno.catch(() => {}),
    );
    return turno;
  }
}
