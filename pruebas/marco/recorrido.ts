import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';

declare const tiendaDelBanco: () => ValorTienda;

const ACOMODARSE_MS = 220;
/** Lo que lleva de una parte de la sección a otra. */
const PESTANAS = '.page :is([role="tab"], nav button)';
/** Lo que cierra se toca al volver. Un tutorial abre y cierra cosas él solo, y se queda con las teclas. */
const NO_SE_TOCAN = /^(Cerrar|Cancelar|Tutorial)$/;
/** De una lista de renglones parecidos basta con tocar unos cuantos. */
const PARECIDOS = 4;

interface Lugar {
  /** Cuántas ventanas hay abiertas. */
  nivel: number;
  titulo: string;
  /** "Editar Frijol negro" y "Editar Azúcar" son la misma ventana. */
  verbo: string;
  /** Lo que pregunta y lo que ofrece, sin cifras ni lo que ya está elegido. */
  forma: string;
}

/** Lo que se revisa en cada pantalla; contesta lo que encontró mal. */
export type Revision = (programa: Programa) => Promise<string[]>;

/**
 * Toca todo lo que haya en una sección, y en las ventanas que se abran, y revisa cada pantalla a la que llega.
 * `alCambiar` revisa mientras algo se abre o se cierra. Devuelve lo que encontró mal, y dónde.
 */
export async function recorrer(
  programa: Programa,
  seccion: string,
  revisiones: readonly Revision[],
  alCambiar: Revision = async () => [],
): Promise<string[]> {
  const { pagina } = programa;
  const vistas = new Set<string>();
  const agotadas = new Set<string>();
  const tocados = new Map<string, Set<string>>();
  const fallas = new Map<string, string>();
  let pestana = 0;

  const acomodarse = () => pagina.waitForTimeout(ACOMODARSE_MS);

  const irALaPestana = async () => {
    await pagina.locator(`.rail [data-modulo="${seccion}"]`).first().click();
    await pagina.locator(`.page[data-pagina="${seccion}"]`).waitFor();
    await acomodarse();
    const suya = pagina.locator(PESTANAS).nth(pestana);
    if (await suya.isVisible()) await suya.click();
    await acomodarse();
  };

  const lugar = (): Promise<Lugar> =>
    pagina.evaluate(() => {
      const capas = document.querySelectorAll('[data-capa]:not([inert])');
      const capa = [...capas].at(-1) ?? document.querySelector('.page');
      const titulo = (capas.length > 0 && capa?.querySelector('h2, h3')?.textContent) || '';
      const { productos, clientes, proveedores } = tiendaDelBanco();
      const suyo = [...productos, ...clientes, ...proveedores].find(({ nombre }) => titulo.endsWith(nombre));
      const verbo = titulo
        .replace(suyo?.nombre ?? '', '')
        .split(' ')
        .slice(0, 2)
        .join(' ');
      const partes = [...(capa?.querySelectorAll('label, .btn-primary, .btn-peligro') ?? [])];
      const textos = partes.map((parte) => {
        const elegido = parte.querySelector('[role="combobox"]')?.textContent ?? '';
        return parte.textContent.replace(elegido, '').replace(/[\d.,$%]+/g, '#');
      });
      return { nivel: capas.length, titulo, verbo, forma: [capas.length, verbo, ...textos].join(' | ') };
    });

  const anotar = (donde: string, males: readonly string[]) => {
    for (const mal of males) {
      // Lo que se ve en todas las pantallas se dice una vez.
      if (!fallas.has(mal)) fallas.set(mal, `${seccion} › ${donde || `pestaña ${pestana}`}: ${mal}`);
    }
  };

  const revisar = async ({ titulo, forma }: Lugar) => {
    if (vistas.has(forma)) return;
    vistas.add(forma);
    for (const revision of revisiones) anotar(titulo, await revision(programa));
  };

  /** Toca lo siguiente que no se haya tocado en lo que está hasta arriba; contesta cómo olvidar que se tocó. */
  const tocarOtro = async ({ verbo }: Lugar): Promise<(() => void) | null> => {
    const botones = await pagina.evaluate(() => {
      for (const boton of document.querySelectorAll('[data-recorrido]'))
        boton.removeAttribute('data-recorrido');
      const capa = [...document.querySelectorAll('[data-capa]:not([inert])')].at(-1);
      const cuales = capa ? 'button:enabled' : '.page button:enabled:not([role="tab"], nav *)';
      const botones = [...(capa ?? document).querySelectorAll<HTMLElement>(cuales)];
      // Lo principal de una sección, en cuanto se puede; lo de una ventana, al final, porque la cierra.
      const primero = (boton: Element) => Number(boton.matches('.btn-primary') === !capa);
      botones.sort((a, b) => primero(b) - primero(a));
      return botones.map((boton, i) => {
        boton.dataset.recorrido = boton.checkVisibility() ? String(i) : '';
        return {
          nombre: boton.getAttribute('aria-label') ?? boton.textContent,
          clase: `${boton.parentElement?.className} ${boton.className}`,
          deMenu: boton.closest('nav') !== null,
          lugar: boton.dataset.recorrido,
        };
      });
    });
    const otro = botones.find(({ nombre, clase, deMenu, lugar: donde }) => {
      const parecidos = tocados.get(`${verbo} ${pestana} ${clase}`);
      const yaBasta = parecidos && (parecidos.has(nombre) || (!deMenu && parecidos.size >= PARECIDOS));
      return donde && !yaBasta && !NO_SE_TOCAN.test(nombre);
    });
    if (!otro) return null;
    const clave = `${verbo} ${pestana} ${otro.clase}`;
    const suyos = tocados.get(clave) ?? new Set();
    tocados.set(clave, suyos.add(otro.nombre));
    await pagina.evaluate(
      (donde) => document.querySelector<HTMLElement>(`[data-recorrido="${donde}"]`)?.click(),
      otro.lugar,
    );
    anotar(`${verbo} › ${otro.nombre}`, await alCambiar(programa));
    await acomodarse();
    if (await pagina.locator('.modal.falla').isVisible())
      throw new Error(
        `${seccion} › ${verbo || `pestaña ${pestana}`}: la pantalla se cayó al tocar "${otro.nombre}"`,
      );
    return () => suyos.delete(otro.nombre);
  };

  /** Cierra lo que se haya abierto encima; contesta si quedó donde estaba. */
  const volverA = async (aqui: Lugar): Promise<boolean> => {
    for (let intento = 0; intento < 6 && (await lugar()).nivel > aqui.nivel; intento++) {
      const salir = pagina
        .getByRole('dialog', { name: '¿Salir sin guardar?' })
        .getByText('Salir', { exact: true });
      if (await salir.isVisible()) await salir.click();
      else await pagina.keyboard.press('Escape');
      anotar(`al cerrar una ventana sobre ${aqui.titulo}`, await alCambiar(programa));
      await acomodarse();
    }
    const ahora = await lugar();
    return ahora.nivel === aqui.nivel && ahora.titulo === aqui.titulo;
  };

  /** Contesta si ya no quedó nada por tocar: una ventana que se cerró al usarla se abre otra vez. */
  const explorar = async (): Promise<boolean> => {
    const aqui = await lugar();
    await revisar(aqui);
    for (let olvidar = await tocarOtro(aqui); olvidar; olvidar = await tocarOtro(aqui)) {
      const ahora = await lugar();
      const esLaMisma = ahora.nivel === aqui.nivel && ahora.titulo === aqui.titulo;
      if (esLaMisma) await revisar(ahora);
      else if (ahora.nivel >= aqui.nivel && !agotadas.has(ahora.forma) && !(await explorar())) olvidar();
      if (!(await volverA(aqui))) return false;
      const enSeccion = await pagina.locator('.page').getAttribute('data-pagina');
      if (aqui.nivel === 0 && enSeccion !== seccion) await irALaPestana();
    }
    agotadas.add(aqui.forma);
    return true;
  };

  const recorrerPestana = async () => {
    await irALaPestana();
    await explorar();
  };
  await recorrerPestana();
  // En una computadora lenta la sección llega sin ellas: se cuentan ya que se recorrió la primera.
  const pestanas = await pagina.locator(PESTANAS).count();
  for (pestana = 1; pestana < pestanas; pestana++) await recorrerPestana();
  return [...fallas.values()];
}
