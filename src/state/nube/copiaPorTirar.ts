import { guardarLocal, leerLocal } from '../memoriaLocal.ts';

const LLAVE = 'tarvi.copia.porTirar';

/** La copia local ocupa demasiado o está dañada. Se tira la próxima vez que se abra y se pueda bajar otra. */
export const pedirOtraCopia = (): void => guardarLocal(LLAVE, '1');

export const hayQueTirarla = (): boolean => leerLocal(LLAVE) === '1';

export const yaSeTiro = (): void => guardarLocal(LLAVE, null);
