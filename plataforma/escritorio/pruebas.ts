import { enPrueba } from './navegador.ts';

/**
 * El programa es hijo de quien lo prueba: aquí le cuenta lo que en la vida real haría el sistema
 * (abrir un diálogo, copiar, abrir el navegador) y recibe lo que contestaría una persona.
 */
export type Aviso =
  | { aviso: 'cargada'; puerto: number }
  | { aviso: 'dialogo'; tipo: string; opciones: unknown }
  | { aviso: 'portapapeles'; texto: string }
  | { aviso: 'abrir'; destino: string }
  | { aviso: 'descarga'; archivo: string; nombre: string }
  /** El evento pedido ya le llegó a la ventana. */
  | { aviso: 'evento' };

export type Orden =
  /** Lo que elige la persona en el siguiente diálogo; '' es cancelar. */
  | { orden: 'dialogo'; respuesta: string }
  /** La ventana recibe ese evento, como si lo mandara el sistema ("session-end", "unresponsive"…). */
  | { orden: 'evento'; nombre: string }
  | { orden: 'medida'; ancho: number; alto: number }
  | { orden: 'salir' };

const respuestas: string[] = [];
const preguntas: ((respuesta: string) => void)[] = [];

export function avisar(aviso: Aviso): void {
  if (enPrueba) process.send?.(aviso);
}

export function respuestaDePrueba(tipo: string, opciones: unknown): Promise<string> {
  avisar({ aviso: 'dialogo', tipo, opciones });
  const lista = respuestas.shift();
  return lista === undefined ? new Promise((cumplir) => preguntas.push(cumplir)) : Promise.resolve(lista);
}

export function atenderOrdenes(atender: (orden: Exclude<Orden, { orden: 'dialogo' }>) => void): void {
  if (!enPrueba) return;
  process.on('message', (orden: Orden) => {
    if (orden.orden !== 'dialogo') {
      atender(orden);
      if (orden.orden === 'evento') avisar({ aviso: 'evento' });
      return;
    }
    const pregunta = preguntas.shift();
    if (pregunta) pregunta(orden.respuesta);
    else respuestas.push(orden.respuesta);
  });
}
