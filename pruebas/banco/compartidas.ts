import type { Fila, TiendaAbierta } from './filas.ts';

/**
 * Filas que salen de hacer lo mismo una vez, como abrir la tienda: la primera lo hace y las demás toman su cifra.
 * Cada vez que una se mide es otra vez para todas.
 */
export function compartir<Cifras extends Record<string, number>>(
  hacer: (tienda: TiendaAbierta) => Promise<Cifras>,
) {
  const hechas = new Map<TiendaAbierta, Promise<Cifras>[]>();
  return (nombre: string, unidad: Fila['unidad'], cifra: keyof Cifras): Fila => {
    const pedidas = new Map<TiendaAbierta, number>();
    return {
      nombre,
      unidad,
      async medir(tienda) {
        const vez = pedidas.get(tienda) ?? 0;
        pedidas.set(tienda, vez + 1);
        const suyas = hechas.get(tienda) ?? [];
        hechas.set(tienda, suyas);
        suyas[vez] ??= hacer(tienda);
        return (await suyas[vez])[cifra]!;
      },
    };
  };
}
