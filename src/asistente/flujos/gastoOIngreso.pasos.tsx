/*
 * Builds the questions for recording an expense or an external income: category, amount, whether
 * it repeats, method and, at times, where the money came from. pasosDelRegistro picks the texts
 * for the kind of record, while the fields write to the shared answers and read the derived
 * values. The source of the money can be asked in two places, inside the method step or in a step
 * of its own, and origenAparte decides which, so that it is not asked twice.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { GastoOIngreso } from '../../reglas/caja/gastos.ts';
import { FRECUENCIAS } from '../../reglas/caja/recurrentes.datos.ts';
import { ElegirTexto, ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { ElegirFuente } from '../../ui/compartido/guiado/campos/ElegirFuente.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { PreguntaAparte } from '../../ui/compartido/guiado/campos/PreguntaAparte.tsx';
import { CampoPesos, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import { fuenteCompleta } from '../../ui/compartido/guiado/lecturas.ts';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { METODOS, TEXTOS } from './gastoOIngreso.datos.ts';
import type { DatosRegistro, RegistroDerivado } from './gastoOIngreso.ts';

type Paso = PropiedadesDePaso<DatosRegistro, RegistroDerivado>;

const DE_DONDE_SALIO = '¿De dónde salió ese dinero?';

/**
 * The frequency question hangs on the derived recurrente, so it appears below the choice in the
 * same step instead of adding another one.
 */
const CuandoSeRepite = ({ datos, set, d: { recurrente } }: Paso) => (
  <>
    <ElegirUna
      columnas={2}
      valor={datos.tipo}
      onElegir={(tipo) => set({ tipo })}
      opciones={[
        { id: 'unico', titulo: 'Una sola vez', detalle: 'Pasó hoy y ya' },
        { id: 'recurrente', titulo: 'Se repite', detalle: 'Renta, luz, sueldos' },
      ]}
    />
    {recurrente && (
      <PreguntaAparte titulo="¿Cada cuánto?">
        <ElegirUna
          columnas={2}
          valor={datos.frecuencia}
          onElegir={(frecuencia) => set({ frecuencia })}
          opciones={FRECUENCIAS.map(({ value, label }) => ({ id: value, titulo: label }))}
        />
      </PreguntaAparte>
    )}
  </>
);

/** Se pregunta en cuanto se sabe que no cabe en el cajón. */
const origenAqui = ({ origenAparte }: DatosRegistro, { pideOrigen }: RegistroDerivado) =>
  pideOrigen && !origenAparte;

/**
 * Choosing a method also clears fuente, because a split worked out for the previous method must
 * not survive the change. The two notices exclude each other: a fixed cash record speaks of the
 * projection, and a one-off speaks of the closed till. Neither blocks the step; a closed till
 * still lets the record through.
 */
const ConQue = ({ datos, set, d, ctx }: Paso) => (
  <>
    <ElegirUna
      columnas={2}
      valor={datos.metodoPago}
      onElegir={(metodoPago) => set({ metodoPago, fuente: null })}
      opciones={METODOS}
    />
    {d.efectivo && d.recurrente && (
      <AvisoDePaso>
        Al ser fijo, no baja el cajón de hoy: se proyecta hacia adelante y se cobra cuando toque.
      </AvisoDePaso>
    )}
    {d.efectivo && !d.recurrente && !ctx.caja.abierta && (
      <AvisoDePaso>
        La caja está cerrada, así que esto se registra igual pero no hay corte activo al que mandarlo.
      </AvisoDePaso>
    )}
    {origenAqui(datos, d) && (
      <ElegirFuente titulo={DE_DONDE_SALIO} datos={datos} set={set} total={d.monto} enCaja={d.enCaja} />
    )}
  </>
);

const DeQue = ({ datos, set, d: { textos } }: Paso) => (
  <ElegirTexto
    valores={textos.categorias}
    valor={datos.categoria}
    onElegir={(categoria) => set({ categoria })}
  />
);

/**
 * The note does not count towards completeness; the step looks at the amount alone. The profit
 * line waits for an amount above zero.
 */
const DeCuanto = ({ datos, set, d: { monto, textos } }: Paso) => (
  <>
    <CampoPesos foco clave="monto" etiqueta="Importe" datos={datos} set={set} />
    <CampoTexto
      clave="descripcion"
      etiqueta="Nota (opcional)"
      pista="Lo que se lee en el corte y en los reportes."
      placeholder={textos.ejemplo}
      datos={datos}
      set={set}
    />
    {monto > 0 && (
      <BloqueDatos>
        <RenglonDato etiqueta={textos.aLaGanancia} valor={formatearPesos(monto)} tono={textos.tono} />
      </BloqueDatos>
    )}
  </>
);

/**
 * Carries no titulo, unlike the same field inside ConQue, because here the step's own title
 * already asks the question.
 */
const DeDondeSalio = ({ datos, set, d: { monto, enCaja } }: Paso) => (
  <ElegirFuente datos={datos} set={set} total={monto} enCaja={enCaja} />
);

/**
 * Order matters for the last two: the source needs the amount and the method, so both are asked
 * before it.
 */
export function pasosDelRegistro(
  clase: GastoOIngreso,
): readonly PasoFlujo<DatosRegistro, RegistroDerivado>[] {
  const textos = TEXTOS[clase];
  return [
    {
      id: 'categoria',
      titulo: textos.deQue,
      ayuda: textos.deQueAyuda,
      // This step and the next three apply even when their answer came filled in, so known values
      // are shown for checking instead of being skipped.
      aplica: () => true,
      completo: ({ categoria }) => categoria !== '',
      Campo: DeQue,
    },
    {
      id: 'monto',
      titulo: '¿De cuánto?',
      ayuda: 'El importe completo, aunque una parte la hayas puesto de otro lado.',
      aplica: () => true,
      completo: (_, { monto }) => monto > 0,
      Campo: DeCuanto,
    },
    {
      id: 'cuando',
      titulo: '¿Se repite?',
      ayuda: 'Un fijo se proyecta hacia adelante en los reportes; uno de una vez, no.',
      aplica: () => true,
      completo: ({ tipo }) => tipo !== null,
      Campo: CuandoSeRepite,
    },
    {
      id: 'metodo',
      titulo: textos.metodo,
      ayuda: 'Solo el efectivo mueve el cajón: una transferencia sale de la cuenta del negocio.',
      aplica: () => true,
      // A method is enough unless the source is being asked right here; then fuenteCompleta must
      // accept it against the amount and the cash in the till. With origenAparte set, origenAqui
      // is false and this step does not wait for the source, which the next one checks.
      completo: (datos, d) =>
        datos.metodoPago !== null && (!origenAqui(datos, d) || fuenteCompleta(datos, d.monto, d.enCaja)),
      Campo: ConQue,
    },
    {
      id: 'origen',
      titulo: DE_DONDE_SALIO,
      ayuda: 'El gasto vale lo que vale salga de donde salga; lo que cambia es cuánto baja del cajón.',
      // Depends on origenAparte alone, the exact opposite of the condition in origenAqui. Changing
      // one without the other would ask for the source twice or not at all.
      aplica: ({ origenAparte }) => origenAparte,
      completo: (datos, { monto, enCaja }) => fuenteCompleta(datos, monto, enCaja),
      Campo: DeDondeSalio,
    },
  ];
}
