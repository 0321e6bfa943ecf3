/*
 * Asks what to delete in two steps, first the kind of record and then which one. A step whose
 * answer arrived with the request is skipped. The second step depends on the first, because the
 * kind decides which list is offered.
 */
import { ElegirDeLista } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosEliminar, EliminarDerivado } from './eliminar.ts';

type Paso = PropiedadesDePaso<DatosEliminar, EliminarDerivado>;

const QueBorras = ({ datos, set }: Paso) => (
  <ElegirUna
    valor={datos.que}
    onElegir={(que) => set({ que, id: null })}
    opciones={[
      { id: 'proveedor', titulo: 'Un proveedor', detalle: 'Sin deuda ni productos asignados' },
      { id: 'gasto', titulo: 'Un gasto', detalle: 'Si movió el cajón, su salida se va con él' },
      { id: 'ingreso', titulo: 'Un ingreso', detalle: 'Si movió el cajón, su entrada se va con él' },
    ]}
  />
);

/**
 * Draws nothing until a kind is chosen, since there is no list to pick from.
 */
const CualBorras = ({ datos, set, d: { lista }, opciones }: Paso) =>
  datos.que && (
    <ElegirDeLista
      clave="id"
      lista={lista}
      candidatos={opciones}
      vacio="No encontré ninguno con ese nombre."
      datos={datos}
      set={set}
    />
  );

export const PASOS_ELIMINAR: readonly PasoFlujo<DatosEliminar, EliminarDerivado>[] = [
  {
    id: 'que',
    titulo: '¿Qué quieres borrar?',
    ayuda: 'Un registro que quedó mal o que ya no existe.',
    aplica: ({ que }) => que === null,
    completo: ({ que }) => que !== null,
    Campo: QueBorras,
  },
  {
    id: 'cual',
    titulo: '¿Cuál?',
    ayuda: 'Toca el que quieres borrar.',
    // Looks at the record found, not at the id, so an id that is not in the list is asked for
    // again.
    aplica: (_, { x }) => !x,
    completo: (_, { x }) => x !== null,
    Campo: CualBorras,
  },
];
