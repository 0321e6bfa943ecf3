import type { ErrorDeNube } from '../errorDeNube.ts';
import { faltaAceptar } from '../legal/aceptacion.ts';
import { quienSube } from '../nube/subida.ts';

/** Reportes para soporte que esperan en esta computadora. */
interface ColaDeReportes<Reporte> {
  idDe(reporte: Reporte): string;
  leer(): readonly Reporte[];
  quitar(reporte: Reporte): void;
  subir(reporte: Reporte, tiendaId: string | null): Promise<void>;
  /** La nube no lo admite. */
  alRechazar(reporte: Reporte): void;
  alFallar(motivo: string): void;
}

/** Manda los reportes en orden, hasta el primero que no salga. Contesta cuántos llegaron. */
export function crearSubidaDeCola<Reporte>(cola: ColaDeReportes<Reporte>): () => Promise<number> {
  let subiendo = false;
  /** Los que ya salieron una vez sin que la nube contestara. */
  const sinRespuesta = new Set<string>();
  return async () => {
    // Nada sale de la computadora antes de que se acepte el aviso de privacidad.
    if (subiendo || cola.leer().length === 0 || faltaAceptar()) return 0;
    subiendo = true;
    let cuantos = 0;
    try {
      const equipo = await quienSube();
      if (!equipo) return 0;
      for (const reporte of cola.leer()) {
        try {
          await cola.subir(reporte, equipo.tiendaId);
          cuantos++;
        } catch (error) {
          const id = cola.idDe(reporte);
          if ((error as ErrorDeNube).code !== 'permission-denied') {
            sinRespuesta.add(id);
            break;
          }
          // Un reporte se escribe una sola vez: si rechaza el repetido, es que el primero llegó.
          if (sinRespuesta.has(id)) cuantos++;
          // No va a pasar nunca: que no detenga a los demás.
          else cola.alRechazar(reporte);
        }
        cola.quitar(reporte);
      }
    } catch (error) {
      cola.alFallar((error as Error).message);
    } finally {
      subiendo = false;
    }
    return cuantos;
  };
}
