/*
 * Asks who covers the value of something eaten or given away, and keeps the answer in the draft
 * the window owns. The chips write `quien` through `poner`; once it is 'pongo', a second field
 * appears for the amount and writes `puesto`. Nothing is stored here, so what is on screen follows
 * from the draft, the quantity and whether the till is open.
 */
import { escribirPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import type { BorradorDeMerma } from '../../../../reglas/existencias/borradorDeMerma.ts';
import { precioDeCantidad } from '../../../../reglas/existencias/valor.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { Chips } from '../../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../../componentes/controles/Pregunta.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import type { Poner } from '../../../componentes/ventanas/useCaptura.ts';

interface Propiedades {
  prod: Producto;
  /**
   * At 0 or less the amount field has no suggestion and starts empty.
   */
  cantidad: Cantidad;
  /**
   * While `puesto` is null or undefined the field shows the computed price, without writing it to
   * the draft. Deleting the text leaves '', which `??` respects, so the suggestion does not come
   * back while someone is clearing the field.
   */
  c: BorradorDeMerma;
  poner: Poner<BorradorDeMerma>;
  cajaAbierta: boolean;
}

/** Lo que alguien se comió o regaló lo absorbe la tienda o lo paga él. */
export const QuienPoneElDinero = ({ prod, cantidad, c, poner, cajaAbierta }: Propiedades) => (
  <>
    <Pregunta titulo="¿Quién pone ese dinero?">
      <Chips
        nombre="¿Quién pone ese dinero?"
        opciones={[
          { id: 'tienda', titulo: 'Lo absorbe la tienda' },
          {
            id: 'pongo',
            titulo: 'Yo pongo el dinero',
            disabled: !cajaAbierta,
            nota: cajaAbierta ? undefined : 'caja cerrada',
          },
        ]}
        elegida={c.quien}
        alElegir={(quien) => poner({ quien })}
      />
    </Pregunta>
    {c.quien === 'pongo' && (
      <Campo label="¿Cuánto pones?">
        <CampoDinero
          autoFocus
          value={c.puesto ?? (cantidad > 0 ? escribirPesos(precioDeCantidad(prod, cantidad)) : '')}
          onChange={({ target }) => poner({ puesto: target.value })}
        />
      </Campo>
    )}
  </>
);
