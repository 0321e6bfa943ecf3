/*
 * Turns a physical count into a stock correction, and later repairs counts made without knowing
 * what this register had already done. Both entry points compare the count with the system figure,
 * refuse a result below what tickets already hold, and pass the difference to `existencias`, which
 * stores the count and moves the stock. The returned `empezar` starts a watcher that goes over
 * other registers' counts when the product or count lists change, using the counts grouped by
 * product and the ids already looked at.
 */
import { leerNumero, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import {
  compararConteo,
  conteosPorProducto,
  loQueFaltaba,
  recalcularConteos,
} from '../../reglas/existencias/contadoSinVer.ts';
import { type EvaluacionConteo, textoDelMotivo } from '../../reglas/existencias/conteos.ts';
import { renglonCambio } from '../../reglas/historial/renglones.ts';
import { restauracionEnCurso } from '../../reglas/respaldo/restauracion.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { vigilar } from '../nucleo/vigilar.ts';
import type { Bitacora } from './bitacora.ts';
import type { ConteoPorAplicar, Existencias } from './existencias.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  tickets: Tickets;
  existencias: Existencias;
}

const ESPERA_PARA_CORREGIR_MS = 3000;

/** Pesar o contar: lo que el sistema dice se corrige con lo que hay. */
export function crearConteos(nucleo: Nucleo, { bitacora, tickets, existencias }: Dominios) {
  const { estaComputadora, leer, toast, rechazar, producto } = nucleo;

  /** `vista`: lo que decía el sistema al contar, si pasó un rato; lo vendido desde entonces ya no está en el estante. */
  function ajustarExistencia(
    productoId: IdDe<'producto'>,
    escrito: unknown,
    {
      vista,
      motivo = 'Diferencia al pesar o contar',
      origen = 'inventario',
    }: { vista?: ExistenciaVista | null; motivo?: string; origen?: ConteoPorAplicar['origen'] } = {},
  ): Cantidad | null {
    const p = producto(productoId);
    if (!p) return null;
    const leido = leerNumero(escrito);
    if (leido === null || leido < 0) {
      rechazar('Escribe cuánto hay de verdad.');
      return null;
    }
    const real = redondearCantidad(leido);
    // `dif` is a change to add to the present stock, not the new stock, so what was sold between
    // the view and now is not undone.
    const conteo = compararConteo({ p, real, vista, motivo }, existencias.loQueHabia);
    const { dif } = conteo;
    const van = tickets.enTickets(productoId);
    // The stock left must cover what tickets hold, and being equal is enough. With stock 10, `dif`
    // -8 and 3 on tickets, 2 is below 3 and the count is refused; with `dif` -7 it passes.
    if (redondearCantidad(p.stock + dif) < van) {
      const donde = tickets.hayEnEspera(productoId)
        ? 'los tickets abiertos y en espera'
        : 'el ticket abierto';
      rechazar(`En ${donde} ya van ${escribirCantidad(van)} de ${p.nombre}: no puede haber menos que eso.`);
      return null;
    }
    // Applied even when `dif` is 0: the count is still stored and the product keeps it as its last
    // one.
    existencias.aplicarConteo({ ...conteo, origen });
    if (dif === 0) toast(`${p.nombre}: la existencia ya era ${escribirCantidad(real)}.`);
    else if (dif < 0) toast(`${p.nombre}: faltaban ${escribirCantidad(-dif)}. Se apuntó como merma.`, 'bad');
    else toast(`${p.nombre}: había ${escribirCantidad(dif)} más. Existencia corregida.`);
    // 0 means nothing to correct and null means refused, so a caller has to compare with null.
    return dif;
  }

  // Works in two passes: the first checks the whole list and writes nothing, the second applies
  // it. One bad entry therefore returns null with no product touched. The number returned is the
  // length of the list, counts without a difference included.
  function registrarConteos(
    lista: readonly { prod: Producto; c: EvaluacionConteo; otro?: string }[],
    { accion }: { accion: string },
  ): number | null {
    const conteos = new Map<string, ConteoPorAplicar>();
    for (const { prod, c, otro } of lista) {
      const p = producto(prod.id);
      // A repeated product is refused because both comparisons would start from the same stock,
      // and the second difference would be added on top of the first.
      if (!p || c.problema || c.real === null || conteos.has(p.id)) return null;
      // Desde que se evaluó pudo venderse más.
      const contado = { p, real: c.real, vista: c.vista, motivo: textoDelMotivo(c, otro) };
      const conteo = compararConteo(contado, existencias.loQueHabia);
      const van = tickets.enTickets(p.id);
      if (redondearCantidad(p.stock + conteo.dif) < van) {
        rechazar(
          `${p.nombre}: en tickets abiertos ya van ${escribirCantidad(van)}, no puede haber menos que eso.`,
        );
        return null;
      }
      conteos.set(p.id, conteo);
    }
    const ahora = estaComputadora.ahora().getTime();
    const renglones = [...conteos.values()].flatMap((conteo) => {
      existencias.aplicarConteo(conteo);
      // `p` was read in the first pass and the stock change builds a new object, so `p.stock` is
      // still the earlier figure. Stock 12 with `dif` -2 logs 12 and then 10 plus the reason.
      const { p, dif, motivo } = conteo;
      if (dif === 0) return [];
      const renglon = renglonCambio({
        productoId: p.id,
        nombre: p.nombre,
        campo: 'Existencia',
        antes: escribirCantidad(p.stock),
        despues: `${escribirCantidad(p.stock + dif)} · ${motivo}`,
        ahora,
        motivoNo: 'Ya quedó en el historial del producto: se corrige contando otra vez.',
      });
      return [renglon];
    });
    if (renglones.length > 0) bitacora.apuntar('Pesar o contar', accion, renglones);
    return lista.length;
  }

  /** Una venta no los cambia: se calculan solo al contar. */
  const deCadaProducto = derivar(
    () => [leer('conteos')],
    (todos) =>
      conteosPorProducto(todos, estaComputadora.ahora()).map((conteos) => ({
        conteos,
        ...recalcularConteos(conteos),
      })),
  );
  // Ids of other registers' counts already searched for gaps. It lives in memory, so after a
  // restart they are searched once more.
  const mirados = new Set<string>();

  /**
   * Lo que esta caja hizo sin que otra lo viera al contar, se lo anota a su conteo. Corrige quien trae lo que faltaba; si no
   * faltaba nada, quien contó al último.
   */
  function corregirLoContado(): void {
    const estaCaja = existencias.estaCaja();
    const productos = deCadaProducto();
    const nuevos = productos
      .flatMap(({ conteos }) => conteos)
      .filter(({ id, dispositivoId }) => dispositivoId !== estaCaja && !mirados.has(id));
    const faltaba = loQueFaltaba(nuevos, existencias.loMovido(estaCaja));
    for (const { conteos, ...sabido } of productos) {
      if (conteos.some((conteo) => faltaba.has(conteo)))
        existencias.ponerCorregidos(conteos, recalcularConteos(conteos, faltaba));
      else if (conteos.at(-1)?.dispositivoId === estaCaja) existencias.ponerCorregidos(conteos, sabido);
    }
    for (const { id } of nuevos) mirados.add(id);
  }

  function vigilarLoContado(): () => void {
    const listas = () => [leer('productos'), leer('conteos')];
    // Starts empty, so the first comparison by reference differs and a review is due.
    let revisadas: readonly unknown[] = [];
    return vigilar(nucleo, {
      espera: ESPERA_PARA_CORREGIR_MS,
      // Llegan cada uno por su lado.
      falta: () => listas().some((lista, i) => lista !== revisadas[i]),
      revisar() {
        // A medio poner una copia, los conteos pueden ser de ella y las ventas no.
        if (restauracionEnCurso(leer('restauraciones'))) return;
        corregirLoContado();
        // Read again after correcting, because the corrections can replace the count list; with
        // the earlier reference the watcher would take its own writes for news. The early return
        // above leaves this untouched, so that review stays due.
        revisadas = listas();
      },
    });
  }

  return {
    valores: { conteos: () => leer('conteos') },
    consultas: {
      verExistencia: consulta(() => [nucleo.productos(), leer('conteos')], existencias.verExistencia),
      loQueHabia: consulta(() => [nucleo.productos(), leer('ventas')], existencias.loQueHabia),
    },
    acciones: { ajustarExistencia, registrarConteos },
    empezar: vigilarLoContado,
  };
}
