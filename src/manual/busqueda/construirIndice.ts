import { esRegistro } from '../../base/registro.ts';
import type { AjusteBuscable } from '../../reglas/configuracion/ajustesBuscables.datos.ts';
import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import type { Seccion } from '../../reglas/configuracion/secciones.ts';
import { pasoClic, pasoPestana } from '../guia/pasos.ts';
import { APARTADOS_DE_AJUSTES, DICHO_DE_AJUSTE } from './entradas/configuracion.datos.ts';
import { CLAVES_DE_SECCION, DICHO_DE_SECCION, ENTRADAS_DE_ACCION } from './entradas/entradas.ts';
import { Indice } from './indice.ts';
import { Preparada, prepararEntrada } from './prepararEntrada.ts';
import type { EntradaDeBusqueda } from './tipos.ts';

export interface DatosDelIndice {
  /** Las secciones que esta persona puede ver: lo de las demás no se encuentra. */
  modulos: readonly Pick<Seccion, 'id' | 'nombre' | 'desc'>[];
  puede?: (permiso: IdPermiso) => boolean;
  esDueno?: boolean;
  /** Cada quien entra con su contraseña: hay sesión que cerrar. */
  protegido?: boolean;
  /** En la configuración está el apartado de los respaldos. */
  conRespaldos?: boolean;
  productos?: readonly unknown[];
  clientes?: readonly unknown[];
  proveedores?: readonly unknown[];
  ajustes?: readonly AjusteBuscable[];
}

/**
 * Todo lo que esta persona puede encontrar. El primer paso da las secciones, sus acciones y los ajustes; lo de la tienda
 * puede tardar en una grande, así que va por partes.
 */
export function* construirIndice(datos: DatosDelIndice): Generator<Indice | undefined, Indice> {
  const { modulos, puede = () => true, esDueno = false, productos, clientes, proveedores } = datos;
  const fijas = entradasFijas(datos).map(prepararUnaVez);
  yield new Indice(fijas);
  const indice = new Indice(fijas);

  const nombreDe = (id: string) => modulos.find((modulo) => modulo.id === id)?.nombre;
  function* agregar(registros: readonly unknown[] | undefined, armar: ArmarEntrada) {
    for (const [i, registro] of (registros ?? []).entries()) {
      const entrada = esRegistro(registro) && registro.id ? entradaDeRegistro(registro, armar) : null;
      if (entrada) indice.agregar(entrada);
      if (i % POR_PASO === 0) yield undefined;
    }
  }
  const inventario = nombreDe('inventario');
  if (inventario) yield* agregar(productos, deProducto(inventario));
  const fiado = nombreDe('fiado');
  if (fiado) yield* agregar(clientes, deCliente(fiado));
  const abastecimiento = nombreDe('abastecimiento');
  if (abastecimiento && (esDueno || puede('proveedores')))
    yield* agregar(proveedores, deProveedor(abastecimiento));
  return indice;
}

/** Lo que no es de la tienda, una cosa en cada paso: así la primera búsqueda no espera a que se separen sus palabras. */
export function* prepararLoFijo(datos: DatosDelIndice): Generator<undefined, void> {
  // También deja sabido cómo suena cada palabra.
  const indice = new Indice();
  for (const entrada of entradasFijas(datos)) {
    indice.agregar(prepararUnaVez(entrada));
    yield;
  }
}

/** Entre un descanso y otro. */
const POR_PASO = 50;

/** Todo lo que la entrada de un registro toma de él. */
const LO_QUE_SE_BUSCA = ['id', 'nombre', 'sub', 'codigo', 'referencia'] as const;

/** Cada venta hace otra lista de productos, pero solo cambia cuántos quedan: se encuentran igual que antes. */
export const seEncuentranIgual = (antes: readonly unknown[], ahora: readonly unknown[]): boolean =>
  antes === ahora ||
  (antes.length === ahora.length && ahora.every((registro, i) => seEncuentraIgual(antes[i], registro)));

const seEncuentraIgual = (antes: unknown, ahora: unknown): boolean =>
  antes === ahora ||
  (esRegistro(antes) && esRegistro(ahora) && LO_QUE_SE_BUSCA.every((dato) => antes[dato] === ahora[dato]));

function entradasFijas({
  modulos,
  puede = () => true,
  esDueno = false,
  protegido = false,
  conRespaldos = false,
  ajustes = [],
}: DatosDelIndice): EntradaDeBusqueda[] {
  const nombres = new Map<string, string>(modulos.map(({ id, nombre }) => [id, nombre]));
  const secciones = modulos.map(
    ({ id, nombre, desc }): EntradaDeBusqueda => ({
      id: `mod-${id}`,
      tipo: 'seccion',
      titulo: nombre,
      k: `${desc} ${CLAVES_DE_SECCION.get(id) ?? ''}`,
      dicho: DICHO_DE_SECCION.get(id),
      modulo: id,
      pasos: [],
      ruta: [],
    }),
  );
  const acciones = ENTRADAS_DE_ACCION.filter(
    ({ modulo, permiso, soloDelDueno, conContrasenas }) =>
      (modulo === null || nombres.has(modulo)) &&
      (!permiso || esDueno || puede(permiso)) &&
      (!soloDelDueno || esDueno) &&
      (!conContrasenas || protegido),
  ).map((entrada) => ({
    ...entrada,
    ruta: [nombres.get(entrada.modulo ?? '') ?? '', ...entrada.pasos.map(({ rotulo }) => rotulo)].filter(
      Boolean,
    ),
  }));
  const configuracion = nombres.get('configuracion');
  const deAjustes = configuracion ? entradasDeAjustes(configuracion, conRespaldos, ajustes) : [];
  return [...secciones, ...acciones, ...deAjustes];
}

/** Secciones, acciones y ajustes son siempre los mismos, y abrir el buscador no espera. */
const fijas = new Map<string, Preparada>();

function prepararUnaVez(entrada: EntradaDeBusqueda): Preparada {
  const hecha = fijas.get(entrada.id) ?? prepararEntrada(entrada);
  fijas.set(entrada.id, hecha);
  return hecha;
}

function entradasDeAjustes(
  configuracion: string,
  conRespaldos: boolean,
  ajustes: readonly AjusteBuscable[],
): EntradaDeBusqueda[] {
  const seVe = (apartado: string) => apartado !== 'respaldo' || conRespaldos;
  const enApartado = (id: string) => {
    const apartado = APARTADOS_DE_AJUSTES.find((suyo) => suyo.id === id);
    const rotulo = apartado?.corto ?? apartado?.titulo ?? '';
    return {
      modulo: 'configuracion' as const,
      pasos: [pasoClic(`cfg-${id}`, rotulo)],
      ruta: [configuracion, rotulo],
    };
  };
  return [
    ...APARTADOS_DE_AJUSTES.filter(({ id }) => seVe(id)).map(
      ({ id, titulo, k, dicho }): EntradaDeBusqueda => ({
        id: `cfg-${id}`,
        tipo: 'sub',
        titulo,
        k,
        dicho,
        ...enApartado(id),
      }),
    ),
    ...ajustes
      .filter(({ s }) => seVe(s))
      .map(
        ({ s, t, k }): EntradaDeBusqueda => ({
          id: `aj-${s}-${t}`,
          tipo: 'ajuste',
          titulo: t,
          k,
          dicho: DICHO_DE_AJUSTE.get(t),
          ancla: `ajuste:${t}`,
          ...enApartado(s),
        }),
      ),
  ];
}

type Registro = Record<string, unknown>;
type ArmarEntrada = (registro: Registro, nombre: string) => EntradaDeBusqueda;

const textoDe = (valor: unknown): string => (typeof valor === 'string' ? valor : '');

const deProducto =
  (seccion: string): ArmarEntrada =>
  ({ id, sub, codigo }, titulo) => ({
    id: `prod-${id}`,
    tipo: 'producto',
    titulo,
    k: textoDe(sub),
    codigo: String(codigo ?? ''),
    modulo: 'inventario',
    pasos: [],
    destino: { modulo: 'inventario', productoId: String(id) },
    ruta: [seccion, 'Su renglón'],
  });

const deCliente =
  (seccion: string): ArmarEntrada =>
  ({ id, referencia }, titulo) => ({
    id: `cli-${id}`,
    tipo: 'cliente',
    titulo,
    k: 'ficha',
    modulo: 'fiado',
    pasos: [],
    destino: { modulo: 'fiado', clienteId: String(id) },
    // Dos que se llaman igual se distinguen por ella.
    ruta: [seccion, textoDe(referencia) || 'Su ficha'],
  });

const deProveedor =
  (seccion: string): ArmarEntrada =>
  ({ id }, titulo) => ({
    id: `prov-${id}`,
    tipo: 'proveedor',
    titulo,
    k: 'proveedor',
    modulo: 'abastecimiento',
    pasos: [pasoPestana('proveedores', 'Proveedores')],
    destino: { modulo: 'abastecimiento', vista: 'proveedores', proveedorId: String(id) },
    pideDestino: true,
    ruta: [seccion, 'Proveedores'],
  });

/** Un registro que cambia es otro objeto: mientras sea el mismo, su entrada ya está hecha. */
const hechas = new WeakMap<object, Preparada>();

function entradaDeRegistro(registro: Registro, armar: ArmarEntrada): Preparada | null {
  const hecha = hechas.get(registro);
  if (hecha) return hecha;
  const nombre = nombreDeRegistro(registro);
  if (!nombre) return null;
  const entrada = new Preparada(() => armar(registro, nombre), false);
  hechas.set(registro, entrada);
  return entrada;
}

const nombreDeRegistro = ({ nombre }: Registro): string =>
  typeof nombre === 'string' || typeof nombre === 'number' ? String(nombre).trim() : '';
