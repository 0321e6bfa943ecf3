/*
 * Tests the watchdog that notices a hung or crashed page, reloads it and leaves a mark telling the
 * next load what happened. `vigilar` connects it to a simulated window whose page answers
 * heartbeats while `viva` is true. Time is fake, so the tests advance it by exact amounts around
 * the limits: a beat every 3 seconds, 15 of grace after loading, 20 of silence. The fake window
 * only records being killed or reloaded; the crash and loading events that would follow are fired
 * by hand with `caer` and `recargar`.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { canalesSimulados, ventanaSimulada } from './escritorio.simulado.ts';
import { registrarVigia } from './vigia.ts';

const SEGUNDO = 1000;
const MINUTO = 60 * SEGUNDO;

/** Una página vigilada que ya cargó; `viva` decide si contesta los latidos. */
function vigilar() {
  const canales = canalesSimulados();
  const simulada = ventanaSimulada();
  const { ventana, hechos, estado } = simulada;
  const pagina = { viva: true };
  // Answers within the ping itself, so a live page is never late. It must be replaced before the
  // watchdog starts sending.
  ventana.webContents.send = (canal: string) => {
    if (canal === 'vigia:ping' && pagina.viva) canales.avisar('vigia:pong');
  };
  registrarVigia(canales)(ventana);
  ventana.webContents.emit('did-finish-load');
  const caer = (reason: string) => ventana.webContents.emit('render-process-gone', {}, { reason });
  // Both events are needed: the start of loading makes the watchdog ask again after a crash, and
  // the end renews the grace.
  const recargar = () => {
    ventana.webContents.emit('did-start-loading');
    ventana.webContents.emit('did-finish-load');
  };
  const marca = () => canales.avisar('fallas:marca');
  return { canales, ventana, hechos, estado, pagina, caer, recargar, marca };
}

// Starting the clock at 0 lets the tests expect exact marks such as `ts: 0`.
beforeEach(() => void vi.useFakeTimers({ now: 0 }));
afterEach(() => void vi.useRealTimers());

describe('la página que se cuelga', () => {
  it('se tira después del respiro de la carga y veinte segundos callada', () => {
    const { pagina, hechos, marca } = vigilar();
    pagina.viva = false;
    // Silence counts from second 15, when the grace ends. The beat at 33 sees 18 seconds, and the
    // one at 36 sees 21, over the limit of 20; so nothing has happened at 35 and the page is down
    // by 38.
    vi.advanceTimersByTime(35 * SEGUNDO);
    expect(hechos).toEqual([]);
    vi.advanceTimersByTime(3 * SEGUNDO);
    expect(hechos).toEqual(['tirar']);
    expect(marca()).toMatchObject({ motivo: 'colgada' });
  });

  it('la que contesta nunca se tira', () => {
    const { hechos } = vigilar();
    vi.advanceTimersByTime(60 * MINUTO);
    expect(hechos).toEqual([]);
  });

  it('no cuenta el silencio mientras carga, mientras se depura ni mientras la computadora duerme', () => {
    const { pagina, hechos, estado } = vigilar();
    pagina.viva = false;
    // A beat that finds the page loading, or its tools open, moves the start of the count to 3
    // seconds ahead, so neither of these minutes adds up as silence.
    estado.cargando = true;
    vi.advanceTimersByTime(MINUTO);
    estado.cargando = false;
    estado.herramientas = true;
    vi.advanceTimersByTime(MINUTO);
    estado.herramientas = false;
    vi.setSystemTime(Date.now() + 60 * MINUTO);
    vi.advanceTimersByTime(20 * SEGUNDO);
    expect(hechos).toEqual([]);
    vi.advanceTimersByTime(10 * SEGUNDO);
    expect(hechos).toEqual(['tirar']);
  });

  it('se tira a tiempo aunque la hora se corrija hacia atrás', () => {
    const { pagina, hechos } = vigilar();
    vi.advanceTimersByTime(MINUTO);
    vi.setSystemTime(Date.now() - 60 * MINUTO);
    pagina.viva = false;
    // The last answer came at second 60. The beat at 81 sees 21 seconds of silence, inside these
    // 24, although the date now reads an hour earlier.
    vi.advanceTimersByTime(24 * SEGUNDO);
    expect(hechos).toEqual(['tirar']);
  });

  it('un clic sin respuesta la tira a los diez segundos, salvo que conteste antes', () => {
    const { ventana, hechos } = vigilar();
    ventana.emit('unresponsive');
    vi.advanceTimersByTime(9 * SEGUNDO);
    // Cancels the pending kill one second before it is due; the next 'unresponsive' starts again
    // from a full ten.
    ventana.emit('responsive');
    vi.advanceTimersByTime(MINUTO);
    expect(hechos).toEqual([]);
    ventana.emit('unresponsive');
    vi.advanceTimersByTime(10 * SEGUNDO);
    expect(hechos).toEqual(['tirar']);
  });

  it('las dos señales juntas tiran una sola vez', () => {
    const { ventana, pagina, hechos } = vigilar();
    pagina.viva = false;
    vi.advanceTimersByTime(30 * SEGUNDO);
    // The click's timer is due at second 40, but the heartbeat already kills the page at 36. Only
    // 4 seconds separate them, and a second kill within 10 is ignored.
    ventana.emit('unresponsive');
    vi.advanceTimersByTime(10 * SEGUNDO);
    expect(hechos).toEqual(['tirar']);
  });

  it('se recarga cuando la plataforma no deja tirarla', () => {
    const { ventana, pagina, hechos } = vigilar();
    // When the kill throws, the watchdog falls back to a plain reload, at the same beat of second
    // 36.
    ventana.webContents.forcefullyCrashRenderer = () => {
      throw new Error('no');
    };
    pagina.viva = false;
    vi.advanceTimersByTime(38 * SEGUNDO);
    expect(hechos).toEqual(['recargar']);
  });
});

describe('la página que se cae', () => {
  it('se recarga y deja la palabra de la plataforma, o la del cuelgue si venía de uno', () => {
    const { caer, recargar, hechos, marca, canales, ventana } = vigilar();
    caer('oom');
    // The reload waits 400 ms after the crash: at 399 there must be nothing yet.
    vi.advanceTimersByTime(399);
    expect(hechos).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(hechos).toEqual(['recargar']);
    expect(marca()).toEqual({ motivo: 'oom', ts: 0 });

    recargar();
    // Clears the 'oom' mark; left in place, it could hide what the next assertion checks.
    canales.avisar('fallas:recibida');
    ventana.emit('unresponsive');
    vi.advanceTimersByTime(10 * SEGUNDO);
    // The kill has already written 'colgada'. The crash that follows fills in a mark only when
    // there is none, so 'crashed' does not replace it.
    caer('crashed');
    expect(marca()).toMatchObject({ motivo: 'colgada' });
  });

  it('un cierre limpio no se recarga ni deja marca', () => {
    const { caer, hechos, marca } = vigilar();
    caer('clean-exit');
    vi.advanceTimersByTime(MINUTO);
    expect(hechos).toEqual([]);
    expect(marca()).toBeNull();
  });

  it('a la cuarta caída en dos minutos se deja como está, y a una página muerta no se le pregunta más', () => {
    const { caer, recargar, hechos } = vigilar();
    const recargas = () => hechos.filter((hecho) => hecho === 'recargar').length;
    // The crashes fall at 0, 30.4 and 60.8 seconds, and the fourth at 91.2. The first is still
    // under two minutes old, so the three allowed reloads are used up.
    for (const espera of [0, 30, 30]) {
      vi.advanceTimersByTime(espera * SEGUNDO);
      caer('crashed');
      vi.advanceTimersByTime(400);
      recargar();
    }
    vi.advanceTimersByTime(30 * SEGUNDO);
    caer('crashed');
    // Ten minutes of silence bring no 'tirar' either: with the process gone, beats neither ask nor
    // count.
    vi.advanceTimersByTime(10 * MINUTO);
    expect(hechos).toEqual(['recargar', 'recargar', 'recargar']);

    // A new load revives the watch, and by now the old reloads have left the two-minute window, so
    // this crash earns its reload.
    recargar();
    caer('crashed');
    vi.advanceTimersByTime(400);
    expect(recargas()).toBe(4);
  });
});

describe('la marca de falla', () => {
  it('la leen todas las cargas hasta que una avisa que la recibió', () => {
    const { caer, canales, marca } = vigilar();
    caer('crashed');
    expect(marca()).toEqual({ motivo: 'crashed', ts: 0 });
    expect(marca()).toEqual({ motivo: 'crashed', ts: 0 });
    canales.avisar('fallas:recibida');
    expect(marca()).toBeNull();
  });

  it('dura dos minutos', () => {
    const { caer, marca } = vigilar();
    caer('crashed');
    // At exactly 120 seconds the mark still stands, because it expires only when its age exceeds
    // the limit.
    vi.advanceTimersByTime(120 * SEGUNDO);
    expect(marca()).not.toBeNull();
    vi.advanceTimersByTime(SEGUNDO);
    expect(marca()).toBeNull();
  });

  it('la que nadie recogió no tapa la de una caída de más tarde', () => {
    const { caer, recargar, marca } = vigilar();
    caer('oom');
    vi.advanceTimersByTime(400);
    recargar();
    // The 'oom' mark is never acknowledged. Its age is checked before the new crash is noted,
    // otherwise it would stay and hide 'crashed'.
    vi.advanceTimersByTime(5 * MINUTO);
    caer('crashed');
    expect(marca()).toEqual({ motivo: 'crashed', ts: Date.now() });
  });
});
