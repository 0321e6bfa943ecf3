import { cantidadPositiva, cifraPositiva } from '../../../../base/dinero';
import { formatearCantidad } from '../../../../base/formatos';
import type { Producto } from '../../../../base/tipos/catalogo';
import type { Cantidad } from '../../../../base/tipos/comunes';
import { unidadBaseProducto } from '../../../../reglas/productos/unidades';
import { useAparatosListos } from '../../../../state/aparatos';
import { Campo } from '../../../piezas/controles/Campo';
import { Ficha } from '../../../piezas/controles/Ficha';
import { Opciones } from '../../../piezas/controles/Opciones';
import { alDarEnter } from './alDarEnter';
import { Bascula } from './Bascula';
import { cantidadBreve } from './formas';
import { TEXTOS_DE_MEDIDA } from './formas.datos';

interface Propiedades {
  prod: Producto;
  libre: Cantidad;
  cantidad: string;
  /** La persona la escribió: el peso de la báscula ya no la cambia. */
  aMano: boolean;
  escuchar: boolean;
  sinAtajos: boolean;
  alCambiar: (cantidad: string, deLaBascula?: boolean) => void;
  alEntrar: () => void;
}

export function PorCantidad(propiedades: Propiedades) {
  const { prod, libre, cantidad, aMano, escuchar, sinAtajos, alCambiar, alEntrar } = propiedades;
  const { bascula } = useAparatosListos();
  const base = unidadBaseProducto(prod);
  const textos = TEXTOS_DE_MEDIDA[base];
  const escrita = cifraPositiva(cantidad);
  const rapidas = textos.rapidas.filter((n) => n <= libre);
  return (
    <>
      {!sinAtajos && rapidas.length > 0 && (
        <Opciones
          nombre="Cantidades rápidas"
          elegida={escrita === null ? null : String(escrita)}
          alElegir={(texto) => alCambiar(texto)}
          opciones={rapidas.map((n) => ({ id: String(n), label: cantidadBreve(n, base) }))}
        />
      )}
      {bascula && base === 'kilo' && escuchar && (
        <Bascula aMano={aMano} alPesar={(kg) => alCambiar(kg, true)} />
      )}
      <Campo label={textos.campo} hint={`Disponible: ${formatearCantidad(libre, base)}`}>
        <input
          className="input input-lg"
          type="number"
          min={0}
          step={textos.paso}
          inputMode="decimal"
          value={cantidad}
          onChange={(e) => alCambiar(e.target.value)}
          onKeyDown={alDarEnter(alEntrar)}
        />
      </Campo>
      {(cantidadPositiva(cantidad) ?? 0) > libre && (
        <Ficha tono="warn">Solo quedan {formatearCantidad(libre, base)}</Ficha>
      )}
    </>
  );
}
