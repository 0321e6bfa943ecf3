import type { Page } from 'playwright-core';
import type { TemaDelManual } from '../../src/manual/explicaciones/crearExplicacion.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Explicacion } from '../../src/tutoriales/pasos/tipos.ts';
import { Programa } from '../ayudas/programa.ts';

declare const tiendaDelBanco: () => ValorTienda | null;
declare const tutorialDelBanco: {
  iniciarTour(modulo: string, perfil: string, opciones: { repetir: boolean }): Promise<boolean>;
  correrExplicacion(explicacion: Explicacion | undefined): Promise<boolean>;
  duracionDeFrase(frase: string): Promise<number>;
};
declare const manualDelBanco: readonly TemaDelManual[];

/** En qué tienda, y quién: un recorrido tiene que servirles a todos. */
export const TIENDAS = {
  demostración: '',
  vacía: 'vacia&abierta',
  'caja cerrada': 'cerrada',
} as const;
export type Tienda = keyof typeof TIENDAS;
/** El empleado tiene los permisos de fábrica; el encargado, todos, y el limitado, ninguno. */
export const PERSONAS = ['dueño', 'encargado', 'empleado', 'limitado'] as const;
export type Persona = (typeof PERSONAS)[number];

export async function abrirComo(tienda: Tienda, persona: Persona): Promise<Programa> {
  // Con la caja cerrada también el dueño entra con su contraseña.
  const entra = persona !== 'dueño' || tienda === 'caja cerrada';
  const banco = entra ? `${TIENDAS[tienda]}&equipo=${persona}` : TIENDAS[tienda];
  const rol = persona === 'dueño' ? 'dueno' : 'empleado';
  const programa = await Programa.abrir({ banco });
  const { pagina } = programa;
  if (entra) {
    await pagina.evaluate(
      (acceso) =>
        sessionStorage.setItem(
          'tarvi.sesion',
          JSON.stringify({ acceso, sesionId: 'ses', modo: 'en línea', token: 'x' }),
        ),
      { nombre: 'Beto', correo: '', telefono: '', id: rol, rol },
    );
    await pagina.reload();
  }
  await pagina.waitForFunction(
    () => typeof tutorialDelBanco !== 'undefined' && tiendaDelBanco()?.llegando === false,
  );
  return programa;
}

export interface Resultado {
  /** Las frases que se dijeron, en orden. */
  frases: string[];
  /** Lo que no salió como decía el guion, y lo que la tienda no tenía antes. */
  fallas: string[];
}

/** Lo que la tienda tiene guardado y lo que hay en la pantalla, para comparar antes y después. */
export const retratarTienda = (): Record<string, string> => {
  const tienda = tiendaDelBanco() ?? {};
  const deLaPantalla = ['toasts', 'reloj', 'ahora'];
  const datos = Object.entries(tienda).filter(
    ([clave, valor]) => typeof valor !== 'function' && !deLaPantalla.includes(clave),
  );
  // Dónde se quedó, para volver de una falla, qué tutoriales ya oyó, y la hora en que la sesión seguía: eso sí cambia.
  const ajustes = Object.entries(localStorage).filter(
    ([clave]) => !/\.(recuperacion\.|tutoriales\.|sesion\.viva$)/.test(clave),
  );
  return {
    ...Object.fromEntries(datos.map(([clave, valor]) => [clave, JSON.stringify(valor)])),
    ...Object.fromEntries(ajustes),
    ventanas: String(document.querySelectorAll('.scrim:not([inert])').length),
    elegido: [...document.querySelectorAll('.page [data-guia^="tab-"][aria-selected="true"]')]
      .concat(document.querySelector('.page .rango-btn') ?? [])
      .map((opcion) => opcion.textContent)
      .join(' · '),
    escrito: [...document.querySelectorAll('.titlebar input, .page input')]
      .map((campo) => (campo as HTMLInputElement).value)
      .join(''),
  };
};

export const loQueCambio = (antes: Record<string, string>, despues: Record<string, string>): string[] =>
  Object.keys({ ...antes, ...despues })
    .filter((clave) => antes[clave] !== despues[clave])
    .map((clave) => `quedó distinto: ${clave}`);

const puedeEntrarA = async (pagina: Page, modulo: string): Promise<boolean> =>
  (await pagina.locator(`.rail [data-modulo="${modulo}"]`).count()) > 0;

/** Contesta si esa persona puede entrar. */
export async function entrarA(pagina: Page, modulo: string): Promise<boolean> {
  if (!(await puedeEntrarA(pagina, modulo))) return false;
  // Sin el cursor: el mostrador, al abrir, se lo quita a quien lo tenga.
  await pagina.locator(`.rail [data-modulo="${modulo}"]`).dispatchEvent('click');
  await pagina.locator(`.page[data-pagina="${modulo}"]`).waitFor();
  // Que el menú no se quede abierto.
  await pagina.mouse.move(600, 5);
  await pagina.waitForTimeout(400);
  return true;
}

/** Lo deja corriendo, a su paso. */
export const empezarExplicacion = (pagina: Page, explicacion: Explicacion): Promise<void> =>
  pagina.evaluate((datos) => {
    globalThis.__TARVI_TUT_RAPIDO = false;
    globalThis.__tutFallas = [];
    void tutorialDelBanco.correrExplicacion(JSON.parse(datos));
  }, JSON.stringify(explicacion));

/** Más que esto se nota: la frase ya terminó y la mano sigue apretando. */
const ATRASO_MS = 1500;

/**
 * Corre el recorrido de una sección, o una explicación del Manual, y dice qué dejó. Tarda segundos; `despacio` va a su
 * paso, y dice también dónde se atrasa la mano; con `desde` y `hasta`, solo esos pasos, y los demás de prisa.
 * `alTerminarPaso` recibe cada paso mientras todavía se ve.
 */
export async function recorrer(
  { pagina }: Programa,
  que: string | Explicacion,
  {
    repetir = true,
    despacio = false,
    desde = 1,
    hasta = 999,
    alTerminarPaso = async (_paso: number) => {},
  } = {},
): Promise<Resultado> {
  const deSeccion = typeof que === 'string';
  const modulo = deSeccion ? que : (que.modulo ?? 'manual');
  if (!(await puedeEntrarA(pagina, modulo))) return { frases: [], fallas: [] };
  await entrarA(pagina, deSeccion ? modulo : 'manual');
  if (!deSeccion) await pagina.locator('.manual').waitFor();

  const frases: string[] = [];
  const atrasos: string[] = [];
  let empezo = 0;
  const alPaso = `paso${Math.random().toString(36).slice(2)}`;
  await pagina.exposeFunction(alPaso, async (cuando: string, paso: number, frase: string, dura: number) => {
    if (cuando === 'empieza') {
      empezo = performance.now();
      return;
    }
    const atraso = performance.now() - empezo - dura;
    if (despacio && atraso > ATRASO_MS)
      atrasos.push(`paso ${paso}: la mano sigue ${(atraso / 1000).toFixed(1)} s después de «${frase}»`);
    frases.push(frase);
    await alTerminarPaso(paso);
  });
  const antes = await pagina.evaluate(retratarTienda);
  const fallas = await pagina.evaluate(
    async ([id, esSeccion, otra, lento, primero, ultimo, avisar]) => {
      const ventana = globalThis as unknown as Record<
        string,
        (...datos: (string | number)[]) => Promise<void>
      >;
      globalThis.__TARVI_TUT_RAPIDO = !lento || primero > 1;
      globalThis.__tutFallas = [];
      globalThis.__tutFoto = async ({ cuando, paso, texto: frase }) => {
        if (cuando === 'empieza') globalThis.__TARVI_TUT_RAPIDO = !lento || paso < primero || paso > ultimo;
        await ventana[avisar]!(cuando, paso, frase, await tutorialDelBanco.duracionDeFrase(frase));
      };
      const llego = await (esSeccion
        ? tutorialDelBanco.iniciarTour(id, 'dueno', { repetir: otra })
        : tutorialDelBanco.correrExplicacion(
            manualDelBanco.flatMap(({ tutoriales }) => tutoriales).find((suya) => suya.id === id),
          ));
      const notas = globalThis.__tutFallas.map(({ paso, que: falla }) => `paso ${paso}: ${falla}`);
      return llego ? notas : [...notas, 'no llegó a su final'];
    },
    [deSeccion ? que : que.id, deSeccion, repetir, despacio, desde, hasta, alPaso] as const,
  );
  // Lo que se cerró al final termina de irse.
  await pagina.waitForTimeout(500);
  // El cierre de la primera vez se despide en el Manual.
  if (deSeccion && !repetir) await entrarA(pagina, modulo);
  const despues = await pagina.evaluate(retratarTienda);
  return { frases, fallas: [...fallas, ...atrasos, ...loQueCambio(antes, despues)] };
}

/** Lo empieza y lo termina a medias, en un momento cualquiera de los `ms` que tarda de prisa. Dice qué dejó. */
export async function detenerAMedias({ pagina }: Programa, modulo: string, ms: number): Promise<string[]> {
  if (!(await entrarA(pagina, modulo))) return [];
  const antes = await pagina.evaluate(retratarTienda);
  await pagina.evaluate((suyo) => {
    globalThis.__TARVI_TUT_RAPIDO = true;
    globalThis.__tutFoto = undefined;
    void tutorialDelBanco.iniciarTour(suyo, 'dueno', { repetir: true });
  }, modulo);
  await pagina.waitForTimeout(Math.random() * ms);
  const frase = await pagina.evaluate(() => document.querySelector('.tut-texto')?.textContent);
  await pagina.keyboard.press('Escape');
  await pagina.locator('.tut-capa').waitFor({ state: 'detached' });
  await pagina.waitForTimeout(500);
  const cambio = loQueCambio(antes, await pagina.evaluate(retratarTienda));
  return cambio.map((que) => `detenido en «${frase}»: ${que}`);
}
