/*
 * Asks a device for everything it can tell, queues the answer as a record for support and raises a
 * mild incident carrying its folio. `interrogarAparato` does that work and returns a failure
 * instead of throwing when the record cannot be prepared. `interrogarConAvance` wraps it for
 * screens, publishing progress and marking the device as busy in a shared live value. Other
 * components read that mark through `useSeInterroga` to keep off its port.
 */
import type {
  Aparato,
  AvanceDeteccion,
  CodigoAparato,
  ConexionAparato,
  ResultadoAparato,
} from '../../base/tipos/aparatos.ts';
import { reportarIncidencia } from '../incidencias/subirIncidencias.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { leerAjustesAparatos } from './ajustes.ts';
import { conexionCajon, conexionTicketera, pedidoBascula } from './listos.ts';
import { conAvance } from './ordenes.ts';
import { type FallaDeAparato, pedirAAparatos } from './puente.ts';
import { ajustesParaSoporte, anotarReporteEnviado } from './reportes.ts';
import type { AjustesAparatos } from './sanearAjustes.ts';

/** Lo que se sabe del aparato que soporte va a agregar. */
export type ReporteDeAparato = ResultadoAparato<{
  folio: string;
  nombre: string | null;
  via: string | null;
}>;

/**
 * The drawer may resolve to the ticketera's connection, because `conexionCajon` falls back to it
 * unless the drawer has its own serial port.
 */
const CONEXION: Record<Aparato, (ajustes: AjustesAparatos) => ConexionAparato> = {
  ticketera: ({ ticketera }) => conexionTicketera(ticketera),
  cajon: conexionCajon,
  bascula: ({ bascula }) => pedidoBascula(bascula).conexion,
};

/** Le pregunta al aparato todo lo que sabe contestar, y eso le llega a soporte. */
export async function interrogarAparato(
  aparato: Aparato,
  { motivo, quePaso = '' }: { motivo: CodigoAparato; quePaso?: string },
  alProgreso?: (avance: AvanceDeteccion) => void,
  ajustes = leerAjustesAparatos(),
): Promise<ReporteDeAparato> {
  const conexion = CONEXION[aparato](ajustes);
  const respuesta = await conAvance(alProgreso, () =>
    pedirAAparatos('interrogar', { aparato, conexion, motivo, quePaso }),
  );
  if (!respuesta.ok) return respuesta;
  try {
    // Loaded only once the device has answered. A failed load lands in the `catch` and becomes
    // `NoSePudo`.
    const { encolarFicha, resumenDeFicha } = await import('../fichasAparatos/index.ts');
    // `configuracion` is written after the spread, so it replaces any field of that name in the
    // reply.
    const ficha = { ...respuesta.ficha, configuracion: ajustesParaSoporte(aparato, ajustes) };
    const folio = encolarFicha(ficha);
    // Without a folio there is nothing for support to look up, so neither the incident nor the
    // sent mark is made.
    if (!folio) return NO_SE_PUDO;
    const { nombre, via } = ficha;
    reportarIncidencia({
      gravedad: 'leve',
      tipo: 'aparato',
      donde: `Aparatos › ${aparato}`,
      mensaje: `No está en el catálogo · ${aparato}: ${motivo}${nombre ? ` («${nombre}»)` : ''}`,
      pila: `folio: ${folio}\n${resumenDeFicha(ficha)}`,
    });
    anotarReporteEnviado({ aparato, codigo: motivo, folio });
    return { ok: true, folio, nombre, via };
  } catch {
    return NO_SE_PUDO;
  }
}

const NO_SE_PUDO: FallaDeAparato = { ok: false, codigo: 'NoSePudo' };

/** El reporte como lo sigue la pantalla: mientras se prepara, y al final. */
export type EstadoDelReporte = { preparando: true; paso?: number } | ReporteDeAparato;

const interrogados = crearValorVivo<readonly Aparato[]>(() => []);

/** Quien lo use mientras tanto encontraría ocupado su puerto, y dejaría el reporte a medias. */
export const useSeInterroga = (aparato: Aparato): boolean => useValorVivo(interrogados).includes(aparato);

export async function interrogarConAvance(
  aparato: Aparato,
  motivo: CodigoAparato,
  quePaso: string,
  poner: (estado: EstadoDelReporte) => void,
): Promise<ReporteDeAparato> {
  poner({ preparando: true });
  // A new array is set instead of changing the current one, and other devices being questioned
  // stay in it.
  interrogados.poner([...interrogados.ahora(), aparato]);
  const reporte = await interrogarAparato(aparato, { motivo, quePaso }, ({ paso }) =>
    poner({ preparando: true, paso }),
  );
  // The device is released before the final state is published, so a screen reacting to the report
  // no longer finds it marked as busy.
  interrogados.poner(interrogados.ahora().filter((otro) => otro !== aparato));
  poner(reporte);
  return reporte;
}
