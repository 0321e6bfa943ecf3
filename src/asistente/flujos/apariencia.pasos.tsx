/*
 * Shows one step where colours and shape are chosen side by side. Each selector writes only its
 * own field through `set`, so picking one leaves the other as it was. Whether the step applies or
 * is complete is read from the derived values, not from the raw data.
 */
import { ASPECTOS, TONOS } from '../../state/apariencia/apariencia.datos.ts';
import { ElegirUna, type OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { PreguntaAparte } from '../../ui/compartido/guiado/campos/PreguntaAparte.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { AparienciaDerivada, DatosApariencia } from './apariencia.ts';

/**
 * Adapts the appearance lists to the shape the selector expects: `nombre` becomes the title and
 * `desc` the detail.
 */
const comoOpciones = (lista: readonly { id: string; nombre: string; desc: string }[]): OpcionGuiada[] =>
  lista.map(({ id, nombre, desc }) => ({ id, titulo: nombre, detalle: desc }));

const ColoresYForma = ({ datos, set }: PropiedadesDePaso<DatosApariencia, AparienciaDerivada>) => (
  <>
    <PreguntaAparte titulo="Colores">
      <ElegirUna
        columnas={2}
        valor={datos.tono}
        onElegir={(tono) => set({ tono })}
        opciones={comoOpciones(TONOS)}
      />
    </PreguntaAparte>
    <PreguntaAparte titulo="Forma">
      <ElegirUna
        columnas={2}
        valor={datos.aspecto}
        onElegir={(aspecto) => set({ aspecto })}
        opciones={comoOpciones(ASPECTOS)}
      />
    </PreguntaAparte>
  </>
);

export const PASOS_APARIENCIA: readonly PasoFlujo<DatosApariencia, AparienciaDerivada>[] = [
  {
    id: 'cambio',
    titulo: '¿Qué quieres cambiar?',
    ayuda: 'Los colores (tono) o la forma (aspecto). Se aplica solo en esta computadora.',
    // An id that is not in the lists derives to null, so asking for a tone 'rosa' brings this
    // question up instead of being accepted.
    aplica: (_, { tono, aspecto }) => !tono && !aspecto,
    // One of the two is enough; nobody has to choose a shape in order to change the colours.
    completo: (_, { tono, aspecto }) => Boolean(tono ?? aspecto),
    Campo: ColoresYForma,
  },
];
