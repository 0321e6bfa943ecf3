/*
 * Builds the store's action domains over one shared nucleo and returns them under fixed names. A
 * domain receives the others it calls as an object, so the order of the constants is a dependency
 * order. Those that another domain needs get a constant first; the ones created inside the
 * returned object are not passed to any other. The types at the end read the action names off the
 * returned object, and the permission tables in guardias.datos.ts are checked against those names.
 */
import { crearApartados } from '../acciones/apartados.ts';
import { crearAvisos } from '../acciones/avisos.ts';
import { crearBajas } from '../acciones/bajas.ts';
import { crearBitacora } from '../acciones/bitacora.ts';
import { crearCaja } from '../acciones/caja.ts';
import { crearCatalogo } from '../acciones/catalogo.ts';
import { crearCategorias } from '../acciones/categorias.ts';
import { crearClientes } from '../acciones/clientes.ts';
import { crearCobro } from '../acciones/cobro.ts';
import { crearConfiguracion } from '../acciones/configuracion.ts';
import { crearConteos } from '../acciones/conteos.ts';
import { crearDevoluciones } from '../acciones/devoluciones.ts';
import { crearDevolucionesProveedor } from '../acciones/devolucionesProveedor.ts';
import { crearEquipo } from '../acciones/equipo.ts';
import { crearEstadisticas } from '../acciones/estadisticas.ts';
import { crearExistencias } from '../acciones/existencias.ts';
import { crearGastos } from '../acciones/gastos.ts';
import { crearHechoDeMas } from '../acciones/hechoDeMas.ts';
import { crearHistorial } from '../acciones/historial.ts';
import { crearImportacion } from '../acciones/importacion.ts';
import { crearIntercambios } from '../acciones/intercambios.ts';
import { crearMermas } from '../acciones/mermas.ts';
import { crearPagosDeCompra } from '../acciones/pagosDeCompra.ts';
import { crearPromociones } from '../acciones/promociones.ts';
import { crearProveedores } from '../acciones/proveedores.ts';
import { crearReabasto } from '../acciones/reabasto.ts';
import { crearRespaldos } from '../acciones/respaldos.ts';
import { crearRestauracion } from '../acciones/restauracion.ts';
import { crearSaldosDeProveedor } from '../acciones/saldosDeProveedor.ts';
import { crearSesion } from '../acciones/sesion.ts';
import { crearSolicitudes } from '../acciones/solicitudes.ts';
import { crearTickets } from '../acciones/tickets.ts';
import { crearVentas } from '../acciones/ventas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

/** Los dominios de la tienda, cada uno con los que ya existen. Entre ellos se llaman sin guardias. */
export function crearDominios(nucleo: Nucleo) {
  // The same instance is handed to the domains that take it. Moving a line above one of its
  // dependencies would read a constant before it is initialised and throw.
  const bitacora = crearBitacora(nucleo);
  const tickets = crearTickets(nucleo);
  const caja = crearCaja(nucleo);
  const gastos = crearGastos(nucleo, { caja });
  const categorias = crearCategorias(nucleo);
  const catalogo = crearCatalogo(nucleo, { bitacora, tickets });
  const ventas = crearVentas(nucleo);
  // Passed to other domains but left out of the returned object, so actions placed here would not
  // become part of NombreDeAccion. Stock work reaches screens through domains that are returned,
  // such as mermas or conteos.
  const existencias = crearExistencias(nucleo, { bitacora });
  const mermas = crearMermas(nucleo, { bitacora, tickets, caja, existencias });
  const clientes = crearClientes(nucleo, { bitacora, caja, existencias });
  const proveedores = crearProveedores(nucleo, { caja });
  // Also internal: intercambios and reabasto receive it, and it is not returned.
  const pagosDeCompra = crearPagosDeCompra(nucleo, { bitacora, caja });
  const apartados = crearApartados(nucleo, { bitacora, tickets, existencias });
  // Needs apartados and pagosDeCompra, so it comes after both, and reabasto takes it in turn. Two
  // domains cannot receive each other this way, since one of them would not exist yet.
  const intercambios = crearIntercambios(nucleo, { bitacora, caja, existencias, apartados, pagosDeCompra });
  const solicitudes = crearSolicitudes(nucleo);
  const respaldos = crearRespaldos(nucleo);
  // What is listed here becomes the public shape. Adding a domain with new actions widens
  // NombreDeAccion, and guardias.datos.ts stops compiling until those actions are either open to
  // everyone or given a permission.
  return {
    bitacora,
    tickets,
    caja,
    gastos,
    categorias,
    catalogo,
    importacion: crearImportacion(nucleo, { bitacora, categorias }),
    promociones: crearPromociones(nucleo, { bitacora }),
    mermas,
    conteos: crearConteos(nucleo, { bitacora, tickets, existencias }),
    bajas: crearBajas(nucleo, { bitacora, tickets, catalogo, existencias, mermas }),
    clientes,
    proveedores,
    apartados,
    intercambios,
    saldosDeProveedor: crearSaldosDeProveedor(nucleo, { caja, existencias }),
    devolucionesProveedor: crearDevolucionesProveedor(nucleo, {
      bitacora,
      caja,
      gastos,
      existencias,
      proveedores,
    }),
    reabasto: crearReabasto(nucleo, {
      bitacora,
      tickets,
      caja,
      existencias,
      proveedores,
      intercambios,
      pagosDeCompra,
      solicitudes,
    }),
    devoluciones: crearDevoluciones(nucleo, {
      bitacora,
      tickets,
      caja,
      existencias,
      clientes,
      apartados,
    }),
    cobro: crearCobro(nucleo, { bitacora, tickets }),
    ventas,
    estadisticas: crearEstadisticas(nucleo, { categorias, ventas }),
    solicitudes,
    hechoDeMas: crearHechoDeMas(nucleo, { bitacora, proveedores, tickets }),
    historial: crearHistorial(nucleo, { catalogo, categorias, existencias }),
    respaldos,
    restauracion: crearRestauracion(nucleo, { bitacora, tickets, respaldos }),
    configuracion: crearConfiguracion(nucleo, { bitacora }),
    sesion: crearSesion(nucleo),
    equipo: crearEquipo(nucleo),
    avisos: crearAvisos(nucleo),
  };
}

/**
 * Inferred from the function, so there is no separate list of domains to keep in step.
 */
export type Dominios = ReturnType<typeof crearDominios>;

/**
 * A domain without acciones yields never, which disappears when the names are joined into one
 * union.
 */
type AccionDe<D> = D extends { acciones: infer A } ? keyof A : never;

/** Todo lo que una pantalla le puede pedir a la tienda que haga. */
export type NombreDeAccion = { [D in keyof Dominios]: AccionDe<Dominios[D]> }[keyof Dominios];
