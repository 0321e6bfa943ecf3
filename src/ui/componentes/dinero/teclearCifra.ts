import { ponerValorNativo } from '../comunes/campos.ts';
import { campoEnfocado, type FotoDeCampo, reescribirTeclas, todoElegido } from '../lector/campoDeRafaga.ts';
import { pitidoDeError } from '../lector/pitido.ts';
import { digitoFisico } from '../lector/rafaga.ts';
import { leerCifraEscrita, leerTecleado, type QueSeEscribe, type TeclaDeCifra } from './leerTecleado.ts';

/** Lo que en cada campo se escribe sin que cambie la cifra. Lo demás que no la cambie suena. */
const SIN_SONAR: Readonly<Partial<Record<QueSeEscribe, RegExp>>> = {
  pesos: /^\$$/,
  porcentaje: /%$/,
  cantidad: /[\d /][/ ]$/,
};

/** Nada, si no es de cifras. */
export const queSeEscribe = (campo: EventTarget | null): QueSeEscribe | undefined =>
  campo instanceof HTMLInputElement
    ? ((campo.dataset.seEscribe as QueSeEscribe) ?? (campo.type === 'number' ? 'cantidad' : undefined))
    : undefined;

/** Con qué teclas dice eso el campo: en él solo queda "12" de "12,". */
let ultima: { campo: HTMLElement; teclas: readonly TeclaDeCifra[]; dice: string } | null = null;

const comoTeclas = (texto: string): TeclaDeCifra[] => [...texto].map((signo) => ({ signo }));
const sinPuntoFinal = (cifra: string): string => cifra.replace(/\.$/, '');

function lasDe(foto: FotoDeCampo): readonly TeclaDeCifra[] {
  if (todoElegido(foto)) return [];
  const sonEsas = ultima?.campo === foto.campo && sinPuntoFinal(ultima.dice) === sinPuntoFinal(foto.valor);
  return sonEsas ? ultima!.teclas : comoTeclas(foto.valor);
}

/** Quien mueve el cursor ya no sigue con lo que llevaba. */
export const olvidarCifra = (): void => {
  ultima = null;
};

/** Una tecla que nadie quiso antes que el campo. En uno de cifras se la queda si ahí no escribe lo que ella dice. */
export function teclearCifra(evento: KeyboardEvent, foto: FotoDeCampo): void {
  const { key, code } = evento;
  if (/^(Arrow|Home|End|Backspace|Delete)/.test(key)) olvidarCifra();
  const que = queSeEscribe(foto.campo);
  if (!que || key.length > 1 || evento.ctrlKey || evento.altKey || evento.metaKey) return;
  const conFracciones = que === 'cantidad' || que === 'porcentaje';
  const antes = lasDe(foto);
  const teclas = [...antes, { signo: key, cifra: digitoFisico(code) }];
  const [decia, dice] = [antes, teclas].map((cuales) => leerTecleado(cuales, conFracciones)) as [
    string,
    string,
  ];
  ultima = { campo: foto.campo, teclas, dice };
  if (dice === decia + key) return;
  evento.preventDefault();
  if (dice === decia) {
    if (!SIN_SONAR[que]?.test(teclas.map(({ signo }) => signo).join(''))) pitidoDeError();
  } else if (dice.startsWith(decia)) reescribirTeclas(foto, dice.slice(decia.length));
  else ponerValorNativo(foto.campo as HTMLInputElement, dice);
}

/** Lo que se pega se lee igual. Una fracción copiada sí lo es, aunque sea en pesos. */
export function pegarCifra(evento: InputEvent): void {
  const { target, data, inputType } = evento;
  if (!data || !inputType.startsWith('insertFrom') || !queSeEscribe(target)) return;
  evento.preventDefault();
  reescribirTeclas(campoEnfocado(), leerCifraEscrita(data));
}
