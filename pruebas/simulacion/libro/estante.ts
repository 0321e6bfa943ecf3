import { type Apunte, type HojaDeConteo, importe } from './apunte.ts';
import type { Cuentas } from './cuentas.ts';

interface Movida {
  quien: string;
  hora: number;
  /** Qué tan tarde pasó de verdad, diga lo que diga el reloj. */
  lugar: number;
  enPartes: boolean;
}

interface Contado extends Movida {
  hoja: HojaDeConteo;
  /** Hasta qué lugar lo sabían ya todas las cajas. */
  sabidos: number;
  /** Lo que hasta ahí había aparecido sin apuntarse, o se había ido si va en negativo. */
  sinApuntar: number;
}

/**
 * Lo que los conteos tienen que haber dejado: a la existencia, todo lo que se movió sin apuntarse hasta el último; de
 * merma, cada uno lo que falta desde el anterior. Aparte, las cuentas que no se pueden saber.
 */
export function loQueDejanLosConteos(apuntes: readonly Apunte[]) {
  const cuentas: Cuentas = new Map();
  const dudosas = new Set<string>();
  for (const [productoId, { movidas, contados }] of porProducto(apuntes)) {
    let [hallado, habiaDuda] = [0, false];
    for (const contado of contados) {
      const { hoja, sinApuntar } = contado;
      const hayDuda = hoja.dudoso || movidas.some((movida) => dejaDuda(contado, movida));
      const faltan = Math.max(0, hallado - sinApuntar);
      if (hoja.esPerdida) cuentas.set(hoja.merma, importe(hoja.costo, faltan / 1000));
      if (hayDuda || habiaDuda) dudosas.add(hoja.merma);
      [hallado, habiaDuda] = [sinApuntar, hayDuda];
    }
    cuentas.set(`contado de ${productoId}`, hallado);
    if (habiaDuda) dudosas.add(`contado de ${productoId}`);
  }
  return { cuentas, dudosas };
}

/**
 * Con dos relojes que dicen lo contrario nadie sabe si algo se movió antes o después de contarse, ni qué se veía de lo
 * que llegó en partes.
 */
const dejaDuda = (contado: Contado, { quien, hora, lugar, enPartes }: Movida): boolean =>
  lugar >= contado.sabidos &&
  (enPartes || (quien !== contado.quien && lugar < contado.lugar !== hora <= contado.hora));

function porProducto(apuntes: readonly Apunte[]) {
  const productos = new Map<string, { movidas: Movida[]; contados: Contado[]; sinApuntar: number }>();
  const de = (productoId: string) => {
    const suyo = productos.get(productoId) ?? { movidas: [], contados: [], sinApuntar: 0 };
    productos.set(productoId, suyo);
    return suyo;
  };
  for (const [lugar, apunte] of apuntes.entries()) {
    const { quien, hora, enPartes, sabidos, cuentas, sinApuntar, conteos } = apunte;
    for (const [productoId, cuanto] of sinApuntar) de(productoId).sinApuntar += cuanto;
    for (const cuenta of cuentas.keys()) {
      const productoId = cuenta.match(/^movido de (.*)/)?.[1];
      if (productoId) de(productoId).movidas.push({ quien, hora, lugar, enPartes });
    }
    for (const hoja of conteos) {
      const { movidas, contados, sinApuntar: suma } = de(hoja.productoId);
      // Lo que ya se veía contado se contó antes, aunque el otro reloj diga que falta para eso.
      const vistos = contados.filter((otro) => otro.quien === quien || otro.lugar < sabidos);
      const suHora = Math.max(hora, ...vistos.map((otro) => otro.hora + 1));
      const contado = { quien, hora: suHora, lugar, enPartes, hoja, sabidos, sinApuntar: suma };
      contados.push(contado);
      movidas.push(contado);
    }
  }
  return productos;
}

/** En milésimas, lo que hay de verdad, lo sepa o no alguna caja. */
export const loQueHay = (apuntes: readonly Apunte[], productoId: string): number =>
  apuntes.reduce(
    (suma, { cuentas, sinApuntar }) =>
      suma + (cuentas.get(`movido de ${productoId}`) ?? 0) + (sinApuntar.get(productoId) ?? 0),
    0,
  );
