import {
  alCambiarRendimiento,
  efectosVigentes,
  esAspectoLigero,
  rendimientoAhora,
} from './rendimientoVivo.ts';
import { alCambiarTono, tonoConVidrio, tonoVisible } from './tema.ts';

const siNo = (encendido: boolean) => (encendido ? 'on' : 'off');

/** La hoja de estilo lee la apariencia de estos atributos de la raíz. */
function escribirAtributos(): void {
  if (typeof document === 'undefined') return;
  const preferencias = rendimientoAhora();
  const tono = tonoVisible();
  const efectos = efectosVigentes(preferencias, tonoConVidrio(tono));
  Object.assign(document.documentElement.dataset, {
    anim: siNo(efectos.animaciones),
    vidrio: siNo(efectos.vidrio),
    sombras: siNo(efectos.sombras),
    rendimiento: esAspectoLigero(preferencias.aspecto) ? 'esencial' : 'alta',
    aspecto: preferencias.aspecto,
    tema: tono,
  });
}

// Es el primer suscriptor: quien mida colores al enterarse del cambio ya los encuentra puestos.
escribirAtributos();
alCambiarRendimiento(escribirAtributos);
alCambiarTono(escribirAtributos);
