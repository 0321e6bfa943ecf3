import { idConHora } from '../../base/ids.ts';
import { VERSION } from '../../base/version.ts';
import { guardarLocal, leerLocal } from '../memoriaLocal.ts';
import { plataforma } from '../nube/subida.ts';
import { esRuido, firmaDe, type Incidencia, LIMITES, recortar } from './incidencia.ts';
import { zonaActual } from './lugar.ts';

const LLAVE = 'tarvi.incidencias.cola';
const CABEN = 30;
const SIN_MENSAJE = 'Falla sin mensaje';
const REPITE_EN_MS = { grave: 60_000, leve: 10 * 60_000 };

export function leerCola(): Incidencia[] {
  try {
    const cola: unknown = JSON.parse(leerLocal(LLAVE) ?? '[]');
    return Array.isArray(cola) ? cola.filter((i) => typeof i?.id === 'string') : [];
  } catch {
    return [];
  }
}

const guardarCola = (cola: readonly Incidencia[]) => guardarLocal(LLAVE, JSON.stringify(cola.slice(-CABEN)));

/** Las que ya llegaron. Una falla que sigue pasando suma a la suya en vez de mandar una nueva cada vez. */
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

  const repetida = cola.findLast(esLaMisma) ?? entregadas.findLast(esLaMisma);
  if (repetida) {
    const sumada = { ...repetida, repeticiones: repetida.repeticiones + 1 };
    entregadas = entregadas.filter((otra) => otra !== repetida);
    guardarCola(cola.includes(repetida) ? cola.map((i) => (i === repetida ? sumada : i)) : [...cola, sumada]);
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
  return nueva;
}

/** Ya no hay que mandarla, salvo que la falla se haya repetido mientras salía. */
export function quitarDeCola(subida: Incidencia): void {
  const cola = leerCola();
  const quedo = cola.find((i) => i.id === subida.id);
  if (quedo && quedo.repeticiones !== subida.repeticiones) return;
  entregadas = [...entregadas, subida].slice(-CABEN);
  guardarCola(cola.filter((i) => i.id !== subida.id));
}
