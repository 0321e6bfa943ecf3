import { normalizarTexto } from '../../base/texto.ts';
import { quitarEjemplos } from '../../state/tutorial/ejemplos.ts';
import {
  estadoTutorial,
  forzarMenu,
  type MandosDelTutorial,
  ponerEstadoTutorial,
  tutorialActivo,
} from '../../state/tutorial/tutorial.ts';
import { normalizarFrase } from '../pasos/frases.ts';
import type { AccionEnFrase, ObjetivoDeTutorial, PasoDeTutorial, Recorrido } from '../pasos/tipos.ts';
import { duracionDeFrase } from '../voz/grabaciones.ts';
import { avanceDeVoz, cortarFrase, narrarFrase, pausarVoz, seguirVoz } from '../voz/narracion.ts';
import { esperarSiPausa, hacerAccion, type Vivo } from './acciones.ts';
import {
  apuntarDeshacer,
  cerrarListas,
  cerrarVentanas,
  deshacer,
  type Foto,
  olvidarDeshacer,
  olvidarTodo,
  porDeshacer,
  restaurarFoto,
  seccionALaVista,
} from './deshacer.ts';
import { resaltarSerie, soltarResaltado } from './graficas.ts';
import { apagarLuces, dejarDeSeguir, ponerLuz, seguirLuces } from './luces.ts';
import { esBuscado, resolverObjetivo, ventanasAbiertas } from './objetivos.ts';
import { anotarFalla, cortarPausas, esperarDeVerdad, modoRapido } from './ritmo.ts';

/** Corre un recorrido: decide qué pasos van, dice cada frase con sus acciones, y al final deja todo como estaba. */

declare global {
  /** Se llama al empezar y al terminar cada frase, para retratar los pasos. */
  var __tutFoto:
    | ((momento: { tutorial: string; paso: number; cuando: string; texto: string }) => unknown)
    | undefined;
}

const MOMENTO_TRAS = 0.82;
const ESPERAR_CONDICION_MS = 700;
const ENTRE_MIRADAS_MS = 40;

/** El recorrido que corre es el del último turno: a los demás les toca detenerse. */
let turno = 0;
let saltar = false;
let volver = false;
let ventanasAlEmpezar = 0;
let alTerminar: Recorrido['alTerminar'];
/** Lo que hace el recorrido actual: para limpiar hay que esperar a que suelte la pantalla. */
let lazo: Promise<unknown> = Promise.resolve();

/** Contesta si llegó a su final. */
export async function iniciarTutorial(recorrido: Recorrido): Promise<boolean> {
  const mio = ++turno;
  const vivo = () => turno === mio;
  ventanasAlEmpezar = ventanasAbiertas().length;
  olvidarTodo();
  void alTerminar?.();
  alTerminar = recorrido.alTerminar;
  recorrido.alEmpezar?.();

  const pasos = recorrido.pasos ?? [];
  ponerEstadoTutorial({
    activo: true,
    pausado: false,
    detenido: false,
    id: recorrido.id,
    titulo: recorrido.titulo ?? '',
    paso: 0,
    numero: null,
    total: pasos.length,
    texto: '',
    clic: 0,
    puedeVolver: false,
    tenue: false,
    tocado: false,
  });
  seguirLuces();

  const carrera = new Carrera(recorrido.id, pasos, vivo).correr();
  lazo = carrera.catch(() => {});
  try {
    return await carrera;
  } finally {
    if (vivo()) await terminarTutorial();
  }
}

class Carrera {
  private readonly id: string;
  private readonly pasos: readonly PasoDeTutorial[];
  private readonly vivo: Vivo;
  private marcas = new Set<string>();
  /** Los lugares de los pasos que se vieron, en orden. */
  private historia: number[] = [];
  private saltados = new Set<number>();
  /** Desde el último paso que se vio, una condición ya no se cumplió: las que siguen no esperan. */
  private fallo = false;
  private readonly fotos = new Map<number, Foto>();
  private readonly ultimoDeLaBarra: number;

  constructor(id: string, pasos: readonly PasoDeTutorial[], vivo: Vivo) {
    this.id = id;
    this.pasos = pasos;
    this.vivo = vivo;
    this.ultimoDeLaBarra = Math.max(
      0,
      pasos.findLastIndex(({ foco }) => hablaDeLaBarra(foco)),
    );
  }

  async correr(): Promise<boolean> {
    let lugar = 0;
    while (lugar < this.pasos.length) {
      if (!this.vivo()) return false;
      saltar = false;
      volver = false;
      const paso = await this.elegir(this.pasos[lugar]!);
      if (!this.vivo()) return false;
      if (!paso) {
        this.saltados.add(lugar);
        lugar++;
        continue;
      }
      this.presentar(lugar, paso);
      const completo = await this.hacer(paso);
      await esperarSiPausa(this.vivo);
      soltarResaltado();
      if (!this.vivo()) return false;
      if (paso.limpia && completo) olvidarDeshacer(paso.limpia);
      if (volver && lugar !== this.historia[0]) {
        lugar = await this.rebobinar(lugar);
        continue;
      }
      if (paso.fin) break;
      lugar++;
    }
    return this.vivo();
  }

  /** El paso que toca, o el que lo reemplaza; nada si ninguno va. */
  private async elegir(paso: PasoDeTutorial): Promise<PasoDeTutorial | null> {
    let elegido: PasoDeTutorial | undefined = paso;
    if (!this.puedeTocar(paso)) return null;
    if (paso.si !== undefined) {
      const espera = this.fallo ? 0 : ESPERAR_CONDICION_MS;
      if (!(await seCumple(paso.si, espera, this.vivo))) {
        elegido = paso.sino;
        while (elegido?.si !== undefined && resolverObjetivo(elegido.si).length === 0) elegido = elegido.sino;
      }
      if (!elegido) this.fallo = true;
    }
    if (!elegido || !this.yaSeVio(elegido.cuando)) return null;
    this.fallo = false;
    return elegido;
  }

  private yaSeVio(marca: string | undefined): boolean {
    return marca === undefined || this.marcas.has(marca);
  }

  /** Si ni él ni lo que lo reemplaza tienen su marca, no hay para qué esperar su condición. */
  private puedeTocar({ cuando, sino }: PasoDeTutorial): boolean {
    return this.yaSeVio(cuando) || (sino !== undefined && this.puedeTocar(sino));
  }

  private presentar(lugar: number, paso: PasoDeTutorial): void {
    const { marca, deshaz, di } = paso;
    this.fotos.set(lugar, {
      ventanas: ventanasAbiertas().length,
      deshacer: porDeshacer(),
      modulo: seccionALaVista(),
      marcas: new Set(this.marcas),
      pide: loQuePide(paso),
    });
    if (marca !== undefined) this.marcas.add(marca);
    if (!this.historia.includes(lugar)) this.historia.push(lugar);
    ponerEstadoTutorial({
      paso: lugar,
      numero: this.historia.indexOf(lugar) + 1,
      total: this.pasos.length - this.saltados.size,
      texto: normalizarFrase(di),
      puedeVolver: lugar !== this.historia[0],
      tenue: lugar > this.ultimoDeLaBarra,
    });
    if (deshaz) apuntarDeshacer(marca ?? lugar, deshaz);
  }

  /** Contesta si hizo todo lo que el paso dice. */
  private async hacer(paso: PasoDeTutorial): Promise<boolean> {
    const { vivo } = this;
    for (const accion of paso.haz ?? []) {
      if (!vivo() || saltar) break;
      await hacerAccion(accion, vivo);
    }
    if (!vivo()) return false;
    if (paso.foco !== undefined) await ponerLuz(paso.foco, vivo);
    if (paso.serie) await resaltarSerie(paso.serie, vivo);

    await this.avisar('empieza', paso);
    let hablando = !saltar;
    const frase = hablando
      ? narrarFrase(paso.di ?? '').finally(() => {
          hablando = false;
        })
      : Promise.resolve();
    const tras = (paso.tras ?? []).map((accion) =>
      accion.en === undefined && accion.a === undefined ? { ...accion, a: MOMENTO_TRAS } : accion,
    );
    const acciones = [...(paso.durante ?? []), ...tras];
    const alCompas = accionesAlCompas(paso, acciones, () => hablando && !saltar, vivo);
    await Promise.all([frase, alCompas]);
    await this.avisar('termina', paso);
    return alCompas;
  }

  private async avisar(cuando: string, { di }: PasoDeTutorial): Promise<void> {
    const { paso } = estadoTutorial();
    await globalThis.__tutFoto?.({ tutorial: this.id, paso: paso + 1, cuando, texto: normalizarFrase(di) });
  }

  /** Regresa al paso anterior que se pueda volver a ver, y contesta su lugar. */
  private async rebobinar(lugar: number): Promise<number> {
    const destino = await this.restaurarAntesDe(lugar);
    this.marcas = new Set(this.fotos.get(destino)!.marcas);
    this.historia = this.historia.filter((visto) => visto < destino);
    this.saltados = new Set([...this.saltados].filter((saltado) => saltado < destino));
    return destino;
  }

  private async restaurarAntesDe(lugar: number): Promise<number> {
    const [primero, ...siguientes] = this.historia.filter((visto) => visto < lugar);
    for (const visto of siguientes.reverse()) {
      const foto = this.fotos.get(visto)!;
      if (!sigueIgual(foto)) continue;
      await restaurarFoto(foto, this.vivo);
      // La ventana puede seguir abierta, y ya no enseñar eso.
      if (await seCumple(foto.pide, ESPERAR_CONDICION_MS, this.vivo)) return visto;
    }
    await restaurarFoto(this.fotos.get(primero!)!, this.vivo);
    return primero!;
  }
}

/**
 * Lo que ese paso encontró puesto sigue ahí. Si ya se quitó, o se cerró la ventana de la que habla, hay que volver hasta
 * donde se puso.
 */
const sigueIgual = ({ ventanas, deshacer: pendientes }: Foto): boolean =>
  ventanas <= ventanasAbiertas().length && pendientes.every((clave) => porDeshacer().includes(clave));

/** Su condición y lo que alumbra, si no es él quien lo pone ahí. */
const loQuePide = ({ si, haz, foco }: PasoDeTutorial): ObjetivoDeTutorial[] => [
  ...(si === undefined ? [] : [si]),
  ...(haz || !foco ? [] : [foco].flat()).filter((parte) => !(esBuscado(parte) && parte.opcional)),
];

const hablaDeLaBarra = (foco: ObjetivoDeTutorial | null | undefined): boolean =>
  !!foco && JSON.stringify(foco).includes('tut-');

async function seCumple(si: ObjetivoDeTutorial, ms: number, vivo: Vivo): Promise<boolean> {
  const limite = performance.now() + ms;
  while (resolverObjetivo(si).length === 0) {
    if (!vivo() || performance.now() >= limite) return false;
    await esperarDeVerdad(ENTRE_MIRADAS_MS);
  }
  return true;
}

/** Cada acción en su momento de la frase, en orden; si la frase ya terminó, una tras otra. Contesta si las hizo todas. */
async function accionesAlCompas(
  { di: frase = '', limpia }: PasoDeTutorial,
  acciones: readonly AccionEnFrase[],
  hablando: () => boolean,
  vivo: Vivo,
): Promise<boolean> {
  if (acciones.length === 0) return true;
  const duracion = modoRapido() ? 1 : await duracionDeFrase(frase);
  let transcurrido = 0;
  let ultimo = performance.now();
  for (const accion of acciones) {
    const momento = momentoDeAccion(frase, accion);
    while (vivo() && hablando()) {
      const ahora = performance.now();
      if (!estadoTutorial().pausado) transcurrido += ahora - ultimo;
      ultimo = ahora;
      if ((avanceDeVoz() ?? transcurrido) / duracion >= momento) break;
      await esperarDeVerdad(ENTRE_MIRADAS_MS);
    }
    // Quien regresa todavía necesita lo que este paso iba a quitar, y la sección de la que se iba a ir.
    const seLoLleva = limpia !== undefined || ['cerrar', 'ir', 'menu'].some((clave) => clave in accion);
    const sigue = () => vivo() && !(seLoLleva && volver);
    await hacerAccion(accion, sigue);
    if (!sigue()) return false;
    // Lo que tardó la mano no es tiempo de la frase.
    ultimo = performance.now();
  }
  return true;
}

export function momentoDeAccion(frase: string, { en, a = 0 }: AccionEnFrase): number {
  if (en === undefined) return a;
  const texto = normalizarTexto(frase);
  const lugar = texto.indexOf(normalizarTexto(en));
  if (lugar >= 0) return lugar / Math.max(1, texto.length);
  anotarFalla(`la palabra «${en}» no está en la frase`);
  return 0.5;
}

let terminando: Promise<void> | null = null;

/** Cierra lo que el recorrido abrió, deshace lo que hizo y quita los ejemplos. */
export function terminarTutorial(): Promise<void> {
  terminando ??= limpiar().finally(() => {
    terminando = null;
  });
  return terminando;
}

async function limpiar(): Promise<void> {
  cortarFrase();
  forzarMenu(false);
  apagarLuces();
  cerrarListas();
  try {
    await cerrarVentanas(ventanasAlEmpezar);
    await deshacer();
  } finally {
    dejarDeSeguir();
    quitarEjemplos();
    const avisar = alTerminar;
    alTerminar = undefined;
    await avisar?.();
    ponerEstadoTutorial({ activo: false, pausado: false, texto: '', id: null, tenue: false });
  }
}

async function detener(): Promise<void> {
  if (terminando) return;
  turno++;
  ponerEstadoTutorial({ pausado: false, detenido: true });
  soltarResaltado();
  apagarLuces();
  cortarFrase();
  cortarPausas();
  // Una mano a medio apretar abriría su ventana después de haber limpiado: primero se le deja soltar.
  const sinPausas = setInterval(cortarPausas, 30);
  terminando = lazo
    .finally(() => clearInterval(sinPausas))
    .then(limpiar)
    .finally(() => {
      terminando = null;
    });
  await terminando;
}

const siCorre = (hacer: () => void) => () => {
  if (tutorialActivo()) hacer();
};

function cortarPaso(): void {
  saltar = true;
  ponerEstadoTutorial({ pausado: false });
  cortarFrase();
}

export const MANDOS: MandosDelTutorial = {
  pausarOContinuar: siCorre(() => {
    const pausado = !estadoTutorial().pausado;
    ponerEstadoTutorial({ pausado });
    if (pausado) pausarVoz();
    else seguirVoz();
  }),
  adelantar: siCorre(cortarPaso),
  retroceder: siCorre(() => {
    if (!estadoTutorial().puedeVolver) return;
    volver = true;
    cortarPaso();
  }),
  detener: siCorre(() => void detener()),
};
