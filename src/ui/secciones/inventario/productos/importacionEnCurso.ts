import type { RenglonImportado } from '../../../../reglas/productos/importacion.ts';
import { enTiempoLibre } from '../../../../state/enTiempoLibre.ts';
import { crearValorVivo, useValorVivo } from '../../../../state/valorVivo.ts';

/** Los que entran de una vez: entre uno y otro grupo la ventana responde. */
const GRUPO = 250;

export interface ImportacionEnCurso {
  hechos: number;
  total: number;
  /** Se pidió detenerla: termina el grupo que va. */
  deteniendo: boolean;
}

/** Es de la página y no de su ventana: se puede cerrar y vender mientras siguen entrando. */
const enCurso = crearValorVivo<ImportacionEnCurso | null>(() => null);
export const useImportacionEnCurso = () => useValorVivo(enCurso);

export function detenerImportacion(): void {
  const actual = enCurso.ahora();
  if (actual) enCurso.poner({ ...actual, deteniendo: true });
}

/**
 * Mete los productos por grupos; contesta cuántos entraron. `importar` recibe cada grupo y contesta si la tienda lo
 * aceptó. Lo que ya entró se queda aunque se detenga o se vaya la luz: al repetir la hoja, sale como repetido.
 */
export async function importarPorGrupos(
  filas: readonly RenglonImportado[],
  importar: (grupo: readonly RenglonImportado[]) => boolean,
): Promise<number> {
  const total = filas.length;
  if (enCurso.ahora()) return 0;
  enCurso.poner({ hechos: 0, total, deteniendo: false });
  let hechos = 0;
  try {
    // Del último al primero: cada grupo queda arriba del anterior, y la lista, en el orden de la hoja.
    while (hechos < total && !enCurso.ahora()?.deteniendo) {
      const grupo = filas.slice(Math.max(0, total - hechos - GRUPO), total - hechos);
      if (!importar(grupo)) break;
      hechos += grupo.length;
      enCurso.poner({ hechos, total, deteniendo: enCurso.ahora()?.deteniendo ?? false });
      if (hechos < total) await new Promise<void>((seguir) => enTiempoLibre(seguir));
    }
  } finally {
    enCurso.poner(null);
  }
  return hechos;
}
