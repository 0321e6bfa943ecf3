import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { pesarCopia } from './copiaLocal.ts';

/**
 * - `poco`: pronto no va a caber nada.
 * - `lleno`: lo que se vende llega a la nube sin pasar por el disco.
 * - `memoria`: hay ventas que no están en ninguna parte más que en la memoria.
 * - `sinLeer`: las ventas que no habían salido siguen ahí, pero el disco no las entrega.
 */
export type EstadoDelDisco = 'bien' | 'poco' | 'lleno' | 'memoria' | 'sinLeer';

const POCO = 300e6;
const REVISAR_CADA_MS = 5 * 60_000;
/** Lo que una venta tarda en llegar a la nube cuando no cupo en el disco: antes no hay de qué alarmarse. */
const ESPERA_MS = 3_000;

const disco = crearValorVivo<EstadoDelDisco>(() => 'bien');
const seLee = crearValorVivo(() => true);
export function useDisco(): EstadoDelDisco {
  const estado = useValorVivo(disco);
  const leido = useValorVivo(seLee);
  return leido || estado === 'memoria' ? estado : 'sinLeer';
}

/** Si ya se sabe qué ventas habían quedado por mandar la vez anterior. */
export const anotarLoRecordado = (pudo: boolean): void => seLee.poner(pudo);

let alarma: ReturnType<typeof setTimeout> | undefined;

/** Lo que se sabe después de cada venta. */
export function anotarLoGuardado({ falta, cupo }: { falta: boolean; cupo: boolean }): void {
  window.app?.disco?.guardando(falta);
  if (!falta || cupo) {
    clearTimeout(alarma);
    alarma = undefined;
  } else alarma ??= setTimeout(() => disco.poner('memoria'), ESPERA_MS);
  const antes = disco.ahora();
  const ahora = cupo ? (antes === 'poco' ? 'poco' : 'bien') : falta ? antes : 'lleno';
  if (ahora !== antes) disco.poner(ahora);
}

async function revisarEspacio(): Promise<void> {
  void pesarCopia();
  const libre = await window.app?.disco?.libre().catch(() => undefined);
  const estado = disco.ahora();
  if (libre === undefined || estado === 'lleno' || estado === 'memoria') return;
  if (libre < POCO !== (estado === 'poco')) disco.poner(libre < POCO ? 'poco' : 'bien');
}

/** Avisa antes de que se llene, que es cuando todavía se puede hacer algo. */
export function vigilarElDisco(): void {
  void revisarEspacio();
  setInterval(revisarEspacio, REVISAR_CADA_MS);
}
