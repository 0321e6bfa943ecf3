/*
 * Builds the table row of one product in the batch edit: its cells, its notes and the change that
 * would be saved. The rules module works out the state from the product, the typed text and the
 * shared choice, and the code here turns that into text and inputs. Actions with a figure to type
 * get an input per product; the others just compare now and after. Typed text leaves through
 * `escribir`, so nothing is kept here.
 */
import type { ReactNode } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { NombresDeEdicion } from '../../../../reglas/productos/edicionCambios.ts';
import {
  type AccionDeLote,
  cambioDespues,
  type EleccionDeLote,
  type EscritoEnLote,
  type EstadoRenglonLote,
  estadoRenglonLote,
  type NotaDeCambio,
} from '../../../../reglas/productos/edicionDeVarios.ts';
import {
  cantidadDeProducto,
  unidadBaseProducto,
  unidadCorta,
} from '../../../../reglas/productos/unidades.ts';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import type { ColumnaDeLote } from '../../../compartido/productos/TablaDeLote.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';

const cifra = (titulo: string, ancho: number): ColumnaDeLote => ({ titulo, num: true, ancho });
const texto = (titulo: string): ColumnaDeLote => ({ titulo, ancho: 220 });

/**
 * Each list must match, in number and order, the cells built below for that action: four for price
 * and cost, three for the minimum and two for the choices made once for all.
 */
export const COLUMNAS_DE_EDICION: Readonly<Record<AccionDeLote['id'], readonly ColumnaDeLote[]>> = {
  precio: [
    cifra('Precio actual', 104),
    cifra('Precio nuevo', 128),
    cifra('Quedan', 90),
    cifra('Margen · te deja', 160),
  ],
  costo: [
    cifra('Costo actual', 104),
    cifra('Costo nuevo', 128),
    cifra('Precio', 90),
    cifra('Margen · te deja', 160),
  ],
  minimo: [cifra('Quedan', 110), cifra('Avisa con', 110), cifra('Avisar con', 140)],
  categoria: [texto('Ahora'), texto('Queda en')],
  proveedor: [texto('Ahora'), texto('Queda con')],
  acceso: [cifra('Ahora', 110), cifra('Queda', 110)],
};

interface DeQueDepende {
  accion: AccionDeLote;
  comun: EleccionDeLote;
  /**
   * `Required` because the name lookups are called below without checking that they exist.
   */
  nombres: Required<NombresDeEdicion>;
  oculta: (texto: string) => string;
  escribir: (texto: string) => void;
}

/** El renglón de un producto en la edición de varios: cómo está, lo que se le escribe y cómo queda. */
export function filaDeEdicion(p: Producto, escrito: EscritoEnLote, depende: DeQueDepende) {
  const { accion, comun, nombres } = depende;
  const estado = estadoRenglonLote(p, accion.id, escrito.texto, { comun, ahora: Date.now(), ...nombres });
  const { hecho, problema, parche, cambios, notas } = estado;
  // Null means there is nothing to warn about. Otherwise it is the figure the product had when the
  // text was written, and the note about it goes ahead of the others.
  const tenia = cambioDespues(p, accion.id, escrito);
  const cambio: NotaDeCambio[] =
    tenia === null
      ? []
      : [{ texto: `Cuando lo escribiste estaba en ${cifraDe(accion, tenia, p)}.`, cuidado: true }];
  // Notes marked `cuidado` become objects with the warning tone and the rest stay plain strings.
  // The cells depend on `accion.a`: if set, there is a figure to type; if not, the second cell
  // shows the result of the first change, or 'Sin cambio' when there is none.
  return {
    ...{ hecho, problema, parche, cambios, cambioDespues: tenia !== null },
    notas: [...cambio, ...notas].map(({ texto: nota, cuidado }) =>
      cuidado ? { texto: nota, tono: 'warn' as const } : nota,
    ),
    celdas: accion.a
      ? celdasPorEscribir(p, escrito.texto, estado, depende)
      : [comoEsta(accion.id, p, nombres), cambios[0]?.despues ?? 'Sin cambio'],
  };
}

const cifraDe = ({ a }: AccionDeLote, cifra: number, p: Producto): string =>
  a === 'dinero' ? formatearPesos(cifra) : cantidadDeProducto(cifra, p);

/** Lo que hoy tiene de lo que se elige para todos. */
function comoEsta(accion: AccionDeLote['id'], p: Producto, nombres: Required<NombresDeEdicion>): string {
  // `acceso` and `categoria` are answered first; anything else is read as the supplier, so a new
  // action chosen for all would need its own line here.
  if (accion === 'acceso') return p.fijo ? 'Sí' : 'No';
  if (accion === 'categoria') return nombres.categoria(p.categoria ?? '');
  return p.proveedorId ? nombres.proveedor(p.proveedorId) : 'Sin proveedor';
}

function celdasPorEscribir(
  p: Producto,
  valor: string,
  estado: EstadoRenglonLote,
  { accion: { id, titulo }, escribir, oculta }: DeQueDepende,
): ReactNode[] {
  // The cells are returned in an array, so the elements among them carry a key to keep React from
  // losing track of the input.
  const dinero = (
    <CampoDinero
      key="nuevo"
      aria-label={`${titulo} de ${p.nombre}`}
      value={valor}
      onChange={({ target }) => escribir(target.value)}
    />
  );
  const margen = <Margen key="margen" {...estado} oculta={oculta} />;
  const hay = cantidadDeProducto(p.stock, p);
  if (id === 'precio') return [formatearPesos(p.precio), dinero, hay, margen];
  if (id === 'costo') return [formatearPesos(p.costo), dinero, formatearPesos(p.precio), margen];
  // What remains is the minimum. A product without one shows as 0, and `entera` is set when the
  // product is counted by the piece.
  return [
    hay,
    cantidadDeProducto(p.minimo ?? 0, p),
    <CampoConUnidad
      key="nuevo"
      corta={unidadCorta(p)}
      entera={unidadBaseProducto(p) === 'pieza'}
      aria-label={`Mínimo de ${p.nombre}`}
      value={valor}
      onChange={({ target }) => escribir(target.value)}
    />,
  ];
}

/**
 * Without a margin there is just a dash, which doesn't go through `oculta`. A margin of 25 with a
 * null `deja` reads "25 %"; otherwise the amount in pesos follows. Only a negative margin gets the
 * warning tone, so 0 does not.
 */
const Margen = ({ margen, deja, oculta }: EstadoRenglonLote & Pick<DeQueDepende, 'oculta'>) => {
  if (margen === null) return '—';
  const dejaEnPesos = deja === null ? '' : ` · ${formatearPesos(deja)}`;
  return <span data-tono={margen < 0 ? 'warn' : undefined}>{oculta(`${margen} %${dejaEnPesos}`)}</span>;
};
