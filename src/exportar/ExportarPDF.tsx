import { useState } from 'react';
import { useAtajo } from '../state/atajos/atajosDePanel.ts';
import { DialogoExportarPDF } from './dialogo/DialogoExportarPDF.tsx';

/** Espera a que alguien pida sacar un reporte: la sección Reportes, por ejemplo. */
export function ExportarPDF() {
  const [abierto, setAbierto] = useState(false);
  useAtajo('exportar-pdf', () => setAbierto(true));
  return abierto && <DialogoExportarPDF cerrar={() => setAbierto(false)} />;
}
