import { startTransition, useEffect, useRef, useState } from 'react';
import { AJUSTES_BUSCABLES } from '../../reglas/configuracion/ajustesBuscables.datos.ts';
import { SECCIONES, type Seccion } from '../../reglas/configuracion/secciones.ts';
import { conDescansos } from '../../state/conDescansos.ts';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { tiendaPorRespaldar } from '../../state/respaldo/copias.ts';
import { construirIndice, prepararLoFijo, seEncuentranIgual } from './construirIndice.ts';
import { Indice } from './indice.ts';

interface IndiceEnPantalla {
  indice: Indice;
  /** Todavía faltan productos, clientes o proveedores. */
  faltan: boolean;
}

const LO_FIJO = {
  modulos: SECCIONES,
  esDueno: true,
  protegido: true,
  conRespaldos: true,
  ajustes: AJUSTES_BUSCABLES,
};

const VACIO: IndiceEnPantalla = { indice: new Indice(), faltan: true };

/**
 * Lo que se puede encontrar, al día mientras el buscador esté abierto. Cerrado no hace nada: cada venta cambia la lista
 * de productos, y nadie está buscando.
 */
export function useIndice(abierto: boolean, modulos: readonly Seccion[]): IndiceEnPantalla {
  const datos = useStore((t) =>
    abierto
      ? {
          productos: t.productosEnVenta,
          clientes: t.clientes,
          proveedores: t.proveedores,
          esDueno: t.esDueno,
          puede: t.puede,
          protegido: t.protegido,
          conRespaldos: tiendaPorRespaldar(t) !== null,
        }
      : null,
  );
  const [enPantalla, setEnPantalla] = useState(VACIO);
  const secciones = modulos.map(({ id }) => id).join();
  const deQuien = useRef<readonly unknown[]>([]);
  /** Las listas de las que salió, cuando ya están enteras. */
  const completo = useRef<readonly (readonly unknown[])[] | null>(null);

  useEffect(() => enTiempoLibre(() => void conDescansos(prepararLoFijo(LO_FIJO))), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: las secciones cambian cuando cambian sus nombres
  useEffect(() => {
    if (!datos) return;
    const { esDueno, puede, protegido, conRespaldos } = datos;
    const suyo = [secciones, esDueno, puede, protegido, conRespaldos];
    const listas = [datos.productos, datos.clientes, datos.proveedores];
    const deOtro = suyo.some((valor, i) => valor !== deQuien.current[i]);
    if (!deOtro && completo.current?.every((lista, i) => seEncuentranIgual(lista, listas[i]!))) return;

    const trabajo = construirIndice({ ...datos, modulos, ajustes: AJUSTES_BUSCABLES });
    // Mientras llega el nuevo sirve el de antes, si era de la misma persona; si no, por lo pronto lo que no es de la tienda.
    if (deOtro) {
      setEnPantalla({ indice: trabajo.next().value!, faltan: true });
      deQuien.current = suyo;
      completo.current = null;
    }
    let vigente = true;
    const dejar = enTiempoLibre(async () => {
      const indice = await conDescansos(trabajo, () => vigente);
      if (!vigente || !indice) return;
      completo.current = listas;
      startTransition(() => setEnPantalla({ indice, faltan: false }));
    });
    return () => {
      vigente = false;
      dejar();
    };
  }, [datos, secciones]);
  return enPantalla;
}
