import { type ChildProcess, spawn } from 'node:child_process';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { ErrorDeAparato } from '../aparatos-nucleo/index.ts';
import { motivoDe } from '../escritorio.ts';
import guion from './cola-de-impresion.ps1?raw';

export interface OpcionesDeCola {
  /** Donde se escribe el guion. */
  carpeta?: string;
  plazoArranque?: number;
  plazoTrabajo?: number;
}

const ARCHIVO = 'tarvi-cola-de-impresion.ps1';
/** Sin esta marca, el PowerShell de Windows lee el guion en la tabla de letras de la computadora. */
const MARCA_UTF8 = '\ufeff';
const ULTIMO_ERROR = 400;

interface Pendiente {
  cumplir(respuesta: string): void;
  fallar(error: ErrorDeAparato): void;
}

const sinCola = (detalle: string) => new ErrorDeAparato('SinColaDeWindows', detalle);

/**
 * El PowerShell de Windows, abierto una vez para toda la jornada: arrancarlo tarda un segundo, y el cajón
 * tiene que abrir en cada venta. Se le habla por renglones: "número|petición" y contesta "número|respuesta".
 */
export function crearProceso({
  carpeta = tmpdir(),
  plazoArranque = 25_000,
  plazoTrabajo = 15_000,
}: OpcionesDeCola = {}) {
  let proceso: ChildProcess | null = null;
  /** El último que se abrió, aunque todavía no esté listo. */
  let abierto: ChildProcess | null = null;
  let arranque: Promise<ChildProcess> | null = null;
  let ultimoNumero = 0;
  const pendientes = new Map<number, Pendiente>();

  const soltarPendientes = (error: ErrorDeAparato) => {
    for (const { fallar } of pendientes.values()) fallar(error);
    pendientes.clear();
  };

  const contestar = (renglon: string) => {
    const corte = renglon.indexOf('|');
    if (corte < 0) return;
    const numero = Number(renglon.slice(0, corte));
    // Si ya no está, la respuesta llegó tarde y a nadie le sirve.
    pendientes.get(numero)?.cumplir(renglon.slice(corte + 1).trim());
    pendientes.delete(numero);
  };

  async function arrancar(): Promise<ChildProcess> {
    if (process.platform !== 'win32') throw new ErrorDeAparato('SoloEnWindows');
    const hijo = await abrirGuion(join(carpeta, ARCHIVO));
    abierto = hijo;

    return new Promise((listo, fallar) => {
      let errores = '';
      const reloj = setTimeout(() => caer('PowerShell no arrancó a tiempo'), plazoArranque);

      const caer = (detalle: string) => {
        clearTimeout(reloj);
        const error = sinCola(detalle);
        fallar(error);
        hijo.kill();
        // Lo que diga al morir uno que ya se soltó no es de los trabajos del nuevo.
        if (proceso !== hijo) return;
        proceso = null;
        soltarPendientes(error);
      };

      hijo.on('error', (error) => caer(motivoDe(error)));
      // Hasta "close" se ha leído todo: lo último que contestó sí cuenta.
      hijo.on('close', (codigo) => caer(`PowerShell terminó (${codigo}) ${errores}`.trim()));
      // Si ya murió, lo cuenta su salida.
      hijo.stdin?.on('error', () => {});
      hijo.stderr?.setEncoding('utf8').on('data', (texto: string) => {
        errores = (errores + texto).slice(-ULTIMO_ERROR);
      });
      porRenglones(hijo, (renglon) => {
        if (renglon.trim() !== 'LISTO') return contestar(renglon);
        clearTimeout(reloj);
        proceso = hijo;
        listo(hijo);
      });
    });
  }

  async function vivo(): Promise<ChildProcess> {
    if (proceso) return proceso;
    arranque ??= arrancar().finally(() => {
      arranque = null;
    });
    return arranque;
  }

  return {
    async pedir(campos: readonly string[], plazo = plazoTrabajo): Promise<string> {
      const hijo = await vivo();
      const numero = ++ultimoNumero;
      return new Promise<string>((cumplir, fallar) => {
        const reloj = setTimeout(() => {
          pendientes.delete(numero);
          fallar(new ErrorDeAparato('SinRespuesta', 'la cola de impresión no contestó'));
        }, plazo);
        pendientes.set(numero, {
          cumplir(respuesta) {
            clearTimeout(reloj);
            cumplir(respuesta);
          },
          fallar(error) {
            clearTimeout(reloj);
            fallar(error);
          },
        });
        hijo.stdin?.write(`${[numero, ...campos].join('|')}\n`);
      });
    },

    cerrar() {
      proceso = null;
      soltarPendientes(sinCola('se cerró'));
      abierto?.stdin?.end();
      abierto?.kill();
    },
  };
}

async function abrirGuion(archivo: string): Promise<ChildProcess> {
  const windows = process.env.SystemRoot || 'C:\\Windows';
  const programa = join(windows, 'System32', 'WindowsPowerShell', 'v1.0', 'powershell.exe');
  const opciones = ['-NoLogo', '-NoProfile', '-NonInteractive', '-ExecutionPolicy', 'Bypass'];
  try {
    await writeFile(archivo, MARCA_UTF8 + guion);
    return spawn(programa, [...opciones, '-File', archivo], { windowsHide: true, stdio: 'pipe' });
  } catch (error) {
    throw sinCola(motivoDe(error));
  }
}

function porRenglones(hijo: ChildProcess, leer: (renglon: string) => void): void {
  let pendiente = '';
  hijo.stdout?.setEncoding('utf8').on('data', (texto: string) => {
    const renglones = (pendiente + texto).split('\n');
    pendiente = renglones.pop() ?? '';
    for (const renglon of renglones) leer(renglon);
  });
}
