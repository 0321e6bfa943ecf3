import type { PuenteMensajeria, RespuestaA } from '../src/base/tipos/puente.ts';
import { type Con, motivoDe } from './escritorio.ts';

/** Solo para recordatorios por WhatsApp; un enlace con otro fin lleva su propia lista. */
const ANFITRIONES_DE_MENSAJERIA = ['wa.me', 'api.whatsapp.com', 'web.whatsapp.com', 'whatsapp.com'];

/** Si la dirección es segura y de uno de esos sitios o de un subdominio suyo. */
export function esURLDe({ protocol, hostname }: URL, anfitriones: string[]): boolean {
  return (
    protocol === 'https:' && anfitriones.some((sitio) => hostname === sitio || hostname.endsWith(`.${sitio}`))
  );
}

/** Abre la conversación con el mensaje escrito; la dueña lo manda desde WhatsApp. */
export function registrarMensajeria({ ipcMain, shell }: Con<'ipcMain' | 'shell'>): void {
  ipcMain.handle(
    'mensajeria:abrir-whatsapp',
    async (_evento, texto: unknown): Promise<RespuestaA<PuenteMensajeria['abrirWhatsApp']>> => {
      const url = leerURL(texto);
      if (!url || !esURLDe(url, ANFITRIONES_DE_MENSAJERIA)) {
        const rechazada = motivoDe(texto).slice(0, 300);
        console.warn('[mensajeria] se rechazó abrir una URL que no es de WhatsApp:', rechazada);
        return { ok: false, codigo: 'URLNoPermitida' };
      }
      try {
        // La dirección ya leída, no el texto: así no hay dos maneras de entenderla.
        await shell.openExternal(url.href);
        return { ok: true };
      } catch (error) {
        return { ok: false, codigo: 'NoSePudoAbrir', motivo: motivoDe(error) };
      }
    },
  );
}

function leerURL(texto: unknown): URL | null {
  try {
    return new URL(String(texto));
  } catch {
    return null;
  }
}
