import { type ComponentType, type LazyExoticComponent, lazy } from 'react';
import type { IdSeccion, Seccion } from './reglas/configuracion/secciones.ts';
import { enTiempoLibre } from './state/enTiempoLibre.ts';

/**
 * Las partes grandes de la ventana. Cada una se llama como su archivo, vive en la carpeta de su tema y se carga
 * hasta que se abre. La que todavía no existe no está aquí, y la ventana sigue sin ella.
 */
const ARCHIVOS = import.meta.glob<Record<string, ComponentType<never>>>([
  './ui/secciones/*/{Resumen,PuntoDeVenta,LibretaDeFiado,Inventario,Abastecimiento,FlujoDeCaja,Reportes}.tsx',
  './ui/secciones/*/{SeccionEmpleados,MasSucursales,Configuracion,MiCuenta}.tsx',
  './exportar/dialogo/DialogoExportarPDF.tsx',
  './{asistente,exportar,manual,tutoriales}/{PanelAsistente,ExportarPDF,Manual,CapaDeTutorial,BuscadorGlobal,CapaDeGuia}.tsx',
]);

/** Se carga hasta que se abre, o antes si se pide `preparar`: entonces se ve sin pasar por la espera. */
type Parte<P extends object> = LazyExoticComponent<ComponentType<P>> & { preparar(): Promise<unknown> };

function parte<P extends object>(nombre: string): Parte<P> | null {
  const archivo = Object.keys(ARCHIVOS).find((ruta) => ruta.endsWith(`/${nombre}.tsx`));
  if (!archivo) return null;
  type Cargada = { default: ComponentType<P> };
  let lista: Cargada | undefined;
  const preparar = async () => {
    const modulo = await ARCHIVOS[archivo]!();
    lista = { default: modulo[nombre] as ComponentType<P> };
    return lista;
  };
  return Object.assign(
    lazy(() => (lista ? enElActo(lista) : preparar())),
    { preparar },
  );
}

/** Una promesa de verdad contesta hasta el siguiente turno, y la espera alcanzaría a verse. */
const enElActo = <T>(valor: T) =>
  // biome-ignore lint/suspicious/noThenProperty: es lo que React le pide
  ({ then: (seguir: (valor: T) => void) => seguir(valor) }) as Promise<T>;

type SinDatos = Record<never, never>;

export const PANTALLAS: Readonly<Record<IdSeccion, Parte<SinDatos> | null>> = {
  resumen: parte('Resumen'),
  pos: parte('PuntoDeVenta'),
  fiado: parte('LibretaDeFiado'),
  inventario: parte('Inventario'),
  abastecimiento: parte('Abastecimiento'),
  'flujo-caja': parte('FlujoDeCaja'),
  reportes: parte('Reportes'),
  empleados: parte('SeccionEmpleados'),
  manual: parte('Manual'),
  sucursales: parte('MasSucursales'),
  configuracion: parte('Configuracion'),
  cuenta: parte('MiCuenta'),
};

export const BuscadorGlobal = parte<{ actual: string; modulos: readonly Seccion[] }>('BuscadorGlobal');
export const PanelAsistente = parte('PanelAsistente');
export const ExportarPDF = parte('ExportarPDF');
const DialogoExportarPDF = parte('DialogoExportarPDF');
export const CapaDeGuia = parte('CapaDeGuia');
export const CapaDeTutorial = parte('CapaDeTutorial');

/** Lo que no se pudo se vuelve a pedir al abrirlo. */
const adelantar = (...partes: (Pick<Parte<SinDatos>, 'preparar'> | null)[]) => {
  for (const suya of partes) suya?.preparar().catch(() => {});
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
  const porPreparar = [pos, ...Object.values(demas), DialogoExportarPDF].values();
  let dejar = () => {};
  const seguir = () => {
    const { value: pantalla, done } = porPreparar.next();
    // La que no se pudo se vuelve a pedir al abrirla.
    if (!done)
      Promise.resolve(pantalla?.preparar())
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
