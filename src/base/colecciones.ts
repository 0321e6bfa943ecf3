import { esRegistro } from './registro.ts';
import type { Coleccion, ColeccionLista, DatosTienda } from './tipos/tienda.ts';

type Es = (valor: unknown) => boolean;
export type RegistroDe<C extends Coleccion> = C extends ColeccionLista
  ? DatosTienda[C][number]
  : C extends 'resumenes'
    ? DatosTienda[C][string]
    : DatosTienda[C];
type TodosLosCampos<R> = R extends unknown ? keyof R : never;

const fecha: Es = (valor) => valor instanceof Date && !Number.isNaN(valor.getTime());
const texto: Es = (valor) => typeof valor === 'string';
const registro: Es = esRegistro;
const lista =
  (es: Es): Es =>
  (valor) =>
    Array.isArray(valor) && valor.every(es);
const con =
  (campos: Readonly<Record<string, Es>>): Es =>
  (valor) =>
    esRegistro(valor) && Object.entries(campos).every(([campo, es]) => es(valor[campo]));
/** Puede faltar. */
const siHay =
  (es: Es): Es =>
  (valor) =>
    valor === undefined || valor === null || es(valor);

const dinero = {
  fechaRegistro: fecha,
  fechaInicio: siHay(fecha),
  pausas: siHay(lista(con({ desde: fecha, hasta: siHay(fecha) }))),
};

/**
 * Aquello sin lo que un registro no se puede leer: la pantalla que lo intentara se caería, en todas las cajas y cada vez
 * que abrieran. Un registro viejo puede no traer lo que se agregó después: eso no va aquí. En este orden se leen y se
 * guardan las colecciones.
 */
const INDISPENSABLE: {
  readonly [C in Coleccion]: { readonly [Campo in TodosLosCampos<RegistroDe<C>>]?: Es };
} = {
  productos: { nombre: texto },
  clientes: { nombre: texto, movimientos: lista(con({ fecha })) },
  categorias: { nombre: texto, subs: siHay(lista(texto)) },
  solicitudes: { menciones: lista(fecha) },
  ventas: {
    hora: fecha,
    lineas: lista(registro),
    pagos: lista(registro),
    cobros: siHay(lista(con({ fecha }))),
    sesion: siHay(fecha),
  },
  mermas: { hora: fecha },
  cancelaciones: { hora: fecha },
  devoluciones: { hora: fecha, efecto: siHay(lista(registro)), plan: siHay(registro), sesion: siHay(fecha) },
  gastos: dinero,
  ingresos: dinero,
  proveedores: { nombre: texto },
  recepciones: {
    fecha,
    fechaLimitePago: fecha,
    abonos: siHay(lista(con({ fecha }))),
    ajustes: siHay(lista(con({ fecha }))),
  },
  movimientos: { fecha },
  cortes: {
    hasta: fecha,
    desde: siHay(fecha),
    movimientos: siHay(lista(con({ hora: fecha }))),
    conteos: siHay(lista(con({ hora: fecha }))),
  },
  movsCaja: { hora: fecha, sesion: siHay(fecha) },
  cifrasPrevias: {},
  // Nunca se apartan: lo que les falte se completa al leerlos.
  accesos: {},
  eventosAcceso: { hora: fecha },
  sesiones: { entrada: fecha, salida: siHay(fecha) },
  intercambios: { plan: siHay(registro), cobros: siHay(lista(registro)) },
  promociones: {
    compra: lista(registro),
    premio: registro,
    tope: registro,
    cuando: con({ horario: registro }),
  },
  bajas: { salidas: lista(registro), foto: siHay(registro) },
  conteos: {},
  devolucionesProveedor: { renglones: lista(registro) },
  historialCambios: { renglones: lista(registro) },
  restauraciones: { copia: fecha, empezo: fecha, avance: fecha, termino: siHay(fecha) },
  resumenes: { productos: siHay(registro) },
  caja: { desde: siHay(fecha) },
  config: {},
};

export const COLECCIONES_TIENDA = Object.keys(INDISPENSABLE) as readonly Coleccion[];
export const esLista = (campo: Coleccion) => campo !== 'resumenes' && campo !== 'caja' && campo !== 'config';
export const COLECCIONES_LISTA: readonly ColeccionLista[] = COLECCIONES_TIENDA.filter(esLista);

/** El primer campo que impide leer el registro de ese id; null si no hay ninguno. */
export function queLeFalta(campo: Coleccion, id: string, registro: object): string | null {
  if (esLista(campo) && (registro as { id?: unknown }).id !== id) return 'id';
  const indispensable: Readonly<Record<string, Es>> = INDISPENSABLE[campo];
  for (const nombre in indispensable) {
    // Lo que se abre cuando alguien lo lee ya se revisó antes de doblarlo.
    const { get, value } = Object.getOwnPropertyDescriptor(registro, nombre) ?? {};
    if (!get && !indispensable[nombre]?.(value)) return nombre;
  }
  return null;
}
