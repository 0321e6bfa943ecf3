import { crearDescansos } from '../porTurnos.ts';
import { desdoblar } from '../repositorio/lectura.ts';
import type { Aviso, Falla, Parte, Pedido, Pregunta, Respuesta } from './mensajes.ts';

/** Lo que la nube dice, y lo que va cambiando. Aquí solo se escucha: lo que se escribe sale por otro lado. */
export interface Oido {
  /** Entrega primero lo que hay en la copia local y después sigue al día. Regresa cómo dejar de escuchar. */
  escuchar(
    pregunta: Pregunta,
    alLlegar: (parte: Parte) => void,
    alFallar: (falla: Falla) => void,
  ): () => void;
  /** Una sola vez. `soloCopia`: lo que haya guardado en esta computadora, sin preguntarle a la nube. */
  leer(pregunta: Pregunta, opciones?: { soloCopia?: boolean }): Promise<Respuesta>;
  /** Llegó algo que todavía no se entrega. */
  hayPorEntregar(): boolean;
  /** Alguien usa ya la pantalla: lo que llega se entrega por turnos. */
  porTurnos(): void;
}

interface Escucha {
  alLlegar(parte: Parte): void;
  alFallar(falla: Falla): void;
}

interface Lectura {
  seguir(respuesta: Respuesta): void;
  fallar(falla: Falla): void;
}

/** `recibir` toma los avisos sin abrirlos: sacar lo que trae uno también toma tiempo, y le toca en su turno. */
export function crearOido(pedir: (pedido: Pedido) => void): {
  oido: Oido;
  recibir(aviso: () => Aviso): void;
} {
  const escuchas = new Map<number, Escucha>();
  const lecturas = new Map<number, Lectura>();
  const porEntregar: (() => Aviso)[] = [];
  let ultimoId = 0;
  let entregando = false;
  let conTurnos = false;

  function entregar(aviso: Aviso): void {
    if (aviso.tipo === 'llego') {
      for (const parte of aviso.partes) {
        for (const documento of parte.documentos) desdoblar(documento);
        escuchas.get(parte.id)?.alLlegar(parte);
      }
      return;
    }
    const { id } = aviso;
    const lectura = lecturas.get(id);
    lecturas.delete(id);
    if (aviso.tipo === 'leido') {
      for (const documento of aviso.respuesta.documentos) desdoblar(documento);
      lectura?.seguir(aviso.respuesta);
    } else if (lectura) lectura.fallar(aviso.error);
    else escuchas.get(id)?.alFallar(aviso.error);
  }

  async function entregarTodos(): Promise<void> {
    entregando = true;
    const descansar = crearDescansos();
    try {
      for (let aviso = porEntregar.shift(); aviso; aviso = porEntregar.shift()) {
        entregar(aviso());
        const descanso = conTurnos && porEntregar.length > 0 ? descansar() : null;
        if (descanso) await descanso;
      }
    } finally {
      entregando = false;
    }
  }

  return {
    oido: {
      escuchar(pregunta, alLlegar, alFallar) {
        const id = ++ultimoId;
        escuchas.set(id, { alLlegar, alFallar });
        pedir({ tipo: 'escuchar', id, pregunta });
        return () => {
          if (escuchas.delete(id)) pedir({ tipo: 'dejar', id });
        };
      },
      leer(pregunta, { soloCopia = false } = {}) {
        const id = ++ultimoId;
        return new Promise((seguir, fallar) => {
          lecturas.set(id, { seguir, fallar });
          pedir({ tipo: 'leer', id, pregunta, soloCopia });
        });
      },
      hayPorEntregar: () => entregando || porEntregar.length > 0,
      porTurnos() {
        conTurnos = true;
      },
    },
    recibir(aviso) {
      porEntregar.push(aviso);
      if (!entregando) void entregarTodos();
    },
  };
}
