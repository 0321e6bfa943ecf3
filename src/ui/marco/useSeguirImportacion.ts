import { useEffect, useRef } from 'react';
import { filasPorEntrar } from '../../reglas/productos/importacion.ts';
import { textoDeImportados } from '../../state/acciones/importacion.ts';
import { importarPorGrupos, leerImportacionPendiente } from '../../state/importacion/importacionEnCurso.ts';
import { useEntorno } from '../../state/publicar/EntornoDatos.tsx';
import { useStore } from '../../state/publicar/useStore.tsx';

/** Tarvi se cerró mientras entraban los productos de una hoja: los que faltaban entran al volver. */
export function useSeguirImportacion(): void {
  const { repositorio, demostracion } = useEntorno();
  const t = useStore((valor) => ({
    productos: valor.productos,
    // Con el catálogo a medias, lo que ya había entrado parecería que falta.
    sePuede: !valor.llegando && valor.puede('importar'),
    importarProductos: valor.importarProductos,
    toast: valor.toast,
  }));
  const tienda = useRef(t);
  tienda.current = t;
  const tiendaId = demostracion ? null : (repositorio?.tiendaId ?? null);
  useEffect(() => {
    if (!tiendaId || !t.sePuede) return;
    let vigente = true;
    void leerImportacionPendiente(tiendaId).then(async (pendiente) => {
      if (!pendiente || !vigente) return;
      const filas = filasPorEntrar(pendiente.filas, tienda.current.productos);
      const hechos = await importarPorGrupos(tiendaId, { ...pendiente, filas }, (grupo, categoriaId) => {
        return tienda.current.importarProductos(grupo, categoriaId, { avisar: false }) !== null;
      });
      if (hechos > 0) tienda.current.toast(textoDeImportados(hechos));
    });
    return () => {
      vigente = false;
    };
  }, [tiendaId, t.sePuede]);
}
