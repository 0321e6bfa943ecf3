/*
 * Shows the outcome of reviewing a sheet before anything is saved: the counts, the notes worth
 * reading, the rows that need a look and a sample of what will go in. It all derives from the
 * summary passed as props; the only state kept here is whether each list of rows is unfolded. The
 * same list component serves rejected, altered and repeated rows, and each use supplies its own
 * way of getting the reasons.
 */
import { useState } from 'react';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import {
  avisosParaLeer,
  type RenglonImportado,
  type ResumenImportacion,
} from '../../../../reglas/productos/importacion.ts';
import { useListaProgresiva } from '../../../componentes/comunes/useListaProgresiva.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconAlert, IconInfo, IconTag } from '../../../componentes/iconos/iconos.ts';

/**
 * How many items show before the rest is summed up: category names, rows per list, and the sample
 * of new products. The sample has no button to see more.
 */
const CATEGORIAS_A_LA_VISTA = 8;
const RENGLONES_A_LA_VISTA = 6;
const NUEVOS_A_LA_VISTA = 5;

/** Qué entra, qué se queda como está y qué no se puede, con su renglón y su razón. */
export function RevisionDeHoja(revision: ResumenImportacion) {
  const { filas, nuevos, repetidos, conError, conAviso, categoriasNuevas } = revision;
  // Filters the rows by state and keeps the order of the sheet, so the samples and lists below
  // follow it too.
  const son = (cual: RenglonImportado['estado']) => filas.filter(({ estado }) => estado === cual);
  const entran = son('nuevo');
  // Counted over the rows that will go in, so a repeated or rejected row with zero stock doesn't
  // add to the note.
  const sinExistencia = entran.filter(({ existencia }) => existencia === 0).length;
  const primeros = entran.slice(0, NUEVOS_A_LA_VISTA);
  return (
    <>
      <ul className="imp-cuentas">
        <li>
          <strong>{nuevos}</strong> se importan
        </li>
        <li>
          <strong>{repetidos}</strong> ya estaban y se dejan como están
        </li>
        <li data-tono={conError > 0 ? 'neg' : undefined}>
          <strong>{conError}</strong> no se pueden importar
        </li>
      </ul>
      {(categoriasNuevas.length > 0 || sinExistencia > 0 || conAviso > 0) && (
        <div className="imp-notas">
          {categoriasNuevas.length > 0 && (
            <p>
              <IconTag size={16} />
              {textoDeCategorias(categoriasNuevas)}
            </p>
          )}
          {sinExistencia > 0 && (
            <p>
              <IconAlert size={16} />
              {sinExistencia === 1
                ? '1 producto entra sin existencia: no se puede vender hasta que digas cuánto hay.'
                : `${sinExistencia} productos entran sin existencia: no se pueden vender hasta que digas cuánto hay de cada uno.`}
            </p>
          )}
          {conAviso > 0 && (
            <p>
              <IconInfo size={16} />
              {conAviso} {conAviso === 1 ? 'producto entra' : 'productos entran'} con una observación (casi
              siempre, que no traen costo). Se importan igual; su costo se pone después en Inventario.
            </p>
          )}
        </div>
      )}
      <RenglonesDeLaHoja
        malos
        titulo="Renglones que no se pueden importar"
        renglones={son('error')}
        porQue={({ errores }) => errores}
        mas="más con el mismo tipo de problema."
      />
      <RenglonesDeLaHoja
        titulo="Entran, pero no como venían"
        renglones={entran.filter((renglon) => avisosParaLeer(renglon).length > 0)}
        porQue={avisosParaLeer}
      />
      <RenglonesDeLaHoja
        titulo="Ya estaban, o se repiten en tu hoja"
        renglones={son('repetido')}
        porQue={avisosParaLeer}
      />
      {primeros.length > 0 && (
        <section className="imp-lista">
          <h4>Así van a entrar (los primeros)</h4>
          <ul>
            {primeros.map(({ renglon, nombre, existencia, unidad, costo, precio }) => (
              <li key={renglon}>
                <strong>{nombre}</strong>
                <small>
                  {formatearCantidad(existencia, unidad)}
                  {costo ? ` · cuesta ${formatearPesos(costo)}` : ''}
                </small>
                <b>{formatearPesos(precio)}</b>
              </li>
            ))}
          </ul>
        </section>
      )}
    </>
  );
}

/**
 * Names the first eight and counts the others: ten new categories give eight names and "y 2 más",
 * while exactly eight leave `resto` at 0 and no ending. The caller checks that the list isn't
 * empty, since the sentence makes no sense without a name.
 */
function textoDeCategorias(nuevas: readonly string[]): string {
  const nombres = nuevas.slice(0, CATEGORIAS_A_LA_VISTA).join(', ');
  const resto = nuevas.length - CATEGORIAS_A_LA_VISTA;
  const cuales = nuevas.length === 1 ? 'la categoría' : 'las categorías';
  return `Se crearán ${cuales}: ${nombres}${resto > 0 ? ` y ${resto} más` : ''}.`;
}

interface PropiedadesDeRenglones {
  titulo: string;
  renglones: readonly RenglonImportado[];
  /**
   * Gives the reasons for one row; they are joined with "; " on a single line, so an empty list
   * leaves that space blank.
   */
  porQue: (renglon: RenglonImportado) => readonly string[];
  malos?: boolean;
  /** Lo que sigue a "…y 12". */
  mas?: string;
}

/** Los que hay que mirar por su nombre, con su razón. */
function RenglonesDeLaHoja({ titulo, renglones, porQue, malos, mas = 'más.' }: PropiedadesDeRenglones) {
  // Both hooks run before the early return for an empty list. React needs the same hooks on each
  // draw, and a list can go from empty to full when a column is reassigned.
  const [todos, setTodos] = useState(false);
  // Folded, it asks for six rows; unfolded, for all of them. The hook's answer is the limit of the
  // slice below, and asking for more rows than exist is harmless there.
  const dibujados = useListaProgresiva(todos ? renglones.length : RENGLONES_A_LA_VISTA);
  // With 20 rows, six are shown and the button says "…y 14". With six or fewer this is 0 or
  // negative and there is no button. Once pressed, the button goes away and the list stays
  // unfolded.
  const resto = renglones.length - RENGLONES_A_LA_VISTA;
  if (renglones.length === 0) return null;
  return (
    <section className={`imp-lista imp-renglones ${malos ? 'imp-malos' : ''}`.trim()}>
      <h4>
        {malos && <IconAlert size={18} />}
        {titulo}
      </h4>
      <ul>
        {renglones.slice(0, dibujados).map((uno) => (
          <li key={uno.renglon}>
            <small>Renglón {uno.renglon}</small>
            {uno.nombre ? <strong>{uno.nombre}</strong> : <span>(sin nombre)</span>}
            <em>{porQue(uno).join('; ')}</em>
          </li>
        ))}
      </ul>
      {resto > 0 && !todos && (
        <Boton tipo="renglon-discreto" onClick={() => setTodos(true)}>
          …y {resto} {mas}
        </Boton>
      )}
    </section>
  );
}
