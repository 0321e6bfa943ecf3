/*
 * Builds the reports screen: one tab for a single period and another that sets period A against
 * period B, under a header whose title, date picker and Excel export follow the active tab. The
 * date ranges live in Reportes and go down as props, so a tab's content can unmount without losing
 * them; A and B are reset when the comparison is entered. The body shows a notice until sumado is
 * true. BotonExcel works on its own: it fetches the sales, builds the sheets and saves them, and a
 * problem returned along the way ends as a toast.
 */
import { useState } from 'react';
import { SUMANDO } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { armarLibroDelPeriodo, nombreArchivoReporte } from '../../../reglas/cifras/libro.ts';
import {
  diasDelPeriodo,
  nombreRango,
  type RangoFechas,
  rangoAnterior,
  rangoDeDias,
  rangoDeHoy,
} from '../../../reglas/periodo/periodo.ts';
import { dispararAtajo } from '../../../state/atajos/atajosDePanel.ts';
import { useMostrarPeriodo } from '../../../state/periodoALaVista.ts';
import { traerVentasDesde } from '../../../state/publicar/traerVentas.ts';
import { useStore, useTiendaAhora } from '../../../state/publicar/useStore.tsx';
import { SelectorPeriodo } from '../../compartido/periodo/SelectorPeriodo.tsx';
import { FichaDeProducto } from '../../compartido/productos/FichaDeProducto.tsx';
import { guardarLibro } from '../../compartido/productos/libros.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Pestanas } from '../../componentes/controles/Pestanas.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { EsperaDeGrafica } from '../../componentes/grafica/GraficaMesa.tsx';
import { SinPrisa } from '../../componentes/grafica/SinPrisa.tsx';
import { IconFile } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { PantallaComparacion } from './comparar/PantallaComparacion.tsx';
import { SelectorPeriodosAB } from './comparar/SelectorPeriodosAB.tsx';
import { TableroComparaciones } from './comparar/TableroComparaciones.tsx';
import { ElPeriodo } from './periodo/ElPeriodo.tsx';
import { ProductosVendidos } from './vendido/ProductosVendidos.tsx';
import './Reportes.css';

/**
 * as const keeps the ids as literal types. The tab state takes its type from them, so a new entry
 * here widens that type too.
 */
const PESTANAS = [
  { id: 'periodo', label: 'El periodo' },
  { id: 'comparar', label: 'Comparar periodos' },
] as const;

const MANERAS_DE_COMPARAR = [
  { id: 'normal', label: 'Comparación normal' },
  { id: 'avanzada', label: 'Comparación avanzada' },
] as const;

const elDeAntes = (rango: RangoFechas): RangoFechas => {
  const { desde, hasta } = rangoAnterior(rango, new Date());
  return rangoDeDias(desde, hasta);
};

/** Cómo le fue a la tienda en unos días, o en unos contra otros. */
export function Reportes() {
  const { asegurarHistorial, sumado } = useStore((t) => ({
    asegurarHistorial: t.asegurarHistorial,
    sumado: t.diasSumados,
  }));
  const [pestana, setPestana] = useState<(typeof PESTANAS)[number]['id']>('periodo');
  // Worked out once, on mount. The ahora below only feeds the title, so a change of hour doesn't
  // move the chosen range.
  const [rango, setRango] = useState(() => rangoDeHoy(new Date()));
  // Aquí, para que siga puesto al volver de comparar.
  const [rangoVendido, setRangoVendido] = useState(rango);
  // A and B have their own state, so changing them in the comparison leaves rango as it was for
  // the other tab.
  const [rangoA, setRangoA] = useState(rango);
  const [rangoB, setRangoB] = useState(() => elDeAntes(rango));
  const [manera, setManera] = useState<(typeof MANERAS_DE_COMPARAR)[number]['id']>('normal');
  const [ficha, setFicha] = useState<string | null>(null);
  const ahora = useAhora('hora');
  const dias = diasDelPeriodo(rango);
  const comparando = pestana === 'comparar';
  // While comparing, the period that gets exported is A. The Excel button and useMostrarPeriodo
  // receive this same value, so they agree on the dates.
  const exportado = comparando ? rangoA : rango;
  useMostrarPeriodo(exportado);

  const elegir = (otra: typeof pestana) => {
    // Cada vez que se entra a comparar se empieza por este periodo contra el de antes.
    if (otra === 'comparar' && !comparando) {
      // Kept in a variable because rangoB still holds the old range until the next render, and the
      // history request below needs the new one. Pressing the tab when it is already active skips
      // this block, so an A and B picked by hand stay put.
      const b = elDeAntes(rango);
      setRangoA(rango);
      setRangoB(b);
      // Asks for history back to the start of B, the earlier of the two. The ?. covers a call that
      // returns nothing to wait for, and the empty catch keeps a failure from becoming an
      // unhandled rejection. The tab changes without waiting for it.
      asegurarHistorial(b.desde)?.catch(() => {});
    }
    setPestana(otra);
  };
  return (
    <>
      <div className="rp-franja">
        <div className="rp-titulo">
          <h2>{comparando ? 'Comparar periodos' : nombreRango(rango, ahora)}</h2>
          <p>
            {comparando
              ? 'Lo que pasó en A contra lo que pasó en B'
              : dias > 1
                ? `${contarCon(dias, 'día')} · cambia el periodo con el calendario`
                : 'Cambia el periodo con el calendario'}
          </p>
        </div>
        <Pestanas tabs={PESTANAS} activa={pestana} onElegir={elegir} />
        {!comparando && <SelectorPeriodo rango={rango} onChange={setRango} />}
        <BotonExcel rango={exportado} />
        <Boton icono={IconFile} data-guia="rp-pdf" onClick={() => dispararAtajo('exportar-pdf')}>
          Exportar a PDF
        </Boton>
        <BotonAyuda seccion="reportes" soloIcono />
      </div>
      {!sumado ? (
        <Vacio title={SUMANDO}>Las ventas de tu tienda están llegando.</Vacio>
      ) : comparando ? (
        <>
          <SelectorPeriodosAB rangoA={rangoA} setRangoA={setRangoA} rangoB={rangoB} setRangoB={setRangoB} />
          <Pestanas tabs={MANERAS_DE_COMPARAR} activa={manera} onElegir={setManera} />
          {manera === 'normal' ? (
            <PantallaComparacion rangoA={rangoA} rangoB={rangoB} />
          ) : (
            <TableroComparaciones rangoA={rangoA} rangoB={rangoB} />
          )}
        </>
      ) : (
        <>
          <ElPeriodo rango={rango} />
          {/* Está desde que llega la página: quien la va a señalar espera a lo de adentro. */}
          <div data-guia="rp-vendido">
            <SinPrisa espera={<EsperaDeGrafica alto={700} />}>
              <ProductosVendidos rango={rangoVendido} setRango={setRangoVendido} abrirFicha={setFicha} />
            </SinPrisa>
          </div>
        </>
      )}
      <FichaDeProducto productoId={ficha} onClose={() => setFicha(null)} />
    </>
  );
}

/** El periodo en un libro de Excel, para el contador. */
function BotonExcel({ rango }: { rango: RangoFechas }) {
  // A function, not a snapshot: it is called when the export starts and again for the toast, which
  // may come much later.
  const storeActual = useTiendaAhora();
  const [ocupado, setOcupado] = useState(false);

  // Resolves to null when the book was saved, or to the message to show. If falta comes back it
  // stops before building anything, and the sheets are made from the tienda that traerVentasDesde
  // returns, not from the one handed to it.
  const guardar = async (): Promise<string | null> => {
    const { tienda, falta } = await traerVentasDesde(rango.desde, storeActual(), { storeActual });
    if (falta) return falta;
    // conCostos is the opposite of discreto, so in that mode the book is requested without costs.
    const hojas = armarLibroDelPeriodo(tienda, rango, { conCostos: !tienda.discreto, ahora: new Date() });
    const guardado = await guardarLibro(nombreArchivoReporte(rango), hojas);
    return guardado.ok ? null : guardado.error;
  };
  const exportar = async () => {
    if (ocupado) return;
    setOcupado(true);
    // finally frees the button whether guardar returns or throws; without it a failure would leave
    // it stuck on "Preparando…".
    const problema = await guardar().finally(() => setOcupado(false));
    if (problema) storeActual().toast(problema, 'bad');
  };
  return (
    <Boton
      data-guia="rp-excel"
      title="Las cifras de este periodo en un archivo de Excel, para tu contador"
      ocupado={ocupado}
      textoOcupado="Preparando…"
      onClick={exportar}
    >
      Excel
    </Boton>
  );
}
