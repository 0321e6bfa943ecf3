/*
 * Lists the paused recurrent gastos and ingresos together, with a button to reactivate each one.
 * It keeps no state: the rows are filtered from the records received, so a reactivated one leaves
 * the list when the new records arrive.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Gasto } from '../../../../base/tipos/caja.ts';
import { normalizarFrecuencia } from '../../../../reglas/caja/recurrentes.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { IconActualizar } from '../../../componentes/iconos/iconos.ts';
import './RecurrentesPausados.css';

interface Propiedades {
  gastos: readonly Gasto[];
  ingresos: readonly Gasto[];
  /**
   * Separate from the one for ingresos because the two kinds are reactivated through different
   * store actions.
   */
  alReactivarGasto: (id: string) => void;
  alReactivarIngreso: (id: string) => void;
}

/**
 * The type is checked as well as activo, so a single record doesn't get in even if it is marked
 * inactive.
 */
const pausados = (registros: readonly Gasto[]) =>
  registros.filter(({ tipo, activo }) => tipo === 'recurrente' && !activo);

/** Lo que dejó de repetirse, por si vuelve. */
export function RecurrentesPausados({ gastos, ingresos, alReactivarGasto, alReactivarIngreso }: Propiedades) {
  // Each row carries its own label and its own callback, so the drawing below doesn't have to ask
  // which kind it is. Gastos go first, then ingresos, in the order received. The id is the row
  // key, so it must not repeat between the two lists.
  const filas = [
    ...pausados(gastos).map((registro) => ({ registro, clase: 'Gasto', reactivar: alReactivarGasto })),
    ...pausados(ingresos).map((registro) => ({ registro, clase: 'Ingreso', reactivar: alReactivarIngreso })),
  ];
  // With nothing paused the whole section disappears, heading included.
  if (filas.length === 0) return null;
  return (
    <section className="card fc-pausados">
      <h3>Recurrentes pausados</h3>
      <p>
        Dejaron de proyectarse desde que los pausaste. Lo que ya se había pagado o cobrado antes sigue
        contando en los reportes de esas fechas.
      </p>
      <ul className="lista-corta">
        {filas.map(({ registro, clase, reactivar }) => (
          <li key={registro.id}>
            <Ficha>{clase}</Ficha>
            <div>
              <strong>{registro.categoria}</strong>
              <small>{registro.descripcion}</small>
            </div>
            <strong>{formatearPesos(registro.monto)}</strong>
            <Ficha>
              <IconActualizar size={15} />
              {normalizarFrecuencia(registro.frecuencia)}
            </Ficha>
            <Boton tipo="renglon" onClick={() => reactivar(registro.id)}>
              Reactivar
            </Boton>
          </li>
        ))}
      </ul>
    </section>
  );
}
