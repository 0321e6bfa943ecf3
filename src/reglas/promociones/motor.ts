import { importeDeCantidad } from '../../base/dinero.ts';
import { contarCon } from '../../base/texto.ts';
import type { Centavos, IdDe, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import type { AhorroDePromo } from '../../base/tipos/ventas.ts';
import {
  type Cuentas,
  cantidadesRequeridas,
  centavos,
  contarAhorro,
  cuentaDelPremio,
  enElTicket,
  type LineaDePromo,
  precioC,
  type VecesYAhorro,
} from './ahorro.ts';
import { momentoDe, promoAplicaEn } from './calendario.ts';
import { nombreDePromocion } from './nombre.ts';
import {
  type BuscarProducto,
  productoDelPremio,
  productosDePromocion,
  rebajaTodoElPeso,
} from './promocion.ts';
import { type BuscarLibre, contarRegalo, type RegaloPromocion } from './regalo.ts';

interface ConLista {
  uid: string;
  listaC: Centavos;
}

/** Un renglón del ticket con su valor de lista y lo que ya ahorra por su propio precio. */
export interface LineaConPrecio extends LineaDePromo, ConLista {
  ahorroC: Centavos;
}

export interface RenglonDeRegalo extends LineaDePromo {
  uid: string;
  promoId: IdDe<'promocion'>;
}

export interface AplicacionPromos {
  /** Por el `uid` de cada renglón. */
  porLinea: Map<string, AhorroDePromo>;
  regalos: RenglonDeRegalo[];
  avisos: string[];
}

/** El ticket y lo que hace falta saber de sus productos. */
interface Mostrador {
  lineas: readonly LineaConPrecio[];
  ticket: Cuentas;
  buscar: BuscarProducto;
  libre?: BuscarLibre | null;
}

/** Una promoción que el ticket completa, o que completaría si hubiera qué regalar. */
interface Candidata extends VecesYAhorro {
  promocion: Promocion;
  productos: ReadonlySet<string>;
  regalo: RegaloPromocion | null;
  /** Los renglones en los que se descuenta el ahorro. */
  cargan: ConLista[];
}

/**
 * Las promociones que valen ahora, puestas sobre el ticket. Dos que comparten un producto no se suman:
 * se queda la que más ahorra, y solo si ahorra más que el mayoreo o la promoción que ya tenía el producto.
 */
export function aplicarPromociones(
  lineas: readonly LineaConPrecio[],
  buscar: BuscarProducto,
  promociones: readonly Promocion[],
  ahora: Milisegundos,
  libre?: BuscarLibre | null,
  fueraDeVenta: ReadonlySet<string> = new Set(),
): AplicacionPromos {
  const ticket = enElTicket(lineas);
  const mostrador: Mostrador = { lineas, ticket, buscar, libre };
  const momento = momentoDe(ahora);
  const candidatas: Candidata[] = [];
  for (const promocion of promociones) {
    // Lo primero es lo que descarta a casi todas: que el ticket traiga lo que hay que comprar.
    if (!promocion.compra.every((c) => ticket.has(c.productoId ?? ''))) continue;
    if (!promoAplicaEn(promocion, momento)) continue;
    const productos = productosDePromocion(promocion);
    if (productos.some((id) => fueraDeVenta.has(id) || !buscar(id))) continue;
    const candidata = evaluar(promocion, new Set(productos), mostrador);
    if (candidata.veces > 0 || candidata.regalo?.cantidad === 0) candidatas.push(candidata);
  }
  candidatas.sort((a, b) => b.ahorroC - a.ahorroC);
  return elegir(candidatas, mostrador);
}

function evaluar(
  promocion: Promocion,
  productos: ReadonlySet<string>,
  { lineas, ticket, buscar, libre }: Mostrador,
): Candidata {
  const regalo = contarRegalo(promocion, ticket, buscar, libre);
  const descontados = promocion.premio.forma === 'extra' ? [productoDelPremio(promocion)] : [...productos];
  const cargan: ConLista[] = lineas.filter((l) => descontados.includes(l.productoId));
  let conRegalo = ticket;
  if (regalo && regalo.agregar > 0) {
    const { productoId, agregar } = regalo;
    conRegalo = enElTicket([...lineas, { productoId, cantidad: agregar }]);
    const listaC = importeDeCantidad(precioC(buscar, productoId), agregar);
    cargan.push({ uid: `regalo:${promocion.id}`, listaC });
  }
  const cuenta = contarAhorro(promocion, conRegalo, buscar);
  const exacto = ahorroSinResto(promocion, cuenta.veces, conRegalo, cargan, buscar);
  return { promocion, productos, regalo, cargan, veces: cuenta.veces, ahorroC: exacto ?? cuenta.ahorroC };
}

/**
 * Cuando nada queda a precio normal se paga justo lo anunciado: un regalo no cuesta un centavo, y dos
 * veces "medio kilo a $10" son $20.00 aunque el kilo de lista no valga lo que dos medios ya redondeados.
 */
function ahorroSinResto(
  promocion: Promocion,
  veces: number,
  ticket: Cuentas,
  cargan: readonly ConLista[],
  buscar: BuscarProducto,
): Centavos | null {
  const { premio, compra } = promocion;
  const delPremio = productoDelPremio(promocion);
  const otroProducto = premio.forma === 'extra' && !compra.some((c) => c.productoId === delPremio);
  const todoPorUnPrecio = premio.forma === 'rebaja' && premio.rebaja === 'total';
  if (veces === 0 || !(otroProducto || todoPorUnPrecio)) return null;
  const sobra = [...cantidadesRequeridas(promocion)].some(
    ([id, pedida]) => (todoPorUnPrecio || id === delPremio) && ticket.get(id) !== veces * pedida,
  );
  if (sobra) return null;
  const pagaC = veces * (otroProducto ? cuentaDelPremio(promocion, buscar).pagaC : centavos(premio.total));
  return Math.max(0, cargan.reduce((suma, l) => suma + l.listaC, 0) - pagaC);
}

function elegir(candidatas: readonly Candidata[], { lineas, buscar }: Mostrador): AplicacionPromos {
  const aplicacion: AplicacionPromos = { porLinea: new Map(), regalos: [], avisos: [] };
  const tomados = new Set<string>();
  for (const { promocion, productos, regalo, cargan, veces, ahorroC } of candidatas) {
    const etiqueta = nombreDePromocion(promocion, buscar);
    if (regalo?.cantidad === 0) {
      aplicacion.avisos.push(`No hay ${regalo.nombre} para el regalo de «${etiqueta}».`);
      continue;
    }
    if ([...productos].some((id) => tomados.has(id))) continue;
    const yaAhorra = lineas.reduce((suma, l) => suma + (productos.has(l.productoId) ? l.ahorroC : 0), 0);
    if (ahorroC <= yaAhorra) continue;
    for (const id of productos) tomados.add(id);
    if (regalo && regalo.agregar > 0) {
      const { productoId, agregar: cantidad } = regalo;
      aplicacion.regalos.push({ uid: `regalo:${promocion.id}`, productoId, cantidad, promoId: promocion.id });
      if (!regalo.completo) aplicacion.avisos.push(`No alcanzó el regalo completo de «${etiqueta}».`);
    }
    const detalle = textoDeVeces(promocion, veces, buscar);
    repartirAhorro(ahorroC, cargan, (uid, parteC) => {
      aplicacion.porLinea.set(uid, { ahorroC: parteC, etiqueta, detalle });
    });
  }
  return aplicacion;
}

function textoDeVeces(promocion: Promocion, veces: number, buscar: BuscarProducto): string | null {
  if (rebajaTodoElPeso(promocion, buscar)) return null;
  return contarCon(veces, 'vez');
}

/** Reparte un ahorro entre renglones según su valor de lista, sin perder un centavo ni pasarse en ninguno. */
export function repartirAhorro(
  ahorroC: Centavos,
  lineas: readonly ConLista[],
  poner: (uid: string, parteC: Centavos) => void,
): void {
  const totalC = lineas.reduce((suma, l) => suma + l.listaC, 0);
  let restaC: Centavos = Math.min(ahorroC, totalC);
  if (restaC <= 0) return;
  const partes = lineas.map(({ listaC }, i) => {
    const justa = i === lineas.length - 1 ? restaC : Math.round((ahorroC * listaC) / totalC);
    const parteC: Centavos = Math.min(restaC, listaC, justa);
    restaC -= parteC;
    return parteC;
  });
  // El último carga con el redondeo; si vale menos que eso, lo demás cabe en los anteriores.
  lineas.forEach(({ uid, listaC }, i) => {
    const parteC = partes[i] ?? 0;
    const masC: Centavos = Math.min(restaC, listaC - parteC);
    restaC -= masC;
    if (parteC + masC > 0) poner(uid, parteC + masC);
  });
}
