import { type ComponentType, type LazyExoticComponent, lazy } from 'react';
import type { IdSeccion } from './reglas/configuracion/secciones.ts';
import { enTiempoLibre } from './state/enTiempoLibre.ts';

/** Se carga hasta que se abre, o antes si se pide `preparar`: entonces se ve sin pasar por la espera. */
type Parte<P extends object> = LazyExoticComponent<ComponentType<P>> & { preparar(): Promise<unknown> };

function parte<P extends object>(cargar: () => Promise<ComponentType<P>>): Parte<P> {
  let lista: { default: ComponentType<P> } | undefined;
  const preparar = async () => {
    lista = { default: await cargar() };
    return lista;
  };
  return Object.assign(
    lazy(() => (lista ? enElActo(lista) : preparar())),
    { preparar },
  );
}

/** Una promesa de verdad contesta un momento después, y la espera alcanzaría a verse. */
const enElActo = <T>(valor: T) =>
  // biome-ignore lint/suspicious/noThenProperty: es lo que React le pide
  ({ then: (seguir: (valor: T) => void) => seguir(valor) }) as Promise<T>;

type SinDatos = Record<never, never>;

export const PANTALLAS: Readonly<Record<IdSeccion, Parte<SinDatos>>> = {
  resumen: parte(async () => (await import('./ui/secciones/resumen/Resumen.tsx')).Resumen),
  pos: parte(async () => (await import('./ui/secciones/pos/PuntoDeVenta.tsx')).PuntoDeVenta),
  fiado: parte(async () => (await import('./ui/secciones/fiado/LibretaDeFiado.tsx')).LibretaDeFiado),
  inventario: parte(async () => (await import('./ui/secciones/inventario/Inventario.tsx')).Inventario),
  abastecimiento: parte(
    async () => (await import('./ui/secciones/abastecimiento/Abastecimiento.tsx')).Abastecimiento,
  ),
  'flujo-caja': parte(async () => (await import('./ui/secciones/flujo-caja/FlujoDeCaja.tsx')).FlujoDeCaja),
  reportes: parte(async () => (await import('./ui/secciones/reportes/Reportes.tsx')).Reportes),
  empleados: parte(
    async () => (await import('./ui/secciones/empleados/SeccionEmpleados.tsx')).SeccionEmpleados,
  ),
  manual: parte(async () => (await import('./manual/Manual.tsx')).Manual),
  sucursales: parte(async () => (await import('./ui/secciones/sucursales/MasSucursales.tsx')).MasSucursales),
  configuracion: parte(
    async () => (await import('./ui/secciones/configuracion/Configuracion.tsx')).Configuracion,
  ),
  cuenta: parte(async () => (await import('./ui/secciones/cuenta/MiCuenta.tsx')).MiCuenta),
};

export const BuscadorGlobal = parte(async () => (await import('./manual/BuscadorGlobal.tsx')).BuscadorGlobal);
export const PanelAsistente = parte(
  async () => (await import('./asistente/PanelAsistente.tsx')).PanelAsistente,
);
export const ExportarPDF = parte(async () => (await import('./exportar/ExportarPDF.tsx')).ExportarPDF);
export const CapaDeGuia = parte(async () => (await import('./manual/CapaDeGuia.tsx')).CapaDeGuia);
export const CapaDeTutorial = parte(
  async () => (await import('./tutoriales/CapaDeTutorial.tsx')).CapaDeTutorial,
);

/** Lo que no se pudo se vuelve a pedir al abrirlo. */
const adelantar = (...partes: Pick<Parte<SinDatos>, 'preparar'>[]) => {
  for (const suya of partes) suya.preparar().catch(() => {});
};

/** Antes que nada: está en la ventana desde que se ve, y lo que se le teclee sin estar se perdería. */
export const prepararBuscador = (): void => adelantar(BuscadorGlobal);

/** Mientras llegan los datos: al abrir se ve una de estas dos, y la otra es la que casi siempre sigue. */
export const prepararLasPrimeras = (): void => adelantar(PANTALLAS.resumen, PANTALLAS.pos);

/** Lo que se le deja a la primera sección para verse antes de preparar otras. */
const PRIMERO_LA_QUE_SE_VE_MS = 1000;

/** Mientras la ventana está quieta carga las secciones que nadie ha abierto; el mostrador, antes que ninguna. */
export function prepararSecciones(): () => void {
  const { pos, ...demas } = PANTALLAS;
  const porPreparar = [
    ...[pos, ...Object.values(demas)].map(({ preparar }) => preparar),
    () => import('./exportar/dialogo/DialogoExportarPDF.tsx'),
  ].values();
  let dejar = () => {};
  const seguir = () => {
    const preparar = porPreparar.next().value;
    // La que no se pudo se vuelve a pedir al abrirla.
    preparar?.()
      .catch(() => {})
      .then(esperar);
  };
  const esperar = () => {
    dejar = enTiempoLibre(seguir);
  };
  const reloj = setTimeout(esperar, PRIMERO_LA_QUE_SE_VE_MS);
  return () => {
    clearTimeout(reloj);
    dejar();
  };
}
