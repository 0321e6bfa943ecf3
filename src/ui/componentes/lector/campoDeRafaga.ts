import { esCampoDeTexto, ponerValorNativo } from '../comunes/campos.ts';

/** El campo que tiene el cursor, con lo que dice. */
export interface FotoDeCampo {
  campo: HTMLElement;
  valor: string;
  /** Estaba todo elegido: lo que se teclee lo reemplaza. */
  elegido?: boolean;
}

/** Un campo numérico no dice qué tiene elegido; la página sí, pero antes se acomoda entera. */
export function todoElegido({ campo, valor }: FotoDeCampo): boolean {
  if (valor === '') return false;
  if (esCampoDeTexto(campo) && campo.selectionStart !== null)
    return campo.selectionStart === 0 && campo.selectionEnd === valor.length;
  return String(document.getSelection()) === valor;
}

/** Se tocan; no se escribe en ellos. */
const DE_TOCAR = new Set(['checkbox', 'radio', 'button', 'submit', 'range', 'color', 'file']);

export function campoEnfocado(): FotoDeCampo | null {
  const campo = document.activeElement;
  if (!(campo instanceof HTMLElement)) return null;
  const seEscribe = esCampoDeTexto(campo) ? !DE_TOCAR.has(campo.type) : campo.isContentEditable;
  return seEscribe ? { campo, valor: leer(campo) } : null;
}

/** En un monto, las letras y "+" no se escriben: son órdenes de la pantalla. "1 1/2" sí. */
export const seEscribeEn = (campo: HTMLElement, tecla: string): boolean =>
  !(campo instanceof HTMLInputElement && campo.type === 'number') || /[\d.,/ -]/.test(tecla);

/** Un código que se quede ahí escrito sería un monto o una cantidad. */
export const esDeNumeros = (campo: HTMLElement): boolean =>
  campo.matches('[type=number], [inputmode=decimal], [inputmode=numeric]');

const leer = (campo: HTMLElement): string =>
  esCampoDeTexto(campo) ? campo.value : (campo.textContent ?? '');

/** También en un texto que se escribe en su lugar, como los de una hoja. */
function poner(campo: HTMLElement, valor: string): void {
  if (esCampoDeTexto(campo)) ponerValorNativo(campo, valor);
  else {
    campo.textContent = valor;
    campo.dispatchEvent(new Event('input', { bubbles: true }));
  }
}

/** Lo que se retuvo por si era una lectura, y no lo era, vuelve al campo donde se tecleaba. */
export function reescribirTeclas(foto: FotoDeCampo | null, texto: string): void {
  if (!foto?.campo.isConnected || !texto) return;
  const { campo } = foto;
  const antes = leer(campo);
  // "insertText" conserva el deshacer de la persona.
  if (document.activeElement === campo && document.execCommand?.('insertText', false, texto)) return;
  if (!esCampoDeTexto(campo)) {
    poner(campo, antes + texto);
    return;
  }
  // Los campos numéricos no dicen dónde está el cursor.
  const inicio = campo.selectionStart ?? antes.length;
  const fin = campo.selectionEnd ?? antes.length;
  ponerValorNativo(campo, antes.slice(0, inicio) + texto + antes.slice(fin));
  if (campo.selectionStart !== null) campo.setSelectionRange(inicio + texto.length, inicio + texto.length);
}

/** El campo al que le llegó cada tecla, como estaba justo antes. */
const fotos = new WeakMap<KeyboardEvent, FotoDeCampo | null>();

/** La tecla le llega ahora a quien tenga el cursor. La que esperó no es del campo donde estaba cuando se apretó. */
export function fotografiar(tecla: KeyboardEvent): void {
  const foto = campoEnfocado();
  fotos.set(tecla, foto && { ...foto, elegido: todoElegido(foto) });
}

/** Lo que las teclas de una lectura alcanzaron a escribir se quita. */
export function quitarLoEscrito(teclas: readonly KeyboardEvent[]): void {
  const suyas = teclas.map((tecla) => fotos.get(tecla)).filter((foto) => foto != null);
  // De cada campo, la primera.
  const primeras = new Map(suyas.toReversed().map((foto) => [foto.campo, foto]));
  for (const foto of primeras.values()) restaurarCampo(foto);
}

function restaurarCampo({ campo, valor, elegido }: FotoDeCampo): void {
  const escrito = leer(campo);
  const volver = () => {
    if (leer(campo) !== valor) poner(campo, valor);
    // Si no, un "300" después del código quedaría detrás del "500" que ya decía.
    if (elegido && esCampoDeTexto(campo) && campo === document.activeElement) campo.select();
  };
  volver();
  // Una pantalla que se vuelve a dibujar puede traerlo de regreso; donde se pide el código, es lo que se quería.
  if (escrito !== valor && campo.dataset.recibeCodigo === undefined)
    requestAnimationFrame(() => leer(campo) === escrito && volver());
}
