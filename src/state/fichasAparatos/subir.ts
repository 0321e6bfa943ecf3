import { VERSION } from '../../base/version.ts';
import { faltaAceptar } from '../legal/aceptacion.ts';
import type { ErrorDeNube } from '../nube/errores.ts';
import { plataforma, quienSube, subirDocumento } from '../nube/subida.ts';
import { guardarFicha, leerColaFichas, quitarFicha } from './cola.ts';
import { datosDeFicha, type FichaConAjustes } from './ficha.ts';

/** Una ficha pesa mucho más que un reporte de falla. */
const ESPERA_FICHA_MS = 15_000;

let subiendo = false;

/** Manda las fichas en orden, hasta la primera que no salga. Contesta cuántas llegaron. */
export async function subirFichas(): Promise<number> {
  if (subiendo || leerColaFichas().length === 0 || faltaAceptar()) return 0;
  subiendo = true;
  let cuantas = 0;
  try {
    const equipo = await quienSube();
    if (!equipo) return 0;
    for (const ficha of leerColaFichas()) {
      const datos = datosDeFicha(ficha, equipo.tiendaId, { version: VERSION, plataforma: plataforma() });
      try {
        await subirDocumento(`aparatos_reportes/${ficha.folio}`, datos, 'creado', ESPERA_FICHA_MS);
        cuantas++;
      } catch (error) {
        if ((error as ErrorDeNube).code !== 'permission-denied') break;
        // No va a pasar nunca: que no detenga a las demás.
        console.warn('[fichas] rechazada por las reglas:', ficha.folio);
      }
      quitarFicha(ficha.folio);
    }
  } catch (error) {
    console.warn('[fichas] no se pudo subir:', (error as Error).message);
  } finally {
    subiendo = false;
  }
  return cuantas;
}

/** Deja la ficha lista para salir. Regresa su folio; null si no hubo dónde guardarla. */
export function encolarFicha(ficha: FichaConAjustes): string | null {
  const folio = guardarFicha(ficha);
  if (folio) setTimeout(subirFichas);
  return folio;
}
