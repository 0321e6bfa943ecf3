import type { DescripcionDelFeed } from './actualizaciones-nucleo.ts';
import type { Anotar } from './actualizaciones-registro.ts';

export interface AvanceDeDescarga {
  percent?: number;
  transferred?: number;
  total?: number;
  bytesPerSecond?: number;
}

/** Quien baja y corre el instalador. Decide poco: qué se baja y cuándo se instala lo dice `actualizaciones`. */
export interface Instalador {
  revisar(): Promise<DescripcionDelFeed | null | undefined>;
  /** Contesta dónde quedó el archivo. */
  descargar(alAvanzar: (avance: AvanceDeDescarga) => void): Promise<string | undefined>;
  /** Cierra el programa y corre el instalador a la vista; al terminar vuelve a abrir Tarvi. */
  instalar(): void;
}

export type CargarInstalador = (opciones: {
  base: string;
  anotar: Anotar;
  /** Las fallas que reporta por su cuenta, fuera de una petición. */
  alFallar: (error: Error) => void;
}) => Promise<Instalador>;

/** El instalador automático de la versión instalada. Se carga hasta que hace falta. */
export const cargarInstalador: CargarInstalador = async ({ base, anotar, alFallar }) => {
  const { NsisUpdater } = await import('electron-updater');
  // Un bloque por petición: no todas las redes sirven varios en una, y el tropiezo baja todo de nuevo.
  const actualizador = new NsisUpdater({ provider: 'generic', url: base, useMultipleRangeRequest: false });
  actualizador.autoDownload = false;
  actualizador.autoInstallOnAppQuit = false;
  actualizador.allowPrerelease = false;
  actualizador.allowDowngrade = false;
  actualizador.disableWebInstaller = true;
  actualizador.logger = {
    info: (mensaje) => anotar('INFO', mensaje),
    warn: (mensaje) => anotar('WARN', mensaje),
    error: (mensaje) => anotar('ERROR', mensaje),
  };
  actualizador.on('error', alFallar);

  return {
    revisar: async () => (await actualizador.checkForUpdates())?.updateInfo,
    async descargar(alAvanzar) {
      let archivo: string | undefined;
      const alTerminar = ({ downloadedFile }: { downloadedFile: string }) => {
        archivo = downloadedFile;
      };
      actualizador.on('download-progress', alAvanzar);
      actualizador.on('update-downloaded', alTerminar);
      try {
        const [primero] = await actualizador.downloadUpdate();
        return archivo ?? primero;
      } finally {
        actualizador.off('download-progress', alAvanzar);
        actualizador.off('update-downloaded', alTerminar);
      }
    },
    instalar: () => actualizador.quitAndInstall(false, true),
  };
};

/** El archivo no es el que se firmó: no es cosa de revisar la conexión. */
export const esArchivoAjeno = (error: unknown): boolean =>
  ['ERR_CHECKSUM_MISMATCH', 'ERR_UPDATER_INVALID_SIGNATURE'].includes(
    (error as { code?: string })?.code ?? '',
  );
