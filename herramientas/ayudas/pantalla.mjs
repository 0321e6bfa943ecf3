/*
 * Decides whether a window can open by connecting to the display server the environment names,
 * Wayland first and then X11.
 */
import { connect } from 'node:net';
import { join } from 'node:path';

/** Si en esta sesión se puede abrir una ventana: la variable puede quedar escrita sin que haya nadie. */
export async function hayPantalla() {
  if (process.platform !== 'linux') return true;
  const { DISPLAY, WAYLAND_DISPLAY, XDG_RUNTIME_DIR = '' } = process.env;
  if (WAYLAND_DISPLAY && (await contesta({ path: join(XDG_RUNTIME_DIR, WAYLAND_DISPLAY) }))) return true;
  // `:0` gives an empty host and number 0, so local sockets are tried; `localhost:10.0` leads to
  // port 6010.
  const [, maquina, numero] = /^(.*):(\d+)/.exec(DISPLAY ?? '') ?? [];
  if (numero === undefined) return false;
  if (maquina) return contesta({ host: maquina, port: 6000 + Number(numero) });
  const enchufe = `/tmp/.X11-unix/X${numero}`;
  // The leading null byte names a Linux abstract socket, which has no file.
  return (await contesta({ path: enchufe })) || contesta({ path: `\0${enchufe}` });
}

function contesta(destino) {
  // The first event settles the answer; two seconds of silence count as no.
  return new Promise((cumplir) => {
    const conexion = connect(destino);
    const decir = (respuesta) => {
      conexion.destroy();
      cumplir(respuesta);
    };
    conexion.once('connect', () => decir(true));
    conexion.once('error', () => decir(false));
    conexion.setTimeout(2000, () => decir(false));
  });
}
