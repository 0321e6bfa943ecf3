/*
 * Holds the three questions of the supplier payment: who was paid, how much and with which money.
 * The first two look at the derived figures, so a supplier or an amount known from the start skips
 * its question. The source of the money applies every time.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { deudaProveedor } from '../../reglas/proveedores/deudas.ts';
import { ElegirDeLista } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { ElegirFuente } from '../../ui/compartido/guiado/campos/ElegirFuente.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import { fuenteCompleta } from '../../ui/compartido/guiado/lecturas.ts';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosPagoProveedor, PagoProveedorDerivado } from './pagoProveedor.ts';

type Paso = PropiedadesDePaso<DatosPagoProveedor, PagoProveedorDerivado>;

/**
 * Each row works out its own debt from ctx.recepciones, since the derived deuda belongs only to
 * the supplier already chosen.
 */
const AQuien = ({ datos, set, ctx, opciones }: Paso) => (
  <ElegirDeLista
    clave="proveedorId"
    lista={ctx.proveedores}
    candidatos={opciones}
    detalle={({ id }) => `Le debes ${formatearPesos(deudaProveedor(ctx.recepciones, id))}`}
    datos={datos}
    set={set}
  />
);

const CuantoLePagaste = ({ datos, set, d: { deuda, monto } }: Paso) => (
  <>
    {deuda > 0 && (
      <ElegirUna
        columnas={2}
        valor={datos.todo ? 'todo' : datos.monto && 'parte'}
        onElegir={(cuanto) => set({ todo: cuanto === 'todo' })}
        opciones={[
          { id: 'todo', titulo: 'Todo lo que le debo', detalle: formatearPesos(deuda) },
          { id: 'parte', titulo: 'Una parte', detalle: 'Escribo cuánto' },
        ]}
      />
    )}
    {!datos.todo && <CampoPesos foco clave="monto" etiqueta="Importe" datos={datos} set={set} />}
    {monto > deuda && (
      <AvisoDePaso alto>Le debes {formatearPesos(deuda)}: no se le puede pagar de más.</AvisoDePaso>
    )}
  </>
);

export const PASOS_PAGO_PROVEEDOR: readonly PasoFlujo<DatosPagoProveedor, PagoProveedorDerivado>[] = [
  {
    id: 'proveedor',
    titulo: '¿A qué proveedor?',
    ayuda: 'Toca a quién le pagaste.',
    aplica: (_, { prov }) => !prov,
    completo: (_, { prov }) => prov !== null,
    Campo: AQuien,
  },
  {
    id: 'monto',
    titulo: '¿Cuánto le pagaste?',
    ayuda: 'Lo que le diste, sea todo o una parte.',
    // Looser than completo on purpose of the flow's order: 101 against a debt of 100 skips this
    // question, and objecion in the flow turns it down instead.
    aplica: (_, { monto }) => monto <= 0,
    completo: (_, { monto, deuda }) => monto > 0 && monto <= deuda,
    Campo: CuantoLePagaste,
  },
  {
    id: 'origen',
    titulo: '¿Con qué dinero le pagaste?',
    ayuda: 'Si salió del cajón, se apunta la salida para que el corte cuadre.',
    aplica: () => true,
    // The amount and the cash in the drawer take part, because a source can be chosen and still
    // fall short: 40 in the drawer doesn't cover a payment of 100.
    completo: (datos, { monto, enCaja }) => fuenteCompleta(datos, monto, enCaja),
    Campo: ({ datos, set, d: { monto, enCaja } }) => (
      <ElegirFuente datos={datos} set={set} total={monto} enCaja={enCaja} />
    ),
  },
];
