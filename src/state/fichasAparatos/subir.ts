import { VERSION } from '../../base/version.ts';
import { crearSubidaDeCola } from '../incidencias/subirCola.ts';
import { plataforma, subirDocumento } from '../nube/subida.ts';
import { guardarFicha, leerColaFichas, quitarFicha } from './cola.ts';
import { datosDeFicha, type FichaConAjustes } from './ficha.ts';

/** Una ficha pesa mucho más que un reporte de falla. */
const ESPERA_FICHA_MS = 15_000;

export const subirFichas = crearSubidaDeCola({
  idDe: ({ folio }) => folio,
  leer: leerColaFichas,
  quitar: ({ folio }) => quitarFicha(folio),
  subir(ficha, tiendaId) {
    const datos = datosDeFicha(ficha, tiendaId, { version: VERSION, plataforma: plataforma() });
    return subirDocumento(`aparatos_reportes/${ficha.folio}`, datos, 'creado', ESPERA_FICHA_MS);
  },
  alRechazar: ({ folio }) => console.warn('[fichas] rechazada por las reglas:', folio),
  alFallar: (motivo) => console.warn('[fichas] no se pudo subir:', motivo),
});

/** Deja la ficha lista para salir. Regresa su folio; null si no hubo dónde guardarla. */
export function encolarFicha(ficha: FichaConAjustes): string | null {
  const folio = guardarFicha(ficha);
  if (folio) setTimeout(subirFichas);
  return folio;
}
