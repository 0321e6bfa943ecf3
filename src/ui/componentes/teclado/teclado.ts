import { llevarCursor } from '../capas/focoEnCamino.ts';
import { deArriba } from '../capas/pilaDeCapas.ts';
import { olvidarCifra, pegarCifra, teclearCifra } from '../dinero/teclearCifra.ts';
import { campoEnfocado } from '../lector/campoDeRafaga.ts';
import { rafagaEnCurso } from '../lector/lector.ts';
import { atenderLector } from '../lector/reparto.ts';
import { esEnterDeMas, nadieLaTomo } from './enter.ts';
import { esEntregada } from './entregarTecla.ts';
import { formarTecla, hayQueEsperar, soloVieneSeccion } from './porLlegar.ts';

/*
 * Para qué es una tecla se decide aquí, y en ningún otro lado. El primero que la reconoce se la queda: el lector; lo que
 * ya se pidió y todavía no se ve; el campo o el botón con el cursor; lo que esté encima, si es Escape; la sección, y al
 * final los atajos.
 */

/** `todas`: antes que el campo. `seccion` y `atajo`: lo que nadie quiso antes. */
export type CualesTeclas = 'todas' | 'seccion' | 'atajo';
/** Se la queda con `preventDefault`. */
export type Oyente = (evento: KeyboardEvent) => void;

const oyentes: Readonly<Record<CualesTeclas, Set<Oyente>>> = {
  todas: new Set(),
  seccion: new Set(),
  atajo: new Set(),
};

export function oirTeclas(cuales: CualesTeclas, oir: Oyente): () => void {
  oyentes[cuales].add(oir);
  return () => void oyentes[cuales].delete(oir);
}

function repartir(cuales: CualesTeclas, evento: KeyboardEvent): void {
  for (const oir of [...oyentes[cuales]]) if (!evento.defaultPrevented) oir(evento);
}

/** Solas no escriben ni piden nada. */
const ACOMPANAN = new Set(['Shift', 'Control', 'Alt', 'AltGraph', 'Meta', 'CapsLock', 'Dead']);

const aprieta = ({ key, target }: KeyboardEvent): boolean =>
  (key === 'Enter' || key === ' ') && target instanceof HTMLButtonElement;

function antesDelCampo(evento: KeyboardEvent): void {
  if (ACOMPANAN.has(evento.key) || evento.isComposing) return;
  llevarCursor();
  const yaEspero = esEntregada(evento);
  if (!yaEspero) atenderLector(evento);
  repartir('todas', evento);
  if (evento.defaultPrevented) {
    evento.stopPropagation();
    return;
  }
  const espera = !yaEspero && hayQueEsperar() && !(aprieta(evento) && soloVieneSeccion());
  if (!espera && !esEnterDeMas(evento)) return;
  evento.preventDefault();
  evento.stopPropagation();
  if (espera) formarTecla(evento);
}

function despuesDelCampo(evento: KeyboardEvent): void {
  if (evento.defaultPrevented || evento.isComposing) return;
  const escapar = evento.key === 'Escape' && deArriba('alEscapar');
  if (escapar) {
    evento.preventDefault();
    // Sostenida no se lleva todas las ventanas.
    if (!evento.repeat) escapar();
  }
  repartir('seccion', evento);
  repartir('atajo', evento);
  if (evento.defaultPrevented) return;
  const foto = campoEnfocado();
  if (!foto) nadieLaTomo(evento);
  // La que esperó la escribe quien la entrega.
  else if (!esEntregada(evento)) teclearCifra(evento, foto);
}

window.addEventListener('keydown', antesDelCampo, true);
window.addEventListener('keydown', despuesDelCampo);
// De una tecla que el lector se quedó, a nadie le sirve saber que se soltó: repartirlo atrasaría al producto.
window.addEventListener('keyup', (evento) => rafagaEnCurso() && evento.stopPropagation(), true);
window.addEventListener('beforeinput', pegarCifra);
window.addEventListener('pointerdown', olvidarCifra, true);
