import { estadoTutorial } from '../../state/tutorial/tutorial.ts';
import { esperarDeVerdad, modoRapido } from '../motor/ritmo.ts';
import { normalizarFrase } from '../pasos/frases.ts';
import { direccionDeVoz, duracionEstimada, idDeClip, manifiestoDeVoz } from './grabaciones.ts';

const FRASE_RAPIDA_MS = 20;
const ENTRE_FRASES_MS = 260;
const MIRAR_PAUSA_MS = 200;

const reproductor = typeof Audio === 'undefined' ? null : new Audio();
/** Termina la frase que se está diciendo. */
let acabarFrase: (() => void) | null = null;
let suena = false;

export const cortarFrase = (): void => {
  reproductor?.pause();
  acabarFrase?.();
};
export const pausarVoz = (): void => reproductor?.pause();
export const seguirVoz = (): void => {
  if (suena && !reproductor!.ended) void reproductor!.play().catch(() => {});
};
/** Por dónde va la grabación, en milisegundos; null si la frase va solo por tiempo. */
export const avanceDeVoz = (): number | null => (suena ? reproductor!.currentTime * 1000 : null);

/** Espera a que la frase se diga, con su grabación o, si no hay, lo que tardaría en leerse. */
export async function narrarFrase(texto: string): Promise<void> {
  const frase = normalizarFrase(texto);
  suena = false;
  if (!frase) return;
  if (modoRapido()) return esperarDeVerdad(FRASE_RAPIDA_MS);

  let cortada = false;
  acabarFrase = () => {
    cortada = true;
  };
  const archivo = (await manifiestoDeVoz()).get(idDeClip(frase))?.archivo;
  if (!cortada) await decir(frase, archivo);
  acabarFrase = null;
  await esperarDeVerdad(ENTRE_FRASES_MS);
}

const decir = (frase: string, archivo: string | undefined): Promise<void> =>
  new Promise((dicha) => {
    let reloj: ReturnType<typeof setTimeout> | undefined;
    const acabar = () => {
      clearTimeout(reloj);
      suena = false;
      if (reproductor) reproductor.onended = reproductor.onerror = null;
      dicha();
    };
    const alAcabarElTiempo = () => {
      if (estadoTutorial().pausado) reloj = setTimeout(alAcabarElTiempo, MIRAR_PAUSA_MS);
      else acabar();
    };
    const porTiempo = () => {
      if (reproductor) reproductor.onerror = null;
      suena = false;
      clearTimeout(reloj);
      reloj = setTimeout(alAcabarElTiempo, duracionEstimada(frase));
    };
    acabarFrase = acabar;
    if (!archivo || !reproductor) return porTiempo();
    reproductor.onended = acabar;
    reproductor.onerror = porTiempo;
    reproductor.src = direccionDeVoz(archivo);
    suena = true;
    // Pausar antes de que empiece a sonar también rechaza; eso no es que no se pueda.
    if (!estadoTutorial().pausado)
      reproductor.play().catch(() => suena && !estadoTutorial().pausado && porTiempo());
  });
