import { useAvisoDePrueba } from '../../state/publicar/EntornoDatos';
import { Boton } from '../controles/Boton';
import { IconAlert } from '../iconos/iconos';
import { Franja } from './Franja';

/** Recuerda que los datos son inventados y ofrece empezar con los propios. */
export function AvisoPrueba() {
  const aviso = useAvisoDePrueba();
  if (!aviso) return null;
  const { falla, preparando, empezar } = aviso;
  return (
    <aside className="aviso-prueba" aria-label="Entorno de prueba">
      <Franja
        icono={IconAlert}
        fuerte="Este es un entorno de prueba con datos ficticios."
        botones={
          <Boton tipo="renglon" ocupado={preparando} textoOcupado="Preparando…" onClick={empezar}>
            Empezar
          </Boton>
        }
      >
        {' '}
        {falla ? (
          <span role="alert" className="franja-falla">
            {falla}
          </span>
        ) : (
          'Pulsa «Empezar» para cargar tus datos en tu tienda vacía.'
        )}
      </Franja>
    </aside>
  );
}
