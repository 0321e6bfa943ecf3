import type {
  FichaAparato,
  FormaDeHablar,
  PasoGrabado,
  TrozoGrabado,
} from '../../src/base/tipos/aparatos.ts';
import { deHex, entre, hex } from '../aparatos-nucleo/index.ts';
import type { AparatoSimulado, Emitir } from './aparato.ts';

const TOPE_MS = 5000;
const RECUERDA = 256;

const esLaMisma = (una: FormaDeHablar, otra: FormaDeHablar) =>
  una.tipo === 'red' || otra.tipo === 'red'
    ? una.tipo === otra.tipo
    : una.baudios === otra.baudios &&
      (una.bitsDatos ?? 8) === (otra.bitsDatos ?? 8) &&
      (una.paridad ?? 'none') === (otra.paridad ?? 'none');

interface Pregunta {
  paso: PasoGrabado;
  desde: number;
  hasta: number;
}

/**
 * El aparato de una tienda, vuelto a la vida con la ficha que mandó: contesta lo que contestó y con sus
 * tiempos. Así una regla de lectura nueva se prueba antes de llegar a esa tienda.
 */
export function crearAparatoGrabado(ficha: Pick<FichaAparato, 'grabacion'>) {
  let forma: FormaDeHablar = { tipo: 'red' };
  let oido = '';
  const pendientes = new Set<NodeJS.Timeout>();

  const pasosDeAhora = () => ficha.grabacion.filter((paso) => esLaMisma(paso.forma, forma));

  /** Devuelve cuándo termina, para que la siguiente respuesta espere su turno. */
  function tocar(trozos: readonly TrozoGrabado[], inicio: number, emitir: Emitir): number {
    let ultimo = inicio;
    for (const trozo of trozos) {
      const cuando = inicio + entre(Number(trozo.t) || 0, 0, TOPE_MS);
      const reloj = setTimeout(() => {
        pendientes.delete(reloj);
        emitir(deHex(trozo.hex));
      }, cuando);
      pendientes.add(reloj);
      ultimo = Math.max(ultimo, cuando);
    }
    return ultimo + 1;
  }

  function preguntasOidas(): Pregunta[] {
    const todas = pasosDeAhora().flatMap((paso) => {
      const veces: Pregunta[] = [];
      const { envio } = paso;
      for (let i = envio ? oido.indexOf(envio) : -1; i >= 0; i = oido.indexOf(envio, i + 1))
        if (i % 2 === 0) veces.push({ paso, desde: i, hasta: i + envio.length });
      return veces;
    });
    // Primero las más largas: la "P" de "P y Enter" no es otra pregunta.
    const elegidas: Pregunta[] = [];
    for (const una of todas.sort((a, b) => b.hasta - b.desde - (a.hasta - a.desde)))
      if (!elegidas.some((otra) => una.desde < otra.hasta && otra.desde < una.hasta)) elegidas.push(una);
    return elegidas.sort((a, b) => a.desde - b.desde);
  }

  return {
    ficha,
    alAbrir({ baudios, bitsDatos = 8, paridad = 'none' }) {
      forma = { tipo: 'serie', baudios, bitsDatos, paridad };
      oido = '';
    },
    conectar(emitir) {
      const solo = pasosDeAhora().find(({ envio }) => !envio);
      if (solo) tocar(solo.recibido, 0, emitir);
      return () => {
        for (const reloj of pendientes) clearTimeout(reloj);
        pendientes.clear();
      };
    },
    recibir(bytes, emitir = () => {}) {
      oido = (oido + hex(bytes, bytes.length)).slice(-RECUERDA);
      const preguntas = preguntasOidas();
      oido = oido.slice(Math.max(0, ...preguntas.map(({ hasta }) => hasta)));
      let turno = 0;
      for (const { paso } of preguntas) turno = tocar(paso.recibido, turno, emitir);
    },
  } satisfies AparatoSimulado & { ficha: unknown };
}
