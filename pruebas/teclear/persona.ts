import { expect } from 'vitest';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import type { Programa } from '../ayudas/programa.ts';
import { enfocado } from '../ayudas/teclado.ts';
import { teclearSinMirar } from '../ayudas/teclas.ts';
import { PRODUCTOS } from './tienda.ts';

/**
 * Teclas de corrido, "F9 $85 Enter": el signo dice que es dinero, y se teclea o no. Lo que pasa por el lector va con
 * asterisco, "*leche". O lo que primero hay que ver: a
 * dónde llegó el cursor, y qué se contesta. "1", "2" y "3" al empezar son la sección.
 */
export type Paso = string | readonly [llega: string, teclas: string];

const SECCIONES: Record<string, string> = { 1: 'pos', 2: 'fiado', 3: 'inventario' };
/** En el mostrador el cursor siempre está ahí, y un número se escribe: primero hay que salir. */
const EN_EL_BUSCADOR = { donde: 'pos', escribe: true };
const QUIETO_MS = 250;
/** Una computadora lenta y ocupada también termina lo que se le pidió. */
export const PACIENCIA_MS = 90_000;
/** Lo de antes de una cifra que se escribe en una ventana, ella y lo que sigue. */
const CON_UNA_CIFRA = /^(.*(?:F\d+|Enter)) (\$?[\d.]+) (.*)$/;
/** Una cifra suelta. Con más números es un código. */
const CIFRA = /(?<= )(\$?)(\d{1,6}(?:\.\d+)?)(?= |$)/g;
const FRACCIONES: Record<string, string> = { 0.25: '1/4', 0.5: '1/2', 0.75: '3/4' };

/** Se sabe las ventanas de memoria, y de vez en cuando se arrepiente o la interrumpen. */
export class Persona {
  /** Lo que fue haciendo, para repetirlo a mano. */
  readonly hizo: string[] = [];
  private readonly caja: Programa;
  private azar!: Azar;
  private enMostrador = false;

  constructor(caja: Programa) {
    this.caja = caja;
  }

  private get pagina() {
    return this.caja.pagina;
  }

  /** Cada tarea trae su azar: lo que se tarde una no cambia las que siguen. */
  async hacer(pasos: readonly Paso[], azar: Azar): Promise<void> {
    this.azar = azar;
    for (const paso of pasos) {
      await this.respirar();
      if (typeof paso === 'string') await this.deCorrido(paso);
      else await this.contestar(...paso);
    }
  }

  /** Entre una cosa y la siguiente nadie es tan rápido como de tecla en tecla. */
  private respirar = () => this.pagina.waitForTimeout(this.azar.entero(170, 400));

  private async contestar(llega: string, teclas: string): Promise<void> {
    await expect
      .poll(async () => (await enfocado(this.pagina)).slice(0, llega.length), { timeout: PACIENCIA_MS })
      .toBe(llega);
    await this.respirar();
    await this.teclear(teclas);
  }

  private async deCorrido(paso: string): Promise<void> {
    const [, seccion, teclas = ''] = /^([123]?) ?(.*)$/.exec(paso)!;
    // Quien va a contestar primero ve en qué quedó lo anterior.
    if (/^E(nter|scape)/.test(teclas)) await this.mirar();
    const yendo = seccion ? await this.irA(seccion) : '';
    if (/^F\d/.test(teclas)) this.enMostrador = false;
    const partes = teclas.split(' ');
    const suerte = this.azar.numero();
    if (suerte < 0.15 && partes.length > 1) {
      const alcanzo = partes.slice(0, this.azar.entero(1, partes.length - 1));
      await this.teclear(yendo, ...alcanzo, 'Escape');
      await this.salir();
      return this.deCorrido(paso);
    }
    const [, antes, cifra, despues] = (suerte > 0.7 && CON_UNA_CIFRA.exec(teclas)) || [];
    if (!antes || !cifra || !despues) return this.teclear(yendo, teclas);
    // Mientras, alguien pasa un producto que ahí no va.
    if (suerte > 0.85) return this.teclear(yendo, antes, cifra, '*refresco', despues);
    // Se detiene, y si algo se perdería regresa a escribirla otra vez.
    await this.teclear(yendo, antes, cifra, 'Escape');
    const { pregunta } = await this.mirar();
    if (!pregunta) return this.deCorrido(paso);
    await this.teclear('Enter');
    await this.mirar();
    await this.teclear(cifra, despues);
  }

  /** "$1500" también se escribe "1500", "1,500" y "$1,500"; "12.50", con coma, y medio kilo, "1/2". */
  private aSuModo = (teclas: string): string =>
    ` ${teclas}`
      .replace(CIFRA, (_, pesos: string, cifra: string) => {
        const conComa = Number(cifra) >= 1000 ? Number(cifra).toLocaleString('en') : cifra.replace('.', ',');
        const escrita = this.azar.elemento([cifra, conComa, (!pesos && FRACCIONES[cifra]) || cifra]);
        return this.azar.elemento(['', pesos]) + escrita;
      })
      .trimStart();

  private async teclear(...partes: string[]): Promise<void> {
    const todo = this.aSuModo(partes.filter(Boolean).join(' '));
    this.hizo.push(todo);
    for (const [i, tramo] of todo.split(/ ?\*(\S+) ?/).entries()) {
      if (i % 2 === 1) {
        // Hay que tomar el lector, y dejarlo.
        await this.respirar();
        await this.caja.escanear(PRODUCTOS.find(({ nombre }) => nombre === tramo)!.codigo);
        await this.respirar();
      } else if (tramo)
        await teclearSinMirar(this.pagina, tramo, {
          trasLaPrimera: this.azar.entero(20, 200),
          entreTeclas: () => this.azar.entero(60, 150),
        });
    }
  }

  /** Con qué teclas se llega a esa sección desde donde se está. */
  private async irA(numero: string): Promise<string> {
    const seccion = SECCIONES[numero];
    const { donde, escribe } = this.enMostrador ? EN_EL_BUSCADOR : await this.mirar();
    this.enMostrador = seccion === 'pos';
    if (donde === seccion) {
      if (seccion === 'pos') return '';
      // Ya está en la libreta, o en el inventario: empieza de nuevo.
      await this.teclear(escribe ? 'Tab 1' : '1');
      await this.mirar();
      return `Tab ${numero}`;
    }
    return escribe ? `Tab ${numero}` : numero;
  }

  /** Después de Escape, cierra lo que quede abierto. */
  private async salir(): Promise<void> {
    for (let vio = await this.mirar(); vio.ventana; vio = await this.mirar())
      await this.teclear(vio.pregunta ? 'Tab Enter' : 'Escape');
  }

  /** Lo que se ve cuando ya no cambia. */
  private async mirar() {
    const ver = () =>
      this.pagina.evaluate(async () => {
        await new Promise((seguir) => requestIdleCallback(seguir));
        return {
          donde: document.querySelector<HTMLElement>('.page')?.dataset.pagina,
          escribe: document.activeElement instanceof HTMLInputElement,
          ventana: document.querySelector('.scrim, [role="dialog"]') !== null,
          pregunta: document.activeElement?.textContent === 'Seguir aquí',
        };
      });
    for (let antes = await ver(); ; ) {
      await this.pagina.waitForTimeout(QUIETO_MS);
      const ahora = await ver();
      if (JSON.stringify(ahora) === JSON.stringify(antes)) return ahora;
      antes = ahora;
    }
  }
}
