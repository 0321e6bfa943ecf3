import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

const CLAVE = 'tarvi.copia.porTirar';

/** La copia local ocupa demasiado o está dañada. Se tira la próxima vez que se abra y se pueda bajar otra. */
export const pedirOtraCopia = (): void => guardarLocal(CLAVE, '1');

export const hayQueTirarla = (): boolean => leerLocal(CLAVE) === '1';

export const yaSeTiro = (): void => guardarLocal(CLAVE, null);
