import { afterEach, beforeEach } from 'vitest';
import { abrirNube, type Nube, PUERTOS_LIBRES } from '../../plataforma/nube/index.ts';
import { type Equipo, encenderEquipo } from './equipo.ts';

export const AHORA = new Date(2026, 11, 21, 10);

/** Las de la prueba que corre: cada una tiene las suyas. */
export let nube: Nube;
export let tiendaId: string;
let prendidos: Equipo[];

export async function prender(nombre: string, opciones: Partial<Parameters<typeof encenderEquipo>[0]> = {}) {
  const equipo = await encenderEquipo({ nube, tiendaId, nombre, ahora: AHORA, disco: true, ...opciones });
  prendidos.push(equipo);
  return equipo;
}

export async function apagar(equipo: Equipo): Promise<void> {
  prendidos = prendidos.filter((e) => e !== equipo);
  await equipo.apagar();
}

/** Una nube con la tienda vacía. */
export async function estrenarNube(): Promise<void> {
  nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: tiendaId, iniciada: true });
}

beforeEach(async () => {
  prendidos = [];
  // Los discos duran lo que el proceso: cada prueba tiene los suyos.
  tiendaId = crypto.randomUUID();
  await estrenarNube();
});

afterEach(async () => {
  for (const equipo of prendidos) await equipo.apagar();
  await nube.cerrar();
});
