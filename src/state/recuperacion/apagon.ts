import { abrirGuardadoFirme } from '../guardadoFirme.ts';
import type { RegistroDeRecuperacion, VentanaAbierta } from './decision.ts';

/** La ventana donde se está escribiendo, con lo escrito. */
interface LoQueSeEscribe extends Pick<RegistroDeRecuperacion, 'borradores' | 'ts'> {
  /** La página donde se escribía. */
  pagina: string;
  modulo: string;
  ventana: VentanaAbierta;
}

/** El ticket abierto y los que esperan. */
export type TicketsAbiertos = Pick<
  RegistroDeRecuperacion,
  'carrito' | 'espera' | 'tsTicket' | 'cambiosTicket'
>;

const guardado = abrirGuardadoFirme<unknown>('tarvi.recuperacion', 'apagones');

/** Va al disco de uno en uno: si uno tarda, el siguiente lleva lo último. Con null, se olvida. */
function porSiSeVaLaLuz<T>(clave: string) {
  let porGuardar: T | null | undefined;
  let guardando = false;
  return {
    async guardar(valor: T | null): Promise<void> {
      porGuardar = valor;
      if (guardando) return;
      guardando = true;
      while (porGuardar !== undefined) {
        const este: T | null = porGuardar;
        porGuardar = undefined;
        await (este ? guardado.guardar(clave, este) : guardado.olvidar(clave));
      }
      guardando = false;
    },
    leer: () => guardado.leer(clave) as Promise<T | null>,
  };
}

export const ventanaFirme = porSiSeVaLaLuz<LoQueSeEscribe>('ventana');
export const ticketsFirmes = porSiSeVaLaLuz<TicketsAbiertos>('tickets');
