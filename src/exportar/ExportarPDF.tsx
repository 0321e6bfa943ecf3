import { lazy, Suspense, useState } from 'react';
import { useAtajo } from '../state/atajos/atajosDePanel.ts';

/** Pesa más que una sección: al abrir la tienda nadie lo espera. */
const DialogoExportarPDF = lazy(async () => ({
  default: (await import('./dialogo/DialogoExportarPDF.tsx')).DialogoExportarPDF,
}));

/** Espera a que alguien pida sacar un reporte: la sección Reportes, por ejemplo. */
export function ExportarPDF() {
  const [abierto, setAbierto] = useState(false);
  useAtajo('exportar-pdf', () => setAbierto(true));
  return (
    abierto && (
      <Suspense>
        <DialogoExportarPDF cerrar={() => setAbierto(false)} />
      </Suspense>
    )
  );
}
