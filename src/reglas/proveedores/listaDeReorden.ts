/*
 * Builds the reorder list and keeps it up to date between calls. The returned function compares
 * its input with the previous one: loVendido finds whose sold amounts changed, lugaresQueCambiaron
 * finds which catalog positions changed, and those positions go through revisar again. If either
 * comparison gives null, rates, write-offs and entries are rebuilt from zero. The closure holds
 * that memory, so one instance should follow one store's successive states.
 */
import { lugaresQueCambiaron } from '../../base/alDia.ts';
import { claveDia, sumarDias } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Baja } from '../../base/tipos/existencias.ts';
import type { Resumenes } from '../../base/tipos/ventas.ts';
import { idsDadosDeBaja } from '../existencias/bajas.ts';
import { DIAS_DE_RITMO, type RenglonReorden, renglonReorden, ritmosDeVenta, stockBajo } from './reorden.ts';

interface LoQueHay {
  productos: readonly Producto[];
  bajas: readonly Baja[];
  resumenes: Resumenes;
  inventario: ConfigTienda['inventario'];
  ahora: Date;
}

interface EnLaLista {
  renglon: RenglonReorden;
  /** El del producto en el catálogo: entre los que se acaban igual de pronto, manda su orden. */
  lugar: number;
}

/**
 * Lo que hay que pedir, empezando por lo que se acaba antes. Recuerda lo anterior: en un catálogo de miles, después
 * de una venta solo se revisa lo vendido.
 */
export function crearListaDeReorden(): (hay: LoQueHay) => RenglonReorden[] {
  let previo: LoQueHay | null = null;
  let ritmos = new Map<string, Cantidad>();
  let deBaja: ReadonlySet<string> = new Set();
  const porPedir = new Map<string, EnLaLista>();
  let lista: RenglonReorden[] = [];

  function revisar({ productos, inventario }: LoQueHay, lugar: number): void {
    const p = productos[lugar] as Producto;
    if (stockBajo(p, inventario) && !deBaja.has(p.id)) {
      porPedir.set(p.id, { renglon: renglonReorden(p, ritmos.get(p.id) ?? 0, inventario), lugar });
    } else porPedir.delete(p.id);
  }

  return (hay) => {
    // An empty Set is truthy, so "nothing sold changed" still takes the incremental path; null
    // forces the full one.
    const vendidos = previo && loVendido(previo, hay);
    const lugares =
      previo && vendidos && lugaresQueCambiaron(previo.productos, hay.productos, ({ id }) => id);
    previo = hay;
    if (vendidos && lugares) {
      // Old rates go first: a product missing from the new result then falls back to 0 in revisar
      // instead of keeping a stale rate.
      for (const id of vendidos) ritmos.delete(id);
      for (const [id, ritmo] of ritmosDeVenta(hay.resumenes, hay.ahora, vendidos)) ritmos.set(id, ritmo);
      for (const id of vendidos) {
        // stockBajo takes no rate, so a changed rate matters here just for products already in the
        // list.
        const suyo = porPedir.get(id);
        if (suyo) lugares.add(suyo.lugar);
      }
      // Hands back the same array, so callers can compare by reference; they must not mutate it.
      if (lugares.size === 0) return lista;
      for (const lugar of lugares) revisar(hay, lugar);
    } else {
      ritmos = ritmosDeVenta(hay.resumenes, hay.ahora);
      deBaja = idsDadosDeBaja(hay.bajas);
      porPedir.clear();
      hay.productos.forEach((_, lugar) => void revisar(hay, lugar));
    }
    // Replacing a Map entry keeps its old position, so insertion order can't break ties; lugar
    // does.
    lista = [...porPedir.values()]
      .sort((a, b) => a.renglon.diasRestantes - b.renglon.diasRestantes || a.lugar - b.lugar)
      .map(({ renglon }) => renglon);
    return lista;
  };
}

/** De qué productos cambió lo vendido; null si hay que calcular todos otra vez. */
function loVendido(antes: LoQueHay, hay: LoQueHay): Set<string> | null {
  // Compared by reference: these inputs must be replaced, not mutated, for a change to be noticed.
  if (antes.bajas !== hay.bajas || antes.inventario !== hay.inventario) return null;
  if (claveDia(antes.ahora) !== claveDia(hay.ahora)) return null;
  const vendidos = new Set<string>();
  for (let hace = 0; hace < DIAS_DE_RITMO; hace++) {
    const dia = claveDia(sumarDias(hay.ahora, -hace));
    const [previos, actuales] = [antes.resumenes[dia]?.productos ?? {}, hay.resumenes[dia]?.productos ?? {}];
    if (previos === actuales) continue;
    for (const id of Object.keys({ ...previos, ...actuales })) {
      // A product present on one side alone compares its amount with undefined and counts as
      // changed.
      if (previos[id]?.cantidad !== actuales[id]?.cantidad) vendidos.add(id);
    }
  }
  return vendidos;
}
