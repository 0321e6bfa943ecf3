/*
 * Turns a piece of columns and rows into a table that can be sorted by its figures. The chosen
 * order is the only state: a click on a heading replaces it, and the rows are sorted again from
 * their arrival order on each render. Cells and totals go through the same writer, so both are
 * masked alike.
 */
import { useState } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { leerCifra } from '../../../../reglas/piezas/leerPieza.ts';
import type { Celda, ColumnaLista, PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { EsperaDeGrafica } from '../../../componentes/grafica/GraficaMesa.tsx';
import { SinPrisa } from '../../../componentes/grafica/SinPrisa.tsx';
import { type ColumnaDeTabla, type OrdenDeTabla, Tabla } from '../../../componentes/listas/Tabla.tsx';
import { SIN_NADA } from '../vacios.datos.ts';
import { Hueco } from '../vistas/marco.tsx';
import type { PropiedadesDeVista } from '../vistas/vista.ts';
import { TemaDelKit } from './TemaDelKit.tsx';

const FILAS_SIN_CORRER = 12;
const ALTO_MAXIMO = 360;

/**
 * lugar is the row's place before sorting. It serves as the key, so a row keeps its identity when
 * it moves.
 */
interface Fila {
  lugar: number;
  celdas: readonly Celda[];
}

export const TablaDePieza = (propiedades: PropiedadesDeVista<'tabla'>) => (
  <SinPrisa espera={<EsperaDeGrafica />}>
    <TablaOrdenable {...propiedades} />
  </SinPrisa>
);

function TablaOrdenable({ datos, discreto, oculta }: PropiedadesDeVista<'tabla'>) {
  // null means the rows stay as they came.
  const [orden, setOrden] = useState<OrdenDeTabla | null>(null);
  const { titulo, columnas, filas, totales, ocultas } = datos;

  // A missing cell is left blank, while a 0 is formatted like any other figure.
  const escribir = ({ formato, sensible }: ColumnaLista, valor: Celda | null | undefined) => {
    if (valor === null || valor === undefined) return '';
    const texto = formatearValor(valor, formato);
    return discreto && sensible ? oculta(texto) : texto;
  };
  // The first footer cell holds the label, so totales[0] is not used. After slice(1) the index
  // runs one behind, hence i + 1: column 2 arrives with i = 1 and reads totales[2].
  const pies = totales && [
    pieDelTotal(datos),
    ...columnas.slice(1).map((c, i) => escribir(c, totales[i + 1])),
  ];

  return (
    <TemaDelKit>
      <Tabla
        nombre={titulo}
        tamano="compacta"
        sinMarco
        alto={filas.length > FILAS_SIN_CORRER ? ALTO_MAXIMO : undefined}
        filas={ordenar(filas, orden)}
        clave={({ lugar }) => String(lugar)}
        orden={orden}
        alOrdenar={(id) => setOrden(siguienteOrden(orden, id))}
        queOrdena={(id) => decirOrden(siguienteOrden(orden, id))}
        columnas={columnas.map((columna, i): ColumnaDeTabla<Fila> => {
          // Text columns get no sort id, since sorting compares figures. Nor do masked ones, whose
          // order would tell which hidden figure is larger.
          const esTexto = columna.formato === 'texto';
          return {
            titulo: columna.titulo,
            lado: esTexto ? 'izquierda' : 'derecha',
            orden: esTexto || (discreto && columna.sensible) ? undefined : String(i),
            celda: ({ celdas }) => escribir(columna, celdas[i]),
            pie: pies?.[i],
          };
        })}
        vacio={<Hueco silueta="renglones">{SIN_NADA.tabla}</Hueco>}
      />
      {ocultas > 0 && <p className="kit-resto">y {ocultas} más en la pantalla de su módulo.</p>}
    </TemaDelKit>
  );
}

/**
 * With 40 in all and 25 rows here it reads "Total de los 40", so nobody expects the visible rows
 * to add up to it.
 */
const pieDelTotal = ({ cuantas, filas }: PiezaDe<'tabla'>): string =>
  cuantas > filas.length ? `Total de los ${cuantas}` : 'Total';

/** De menor a mayor, de mayor a menor y como venía. */
function siguienteOrden(orden: OrdenDeTabla | null, id: string): OrdenDeTabla | null {
  if (orden?.id !== id) return { id, desc: false };
  return orden.desc ? null : { id, desc: true };
}

function decirOrden(orden: OrdenDeTabla | null): string {
  // It receives the order that the next click would set, not the current one.
  if (!orden) return 'Quitar orden';
  return orden.desc ? 'Ordenar de mayor a menor' : 'Ordenar de menor a mayor';
}

function ordenar(filas: readonly Celda[][], orden: OrdenDeTabla | null): Fila[] {
  // map builds a new list, so the in-place sort below leaves the piece's own rows untouched. Ties
  // keep their arrival order in both directions.
  const lista = filas.map((celdas, lugar) => ({ lugar, celdas }));
  if (!orden) return lista;
  const columna = Number(orden.id);
  const signo = orden.desc ? -1 : 1;
  return lista.sort((a, b) => signo * (leerCifra(a.celdas[columna]) - leerCifra(b.celdas[columna])));
}
