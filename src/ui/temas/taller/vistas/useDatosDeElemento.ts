import { abrirCuentas, type CuentasTaller } from '../../../../reglas/taller/cuentas.ts';
import { ensenaCostos } from '../../../../reglas/taller/tapado.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useAhora } from '../../../piezas/comunes/useAhora.ts';
import { useCalculoDeTienda } from '../../mesa/vistas/useCalculoDeTienda.ts';

/** Lo que cambia cómo se ve y no sus números. */
const DE_ASPECTO: ReadonlySet<string> = new Set(['x', 'y', 'w', 'h', 'titulo', 'mostrarTitulo']);

/** Los números del elemento; se vuelven a sacar si cambia lo que pide o lo que leyó de la tienda. */
export function useDatosDeElemento<T>(
  el: ElementoLienzo,
  calcular: (cuentas: CuentasTaller, el: ElementoLienzo) => T,
): T {
  const ahora = useAhora('hora');
  const pedido = JSON.stringify(el, (clave, valor) => (DE_ASPECTO.has(clave) ? undefined : valor));
  return useCalculoDeTienda(`${pedido} ${ahora.getTime()}`, (tienda) =>
    calcular(abrirCuentas(tienda, ahora), el),
  );
}

/** Enseña costos o ganancias y quien está no puede verlos. El modo discreto no cuenta: la hoja va al papel. */
export const useTapado = (el: ElementoLienzo): boolean =>
  useStore((t) => !t.puede('verCifras')) && ensenaCostos(el);
