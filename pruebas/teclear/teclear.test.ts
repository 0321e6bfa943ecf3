/*
 * Runs a seeded series of random tasks against the real page and, after each one, waits until the
 * shop's figures equal those of the Libro. The book and the drawer both start from 300, and
 * neither is reset between tasks, so a difference shows up at the task that caused it.
 */
import { expect } from 'vitest';
import { crearAzar } from '../../src/reglas/demo/azar.ts';
import { prueba } from '../ayudas/prueba.ts';
import { Libro } from './libro.ts';
import { PACIENCIA_MS, Persona } from './persona.ts';
import { TAREAS } from './tareas.datos.ts';
import { llenarTienda, loQueQuedo } from './tienda.ts';

// La forma corta. Para correrla larga, o repetir una que falló: npm run teclear -- --semilla 7 --tareas 300 --lenta 4
const { SEMILLA = '7', TAREAS: CUANTAS = '12', LENTA = '1' } = process.env;

prueba(
  `lo que se teclea sin mirar queda como en el libro (semilla ${SEMILLA}, ${LENTA}x)`,
  // La forma corta se repite como las demás; de la larga se quiere la falla.
  { timeout: 24 * 3_600_000, retry: process.env.SEMILLA ? 0 : 1 },
  async ({ abrir }) => {
    const caja = await abrir({ banco: 'vacia&cerrada' });
    await llenarTienda(caja);
    const sesion = await caja.pagina.context().newCDPSession(caja.pagina);
    await sesion.send('Emulation.setCPUThrottlingRate', { rate: Number(LENTA) });
    const libro = new Libro();
    const persona = new Persona(caja);
    libro.dinero(300);
    await persona.hacer(['F6 300 Enter'], crearAzar(Number(SEMILLA)));
    for (let tarea = 1; tarea <= Number(CUANTAS); tarea++) {
      // Each task gets its own seed, so one can't shift the draws of the next: with seed 7, task 1
      // uses 7000022 and task 2 uses 7000023.
      const azar = crearAzar(Number(SEMILLA) * 1_000_003 + tarea);
      const nombre = azar.elemento(Object.keys(TAREAS));
      persona.hizo.push(`\n${tarea}. ${nombre}:`);
      try {
        await persona.hacer(TAREAS[nombre]!(libro, azar), azar);
        await expect.poll(() => loQueQuedo(caja), { timeout: PACIENCIA_MS }).toEqual(libro.cuentas());
      } catch (falla) {
        // Each task's heading begins with a line break, so the last five pieces are the failing
        // task and up to four before it.
        const teclas = persona.hizo.join(' | ').split('\n').slice(-5).join('\n');
        throw new Error(`Semilla ${SEMILLA}, tarea ${tarea}. ${(falla as Error).message}\n${teclas}`, {
          cause: falla,
        });
      }
    }
  },
);
