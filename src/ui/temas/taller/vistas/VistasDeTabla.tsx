/*
 * Draws the tables, figures and lists of a sheet element. The three views follow one path: a hook
 * hands over the calculated data, null shows a waiting piece, an empty result shows a placeholder,
 * and anything else is rendered. Tables and lists are first cut to the height left under the title
 * and then share one plain table; figures are not cut.
 */
import type { ReactNode } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import type { CuentasTaller } from '../../../../reglas/taller/cuentas.ts';
import { filasDeLista } from '../../../../reglas/taller/listas.ts';
import { ALTO_TITULO_ELEMENTO } from '../../../../reglas/taller/papel/geometria.ts';
import { cifrasDeSeries, renglonesQueCaben, tablaDeSeries } from '../../../../reglas/taller/papel/tablas.ts';
import { SIN_DATOS } from '../../../../reglas/taller/textos.datos.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { EsperaDeGrafica } from '../../../piezas/grafica/GraficaMesa.tsx';
import { NombreDeSerie, type PropiedadesDeVistaDeElemento, VacioElemento } from './partes.tsx';
import { useCalculoDeElemento, useDatosDeElemento } from './useDatosDeElemento.ts';

/** Los renglones que van a caber en el papel, ni uno más. */
const altoUtil = ({ h, mostrarTitulo }: ElementoLienzo): number =>
  h * LIENZO.unidad - (mostrarTitulo === false ? 0 : ALTO_TITULO_ELEMENTO);

interface PropiedadesDeTabla {
  columnas: readonly ReactNode[];
  filas: readonly (readonly ReactNode[])[];
  /**
   * Null or absent leaves out the footer row.
   */
  total?: readonly string[] | null;
  nota: string;
}

/* Una tabla de la hoja: renglones fijos, sin orden ni botones, como va a salir. */
const TablaDeHoja = ({ columnas, filas, total, nota }: PropiedadesDeTabla) => (
  <>
    <table className="lz-tabla">
      <thead>
        <Renglon celdas={columnas} encabezado />
      </thead>
      <tbody>
        {filas.map((celdas, i) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: no cambian de lugar
          <Renglon key={i} celdas={celdas} />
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

const Renglon = ({ celdas, encabezado }: { celdas: readonly ReactNode[]; encabezado?: boolean }) => {
  // The capital letter matters: JSX would take a lowercase name as a literal tag instead of this
  // variable.
  const Celda = encabezado ? 'th' : 'td';
  return (
    <tr>
      {celdas.map((celda, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: no cambian de lugar
        <Celda key={i}>{celda}</Celda>
      ))}
    </tr>
  );
};

export function VistaTabla({ el, activo, cambiar, accion }: PropiedadesDeVistaDeElemento) {
  const datos = useDatosDeElemento(el);
  // Null lasts only until the first result; later recalculations keep the previous numbers in
  // view.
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
  const { columnas, total, ...entera } = tablaDeSeries(datos);
  const { filas, nota } = renglonesQueCaben({ ...entera, total }, altoUtil(el));
  const nombres = series.map((serie) => (
    <NombreDeSerie key={serie.clave} el={el} serie={serie} activo={activo} cambiar={cambiar} />
  ));
  // With a single label each series is a row, so its editable name replaces the first cell; names
  // pair by index, so rows must keep the order of the series. With several labels the series
  // become columns: two series give three headings, the first one blank over the labels.
  return etiquetas.length === 1 ? (
    <TablaDeHoja
      columnas={columnas}
      filas={filas.map((fila, i) => [nombres[i], ...fila.slice(1)])}
      nota={nota}
    />
  ) : (
    <TablaDeHoja columnas={['', ...nombres]} filas={filas} total={total} nota={nota} />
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
  // Figures pair with series by position; a missing one leaves its value blank.
  const cifras = cifrasDeSeries(datos);
  return (
    <dl className="lz-cifras">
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

function* pasosDeLista(cuentas: CuentasTaller, el: ElementoLienzo) {
  // Gives the time budget a place to stop, since the list itself is one indivisible step. With 7
  // of the 8 ms used, a pause reached at 8 leaves the list to the queue; if time remains, it is
  // computed during the same draw.
  yield;
  return filasDeLista(cuentas, el);
}

export function VistaLista({ el }: PropiedadesDeVistaDeElemento) {
  const lista = useCalculoDeElemento(el, pasosDeLista);
  if (!lista) return <EsperaDeGrafica alto="100%" />;
  const { columnas, total, vacio, ...entera } = lista;
  // Checked before cutting to height, so this message means there are no rows, not that none fit.
  if (entera.filas.length === 0) return <VacioElemento texto={vacio || 'Nada que listar.'} />;
  return (
    <TablaDeHoja
      columnas={columnas}
      total={total}
      {...renglonesQueCaben({ ...entera, total }, altoUtil(el))}
    />
  );
}
