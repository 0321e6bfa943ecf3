import { RANGOS_DE_EQUIPO, type RangoDeEquipo } from '../../../reglas/accesos/rangos.ts';
import { Opciones } from '../../piezas/controles/Opciones.tsx';

interface PropiedadesDeRango {
  rango: RangoDeEquipo;
  setRango: (rango: RangoDeEquipo) => void;
}

export const SelectorDeRango = ({ rango, setRango }: PropiedadesDeRango) => (
  <Opciones nombre="Desde cuándo" opciones={RANGOS_DE_EQUIPO} elegida={rango} alElegir={setRango} />
);
