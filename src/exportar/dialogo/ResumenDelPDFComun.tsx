/*
 * Shows what the PDF will carry as it is being chosen: the period, the number of sections and
 * their list, with a button to preview the sheet. It only reads the derived report; the choices
 * are made in ConfigReporteComun. The list follows the order of SECCIONES_REPORTE, not the order
 * in which the boxes were ticked.
 */
import { contarCon } from '../../base/texto.ts';
import { SECCIONES_REPORTE } from '../../reglas/papel/secciones.datos.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { Panel } from '../../ui/componentes/datos/Panel.tsx';
import { IconEye } from '../../ui/componentes/iconos/iconos.ts';
import type { ReporteDerivado } from '../flujo-reporte/datos.ts';

interface PropiedadesDeResumen {
  d: ReporteDerivado;
  /**
   * Reachable only with a period and at least one section, because composing without a period
   * throws in useReporteComun.
   */
  onVer: () => void;
}

/** El índice del archivo. */
export const ResumenDelPDFComun = ({ d: { periodo, incluye }, onVer }: PropiedadesDeResumen) => (
  <Panel
    className="exp-resumen"
    titulo="Resumen del PDF"
    nota={
      <>
        {periodo ? (
          <>
            <strong>{periodo.titulo}</strong> · {periodo.detalle}
          </>
        ) : (
          'Todavía sin periodo'
        )}{' '}
        · {contarCon(incluye.length, 'sección')}
      </>
    }
  >
    {incluye.length > 0 ? (
      <ol>
        {SECCIONES_REPORTE.filter(({ id }) => incluye.includes(id)).map(({ id, titulo, detalle }) => (
          <li key={id}>
            <strong>{titulo}</strong>
            <small>{detalle}</small>
          </li>
        ))}
      </ol>
    ) : (
      <p>Marca a la izquierda lo que quieres que lleve.</p>
    )}
    <Boton icono={IconEye} disabled={!periodo || incluye.length === 0} onClick={onVer}>
      Ver cómo sale la hoja
    </Boton>
  </Panel>
);
