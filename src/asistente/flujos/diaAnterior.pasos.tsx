/*
 * Defines the questions that collect a past day's sales and profit, with the tests that decide
 * when each one is shown and when it is answered. The first step takes the date and both amounts
 * together; the other two ask for an amount still lacking once the date reads as a day. Fields
 * write raw text through `set`, while the tests look at derived values, so text that cannot be
 * read counts as unanswered.
 */
import { claveDia, sumarDias } from '../../base/fechas.ts';
import { CampoPesos, CampoRotulado } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { CampoDia } from '../../ui/componentes/controles/CampoDia.tsx';
import type { DatosDiaAnterior, DiaAnteriorDerivado } from './diaAnterior.ts';

type Paso = PropiedadesDePaso<DatosDiaAnterior, DiaAnteriorDerivado>;

const VENDIDO = 'Todo lo que entró por ventas, aunque sea aproximado.';
const GANANCIA = 'Lo vendido menos lo que te costó la mercancía.';

/** Después de la fecha se teclea lo que se vendió: todo va en el mismo paso. */
const QueDiaYCuanto = ({ datos, set }: Paso) => (
  <>
    <CampoRotulado etiqueta="El día" pista="Un día sin ventas ni cortes con actividad en Tarvi.">
      <CampoDia
        autoFocus
        max={claveDia(sumarDias(new Date(), -1))}
        value={datos.fecha}
        alElegir={(fecha) => set({ fecha })}
      />
    </CampoRotulado>
    <div className="ag-juntos">
      <CampoPesos clave="vendido" etiqueta="Vendido" pista={VENDIDO} datos={datos} set={set} />
      <CampoPesos clave="ganancia" etiqueta="Ganancia" pista={GANANCIA} datos={datos} set={set} />
    </div>
  </>
);

/**
 * Sales of 0 count as unanswered, while a profit of 0 is accepted because it is only compared with
 * null.
 */
const vendio = ({ vendido }: DiaAnteriorDerivado): boolean => vendido !== null && vendido > 0;

export const PASOS_DIA_ANTERIOR: readonly PasoFlujo<DatosDiaAnterior, DiaAnteriorDerivado>[] = [
  {
    id: 'fecha',
    titulo: '¿Qué día quieres apuntar?',
    ayuda: 'Un día que ya pasó y en el que no cobraste con Tarvi.',
    // `dia` is empty until the date is a real day, so a request that brings a good date skips this
    // step and leaves missing amounts to the next two.
    aplica: (_, { dia }) => !dia,
    completo: (_, d) => d.dia !== '' && vendio(d) && d.ganancia !== null,
    Campo: QueDiaYCuanto,
  },
  {
    id: 'vendido',
    titulo: '¿Cuánto vendiste ese día?',
    ayuda: VENDIDO,
    // Without a day the amounts belong to the first step, and asking here too would repeat them.
    aplica: (_, d) => d.dia !== '' && !vendio(d),
    completo: (_, d) => vendio(d),
    Campo: ({ datos, set }) => <CampoPesos foco clave="vendido" etiqueta="Vendido" datos={datos} set={set} />,
  },
  {
    id: 'ganancia',
    titulo: '¿Cuánto te quedó de ganancia?',
    ayuda: GANANCIA,
    aplica: (_, { dia, ganancia }) => dia !== '' && ganancia === null,
    completo: (_, { ganancia }) => ganancia !== null,
    Campo: ({ datos, set }) => (
      <CampoPesos foco clave="ganancia" etiqueta="Ganancia" datos={datos} set={set} />
    ),
  },
];
