import type { Coleccion } from '../../base/tipos/tienda.ts';
import { cumplir } from '../cumplir.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import type { LugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import type { Alrededores } from '../repositorio/tipos.ts';

/*
 * Las colecciones de cada tienda que la copia local ya tuvo completas. Se guardan en el mismo archivo que ella: si se
 * pierde, también se pierde esto, y nadie toma por vacía una tienda que no lo está.
 */

export const BASE_DE_RECIBIDAS = 'tarvi.recibidas';
const ALMACEN = 'tiendas';
const TODAS = 'todas';

type PorTienda = Map<string, Set<Coleccion>>;

/** Lo que se sabe de la copia con la que se escucha; sin `base`, nada más mientras la página está abierta. */
interface Copia {
  porTienda: PorTienda;
  base: IDBDatabase | null;
}

let copia: Copia = { porTienda: new Map(), base: null };

export async function leerRecibidas(lugar: LugarDeLaCopia): Promise<void> {
  const esta = desconocerLaCopia();
  const peticion = lugar.bases.open(BASE_DE_RECIBIDAS);
  peticion.onupgradeneeded = () => peticion.result.createObjectStore(ALMACEN);
  const abierta = await cumplir(peticion);
  const guardadas = await cumplir<PorTienda | undefined>(
    abierta.transaction(ALMACEN).objectStore(ALMACEN).get(TODAS),
  );
  esta.porTienda = guardadas ?? (lugar.aparte ? new Map() : lasDeAntes());
  esta.base = abierta;
  abierta.onversionchange = () => abierta.close();
  // El navegador encontró dañado el archivo, y lo tiró con todo y copia: lo que baje ahora se anota en otro.
  abierta.onclose = () => {
    if (copia === esta) void leerRecibidas(lugar).catch(() => {});
  };
}

/** Las de una copia que sigue en el lugar común pudieron quedar en `localStorage`. */
function lasDeAntes(): PorTienda {
  const { copia, campos } = leerRegistroLocal(BASE_DE_RECIBIDAS) ?? {};
  if (typeof copia !== 'string' || !Array.isArray(campos)) return new Map();
  return new Map([[copia.slice(copia.indexOf('/') + 1), new Set(campos as Coleccion[])]]);
}

export const olvidarLasDeAntes = (): void => guardarLocal(BASE_DE_RECIBIDAS, null);

/** Se escucha con otra copia, que empieza vacía. */
export function desconocerLaCopia(): Copia {
  copia = { porTienda: new Map(), base: null };
  return copia;
}

let porGuardar = false;

/** Sale en este turno: quien cierra la ventana ya no la espera. */
function guardar(): void {
  porGuardar = false;
  const { base, porTienda } = copia;
  try {
    const paso = base?.transaction(ALMACEN, 'readwrite', { durability: 'strict' });
    paso?.objectStore(ALMACEN).put(porTienda, TODAS);
    paso?.commit();
  } catch {
    // Se cerró. Sin saber que la copia está completa, se le pregunta a la nube.
  }
}

export const recordarRecibidas = (tiendaId: string): Alrededores['recibidas'] => ({
  copia: () => copia.porTienda,
  tiene: (campo) => copia.porTienda.get(tiendaId)?.has(campo) === true,
  anotar(campo) {
    const { porTienda } = copia;
    porTienda.set(tiendaId, new Set(porTienda.get(tiendaId)).add(campo));
    if (!porGuardar) queueMicrotask(guardar);
    porGuardar = true;
  },
});
