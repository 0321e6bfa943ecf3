import { statfs } from 'node:fs/promises';
import type { PuenteDisco, RespuestaA } from '../src/base/tipos/puente.ts';
import type { Candado } from './cierre.ts';
import type { Con } from './escritorio.ts';

/** El disco donde Tarvi guarda la tienda: cuánto le queda, y si la página tiene algo que todavía no llega a él. */
export function registrarDisco({ app, ipcMain }: Con<'app' | 'ipcMain'>, candado: Candado): void {
  ipcMain.handle('disco:libre', async (): Promise<RespuestaA<PuenteDisco['libre']>> => {
    const { bavail, bsize } = await statfs(app.getPath('userData'));
    return bavail * bsize;
  });
  ipcMain.on('disco:guardando', (evento, hay: unknown) =>
    candado.anotarGuardando(evento.sender.id, hay === true),
  );
}
