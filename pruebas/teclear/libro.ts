import { CLIENTES, PRODUCTOS } from './tienda.ts';

const deCada = (cifra: (p: (typeof PRODUCTOS)[number]) => number) =>
  Object.fromEntries(PRODUCTOS.map((p) => [p.nombre, cifra(p)]));

/**
 * Lo que la persona quiso hacer, apuntado aparte del programa. Ningún precio ni peso deja fracciones de centavo: las
 * cuentas salen exactas.
 */
export class Libro {
  private lleva: { producto: string; gramos: number }[] = [];
  private readonly gramos = deCada((p) => p.stock * 1000);
  private readonly precios = deCada((p) => p.precio);
  private readonly deudas = Object.fromEntries(CLIENTES.map((quien) => [quien, 0]));
  private ventas = 0;
  private cobrado = 0;
  private gastos = 0;
  private cortes = 0;
  private cajon = 0;

  /** Una pieza son mil. */
  poner(producto: string, gramos = 1000): void {
    this.lleva.push({ producto, gramos });
  }

  private get total(): number {
    return this.lleva.reduce(
      (suma, { producto, gramos }) => suma + (this.precios[producto]! * gramos) / 1000,
      0,
    );
  }

  /** El ticket se cobra en efectivo o, con `quien`, se le fía. */
  cobrar(quien?: string): void {
    this.cobrado = this.total;
    this.ventas++;
    if (quien) this.deudas[quien]! += this.total;
    else this.cajon += this.total;
    for (const { producto, gramos } of this.lleva) this.gramos[producto]! -= gramos;
    this.lleva = [];
  }

  /** Deja el ticket en espera; contesta cómo retomarlo. */
  apartar(): () => void {
    const apartado = this.lleva;
    this.lleva = [];
    return () => {
      this.lleva = apartado;
    };
  }

  surtir(producto: string, piezas: number): void {
    this.gramos[producto]! += piezas * 1000;
  }

  cambiarPrecio(producto: string, precio: number): void {
    this.precios[producto] = precio;
  }

  precioDe(producto: string): number {
    return this.precios[producto]!;
  }

  /** Al cajón, o del cajón si va en negativo. */
  dinero(pesos: number): void {
    this.cajon += pesos;
  }

  gastar(pesos: number): void {
    this.gastos += pesos;
  }

  /** Solo quien debe abona, y no más de lo que debe. */
  get deudores(): [quien: string, debe: number][] {
    return Object.entries(this.deudas).filter(([, debe]) => debe > 0);
  }

  abonar(quien: string, pesos: number): void {
    this.deudas[quien]! -= pesos;
    this.cajon += pesos;
  }

  /** Lo que hay en el cajón se cuenta completo, y se abre otra vez con ese fondo. */
  cortar(fondo: number): number {
    const habia = this.cajon;
    this.cortes++;
    this.cajon = fondo;
    return habia;
  }

  cuentas() {
    const { total: ticket, ventas, cobrado, precios, deudas, gastos, cajon, cortes } = this;
    const existencias = Object.fromEntries(
      Object.entries(this.gramos).map(([nombre, g]) => [nombre, g / 1000]),
    );
    return {
      abiertas: 0,
      ticket,
      ventas,
      cobrado,
      precios,
      existencias,
      deudas,
      gastos,
      cajon,
      cortes,
      diferencia: 0,
    };
  }
}
