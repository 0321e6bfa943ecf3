import { entreHoras } from '../../reglas/ventas/porHora.ts';
import { totalesPorMetodo } from '../../reglas/ventas/resumen.ts';
import { consulta } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

export type Ventas = ReturnType<typeof crearVentas>;

/** Las ventas hechas, por periodo. Solo las recientes están cargadas: las demás se traen cuando alguien las pide. */
export function crearVentas(nucleo: Nucleo) {
  const { fuente, leer } = nucleo;

  /** Todas las ventas del turno abierto deben estar cargadas, aunque lleve meses sin cerrarse. */
  function alcanzarTurno(): void {
    const { abierta, desde } = leer('caja');
    const alcance = fuente.alcance();
    if (abierta && desde && alcance && desde < alcance.desde) void fuente.ampliar(desde);
  }

  function ventasEnRango(desde: Date, hasta: Date) {
    const alcance = fuente.alcance();
    // Después de contestar: una pregunta no cambia nada mientras se dibuja la pantalla.
    if (alcance && desde < alcance.desde) queueMicrotask(() => void fuente.ampliar(desde));
    return entreHoras(nucleo.ventas(), desde, hasta);
  }
  const leeVentas = () => [nucleo.ventas(), fuente.alcance()?.desde];

  return {
    valores: {
      ventas: nucleo.ventas,
      resumenes: nucleo.resumenes,
      historialVentas: () => fuente.alcance(),
      /** La tienda ya abrió, y lo que no hace falta para cobrar sigue llegando. */
      llegando: () => fuente.faltan().size > 0,
    },
    consultas: {
      ventasEnRango: consulta(leeVentas, ventasEnRango),
      pagosEnRango: consulta(leeVentas, (desde: Date, hasta: Date) =>
        totalesPorMetodo(ventasEnRango(desde, hasta)),
      ),
    },
    acciones: { asegurarHistorial: (desde: Date) => fuente.ampliar(desde) },
    empezar(): () => void {
      alcanzarTurno();
      return nucleo.suscribir(alcanzarTurno);
    },
  };
}
