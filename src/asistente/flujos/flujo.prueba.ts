import type { Semillas } from '../../state/nucleo/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { type ContextoFlujo, contextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { type DatosDeFlujo, type FlujoGuiado, pasosQueAplican } from '../../ui/compartido/guiado/tipos.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';

interface LaTienda {
  semillas?: Partial<Semillas>;
  antes?: (t: ValorTienda) => void;
  /** Lo pide un empleado que solo tiene estos. */
  permisos?: string[];
}

/**
 * Un flujo pedido como lo pide la ventana: con lo que ya se sabía (`previo`) y lo que después se contesta.
 * `antes` deja la tienda como haga falta.
 */
export function pedirFlujo<Datos extends object, D>(
  flujo: FlujoGuiado<Datos, D>,
  previo: DatosDeFlujo = {},
  { semillas = {}, antes, permisos }: LaTienda = {},
) {
  const { t, avisos, computadora } = permisos
    ? abrirTiendaComoEmpleado(permisos, semillas)
    : abrirTienda(semillas);
  antes?.(t());
  const alAbrir = contextoFlujo(t());
  const pasos = pasosQueAplican(flujo, flujo.inicial(previo, alAbrir), alAbrir);
  let datos = flujo.inicial(previo, alAbrir);

  const ahora = () => {
    const ctx: ContextoFlujo = contextoFlujo(t());
    return { ctx, d: flujo.derivar(datos, ctx) };
  };
  /** Una función del flujo, con lo que se lleva contestado. */
  const con = <R>(que: ((datos: Datos, d: D, ctx: ContextoFlujo) => R) | undefined): R | undefined => {
    const { ctx, d } = ahora();
    return que?.(datos, d, ctx);
  };
  return {
    t,
    avisos,
    computadora,
    /** Lo que pregunta, y de eso lo que falta. */
    preguntas: () => pasos.map(({ id }) => id),
    faltan: () => pasos.filter((paso) => !con(paso.completo)).map(({ id }) => id),
    contestar(respuestas: Partial<Datos>) {
      datos = { ...datos, ...respuestas };
    },
    d: () => ahora().d,
    objecion: () => con(flujo.objecion) ?? null,
    resumen: () =>
      (con(flujo.resumen) ?? []).flatMap(({ etiqueta, valor }) => (valor ? [`${etiqueta}: ${valor}`] : [])),
    /** Todo lo que se ve de él en la ventana. */
    renglones: () => (con(flujo.resumen) ?? []).filter(({ valor }) => valor),
    propuesta: () => con(flujo.propuesta),
    exito: () => flujo.otroExito?.(ahora().d) ?? flujo.exito,
    hecho: () => con(flujo.hecho),
    async hacer() {
      const { ctx, d } = ahora();
      return flujo.ejecutar(t(), datos, d, { ...ctx, avisar: () => {}, storeActual: t });
    },
  };
}
