import { abrirGuardadoFirme } from '../guardadoFirme.ts';

/** La copia que se está poniendo, guardada aquí: si se va la luz, al volver se sigue donde iba. */
export interface CopiaPendiente {
  /** La restauración a la que pertenece. */
  id: string;
  contenido: string;
}

/** Una por tienda. Sin ella, la copia se vuelve a elegir a mano. */
export const {
  guardar: guardarCopiaPendiente,
  leer: leerCopiaPendiente,
  olvidar: olvidarCopiaPendiente,
} = abrirGuardadoFirme<CopiaPendiente>('tarvi.restauracion', 'copias');
