import { escribirPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../../../base/tipos/comunes.ts';
import type { MermaTecleada } from '../../../../reglas/existencias/formularioDeMerma.ts';
import { precioDeCantidad } from '../../../../reglas/existencias/valor.ts';
import { Campo } from '../../../piezas/controles/Campo.tsx';
import { ChipDeOpcion } from '../../../piezas/controles/Opciones.tsx';
import { CampoDinero } from '../../../piezas/dinero/CampoDinero.tsx';
import type { Poner } from '../../../piezas/ventanas/useCaptura.ts';

interface Propiedades {
  prod: Producto;
  cantidad: Cantidad;
  c: MermaTecleada;
  poner: Poner<MermaTecleada>;
  cajaAbierta: boolean;
}

/** Lo que alguien se comió o regaló lo absorbe la tienda o lo paga él. */
export const QuienPoneElDinero = ({ prod, cantidad, c, poner, cajaAbierta }: Propiedades) => (
  <>
    <h5 className="mov-pregunta">¿Quién pone ese dinero?</h5>
    {/* biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila */}
    <div className="opts" role="group" aria-label="¿Quién pone ese dinero?">
      <ChipDeOpcion elegido={c.quien === 'tienda'} onClick={() => poner({ quien: 'tienda' })}>
        Lo absorbe la tienda
      </ChipDeOpcion>
      <ChipDeOpcion
        elegido={c.quien === 'pongo'}
        disabled={!cajaAbierta}
        onClick={() => poner({ quien: 'pongo' })}
      >
        Yo pongo el dinero
        {!cajaAbierta && <small>caja cerrada</small>}
      </ChipDeOpcion>
    </div>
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
