/*
 * Defines the three questions for recording a loss: which product, how much and why. The
 * components only draw and pass answers to set; the free stock, the cost of the loss and the
 * pasada limit arrive already worked out in the derived values. The same values decide whether a
 * step applies and when it is complete, so the screen and the rule for moving on stay in
 * agreement.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { MOTIVOS_MERMA_BREVES } from '../../reglas/productos/motivosBreves.datos.ts';
import { cantidadDeProducto, unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { ElegirProducto } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirTexto } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import type { DatosMerma, MermaDerivada } from './merma.ts';

type Paso = PropiedadesDePaso<DatosMerma, MermaDerivada>;

const QueSePerdio = ({ datos, set, ctx, opciones }: Paso) => (
  <ElegirProducto
    ctx={ctx}
    candidatos={opciones}
    filtro={({ id }) => ctx.disponible(id) > 0}
    datos={datos}
    set={set}
  />
);

/**
 * Takes the limit from libre, not from total stock. With 10 in stock and 3 in the open ticket,
 * libre is 7: typing 8 sets pasada, which hides the loss figures and shows the limit instead.
 */
function CuantoSePerdio({ datos, set, d }: Paso) {
  const { prod, libre, apartado, cantidad, perdida, queda, pasada } = d;
  // The gender of the unit makes the label agree, "perdidas" or "perdidos".
  const { label, genero } = unidadDe(unidadBaseProducto(prod));
  const puedes = cantidadDeProducto(libre, prod);
  return (
    <>
      <CampoDecimal
        foco
        clave="cantidad"
        etiqueta={`${label} ${genero === 'f' ? 'perdidas' : 'perdidos'}`}
        pista={`Quedan ${puedes} disponibles.`}
        placeholder="0"
        datos={datos}
        set={set}
      />
      <AvisoDeCantidad escrito={datos.cantidad} producto={prod} />
      {cantidad > 0 && !pasada && (
        <BloqueDatos>
          <RenglonDato etiqueta="Lo que se pierde" valor={formatearPesos(perdida)} tono="bad" />
          <RenglonDato etiqueta="Quedarían en existencia" valor={cantidadDeProducto(queda, prod)} />
        </BloqueDatos>
      )}
      {apartado > 0 && (
        <AvisoDePaso>
          {cantidadDeProducto(apartado, prod)} están apartados en el ticket abierto: puedes mermar {puedes}.
        </AvisoDePaso>
      )}
      {pasada && (
        <AvisoDePaso alto>
          Solo puedes mermar {puedes} de {prod?.nombre}.
        </AvisoDePaso>
      )}
    </>
  );
}

export const PASOS_MERMA: readonly PasoFlujo<DatosMerma, MermaDerivada>[] = [
  {
    id: 'producto',
    titulo: '¿Qué se echó a perder?',
    ayuda: 'Solo salen los que tienen existencia: no se puede mermar lo que ya no está.',
    // Skipped when the flow starts with a known product.
    aplica: (_, { prod }) => !prod,
    completo: (_, { prod }) => prod !== null,
    Campo: QueSePerdio,
  },
  {
    id: 'cantidad',
    titulo: '¿Cuánto se perdió?',
    ayuda: 'Lo que ya no se puede vender. Sale del inventario y del bolsillo.',
    aplica: () => true,
    // Reads the derived cantidad, not the typed text, and follows the condition that shows the
    // loss figures: 0 or more than libre keeps the step open.
    completo: (_, { cantidad, pasada }) => cantidad > 0 && !pasada,
    Campo: CuantoSePerdio,
  },
  {
    id: 'motivo',
    titulo: '¿Por qué se perdió?',
    ayuda: 'Sin motivo, en el corte esto parece dinero faltante y la culpa cae en el cajero.',
    aplica: () => true,
    // An empty string stands for no reason chosen, and a loss cannot be completed without one.
    completo: ({ motivo }) => motivo !== '',
    Campo: ({ datos, set }) => (
      <ElegirTexto
        valores={MOTIVOS_MERMA_BREVES}
        valor={datos.motivo}
        onElegir={(motivo) => set({ motivo })}
      />
    ),
  },
];
