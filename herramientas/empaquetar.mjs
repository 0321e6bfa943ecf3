/**
 * npm run empaquetar: el instalador de Windows, en paquetes/.
 * Descarga Electron y las herramientas del instalador, así que pide internet.
 */
import { correr, Impedimento } from './ayudas/impedimento.mjs';
import { instalarPaquetes } from './ayudas/instalar.mjs';
import { paquetesDelAnfitrion, paquetesDelPrograma } from './ayudas/paquetes.mjs';
import { raiz } from './ayudas/raiz.mjs';

correr(async () => {
  await instalarPaquetes();
  const { construir, EXTERNOS } = await import('./construir.mjs');
  await construir(['pagina', 'host']);
  const { build, Platform } = await import('electron-builder');
  try {
    await build({
      targets: Platform.WINDOWS.createTarget('nsis'),
      publish: 'never',
      projectDir: raiz,
      config: await configuracion(EXTERNOS),
    });
    process.exit();
  } catch (error) {
    throw new Impedimento(
      `No se terminó el instalador: ${error.message}\nHacerlo pide internet para descargar Electron y, fuera de Windows, tener Wine.`,
    );
  }
});

/** @returns {Promise<import('electron-builder').Configuration>} */
async function configuracion(externos) {
  const { cargarTs } = await import('./ayudas/cargarTs.mjs');
  const { APP_ID } = await cargarTs('host/identidad.ts');
  const { URL_BASE } = await cargarTs('host/actualizaciones-nucleo.ts');
  return {
    appId: APP_ID,
    productName: 'Tarvi',
    directories: { output: 'paquetes', buildResources: 'build' },
    files: [
      'package.json',
      'construido/{pagina,host}/**',
      ...paquetesDeMas(externos).map((paquete) => `!${paquete}/**`),
    ],
    // Los binarios no se pueden cargar desde adentro del archivo del programa.
    asarUnpack: ['**/*.node'],
    npmRebuild: false,
    electronLanguages: ['es-419', 'es'],
    win: { icon: 'build/icon.ico' },
    nsis: {
      // biome-ignore lint/suspicious/noTemplateCurlyInString: la versión la pone quien empaca
      artifactName: 'Tarvi-Setup-${version}.exe',
      oneClick: false,
      perMachine: false,
      installerLanguages: ['es_ES'],
      shortcutName: 'Tarvi',
      // Ahí están las ventas que todavía no suben.
      deleteAppDataOnUninstall: false,
    },
    publish: { provider: 'generic', url: URL_BASE },
  };
}

/** La página ya trae adentro sus librerías: del resto, solo viajan las que el anfitrión carga al correr. */
function paquetesDeMas(externos) {
  const necesarios = paquetesDelAnfitrion(externos);
  return paquetesDelPrograma().filter((ruta) => !necesarios.has(ruta));
}
