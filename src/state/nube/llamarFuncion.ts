import { httpsCallable } from '@firebase/functions';
import { aTiempo } from '../aTiempo.ts';
import { estadoFirebase } from './ajustes.ts';
import { funcionesNube } from './conexion.ts';
import { identificarEquipo } from './identidad.ts';

/** Por qué no salió de esta computadora. */
type SinSalir = 'SinConfigurar' | 'SinRed' | 'SesionNoPermitida' | 'SinSesion';

/** Lo que pasó al llamar a una función de la nube. Cada quien lo cuenta con sus palabras. */
type Llamada =
  | { ok: true; datos: unknown }
  | { ok: false; codigo: SinSalir; motivo: string }
  | { ok: false; codigo: null; error: unknown };

/** Llama a una función de la nube. Nunca lanza un error. */
export async function llamarFuncion(nombre: string, peticion: object, esperaMs: number): Promise<Llamada> {
  const { motivo } = estadoFirebase();
  if (motivo) return { ok: false, codigo: 'SinConfigurar', motivo };
  // Sin internet, renovar el pase tarda medio minuto en fallar.
  if (!navigator.onLine) return { ok: false, codigo: 'SinRed', motivo: 'No hay internet en este equipo.' };
  async function llamar(): Promise<Llamada> {
    const equipo = await identificarEquipo();
    if (!equipo.ok) return equipo;
    const { data } = await httpsCallable(funcionesNube(), nombre, { timeout: esperaMs })(peticion);
    return { ok: true, datos: data };
  }
  try {
    // El plazo propio de la llamada no cuenta lo que tarda en renovarse el pase.
    return await aTiempo(llamar(), esperaMs);
  } catch (error) {
    return { ok: false, codigo: null, error };
  }
}
