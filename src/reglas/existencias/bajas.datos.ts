export type DestinoBajaId = 'queda' | 'desecho' | 'devolucion';
export type ModoBajaId = 'todo' | 'parte';
export type MotivoSalidaId = 'caduco' | 'danado' | 'extraviado' | 'otro';

interface Opcion<Id extends string> {
  id: Id;
  titulo: string;
  nota: string;
}

/** Qué pasa con lo que queda de un producto que ya no se vende. */
export const DESTINOS_BAJA: readonly Opcion<DestinoBajaId>[] = [
  {
    id: 'queda',
    titulo: 'Se queda en inventario',
    nota: 'Sigue en tu bodega y ya no se reabastece. No hay pérdida. Guardas todo o dejas que una parte se venda hasta agotarse. Tarvi guarda su registro en «Aún en almacén».',
  },
  {
    id: 'desecho',
    titulo: 'Lo desecho',
    nota: 'Sale de tu almacén y ya no se recupera. Cuenta como merma: pierdes lo que te costó, porque es producto que no se vendió.',
  },
  {
    id: 'devolucion',
    titulo: 'Lo devuelvo al proveedor',
    nota: 'Todavía no es pérdida. Queda pendiente en Abastecimiento › Proveedores con su precio original. Cuando te responda, apuntas lo que te devolvió y ahí se calcula si perdiste o ganaste.',
  },
];

/** Cuándo deja de venderse lo que se queda. */
export const MODOS_BAJA: readonly Opcion<ModoBajaId>[] = [
  {
    id: 'todo',
    titulo: 'Deja de venderse ya',
    nota: 'Todo lo que hay se queda guardado en tu bodega.',
  },
  {
    id: 'parte',
    titulo: 'Una parte se sigue vendiendo',
    nota: 'Guardas lo que quieras y lo demás se vende hasta agotarse. Entonces deja de ofrecerse y Tarvi te avisa.',
  },
];

export const MOTIVOS_SALIDA: readonly { id: MotivoSalidaId; texto: string }[] = [
  { id: 'caduco', texto: 'Caducado' },
  { id: 'danado', texto: 'Se dañó' },
  { id: 'extraviado', texto: 'Se extravió' },
  { id: 'otro', texto: 'Otro' },
];

/** A dónde llega lo que vuelve de un proveedor cuando ya no se vende. */
export const REGRESO_AL_ALMACEN = 'Regresó a «Aún en almacén», en Dar de baja.';
