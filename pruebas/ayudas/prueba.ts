import { join } from 'node:path';
import { test } from 'vitest';
import type { Nube } from '../../plataforma/nube/index.ts';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { ConfigTienda } from '../../src/base/tipos/config.ts';
import { abrirNubePropia, vincular } from './nube.ts';
import { type Opciones, Programa } from './programa.ts';

export interface OpcionesDeCaja extends Opciones {
  /** Cómo se llama esa computadora; null si la tienda todavía no la conoce. */
  nombre?: string | null;
}

export interface TiendaDePrueba {
  nube: Nube;
  tiendaId: string;
  /** "tiendas/…": de aquí cuelga todo lo de la tienda en la nube. */
  ruta: string;
  llave: string;
  /** Otra computadora de la misma tienda, ya vinculada. */
  abrirCaja(opciones?: OpcionesDeCaja): Promise<Programa>;
}

export interface Ayudas {
  /** Abre el programa; sin nube es la tienda de demostración. */
  abrir(opciones?: Opciones): Promise<Programa>;
  /** Una tienda empezada, con su propia nube. Sin más datos está vacía, y la ventana le pide los del negocio. */
  abrirTienda(datos?: { config?: ConfigTienda; productos?: readonly Producto[] }): Promise<TiendaDePrueba>;
}

/**
 * Una prueba del programa abierto. Al terminar cierra todo lo que abrió; si falló, antes guarda lo que se
 * veía en construido/fallas.
 */
export const prueba = test.extend<Ayudas>({
  abrir: async ({ task }, use) => {
    const abiertos: Programa[] = [];
    await use(async (opciones) => {
      const programa = await Programa.abrir(opciones);
      abiertos.push(programa);
      // La de demostración siempre abre. Antes de verse, una tecla no llega a nadie.
      if (opciones?.banco && !opciones.nube)
        await programa.pagina.locator('html:not([data-arranque]) .page').waitFor();
      return programa;
    });
    if (task.result?.state === 'fail') {
      // Si pasa al repetirla, nadie más dice por qué había fallado.
      console.log(task.result.errors?.map(({ message }) => message).join('\n'));
      await Promise.all(abiertos.map((p, i) => retratar(p, task.name, i)));
    }
    await Promise.all(abiertos.map((programa) => programa.cerrar()));
  },
  abrirTienda: async ({ abrir }, use) => {
    const nubes: Nube[] = [];
    await use(async ({ config, productos = [] } = {}) => {
      const nube = await abrirNubePropia();
      nubes.push(nube);
      const { tiendaId, llave } = nube.crearTienda({ iniciada: true });
      const ruta = `tiendas/${tiendaId}`;
      if (config) nube.escribir(`${ruta}/config/actual`, config);
      for (const producto of productos) nube.escribir(`${ruta}/productos/${producto.id}`, producto);
      const abrirCaja = async ({ nombre, ...opciones }: OpcionesDeCaja = {}) => {
        const programa = await abrir({ nube, ...opciones });
        await vincular(programa, nube, tiendaId, nombre);
        return programa;
      };
      return { nube, tiendaId, ruta, llave, abrirCaja };
    });
    await Promise.all(nubes.map((nube) => nube.cerrar()));
  },
});

async function retratar(programa: Programa, prueba: string, cual: number): Promise<void> {
  const archivo = join('construido/fallas', `${prueba.replace(/[^\p{L}\p{N}]+/gu, '-')}-${cual}.png`);
  const tomada = await programa.foto(archivo).then(
    () => `Se veía así: ${archivo}`,
    () => 'Ya no había ventana que retratar.',
  );
  console.log(`${tomada}\n${programa.bitacora}`);
}
