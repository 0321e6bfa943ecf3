/*
 * Holds the two questions of a customer payment: who paid and how much. The fields write raw
 * answers through set, while names, debt and amounts come already calculated from derivar in
 * abono.ts, so the screen shows the same figures as the summary. In each step, aplica says whether
 * it needs asking and completo whether its answer is enough.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { NOMBRES_METODO_ABONO } from '../../reglas/clientes/libreta.datos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { AbonoDerivado, DatosAbono } from './abono.ts';
import { ElegirDeudor } from './ElegirDeudor.tsx';

function CuantoTeDio({ datos, set, d }: PropiedadesDePaso<DatosAbono, AbonoDerivado>) {
  const { cliente, deuda, monto, resta } = d;
  const { todo, metodo } = datos;
  return (
    <>
      <ElegirUna
        columnas={2}
        valor={todo ? 'todo' : 'parte'}
        onElegir={(cuanto) => set({ todo: cuanto === 'todo' })}
        opciones={[
          { id: 'parte', titulo: 'Una parte', detalle: 'Escribo cuánto' },
          { id: 'todo', titulo: 'Todo lo que debe', detalle: formatearPesos(deuda) },
        ]}
      />
      {!todo && (
        <CampoPesos
          foco
          clave="monto"
          etiqueta="Cuánto abonó"
          pista={`Debe ${formatearPesos(deuda)}.`}
          datos={datos}
          set={set}
        />
      )}
      {monto > 0 && monto <= deuda && (
        <BloqueDatos>
          <RenglonDato
            etiqueta={metodo === 'efectivo' ? 'Entra al cajón' : `Por ${NOMBRES_METODO_ABONO[metodo]}`}
            valor={formatearPesos(monto)}
            tono="ok"
          />
          <RenglonDato
            etiqueta="Le quedaría por pagar"
            valor={formatearPesos(resta)}
            tono={resta > 0 ? 'warn' : 'ok'}
          />
        </BloqueDatos>
      )}
      {monto > deuda && (
        <AvisoDePaso alto>
          {cliente?.nombre} solo debe {formatearPesos(deuda)}. Si te dio de más, eso no es un abono: cóbraselo
          como venta o devuélvele el cambio.
        </AvisoDePaso>
      )}
    </>
  );
}

export const PASOS_ABONO: readonly PasoFlujo<DatosAbono, AbonoDerivado>[] = [
  {
    id: 'cliente',
    titulo: '¿Quién te pagó?',
    ayuda: 'Solo salen los que deben algo, con lo que traen pendiente.',
    // A customer already identified from the start makes this question unnecessary.
    aplica: (_, { cliente }) => !cliente,
    completo: (_, { cliente }) => cliente !== null,
    Campo: ElegirDeudor,
  },
  {
    id: 'monto',
    titulo: '¿Cuánto te dio?',
    ayuda: 'Si te liquidó, toca «Todo lo que debe» y no hace falta escribir nada.',
    // Looks only for an amount above zero, not whether it fits the debt. An excess is caught by
    // completo and, with its explanation, by objecion.
    aplica: (_, { monto }) => monto <= 0,
    completo: (_, { monto, deuda }) => monto > 0 && monto <= deuda,
    Campo: CuantoTeDio,
  },
];
