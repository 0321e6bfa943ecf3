import { ElegirProducto } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import type { ConDatos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';

/** El paso en que se dice de qué producto se habla, entre los que se dudó o entre todos. */
export const QueProducto = ({
  datos,
  set,
  ctx,
  opciones,
}: ConDatos & Pick<PropiedadesDePaso, 'ctx' | 'opciones'>) => (
  <ElegirProducto ctx={ctx} candidatos={opciones} datos={datos} set={set} />
);
