import { ponerValorNativo } from '../comunes/campos.ts';
import { digitoFisico } from '../lector/rafaga.ts';

/** Lo que se lleva tecleado de corrido: un campo numérico se salta la coma, la diagonal y el espacio. */
let tecleado = '';

/** Lo que se pega llega entero: aquí ya se ve cuáles comas son de miles. */
const sinComas = (pegado: string): string =>
  (/^\D*0*,/.test(pegado) ? pegado : pegado.replace(/,(?=\d{3}(?!\d))/g, '')).replace(',', '.');

const FRACCIONES: Readonly<Record<string, number>> = { '1/2': 0.5, '1/4': 0.25, '3/4': 0.75 };

/** Cuánto es "1/2" o "1 1/2"; de otra que nadie pide en una tienda, nada. */
function leerFraccion(escrita: string): string {
  const [, entero = 0, fraccion = ''] = /^(?:(\d+) )?(\d\/\d)$/.exec(escrita.trim()) ?? [];
  const parte = FRACCIONES[fraccion];
  return parte ? String(Number(entero) + parte) : '';
}

/** De "1 1/2", el campo solo tiene "11": el espacio y la diagonal vuelven a su lugar. */
function fraccionTecleada({ value }: HTMLInputElement): string {
  const espacio = / \d\/\d$/.test(tecleado) ? ' ' : '';
  return leerFraccion(value.slice(0, -1) + espacio + value.slice(-1) + tecleado.slice(-2));
}

/**
 * Un campo numérico se salta la coma, y "12,50" acabaría en 1250. Aquí es el punto; con tres cifras detrás separa miles:
 * "1,500". Detrás de un cero no hay miles: "0,250" son 250 gramos. También se salta la diagonal, y "1/2" acabaría en 12:
 * lo que sigue de ella se escribe solo si completa una fracción.
 */
function alEscribir(evento: InputEvent): void {
  const { target: campo, data } = evento;
  if (!(campo instanceof HTMLInputElement && campo.type === 'number' && data)) return;
  const insertar = (texto: string) => {
    evento.preventDefault();
    if (texto) document.execCommand('insertText', false, texto);
  };
  const cambiar = (valor: string) => {
    evento.preventDefault();
    if (valor) ponerValorNativo(campo, valor);
  };
  if (data === '/' || data === ' ') evento.preventDefault();
  else if (/\d\/\d/.test(data)) insertar(leerFraccion(data));
  else if (tecleado.includes('/')) cambiar(fraccionTecleada(campo));
  else if (data === ',') insertar('.');
  else if (data.includes(',')) insertar(sinComas(data));
  else if (/,\d{3}$/.test(tecleado) && /[1-9]\d*\.\d\d$/.test(campo.value))
    cambiar(campo.value.replace('.', '') + data);
}

/**
 * En pesos, y en cuántos billetes o monedas hay ("$500", "50¢"), no hay fracciones: la diagonal está arriba del 8, y se
 * rozó al teclear "800".
 */
const esDinero = (campo: EventTarget | null): boolean =>
  campo instanceof HTMLInputElement && /^\$|¢$/.test(campo.previousElementSibling?.textContent ?? '');

/**
 * La cifra de quien traía Shift apretado: con ella el teclado manda un signo, el campo se lo salta y 120 acabaría en 10.
 * La diagonal del 7 se queda donde se escriben fracciones.
 */
function cifraConShift({ key, code, shiftKey, target }: KeyboardEvent): string | undefined {
  const deCifras = target instanceof HTMLInputElement && target.matches('[type=number],[inputmode=decimal]');
  if (!shiftKey || key.length > 1 || !deCifras) return undefined;
  return key === '/' && target.type === 'number' && !esDinero(target) ? undefined : digitoFisico(code);
}

/** Quien marca lo escrito, mueve el cursor o se va del campo ya no sigue con la misma cifra. */
function alTeclear(evento: Event): void {
  const cifra = evento instanceof KeyboardEvent ? cifraConShift(evento) : undefined;
  const tecla = cifra ?? (evento instanceof KeyboardEvent ? evento.key : '');
  // Con ella se escribe la diagonal.
  if (tecla === 'Shift' || (tecla === '/' && esDinero(evento.target))) return;
  tecleado = /^[\d,/ ]$/.test(tecla) ? tecleado + tecla : '';
  if (!cifra) return;
  evento.preventDefault();
  document.execCommand('insertText', false, cifra);
}

export function atenderComas(): void {
  document.addEventListener('beforeinput', alEscribir);
  for (const tipo of ['keydown', 'pointerdown', 'focusout']) document.addEventListener(tipo, alTeclear, true);
}
