import type { Programa } from '../ayudas/programa.ts';

/** Nadie en la tienda los tiene: no hay nada que deban hacer. */
const CODIGOS = ['7599999999993', '759999999X'];
const ACOMODARSE_MS = 220;
/** Lo que todavía está cargando o buscando cambia solo. */
const QUIETO_MS = 6000;
/** De una lista de renglones parecidos basta con tocar unos cuantos. */
const PARECIDOS = 4;

interface Lugar {
  /** Cuántas ventanas hay abiertas. */
  nivel: number;
  titulo: string;
  /** "Editar Frijol negro" y "Editar Azúcar" son la misma ventana. */
  verbo: string;
  /** Lo que pregunta y lo que ofrece, sin cifras. */
  forma: string;
}

/**
 * Toca todo lo que haya en una sección, y en las ventanas que se abran, y en cada lugar pasa códigos por el lector.
 * Devuelve dónde cambió algo que no debía.
 */
export async function recorrerConLector(programa: Programa, seccion: string): Promise<string[]> {
  const { pagina } = programa;
  const vistas = new Set<string>();
  const agotadas = new Set<string>();
  const tocados = new Map<string, Set<string>>();
  const fallas: string[] = [];
  let pestana = 0;

  const acomodarse = () => pagina.waitForTimeout(ACOMODARSE_MS);

  const irALaPestana = async () => {
    await pagina.locator(`.rail [data-modulo="${seccion}"]`).first().click();
    await pagina.locator(`.page[data-pagina="${seccion}"]`).waitFor();
    await acomodarse();
    const suya = pagina.locator('.page .pestanas [role="tab"]').nth(pestana);
    if (await suya.isVisible()) await suya.click();
    await acomodarse();
  };

  const lugar = (): Promise<Lugar> =>
    pagina.evaluate(() => {
      const capas = document.querySelectorAll('[data-capa]:not([inert])');
      const capa = [...capas].at(-1) ?? document.querySelector('.page');
      const titulo = (capas.length > 0 && capa?.querySelector('h3')?.textContent) || '';
      const verbo = titulo.split(' ').slice(0, 2).join(' ');
      const partes = [...(capa?.querySelectorAll('label, .btn-primary, .btn-peligro') ?? [])];
      const textos = partes.map(({ textContent }) => textContent.replace(/[\d.,$%]+/g, '#'));
      return { nivel: capas.length, titulo, verbo, forma: [capas.length, verbo, ...textos].join(' | ') };
    });

  /** Lo que se ve y lo que está escrito. La hora cambia sola y los avisos son para eso. */
  const loQueHay = () =>
    pagina.evaluate(() => ({
      texto: [...document.querySelectorAll('.page, [data-capa]:not([inert])')]
        .map(({ textContent }) => textContent.replace(/\d+:\d+/g, ''))
        .join('\n'),
      campos: [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(
        ({ value, checked }) => `${value}${checked ? ' ✓' : ''}`,
      ),
    }));

  const cuandoEsteQuieto = async () => {
    const limite = performance.now() + QUIETO_MS;
    let antes = await loQueHay();
    while (performance.now() < limite) {
      await acomodarse();
      const ahora = await loQueHay();
      const ocupada = await pagina.locator('[aria-busy="true"]').count();
      if (!ocupada && JSON.stringify(ahora) === JSON.stringify(antes)) break;
      antes = ahora;
    }
    return antes;
  };

  const pasarCodigos = async ({ titulo, forma }: Lugar) => {
    if (vistas.has(forma)) return;
    vistas.add(forma);
    for (const codigo of CODIGOS) {
      const antes = await cuandoEsteQuieto();
      await programa.escanear(codigo);
      await acomodarse();
      const despues = await loQueHay();
      const cambiados = despues.campos.filter((valor, i) => valor !== antes.campos[i]);
      // Un campo que recibe códigos se quedó con este, y la lista que busca cambió con él.
      const loRecibio = cambiados.length === 1 && cambiados[0] === codigo;
      if (!loRecibio && JSON.stringify(antes) !== JSON.stringify(despues)) {
        fallas.push(`${seccion} › ${titulo || `pestaña ${pestana}`}: algo cambió con ${codigo}`);
      }
    }
  };

  /** Toca lo siguiente que no se haya tocado en lo que está hasta arriba; contesta cómo olvidar que se tocó. */
  const tocarOtro = async ({ verbo }: Lugar): Promise<(() => void) | null> => {
    const botones = await pagina.evaluate(() => {
      for (const boton of document.querySelectorAll('[data-recorrido]'))
        boton.removeAttribute('data-recorrido');
      const capa = [...document.querySelectorAll('[data-capa]:not([inert])')].at(-1);
      const cuales = capa ? 'button:enabled' : '.page button:enabled:not(.pestana)';
      const botones = [...(capa ?? document).querySelectorAll<HTMLElement>(cuales)];
      // Lo principal de una sección, en cuanto se puede; lo de una ventana, al final, porque la cierra.
      const primero = (boton: Element) => Number(boton.matches('.btn-primary') === !capa);
      botones.sort((a, b) => primero(b) - primero(a));
      return botones.map((boton, i) => {
        boton.dataset.recorrido = boton.checkVisibility() ? String(i) : '';
        return {
          nombre: boton.getAttribute('aria-label') ?? boton.textContent,
          clase: `${boton.parentElement?.className} ${boton.className}`,
          lugar: boton.dataset.recorrido,
        };
      });
    });
    const otro = botones.find(({ nombre, clase, lugar: donde }) => {
      const parecidos = tocados.get(`${verbo} ${pestana} ${clase}`);
      const yaBasta = parecidos && (parecidos.has(nombre) || parecidos.size >= PARECIDOS);
      return donde && !yaBasta && !/^(Cerrar|Cancelar)$/.test(nombre);
    });
    if (!otro) return null;
    const clave = `${verbo} ${pestana} ${otro.clase}`;
    const suyos = tocados.get(clave) ?? new Set();
    tocados.set(clave, suyos.add(otro.nombre));
    await pagina.evaluate(
      (donde) => document.querySelector<HTMLElement>(`[data-recorrido="${donde}"]`)?.click(),
      otro.lugar,
    );
    await acomodarse();
    return () => suyos.delete(otro.nombre);
  };

  /** Cierra lo que se haya abierto encima; contesta si quedó donde estaba. */
  const volverA = async (aqui: Lugar): Promise<boolean> => {
    for (let intento = 0; intento < 6 && (await lugar()).nivel > aqui.nivel; intento++) {
      await pagina.keyboard.press('Escape');
      await acomodarse();
    }
    const ahora = await lugar();
    return ahora.nivel === aqui.nivel && ahora.titulo === aqui.titulo;
  };

  /** Contesta si ya no quedó nada por tocar: una ventana que se cerró al usarla se abre otra vez. */
  const explorar = async (): Promise<boolean> => {
    const aqui = await lugar();
    await pasarCodigos(aqui);
    for (let olvidar = await tocarOtro(aqui); olvidar; olvidar = await tocarOtro(aqui)) {
      const ahora = await lugar();
      const esLaMisma = ahora.nivel === aqui.nivel && ahora.titulo === aqui.titulo;
      if (esLaMisma) await pasarCodigos(ahora);
      else if (ahora.nivel >= aqui.nivel && !agotadas.has(ahora.forma) && !(await explorar())) olvidar();
      if (!(await volverA(aqui))) return false;
      const enSeccion = await pagina.locator('.page').getAttribute('data-pagina');
      if (aqui.nivel === 0 && enSeccion !== seccion) await irALaPestana();
    }
    agotadas.add(aqui.forma);
    return true;
  };

  await irALaPestana();
  const pestanas = await pagina.locator('.page .pestanas [role="tab"]').count();
  for (pestana = 0; pestana < Math.max(1, pestanas); pestana++) {
    await irALaPestana();
    await explorar();
  }
  return fallas;
}
