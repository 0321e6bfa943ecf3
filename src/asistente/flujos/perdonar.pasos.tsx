/*
 * Holds the two questions for forgiving a debt: whose it is and what becomes of the money. The
 * first is skipped when the customer is already known, while the second applies every time. Both
 * read the customer and the balance from the derived data.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { ElegirDeudor } from './ElegirDeudor.tsx';
import type { DatosPerdon, PerdonDerivado } from './perdonar.ts';

/**
 * Both options quote the full debt, because no partial amount can be entered. The figure block
 * waits until a mode is chosen, and the warning belongs to "poner" alone, where money enters the
 * drawer.
 */
function ComoQueda({ datos: { modo }, set, d }: PropiedadesDePaso<DatosPerdon, PerdonDerivado>) {
  const deuda = formatearPesos(d.deuda);
  return (
    <>
      <ElegirUna
        valor={modo}
        onElegir={(elegido) => set({ modo: elegido })}
        opciones={[
          {
            id: 'absorber',
            titulo: 'Absorber la pérdida',
            detalle: `Se registra una pérdida de ${deuda} por omisión de deuda`,
          },
          {
            id: 'poner',
            titulo: 'Yo pongo el dinero',
            detalle: `Entran ${deuda} al cajón y la venta queda pagada`,
          },
        ]}
      />
      {modo === 'poner' && (
        <AvisoDePaso>
          Tiene que ser dinero de fuera, que la tienda no haya generado. Si sale de las ventas de días
          anteriores, tus cuentas dejarían de cuadrar: en ese caso elige «Absorber la pérdida».
        </AvisoDePaso>
      )}
      {modo && (
        <BloqueDatos>
          {modo === 'poner' ? (
            <RenglonDato etiqueta="Entra al cajón" valor={deuda} tono="ok" />
          ) : (
            <RenglonDato etiqueta="Pérdida" valor={deuda} tono="bad" />
          )}
        </BloqueDatos>
      )}
    </>
  );
}

export const PASOS_PERDONAR: readonly PasoFlujo<DatosPerdon, PerdonDerivado>[] = [
  {
    id: 'cliente',
    titulo: '¿A quién le perdonas la deuda?',
    ayuda: 'Solo salen los que deben algo. Se perdona su saldo completo.',
    aplica: (_, { cliente }) => !cliente,
    // The derived customer is checked, not clienteId, so an id that matches nobody leaves the
    // question open.
    completo: (_, { cliente }) => cliente !== null,
    Campo: ElegirDeudor,
  },
  {
    id: 'modo',
    titulo: '¿Cómo queda ese dinero?',
    ayuda: 'Esto no se puede deshacer.',
    aplica: () => true,
    // Only the choice is checked here; whether the till is open for "poner" is left to objecion in
    // the flow.
    completo: ({ modo }) => modo !== null,
    Campo: ComoQueda,
  },
];
