/*
 * Asks which product was counted and how much there really is. Every edit made through these
 * fields also renews `vista`, the snapshot of what the system said, so the count is compared with
 * the stock of that moment. `queDiceDe` produces that snapshot and also serves the flow's initial
 * data. Only types are imported back from the flow, so the two modules do not depend on each other
 * in a circle at run time.
 */
import { formatearPesos } from '../../base/formatos.ts';
import { cantidadDeProducto } from '../../reglas/productos/unidades.ts';
import { AvisoDePaso, BloqueDatos, RenglonDato } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { CampoDecimal } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import type { ConteoDerivado, DatosConteo } from './conteo.ts';
import { QueProducto } from './QueProducto.tsx';

/** Lo que dice el sistema en este momento. */
export const queDiceDe = (
  productoId: unknown,
  { productos, verExistencia }: Pick<PropiedadesDePaso['ctx'], 'productos' | 'verExistencia'>,
) => {
  // An id that is null or matches no product gives null, and the calculation then falls back to
  // the current stock.
  const contado = productos.find(({ id }) => id === productoId);
  return contado ? verExistencia(contado) : null;
};

type Paso = PropiedadesDePaso<DatosConteo, ConteoDerivado>;

/**
 * Writing the quantity sends it together with a fresh snapshot in a single `set`, so the two never
 * belong to different moments. The difference block stays hidden while the count is unreadable or
 * matches the system, and the loss row appears only when something is missing.
 */
const CuantoHay = ({ datos, set, ctx, d: { prod, sistema, hay, dif, dedazo, perdida } }: Paso) => (
  <>
    <CampoDecimal
      foco
      clave="hay"
      etiqueta="Hay de verdad"
      pista={prod && `El sistema dice ${cantidadDeProducto(sistema, prod)}.`}
      placeholder=""
      datos={datos}
      // Se cuenta "ahora mismo": contra lo que el sistema dice al escribirlo.
      set={(cambios) => set({ ...cambios, vista: queDiceDe(datos.productoId, ctx) })}
    />
    <AvisoDeCantidad escrito={datos.hay} producto={prod} />
    {dedazo && <AvisoDePaso>{dedazo}</AvisoDePaso>}
    {hay !== null && dif !== 0 && (
      <BloqueDatos>
        <RenglonDato
          etiqueta={dif < 0 ? 'Faltan' : 'Sobran'}
          valor={cantidadDeProducto(Math.abs(dif), prod)}
          tono={dif < 0 ? 'bad' : 'ok'}
        />
        {dif < 0 && (
          <RenglonDato etiqueta="Se apunta como merma" valor={formatearPesos(perdida)} tono="bad" />
        )}
      </BloqueDatos>
    )}
  </>
);

export const PASOS_CONTEO: readonly PasoFlujo<DatosConteo, ConteoDerivado>[] = [
  {
    id: 'producto',
    titulo: '¿Qué producto contaste?',
    ayuda: 'Toca el que contaste o pesaste.',
    // Depends on the product being found, so an id that no longer exists asks again.
    aplica: (_, { prod }) => !prod,
    completo: (_, { prod }) => prod !== null,
    // Wraps `set` to renew the snapshot when the product changes; keeping the old one would
    // compare the count with another product's view. Changes that do not carry `productoId` pass
    // through untouched.
    Campo: ({ set, ...paso }) => (
      <QueProducto
        {...paso}
        set={(cambios) =>
          set(
            'productoId' in cambios
              ? { ...cambios, vista: queDiceDe(cambios.productoId, paso.ctx) }
              : cambios,
          )
        }
      />
    ),
  },
  {
    id: 'hay',
    titulo: '¿Cuánto hay de verdad?',
    ayuda: 'Lo que contaste o pesaste en el estante, ahora mismo.',
    aplica: (_, { hay }) => hay === null,
    // Unlike the line above, this one also rejects negatives: with -1 the question is not asked
    // again, but the step is not complete and the flow's objection explains why.
    completo: (_, { hay }) => hay !== null && hay >= 0,
    Campo: CuantoHay,
  },
];
