/*
 * Offers the team ranges as chips; the parent owns the choice. The options are built once, when
 * the module loads, renaming label to titulo for Chips.
 */
import { RANGOS_DE_EQUIPO, type RangoDeEquipo } from '../../../reglas/accesos/rangos.ts';
import { Chips } from '../../componentes/controles/Opciones.tsx';

interface PropiedadesDeRango {
  rango: RangoDeEquipo;
  setRango: (rango: RangoDeEquipo) => void;
}

const RANGOS = RANGOS_DE_EQUIPO.map(({ id, label }) => ({ id, titulo: label }));

export const SelectorDeRango = ({ rango, setRango }: PropiedadesDeRango) => (
  <Chips nombre="Desde cuándo" opciones={RANGOS} elegida={rango} alElegir={setRango} />
);
