import { aCentavos, aMilesimas } from '../../../src/base/dinero.ts';
import { claveDia } from '../../../src/base/fechas.ts';
import type { MovimientoCaja } from '../../../src/base/tipos/caja.ts';
import type { Producto } from '../../../src/base/tipos/catalogo.ts';
import type { Conteo } from '../../../src/base/tipos/existencias.ts';
import type { MetodoPago, Pago } from '../../../src/base/tipos/ventas.ts';
import { type Cuentas, sumar } from './cuentas.ts';

/** Un renglón de lo que alguien se llevó, o trajo de vuelta si va en negativo. */
export interface Renglon {
  productoId: string;
  milesimas: number;
  pagaC: number;
  costoC: number;
  ahorroC?: number;
}

/** Alguien contó lo que había en el estante. */
export interface HojaDeConteo {
  productoId: string;
  costo: number;
  /** La cuenta de lo que faltó. */
  merma: string;
  /** Lo que falte es pérdida, y no una cifra mal escrita. */
  esPerdida: boolean;
  /** En el estante había algo que después no quedó. */
  dudoso?: boolean;
}

interface Hoja {
  /** El registro que dejó en la tienda. */
  id: string;
  pagaC: number;
  costoC: number;
}

export interface HojaDeVenta extends Hoja {
  dia: string;
  pagos: Partial<Record<MetodoPago, number>>;
}

export interface MovimientoDelCajon {
  id: string;
  tipo: 'entrada' | 'salida' | 'abono';
  montoC: number;
  externoC: number;
}

interface Venta {
  renglones: readonly Renglon[];
  redondeoC?: number;
  pagos: readonly Pago[];
}

/** Lo que alguien escribe en el libro por cada cosa que hace: qué se llevaron, qué pagaron, qué salió. */
export class Apunte {
  readonly cuentas: Cuentas = new Map();
  readonly ventas: HojaDeVenta[] = [];
  readonly devoluciones: (Hoja & { dia: string })[] = [];
  readonly cajon: MovimientoDelCajon[] = [];
  /** Si fue un corte, las cifras que debe llevar. */
  corte: { id: string; cifras: Cuentas } | null = null;
  conteos: HojaDeConteo[] = [];
  /** Lo que la tienda dice por lo que se contó, mientras no sepa todo lo que las demás cajas hicieron. */
  readonly porLoPronto: Cuentas = new Map();
  /** Lo que salió del estante, o apareció en él, sin que nadie lo viera: por producto, en milésimas. */
  readonly sinApuntar: Cuentas = new Map();
  /** Lo que solo puede pasar una vez en la tienda. Si otra computadora se adelantó, nada de esto vale. */
  sellos: readonly string[] = [];
  /** Un registro que dejó en la tienda, por el que se sabe si quedó. */
  rastro: string | null = null;
  /** Lo que la tienda hace por su cuenta enseguida, aparte. */
  sigue: ((apunte: Apunte) => void) | null = null;
  readonly quien: string;
  /** Cuándo se abrió la caja que esa computadora veía abierta. */
  readonly turno: number | null;

  /** La hora de esa computadora. */
  readonly hora: number;
  /** La nube rechazó una parte: lo demás llegó por pedazos, y en lo que tanto se ve a medias. */
  enPartes = false;
  /** Cuántos apuntes del libro conocían ya todas. */
  readonly sabidos: number;

  constructor({ quien, turno, hora, sabidos }: Pick<Apunte, 'quien' | 'turno' | 'hora' | 'sabidos'>) {
    this.quien = quien;
    this.turno = turno;
    this.hora = hora;
    this.sabidos = sabidos;
  }

  /** En enteros: centavos, milésimas o cuántos. */
  suma(cuenta: string, cuanto: number): void {
    if (cuanto !== 0) sumar(this.cuentas, cuenta, cuanto);
  }

  /** Al estante, o del estante si va en negativo. */
  estante(productoId: string, cantidad: number): void {
    this.suma(`movido de ${productoId}`, aMilesimas(cantidad));
  }

  /** `p`, como se veía al contarlo; el último conteo de `conteos` va al frente. */
  cuenta(p: Producto, hay: number, conteos: readonly Conteo[], esPerdida = true): void {
    const { id: productoId, stock, costo } = p;
    const merma = `faltó en m_${conteos.find((conteo) => conteo.productoId === productoId)?.id}`;
    const faltan = aMilesimas(stock) - aMilesimas(hay);
    this.porLoPronto.set(`contado de ${productoId}`, -faltan);
    if (esPerdida) this.porLoPronto.set(merma, importe(costo, Math.max(0, faltan) / 1000));
    this.conteos.push({ productoId, costo, merma, esPerdida });
  }

  deuda(clienteId: string, centavos: number): void {
    this.suma(`deuda de ${clienteId}`, centavos);
    this.suma(`renglones en la libreta de ${clienteId}`, 1);
  }

  pierde(centavos: number): void {
    this.suma('perdido', centavos);
  }

  /** Dinero que pasó por el cajón, o que se pagó de otro lado. Su registro se busca después. */
  dinero(tipo: MovimientoDelCajon['tipo'], montoC: number, externoC = 0): void {
    if (montoC === 0 && externoC === 0) return;
    this.cajon.push({ id: '', tipo, montoC, externoC });
    this.suma(`cajón: ${tipo}`, montoC);
    this.suma('pagado sin tocar el cajón', externoC);
  }

  /** Se borró algo que había pasado por el cajón. */
  borra({ tipo, monto, externo }: MovimientoCaja): void {
    this.suma(`cajón: ${tipo}`, -aCentavos(monto));
    this.suma('pagado sin tocar el cajón', -aCentavos(externo));
  }

  vende({ id, hora }: { id: string; hora: Date }, { renglones, redondeoC = 0, pagos }: Venta): void {
    const dia = claveDia(hora);
    const deTodos = (cual: (r: Renglon) => number) => renglones.reduce((suma, r) => suma + cual(r), 0);
    const pagaC = deTodos((r) => r.pagaC) + redondeoC;
    const costoC = deTodos((r) => r.costoC);
    const hoja: HojaDeVenta = { id, dia, pagaC, costoC, pagos: {} };
    for (const { metodo, monto } of pagos) {
      hoja.pagos[metodo] = (hoja.pagos[metodo] ?? 0) + aCentavos(monto);
      this.suma(`cobrado en ${metodo}`, aCentavos(monto));
    }
    this.ventas.push(hoja);
    this.suma('tickets', 1);
    this.suma('vendido', pagaC);
    this.suma('costo de lo vendido', costoC);
    this.suma('ganancia de lo vendido', pagaC - costoC);
    this.suma(`${dia}: tickets`, 1);
    this.suma(`${dia}: fiado`, hoja.pagos.fiado ?? 0);
    this.suma(`${dia}: redondeo`, redondeoC);
    this.suma(
      `${dia}: ahorro`,
      deTodos((r) => r.ahorroC ?? 0),
    );
    this.enElDia(dia, pagaC, costoC, renglones);
  }

  /** `renglones` con lo que trajo en negativo y, si hubo cambio, lo que se llevó. */
  devuelve({ id, hora }: { id: string; hora: Date }, renglones: readonly Renglon[]): void {
    const dia = claveDia(hora);
    const pagaC = renglones.reduce((suma, r) => suma + r.pagaC, 0);
    const costoC = renglones.reduce((suma, r) => suma + r.costoC, 0);
    this.devoluciones.push({ id, dia, pagaC, costoC });
    this.suma('devoluciones', 1);
    this.suma('vendido de más por devoluciones', pagaC);
    this.suma('ganado de más por devoluciones', pagaC - costoC);
    this.enElDia(dia, pagaC, costoC, renglones);
  }

  private enElDia(dia: string, pagaC: number, costoC: number, renglones: readonly Renglon[]): void {
    this.suma(`${dia}: vendido`, pagaC);
    this.suma(`${dia}: costo`, costoC);
    this.suma(`${dia}: ganancia`, pagaC - costoC);
    for (const r of renglones) {
      this.suma(`${dia}: cantidad de ${r.productoId}`, r.milesimas);
      this.suma(`${dia}: ingreso de ${r.productoId}`, r.pagaC);
      this.suma(`${dia}: ganancia de ${r.productoId}`, r.pagaC - r.costoC);
    }
  }
}

/** La parte que le toca a `de` entre `entre`, al centavo; las mitades se alejan del cero. */
export function parte(centavos: number, de: number, entre: number): number {
  const justa = (centavos * de) / entre;
  return justa < 0 ? -Math.round(-justa) : Math.round(justa);
}

/** Lo que vale una cantidad a tanto la unidad. */
export const importe = (precio: number, cantidad: number): number =>
  parte(aCentavos(precio), aMilesimas(cantidad), 1000);
