import { createHash, randomInt } from 'node:crypto';
import { negar } from './accesos/negativas.ts';
import { Registros } from './accesos/registros.ts';
import type { Almacen } from './almacen.ts';
import type { Quien } from './comun.ts';
import type { Funcion } from './funciones.ts';
import type { Identidad } from './identidad.ts';
import { borrar, leer, poner } from './registros.ts';

/** Sin I, O, 0 ni 1, que se confunden al copiar la llave a mano. */
const LETRAS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const PREFIJO = 'TRV';

interface LlaveGuardada {
  llave: string;
  creada: Date;
}

// Fuera de "tiendas/": ahí la leería cualquier equipo de la tienda, también el de un empleado.
const rutaDeTienda = (tiendaId: string) => `servicio_tiendas/${tiendaId}`;
const rutaDeLlave = (limpia: string) =>
  `servicio_llaves/${createHash('sha256').update(limpia).digest('hex')}`;

/** Quien la escribe a mano puede saltarse guiones, mayúsculas y el "TRV-" del principio. */
const limpiar = (llave: unknown): string =>
  String(llave ?? '')
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .replace(new RegExp(`^${PREFIJO}`), '');

function inventarLlave(): string {
  const letras = Array.from({ length: 24 }, () => LETRAS[randomInt(LETRAS.length)]).join('');
  // Al limpiarla no se sabría cuál "TRV" es el del principio.
  return letras.startsWith(PREFIJO) ? inventarLlave() : `${PREFIJO}-${letras.match(/.{4}/g)!.join('-')}`;
}

export class Llaves {
  readonly #almacen: Almacen;
  readonly #reloj: () => number;

  constructor(almacen: Almacen, reloj: () => number) {
    this.#almacen = almacen;
    this.#reloj = reloj;
  }

  ver(tiendaId: string): LlaveGuardada | null {
    return leer<LlaveGuardada>(this.#almacen, rutaDeTienda(tiendaId));
  }

  /** Deja una sola llave viva: la nueva mata a la anterior. Los equipos ya vinculados siguen dentro. */
  crear(tiendaId: string): LlaveGuardada {
    const anterior = this.ver(tiendaId);
    const nueva = { llave: inventarLlave(), creada: new Date(this.#reloj()) };
    this.#almacen.confirmar([
      ...(anterior ? [borrar(rutaDeLlave(limpiar(anterior.llave)))] : []),
      poner(rutaDeLlave(limpiar(nueva.llave)), { tiendaId }),
      poner(rutaDeTienda(tiendaId), nueva),
    ]);
    return nueva;
  }

  /** Apunta que con esa llave entró una computadora nueva; falso si ya van demasiadas. */
  admiteOtra(tiendaId: string, llave: unknown): boolean {
    return new Registros(this.#almacen, tiendaId).contar('computadora', limpiar(llave), this.#reloj());
  }

  tiendaDe(llave: unknown): string | null {
    return leer<{ tiendaId: string }>(this.#almacen, rutaDeLlave(limpiar(llave)))?.tiendaId ?? null;
  }
}

/** `exigirDueno` lanza una `Falla` si la tienda ya tiene contraseñas y la sesión no es de un dueño. */
export function funcionLlaveTienda(
  almacen: Almacen,
  llaves: Llaves,
  identidad: Identidad,
  exigirDueno: (quien: Quien, sesion: unknown) => void,
): Funcion {
  return ({ accion, datos }, quien) => {
    const { llave, sesion, renovar } = (datos ?? {}) as Record<string, unknown>;
    if (accion === 'entrar') {
      const tiendaId = llaves.tiendaDe(llave);
      const tienda = tiendaId && leer<{ nombre?: string }>(almacen, `tiendas/${tiendaId}`);
      if (!tienda) throw negar('LlaveInvalida');
      const yaEstaba = identidad.equipo(quien.uid)?.tiendaId === tiendaId;
      if (!yaEstaba && !llaves.admiteOtra(tiendaId, llave)) throw negar('DemasiadasComputadoras');
      identidad.vincular(quien.uid!, tiendaId);
      return { tiendaId, nombre: tienda.nombre ?? '' };
    }
    if (accion !== 'ver' && accion !== 'crear') throw negar('AccionDesconocida');
    if (!quien.tiendaId) throw negar('SinTienda');
    exigirDueno(quien, sesion);
    const actual = llaves.ver(quien.tiendaId);
    const guardada =
      accion === 'crear' && (!actual || renovar === true) ? llaves.crear(quien.tiendaId) : actual;
    return { llave: guardada?.llave ?? '', creada: guardada?.creada.getTime() ?? null };
  };
}
