/*
 * Builds the single question used to note down something a customer asked for that was out of
 * stock. The derived value feeds porQueNo, and that one function both draws the warning under the
 * field and holds the step back, so what is read on screen and what counts as complete cannot
 * disagree. When nothing objects but the catalogue has the product at zero, the step shows that
 * instead.
 */
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import type { DatosFaltante, FaltanteDerivado } from './faltante.ts';

/** Por qué eso no va en la lista; null si sí va. */
function porQueNo(d: FaltanteDerivado): string | null {
  if (d.pareceReabasto) {
    return 'Eso suena a mercancía que llega, no a algo que faltó. Si te entregaron un pedido, dime «reabastece …» y te abro el proceso bueno.';
  }
  if (d.pareceCantidad) {
    return 'Lleva una cantidad delante. Esta lista es de productos, no de piezas: escribe solo qué es lo que te faltó.';
  }
  // With no stocked product to name, siLoTienes is null and && hands that null on, which is the
  // answer for "it goes on the list".
  return d.siLoTienes && `${d.siLoTienes} No hace falta apuntarlo.`;
}

function QueTePidieron({ datos, set, d }: PropiedadesDePaso<DatosFaltante, FaltanteDerivado>) {
  const problema = porQueNo(d);
  return (
    <>
      <CampoTexto
        foco
        clave="texto"
        etiqueta="Lo que te pidieron"
        pista="Por ejemplo: servilletas, o refresco de 3 litros."
        placeholder="Producto"
        datos={datos}
        set={set}
      />
      {problema && <AvisoDePaso alto>{problema}</AvisoDePaso>}
      {!problema && d.enCatalogo && (
        <BloqueDatos>
          <RenglonDato etiqueta="Ya lo tienes en el catálogo" valor={d.enCatalogo.nombre} tono="warn" />
          <RenglonDato etiqueta="Existencia" valor="0" tono="bad" />
        </BloqueDatos>
      )}
    </>
  );
}

export const PASOS_FALTANTE: readonly PasoFlujo<DatosFaltante, FaltanteDerivado>[] = [
  {
    id: 'texto',
    titulo: '¿Qué te pidieron y no había?',
    ayuda: 'Solo el producto, sin la cantidad. Es la lista que después decide qué comprar.',
    aplica: () => true,
    // Both tests are needed: a one-letter text may raise no objection at all, while "3 leches" is
    // long enough but is refused for its quantity.
    completo: (_, d) => d.texto.length >= 2 && porQueNo(d) === null,
    Campo: QueTePidieron,
  },
];
