import { COLECCIONES_TIENDA, queLeFalta } from '../../base/colecciones.ts';
import { esRegistro, sinMarcas } from '../../base/registro.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { loQueDeben } from '../clientes/saldo.ts';

export const FORMATO = 'tarvi-respaldo';
const VERSION = 1;

type SinRespaldar = 'accesos' | 'eventosAcceso' | 'sesiones' | 'restauraciones';
type Respaldada = Exclude<Coleccion, SinRespaldar>;

/** Los accesos y sus sesiones nunca salen en una copia; tampoco las veces que se restauró otra. */
const SIN_RESPALDAR = new Set<Coleccion>([
  'accesos',
  'eventosAcceso',
  'sesiones',
  'restauraciones',
] satisfies SinRespaldar[]);

export const COLECCIONES_RESPALDO = COLECCIONES_TIENDA.filter(
  (coleccion): coleccion is Respaldada => !SIN_RESPALDAR.has(coleccion),
);

export type DatosRespaldados = Partial<Pick<DatosTienda, Respaldada>>;

const REGISTROS_UNICOS = new Set<string>(['resumenes', 'caja', 'config']);

export interface Respaldo {
  tiendaId: string | null;
  negocio: string;
  creado: Date;
  /** Desde cuándo están completas sus ventas; null si las trae todas. */
  ventasDesde: Date | null;
  datos: DatosRespaldados;
}

export type FallaDeRespaldo = 'Ilegible' | 'NoEsRespaldo' | 'VersionNueva' | 'OtraTienda' | 'Danado';

/**
 * El texto de una copia, por partes que se juntan sin nada en medio. De un tirón, el de una tienda grande
 * congelaría la pantalla varios segundos: quien lo escribe descansa entre una y otra.
 */
export function* partesDeRespaldo({
  tiendaId,
  negocio,
  datos,
  ventasDesde = null,
  ahora,
}: {
  tiendaId?: string | null;
  negocio?: string;
  datos: DatosRespaldados;
  ventasDesde?: Date | null;
  ahora: Date;
}): Generator<string> {
  const ficha = {
    formato: FORMATO,
    version: VERSION,
    tiendaId: tiendaId ?? null,
    negocio: negocio ?? '',
    creado: ahora,
    ventasDesde,
  };
  yield `${JSON.stringify(ficha).slice(0, -1)},"datos":{`;
  let antes = '';
  for (const coleccion of COLECCIONES_RESPALDO) {
    const valor = datos[coleccion];
    if (valor === undefined || valor === null) continue;
    yield `${antes}${JSON.stringify(coleccion)}:`;
    yield* coleccion === 'caja' || coleccion === 'config' ? [escribir(valor)] : unoPorUno(valor);
    antes = ',';
  }
  yield '}}';
}

const escribir = (registro: object | null): string => JSON.stringify(registro && sinMarcas(registro));

/** El JSON de una lista de registros, o de los que van por su clave, como los resúmenes de cada día. */
function* unoPorUno(valor: object): Generator<string> {
  let antes = '';
  if (Array.isArray(valor)) {
    yield '[';
    for (const registro of valor) {
      yield antes + escribir(registro);
      antes = ',';
    }
    yield ']';
    return;
  }
  yield '{';
  for (const [clave, registro] of Object.entries(valor)) {
    if (registro === undefined) continue;
    yield `${antes}${JSON.stringify(clave)}:${escribir(registro)}`;
    antes = ',';
  }
  yield '}';
}

const INSTANTE = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}\.\d{3}Z$/;

/** Los instantes escritos vuelven a ser fechas; lo demás queda igual. */
export function revivirFechas(valor: unknown): unknown {
  if (typeof valor === 'string') {
    if (!INSTANTE.test(valor)) return valor;
    const fecha = new Date(valor);
    return Number.isNaN(fecha.getTime()) ? valor : fecha;
  }
  if (Array.isArray(valor)) return valor.map(revivirFechas);
  if (!esRegistro(valor)) return valor;
  return Object.fromEntries(Object.entries(valor).map(([campo, v]) => [campo, revivirFechas(v)]));
}

const leerFecha = (valor: unknown): Date | null => {
  const fecha = typeof valor === 'string' || typeof valor === 'number' ? new Date(valor) : null;
  return fecha && !Number.isNaN(fecha.getTime()) ? fecha : null;
};

/** Los veinte que la nube acepta en un registro, él y su lista. Con miles, leerla tiraría la página. */
const NIVELES = 22;

const cabeEn = (niveles: number, valor: unknown): boolean =>
  typeof valor !== 'object' ||
  valor === null ||
  (niveles > 0 && Object.values(valor).every((v) => cabeEn(niveles - 1, v)));

const coleccionSana = (nombre: string, valor: unknown): boolean =>
  cabeEn(NIVELES, valor) &&
  (REGISTROS_UNICOS.has(nombre)
    ? esRegistro(valor)
    : Array.isArray(valor) && valor.every((r) => esRegistro(r) && r.id !== null && r.id !== undefined));

/** Un registro dañado no impide volver a lo demás. Puesto en la tienda, ninguna caja lo mostraría. */
function loQueSeLee(coleccion: Respaldada, valor: object): object | undefined {
  if (Array.isArray(valor)) return valor.filter((uno) => !queLeFalta(coleccion, uno.id, uno)).map(sinMarcas);
  if (coleccion !== 'resumenes') return queLeFalta(coleccion, 'actual', valor) ? undefined : sinMarcas(valor);
  const dias = Object.entries(valor).filter(
    ([dia, suyo]) => esRegistro(suyo) && !queLeFalta(coleccion, dia, suyo),
  );
  return Object.fromEntries(dias.map(([dia, suyo]) => [dia, sinMarcas(suyo)]));
}

export function validarRespaldo(
  texto: string | null | undefined,
  { tiendaId = null }: { tiendaId?: string | null } = {},
): { ok: true; respaldo: Respaldo } | { ok: false; codigo: FallaDeRespaldo } {
  const falla = (codigo: FallaDeRespaldo) => ({ ok: false as const, codigo });
  let copia: unknown;
  try {
    copia = JSON.parse(texto ?? '');
  } catch {
    return falla('Ilegible');
  }
  if (!esRegistro(copia) || copia.formato !== FORMATO || !esRegistro(copia.datos))
    return falla('NoEsRespaldo');
  if (copia.version !== VERSION) return falla('VersionNueva');
  if (tiendaId && copia.tiendaId !== tiendaId) return falla('OtraTienda');

  const datos: Record<string, unknown> = {};
  for (const coleccion of COLECCIONES_RESPALDO) {
    if (!(coleccion in copia.datos)) continue;
    const valor = copia.datos[coleccion];
    if (!coleccionSana(coleccion, valor)) return falla('Danado');
    datos[coleccion] = loQueSeLee(coleccion, revivirFechas(valor) as object);
  }
  const creado = leerFecha(copia.creado);
  if (!datos.productos || !datos.config || !creado) return falla('Danado');
  return {
    ok: true,
    respaldo: {
      tiendaId: typeof copia.tiendaId === 'string' ? copia.tiendaId : null,
      negocio: typeof copia.negocio === 'string' ? copia.negocio : '',
      creado,
      ventasDesde: leerFecha(copia.ventasDesde),
      datos: datos as DatosRespaldados,
    },
  };
}

const instanteDe = (venta: Venta): number => {
  const t = new Date(venta.hora).getTime();
  return Number.isFinite(t) ? t : 0;
};

/** Lo que la copia decía que se debía ya no puede saberse de una venta que ella no trae. */
const comoPagada = (venta: Venta): Venta =>
  venta.fiado > 0 ? { ...venta, fiado: 0, cobrado: venta.total, gananciaRealizada: venta.ganancia } : venta;

/** Los datos que quedan al restaurar: los de la copia, más las ventas de antes de que ella empezara. */
export function fundirVentasRespaldo(respaldo: Respaldo, actual: DatosRespaldados): DatosRespaldados {
  const { datos, ventasDesde } = respaldo;
  if (!datos.ventas || !ventasDesde) return datos;
  const suyas = new Set(datos.ventas.map((v) => v.id));
  const anteriores = (actual.ventas ?? [])
    .filter((v) => !suyas.has(v.id) && instanteDe(v) < ventasDesde.getTime())
    .map(comoPagada);
  const ventas = [...datos.ventas, ...anteriores].sort((a, b) => instanteDe(b) - instanteDe(a));
  return { ...datos, ventas };
}

/** Cuántas ventas de hoy no quedarían. */
export function ventasQueSePerderian(respaldo: Respaldo, actual: DatosRespaldados): number {
  const hoy = actual.ventas ?? [];
  const quedan = new Set((fundirVentasRespaldo(respaldo, actual).ventas ?? hoy).map((v) => v.id));
  return hoy.filter((v) => !quedan.has(v.id)).length;
}

export interface ResumenRespaldo {
  productos: number;
  clientes: number;
  ventas: number;
  cortes: number;
  ultimaVenta: Date | null;
  deben: Pesos;
  cajaAbierta: boolean;
}

export function resumirRespaldo(datos: DatosRespaldados): ResumenRespaldo {
  const { productos = [], clientes = [], ventas = [], cortes = [], caja } = datos;
  const ultima = ventas.reduce((mayor, v) => Math.max(mayor, instanteDe(v)), 0);
  return {
    productos: productos.length,
    clientes: clientes.length,
    ventas: ventas.length,
    cortes: cortes.length,
    ultimaVenta: ultima > 0 ? new Date(ultima) : null,
    deben: loQueDeben(clientes),
    cajaAbierta: caja?.abierta === true,
  };
}
