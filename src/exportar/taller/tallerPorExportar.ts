/*
 * Turns the workshop document into what the export dialog needs: what is missing, a warning, the
 * earliest date, and how to compose and save. Saving runs in order: bring the sales, compose,
 * write the PDF; it answers with the text to show.
 */
import { nombreDeArchivo } from '../../base/nombreDeArchivo.ts';
import type { DocumentoReporte } from '../../base/tipos/reporte.ts';
import { tieneCambios } from '../../reglas/taller/arbol.ts';
import { fechaMasAntiguaTaller } from '../../reglas/taller/periodos.ts';
import { guardarPDF } from '../../state/guardarPDF.ts';
import { traerVentasDesde } from '../../state/publicar/traerVentas.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { graficaASvg } from '../../ui/compartido/mesa/aPapel/graficaASvg.ts';
import { componerDocumentoTaller } from '../../ui/compartido/taller/componerDocumentoTaller.ts';
import { cargarLibreriaGraficas } from '../../ui/componentes/grafica/cargarLibreriaGraficas.ts';
import { leerPaletaDeTema } from '../../ui/componentes/grafica/paleta.ts';
import type { HojaPorExportar } from '../dialogo/hojaPorExportar.ts';
import type { DocumentoEnUso } from './useDocumentoTaller.ts';

/** Lo que se armó en el taller, listo para guardarse. */
export function tallerPorExportar(
  { arbol, titulo, taller }: DocumentoEnUso,
  nombre: string,
): HojaPorExportar {
  // Worked out once per call, so the dialog and guardar use the same date.
  const desde = fechaMasAntiguaTaller(arbol, new Date());
  const componer = async (tienda: ValorTienda): Promise<DocumentoReporte> => {
    // Must be loaded before composing, because dibujar uses it to turn each chart into SVG.
    const libreria = await cargarLibreriaGraficas();
    return componerDocumentoTaller(tienda, arbol, {
      titulo,
      // El papel siempre usa la paleta clara.
      P: leerPaletaDeTema(),
      dibujar: (opcion, ancho, alto) => graficaASvg(libreria, opcion, ancho, alto),
    });
  };
  // Only a warning: it does not block saving, and is added after the success message.
  const aviso = tieneCambios(taller) ? 'La hoja abierta tiene cambios que no están en el PDF.' : undefined;
  return {
    aviso,
    falta: arbol.length === 0 ? 'Agrega algo al PDF desde el taller.' : null,
    desde,
    componer,
    async guardar(alPedirlo, medios) {
      const espera = 'Trayendo las ventas de esos periodos…';
      // Compose with the tienda returned here, not with alPedirlo, which may lack the older sales.
      const { tienda, falta } = await traerVentasDesde(desde, alPedirlo, medios, espera);
      // Stops before composing and gives the reason as the answer.
      if (falta) return falta;
      medios.avisar('Elige dónde guardar el archivo…');
      const documento = await componer(tienda);
      const guardado = await guardarPDF({ documento, nombre: nombreDeArchivo(nombre) || 'Reporte' });
      if (guardado.ok) return [`Reporte guardado en ${guardado.ruta}`, aviso].filter(Boolean).join('. ');
      // Cancelling is not a failure, so it answers with an empty text.
      return guardado.codigo === 'Cancelado' ? '' : `No pude guardar el PDF${guardado.motivo}`;
    },
  };
}
