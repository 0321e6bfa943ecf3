import { onAuthStateChanged } from '@firebase/auth';
import { codigoDe } from '../errorDeNube.ts';
import { abrirDiario, type Lote } from '../repositorio/diario.ts';
import { Salida } from '../repositorio/salida.ts';
import type { Conexion } from '../repositorio/tipos.ts';
import { obtenerAuth, obtenerDbDirecta } from './conexion.ts';
import { crearTestigo, salirDeDudas } from './diarioPerdido.ts';
import { anotarLoGuardado, anotarLoRecordado } from './disco.ts';
import { reportarDeLosDatos } from './fallas.ts';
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
    pedirOtroPase: () => obtenerAuth().currentUser?.getIdToken(true),
    alNegar: contarLaNegada,
    diario: abrirDiario(`tarvi.diario.${tiendaId}`, crearTestigo(tiendaId)),
  });
  abierta = { tiendaId, salida };
  void salirDeDudas(tiendaId, salida);
  return salida;
}

function contarLaNegada({ escrituras }: Lote, error: unknown): void {
  reportarDeLosDatos(
    'La nube no acepta una venta: se queda en la computadora y se manda otra vez',
    [codigoDe(error), ...escrituras.map(({ campo, id }) => `${campo}/${id}`)].join('\n'),
  );
}
