import { comoRegistro } from '../../base/registro.ts';
import { type Dicho, leerDicho } from '../../reglas/palabras/dicho.ts';
import { soloLaUltimaOrden } from '../../reglas/palabras/ultimaOrden.ts';
import type { AccionIA } from '../../state/ia/tipos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { rechazoPorRegla, TODAVIA_NO } from './abrirFlujo.ts';
import { seArrepintio } from './manejadores/contradicciones.ts';
import { DE_DINERO } from './manejadores/deDinero.ts';
import { DE_LA_CUENTA } from './manejadores/deLaCuenta.ts';
import { DE_LA_TIENDA } from './manejadores/deLaTienda.ts';
import { DE_MERCANCIA } from './manejadores/deMercancia.ts';
import { sinLoQueNoFue } from './manejadores/deQueEsCadaCifra.ts';
import { reescribirAccion } from './reescribir.ts';
import type { Manejador, ResultadoDespacho } from './tipos.ts';

/** Un mapa, porque el nombre lo escribe un modelo. */
export const HERRAMIENTAS: ReadonlyMap<string, Manejador> = new Map(
  Object.entries({ ...DE_MERCANCIA, ...DE_DINERO, ...DE_LA_TIENDA, ...DE_LA_CUENTA }),
);

/**
 * Lo que el modelo, o el menú de herramientas, quiere hacer: se revisa contra lo que la persona dijo (`dicho`; el menú no
 * lo lleva) y se abre su tarea. Nunca falla y nunca escribe en la tienda: eso pasa al autorizar.
 */
export function despacharHerramienta(
  tienda: ValorTienda,
  pedida: AccionIA,
  { dicho }: { dicho?: string | Dicho | null } = {},
): ResultadoDespacho {
  let herramienta: unknown;
  try {
    const loDicho = sinLoQueNoFue(soloLaUltimaOrden(leerDicho(dicho)));
    const recibida = { ...pedida, argumentos: comoRegistro(comoRegistro(pedida).argumentos) };
    const accion = reescribirAccion(recibida, loDicho) ?? recibida;
    if (seArrepintio(loDicho, accion)) return rechazoPorRegla('De acuerdo, no cambié nada.');
    herramienta = accion.herramienta;
    const manejar = HERRAMIENTAS.get(accion.herramienta);
    if (manejar) return manejar(tienda, accion.argumentos, loDicho);
    console.warn('[despachador] herramienta desconocida:', herramienta);
    return TODAVIA_NO;
  } catch (error) {
    console.error('[despachador] falló', herramienta, error);
    return rechazoPorRegla(
      'Algo salió mal al hacer ese cambio, así que no lo apliqué. Inténtalo desde la pantalla.',
    );
  }
}
