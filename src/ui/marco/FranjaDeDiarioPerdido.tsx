/*
 * Shows an urgent strip while useDiarioPerdido returns a moment, and renders nothing otherwise.
 * That single value supplies both the hour and the date in the text. The button only calls
 * olvidarDiarioPerdido, from the same state module; the component keeps no state of its own.
 */
import { fechaSinAnio, formatearHora } from '../../base/formatos.ts';
import { olvidarDiarioPerdido, useDiarioPerdido } from '../../state/nube/diarioPerdido.ts';
import { Franja } from '../componentes/avisos/Franja.tsx';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconAlert } from '../componentes/iconos/iconos.ts';

/** Lo que no había llegado a la nube estaba en un archivo que se dañó. */
export function FranjaDeDiarioPerdido() {
  const desde = useDiarioPerdido();
  // Any falsy value hides the strip, so below here desde can be formatted without another check.
  if (!desde) return null;
  return (
    <Franja
      icono={IconAlert}
      urge
      fuerte="Se dañó un archivo de esta computadora."
      botones={
        <Boton tipo="renglon" onClick={olvidarDiarioPerdido}>
          Entendido
        </Boton>
      }
    >
      {` Desde las ${formatearHora(desde)} del ${fechaSinAnio(desde)} puede faltar lo que cobraste aquí sin internet. Lo que llegó a la nube está completo; lo demás, búscalo en los respaldos de esta computadora.`}
    </Franja>
  );
}
