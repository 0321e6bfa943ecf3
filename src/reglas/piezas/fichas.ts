/*
 * Builds the summary card of one product, client or supplier looked up by name. calcularFicha uses
 * pieza.entidad to pick an entry of FICHAS_PIEZA, and fichaDe, which made that entry, finds the
 * record and hands it to the matching builder, or passes on the lookup's error. The builders
 * return only title, subtitle and fields, and calcularFicha adds the entidad. The current time
 * always comes in as a parameter, and no state is kept between calls.
 */
import { sumarPesos } from '../../base/dinero.ts';
import { promoActiva } from '../../base/mostrador.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { abonoVigente, ultimoAbonoValido } from '../clientes/movimientos.ts';
import { bajoObjetivo, margenDeProducto } from '../configuracion/margenes.ts';
import { encontrarPorNombre } from '../palabras/buscarPorNombre.ts';
import { cantidadDeProducto } from '../productos/unidades.ts';
import { deudaProveedor, diasVencido, textoDeAtraso } from '../proveedores/deudas.ts';
import { textoDeAlcance } from '../proveedores/reorden.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { formatearDiaYHora } from './lineaTiempo.ts';
import { periodoDePieza } from './periodos.ts';
import type { CampoFicha, Celda, DatosFicha, Pieza } from './tipos.ts';

type Ficha = Omit<DatosFicha, 'entidad'>;

/**
 * Fallback for the days without payment a client may reach before the card marks them.
 */
const DIAS_DE_TOLERANCIA = 15;

/**
 * The options are spread last, so a formato given there replaces the default 'texto'.
 */
const campoFicha = (
  etiqueta: string,
  valor: Celda,
  opciones: Partial<Omit<CampoFicha, 'etiqueta' | 'valor'>> = {},
): CampoFicha => ({ etiqueta, valor, formato: 'texto', ...opciones });

const siPasa = (pasa: boolean, tono: 'mal' | 'pendiente') => (pasa ? tono : null);

function fichaDeProducto(producto: Producto, datos: DatosDePiezas, ahora: Date): Ficha {
  const { id, nombre, categoria, precio, costo, stock, promo } = producto;
  const objetivo = datos.config.precios.margenObjetivo;
  const { desde, hasta } = periodoDePieza({ periodo: 'ultimos_7' }, ahora);
  // A product with no sales in the range has no row here, so vendido is undefined and both 7-day
  // fields fall back to 0.
  const vendido = datos.agregadoRango(desde, hasta).productos.find((f) => f.productoId === id);
  const porPedir = datos.reorden.find((r) => r.id === id);
  // The margin gets a tone only when a target above 0 is configured: 'pendiente' below it, 'bien'
  // otherwise. With no target there is nothing to compare with, so the tone is null.
  const campos = [
    campoFicha('Precio', precio, { formato: 'dinero' }),
    campoFicha('Costo', costo, { formato: 'dinero', sensible: true }),
    campoFicha('Margen', margenDeProducto(producto), {
      formato: 'porcentaje',
      sensible: true,
      tono: objetivo > 0 ? (bajoObjetivo(producto, objetivo) ? 'pendiente' : 'bien') : null,
    }),
    campoFicha('Existencia', cantidadDeProducto(stock, producto), { tono: siPasa(stock <= 0, 'mal') }),
    campoFicha('Vendido en 7 días', cantidadDeProducto(vendido?.cantidad ?? 0, producto)),
    campoFicha('Dinero en 7 días', vendido?.ingreso ?? 0, { formato: 'dinero' }),
  ];
  // Optional fields are pushed after the fixed ones, so the fixed ones keep their place on the
  // card. This one appears only for products in the reorder list.
  if (porPedir) campos.push(campoFicha('Alcanza para', textoDeAlcance(porPedir), { tono: 'pendiente' }));
  if (promo && promoActiva(promo, ahora.getTime()))
    campos.push(campoFicha('Promoción', promo.etiqueta || promo.tipo || 'Activa'));
  return { titulo: nombre, subtitulo: datos.nombreCategoria(categoria) || null, campos };
}

function fichaDeCliente(cliente: ClienteConAtraso, { config }: DatosDePiezas): Ficha {
  const { nombre, deuda, limite, diasSinPagar, movimientos } = cliente;
  // The || makes a configured 0 fall back to 15 as well, not just a missing value. With 15, a
  // client at 15 days stays unmarked and one at 16 turns 'mal', because the comparison below is
  // strict.
  const tolerancia = config.fiado.diasTolerancia || DIAS_DE_TOLERANCIA;
  const campos = [campoFicha('Debe', deuda, { formato: 'dinero', tono: siPasa(deuda > 0, 'pendiente') })];
  // The guard also protects the division: without a limit above 0 there is no percentage to show.
  // A debt of 300 on a limit of 200 gives 150 and 'mal', while a debt equal to the limit gives 100
  // with no tone.
  if (limite > 0)
    campos.push(
      campoFicha('Límite de crédito', limite, { formato: 'dinero' }),
      campoFicha('Usado del límite', (deuda / limite) * 100, {
        formato: 'porcentaje',
        tono: siPasa(deuda > limite, 'mal'),
      }),
    );
  campos.push(
    campoFicha('Días sin pagar', contarCon(diasSinPagar, 'día'), {
      tono: siPasa(diasSinPagar > tolerancia, 'mal'),
    }),
  );
  // Un abono corregido a cero es dinero que nunca llegó.
  const abono = ultimoAbonoValido(movimientos);
  // The amount comes from abonoVigente, which also receives the other movements, while the note
  // keeps the date of the payment itself.
  if (abono)
    campos.push(
      campoFicha('Último abono', abonoVigente(abono, movimientos).monto, {
        formato: 'dinero',
        nota: formatearDiaYHora(abono.fecha),
        tono: 'bien',
      }),
    );
  return { titulo: nombre, subtitulo: 'Cliente de fiado', campos };
}

function fichaDeProveedor(
  { id, nombre, diasCredito }: Proveedor,
  { recepciones }: DatosDePiezas,
  ahora: Date,
): Ficha {
  // The filter runs first because everything below works on this supplier's deliveries alone. The
  // count and the total bought use all of them, whether or not they are paid.
  const suyas = recepciones.filter((r) => r.proveedorId === id);
  const debe = deudaProveedor(suyas);
  const atraso = diasVencido(suyas, id, ahora);
  return {
    titulo: nombre,
    subtitulo: 'Proveedor',
    campos: [
      campoFicha('Le debes', debe, { formato: 'dinero', tono: siPasa(debe > 0, 'pendiente') }),
      campoFicha('Atraso', textoDeAtraso(atraso), { tono: siPasa(atraso > 0, 'mal') }),
      campoFicha('Días de crédito', contarCon(diasCredito, 'día')),
      campoFicha('Entregas registradas', suyas.length, { formato: 'entero' }),
      campoFicha('Comprado en total', sumarPesos(suyas.map((r) => r.total)), {
        formato: 'dinero',
      }),
    ],
  };
}

/** La ficha del registro que se llama así, o por qué no se sabe cuál es. */
const fichaDe =
  <T extends { nombre: string }>(
    registros: (datos: DatosDePiezas) => readonly T[],
    armar: (registro: T, datos: DatosDePiezas, ahora: Date) => Ficha,
  ) =>
  (datos: DatosDePiezas, nombre: unknown, ahora: Date): Ficha | { error: string } => {
    // Testing error against undefined tells the two lookup results apart and lets the compiler
    // know that hallado.uno exists.
    const hallado = encontrarPorNombre(registros(datos), nombre);
    return hallado.error === undefined ? armar(hallado.uno, datos, ahora) : hallado;
  };

/**
 * The keys double as the list of accepted entidad values: calcularFicha rejects whatever is not a
 * key here.
 */
export const FICHAS_PIEZA = {
  producto: fichaDe((datos) => datos.productos, fichaDeProducto),
  cliente: fichaDe((datos) => datos.clientes, fichaDeCliente),
  proveedor: fichaDe((datos) => datos.proveedores, fichaDeProveedor),
} as const;

export function calcularFicha(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosFicha | { error: string } {
  const entidad = pieza.entidad as DatosFicha['entidad'];
  // The cast above checks nothing at run time, so this test does. Object.hasOwn also turns away
  // inherited names such as 'toString', which a plain index or the in operator would let through.
  if (!Object.hasOwn(FICHAS_PIEZA, entidad)) return { error: 'No sé hacer la ficha de eso.' };
  return { entidad, ...FICHAS_PIEZA[entidad](datos, pieza.nombre, ahora) };
}
