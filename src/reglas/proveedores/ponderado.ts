import {
  aCentavos,
  aMilesimas,
  aPesos,
  dividirRedondeando,
  importeDeCantidad,
  redondearCantidad,
} from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { Ponderado } from '../../base/tipos/proveedores.ts';

/** El costo promedio de lo que ya había junto con lo que llega. Sin existencia previa vale el costo nuevo. */
export function ponderado(
  producto: Partial<Pick<Producto, 'stock' | 'costo'>>,
  unidades: Cantidad,
  costoTotal: Pesos,
): Ponderado {
  const previas = Math.max(0, aMilesimas(producto.stock));
  const llegan = aMilesimas(unidades);
  const finales = aMilesimas(producto.stock) + llegan;
  const costoC = aCentavos(producto.costo);
  const totalC = aCentavos(costoTotal);
  const nuevoC: Centavos = llegan > 0 ? dividirRedondeando(totalC * 1000, llegan) : 0;
  // Todo en centavos × milésimas: el promedio se redondea una sola vez.
  const promedioC =
    previas > 0 && finales > 0 ? dividirRedondeando(costoC * previas + totalC * 1000, finales) : nuevoC;
  return {
    stockPrevio: redondearCantidad(producto.stock),
    costoPrevio: aPesos(costoC),
    valorPrevio: aPesos(importeDeCantidad(costoC, previas / 1000)),
    stockFinal: finales / 1000,
    costoNuevoUnitario: aPesos(nuevoC),
    promedio: aPesos(promedioC),
    sube: nuevoC > costoC,
    baja: nuevoC < costoC,
    igual: nuevoC === costoC,
  };
}

/**
 * Lo que se queda a deber, en proporción a lo que costó cada renglón. El último toma lo que falte para
 * cuadrar, sin pasar de lo que costó: un renglón regalado no puede deber.
 */
export function repartirCredito(creditoC: Centavos, totalesC: readonly Centavos[]): Centavos[] {
  const sumaC: Centavos = totalesC.reduce((suma, t) => suma + t, 0);
  const porRepartirC: Centavos = Math.min(creditoC, sumaC);
  let faltaC = porRepartirC;
  const partes = totalesC.map((totalC, i) => {
    const proporcion = sumaC > 0 ? dividirRedondeando(porRepartirC * totalC, sumaC) : 0;
    const parteC: Centavos = Math.min(faltaC, totalC, i === totalesC.length - 1 ? faltaC : proporcion);
    faltaC -= parteC;
    return parteC;
  });
  for (let i = partes.length - 1; i >= 0 && faltaC > 0; i--) {
    const cabeC = Math.min(faltaC, totalesC[i]! - partes[i]!);
    partes[i]! += cabeC;
    faltaC -= cabeC;
  }
  return partes;
}
