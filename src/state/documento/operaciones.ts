import { redondearDecimales } from '../../base/dinero.ts';
import { iguales } from '../../base/iguales.ts';
import { esRegistro } from '../../base/registro.ts';
import type { ReglaDeFusion } from './colecciones.datos.ts';
import type { ConId } from './listas.ts';

export type Ruta = readonly string[];

export type OperacionDeCampo =
  | { ruta: Ruta; op: 'poner'; valor: unknown }
  | { ruta: Ruta; op: 'quitar' }
  | { ruta: Ruta; op: 'sumar'; valor: number }
  | { ruta: Ruta; op: 'unir'; valor: readonly unknown[] }
  /** La de la nube, cuando le llegue. */
  | { ruta: Ruta; op: 'hora' };

export type OperacionDeDocumento =
  | { tipo: 'borrar' }
  | { tipo: 'crear'; datos: Record<string, unknown> }
  | { tipo: 'fundir'; cambios: OperacionDeCampo[] };

/** En el lugar de un valor: la hora que sea en la nube cuando le llegue. */
export const HORA_DE_LA_NUBE = Symbol('hora de la nube');

/** Pone esos campos y no toca los demás. */
export const ponerCampos = (campos: object): OperacionDeDocumento => ({
  tipo: 'fundir',
  cambios: Object.entries(campos).map(([nombre, valor]) =>
    valor === HORA_DE_LA_NUBE ? { ruta: [nombre], op: 'hora' } : { ruta: [nombre], op: 'poner', valor },
  ),
});

/** La nube no acepta más de quinientas sumas a un documento en un mismo lote. */
const MAXIMO_DE_CAMPOS = 400;

type Registro = Record<string, unknown>;

export const aMillonesimas = (n: number): number => redondearDecimales(n, 6) / 1e6;

const esNumero = (v: unknown): v is number => typeof v === 'number' && Number.isFinite(v);

/**
 * Lo que hay que escribir para que el documento pase de `base` a `valor` sin pisar a las demás computadoras.
 * `enLaNube`: lo último que se sabe que tiene allá.
 */
export function operacionDeDocumento(
  regla: ReglaDeFusion | undefined,
  base: Registro | undefined,
  valor: Registro | undefined,
  enLaNube?: Registro,
): OperacionDeDocumento | null {
  if (regla?.profunda) return fundir(cambiosProfundos(base ?? {}, valor ?? {}, enLaNube ?? {}));
  if (!valor) return base ? { tipo: 'borrar' } : null;
  if (!base && regla?.compartida) return fundir(comoSumas(regla, valor));
  if (!base || regla?.entera) return { tipo: 'crear', datos: valor };
  return fundir(cambiosPorCampo(regla ?? {}, base, valor));
}

const fundir = (cambios: OperacionDeCampo[]): OperacionDeDocumento | null =>
  cambios.length > 0 ? { tipo: 'fundir', cambios } : null;

/**
 * Un ticket de cientos de productos cambia de golpe más campos del día de los que caben en un lote. Se mandan
 * en partes: escribir el día entero borraría lo que vendieron las demás computadoras.
 */
export function enPartes(operacion: OperacionDeDocumento): OperacionDeDocumento[] {
  if (operacion.tipo !== 'fundir') return [operacion];
  const partes: OperacionDeDocumento[] = [];
  for (let i = 0; i < operacion.cambios.length; i += MAXIMO_DE_CAMPOS) {
    partes.push({ tipo: 'fundir', cambios: operacion.cambios.slice(i, i + MAXIMO_DE_CAMPOS) });
  }
  return partes;
}

function cambiosPorCampo(
  regla: ReglaDeFusion,
  base: Registro,
  valor: Registro,
  dentroDe: Ruta = [],
): OperacionDeCampo[] {
  const cambios: OperacionDeCampo[] = [];
  for (const campo of new Set([...Object.keys(base), ...Object.keys(valor)])) {
    const antes = base[campo];
    const ahora = valor[campo];
    const ruta = [...dentroDe, campo];
    if (ahora === undefined) {
      if (antes !== undefined) cambios.push({ ruta, op: 'quitar' });
    } else if (regla.porDentro && esRegistro(antes) && esRegistro(ahora)) {
      cambios.push(...cambiosPorCampo(regla, antes, ahora, ruta));
    } else if (!iguales(antes, ahora)) {
      cambios.push(...cambioDeCampo(regla, ruta, antes, ahora));
    }
  }
  return cambios;
}

function cambioDeCampo(regla: ReglaDeFusion, ruta: Ruta, antes: unknown, ahora: unknown): OperacionDeCampo[] {
  const [campo = ''] = ruta;
  if (regla.seSuma?.[campo] && (antes === undefined || esNumero(antes)) && esNumero(ahora)) {
    const diferencia = aMillonesimas(ahora - (antes ?? 0));
    return diferencia === 0 ? [] : [{ ruta, op: 'sumar', valor: diferencia }];
  }
  const agregadas = regla.uniones?.includes(campo)
    ? entradasAgregadas(antes, ahora)
    : regla.anexos?.includes(campo)
      ? agregadasAlFinal(antes ?? [], ahora)
      : null;
  return [agregadas ? { ruta, op: 'unir', valor: agregadas } : { ruta, op: 'poner', valor: ahora }];
}

/** Las entradas nuevas, cuando la lista solo creció; null si algo más cambió. */
function entradasAgregadas(antes: unknown, ahora: unknown): ConId[] | null {
  if (!Array.isArray(antes) || !Array.isArray(ahora) || ahora.length <= antes.length) return null;
  const tieneId = (e: unknown) => esRegistro(e) && e.id !== undefined && e.id !== null;
  if (!antes.every(tieneId) || !ahora.every(tieneId)) return null;
  const nuevas = new Map((ahora as ConId[]).map((e) => [e.id, e]));
  for (const entrada of antes as ConId[]) {
    const igual = nuevas.get(entrada.id);
    if (igual !== entrada && !iguales(igual, entrada)) return null;
  }
  const previas = new Set((antes as ConId[]).map((e) => e.id));
  const agregadas = (ahora as ConId[]).filter((e) => !previas.has(e.id));
  return agregadas.length > 0 ? agregadas : null;
}

/** Lo que sigue después de la lista de antes; null si algo de ella cambió. */
function agregadasAlFinal(antes: unknown, ahora: unknown): unknown[] | null {
  if (!Array.isArray(antes) || !Array.isArray(ahora) || ahora.length <= antes.length) return null;
  if (!antes.every((entrada, i) => iguales(entrada, ahora[i]))) return null;
  // La nube no agrega lo que ya está: una entrada idéntica a otra se perdería.
  const agregadas = ahora.slice(antes.length);
  const repetida = agregadas.some((e, i) => ahora.findIndex((otra) => iguales(otra, e)) < antes.length + i);
  return repetida ? null : agregadas;
}

/**
 * Lo que se quita se queda en ceros: lo que otra computadora vendió sin internet se le va a sumar después, y de un
 * renglón borrado solo quedarían cifras sin nombre. Por lo mismo, el nombre que la nube no tiene va con cada cifra: la
 * venta que lo llevaba puede llegar después, o nunca.
 */
function cambiosProfundos(
  base: Registro,
  valor: Registro,
  enLaNube: Registro,
  ruta: Ruta = [],
): OperacionDeCampo[] {
  const cambios: OperacionDeCampo[] = [];
  for (const campo of new Set([...Object.keys(base), ...Object.keys(valor)])) {
    const antes = base[campo];
    const ahora = valor[campo] === undefined ? enCeros(antes) : valor[campo];
    const aqui = [...ruta, campo];
    const alla = enLaNube[campo];
    const leFalta = !esNumero(ahora) && !esRegistro(ahora) && ahora !== undefined && !iguales(alla, ahora);
    if (ahora === antes && !leFalta) continue;
    if (esNumero(ahora) && (antes === undefined || esNumero(antes))) {
      const diferencia = aMillonesimas(ahora - (antes ?? 0));
      if (diferencia !== 0 || antes === undefined) {
        cambios.push({ ruta: aqui, op: 'sumar', valor: diferencia });
      }
    } else if (esRegistro(ahora) && (antes === undefined || esRegistro(antes))) {
      cambios.push(...cambiosProfundos(antes ?? {}, ahora, esRegistro(alla) ? alla : {}, aqui));
    } else if (leFalta || !iguales(antes, ahora)) {
      cambios.push({ ruta: aqui, op: 'poner', valor: ahora });
    }
  }
  return cambios;
}

const enCeros = (valor: unknown) => (esNumero(valor) ? 0 : esRegistro(valor) ? {} : valor);

/** Un documento nuevo escrito de modo que se junte con lo que otros lotes ya le sumaron. */
function comoSumas(regla: ReglaDeFusion, datos: Registro): OperacionDeCampo[] {
  return Object.entries(datos)
    .filter(([nombre, valor]) => valor !== undefined && valor !== regla.opcionales?.[nombre])
    .map(([nombre, valor]): OperacionDeCampo => {
      const ruta = [nombre];
      if (regla.seSuma?.[nombre] && typeof valor === 'number') return { ruta, op: 'sumar', valor };
      const seUne = regla.uniones?.includes(nombre) || regla.anexos?.includes(nombre);
      // También vacía: puesta como valor, borraría lo que ya se le unió.
      if (seUne && Array.isArray(valor)) return { ruta, op: 'unir', valor };
      return { ruta, op: 'poner', valor };
    });
}
