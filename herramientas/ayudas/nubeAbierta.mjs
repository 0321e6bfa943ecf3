import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { raiz } from './raiz.mjs';

const PUERTOS = '8080-9099-5001';

/**
 * Usa la nube local que ya esté abierta en esos puertos, o abre una que vive lo que este proceso.
 * Devuelve los puertos como los lleva la dirección de la página.
 */
export async function asegurarNube(puertos = PUERTOS) {
  if (await esNubeLocal(puertos)) return puertos;
  const nube = spawn(process.execPath, [join(raiz, 'herramientas/nube.mjs'), '--puertos', puertos], {
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  process.once('exit', () => nube.kill());
  let abierta = false;
  await new Promise((cumplir) => {
    nube.stdout.setEncoding('utf8').on('data', (texto) => {
      process.stdout.write(texto);
      if (!texto.includes('Llave')) return;
      abierta = true;
      cumplir();
    });
    // La nube ya dijo por qué en su propia frase.
    nube.once('exit', () => abierta || process.exit(1));
  });
  return puertos;
}

/** Otro programa puede tener el puerto: solo la nube contesta así a quien no se identifica. */
async function esNubeLocal(puertos) {
  const funciones = puertos.split('-')[2];
  try {
    const respuesta = await fetch(`http://127.0.0.1:${funciones}/tarvi-local/us-central1/llaveTienda`, {
      method: 'POST',
      body: '{}',
      signal: AbortSignal.timeout(2000),
    });
    return (await respuesta.json()).error?.status === 'UNAUTHENTICATED';
  } catch {
    return false;
  }
}
