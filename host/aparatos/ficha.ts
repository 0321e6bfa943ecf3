/*
 * Turns the raw results of questioning a device into the parts of its written record: a cleaned
 * reason and account, a conclusion over the recorded steps, a name and a connection phrase, and a
 * final trim to size. The naming functions need just the names and identity, so they work before
 * the rest of the record exists. The trim edits the record it receives and hands the same object
 * back.
 */
import type { AnalisisDeBytes, FichaAparato, PasoGrabado } from '../../src/base/tipos/aparatos.ts';
import { enBlanco, sinPuerto } from '../aparatos-nucleo/index.ts';

/** Lo más que mide una ficha escrita. */
export const TOPE_FICHA = 140_000;

/**
 * Characters outside the set are dropped, not replaced: 'no pesa!' becomes 'nopesa'. A reason that
 * ends up blank, or isn't text, gets the fixed one.
 */
export const limpiarMotivo = (motivo: unknown): string =>
  (typeof motivo === 'string' ? motivo : '').replace(/[^A-Za-z0-9_-]/g, '').slice(0, 40) ||
  'PedidoDesdeLaTienda';

export const limpiarRelato = (quePaso: unknown): string =>
  (typeof quePaso === 'string' ? enBlanco(quePaso) : '').slice(0, 200);

/**
 * The best step is picked by legibles, then by bytes. On a full tie the earlier step stays,
 * because seLeeMejor is strict. With no answers at all, mejor is null.
 */
export function concluir(pasos: PasoGrabado[], ms: number): FichaAparato['conclusion'] {
  const conRespuesta = pasos.filter(({ analisis }) => analisis.bytes > 0);
  const mejor = conRespuesta.reduce<PasoGrabado | null>(
    (antes, este) => (antes && !seLeeMejor(este.analisis, antes.analisis) ? antes : este),
    null,
  );
  return {
    pasos: pasos.length,
    pasosConRespuesta: conRespuesta.length,
    habloSolo: conRespuesta.some(({ envio }) => envio === ''),
    mejor: mejor && { forma: mejor.forma, envio: mejor.envio, que: mejor.que, ...mejor.analisis },
    ms,
  };
}

const seLeeMejor = (uno: AnalisisDeBytes, otro: AnalisisDeBytes) =>
  uno.legibles > otro.legibles || (uno.legibles === otro.legibles && uno.bytes > otro.bytes);

type Identificado = Pick<FichaAparato, 'nombres' | 'identidad'>;

const puertoDe = ({ identidad: { puerto } }: Identificado) =>
  puerto && !('ausente' in puerto) ? puerto : null;

/** El nombre con el que la tienda lo reconoce. Un adaptador no cuenta: su nombre no es el del aparato. */
export function nombreDe(ficha: Identificado): string | null {
  // What the device said about itself wins over whatever the computer calls it.
  const propios = ficha.nombres.join(' ');
  if (propios) return propios.slice(0, 120);
  const puerto = puertoDe(ficha);
  if (puerto?.chip?.clase === 'adaptador') return null;
  const candidatos = [ficha.identidad.windows?.nombre, puerto?.nombre, puerto?.chip?.nombre];
  // A bare 'COM3' is blanked here, so find moves on to the next candidate.
  const nombre = candidatos
    .map((candidato) => sinPuerto(candidato ?? '').replace(/^COM\d+$/i, ''))
    .find(Boolean);
  return nombre ? nombre.slice(0, 120) : null;
}

/** Cómo está conectado, para decirlo en una frase. */
export function viaDe(ficha: Identificado): string | null {
  const { tipo, com } = ficha.identidad.conexion;
  const puerto = puertoDe(ficha);
  if (tipo === 'red') return 'por la red';
  // Checked before the plain serial case, which would otherwise hide the adapter behind its COM
  // number.
  if (puerto?.chip?.clase === 'adaptador')
    return `por un ${puerto.chip.nombre.replace(/^Adaptador/, 'adaptador')}`;
  if (puerto?.tipo === 'bluetooth') return 'por Bluetooth';
  if (tipo === 'windows') return 'como impresora de Windows';
  return tipo === 'serie' ? `por el puerto ${com}` : null;
}

/** Recorta las grabaciones más largas, a la mitad cada vez, hasta que la ficha quepa. */
export function caber(ficha: FichaAparato): FichaAparato {
  const largo = (dato: unknown) => JSON.stringify(dato).length;
  // Size is counted in characters of JSON. Each pass at least shortens one recording, since those
  // of length 1 are left out, so the loop ends: 5 goes to 2, then to 1.
  while (largo(ficha) > TOPE_FICHA) {
    const masLargo = ficha.grabacion
      .filter(({ recibido }) => recibido.length > 1)
      .reduce<PasoGrabado | null>(
        (antes, este) => (antes && largo(antes.recibido) >= largo(este.recibido) ? antes : este),
        null,
      );
    if (!masLargo) break;
    masLargo.recibido = masLargo.recibido.slice(0, Math.floor(masLargo.recibido.length / 2));
    masLargo.recortado = true;
  }
  return ficha;
}
