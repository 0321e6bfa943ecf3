import {
  empezarGuia,
  estadoDeGuia,
  forzarMenuPorGuia,
  nuevaCaminata,
  ponerGuia,
  sigueLaCaminata,
  TIEMPOS_DE_GUIA as TIEMPOS,
  terminarGuia,
} from '../../state/guia.ts';
import { alumbrarAncla } from '../../state/navegacion/anclas.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import type { EntradaDeBusqueda } from '../busqueda/tipos.ts';
import { empezarAro, encogerAro, llevarAro } from './aro.ts';
import {
  asomar,
  cuantasVentanas,
  esperar,
  esperarContenido,
  esperarElemento,
  esperarPagina,
  esperarVentanaNueva,
} from './esperas.ts';
import { type PasoDeGuia, selectorGuia } from './pasos.ts';

interface Salida {
  /** La sección que se está viendo. */
  actual: string;
  nombres?: ReadonlyMap<string, string>;
  /** De dónde sale el aro. */
  origen: Element | null;
}

/** `falta` dice por qué no se llegó. Sin resultado, se detuvo o se fue directo a la sección. */
export type ResultadoDeGuia = { ok: true } | { falta: string } | undefined;

/** Alguien la detuvo, o empezó otra. */
class Detenida extends Error {}

/** Lleva de la mano a lo que se buscó: abre el menú, la sección, la pestaña, y aprieta los botones de verdad. */
export async function guiarHacia(
  entrada: EntradaDeBusqueda,
  { actual, nombres, origen }: Salida,
): Promise<ResultadoDeGuia> {
  const numero = nuevaCaminata();
  // Todo lo que se espera pasa por aquí: una caminata detenida no da un paso más.
  const hasta: Hasta = async (espera) => {
    const llego = await espera;
    if (!sigueLaCaminata(numero)) throw new Detenida();
    return llego;
  };
  const { modulo, pasos } = entrada;
  const otraSeccion = modulo !== null && modulo !== actual ? modulo : null;
  const nombre = otraSeccion && (nombres?.get(otraSeccion) ?? otraSeccion);
  empezarGuia([...(nombre ? [nombre] : []), ...pasos.map(({ rotulo }) => rotulo)]);
  empezarAro(origen);

  try {
    if (otraSeccion && !(await cambiarDeSeccion(otraSeccion, nombre!, hasta))) {
      pedirNavegacion(entrada.destino ?? { modulo: otraSeccion });
      return undefined;
    }
    const resultado = await llegar(entrada, await caminar(pasos, hasta), hasta);
    // Lo que falta se dice cuando el camino ya no está a la vista.
    terminarGuia();
    await hasta(esperar(TIEMPOS.salida));
    return resultado;
  } catch (error) {
    if (error instanceof Detenida) return undefined;
    throw error;
  } finally {
    if (sigueLaCaminata(numero)) terminarGuia();
  }
}

type Hasta = <T>(espera: Promise<T>) => Promise<T>;

async function senalar(elemento: Element, rotulo: string, hasta: Hasta): Promise<void> {
  asomar(elemento);
  llevarAro(elemento);
  ponerGuia({ rotulo });
  await hasta(esperar(TIEMPOS.vuelo + TIEMPOS.alSenalar));
}

async function apretar(elemento: HTMLElement, hasta: Hasta): Promise<void> {
  ponerGuia({ clic: estadoDeGuia().clic + 1 });
  await hasta(esperar(TIEMPOS.antesDelClic));
  elemento.click();
  ponerGuia({ rotulo: '' });
  encogerAro();
}

const avanzar = () => ponerGuia({ paso: estadoDeGuia().paso + 1 });

const estaApagado = (elemento: Element): boolean => elemento.matches(':disabled');

/** Contesta si el menú dejó ir. */
async function cambiarDeSeccion(modulo: string, nombre: string, hasta: Hasta): Promise<boolean> {
  forzarMenuPorGuia(true);
  await hasta(esperar(TIEMPOS.menu));
  const opcion = await hasta(esperarElemento(selectorGuia(`menu-${modulo}`), TIEMPOS.opcionDelMenu));
  if (!opcion || estaApagado(opcion)) return false;
  await senalar(opcion, nombre, hasta);
  await apretar(opcion, hasta);
  forzarMenuPorGuia(false);
  await hasta(esperarPagina(modulo));
  await hasta(esperar(TIEMPOS.trasLaPagina));
  avanzar();
  return true;
}

interface Caminado {
  ultimo: PasoDeGuia['haz'] | null;
  /** El paso que no se pudo dar y, si su botón estaba apagado, lo que él dice. */
  fallo: { rotulo: string; motivo: string | null } | null;
}

async function caminar(pasos: readonly PasoDeGuia[], hasta: Hasta): Promise<Caminado> {
  let ultimo: Caminado['ultimo'] = null;
  for (const [i, { sel, rotulo, haz }] of pasos.entries()) {
    const elemento = await hasta(esperarElemento(sel));
    if (!elemento) return { ultimo, fallo: { rotulo, motivo: null } };
    await hasta(esperarContenido(elemento));
    await senalar(elemento, rotulo, hasta);
    if (haz === 'clic') {
      if (estaApagado(elemento)) return { ultimo, fallo: { rotulo, motivo: elemento.title } };
      const antes = cuantasVentanas();
      await apretar(elemento, hasta);
      const esElUltimo = i === pasos.length - 1;
      await hasta<unknown>(esElUltimo ? esperarVentanaNueva(antes) : esperar(TIEMPOS.entrePasos));
    }
    ultimo = haz;
    avanzar();
  }
  return { ultimo, fallo: null };
}

async function llegar(
  { destino, pideDestino, ancla, falta }: EntradaDeBusqueda,
  { ultimo, fallo }: Caminado,
  hasta: Hasta,
): Promise<ResultadoDeGuia> {
  if (destino && (fallo || ultimo !== 'clic' || pideDestino)) pedirNavegacion(destino);
  if (ancla) alumbrarAncla(ancla);
  ponerGuia({ paso: estadoDeGuia().ruta.length });
  if (ultimo === 'señalar') await hasta(esperar(destino ? TIEMPOS.antesDeAbrir : TIEMPOS.alFinal));

  if (!fallo) return { ok: true };
  const { rotulo, motivo } = fallo;
  if (motivo !== null) return { falta: `«${rotulo}» no se puede usar ahora${motivo ? `: ${motivo}` : '.'}` };
  return destino ? { ok: true } : { falta: falta ?? `No encontré «${rotulo}» en esta pantalla.` };
}
