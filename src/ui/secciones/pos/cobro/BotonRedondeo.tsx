/*
 * Draws the button that switches rounding up of the ticket total on and off, with a label and a
 * tooltip that explain its current state. The amounts arrive already worked out in centavos, and a
 * press only calls onAlternar.
 */
import { formatearCentavos } from '../../../../base/formatos.ts';
import type { Centavos } from '../../../../base/tipos/comunes.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';

interface Propiedades {
  /** Lo que subiría el total; 0 si no hay nada que redondear. */
  posibleC: Centavos;
  activo: boolean;
  subtotalC: Centavos;
  umbral: Centavos;
  /** Ya entró dinero. */
  bloqueado: boolean;
  onAlternar: () => void;
}

export function BotonRedondeo({ posibleC, activo, subtotalC, umbral, bloqueado, onAlternar }: Propiedades) {
  const total = formatearCentavos(subtotalC + posibleC);
  // Centavos above the last whole peso: a subtotal of 12340 leaves 40, and with umbral at 50 the
  // tooltip says that 40 does not reach 50.
  const sueltos = subtotalC % 100;
  const texto = () => {
    if (activo) return `Redondeado a ${total}`;
    return posibleC > 0 ? `Redondear a ${total}` : 'Redondear';
  };
  const ayuda = () => {
    // Checked first because a blocked button cannot be pressed, whether rounding is on or off.
    if (bloqueado) return 'Ya entró dinero de este ticket: el total no puede cambiar a medio cobro';
    if (activo) return 'Quitar el redondeo y cobrar el importe exacto';
    if (posibleC > 0) return `Subir a ${total}`;
    if (sueltos === 0) return 'Ya es un peso exacto: no hay nada que redondear';
    return `Los ¢${sueltos} no llegan a ¢${umbral}: se cobra el importe exacto`;
  };
  return (
    <Boton
      className="redondeo-boton"
      tecla="+"
      title={ayuda()}
      aria-pressed={activo}
      disabled={posibleC === 0 || bloqueado}
      onClick={onAlternar}
    >
      {texto()}
      {posibleC > 0 && <small>+{formatearCentavos(posibleC)}</small>}
    </Boton>
  );
}
