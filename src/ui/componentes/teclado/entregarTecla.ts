import { llegarConTab, siguienteConTab } from '../capas/enfocables.ts';
import { capaDeArriba } from '../capas/pilaDeCapas.ts';
import { teclearCifra } from '../dinero/teclearCifra.ts';
import { campoEnfocado, fotografiar, reescribirTeclas } from '../lector/campoDeRafaga.ts';

const entregadas = new WeakSet<Event>();
/** Ya esperó a que le tocara. */
export const esEntregada = (evento: Event): boolean => entregadas.has(evento);

/** Lo que cada tecla le hace a un botón que tiene el cursor. */
const APRIETAN: Readonly<Record<string, string>> = {
  Enter: 'button,a[href],summary',
  ' ': 'button,summary,input',
};
const BORRAN: Readonly<Record<string, string>> = { Backspace: 'delete', Delete: 'forwardDelete' };
const MUEVEN: Readonly<Record<string, readonly [hacia: string, cuanto: string]>> = {
  ArrowLeft: ['backward', 'character'],
  ArrowRight: ['forward', 'character'],
  Home: ['backward', 'lineboundary'],
  End: ['forward', 'lineboundary'],
};

/**
 * La tecla que esperó, como si se acabara de apretar, con la hora en que se apretó: quien tiene el cursor la oye y puede
 * quedársela; si no, hace lo que hacen todas. Contesta si pudo cambiar la pantalla.
 */
export function entregarTecla(evento: KeyboardEvent): boolean {
  const otra = new KeyboardEvent(evento.type, evento);
  Object.defineProperty(otra, 'timeStamp', { value: evento.timeStamp });
  entregadas.add(otra);
  fotografiar(evento);
  const libre = (document.activeElement ?? document.body).dispatchEvent(otra);
  return !libre || hacerLoDeTodas(otra);
}

function hacerLoDeTodas(evento: KeyboardEvent): boolean {
  const { key, shiftKey, ctrlKey, altKey, metaKey } = evento;
  if (ctrlKey && key === 'a') document.execCommand?.('selectAll');
  if (ctrlKey || altKey || metaKey) return false;
  if (key === 'Tab') {
    // De la orilla de una capa ya la pasó ella.
    llegarConTab(siguienteConTab(capaDeArriba()?.current ?? document.body, shiftKey));
    return true;
  }
  const enfocado = document.activeElement;
  const foto = campoEnfocado();
  if (foto) {
    teclearCifra(evento, foto);
    if (evento.defaultPrevented) return false;
    if (key.length === 1) reescribirTeclas(foto, key);
    else if (BORRAN[key]) document.execCommand?.(BORRAN[key]);
    else if (MUEVEN[key]) getSelection()?.modify?.(shiftKey ? 'extend' : 'move', ...MUEVEN[key]);
    else if (key === 'Enter') darEnter(foto.campo);
    return false;
  }
  if (!(enfocado instanceof HTMLElement && APRIETAN[key] && enfocado.matches(APRIETAN[key]))) return false;
  enfocado.click();
  return true;
}

function darEnter(campo: HTMLElement): void {
  if (campo instanceof HTMLInputElement) campo.form?.requestSubmit();
  else document.execCommand?.('insertLineBreak');
}
