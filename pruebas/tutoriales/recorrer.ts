import type { Page } from 'playwright-core';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Explicacion } from '../../src/tutoriales/pasos/tipos.ts';
import { Programa } from '../ayudas/programa.ts';

declare const tiendaDelBanco: () => ValorTienda | null;
declare const tutorialDelBanco: {
  iniciarTour(modulo: string, perfil: string, opciones: { repetir: boolean }): Promise<boolean>;
  correrExplicacion(explicacion: Explicacion): Promise<boolean>;
};

/** En qué tienda, y quién: un recorrido tiene que servirles a todos. */
export const TIENDAS = {
  demostración: '',
  vacía: 'vacia&abierta',
  'caja cerrada': 'cerrada',
} as const;
export type Tienda = keyof typeof TIENDAS;
export const PERSONAS = ['dueño', 'empleado'] as const;
export type Persona = (typeof PERSONAS)[number];

export async function abrirComo(tienda: Tienda, persona: Persona): Promise<Programa> {
  const programa = await Programa.abrir({
    banco: [TIENDAS[tienda], persona === 'empleado' && 'equipo'].filter(Boolean).join('&'),
  });
  const { pagina } = programa;
  if (persona === 'empleado') {
    await pagina.evaluate(() => {
      const acceso = { id: 'empleado', nombre: 'Beto', rol: 'empleado', correo: '', telefono: '' };
      sessionStorage.setItem('tarvi.sesion', JSON.stringify({ acceso, sesionId: 'ses', modo: 'en línea' }));
    });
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
  // Dónde se quedó, para volver de una falla, y qué tutoriales ya oyó: eso sí cambia.
  const ajustes = Object.entries(localStorage).filter(
    ([clave]) => !/\.(recuperacion|tutoriales)\./.test(clave),
  );
  return {
    ...Object.fromEntries(datos.map(([clave, valor]) => [clave, JSON.stringify(valor)])),
    ...Object.fromEntries(ajustes),
    ventanas: String(document.querySelectorAll('.scrim:not([inert])').length),
    escrito: [...document.querySelectorAll('.titlebar input, .page input')]
      .map((campo) => (campo as HTMLInputElement).value)
      .join(''),
  };
};

export const loQueCambio = (antes: Record<string, string>, despues: Record<string, string>): string[] =>
  Object.keys({ ...antes, ...despues })
    .filter((clave) => antes[clave] !== despues[clave])
    .map((clave) => `quedó distinto: ${clave}`);

/** Contesta si esa persona puede entrar. */
export async function entrarA(pagina: Page, modulo: string): Promise<boolean> {
  const entrada = pagina.locator(`.rail [data-modulo="${modulo}"]`);
  if ((await entrada.count()) === 0) return false;
  await entrada.press('Space');
  await pagina.locator(`.page[data-pagina="${modulo}"]`).waitFor();
  // Que el menú no se quede abierto.
  await pagina.mouse.move(600, 5);
  await pagina.waitForTimeout(400);
  return true;
}

/**
 * Corre en segundos el recorrido de una sección, o una explicación del Manual, y dice qué dejó. `alTerminarPaso` recibe
 * cada paso mientras todavía se ve.
 */
export async function recorrer(
  { pagina }: Programa,
  que: string | Explicacion,
  { repetir = true, alTerminarPaso = async (_paso: number) => {} } = {},
): Promise<Resultado> {
  const modulo = typeof que === 'string' ? que : (que.modulo ?? 'manual');
  if (!(await entrarA(pagina, modulo))) return { frases: [], fallas: [] };

  const frases: string[] = [];
  const alPaso = `paso${Math.random().toString(36).slice(2)}`;
  await pagina.exposeFunction(alPaso, async (paso: number, texto: string) => {
    frases.push(texto);
    await alTerminarPaso(paso);
  });
  const antes = await pagina.evaluate(retratarTienda);
  const fallas = await pagina.evaluate(
    async ([texto, otra, avisar]) => {
      const pedido: string | Explicacion = JSON.parse(texto);
      const ventana = globalThis as unknown as Record<string, (paso: number, texto: string) => Promise<void>>;
      globalThis.__TARVI_TUT_RAPIDO = true;
      globalThis.__tutFallas = [];
      globalThis.__tutFoto = ({ cuando, paso, texto: frase }) =>
        cuando === 'termina' ? ventana[avisar]!(paso, frase) : undefined;
      const llego = await (typeof pedido === 'string'
        ? tutorialDelBanco.iniciarTour(pedido, 'dueno', { repetir: otra })
        : tutorialDelBanco.correrExplicacion(pedido));
      const notas = globalThis.__tutFallas.map(({ paso, que: falla }) => `paso ${paso}: ${falla}`);
      return llego ? notas : [...notas, 'no llegó a su final'];
    },
    [JSON.stringify(que), repetir, alPaso] as const,
  );
  // Lo que se cerró al final termina de irse.
  await pagina.waitForTimeout(500);
  const despues = await pagina.evaluate(retratarTienda);
  return { frases, fallas: [...fallas, ...loQueCambio(antes, despues)] };
}
