import { deCorrido } from '../../base/deCorrido.ts';
import type { TotalesPeriodo } from '../../reglas/caja/cifrasPrevias.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { conDescansos, enSeguida } from '../../state/conDescansos.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { diaDeAyer, ultimosDias } from './escritura.ts';

const VALORES = [
  'config',
  'esDueno',
  'discreto',
  'usuario',
  'carrito',
  'totales',
  'caja',
  'resumenCaja',
  'movsDelTurno',
  'cortes',
  'fondoSugerido',
  'productos',
  'productosEnVenta',
  'bajas',
  'reorden',
  'mermas',
  'devoluciones',
  'clientes',
  'dineroEnEspera',
  'proveedores',
  'recepciones',
  'solicitudes',
  'gastos',
  'ingresos',
] as const satisfies (keyof ValorTienda)[];

/** Lo que se cuenta de la tienda, todo del mismo instante: escribirlo tarda, y mientras tanto se sigue vendiendo. */
export type Momento = Pick<ValorTienda, (typeof VALORES)[number] | 'agregadoRango' | 'nombreCategoria'>;

/**
 * Una parte del retrato, renglón por renglón. En cada uno la página puede atender otra cosa; el vacío no se escribe:
 * solo cede el paso a media cuenta larga.
 */
export type Mapeador = (t: Momento, ahora: Date) => Iterable<string>;

const ENTRE_MIRADAS_MS = 200;
const PACIENCIA_MS = 15_000;

/**
 * Contesta si llegaron. Recién abierta la tienda, lo vendido hoy y lo que hay en el cajón saldrían a medias, como si
 * fueran todo.
 */
export async function esperarLasCifras(tienda: () => ValorTienda): Promise<boolean> {
  const limite = performance.now() + PACIENCIA_MS;
  const falta = () => !tienda().diasSumados || !tienda().turnoSumado;
  while (falta() && performance.now() < limite)
    await new Promise((seguir) => setTimeout(seguir, ENTRE_MIRADAS_MS));
  return !falta();
}

/** Las veces que se empieza otra vez porque algo cambió a media lectura. */
const INTENTOS = 3;

/** Lo que hoy no se pueda leer vuelve a fallar en la parte que lo cuenta, y solo ella se pierde. */
function siSePuede(leer: () => void): void {
  try {
    leer();
  } catch {}
}

function* leer(t: ValorTienda, ahora: Date): Generator<undefined, Momento> {
  const sumas = new Map<string, TotalesPeriodo>();
  const periodo = (desde: Date, hasta: Date) => `${desde.getTime()} ${hasta.getTime()}`;
  for (const { desde, hasta } of [
    rangoDeHoy(ahora),
    diaDeAyer(ahora),
    ultimosDias(7, ahora),
    ultimosDias(30, ahora),
  ]) {
    siSePuede(() => sumas.set(periodo(desde, hasta), t.agregadoRango(desde, hasta)));
    yield;
  }
  const categorias = new Map(t.categorias.map(({ id, nombre }) => [id, nombre]));

  const momento: Momento = Object.create(t, {
    agregadoRango: {
      value: (desde: Date, hasta: Date) => sumas.get(periodo(desde, hasta)) ?? t.agregadoRango(desde, hasta),
    },
    nombreCategoria: { value: (id: string) => categorias.get(id) ?? id ?? '' },
  });
  for (const clave of VALORES) {
    siSePuede(() => Object.defineProperty(momento, clave, { value: t[clave] }));
    yield;
  }
  return momento;
}

export async function leerMomento(tienda: () => ValorTienda, ahora: Date): Promise<Momento> {
  for (let intento = 0; intento < INTENTOS; intento++) {
    const t = tienda();
    const momento = await conDescansos(leer(t, ahora), () => tienda() === t, enSeguida);
    if (momento) return momento;
  }
  // Se vende sin parar. Lo leído hace un instante casi no cuesta leerlo otra vez.
  return deCorrido(leer(tienda(), ahora));
}
