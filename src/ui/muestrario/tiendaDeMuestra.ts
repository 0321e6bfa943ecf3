import { MAX_SELECCION } from '../../reglas/productos/seleccion.ts';
import { crearFuenteEnMemoria } from '../../state/tienda/fuente.ts';
import { medioDeLaPagina } from '../../state/tienda/medioDeLaPagina.ts';
import { semillasDeDemostracion } from '../../state/tienda/semillas.ts';
import { crearTienda } from '../../state/tienda/tienda.ts';

const semillas = semillasDeDemostracion();
const { productos: deDemostracion } = semillas;
const productos = typeof deDemostracion === 'function' ? deDemostracion() : deDemostracion;

/** Para ver la lista más larga que se puede armar. */
const repetidos = Array.from({ length: MAX_SELECCION }, (_, i) => productos[i % productos.length]!).map(
  (p, i) => ({
    ...p,
    id: `${p.id}-${i}`,
    nombre: `${p.nombre}, caja ${i + 1}`,
    codigo: `9${i}`.padEnd(13, '0'),
  }),
);

/** La tienda de demostración, con más productos, para las piezas que necesitan una detrás. */
export const TIENDA_DE_MUESTRA = crearTienda(
  crearFuenteEnMemoria({ ...semillas, productos: [...productos, ...repetidos] }),
  medioDeLaPagina,
);
