import { crearDescansos, enSeguida } from '../conDescansos.ts';
import { desdoblar } from '../documento/lectura.ts';
import { alDescansar } from '../enTiempoLibre.ts';
import type { Aviso, Falla, Parte, Pedido, Pregunta, Respuesta } from './mensajes.ts';

/** Lo que la nube dice, y lo que va cambiando. Aquí solo se escucha: lo que se escribe sale por otro lado. */
export interface Oido {
  /**
   * Entrega primero lo que hay en la copia local y después sigue al día. Regresa cómo dejar de escuchar. `deNuevo`: hubo
   * que volver a preguntar, y desde esa parte llega otra vez todo; lo que ya no venga se fue sin avisar. Lo que falló ya
   * no escucha, a menos que se le pida `insistir`: pregunta otra vez en un rato. `urge`: alguien está
   * esperando lo que conteste la nube.
   */
  escuchar(
    pregunta: Pregunta,
    alLlegar: (parte: Parte, deNuevo: boolean) => void,
    alFallar: (falla: Falla, insistir: () => void) => void,
    urge?: boolean,
  ): () => void;
  /** Una sola vez. `soloCopia`: lo que haya guardado en esta computadora, sin preguntarle a la nube. */
  leer(pregunta: Pregunta, opciones?: { soloCopia?: boolean }): Promise<Respuesta>;
  /** Llegó algo que todavía no se entrega. */
  hayPorEntregar(): boolean;
  /** De lo que la nube mandó junto, se entregó solo una parte. */
  aMedias(): boolean;
  /** Alguien usa ya la pantalla: lo que llega se entrega con descansos. */
  conDescansos(): void;
}

interface Escucha {
  pedido: Pedido;
  deNuevo: boolean;
  alLlegar(parte: Parte, deNuevo: boolean): void;
  alFallar(falla: Falla, insistir: () => void): void;
}

const INSISTIR_MS = 5_000;

interface Lectura {
  pedido: Pedido;
  seguir(respuesta: Respuesta): void;
  fallar(falla: Falla): void;
}

/** `recibir` toma los avisos sin abrirlos: sacar lo que trae uno también toma tiempo, y se hace hasta que le toca. */
export function crearOido(
  pedir: (pedido: Pedido) => void,
  alSaberLaCopia: (copia: string) => void = () => {},
): {
  oido: Oido;
  recibir(aviso: () => Aviso): void;
  /** Quien contestaba ya no está: lo que se le había preguntado se le pregunta al que sigue. */
  preguntarDeNuevo(): void;
} {
  const escuchas = new Map<number, Escucha>();
  const lecturas = new Map<number, Lectura>();
  const porEntregar: (() => Aviso)[] = [];
  /** Lo que alguien está esperando. Los avisos no cambian de orden: todos los que haya dejan de aguardar. */
  const urgentes = new Set<number>();
  let apurar: (() => void) | null = null;
  let ultimoId = 0;
  let entregando = false;
  let descansa = false;
  let aMedias = false;
  let vaAInsistir = false;

  function urgir(id: number): void {
    urgentes.add(id);
    apurar?.();
  }

  /** Cuando la página descanse, o antes si alguien espera. */
  function ceder(seguir: () => void): void {
    if (urgentes.size > 0) {
      enSeguida(seguir);
      return;
    }
    const cancelar = alDescansar(() => {
      apurar = null;
      seguir();
    });
    apurar = () => {
      apurar = null;
      cancelar();
      enSeguida(seguir);
    };
  }

  function entregarParte(parte: Parte): void {
    if (parte.deLaNube && parte.esLaUltima) urgentes.delete(parte.id);
    const escucha = escuchas.get(parte.id);
    if (!escucha) return;
    const { deNuevo } = escucha;
    escucha.deNuevo = false;
    try {
      for (const documento of parte.documentos) desdoblar(documento);
      escucha.alLlegar(parte, deNuevo);
    } catch (error) {
      reportError(error); // lo demás que llegó no tiene la culpa
    }
  }

  function entregar(aviso: Aviso): void {
    if (aviso.tipo === 'llego') {
      aMedias = aviso.sigue;
      for (const parte of aviso.partes) entregarParte(parte);
      return;
    }
    if (aviso.tipo === 'copia') {
      alSaberLaCopia(aviso.copia);
      return;
    }
    const { id } = aviso;
    if (aviso.tipo === 'leido') for (const documento of aviso.respuesta.documentos) desdoblar(documento);
    urgentes.delete(id);
    const lectura = lecturas.get(id);
    lecturas.delete(id);
    if (aviso.tipo === 'leido') lectura?.seguir(aviso.respuesta);
    else if (lectura) lectura.fallar(aviso.error);
    else escuchas.get(id)?.alFallar(aviso.error, () => setTimeout(() => insistir(id), INSISTIR_MS));
  }

  function insistir(id: number): void {
    const escucha = escuchas.get(id);
    if (!escucha) return;
    escucha.deNuevo = true;
    pedir({ tipo: 'dejar', id }); // pudo preguntarse ya, si quien contestaba es otro
    pedir(escucha.pedido);
  }

  /** De un aviso que no se pudo abrir no se sabe ni para quién era. */
  function insistirATodos(): void {
    vaAInsistir = false;
    for (const id of escuchas.keys()) insistir(id);
    for (const { pedido } of lecturas.values()) pedir(pedido);
  }

  async function entregarTodos(): Promise<void> {
    entregando = true;
    // Cada aviso es una tarea: cientos seguidos se le adelantarían a la sección que alguien acaba de pedir.
    if (descansa) await new Promise<void>(ceder);
    const descansar = crearDescansos(ceder);
    try {
      for (let aviso = porEntregar.shift(); aviso; aviso = porEntregar.shift()) {
        try {
          entregar(aviso());
        } catch (error) {
          reportError(error); // los que siguen no tienen la culpa
          aMedias = false;
          if (!vaAInsistir) setTimeout(insistirATodos, INSISTIR_MS);
          vaAInsistir = true;
        }
        const descanso = descansa && porEntregar.length > 0 ? descansar() : null;
        if (descanso) await descanso;
      }
    } finally {
      entregando = false;
    }
  }

  return {
    oido: {
      escuchar(pregunta, alLlegar, alFallar, urge = false) {
        const id = ++ultimoId;
        const pedido: Pedido = { tipo: 'escuchar', id, pregunta };
        escuchas.set(id, { pedido, deNuevo: false, alLlegar, alFallar });
        if (urge) urgir(id);
        pedir(pedido);
        return () => {
          urgentes.delete(id);
          if (escuchas.delete(id)) pedir({ tipo: 'dejar', id });
        };
      },
      leer(pregunta, { soloCopia = false } = {}) {
        const id = ++ultimoId;
        return new Promise((seguir, fallar) => {
          const pedido: Pedido = { tipo: 'leer', id, pregunta, soloCopia };
          lecturas.set(id, { pedido, seguir, fallar });
          urgir(id);
          pedir(pedido);
        });
      },
      hayPorEntregar: () => entregando || aMedias || porEntregar.length > 0,
      aMedias: () => aMedias,
      conDescansos() {
        descansa = true;
      },
    },
    recibir(aviso) {
      porEntregar.push(aviso);
      if (!entregando) void entregarTodos();
    },
    preguntarDeNuevo() {
      porEntregar.length = 0;
      aMedias = false;
      for (const escucha of escuchas.values()) escucha.deNuevo = true;
      for (const { pedido } of [...escuchas.values(), ...lecturas.values()]) pedir(pedido);
    },
  };
}
