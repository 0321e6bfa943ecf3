import { esRegistro } from './registro.ts';
import type { Coleccion, ColeccionLista, DatosTienda } from './tipos/tienda.ts';

/** En este orden se leen y se guardan. */
export const COLECCIONES_LISTA: readonly ColeccionLista[] = [
  'productos',
  'clientes',
  'categorias',
  'solicitudes',
  'ventas',
  'mermas',
  'cancelaciones',
  'devoluciones',
  'gastos',
  'ingresos',
  'proveedores',
  'recepciones',
  'movimientos',
  'cortes',
  'movsCaja',
  'cifrasPrevias',
  'accesos',
  'eventosAcceso',
  'sesiones',
  'intercambios',
  'promociones',
  'bajas',
  'conteos',
  'devolucionesProveedor',
  'historialCambios',
  'restauraciones',
];

export const COLECCIONES_TIENDA: readonly Coleccion[] = [...COLECCIONES_LISTA, 'resumenes', 'caja', 'config'];

const LISTAS = new Set<string>(COLECCIONES_LISTA);
export const esLista = (campo: Coleccion): campo is ColeccionLista => LISTAS.has(campo);

type Es = (valor: unknown) => boolean;
type RegistroDe<C extends Coleccion> = C extends ColeccionLista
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
 * que abrieran. Un registro viejo puede no traer lo que se agregó después: eso no va aquí.
 */
const INDISPENSABLE: {
  readonly [C in Coleccion]?: { readonly [Campo in TodosLosCampos<RegistroDe<C>>]?: Es };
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
  accesos: { nombre: texto, ultimaEntrada: siHay(fecha) },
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
  devolucionesProveedor: { renglones: lista(registro) },
  historialCambios: { renglones: lista(registro) },
  restauraciones: { copia: fecha, empezo: fecha, avance: fecha, termino: siHay(fecha) },
  resumenes: { productos: siHay(registro) },
  caja: { desde: siHay(fecha) },
};

/** El primer campo que impide leer el registro de ese id; null si no hay ninguno. */
export function queLeFalta(campo: Coleccion, id: string, registro: object): string | null {
  if (esLista(campo) && (registro as { id?: unknown }).id !== id) return 'id';
  const indispensable = INDISPENSABLE[campo] as Readonly<Record<string, Es>> | undefined;
  for (const nombre in indispensable) {
    // Lo que se abre cuando alguien lo lee ya se revisó antes de doblarlo.
    const { get, value } = Object.getOwnPropertyDescriptor(registro, nombre) ?? {};
    if (!get && !indispensable[nombre]?.(value)) return nombre;
  }
  return null;
}
