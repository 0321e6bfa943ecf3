import { claveDia, sumarDias } from '../../base/fechas.ts';
import { CampoDia } from '../../ui/piezas/controles/CampoDia.tsx';
import { CampoDecimal, CampoRotulado } from '../../ui/temas/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/temas/guiado/tipos.ts';
import type { DatosDiaAnterior, DiaAnteriorDerivado } from './diaAnterior.ts';

const CampoDiaPasado = ({ datos, set }: PropiedadesDePaso<DatosDiaAnterior, DiaAnteriorDerivado>) => (
  <CampoRotulado etiqueta="El día" pista="Un día sin ventas ni cortes con actividad en Tarvi.">
    <CampoDia
      autoFocus
      max={claveDia(sumarDias(new Date(), -1))}
      value={datos.fecha}
      alElegir={(fecha) => set({ fecha })}
      // Aquí Enter abre o cierra el calendario: no sigue al otro paso.
      onKeyDown={(evento) => evento.key === 'Enter' && evento.stopPropagation()}
    />
  </CampoRotulado>
);

export const PASOS_DIA_ANTERIOR: readonly PasoFlujo<DatosDiaAnterior, DiaAnteriorDerivado>[] = [
  {
    id: 'fecha',
    titulo: '¿Qué día quieres apuntar?',
    ayuda: 'Un día que ya pasó y en el que no cobraste con Tarvi.',
    aplica: (_, { dia }) => !dia,
    completo: (_, { dia }) => dia !== '',
    Campo: CampoDiaPasado,
  },
  {
    id: 'vendido',
    titulo: '¿Cuánto vendiste ese día?',
    ayuda: 'Todo lo que entró por ventas, aunque sea aproximado.',
    aplica: (_, { vendido }) => !vendido,
    completo: (_, { vendido }) => vendido !== null && vendido > 0,
    Campo: ({ datos, set }) => (
      <CampoDecimal foco clave="vendido" etiqueta="Vendido" datos={datos} set={set} />
    ),
  },
  {
    id: 'ganancia',
    titulo: '¿Cuánto te quedó de ganancia?',
    ayuda: 'Lo vendido menos lo que te costó la mercancía.',
    aplica: (_, { ganancia }) => ganancia === null,
    completo: (_, { ganancia }) => ganancia !== null,
    Campo: ({ datos, set }) => (
      <CampoDecimal foco clave="ganancia" etiqueta="Ganancia" datos={datos} set={set} />
    ),
  },
];
