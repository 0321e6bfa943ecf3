import { comoRegistro } from '../../base/registro.ts';
import { guardarLocal, leerListaLocal, leerLocal } from '../memoriaLocal.ts';
import { CLAVE_FICHAS } from './clave.ts';
import { esFolio, type FichaConAjustes, type FichaEnCola, nuevoFolio } from './ficha.ts';

const CABEN = 4;

/** Las fichas que esperan salir, de la más vieja a la más nueva. */
export const leerColaFichas = (): FichaEnCola[] =>
  leerListaLocal(CLAVE_FICHAS).filter(
    (ficha): ficha is FichaEnCola => typeof comoRegistro(ficha).folio === 'string',
  );

/** Contesta si cupo. */
function guardar(cola: readonly FichaEnCola[]): boolean {
  const texto = JSON.stringify(cola);
  guardarLocal(CLAVE_FICHAS, texto);
  return leerLocal(CLAVE_FICHAS) === texto;
}

/** Regresa el folio con que quedó; null si no hubo dónde guardarla. */
export function guardarFicha(ficha: FichaConAjustes): string | null {
  const folio = esFolio(ficha.folio) ? ficha.folio : nuevoFolio();
  const nueva = { ...ficha, folio };
  const cola = [...leerColaFichas().filter((otra) => otra.folio !== folio), nueva].slice(-CABEN);
  return guardar(cola) || guardar([nueva]) ? folio : null;
}

export const quitarFicha = (folio: string): boolean =>
  guardar(leerColaFichas().filter((ficha) => ficha.folio !== folio));
