/*
 * Puts App inside the error boundary, the motion layer and the data layer. When drawing fails, the
 * boundary passes the error to reportar and shows a dialog from which the person can send the
 * report or reload. PuertaLegal sits beside the data layer, so it does not depend on the data
 * having arrived.
 */
import { App } from './App.tsx';
import {
  CORREO_SOPORTE,
  leerCola,
  reportarIncidencia,
  subirIncidencias,
  zonaActual,
} from './state/incidencias/incidencias.ts';
import { EntornoDatos } from './state/publicar/EntornoDatos.tsx';
import { pedirRecuperacion } from './state/recuperacion/registro.ts';
import { Movimiento } from './ui/componentes/movimiento/Movimiento.tsx';
import { DialogoDeFalla } from './ui/marco/DialogoDeFalla.tsx';
import { EsperaDeDatos } from './ui/marco/EsperaDeDatos.tsx';
import { LimiteDeErrores } from './ui/marco/LimiteDeErrores.tsx';
import { PuertaLegal } from './ui/marco/legal/PuertaLegal.tsx';

/** Lo que tarda en verse que el botón obedeció. */
const ANTES_DE_RECARGAR_MS = 160;

function reportar(error: unknown, donde: string, componentes: string): void {
  // Sin pantalla no hay cómo cerrar la sesión: que al menos la ventana se pueda cerrar.
  window.app?.sesion.estado(false);
  // Anything can be thrown: throw 'x' gives message 'x' and an empty stack, which the filter below
  // leaves out.
  const { message, stack } = error instanceof Error ? error : { message: String(error), stack: '' };
  reportarIncidencia({
    gravedad: 'grave',
    tipo: 'pantalla',
    donde,
    mensaje: message,
    pila: [stack, componentes].filter(Boolean).join('\n--- componentes ---\n'),
  });
}

/**
 * Success means the queue ended up empty, so one incident still waiting gives false.
 */
async function enviarReporte(): Promise<boolean> {
  await subirIncidencias();
  return leerCola().length === 0;
}

/**
 * The recovery request goes first because the reload discards this page.
 */
function cargarDeNuevo(donde: string): void {
  pedirRecuperacion(donde);
  setTimeout(() => location.reload(), ANTES_DE_RECARGAR_MS);
}

export const Raiz = () => (
  <LimiteDeErrores
    lugarActual={() => zonaActual().donde}
    alFallar={reportar}
    dibujarFalla={(donde) => (
      <DialogoDeFalla
        donde={donde}
        correoSoporte={CORREO_SOPORTE}
        enviarReporte={enviarReporte}
        cargarDeNuevo={() => cargarDeNuevo(donde)}
      />
    )}
  >
    <Movimiento>
      <EntornoDatos dibujarEspera={(error) => <EsperaDeDatos error={error} />}>
        <App />
      </EntornoDatos>
      <PuertaLegal />
    </Movimiento>
  </LimiteDeErrores>
);
