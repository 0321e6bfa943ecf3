import type { Ticket } from './dia.datos.ts';
import { PRODUCTOS } from './tienda.ts';

/** Un renglón de lo que lleva alguien: "3 agua", "0.350 queso", "$20 queso=0.135", "medio queso", "regalo 1 jugo". */
export interface Renglon {
  producto: string;
  milesimas: number;
  /** Lo que quien cobra escanea, teclea o elige; un regalo entra solo. */
  como: 'piezas' | 'kilos' | 'dinero' | 'forma' | 'regalo';
  dice: string;
}

const FORMAS: Record<string, number> = { medio: 500, cuarto: 250, cartera: 30_000 };

export function leerRenglones(lleva: string): Renglon[] {
  return lleva.split(', ').map((texto) => {
    const [antes = '', pesa = ''] = texto.split('=');
    const palabras = antes.split(' ');
    const producto = palabras.pop() ?? '';
    const dice = palabras.pop() ?? '';
    const renglon = (como: Renglon['como'], milesimas: number): Renglon => ({
      producto,
      milesimas,
      como,
      dice,
    });
    if (palabras[0] === 'regalo') return renglon('regalo', enteros(dice, 3));
    if (dice.startsWith('$')) return renglon('dinero', enteros(pesa, 3));
    if (FORMAS[dice]) return renglon('forma', FORMAS[dice]);
    return renglon(dice.includes('.') ? 'kilos' : 'piezas', enteros(dice, 3));
  });
}

/** "12.5" con 2 decimales son 1250: el libro nunca hace cuentas con fracciones. */
export function enteros(numero: string | number, decimales = 2): number {
  const [entero = '', fraccion = ''] = String(numero).split('.');
  return Number(entero + fraccion.padEnd(decimales, '0'));
}
const aPesos = (centavos: number) => centavos / 100;
const parte = (centavos: number, de: number, entre: number) => Math.round((centavos * de) / entre);

const COSTOS = new Map(PRODUCTOS.map((p) => [p.id, enteros(p.costo)]));
const costoDe = ({ producto, milesimas }: Renglon) => parte(COSTOS.get(producto) ?? 0, milesimas, 1000);

const METODOS = ['efectivo', 'tarjeta', 'transferencia', 'fiado'] as const;
type Metodo = (typeof METODOS)[number];

/** Las cuentas del día, hechas en centavos a partir de lo que pasó y no de lo que el programa guardó. */
export class Libro {
  private readonly porMetodo: Record<Metodo, number> = {
    efectivo: 0,
    tarjeta: 0,
    transferencia: 0,
    fiado: 0,
  };
  private readonly existencias = new Map(PRODUCTOS.map((p) => [p.id, enteros(p.stock, 3)]));
  private readonly fiadas: { quien: string; total: number; ganancia: number; debe: number }[] = [];
  private readonly deudas: Map<string, number>;
  private readonly fondo: number;
  private vendido = 0;
  private devuelto = 0;
  private ganancia = 0;
  private tickets = 0;
  private abonos = 0;
  private salidas = 0;

  constructor(fondo: string, deudas: Record<string, string>) {
    this.fondo = enteros(fondo);
    this.deudas = new Map(Object.entries(deudas).map(([quien, debe]) => [quien, enteros(debe)]));
  }

  vender(tickets: readonly Ticket[]): void {
    for (const ticket of tickets) this.cobrar(ticket);
  }

  private cobrar([lleva, total, paga]: Ticket): void {
    const totalC = enteros(total);
    const renglones = leerRenglones(lleva);
    for (const { producto, milesimas } of renglones) this.mover(producto, -milesimas);
    const ganancia = totalC - renglones.reduce((suma, r) => suma + costoDe(r), 0);
    this.tickets++;
    this.vendido += totalC;
    this.ganancia += ganancia;

    const partes = paga.split(', ');
    const ultima = partes.pop() ?? '';
    let resta = totalC;
    for (const texto of partes) {
      const [metodo, monto] = texto.includes(' ') ? texto.split(' ') : ['efectivo', texto];
      this.porMetodo[metodo as Metodo] += enteros(monto!);
      resta -= enteros(monto!);
    }
    const [metodo = '', quien = ''] = ultima.split(' ');
    this.porMetodo[METODOS.find((m) => m === metodo) ?? 'efectivo'] += resta;
    if (metodo !== 'fiado') return;
    this.fiadas.push({ quien, total: totalC, ganancia, debe: resta });
    this.deudas.set(quien, (this.deudas.get(quien) ?? 0) + resta);
  }

  /** Trae algo de vuelta y se le da su dinero del cajón. */
  devolver(lleva: string, total: string, destino: 'estante' | 'merma'): void {
    const [renglon] = leerRenglones(lleva);
    this.devuelto += enteros(total);
    this.salidas += enteros(total);
    this.ganancia -= enteros(total);
    if (destino === 'merma') return;
    this.ganancia += costoDe(renglon!);
    this.mover(renglon!.producto, renglon!.milesimas);
  }

  /** Lo que se abona baja primero lo más viejo: los fiados de hoy solo se saldan cuando ya no debe nada. */
  abonar(quien: string, monto: string, metodo: 'efectivo' | 'tarjeta'): void {
    const debe = (this.deudas.get(quien) ?? 0) - enteros(monto);
    this.deudas.set(quien, debe);
    if (metodo === 'efectivo') this.abonos += enteros(monto);
    if (debe === 0) for (const fiada of this.fiadas) if (fiada.quien === quien) fiada.debe = 0;
  }

  pagarGasto(monto: string): void {
    this.salidas += enteros(monto);
  }

  private mover(producto: string, milesimas: number): void {
    this.existencias.set(producto, (this.existencias.get(producto) ?? 0) + milesimas);
  }

  private get esperadoC(): number {
    return this.fondo + this.porMetodo.efectivo + this.abonos - this.salidas;
  }
  /** Los centavos sueltos no existen en monedas: es lo que hay en el cajón. */
  get enElCajon(): number {
    return aPesos(Math.floor(this.esperadoC / 50) * 50);
  }

  /** Lo que debe decir el corte. */
  corte() {
    const enEspera = this.fiadas.reduce(
      (suma, { total, ganancia, debe }) => suma + ganancia - parte(ganancia, total - debe, total),
      0,
    );
    const cifras = {
      fondo: this.fondo,
      vendido: this.vendido - this.devuelto,
      devuelto: this.devuelto,
      gananciaGenerada: this.ganancia,
      gananciaCobrada: this.ganancia - enEspera,
      porCobrar: this.fiadas.reduce((suma, { debe }) => suma + debe, 0),
      salidas: this.salidas,
      abonos: this.abonos,
      entradas: 0,
      esperado: this.esperadoC,
      contado: enteros(this.enElCajon),
      diferencia: enteros(this.enElCajon) - this.esperadoC,
    };
    return { ...enPesos(cifras), porMetodo: enPesos(this.porMetodo), tickets: this.tickets };
  }

  /** Lo que debe quedar en el estante y en la libreta. */
  tienda() {
    return {
      existencias: Object.fromEntries([...this.existencias].map(([id, milesimas]) => [id, milesimas / 1000])),
      deudas: enPesos(Object.fromEntries(this.deudas)),
    };
  }
}

function enPesos<C extends string>(cifras: Record<C, number>): Record<C, number> {
  const pesos = Object.entries<number>(cifras).map(([cifra, centavos]) => [cifra, aPesos(centavos)]);
  return Object.fromEntries(pesos);
}
