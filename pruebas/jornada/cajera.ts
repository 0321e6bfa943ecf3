import { VALORES_DE_DENOMINACION } from '../../src/reglas/configuracion/denominaciones.ts';
import type { Programa } from '../ayudas/programa.ts';
import { enfocado, llegarA } from '../ayudas/teclado.ts';
import { ENTRE_ENTERS_MS, ENTRE_TECLAS_MS } from '../ayudas/teclas.ts';
import type { Ticket } from './dia.datos.ts';
import { leerRenglones, type Renglon } from './libro.ts';
import { PRODUCTOS } from './tienda.ts';

/** En el cobro, cada forma de pago tiene su tecla. */
const TECLAS: Record<string, string> = { tarjeta: 't', transferencia: 'r' };
const PLAZO_MS = 20_000;
const EN_EL_MOSTRADOR = { tecla: 'Space' };
const HACIA_ATRAS = { tab: 'Shift+Tab' };

const CODIGOS = new Map(PRODUCTOS.map((p) => [p.id, p.codigo!]));

type LoDevuelto = readonly [producto: string, motivo: string, destino: string];

/** Quien atiende. Solo tiene el teclado y el lector: nunca toca la pantalla. */
export class Cajera {
  readonly programa: Programa;
  private ultimoEnter = Number.NEGATIVE_INFINITY;

  constructor(programa: Programa) {
    this.programa = programa;
  }

  private get pagina() {
    return this.programa.pagina;
  }
  ver = (texto: string | RegExp) => this.pagina.getByText(texto).first().waitFor();

  private sinVentanas = () => this.pagina.waitForFunction(() => !document.querySelector('.scrim'));

  async apretar(...teclas: string[]): Promise<void> {
    for (const tecla of teclas) {
      const espera = tecla === 'Enter' ? this.ultimoEnter + ENTRE_ENTERS_MS - performance.now() : 0;
      if (espera > 0) await this.pagina.waitForTimeout(espera);
      await this.pagina.keyboard.press(tecla);
      if (tecla === 'Enter') this.ultimoEnter = performance.now();
    }
  }

  private escanear = (producto: string) => this.programa.escanear(CODIGOS.get(producto)!);

  async teclear(texto: string | number): Promise<void> {
    await this.pagina.keyboard.type(String(texto), { delay: ENTRE_TECLAS_MS });
  }

  private enfocado = () => enfocado(this.pagina);

  /** Espera a que el cursor ya esté en ese campo: se escribe sin buscar dónde. */
  private async enCampo(nombre: string): Promise<void> {
    const limite = Date.now() + PLAZO_MS;
    for (let foco = ''; !foco.startsWith(nombre); foco = await this.enfocado()) {
      if (Date.now() > limite) throw new Error(`El cursor no llegó a "${nombre}": se quedó en "${foco}"`);
      await this.pagina.waitForTimeout(20);
    }
  }

  /** Con Tab hasta lo que empiece así, y lo aprieta. Enter en el mostrador cobra: ahí se aprieta con espacio. */
  private async irA(nombre: string, { tecla = 'Enter', tab = 'Tab' } = {}): Promise<void> {
    await llegarA(this.pagina, nombre, tab);
    await this.apretar(tecla);
  }

  async irALaLibreta(): Promise<void> {
    await this.seccion('2', 'fiado');
    await this.ver('Cuentas por cobrar');
  }

  private async seccion(numero: string, nombre: string): Promise<void> {
    await this.pagina.locator('html:not([data-arranque]) .page').waitFor();
    // En un buscador un número se escribe: primero hay que salir de él.
    if (await this.pagina.evaluate(() => document.activeElement instanceof HTMLInputElement))
      await this.apretar('Tab');
    await this.apretar(numero);
    await this.pagina.locator(`.page[data-pagina="${nombre}"]`).waitFor();
  }

  async irAlMostrador(): Promise<void> {
    await this.seccion('1', 'pos');
    await this.enCampo('Buscar producto');
  }

  async abrirCaja(fondo: string): Promise<void> {
    await this.seccion('1', 'pos');
    await this.enCampo('Abrir caja');
    await this.apretar('Enter');
    await this.enCampo('Fondo inicial');
    await this.apretar('Control+A');
    await this.teclear(fondo);
    await this.apretar('Enter');
    await this.enCampo('Buscar producto');
  }

  async atenderATodos(tickets: readonly Ticket[]): Promise<void> {
    for (let faltan = tickets; faltan.length > 0; ) faltan = await this.atender(faltan);
  }

  /** Atiende al primero y, si espera o va al lado, a los que se atienden mientras. Regresa los que faltan. */
  private async atender([ticket, ...otros]: readonly Ticket[]): Promise<readonly Ticket[]> {
    const [lleva, total, paga, mientras] = ticket!;
    for (const renglon of leerRenglones(lleva)) await this.poner(renglon);
    let faltan: readonly Ticket[] = otros;
    if (mientras === 'espera') {
      await this.apretar('Control+e');
      await this.ver('Tu venta está vacía');
      faltan = await this.atender(faltan);
      await this.apretar('Control+e');
    } else if (mientras) {
      await this.irA('Agregar, crear o reemplazar ticket', EN_EL_MOSTRADOR);
      await this.apretar('Enter');
      await this.enCampo('Buscar producto');
      faltan = await this.atender(faltan);
    }
    await this.cobrar(total, paga);
    return faltan;
  }

  private async poner({ producto, como, dice }: Renglon): Promise<void> {
    if (como === 'regalo') return;
    if (como === 'piezas') {
      const cuantos = Number(dice);
      for (let i = 0; i < Math.min(cuantos, 2); i++) await this.escanear(producto);
      // Nadie escanea diez veces lo mismo.
      await this.teclear('+'.repeat(Math.max(0, cuantos - 2)));
      return;
    }
    // Lo que se vende por pieza y además en cartera se escanea suelto: para elegir hay que buscarlo.
    if (producto === 'huevo') {
      await this.teclear(producto);
      await this.apretar('Enter');
    } else await this.escanear(producto);
    await this.ver(/^¿Cómo se lleva/);
    if (como === 'kilos') await this.teclear(dice);
    else if (como === 'dinero') {
      await this.irA('Por dinero');
      await this.enCampo('Monto en pesos');
      await this.teclear(dice.slice(1));
    } else return this.irA(dice);
    await this.apretar('Enter');
  }

  private async cobrar(total: string, paga: string): Promise<void> {
    await this.enCampo('Buscar producto');
    await this.apretar('Enter');
    await this.enCampo('Monto recibido');
    if (paga === 'redondea') await this.apretar('+');
    await this.leer('.pago .cifra', total);

    const partes = paga.split(', ');
    const [metodo = '', quien] = partes.pop()!.split(' ');
    for (const parte of partes) {
      const [monto = '', con] = parte.split(' ').reverse();
      if (con) await this.apretar(TECLAS[con]!);
      await this.teclear(monto);
      if (quien) continue;
      await this.apretar('Enter');
      await this.leer('.pago-partes', monto);
    }
    if (quien) {
      await this.apretar('f');
      await this.enCampo('Buscar cliente de la libreta');
      await this.teclear(quien);
      await this.apretar('Enter');
      // Quien no está en la libreta se da de alta con otro Enter.
      if ((await this.enfocado()).startsWith('Dar de alta')) await this.apretar('Enter');
      await this.leer('.cli-elegido', quien);
    } else if (Number(metodo)) await this.teclear(metodo);
    else {
      if (TECLAS[metodo]) await this.apretar(TECLAS[metodo]);
      await this.apretar('Enter');
      await this.leer('.pago-btn:enabled', 'Finalizar');
    }
    await this.apretar('Enter');
    await this.sinVentanas();
  }

  /** Nadie da el siguiente Enter sin ver antes qué hizo el anterior. */
  private async leer(donde: string, texto: string): Promise<void> {
    await this.pagina.locator(donde, { hasText: texto }).first().waitFor();
    await this.pagina.waitForTimeout(ENTRE_ENTERS_MS);
  }

  /** Alguien trae de vuelta una pieza de cada cosa, sin su ticket pero con memoria, y se le da su dinero. */
  async devolver(seAcuerdaDe: string, ...trajo: readonly LoDevuelto[]): Promise<void> {
    await this.enCampo('Buscar producto');
    await this.irA('Devolución', { ...EN_EL_MOSTRADOR, ...HACIA_ATRAS });
    await this.enCampo('Productos que recuerdes del ticket');
    await this.pagina.waitForTimeout(ENTRE_ENTERS_MS);
    for (const suyo of seAcuerdaDe.split(', ')) await this.escanear(suyo);
    await this.apretar('Enter');
    for (const [producto, motivo, destino] of trajo) {
      // Con el ticket ya elegido, el lector lleva a su renglón.
      await this.escanear(producto);
      await this.enCampo(producto);
      await this.apretar('Enter');
      await this.enCampo('¿Cuántas piezas trajo?');
      await this.teclear(1);
      await this.apretar('Enter');
      await this.enCampo('Estaba caducado');
      await this.apretar(motivo[0]!.toLowerCase());
      for (const respuesta of [motivo, destino, 'Le devuelvo el dinero', 'Registrar devolución']) {
        await this.enCampo(respuesta);
        await this.pagina.waitForTimeout(ENTRE_ENTERS_MS);
        await this.apretar('Enter');
      }
      await this.ver(`Devolución registrada: 1 pz de ${producto}.`);
    }
    await this.apretar('Escape');
    await this.sinVentanas();
  }

  async recibirAbono(quien: string, cuanto: string, metodo?: string): Promise<void> {
    await this.teclear(quien);
    await this.apretar('Enter');
    await this.enCampo('Monto recibido');
    if (metodo) await this.irA(metodo, HACIA_ATRAS);
    if (cuanto === 'Todo') await this.irA(cuanto, HACIA_ATRAS);
    else {
      // Después de elegir con qué paga hay que volver al monto.
      if (metodo) await this.irA('Monto recibido', { tecla: 'Home' });
      await this.teclear(cuanto);
    }
    await this.apretar('Enter');
    await this.sinVentanas();
    await this.apretar('Escape');
  }

  async pagarGasto(categoria: string, cuanto: string): Promise<void> {
    await this.apretar('F9');
    await this.enCampo('Cuánto');
    await this.teclear(cuanto);
    await this.irA(categoria);
    await this.irA('Salió del cajón hoy');
    await this.irA('Guardar gasto');
    await this.sinVentanas();
  }

  /** Cuenta el cajón sin saber cuánto debería haber. */
  async cerrarCaja(hay: number, queda: string): Promise<void> {
    await this.seccion('5', 'flujo-caja');
    await this.irA('Corte de caja');
    await this.irA('Hacer corte');
    let falta = hay;
    for (const valor of VALORES_DE_DENOMINACION) {
      const piezas = Math.floor(falta / valor);
      falta -= piezas * valor;
      await this.teclear(piezas);
      await this.apretar('Enter');
    }
    await this.teclear(queda);
    await this.apretar('Enter', 'Enter');
    await this.ver('Confirma tu conteo');
    await this.apretar('Enter');
    await this.ver('Turno cerrado');
  }
}
