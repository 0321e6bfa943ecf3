import { problemaDeTelefono } from '../../base/contacto.ts';
import { CampoRotulado } from '../../ui/compartido/guiado/campos/Textos.tsx';
import { CampoTelefono } from '../../ui/componentes/controles/CampoTelefono.tsx';

interface PropiedadesDeCampoDeTelefono {
  datos: { telefono: string };
  set: (cambios: { telefono: string }) => void;
}

/** El de alguien que se da de alta. No es obligatorio, pero a medias no se guardaría. */
export const CampoDeTelefono = ({ datos: { telefono }, set }: PropiedadesDeCampoDeTelefono) => (
  <CampoRotulado etiqueta="Teléfono" pista={problemaDeTelefono(telefono) ?? 'Déjalo vacío si no lo tienes.'}>
    <CampoTelefono
      autoFocus
      placeholder="10 dígitos"
      value={telefono}
      onChange={({ target }) => set({ telefono: target.value })}
    />
  </CampoRotulado>
);
