import { createReadStream, statSync } from 'node:fs';
import { createServer } from 'node:http';
import { extname, join, normalize } from 'node:path';

const TIPOS = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
  '.mp3': 'audio/mpeg',
  '.wav': 'audio/wav',
};

/** Muestra una carpeta a los navegadores de esta computadora y devuelve su dirección. */
export function servir(carpeta, puerto) {
  const servidor = createServer((peticion, respuesta) => {
    // `normalize` sobre una ruta absoluta no deja subir más arriba de la carpeta.
    let ruta;
    try {
      ruta = normalize(decodeURIComponent(new URL(peticion.url, 'http://aqui').pathname));
    } catch {
      return respuesta.writeHead(400).end();
    }
    const archivo = join(carpeta, ruta.endsWith('/') ? `${ruta}index.html` : ruta);
    if (!statSync(archivo, { throwIfNoEntry: false })?.isFile()) return respuesta.writeHead(404).end();
    respuesta.writeHead(200, { 'Content-Type': TIPOS[extname(archivo)] ?? 'application/octet-stream' });
    createReadStream(archivo).pipe(respuesta);
  });
  return new Promise((cumplir, fallar) => {
    const escuchar = (numero) => servidor.listen(numero, '127.0.0.1');
    // El navegador guarda los datos por dirección: se usa siempre el mismo puerto mientras esté libre.
    servidor.once('error', (error) => {
      if (error.code !== 'EADDRINUSE') return fallar(error);
      servidor.once('error', fallar);
      escuchar(0);
    });
    servidor.once('listening', () => {
      // Vive lo que el programa que lo abrió: no lo detiene.
      servidor.unref();
      cumplir(`http://127.0.0.1:${servidor.address().port}/`);
    });
    escuchar(puerto);
  });
}
