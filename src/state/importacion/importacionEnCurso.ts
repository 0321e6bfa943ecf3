import type { IdDe } from '../../base/tipos/comunes.ts';
import type { RenglonImportado } from '../../reglas/productos/importacion.ts';
import { alDescansar } from '../enTiempoLibre.ts';
import { abrirGuardadoFirme } from '../guardadoFirme.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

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

export interface PorImportar {
  filas: readonly RenglonImportado[];
  /** Donde van las que no traen categoría. */
  categoriaId: IdDe<'categoria'> | null;
}

/** La que no ha terminado, por tienda: si Tarvi se cierra o se va la luz, sigue al volver a abrir. */
const pendientes = abrirGuardadoFirme<PorImportar>('tarvi.importacion', 'hojas');
export const leerImportacionPendiente = pendientes.leer;

/**
 * Mete los productos por grupos; contesta cuántos entraron. `importar` recibe cada grupo y contesta si la tienda lo
 * aceptó. Sin `tiendaId`, lo que falte al cerrar Tarvi no se recuerda.
 */
export async function importarPorGrupos(
  tiendaId: string | null,
  { filas, categoriaId }: PorImportar,
  importar: (grupo: readonly RenglonImportado[], categoriaId: IdDe<'categoria'> | null) => boolean,
): Promise<number> {
  const total = filas.length;
  if (enCurso.ahora()) return 0;
  enCurso.poner({ hechos: 0, total, deteniendo: false });
  const recordada = tiendaId === null ? null : pendientes.guardar(tiendaId, { filas, categoriaId });
  let hechos = 0;
  let seRechazo = false;
  try {
    // Del último al primero: cada grupo queda arriba del anterior, y la lista, en el orden de la hoja.
    while (hechos < total && !enCurso.ahora()?.deteniendo) {
      const grupo = filas.slice(Math.max(0, total - hechos - GRUPO), total - hechos);
      seRechazo = !importar(grupo, categoriaId);
      if (seRechazo) break;
      hechos += grupo.length;
      enCurso.poner({ hechos, total, deteniendo: enCurso.ahora()?.deteniendo ?? false });
      if (hechos < total) await new Promise<void>((seguir) => alDescansar(seguir));
    }
    // La que se rechazó sigue cuando entre alguien que pueda.
    if (tiendaId !== null && !seRechazo) void recordada?.then(() => pendientes.olvidar(tiendaId));
  } finally {
    enCurso.poner(null);
  }
  return hechos;
}
