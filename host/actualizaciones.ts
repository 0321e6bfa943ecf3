import { join } from 'node:path';
import type { PuenteActualizaciones, RespuestaA } from '../src/base/tipos/puente.ts';
import { cargarInstalador } from './actualizaciones-instalador.ts';
import { LLAVE_PUBLICA } from './actualizaciones-llave.ts';
import { URL_BASE } from './actualizaciones-nucleo.ts';
import { crearActualizador } from './actualizador.ts';
import type { Con } from './escritorio.ts';

/** Pronto: el aviso tiene que verse antes de empezar a vender con la versión vieja. */
const PRIMERA_REVISION_MS = 8000;
const CADA_MS = 6 * 60 * 60_000;

/** Las actualizaciones que la página muestra y pide; solo funcionan en el programa instalado. */
export function registrarActualizaciones(
  { app, BrowserWindow, ipcMain, net }: Con<'app' | 'BrowserWindow' | 'ipcMain' | 'net'>,
  { permitirSalir }: { permitirSalir: () => void },
): void {
  const actualizador = crearActualizador({
    versionActual: app.getVersion(),
    carpeta: join(app.getPath('userData'), 'actualizaciones'),
    // Sirve para probar contra un servidor propio: lo que nuestra llave no firmó se rechaza igual.
    base: (process.env.TARVI_ACTUALIZACIONES_URL || URL_BASE).replace(/\/+$/, ''),
    llave: LLAVE_PUBLICA,
    fetch: (direccion, opciones) => net.fetch(direccion, opciones),
    cargar: cargarInstalador,
    permitirSalir,
    alCambiar(estado) {
      for (const ventana of BrowserWindow.getAllWindows())
        if (!ventana.isDestroyed()) ventana.webContents.send('actualizaciones:estado', estado);
    },
  });
  const atender = <Peticion extends Exclude<keyof PuenteActualizaciones, 'alCambiar'>>(
    peticion: Peticion,
    operacion: () =>
      | RespuestaA<PuenteActualizaciones[Peticion]>
      | Promise<RespuestaA<PuenteActualizaciones[Peticion]>>,
  ) => ipcMain.handle(`actualizaciones:${peticion}`, operacion);
  atender('estado', () => actualizador.estado());
  atender('buscar', () => actualizador.buscar({ manual: true }));
  atender('descargar', () => {
    void actualizador.descargar();
    return { ok: true };
  });
  atender('instalar', () => actualizador.instalar());

  if (!app.isPackaged) {
    actualizador.noDisponible();
    return;
  }
  void actualizador.arrancar();
  setTimeout(() => actualizador.buscar(), PRIMERA_REVISION_MS);
  setInterval(() => actualizador.buscar(), CADA_MS);
}
