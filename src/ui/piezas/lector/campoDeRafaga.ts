import { type CampoDeTexto, esCampoDeTexto, ponerValorNativo } from '../comunes/campos.ts';

/** El campo que tenía el foco al empezar la ráfaga, con lo que decía. */
export interface FotoDeCampo {
  campo: CampoDeTexto;
  valor: string;
}

export function campoEnfocado(): FotoDeCampo | null {
  const enfocado = document.activeElement;
  return esCampoDeTexto(enfocado) ? { campo: enfocado, valor: enfocado.value } : null;
}

/** Lo que se retuvo por si era una lectura, y no lo era, vuelve al campo donde se tecleaba. */
export function reescribirTeclas(foto: FotoDeCampo | null, texto: string): void {
  if (!foto?.campo.isConnected || !texto) return;
  const { campo } = foto;
  const antes = campo.value;
  // "insertText" conserva el deshacer de la persona.
  if (
    document.activeElement === campo &&
    document.execCommand?.('insertText', false, texto) &&
    campo.value !== antes
  )
    return;
  // Los campos numéricos no dicen dónde está el cursor.
  const inicio = campo.selectionStart ?? antes.length;
  const fin = campo.selectionEnd ?? antes.length;
  ponerValorNativo(campo, antes.slice(0, inicio) + texto + antes.slice(fin));
  if (campo.selectionStart !== null) campo.setSelectionRange(inicio + texto.length, inicio + texto.length);
}

/** El primer dígito de una lectura sí alcanza a escribirse: se quita. */
export function restaurarCampo(foto: FotoDeCampo | null): void {
  if (!foto || foto.campo.value === foto.valor) return;
  const { campo, valor } = foto;
  const conDigito = campo.value;
  ponerValorNativo(campo, valor);
  // Una pantalla que se vuelve a dibujar puede traerlo de regreso.
  requestAnimationFrame(() => {
    if (campo.value === conDigito) ponerValorNativo(campo, valor);
  });
}
