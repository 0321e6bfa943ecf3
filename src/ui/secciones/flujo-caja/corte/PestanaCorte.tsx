import { useStore } from '../../../../state/publicar/useStore';
import { EstadoDeLaCaja } from './EstadoDeLaCaja';
import { PanelCorte } from './PanelCorte';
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
