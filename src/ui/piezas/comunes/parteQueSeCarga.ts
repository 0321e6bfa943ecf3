import { type ComponentType, type LazyExoticComponent, lazy } from 'react';

/** Lo que da `import.meta.glob` con componentes. */
export type ArchivosDePartes = Record<string, () => Promise<Record<string, ComponentType<never>>>>;

/**
 * Una parte de la ventana que se carga hasta que se abre. Se llama como su archivo; null si ese archivo todavía no
 * existe.
 */
export function parteQueSeCarga<P extends object>(
  archivos: ArchivosDePartes,
  nombre: string,
): LazyExoticComponent<ComponentType<P>> | null {
  const archivo = Object.keys(archivos).find((ruta) => ruta.endsWith(`/${nombre}.tsx`));
  if (!archivo) return null;
  return lazy(async () => {
    const modulo = await archivos[archivo]!();
    return { default: modulo[nombre] as ComponentType<P> };
  });
}
