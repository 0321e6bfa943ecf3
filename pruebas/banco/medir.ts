import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Nube } from '../../plataforma/nube/index.ts';
import { abrirNubePropia, vincular } from '../ayudas/nube.ts';
import { Programa } from '../ayudas/programa.ts';
import type { Fila, TiendaAbierta } from './filas.ts';
import { sembrarTienda, type Tamano } from './tienda.ts';

export const CHICA: Tamano = { nombre: 'Tienda chica', productos: 100, ventas: 100, clientes: 20 };
export const GRANDE: Tamano = { nombre: 'Tienda grande', productos: 20_000, ventas: 100_000, clientes: 5000 };

const VECES = 3;
const PLAZO_PARA_LLENARSE_MS = 10 * 60_000;

/** Mide todas las filas en una tienda de ese tamaño; null es que no se pudo, y se anota por qué. */
export async function medirTienda(
  tamano: Tamano,
  filas: Fila[],
  anotar: (texto: string) => void,
): Promise<(number | null)[]> {
  const datos = mkdtempSync(join(tmpdir(), 'tarvi-banco-'));
  const nube = await abrirNubePropia();
  try {
    anotar(`Llenando la ${tamano.nombre.toLowerCase()}…`);
    const tiendaId = sembrarTienda(nube, tamano);
    await guardarEnLaComputadora(datos, nube, tiendaId);

    const abrir = () => Programa.abrir({ datos, nube, banco: '', entorno: { ESCRITORIO_LENTITUD: '4' } });
    const tienda: TiendaAbierta = {
      programa: await abrir(),
      nube,
      ruta: `tiendas/${tiendaId}`,
      async reabrir() {
        await this.programa.cerrar();
        const inicio = performance.now();
        this.programa = await abrir();
        await lista(this.programa);
        return performance.now() - inicio;
      },
    };
    try {
      await lista(tienda.programa);
      const medidas: (number | null)[] = [];
      for (const fila of filas) {
        anotar(`  ${fila.nombre}`);
        medidas.push(await medirFila(fila, tienda));
      }
      return medidas;
    } catch (error) {
      anotar(`  ${(error as Error).message}`);
      return filas.map(() => null);
    } finally {
      await tienda.programa.cerrar();
    }
  } finally {
    await nube.cerrar();
    rmSync(datos, { recursive: true, force: true });
  }
}

/** La primera vez la computadora baja toda la tienda; se mide después, como amanece cada día. */
async function guardarEnLaComputadora(datos: string, nube: Nube, tiendaId: string): Promise<void> {
  const programa = await Programa.abrir({ datos, nube, banco: '' });
  await vincular(programa, nube, tiendaId);
  await programa.pagina.waitForFunction(
    (id) => localStorage.getItem(`tarvi.sincronizada.${id}`) === '1',
    tiendaId,
    { timeout: PLAZO_PARA_LLENARSE_MS },
  );
  await programa.cerrar();
}

async function medirFila(fila: Fila, tienda: TiendaAbierta): Promise<number> {
  const veces: number[] = [];
  for (let i = 0; i < VECES; i++) veces.push(await fila.medir(tienda));
  return veces.toSorted((a, b) => a - b)[Math.floor(VECES / 2)]!;
}

/** Se fue la pantalla de carga y ya hay dónde trabajar. */
async function lista({ pagina }: Programa): Promise<void> {
  const menu = pagina.locator('html:not([data-arranque]) nav[aria-label="Menú principal"]');
  const falla = pagina.getByRole('button', { name: 'Reintentar' });
  await menu.or(falla).waitFor({ timeout: PLAZO_PARA_LLENARSE_MS });
  if (await falla.isVisible())
    throw new Error('La tienda no abrió: la página se cansó de esperar sus datos.');
}
