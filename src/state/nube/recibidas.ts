import type { Coleccion } from '../../base/tipos/tienda.ts';
import { cumplir } from '../cumplir.ts';
import { abrirGuardadoFirme, type GuardadoFirme } from '../guardadoFirme.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import type { LugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import type { Alrededores } from '../repositorio/tipos.ts';

/*
 * Las colecciones de cada tienda que la copia local ya tuvo completas. Se guardan en el mismo archivo que ella: si se
 * pierde, también se pierde esto, y nadie toma por vacía una tienda que no lo está.
 */

export const BASE_DE_RECIBIDAS = 'tarvi.recibidas';

const porTienda = new Map<string, Set<Coleccion>>();
let guardado: GuardadoFirme<Coleccion[]> | null = null;

export async function leerRecibidas({ bases, aparte }: LugarDeLaCopia): Promise<void> {
  guardado = abrirGuardadoFirme(BASE_DE_RECIBIDAS, 'tiendas', () => bases);
  porTienda.clear();
  if (!aparte) recordarLasDeAntes();
  for (const [tiendaId, campos] of await guardado.leerTodo()) porTienda.set(tiendaId, new Set(campos));
  const abierta = await cumplir(bases.open(BASE_DE_RECIBIDAS));
  abierta.onversionchange = () => abierta.close();
  // El navegador encontró dañado el archivo, y lo tiró con todo y copia.
  abierta.onclose = () => porTienda.clear();
}

/** Las de una copia que sigue en el lugar común pudieron quedar en `localStorage`. */
function recordarLasDeAntes(): void {
  const { copia, campos } = leerRegistroLocal(BASE_DE_RECIBIDAS) ?? {};
  if (typeof copia !== 'string' || !Array.isArray(campos)) return;
  porTienda.set(copia.slice(copia.indexOf('/') + 1), new Set(campos as Coleccion[]));
}

export const olvidarLasDeAntes = (): void => guardarLocal(BASE_DE_RECIBIDAS, null);

/** Se escucha con otra copia, que empieza vacía. La de siempre sigue como estaba. */
export function desconocerLaCopia(): void {
  porTienda.clear();
  guardado = null;
}

export function recordarRecibidas(tiendaId: string): Alrededores['recibidas'] {
  const campos = () => porTienda.get(tiendaId);
  let guardando = false;
  let cambio = false;
  async function guardar(): Promise<void> {
    guardando = true;
    for (; cambio; await guardado?.guardar(tiendaId, [...(campos() ?? [])])) cambio = false;
    guardando = false;
  }
  return {
    tiene: (campo) => campos()?.has(campo) === true,
    anotar(campo) {
      porTienda.set(tiendaId, new Set(campos()).add(campo));
      cambio = true;
      if (!guardando) void guardar();
    },
  };
}
