import { useEffect } from 'react';
import { filasPorEntrar } from '../../reglas/productos/importacion.ts';
import { textoDeImportados } from '../../state/acciones/importacion.ts';
import { importarPorGrupos, leerImportacionPendiente } from '../../state/importacion/importacionEnCurso.ts';
import { useEntorno } from '../../state/publicar/EntornoDatos.tsx';
import { useStore, useTiendaAhora } from '../../state/publicar/useStore.tsx';

/** Tarvi se cerró mientras entraban los productos de una hoja: los que faltaban entran al volver. */
export function useSeguirImportacion(): void {
  const { repositorio, demostracion } = useEntorno();
  const ahora = useTiendaAhora();
  // Con el catálogo a medias, lo que ya había entrado parecería que falta.
  const sePuede = useStore((t) => !t.llegando && t.puede('importar'));
  const tiendaId = demostracion ? null : (repositorio?.tiendaId ?? null);
  useEffect(() => {
    if (!tiendaId || !sePuede) return;
    let vigente = true;
    void leerImportacionPendiente(tiendaId).then(async (pendiente) => {
      if (!pendiente || !vigente) return;
      const filas = filasPorEntrar(pendiente.filas, ahora().productos);
      const hechos = await importarPorGrupos(tiendaId, { ...pendiente, filas }, (grupo, categoriaId) => {
        return ahora().importarProductos(grupo, categoriaId, { avisar: false }) !== null;
      });
      if (hechos > 0) ahora().toast(textoDeImportados(hechos));
    });
    return () => {
      vigente = false;
    };
  }, [tiendaId, sePuede, ahora]);
}
