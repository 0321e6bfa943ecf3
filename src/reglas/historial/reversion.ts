import type { EntradaHistorial, ListaReversible, RenglonCambio } from '../../base/tipos/actividad.ts';
import type { ModoVentaId, ParteDeUnidad, Producto } from '../../base/tipos/catalogo.ts';
import type { Milisegundos } from '../../base/tipos/comunes.ts';
import { partesOfrecidas, sinPartes } from '../productos/preciosPorParte.ts';
import { tokensDeModos } from '../productos/unidades.ts';
import {
  CAMPO_DE_UNIDAD,
  CAMPOS_EN_SU_UNIDAD,
  ELIGE_CAMBIOS,
  NO_SE_DESHACE_UNIDAD,
  NO_SE_OFRECE,
} from './historial.datos.ts';
import { claveDeCambio } from './renglones.ts';

export const porQueNoSeRevierte = (renglon: RenglonCambio): string | null =>
  renglon.revertido ? 'Ya se revirtió.' : renglon.motivoNo;

export const renglonesReversibles = (entrada: EntradaHistorial): string[] =>
  entrada.renglones.filter((r) => !porQueNoSeRevierte(r)).map((r) => r.id);

export const delMasNuevo = (historial: readonly EntradaHistorial[]): EntradaHistorial[] =>
  [...historial].sort((a, b) => b.fecha - a.fecha);

/** También lo dice la tienda cuando ya no encuentra el nombre que iba a regresar. */
export const faltaElMasNuevo = ({ nombre, campo }: RenglonCambio): string =>
  `${nombre}: después volviste a cambiar ${campo.toLowerCase()}. Revierte también el cambio más nuevo.`;

/** El registro de ahora, para saber si sigue como estaba. */
export type BuscarRegistro = (lista: ListaReversible, id: string) => { estado?: string } | null | undefined;

/** Si el producto ya no está como lo dejó ese cambio. */
export type CambioDespues = (renglon: RenglonCambio) => boolean;

export interface RevisionReversion {
  problema: string | null;
  /** Lo que se revierte, del más nuevo al más viejo: cada dato regresa un cambio a la vez. */
  orden: { entrada: EntradaHistorial; renglon: RenglonCambio }[];
}

export function revisarReversion(
  ids: Iterable<string>,
  historial: readonly EntradaHistorial[],
  buscar: BuscarRegistro,
  cambioDespues: CambioDespues = () => false,
): RevisionReversion {
  const elegidos = new Set(ids);
  const revisados = new Set<string>();
  const orden: RevisionReversion['orden'] = [];
  const cambiadosDespues = new Set<string>();
  for (const entrada of delMasNuevo(historial)) {
    // En una misma edición, cambiar la unidad alcanza también a los renglones de arriba.
    for (const { campo, clave } of entrada.renglones) {
      if (campo === CAMPO_DE_UNIDAD) cambiadosDespues.add(clave);
    }
    for (const renglon of entrada.renglones) {
      if (elegidos.has(renglon.id)) {
        const problema = problemaDeRenglon(renglon, cambiadosDespues, buscar);
        if (problema) return { problema, orden: [] };
        // Los de antes regresan a lo que deje revertir el más nuevo.
        if (!revisados.has(renglon.clave) && cambioDespues(renglon)) {
          return { problema: `${renglon.nombre}: ${renglon.campo} cambió después.`, orden: [] };
        }
        revisados.add(renglon.clave);
        orden.push({ entrada, renglon });
      } else if (!renglon.revertido) {
        for (const clave of clavesQueCambia(renglon)) cambiadosDespues.add(clave);
      }
    }
  }
  return { problema: orden.length > 0 ? null : ELIGE_CAMBIOS, orden };
}

function problemaDeRenglon(
  renglon: RenglonCambio,
  cambiadosDespues: ReadonlySet<string>,
  buscar: BuscarRegistro,
): string | null {
  const porque = porQueNoSeRevierte(renglon);
  if (porque) return `${renglon.nombre}: ${porque}`;
  const exige = renglon.deshacer?.exige;
  if (exige && buscar(exige.lista, exige.id)?.estado !== exige.estado) {
    return `${renglon.nombre}: ya se atendió con el proveedor. Se corrige desde Proveedores.`;
  }
  const { productoId, nombre, campo, deshacer } = renglon;
  const unidad = claveDeCambio(productoId || nombre, CAMPO_DE_UNIDAD);
  if (deshacer?.parche && CAMPOS_EN_SU_UNIDAD.has(campo) && cambiadosDespues.has(unidad)) {
    return `${nombre}: ${NO_SE_DESHACE_UNIDAD}`;
  }
  return cambiadosDespues.has(renglon.clave) ? faltaElMasNuevo(renglon) : null;
}

/** Una subcategoría se nombra por su nombre: cambiarlo toca el cambio que la había dejado así. */
function clavesQueCambia({ clave, campo, deshacer }: RenglonCambio): string[] {
  const sub = deshacer?.sub;
  return sub ? [clave, claveDeCambio(`${sub.categoria}/${sub.antes}`, campo)] : [clave];
}

export function marcarRevertidos(
  historial: readonly EntradaHistorial[],
  ids: Iterable<string>,
  quien: string | null | undefined,
  ahora: Milisegundos,
): EntradaHistorial[] {
  const marcados = new Set(ids);
  const revertido = { quien: quien ?? '', fecha: ahora };
  return historial.map((entrada) =>
    entrada.renglones.some((r) => marcados.has(r.id))
      ? {
          ...entrada,
          renglones: entrada.renglones.map((r) => (marcados.has(r.id) ? { ...r, revertido } : r)),
        }
      : entrada,
  );
}

const PARTE_DE_CAMPO: ReadonlyMap<string, ParteDeUnidad> = new Map([
  ['Medio', 'medio'],
  ['Cuarto', 'cuarto'],
]);

/** Lo que hay que cambiarle al producto de ahora para que solo ese dato vuelva a como estaba. */
export function parcheDeReversion(renglon: RenglonCambio, producto: Producto): Partial<Producto> | null {
  const parche = renglon.deshacer?.parche;
  if (!parche) return null;
  const { venta: ventaDeAntes, fijo, ...campos } = parche;
  const cambios = campos as Partial<Producto>;
  if (fijo !== undefined) cambios.fijo = fijo ?? undefined;
  if (ventaDeAntes !== undefined && producto.venta) {
    cambios.venta = { ...producto.venta, formas: ventaDeAntes?.formas ?? [] };
  }
  const parte = PARTE_DE_CAMPO.get(renglon.campo);
  return parte ? { ...cambios, ...ofrecer(parte, renglon.antes !== NO_SE_OFRECE, producto) } : cambios;
}

/** Vuelve a ofrecer el medio o el cuarto, o lo quita, sin tocar el otro. */
function ofrecer(parte: ParteDeUnidad, seOfrece: boolean, producto: Producto): Partial<Producto> {
  if (!producto.venta) return {};
  const { sinPartes: _, ...venta } = producto.venta;
  const otras = partesOfrecidas(producto).filter((p) => p !== parte);
  const partes = seOfrece ? [...otras, parte] : otras;
  const [principal, ...demas] = venta.modos.filter((m) => m !== 'fraccion_rapida');
  const porFracciones: ModoVentaId[] = partes.length > 0 ? ['fraccion_rapida'] : [];
  const modos = [...(principal ? [principal] : []), ...porFracciones, ...demas];
  return {
    venta: { ...venta, modos, ...sinPartes(partes) },
    modosVenta: tokensDeModos(modos),
    // Un precio por parte guardado bastaría para que se siguiera ofreciendo.
    ...(partes.length === 0 ? { precioMedio: null, precioCuarto: null } : {}),
  };
}
