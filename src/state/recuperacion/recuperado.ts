import { esRegistro } from '../../base/registro.ts';
import { ticketsVigentes } from './decision.ts';
import { registroAlCargar as alCargar, recuperacionDeFalla as falla } from './registro.ts';

/** Lo recuperado se entrega una sola vez: una ventana que se cierra y se vuelve a abrir empieza limpia. */
const vuelven = falla !== null || ticketsVigentes(alCargar, Date.now());
const porEntregar = new Map<'carrito' | 'espera', unknown[]>();
for (const campo of ['carrito', 'espera'] as const) {
  const lista = alCargar[campo];
  if (vuelven && Array.isArray(lista) && lista.length > 0) porEntregar.set(campo, lista);
}

function tomar(campo: 'carrito' | 'espera'): unknown[] | null {
  const lista = porEntregar.get(campo) ?? null;
  porEntregar.delete(campo);
  return lista;
}

/** Los renglones de todos esos tickets, sin entregarlos todavía. */
export function renglonesPorRecuperar(): { uid: string }[] {
  const enEspera = (porEntregar.get('espera') ?? []).flatMap((t) => (esRegistro(t) ? t.lineas : []));
  return [...(porEntregar.get('carrito') ?? []), ...enEspera].filter(
    (linea): linea is { uid: string } => esRegistro(linea) && typeof linea.uid === 'string',
  );
}

export const tomarCarritoRecuperado = (): unknown[] | null => tomar('carrito');
export const tomarEsperaRecuperada = (): unknown[] | null => tomar('espera');

/** Lo que se había tecleado en esa ventana cuando la página se cayó. */
export function tomarBorrador(id: string): unknown {
  if (!falla || !Object.hasOwn(falla.borradores, id)) return null;
  const borrador = falla.borradores[id];
  delete falla.borradores[id];
  return borrador;
}
