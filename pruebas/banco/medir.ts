import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { CDPSession, Page } from 'playwright-core';
import type { Nube } from '../../plataforma/nube/index.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { abrirNubePropia, vincular } from '../ayudas/nube.ts';
import { Programa } from '../ayudas/programa.ts';
import type { Fila, TiendaAbierta } from './filas.ts';
import { aparezca } from './mostrador.ts';
import { sembrarTienda, type Tamano } from './tienda.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

export const CHICA: Tamano = { nombre: 'Tienda chica', productos: 300, ventas: 100, clientes: 20 };
export const GRANDE: Tamano = { nombre: 'Tienda grande', productos: 20_000, ventas: 100_000, clientes: 5000 };

const VECES = 3;
/** Cuántas veces más lento va el procesador: como el de una computadora barata. */
const LENTITUD = 4;
const PLAZO_PARA_LLENARSE_MS = 10 * 60_000;

interface TiendaDelBanco extends TiendaAbierta {
  cerrar(): Promise<void>;
}

/**
 * Lo que da cada fila en cada tienda; null es que no se pudo, y se anota por qué. Las tiendas se turnan: lo demás
 * que corra en la computadora les estorba igual, y compararlas sigue valiendo.
 */
export async function medirTiendas(
  tamanos: readonly Tamano[],
  filas: readonly Fila[],
  anotar: (texto: string) => void,
): Promise<(number | null)[][]> {
  const tiendas: TiendaDelBanco[] = [];
  try {
    for (const tamano of tamanos) {
      anotar(`Llenando la ${tamano.nombre.toLowerCase()}…`);
      tiendas.push(await abrirTienda(tamano));
    }
    const medidas: (number | null)[][] = [];
    for (const fila of filas) {
      anotar(`  ${fila.nombre}`);
      medidas.push(await medirFila(fila, tiendas, anotar));
    }
    return tiendas.map((_, i) => medidas.map((fila) => fila[i]!));
  } finally {
    await Promise.all(tiendas.map((tienda) => tienda.cerrar()));
  }
}

async function abrirTienda(tamano: Tamano): Promise<TiendaDelBanco> {
  const datos = mkdtempSync(join(tmpdir(), 'tarvi-banco-'));
  const nube = await abrirNubePropia();
  const tiendaId = sembrarTienda(nube, tamano);
  await guardarEnLaComputadora(datos, nube, tiendaId);
  const abrir = async () => {
    const entorno = { ESCRITORIO_LENTITUD: String(LENTITUD) };
    const programa = await Programa.abrir({ datos, nube, banco: '', entorno });
    await lista(programa);
    return programa;
  };
  const tienda: TiendaDelBanco = {
    programa: await abrir(),
    nube,
    ruta: `tiendas/${tiendaId}`,
    completa,
    async reabrir(alAbrir) {
      await this.programa.cerrar();
      const inicio = performance.now();
      this.programa = await abrir();
      const tardo = performance.now() - inicio;
      await alAbrir?.(this.programa);
      await completa(this.programa);
      return tardo;
    },
    async cerrar() {
      await this.programa.cerrar();
      await nube.cerrar();
      rmSync(datos, { recursive: true, force: true });
    },
  };
  return tienda;
}

/** La primera vez la computadora baja toda la tienda; se mide después, como amanece cada día. */
async function guardarEnLaComputadora(datos: string, nube: Nube, tiendaId: string): Promise<void> {
  const programa = await Programa.abrir({ datos, nube, banco: '' });
  await vincular(programa, nube, tiendaId);
  await completa(programa);
  await programa.cerrar();
}

async function medirFila(
  fila: Fila,
  tiendas: readonly TiendaAbierta[],
  anotar: (texto: string) => void,
): Promise<(number | null)[]> {
  const veces: number[][] = tiendas.map(() => []);
  for (let vez = 0; vez < VECES; vez++) {
    for (const [i, tienda] of tiendas.entries()) {
      // Para ir lento, el navegador mantiene ocupado un procesador: la tienda que espera le estorbaría a esta.
      await Promise.all(
        tiendas.map(({ programa }) => ponerLentitud(programa, programa === tienda.programa ? LENTITUD : 1)),
      );
      await fila.medir(tienda).then(
        (medida) => veces[i]!.push(medida),
        (error: Error) => anotar(`    ${error.message}`),
      );
    }
  }
  return veces.map((suyas) => suyas.toSorted((a, b) => a - b)[Math.floor(suyas.length / 2)] ?? null);
}

/** Cerrar la sesión quitaría la lentitud: se queda una por página. */
const sesiones = new WeakMap<Page, CDPSession>();

async function ponerLentitud({ pagina }: Programa, rate: number): Promise<void> {
  const sesion = sesiones.get(pagina) ?? (await pagina.context().newCDPSession(pagina));
  sesiones.set(pagina, sesion);
  await sesion.send('Emulation.setCPUThrottlingRate', { rate });
}

const completa = ({ pagina }: Programa) =>
  pagina.waitForFunction(() => tiendaDelBanco()?.llegando === false, null, {
    timeout: PLAZO_PARA_LLENARSE_MS,
  });

/** Se fue la pantalla de carga y ya hay dónde trabajar. */
async function lista(programa: Programa): Promise<void> {
  const falla = '.espera [role=alert]';
  const menu = 'html:not([data-arranque]) nav[aria-label="Menú principal"]';
  await aparezca(programa, `${menu}, ${falla}`, PLAZO_PARA_LLENARSE_MS);
  if (await programa.pagina.locator(falla).isVisible())
    throw new Error('La tienda no abrió: la página se cansó de esperar sus datos.');
}
