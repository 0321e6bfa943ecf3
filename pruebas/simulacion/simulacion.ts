import { crearAzar } from '../../src/reglas/demo/azar.ts';
import { pausa } from './equipo.ts';
import { sortearPercance } from './percances.ts';
import { SORTEO } from './sorteo.ts';
import { Sucursal } from './sucursal.ts';
import { type Copia, cambiarDeTurno, contarAlVolver, respaldar } from './turnos.ts';

export interface Jornada {
  semilla: number;
  pasos: number;
  computadoras?: number;
  anotar?: (renglon: string) => void;
}

/**
 * Varias computadoras de una tienda hacen de todo a la vez, con internet y sin él, apagándose y volviendo.
 * De vez en cuando se juntan: todas, y la nube, deben decir lo que dice el libro. Lo que se hace en cada paso
 * sale solo de la semilla y del número de paso.
 */
export async function simular({ semilla, pasos, computadoras = 2, anotar }: Jornada) {
  /** Cada cuántos pasos se juntan todas y se revisan los libros. */
  const cadaCuanto = Math.min(60, Math.ceil(pasos / 2));
  const ultimas: string[] = [];
  let paso = 0;
  let copia: Copia | null = null;
  const sucursal = await Sucursal.abrir(`simulada-${semilla}`, computadoras, (que) => {
    ultimas.push(`${paso} ${que}`);
    if (ultimas.length > 400) ultimas.shift();
    anotar?.(`${paso} ${que}`);
  });
  try {
    await sucursal.juntar();
    for (paso = 1; paso <= pasos; paso++) {
      const azar = crearAzar(semilla * 1_000_003 + paso);
      const i = azar.entero(0, computadoras - 1);
      const percance = sortearPercance(azar);
      sucursal.pasar(azar.entero(0, 400_000));
      if (percance) await percance(sucursal, i, azar);
      else await sucursal.actuar(i, azar.elemento(SORTEO), azar);
      // A veces lo siguiente pasa enseguida, a veces con la respuesta en camino, a veces ya llegó.
      const espera = azar.elemento([null, null, 0, 0, 2, 25]);
      if (espera !== null) await pausa(espera);
      if (paso % cadaCuanto !== 0) continue;
      if (computadoras > 1) await contarAlVolver(sucursal, azar);
      await sucursal.juntar();
      await cambiarDeTurno(sucursal, azar, { copia, deVacaciones: paso === cadaCuanto });
      if (azar.numero() < 0.5) {
        await sucursal.juntar();
        copia = respaldar(sucursal, sucursal.equipo(i));
      }
    }
    await sucursal.juntar();
    return { ventas: sucursal.equipo(0).t().ventas.length };
  } catch (error) {
    const mensaje = error instanceof Error ? error.message : String(error);
    throw new Error(
      `Semilla ${semilla}, paso ${paso}:\n${mensaje}\n\nLo último que pasó:\n${ultimas.slice(-cadaCuanto).join('\n')}`,
      { cause: error },
    );
  } finally {
    await sucursal.cerrar();
  }
}
