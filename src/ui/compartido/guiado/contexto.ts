/*
 * Builds the view of the store that flows work with: the fields named in COMO_ESTAN pass through
 * unchanged, and a few are worked out on the spot. That list feeds both the type and the copy, so
 * adding a name there updates the two together.
 */
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { puedeGuardarPDF } from '../../../state/guardarPDF.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';

/** Lo que un flujo lee de la tienda. */
const COMO_ESTAN = [
  'productos',
  'proveedores',
  'clientes',
  'categorias',
  'categoriasActivas',
  'gastos',
  'ingresos',
  'solicitudes',
  'recepciones',
  'reorden',
  'accesos',
  'carrito',
  'espera',
  'pantalla',
  'cortes',
  'movsCaja',
  'movsDelTurno',
  'cifrasPrevias',
  'promociones',
  'ventas',
  'resumenes',
  'diasDeVenta',
  'caja',
  'turnoSumado',
  'config',
  'usuario',
  'disponible',
  'puede',
  'verExistencia',
  'loQueHabia',
  'altaCategoria',
  'nombreCategoria',
  'avisoCajonCorto',
  'registrarAperturaCajon',
  'toast',
] as const satisfies readonly (keyof ValorTienda)[];

export interface ContextoFlujo extends Pick<ValorTienda, (typeof COMO_ESTAN)[number]> {
  /**
   * Follows the corregirFiado permission, not a role read from usuario.
   */
  esDueno: boolean;
  /** Lo que debería haber en el cajón; 0 con la caja cerrada. */
  efectivoEnCaja: Pesos;
  protegido: boolean;
  cobroEnCurso: boolean;
  /** La ventana puede guardar un PDF. */
  puedeExportar: boolean;
}

/**
 * The values are those of the moment of the call; a later store needs a new call.
 * Object.fromEntries loses which key has which type, hence the cast.
 */
export const contextoFlujo = (tienda: ValorTienda): ContextoFlujo => ({
  ...(Object.fromEntries(COMO_ESTAN.map((clave) => [clave, tienda[clave]])) as Pick<
    ValorTienda,
    (typeof COMO_ESTAN)[number]
  >),
  esDueno: tienda.puede('corregirFiado'),
  efectivoEnCaja: tienda.caja.abierta ? tienda.resumenCaja.esperado : 0,
  protegido: Boolean(tienda.protegido),
  cobroEnCurso: Boolean(tienda.cobroEnCurso),
  puedeExportar: puedeGuardarPDF(),
});
