/*
 * Draws the table, figures and list elements of the sheet, cut and arranged to the space they have
 * on paper. Tables and figures start from the series of useDatosDeElemento, while a list runs its
 * own calculation through useCalculoDeElemento; all three show a waiting placeholder while the
 * result is null. renglonesQueCaben then trims the rows to the useful height, and TablaDeHoja
 * draws tables and lists alike. Figures skip that trimming and let acomodarCifras choose columns
 * and letter size for the box.
 */
import type { CSSProperties, ReactNode } from 'react';
import { acomodarCifras, acomodarTabla } from '../../../../base/hoja/acomodo.ts';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import type { CuentasTaller } from '../../../../reglas/taller/cuentas.ts';
import { filasDeLista } from '../../../../reglas/taller/listas.ts';
import { ALTO_TITULO_ELEMENTO } from '../../../../reglas/taller/papel/geometria.ts';
import { cifrasDeSeries, renglonesQueCaben, tablaDeSeries } from '../../../../reglas/taller/papel/tablas.ts';
import { SIN_DATOS } from '../../../../reglas/taller/textos.datos.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { EsperaDeGrafica } from '../../../componentes/grafica/GraficaMesa.tsx';
import { NombreDeSerie, type PropiedadesDeVistaDeElemento, VacioElemento } from './partes.tsx';
import { useCalculoDeElemento, useDatosDeElemento } from './useDatosDeElemento.ts';

/** Los renglones que van a caber en el papel, ni uno más. */
const altoUtil = ({ h, mostrarTitulo }: ElementoLienzo): number =>
  h * LIENZO.unidad - (mostrarTitulo === false ? 0 : ALTO_TITULO_ELEMENTO);

const anchoEnPapel = ({ w }: ElementoLienzo): number => w * LIENZO.unidad;

/**
 * The first cell of each row is its name: when nombres is given, that cell is the one replaced. A
 * null or absent total leaves out the footer, and an empty nota leaves out the note.
 */
interface PropiedadesDeTabla {
  el: ElementoLienzo;
  columnas: readonly string[];
  filas: readonly (readonly string[])[];
  total?: readonly string[] | null;
  nota: string;
  /** Lo que se ve en lugar de cada encabezado, o del nombre de cada renglón: ahí mismo se escribe. */
  encabezados?: readonly ReactNode[];
  nombres?: readonly ReactNode[];
}

/** En pantalla la letra de una tabla es más grande que en papel, si cabe: una hoja en una ventana chica se ve de lejos. */
const LETRA_CONTRA_PAPEL = 11 / 9.5;

/* Una tabla de la hoja: renglones fijos, sin orden ni botones, como va a salir. */
function TablaDeHoja({ el, nota, encabezados, nombres, ...tabla }: PropiedadesDeTabla) {
  const { columnas, filas, total } = tabla;
  // The widths are worked out from the plain strings, not from the editable names shown in their
  // place. Dividing by the ratio leaves room for the larger screen letter: a width of 600 is
  // arranged as if it were about 518.
  const { anchos, letra, pide } = acomodarTabla(tabla, anchoEnPapel(el) / LETRA_CONTRA_PAPEL);
  return (
    <>
      <table className="lz-tabla" style={{ '--letra': letra, '--pide': `${pide}em` } as CSSProperties}>
        <colgroup>
          {anchos.map((ancho, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: no cambian de lugar
            <col key={i} style={{ width: ancho }} />
          ))}
        </colgroup>
        <thead>
          <Renglon celdas={encabezados ?? columnas} encabezado />
        </thead>
        <tbody>
          {filas.map((celdas, i) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: no cambian de lugar
            <Renglon key={i} celdas={nombres ? [nombres[i], ...celdas.slice(1)] : celdas} />
          ))}
        </tbody>
        {total && (
          <tfoot>
            <Renglon celdas={total} />
          </tfoot>
        )}
      </table>
      {nota && <p className="lz-nota">{nota}</p>}
    </>
  );
}

const Renglon = ({ celdas, encabezado }: { celdas: readonly ReactNode[]; encabezado?: boolean }) => {
  const Celda = encabezado ? 'th' : 'td';
  return (
    <tr>
      {celdas.map((celda, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: no cambian de lugar
        <Celda key={i}>{encabezado ? <span>{celda}</span> : celda}</Celda>
      ))}
    </tr>
  );
};

/**
 * Turns the series into a table whose series names can be edited where they appear, be it the
 * header or the first column.
 */
export function VistaTabla({ el, activo, cambiar, accion }: PropiedadesDeVistaDeElemento) {
  const datos = useDatosDeElemento(el);
  if (!datos) return <EsperaDeGrafica alto="100%" />;
  const { series, etiquetas } = datos;
  if (series.length === 0)
    return (
      <VacioElemento
        texto={SIN_DATOS.tabla}
        boton="+ Agregar datos"
        onBoton={accion && (() => accion('agregar'))}
      />
    );
  const tabla = tablaDeSeries(datos);
  // The order of the spreads counts: the filas and nota from renglonesQueCaben replace those of
  // the full table, while the columns stay as they were.
  const escrita = { el, ...tabla, ...renglonesQueCaben(tabla, altoUtil(el)) };
  const nombres = series.map((serie) => (
    <NombreDeSerie key={serie.clave} el={el} serie={serie} activo={activo} cambiar={cambiar} />
  ));
  // With a single label each series is a row, so the names go in the first column. Otherwise each
  // series is a column, and the leading '' keeps the header aligned over the column of labels. As
  // rows, names are matched by position, so the trimmed rows must keep the order of the series
  // from the first one.
  return etiquetas.length === 1 ? (
    <TablaDeHoja {...escrita} nombres={nombres} />
  ) : (
    <TablaDeHoja {...escrita} encabezados={['', ...nombres]} />
  );
}

export function VistaCifras({ el, activo, cambiar, accion }: PropiedadesDeVistaDeElemento) {
  const datos = useDatosDeElemento(el);
  if (!datos) return <EsperaDeGrafica alto="100%" />;
  if (datos.series.length === 0)
    return (
      <VacioElemento
        texto={SIN_DATOS.cifras}
        boton="+ Agregar datos"
        onBoton={accion && (() => accion('agregar'))}
      />
    );
  const cifras = cifrasDeSeries(datos);
  // Only the texts of the values are measured; the height already leaves out the title when it is
  // shown.
  const { columnas, letra } = acomodarCifras(
    cifras.map(({ valor }) => valor),
    anchoEnPapel(el),
    altoUtil(el),
  );
  // Names and values come from two lists joined by index, so cifrasDeSeries has to keep the order
  // of datos.series.
  return (
    <dl className="lz-cifras" style={{ '--columnas': columnas, '--letra': `${letra}px` } as CSSProperties}>
      {datos.series.map((serie, i) => (
        <div key={serie.clave}>
          <dt>
            <NombreDeSerie el={el} serie={serie} activo={activo} cambiar={cambiar} />
          </dt>
          <dd>{cifras[i]?.valor}</dd>
        </div>
      ))}
    </dl>
  );
}

/**
 * Pauses before doing anything, so the first step costs nothing; filasDeLista then runs whole in
 * the next one.
 */
function* pasosDeLista(cuentas: CuentasTaller, el: ElementoLienzo) {
  yield;
  return filasDeLista(cuentas, el);
}

export function VistaLista({ el }: PropiedadesDeVistaDeElemento) {
  const lista = useCalculoDeElemento(el, pasosDeLista);
  if (!lista) return <EsperaDeGrafica alto="100%" />;
  // vacio is taken out because it only serves the empty case. total goes both to TablaDeHoja,
  // which draws it, and to renglonesQueCaben, along with the rows to be trimmed.
  const { columnas, total, vacio, ...entera } = lista;
  if (entera.filas.length === 0) return <VacioElemento texto={vacio || 'Nada que listar.'} />;
  return (
    <TablaDeHoja
      el={el}
      columnas={columnas}
      total={total}
      {...renglonesQueCaben({ ...entera, total }, altoUtil(el))}
    />
  );
}
