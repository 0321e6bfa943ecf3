/*
 * Collects what a cash withdrawal needs in two questions: its purpose, then the amount and reason.
 * The fields write into the shared draft through set, and the figures shown beside them come from
 * the derived values, so the drawer balance and the excess warning follow what is typed. The same
 * derived excess flag both shows the warning and keeps the amount step incomplete.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { usePesosDelTurno } from '../../ui/compartido/caja/usePesosDelTurno.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos, CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosSalida, SalidaDerivada } from './salida.ts';

type Paso = PropiedadesDePaso<DatosSalida, SalidaDerivada>;

const ParaQue = ({ datos, set }: Paso) => (
  <ElegirUna
    valor={datos.clase}
    onElegir={(clase) => set({ clase })}
    opciones={[
      {
        id: 'gasto',
        titulo: 'Un gasto del negocio',
        detalle: 'Bolsas, luz, mantenimiento · se resta de la ganancia',
      },
      {
        id: 'retiro_dueno',
        titulo: 'Me lo llevo yo',
        detalle: 'Es ganancia ya generada, no un gasto nuevo',
      },
      {
        id: 'proveedor',
        titulo: 'Le pago a un proveedor',
        detalle: 'Esto se hace en Abastecimiento, para que baje su deuda',
      },
    ]}
  />
);

/**
 * The two blocks exclude each other: the balance preview needs a positive amount that fits, the
 * warning needs one that doesn't. With 500 in the drawer, 500 still previews a remainder of 0,
 * while 501 shows the warning.
 */
function CuantoSacas({ datos, set, d: { monto, enCaja, excede, queda } }: Paso) {
  const enPesos = usePesosDelTurno();
  return (
    <>
      <CampoPesos foco clave="monto" etiqueta="Importe" datos={datos} set={set} />
      <CampoTexto
        clave="motivo"
        etiqueta="Motivo"
        pista="Lo que se lee en el corte."
        placeholder="Bolsas, pago al repartidor…"
        datos={datos}
        set={set}
      />
      {monto > 0 && !excede && (
        <BloqueDatos>
          <RenglonDato etiqueta="En el cajón hay" valor={enPesos(enCaja)} />
          <RenglonDato etiqueta="Quedarían" valor={enPesos(queda)} tono="ok" />
        </BloqueDatos>
      )}
      {excede && (
        <AvisoDePaso alto>
          En el cajón solo hay {enPesos(enCaja)}. No se puede sacar {formatearPesos(monto)}.
        </AvisoDePaso>
      )}
    </>
  );
}

export const PASOS_SALIDA: readonly PasoFlujo<DatosSalida, SalidaDerivada>[] = [
  {
    id: 'clase',
    titulo: '¿Para qué sacas el dinero?',
    ayuda: 'Las tres van a cuentas distintas, y elegir mal no se nota hasta el reporte del mes.',
    aplica: () => true,
    // Choosing the supplier option completes this step too; the flow's objection is what turns
    // that choice away and points to Abastecimiento.
    completo: ({ clase }) => clase !== null,
    Campo: ParaQue,
  },
  {
    id: 'monto',
    titulo: '¿Cuánto sacas?',
    ayuda: 'Lo que de verdad sale del cajón hoy.',
    aplica: () => true,
    // The reason may stay blank, since execution fills in a default text.
    completo: (_, { monto, excede }) => monto > 0 && !excede,
    Campo: CuantoSacas,
  },
];
