import type { Programa } from './programa.ts';

/** Nadie en la tienda los tiene: no hay nada que deban hacer. En el cobro, "T" y "F" eligen la forma de pago. */
const CODIGOS = ['7599999999993', '759999999X', 'TF9999999'];
const ACOMODARSE_MS = 220;
/** Lo que todavía está cargando o buscando cambia solo. */
const QUIETO_MS = 6000;

/** Pasa códigos por el lector y dice con cuáles cambió algo que no debía. */
export async function revisarLecturas(programa: Programa): Promise<string[]> {
  const fallas: string[] = [];
  for (const codigo of CODIGOS) {
    let cambio = await pasar(programa, codigo);
    // Una báscula o una búsqueda cambian un texto cuando quieren; el lector lo haría otra vez.
    if (cambio === 'texto') cambio = await pasar(programa, codigo);
    if (cambio) fallas.push(`algo cambió con ${codigo}`);
  }
  return fallas;
}

let siguiente = 0;

/**
 * Pasa un código mientras algo se abre o se cierra: ninguna parte se queda en un campo ni su Enter llega a un botón. Los
 * campos que sí lo recibieron quedan como estaban, para seguir el recorrido.
 */
export async function escanearAlVuelo(programa: Programa): Promise<string[]> {
  const { pagina } = programa;
  const codigo = CODIGOS[siguiente++ % CODIGOS.length]!;
  await programa.escanear(codigo);
  await pagina.waitForTimeout(ACOMODARSE_MS);
  return pagina.evaluate(
    ([suyo, enteros]) => {
      const fallas: string[] = [];
      for (const campo of document.querySelectorAll('input')) {
        if (campo.value === suyo) {
          const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!;
          set!.call(campo, '');
          campo.dispatchEvent(new Event('input', { bubbles: true }));
        } else if (/99999/.test(campo.value) && !enteros.includes(campo.value))
          fallas.push(`quedó "${campo.value}" de ${suyo}, pasado al vuelo`);
      }
      const { entersDelLector = 0 } = window as { entersDelLector?: number };
      if (entersDelLector > 0) fallas.push(`el Enter de ${suyo}, pasado al vuelo, llegó a la pantalla`);
      Object.assign(window, { entersDelLector: 0 });
      return fallas;
    },
    [codigo, CODIGOS] as const,
  );
}

/** Las cuenta antes de que la pantalla las atienda. */
export const contarEnters = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    document.addEventListener(
      'keydown',
      ({ key }) => {
        const enters = window as { entersDelLector?: number };
        if (key === 'Enter') enters.entersDelLector = (enters.entersDelLector ?? 0) + 1;
      },
      true,
    );
  });

async function pasar(programa: Programa, codigo: string): Promise<'texto' | 'otro' | null> {
  const antes = await cuandoEsteQuieto(programa);
  await programa.escanear(codigo);
  await programa.pagina.waitForTimeout(ACOMODARSE_MS);
  const despues = await loQueHay(programa);
  const cambiados = despues.campos.filter((valor, i) => valor !== antes.campos[i]);
  // Un campo que recibe códigos se quedó con este, y la lista que busca cambió con él.
  if (cambiados.length === 1 && cambiados[0] === codigo) return null;
  if (despues.capas !== antes.capas) return 'otro';
  // Una parte que acaba de cargar trae sus propios campos.
  if (cambiados.length > 0) return despues.campos.length > antes.campos.length ? 'texto' : 'otro';
  return despues.texto === antes.texto ? null : 'texto';
}

/** Lo que se ve y lo que está escrito. La hora cambia sola y los avisos son para eso. */
const loQueHay = ({ pagina }: Programa) =>
  pagina.evaluate(() => ({
    capas: document.querySelectorAll('[data-capa]:not([inert])').length,
    texto: [...document.querySelectorAll('.page, [data-capa]:not([inert])')]
      .map(({ textContent }) => textContent.replace(/\d+:\d+/g, ''))
      .join('\n'),
    campos: [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(
      ({ value, checked }) => `${value}${checked ? ' ✓' : ''}`,
    ),
  }));

async function cuandoEsteQuieto(programa: Programa) {
  const limite = performance.now() + QUIETO_MS;
  let antes = await loQueHay(programa);
  while (performance.now() < limite) {
    await programa.pagina.waitForTimeout(ACOMODARSE_MS);
    const ahora = await loQueHay(programa);
    const ocupada = await programa.pagina.locator('[aria-busy="true"]').count();
    if (!ocupada && JSON.stringify(ahora) === JSON.stringify(antes)) break;
    antes = ahora;
  }
  return antes;
}
