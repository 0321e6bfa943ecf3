import { Panel, type PropiedadesDePanel } from '../../componentes/datos/Panel.tsx';

/** Una tarjeta del reporte. Por su clase y su título la señalan los tutoriales. */
export const PanelDeReporte = ({ className = '', ...panel }: PropiedadesDePanel) => (
  <Panel como="article" className={`rp-panel ${className}`.trim()} {...panel} />
);
