import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { Programa } from '../ayudas/programa.ts';

const PLAZO_MS = 20_000;

/** Los códigos de lo que se vende por pieza; la tienda del banco los numera en orden. */
export const CODIGOS = PRODUCTOS_DEMO.flatMap((p, i) =>
  p.granel || p.stock < 9 ? [] : [String(7_500_000_000_000 + i)],
);

/**
 * Espera a que haya algo así sin quitarle tiempo a la página que se mide: la mira solo cuando cambia. Preguntar en cada
 * cuadro la haría dibujar todos, y buscarlo por su papel y su nombre tarda más.
 */
export async function aparezca({ pagina }: Programa, selector: string, plazo = PLAZO_MS): Promise<void> {
  await pagina.evaluate(
    ({ selector, plazo }) =>
      new Promise<void>((listo, fallar) => {
        const mirar = () => {
          if (!document.querySelector(selector)) return;
          vigia.disconnect();
          listo();
        };
        const vigia = new MutationObserver(mirar);
        vigia.observe(document, { childList: true, subtree: true, attributeFilter: ['data-arranque'] });
        setTimeout(() => fallar(new Error(`No apareció ${selector}`)), plazo);
        mirar();
      }),
    { selector, plazo },
  );
}

/** Deja el mostrador listo para vender, con la caja abierta y el ticket vacío. */
export async function irAlMostrador({ pagina }: Programa): Promise<void> {
  await pagina.locator('.rail [data-modulo="pos"]').click();
  const abrir = pagina.getByRole('button', { name: 'Abrir caja' });
  const buscador = pagina.locator('.buscador-input');
  await abrir.or(buscador).first().waitFor();
  if (await abrir.isVisible()) {
    await abrir.click();
    await pagina.getByRole('button', { name: /^Abrir con/ }).click();
  }
  await buscador.waitFor();
  const borrar = pagina.locator('.tk-basura:enabled');
  if (await borrar.isVisible()) {
    await borrar.click();
    await pagina.getByRole('button', { name: 'Borrar ticket', exact: true }).click();
  }
  // Lo que la página deja para cuando nadie la usa no es parte de lo que se mide.
  await pagina.waitForTimeout(3000);
}

/**
 * Un lector no espera a que la página atienda cada tecla: en una computadora lenta llegan todas juntas, cada una
 * con la hora en que se apretó.
 */
export async function pasarCodigo({ pagina }: Programa, codigo: string): Promise<void> {
  const sesion = await pagina.context().newCDPSession(pagina);
  const tecla = (key: string, code: string, text: string) => ({ key, code, text });
  const teclas = [
    ...[...codigo].map((digito) => tecla(digito, `Digit${digito}`, digito)),
    tecla('Enter', 'Enter', '\r'),
  ];
  await Promise.all(
    teclas.flatMap((cual) => [
      sesion.send('Input.dispatchKeyEvent', { type: 'keyDown', ...cual }),
      sesion.send('Input.dispatchKeyEvent', { type: 'keyUp', key: cual.key, code: cual.code }),
    ]),
  );
  await sesion.detach();
}

/**
 * Milisegundos desde que se aprieta `tecla` hasta que está pintado el cambio: el texto de `donde` es otro y,
 * si se pide, trae `texto`.
 */
export async function hastaVerse(
  { pagina }: Programa,
  { tecla, donde, texto = '' }: { tecla: string; donde: string; texto?: string },
  hacer: () => Promise<void>,
): Promise<number> {
  const medida = await pagina.evaluateHandle(
    ({ tecla, donde, texto, plazo }) => {
      const leer = () => document.querySelector(donde)?.textContent ?? '';
      const antes = leer();
      const medir = async () => {
        const inicio = await new Promise<number>((apretada) => {
          const oir = (evento: KeyboardEvent) => {
            if (evento.key !== tecla) return;
            window.removeEventListener('keydown', oir, true);
            apretada(evento.timeStamp);
          };
          window.addEventListener('keydown', oir, true);
        });
        do {
          if (performance.now() - inicio > plazo) throw new Error(`No cambió ${donde}`);
          await new Promise(requestAnimationFrame);
        } while (leer() === antes || !leer().includes(texto));
        // Ese cuadro ya trae el cambio, pero esto corre antes de pintarlo; la siguiente tarea, después.
        await new Promise((listo) => setTimeout(listo));
        return performance.now() - inicio;
      };
      return { resultado: medir() };
    },
    { tecla, donde, texto, plazo: PLAZO_MS },
  );
  await hacer();
  return medida.evaluate(({ resultado }) => resultado);
}

/** Milisegundos desde que se pide una sección, con otra abierta, hasta que se ve lo suyo. */
export async function desdeOtraSeccion(
  programa: Programa,
  { tecla, donde }: { tecla: string; donde: string },
): Promise<number> {
  const { pagina } = programa;
  await pagina.locator('.rail [data-modulo="cuenta"], .rail [data-modulo="sucursales"]').first().click();
  await pagina.waitForTimeout(2000);
  return hastaVerse(programa, { tecla, donde }, () => pagina.keyboard.press(tecla));
}

/** La medida de en medio de varias. */
export async function variasVeces(cuantas: number, medir: (vez: number) => Promise<number>): Promise<number> {
  const medidas: number[] = [];
  for (let vez = 0; vez < cuantas; vez++) medidas.push(await medir(vez));
  return medidas.toSorted((a, b) => a - b)[Math.floor(cuantas / 2)]!;
}
