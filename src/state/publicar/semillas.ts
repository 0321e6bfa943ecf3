/*
 * Builds the demonstration shop's data from fixed catalogues and a generated history. Lists that
 * cost little are made at once, while those that come from the history are functions, so it is
 * generated only when one of them is first asked for. Sales, cash, cuts and movements all come
 * from that same history and therefore agree with each other. The result is kept for the life of
 * the page, and the test-bench build lays its address options over it.
 */
import { pesosPorCantidad } from '../../base/dinero.ts';
import { DIA_MS, sumarDias } from '../../base/fechas.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Producto, Solicitud } from '../../base/tipos/catalogo.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { CATEGORIAS_DE_FABRICA } from '../../reglas/configuracion/categorias.ts';
import {
  PRODUCTOS_DEMO,
  PROVEEDORES_DEMO,
  SOLICITUDES_DEMO,
  type SolicitudDemo,
} from '../../reglas/demo/catalogo.datos.ts';
import { finanzasDemo } from '../../reglas/demo/finanzas.ts';
import { generarHistoriaDemo, type HistoriaDemo } from '../../reglas/demo/historia.ts';
import { construirResumenes } from '../../reglas/ventas/resumen.ts';
import { EN_BANCO } from '../banco.ts';
import type { Semillas } from '../nucleo/fuente.ts';
import { semillasDelBanco } from './semillasDelBanco.ts';

/** Lo que la tienda de demostración sabe de un producto como si ya lo hubiera comprado alguna vez. */
function conUltimaCompra(producto: Producto, ahora: Date): Producto {
  const { granel, costo, empaque, minimo } = producto;
  // The package size wins; otherwise the minimum is rounded, never below 1, and with no minimum or
  // a zero one it is 10. A minimum of 0.4 rounds to 0 and ends as 1.
  const unidades = empaque?.contiene ?? (minimo ? Math.max(1, Math.round(minimo)) : 10);
  // From 7 to 13 whole days ago, as the random part gives 0 to 6.
  const hace = 7 + Math.floor(Math.random() * 7);
  return {
    ...producto,
    modosVenta: producto.modosVenta ?? [granel ? 'kg' : 'pieza'],
    costoProveedor: costo,
    ultimaCompra: {
      fecha: new Date(ahora.getTime() - hace * DIA_MS),
      unidades,
      costoUnitario: costo,
      total: pesosPorCantidad(costo, unidades),
    },
  };
}

/**
 * Mentions fall on consecutive days going back: with veces 3 and dias 2 they are 2, 3 and 4 days
 * before now.
 */
const solicitudDeDemo = ({ id, texto, veces, dias }: SolicitudDemo, ahora: Date): Solicitud => ({
  id,
  texto,
  clave: normalizarTexto(texto),
  menciones: Array.from({ length: veces }, (_, i) => sumarDias(ahora, -dias - i)),
  descartado: false,
  descartadoEn: null,
  resuelto: false,
  resueltoEn: null,
  productoId: null,
});

function sembrar(ahora: Date): Semillas {
  let generada: HistoriaDemo | null = null;
  const historia = () => {
    const { encargado } = CONFIG_INICIAL.identidad;
    // Generated once per sowing; a second generation could give lists that do not match those
    // already handed out.
    generada ??= generarHistoriaDemo({ productos: PRODUCTOS_DEMO, encargado, ahora });
    return generada;
  };
  const finanzas = finanzasDemo(ahora);
  return {
    productos: PRODUCTOS_DEMO.map((producto) => conUltimaCompra(producto, ahora)),
    clientes: () => historia().clientes,
    categorias: [...CATEGORIAS_DE_FABRICA],
    config: structuredClone(CONFIG_INICIAL),
    solicitudes: SOLICITUDES_DEMO.map((solicitud) => solicitudDeDemo(solicitud, ahora)),
    ventas: () => historia().ventas,
    // Summaries are computed from these same sales, so daily totals match the tickets.
    resumenes: () => construirResumenes(historia().ventas),
    mermas: () => historia().mermas,
    cancelaciones: () => historia().cancelaciones,
    // Joins the fixed expenses with the loose ones of the history, which is why this list also has
    // to wait for it.
    gastos: () => [...finanzas.gastos, ...historia().gastosSueltos],
    ingresos: finanzas.ingresos,
    proveedores: [...PROVEEDORES_DEMO],
    recepciones: () => historia().recepciones,
    movimientos: () => historia().movimientos,
    caja: () => historia().caja,
    cortes: () => historia().cortes,
    movsCaja: () => historia().movsCaja,
    devoluciones: [],
    accesos: [],
    eventosAcceso: [],
    sesiones: [],
    promociones: [],
    bajas: [],
    intercambios: [],
    conteos: [],
    devolucionesProveedor: [],
    historialCambios: [],
    restauraciones: [],
    cifrasPrevias: [],
  };
}

let semillas: Semillas | null = null;

/** La tienda de demostración. La historia se inventa una vez por carga de la página y la comparten todas. */
export function semillasDeDemostracion(): Semillas {
  // The date is fixed on the first call, so a page left open past midnight keeps the same history.
  semillas ??= sembrar(new Date());
  // The address options are applied anew on each call and give another object, leaving the shared
  // seeds as they were.
  return EN_BANCO ? semillasDelBanco(semillas, new URLSearchParams(location.search)) : semillas;
}
