/*
 * Runs the manager over real system serial ports, with simulated devices at the far end.
 * `enchufar` serves a device over TCP and has `socat` join it to a pseudo-terminal linked as COM9
 * in a temporary folder, which is the working directory during the test. It also notes the cables
 * and servers that `afterEach` has to take down. Without `socat` the whole group is skipped.
 */
import { type ChildProcess, spawn, spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import {
  type AparatoSimulado,
  crearBasculaSimulada,
  crearColaSimulada,
  crearTicketeraSimulada,
  servirEnRed,
} from '../aparatos-simulados/index.ts';
import { FAMILIAS } from './familias.prueba.ts';
import { crearGestor } from './index.ts';

/** `socat` hace un puerto serie de verdad para el sistema, con un aparato simulado del otro lado. */
const haySocat = spawnSync('socat', ['-V']).status === 0;

describe.skipIf(!haySocat)('por un puerto serie del sistema (pide socat)', () => {
  // Shared by all the tests in the group, so it has to work again after each `cerrarTodo`.
  const gestor = crearGestor({ cola: crearColaSimulada() });
  // The working directory belongs to the whole process, so it is kept here to be restored.
  const antes = process.cwd();
  let carpeta: string;
  let cables: ChildProcess[] = [];
  let servidores: Awaited<ReturnType<typeof servirEnRed>>[] = [];

  beforeEach(() => {
    carpeta = mkdtempSync(join(tmpdir(), 'tarvi-serie-'));
    // El puerto se llama COM9 en la carpeta desde la que se abre.
    process.chdir(carpeta);
  });
  afterEach(async () => {
    // The manager lets go of the port before the cable behind it is cut.
    await gestor.cerrarTodo();
    for (const cable of cables) cable.kill();
    await Promise.all(servidores.map(({ cerrar }) => cerrar()));
    cables = [];
    servidores = [];
    // Leaves the folder before deleting it, since some systems refuse to remove the current
    // directory.
    process.chdir(antes);
    rmSync(carpeta, { recursive: true });
  });

  async function enchufar(aparato: AparatoSimulado): Promise<ChildProcess> {
    const servidor = await servirEnRed(aparato);
    const cable = spawn('socat', ['pty,raw,echo=0,link=COM9', `tcp:127.0.0.1:${servidor.puerto}`]);
    servidores.push(servidor);
    cables.push(cable);
    // `spawn` returns before `socat` has made the link, and opening COM9 too early would fail as a
    // missing port.
    await expect.poll(() => existsSync('COM9')).toBe(true);
    return cable;
  }

  it.each(FAMILIAS)('pesa con una báscula %s', async (peticion, formato, pide, forma) => {
    const modo = pide ? 'peticion' : 'continuo';
    await enchufar(crearBasculaSimulada({ modo, formato, pide, kg: 1.25 }));
    const conexion = { tipo: 'serie', com: 'COM9', ...forma };
    expect(await gestor.pesar({ conexion, peticion })).toMatchObject({ ok: true, kg: 1.25 });
  });

  it('imprime preguntando antes, y dice cuando ya no hay puerto', async () => {
    const ticketera = crearTicketeraSimulada({ pausa: 20 });
    const cable = await enchufar(ticketera);
    const conexion = { tipo: 'serie', com: 'COM9' };
    const carga = { conexion, documento: { lineas: [{ t: 'texto', texto: 'Año' }] } };
    expect(await gestor.imprimir(carga)).toEqual({ ok: true });
    // Printing can resolve while bytes are still crossing the cable, hence the poll. The ñ shows
    // that the accent encoding survives the whole trip.
    await expect.poll(() => ticketera.trabajos[0]?.lineas[0]?.texto).toBe('Año');
    // The last entry belongs to the print itself, so the state question sits just before it.
    expect(gestor.leerBitacora().sucesos.at(-2)).toMatchObject({ accion: 'estado', rx: '121212' });

    cable.kill();
    await expect.poll(() => existsSync('COM9')).toBe(false);
    // The manager may still hold the port open from the first ticket. A failed attempt makes it
    // let go, and a later one then finds that the port is gone, so each poll prints anew.
    await expect.poll(() => gestor.imprimir(carga)).toMatchObject({ ok: false, codigo: 'PuertoNoExiste' });
  });

  it('una báscula desenchufada sigue pesando cuando se vuelve a enchufar', async () => {
    const bascula = crearBasculaSimulada({ kg: 1, cada: 20 });
    const cable = await enchufar(bascula);
    // A function and not a value, so that each poll reads the log afresh.
    const ultimo = () => gestor.leerBitacora(1).sucesos[0];
    await gestor.escuchar({ conexion: { tipo: 'serie', com: 'COM9' } });
    await expect.poll(ultimo).toMatchObject({ accion: 'lectura', kg: 1 });
    cable.kill();
    await expect.poll(ultimo, { timeout: 8000 }).toMatchObject({ accion: 'cayo' });
    await expect.poll(() => existsSync('COM9')).toBe(false);
    await enchufar(bascula);
    // Nobody calls `escuchar` again: the reading has to return because the manager reopened the
    // port by itself. The long timeout leaves room for that.
    await expect.poll(ultimo, { timeout: 8000 }).toMatchObject({ accion: 'lectura', kg: 1 });
  }, 20_000);
});
