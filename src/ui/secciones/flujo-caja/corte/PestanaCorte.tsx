/*
 * Shows the cash-cut panel to users who hold the "caja" permission; the rest see the register's
 * state and which permission to ask the owner for.
 */
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { EstadoDeLaCaja } from './EstadoDeLaCaja.tsx';
import { PanelCorte } from './PanelCorte.tsx';
import './PestanaCorte.css';

export function PestanaCorte() {
  const puede = useStore((t) => t.puede('caja'));
  return puede ? <PanelCorte /> : <SinPermiso />;
}

const SinPermiso = () => (
  <section className="card fc-franja">
    <div>
      <EstadoDeLaCaja />
      <h3>Abrir la caja y hacer cortes no está en tus permisos</h3>
      <p>Pídele al dueño que te dé el permiso «Abrir la caja y hacer cortes» en Empleados.</p>
    </div>
  </section>
);
