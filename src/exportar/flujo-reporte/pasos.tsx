/*
 * Defines the three questions of the report flow: period, contents and file name. Each field
 * writes the raw answers through set, while warnings and completion checks read the derived
 * result, so a step is complete only when its answer is usable.
 */
import { PERIODOS_REPORTE } from '../../reglas/papel/periodos.ts';
import { CalendarioRango } from '../../ui/compartido/guiado/campos/CalendarioRango.tsx';
import { ElegirUna, ElegirVarias } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { type DatosReportePDF, type ReporteDerivado, seccionesPara } from './datos.ts';

type Paso = PropiedadesDePaso<DatosReportePDF, ReporteDerivado>;

/** Más de tres meses día por día ya es una lista larga. */
const DIAS_SIN_AVISO = 92;

/**
 * The calendar appears only for specific dates. The warning starts at 93 days and cannot appear
 * for a named period, whose dias is 0.
 */
const PasoPeriodo = ({ datos, set, d }: Paso) => (
  <>
    <ElegirUna
      columnas={2}
      opciones={PERIODOS_REPORTE}
      valor={datos.periodo}
      onElegir={(periodo) => set({ periodo })}
    />
    {datos.periodo === 'personalizado' && <CalendarioRango datos={datos} set={set} />}
    {d.dias > DIAS_SIN_AVISO && !d.invertido && (
      <AvisoDePaso>
        Son {d.dias} días. El reporte sale entero, pero la sección de «día por día» llevará {d.dias}{' '}
        renglones.
      </AvisoDePaso>
    )}
  </>
);

/**
 * Offers the same list that the derivation filters by, so what can be ticked here is what the
 * report will accept.
 */
const PasoIncluye = ({ datos, set, ctx }: Paso) => (
  <ElegirVarias
    columnas={2}
    opciones={seccionesPara(ctx)}
    valores={datos.incluye}
    onCambiar={(incluye) => set({ incluye })}
  />
);

/**
 * The notice shows the cleaned name before saving: "Ventas: marzo/abril" would become "Ventas_
 * marzo_abril".
 */
const PasoNombre = ({ datos, set, d }: Paso) => (
  <>
    <CampoTexto
      foco
      datos={datos}
      set={set}
      clave="nombre"
      etiqueta="Nombre del archivo"
      pista="Se guarda como PDF; la extensión se pone sola."
      placeholder="Reporte"
    />
    {d.seLimpio && (
      <AvisoDePaso>
        Windows no admite \ / : * ? " &lt; &gt; | en un nombre de archivo, así que los cambié por guiones
        bajos. Se guardará como <strong>{d.nombre}.pdf</strong>.
      </AvisoDePaso>
    )}
  </>
);

const siempre = () => true;

export const PASOS_REPORTE: readonly PasoFlujo<DatosReportePDF, ReporteDerivado>[] = [
  {
    id: 'periodo',
    titulo: '¿Qué periodo quieres incluir?',
    ayuda: 'De aquí salen todas las cifras del reporte.',
    aplica: siempre,
    // Specific dates need both ends in order. A range that is too long or in the future still
    // completes the step and is stopped by the objection.
    completo: (_, d) => d.periodo !== null,
    Campo: PasoPeriodo,
  },
  {
    id: 'incluye',
    titulo: '¿Qué quieres que lleve dentro?',
    ayuda: 'Marca todo lo que necesites; puedes elegir varias cosas.',
    aplica: siempre,
    // Counts the derived sections, so a ticked one that is no longer offered does not complete the
    // step.
    completo: (_, d) => d.incluye.length > 0,
    Campo: PasoIncluye,
  },
  {
    id: 'nombre',
    titulo: '¿Cómo quieres llamar al archivo?',
    ayuda: 'Ya viene uno con la fecha de hoy. Cámbialo si prefieres otro.',
    aplica: siempre,
    // Measures the name after cleaning, because that is the one the file will carry.
    completo: (_, d) => d.nombre.length >= 2,
    Campo: PasoNombre,
  },
];
