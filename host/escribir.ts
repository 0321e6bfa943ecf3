import { open, rename, rm } from 'node:fs/promises';

/** El último trabajo pendiente de cada archivo. */
const enCola = new Map<string, Promise<unknown>>();

/**
 * Deja el archivo entero o como estaba: primero se escribe a un lado, se asegura en el disco y hasta
 * entonces toma su lugar. Un corte de luz a media escritura no se lleva el archivo anterior. Dos
 * escrituras del mismo archivo van en el orden en que se pidieron. Contesta cuántos bytes ocupó.
 */
export function escribirArchivo(ruta: string, preparar: () => Promise<Uint8Array>): Promise<number> {
  const previo = enCola.get(ruta) ?? Promise.resolve();
  const trabajo = previo.then(() => reemplazar(ruta, preparar));
  // El que sigue espera a que este termine, salga como salga.
  const turno = trabajo.then(
    () => {},
    () => {},
  );
  enCola.set(ruta, turno);
  turno.then(() => {
    if (enCola.get(ruta) === turno) enCola.delete(ruta);
  });
  return trabajo;
}

async function reemplazar(ruta: string, preparar: () => Promise<Uint8Array>): Promise<number> {
  const bytes = await preparar();
  const temporal = `${ruta}.tmp`;
  try {
    const archivo = await open(temporal, 'w');
    try {
      await archivo.writeFile(bytes);
      await archivo.sync();
    } finally {
      await archivo.close();
    }
    await rename(temporal, ruta);
  } catch (error) {
    await rm(temporal, { force: true }).catch(() => {});
    throw error;
  }
  return bytes.length;
}
