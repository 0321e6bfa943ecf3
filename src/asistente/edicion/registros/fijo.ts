/*
 * Pauses and resumes recurring expenses and income. Both share one handler, built with the pair of
 * store actions that suits each, so the reading, wording and options cannot drift apart between
 * them.
 */
import type { Gasto } from '../../../base/tipos/caja.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { opcionDicha } from '../lectura.ts';
import type { Editable, ManejadorCampo } from '../tipos.ts';

type Estado = 'pausado' | 'activo';
type Fijo = Gasto & Editable;
type Accion = (tienda: ValorTienda, id: string) => void;

/**
 * The pause words go first because "desactivar" contains "activ", which would otherwise select the
 * active state.
 */
const pausa = (pausar: Accion, reactivar: Accion): ManejadorCampo<Fijo, Estado> => ({
  // A record without `activo` counts as active; only false is a pause.
  leer: ({ activo }) => (activo === false ? 'pausado' : 'activo'),
  etiquetas: { pausado: 'Pausado', activo: 'Activo' },
  opcionesUI: [
    { id: 'pausado', titulo: 'Pausarlo', detalle: 'Deja de contarse de hoy en adelante' },
    { id: 'activo', titulo: 'Reactivarlo', detalle: 'Vuelve a contarse' },
  ],
  leerOpcion: opcionDicha<Estado>([
    ['pausado', ['pausa', 'deten', 'suspend', 'ya no', 'quit', 'desactiv', 'baja']],
    ['activo', ['activ', 'reactiv', 'regres', 'vuelv', 'otra vez', 'reanud']],
  ]),
  validar: () => null,
  // Returns true whatever happened; the engine finds out by reading the state again and comparing
  // it.
  aplicar(tienda, { id }, valor) {
    (valor === 'pausado' ? pausar : reactivar)(tienda, id);
    return true;
  },
});

/** Los gastos y los ingresos que se repiten. */
export const DE_FIJOS: Record<ClavesDe<'gasto' | 'ingreso'>, ManejadorCampo> = {
  'gasto.estado': pausa(
    (tienda, id) => tienda.pausarGasto(id),
    (tienda, id) => tienda.reactivarGasto(id),
  ),
  'ingreso.estado': pausa(
    (tienda, id) => tienda.pausarIngreso(id),
    (tienda, id) => tienda.reactivarIngreso(id),
  ),
};
