import { type ComponentType, type LazyExoticComponent, lazy } from 'react';
import type { IdSeccion, Seccion } from './reglas/configuracion/secciones.ts';

/**
 * Las partes grandes de la ventana. Cada una se llama como su archivo, vive en la carpeta de su tema y se carga
 * hasta que se abre. La que todavía no existe no está aquí, y la ventana sigue sin ella.
 */
const ARCHIVOS = import.meta.glob<Record<string, ComponentType<never>>>([
  './ui/secciones/*/{Resumen,PuntoDeVenta,LibretaDeFiado,Inventario,Abastecimiento,FlujoDeCaja,Reportes}.tsx',
  './ui/secciones/*/{SeccionEmpleados,MasSucursales,Configuracion,MiCuenta}.tsx',
  './{asistente,exportar,manual,tutoriales}/{PanelAsistente,ExportarPDF,Manual,CapaDeTutorial,BuscadorGlobal,CapaDeGuia}.tsx',
]);

function parte<P extends object>(nombre: string): LazyExoticComponent<ComponentType<P>> | null {
  const archivo = Object.keys(ARCHIVOS).find((ruta) => ruta.endsWith(`/${nombre}.tsx`));
  if (!archivo) return null;
  return lazy(async () => {
    const modulo = await ARCHIVOS[archivo]!();
    return { default: modulo[nombre] as ComponentType<P> };
  });
}

type SinDatos = Record<never, never>;

export const PANTALLAS: Readonly<Record<IdSeccion, LazyExoticComponent<ComponentType<SinDatos>> | null>> = {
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
export const PanelAsistente = parte<{ conChat: boolean }>('PanelAsistente');
export const ExportarPDF = parte('ExportarPDF');
export const CapaDeGuia = parte('CapaDeGuia');
export const CapaDeTutorial = parte('CapaDeTutorial');
