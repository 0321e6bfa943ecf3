import { Entrada, type PropiedadesDeEntrada } from '../../componentes/controles/Campo.tsx';

export interface PropiedadesDeCampoConUnidad extends Omit<PropiedadesDeEntrada, 'type' | 'sufijo' | 'icono'> {
  /** "pz", "kg". */
  corta: string;
  entera?: boolean;
}

/** Cuánto de un producto, en el renglón de una lista. */
export const CampoConUnidad = ({ corta, entera, ...resto }: PropiedadesDeCampoConUnidad) => (
  <Entrada
    type="number"
    min={0}
    step={entera ? 1 : 'any'}
    inputMode={entera ? 'numeric' : 'decimal'}
    placeholder="0"
    {...resto}
    sufijo={corta}
  />
);
