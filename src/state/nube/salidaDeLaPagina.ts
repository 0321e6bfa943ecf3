import { onAuthStateChanged } from '@firebase/auth';
import { reportarIncidencia } from '../incidencias/subirIncidencias.ts';
import { abrirDiario, type Lote } from '../repositorio/diario.ts';
import { Salida } from '../repositorio/salida.ts';
import type { Conexion } from '../repositorio/tipos.ts';
import { obtenerAuth, obtenerDbDirecta } from './conexion.ts';
import { crearTestigo, salirDeDudas } from './diarioPerdido.ts';
import { anotarLoGuardado, anotarLoRecordado } from './disco.ts';
import { codigoDe } from './errores.ts';
import { ahoraEnLaNube, aprenderLaHora } from './reloj.ts';

export const conexionDeLaPagina: Conexion = {
  enLinea: () => navigator.onLine,
  alCambiar(escucha) {
    const dejar = new AbortController();
    for (const suceso of ['online', 'offline']) {
      window.addEventListener(suceso, escucha, { signal: dejar.signal });
    }
    return () => dejar.abort();
  },
  // Lo que dice el navegador cuando él sí lo nota: también Firestore vuelve a escuchar enseguida.
  avisarQueVolvio: () => void window.dispatchEvent(new Event('online')),
};

/** Mientras no se sabe quién es esta computadora, lo que mandara saldría sin nombre, y la nube lo rechazaría. */
const conNombre: Conexion = {
  ...conexionDeLaPagina,
  enLinea: () => conexionDeLaPagina.enLinea() && obtenerAuth().currentUser !== null,
  alCambiar(escucha) {
    const dejarIdentidad = onAuthStateChanged(obtenerAuth(), escucha);
    const dejarConexion = conexionDeLaPagina.alCambiar(escucha);
    return () => {
      dejarIdentidad();
      dejarConexion();
    };
  },
};

let abierta: { tiendaId: string; salida: Salida } | null = null;

/** Por donde sale todo lo que esta computadora le escribe a su tienda. */
export function salidaDe(tiendaId: string): Salida {
  if (abierta?.tiendaId === tiendaId && !abierta.salida.cerrada) return abierta.salida;
  abierta?.salida.cerrar();
  const salida = new Salida({
    tiendaId,
    db: obtenerDbDirecta(),
    conexion: conNombre,
    ahora: ahoraEnLaNube,
    alSaberLaHora: aprenderLaHora,
    alGuardar: anotarLoGuardado,
    alRecordar: anotarLoRecordado,
    alNegar: contarLaNegada,
    diario: abrirDiario(`tarvi.diario.${tiendaId}`, crearTestigo(tiendaId)),
  });
  abierta = { tiendaId, salida };
  void salirDeDudas(tiendaId, salida);
  return salida;
}

function contarLaNegada({ escrituras }: Lote, error: unknown): void {
  reportarIncidencia({
    gravedad: 'grave',
    mensaje: 'La nube no acepta una venta: se queda en la computadora y se manda otra vez',
    pila: [codigoDe(error), ...escrituras.map(({ campo, id }) => `${campo}/${id}`)].join('\n'),
    donde: 'Datos de la tienda',
  });
}
