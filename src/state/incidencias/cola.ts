import { idConHora } from '../../base/ids.ts';
import { comoRegistro } from '../../base/registro.ts';
import { VERSION } from '../../base/version.ts';
import { guardarLocal, leerListaLocal } from '../memoriaLocal.ts';
import { plataforma } from '../nube/subida.ts';
import { esRuido, firmaDe, type Incidencia, LIMITES, recortar } from './incidencia.ts';
import { zonaActual } from './lugar.ts';

const CLAVE = 'tarvi.incidencias.cola';
const CABEN = 30;
const SIN_MENSAJE = 'Falla sin mensaje';
const REPITE_EN_MS = { grave: 60_000, leve: 10 * 60_000 };

export const leerCola = (): Incidencia[] =>
  leerListaLocal(CLAVE).filter((i): i is Incidencia => typeof comoRegistro(i).id === 'string');

const guardarCola = (cola: readonly Incidencia[]) => guardarLocal(CLAVE, JSON.stringify(cola.slice(-CABEN)));

/** Las que ya llegaron. Lo que llegó no se cambia: si la falla sigue pasando, sus repeticiones van aparte. */
let entregadas: Incidencia[] = [];

export interface Falla {
  gravedad?: Incidencia['gravedad'];
  tipo?: string;
  mensaje?: string;
  pila?: string;
  donde?: string;
}

/** Deja el reporte en la cola. Regresa null si no era una falla o si es otra vez una reciente. */
export function encolar({
  gravedad = 'leve',
  tipo = 'error',
  mensaje = SIN_MENSAJE,
  pila,
  donde,
}: Falla): Incidencia | null {
  if (esRuido(mensaje)) return null;
  const zona = zonaActual();
  const lugar = recortar(donde ?? zona.donde, LIMITES.donde);
  const firma = firmaDe(lugar, mensaje);
  const ahora = Date.now();
  const cola = leerCola();
  const esLaMisma = (otra: Incidencia) =>
    otra.firma === firma && ahora - otra.ocurrio < REPITE_EN_MS[gravedad];

  const repetida = cola.findLast(esLaMisma);
  if (repetida) {
    const sumada = { ...repetida, repeticiones: repetida.repeticiones + 1 };
    guardarCola(cola.map((i) => (i === repetida ? sumada : i)));
    return null;
  }

  const nueva: Incidencia = {
    id: idConHora('inc', ahora),
    firma,
    gravedad,
    tipo: recortar(tipo, 20),
    donde: lugar,
    modulo: zona.modulo ?? '',
    mensaje: recortar(mensaje, LIMITES.mensaje) || SIN_MENSAJE,
    pila: recortar(pila, LIMITES.pila),
    version: recortar(VERSION, LIMITES.version),
    plataforma: recortar(plataforma(), LIMITES.plataforma),
    repeticiones: 1,
    ocurrio: ahora,
  };
  guardarCola([...cola, nueva]);
  // La repetida no sale enseguida: espera a la siguiente subida, y mientras tanto junta las que sigan.
  return entregadas.some(esLaMisma) ? null : nueva;
}

/** Ya no hay que mandarla. Las veces que se haya repetido mientras salía quedan en otra. */
export function quitarDeCola(subida: Incidencia): void {
  entregadas = [...entregadas, subida].slice(-CABEN);
  guardarCola(
    leerCola().flatMap((i) => {
      if (i.id !== subida.id) return [i];
      const faltan = i.repeticiones - subida.repeticiones;
      return faltan > 0 ? [{ ...i, id: idConHora('inc', Date.now()), repeticiones: faltan }] : [];
    }),
  );
}
