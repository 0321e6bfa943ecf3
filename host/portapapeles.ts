/*
 * Answers the page's copy requests, checking the text first and turning a failed write into a
 * coded reply.
 */
import type { PuenteDeEscritorio, RespuestaA } from '../src/base/tipos/puente.ts';
import { type Con, motivoDe } from './escritorio.ts';

const TOPE = 5000;

/** La página escribe texto en el portapapeles; nunca lo lee. */
export function registrarPortapapeles({ ipcMain, clipboard }: Con<'ipcMain' | 'clipboard'>): void {
  ipcMain.handle(
    'portapapeles:copiar',
    async (_evento, texto: unknown): Promise<RespuestaA<PuenteDeEscritorio['copiar']>> => {
      // The payload is untyped, so the type is checked before `length`, which counts UTF-16 units:
      // an emoji usually takes two or more.
      if (typeof texto !== 'string' || texto === '' || texto.length > TOPE)
        return { ok: false, codigo: 'TextoInvalido' };
      try {
        await clipboard.writeText(texto);
        return { ok: true };
      } catch (error) {
        return { ok: false, codigo: 'NoSePudoCopiar', motivo: motivoDe(error) };
      }
    },
  );
}
