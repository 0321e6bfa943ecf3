import { abrirGuardadoFirme } from '../guardadoFirme.ts';
import type { RegistroDeRecuperacion, VentanaAbierta } from './decision.ts';

/** La ventana donde se está escribiendo, con lo escrito. */
interface LoQueSeEscribe extends Pick<RegistroDeRecuperacion, 'borradores' | 'ts'> {
  /** La página donde se escribía. */
  pagina: string;
  modulo: string;
  ventana: VentanaAbierta;
}

const CLAVE = 'ventana';
const guardado = abrirGuardadoFirme<LoQueSeEscribe>('tarvi.recuperacion', 'apagones');

let porGuardar: LoQueSeEscribe | null | undefined;
let guardando = false;

/** Al disco, de uno en uno: si uno tarda, el siguiente lleva lo último. Sin nada, lo olvida. */
export async function guardarPorSiSeVaLaLuz(escrito: LoQueSeEscribe | null): Promise<void> {
  porGuardar = escrito;
  if (guardando) return;
  guardando = true;
  while (porGuardar !== undefined) {
    const este: LoQueSeEscribe | null = porGuardar;
    porGuardar = undefined;
    await (este ? guardado.guardar(CLAVE, este) : guardado.olvidar(CLAVE));
  }
  guardando = false;
}

export const leerLoDelApagon = (): Promise<LoQueSeEscribe | null> => guardado.leer(CLAVE);
