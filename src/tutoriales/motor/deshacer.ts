import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { forzarMenu } from '../../state/tutorial/tutorial.ts';
import type { AccionDeTutorial, ObjetivoDeTutorial } from '../pasos/tipos.ts';
import { enviarTecla, esperarPagina, hacerAccion } from './acciones.ts';
import { soltarResaltado } from './graficas.ts';
import { apagarLuces } from './luces.ts';
import { esperarObjetivo, ventanasAbiertas } from './objetivos.ts';
import { esperarDeVerdad } from './ritmo.ts';

/** Cómo dejar la pantalla igual que antes: lo que cada paso dijo que hay que regresar, y las ventanas que abrió. */

/** La marca del paso, o su lugar. */
export type Clave = string | number;

const SIEMPRE = () => true;
const SE_CIERRA_MS = 280;
/** Lo que abrió la acción anterior puede tardar; lo que el paso nunca alcanzó a hacer no aparece. */
const APARECE_MS = 400;

const pendientes = new Map<Clave, readonly AccionDeTutorial[]>();

export const porDeshacer = (): Clave[] => [...pendientes.keys()];
export const olvidarDeshacer = (clave: Clave): boolean => pendientes.delete(clave);
export const olvidarTodo = (): void => pendientes.clear();

export function apuntarDeshacer(clave: Clave, acciones: readonly AccionDeTutorial[]): void {
  // Se apunta al final: se deshace al revés de como se hizo.
  pendientes.delete(clave);
  pendientes.set(clave, acciones);
}

const loQueToca = (accion: AccionDeTutorial): ObjetivoDeTutorial | null =>
  'clic' in accion ? accion.clic : 'escribe' in accion ? accion.escribe : null;

/** Como quien toca en otro lado. Lo que se deshace cuenta con encontrarlas cerradas: apretar su botón las abre. */
export const cerrarListas = (): boolean =>
  document.body.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));

/** Lo último primero. `siguen` dice cuáles se quedan, y `sigue`, si otro ya se encarga del resto. */
export async function deshacer(siguen: readonly Clave[] = [], sigue: () => boolean = SIEMPRE): Promise<void> {
  for (const clave of porDeshacer().reverse()) {
    if (siguen.includes(clave)) continue;
    if (!sigue()) return;
    const acciones = pendientes.get(clave) ?? [];
    // Primero se tacha: nadie más debe volver a hacerlo.
    pendientes.delete(clave);
    for (const accion of acciones) {
      const objetivo = loQueToca(accion);
      if (objetivo && (await esperarObjetivo(objetivo, APARECE_MS)).length === 0) continue;
      await hacerAccion({ ...accion, ...(objetivo && { antes: 60, despues: 120 }) }, SIEMPRE);
    }
  }
}

/** Con Escape, como una persona: así cada ventana se cierra a su manera. */
export async function cerrarVentanas(hasta: number): Promise<void> {
  for (let i = 0; i < 6 && ventanasAbiertas().length > hasta; i++) {
    enviarTecla('Escape');
    await esperarDeVerdad(SE_CIERRA_MS);
  }
}

export const seccionALaVista = (): IdSeccion | null =>
  (document.querySelector<HTMLElement>('.page[data-pagina]')?.dataset.pagina as IdSeccion) ?? null;

/** Cómo estaba la pantalla antes de un paso. */
export interface Foto {
  ventanas: number;
  deshacer: readonly Clave[];
  modulo: IdSeccion | null;
  marcas: ReadonlySet<string>;
  /** Lo que necesita para volver a verse. */
  pide: readonly ObjetivoDeTutorial[];
}

export async function restaurarFoto(foto: Foto, sigue: () => boolean): Promise<void> {
  soltarResaltado();
  apagarLuces();
  cerrarListas();
  await deshacer(foto.deshacer, sigue);
  if (!sigue()) return;
  await cerrarVentanas(foto.ventanas);
  forzarMenu(false);
  if (!foto.modulo || foto.modulo === seccionALaVista() || !sigue()) return;
  pedirNavegacion({ modulo: foto.modulo });
  await esperarPagina(foto.modulo, sigue);
  await esperarDeVerdad(350);
}
