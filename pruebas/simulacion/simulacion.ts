import { abrirNube, type Nube, type Permite } from '../../plataforma/nube/index.ts';
import { aCentavos } from '../../src/base/dinero.ts';
import { type Azar, crearAzar } from '../../src/reglas/demo/azar.ts';
import { iguales } from '../../src/state/repositorio/iguales.ts';
import { ACCIONES } from './acciones.ts';
import { revisarLibros } from './cuadre.ts';
import { type Equipo, encenderEquipo, esperarA, pausa } from './equipo.ts';
import { retrasarLaRed } from './lentitud.ts';
import { anotarDiferencias, descuadres, type Saldos, saldosDe } from './saldos.ts';

export interface Jornada {
  semilla: number;
  pasos: number;
  computadoras?: number;
  /** Cada cuántos pasos se juntan todas y se revisan los libros. */
  cadaCuanto?: number;
  anotar?: (renglon: string) => void;
}

const TIENDA = 'simulada';
const INICIO = new Date(2026, 11, 20, 9).getTime();
/** Los relojes de las computadoras de una tienda nunca van iguales. */
const ATRASOS_MS = [0, -4 * 60_000, 7 * 60_000];

const SORTEO = Object.entries(ACCIONES).flatMap(([nombre, { peso }]) => Array<string>(peso).fill(nombre));

/**
 * Varias computadoras de una tienda hacen de todo a la vez, con internet y sin él, apagándose y volviendo.
 * De vez en cuando se juntan: cada cuenta debe llevar la suma de lo que hizo cada una y todas deben ver la
 * misma tienda. Lo que se hace en cada paso sale solo de la semilla y del número de paso.
 */
export async function simular({ semilla, pasos, computadoras = 2, cadaCuanto = 60, anotar }: Jornada) {
  const nube = await abrirNube({ puertos: { base: 0, identidad: 0, funciones: 0 } });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  const libro: Saldos = new Map();
  const equipos: Equipo[] = [];
  let reloj = INICIO;
  let paso = 0;
  const ultimas: string[] = [];
  /** Cómo iban las cuentas cuando se abrió la caja. */
  let alAbrir: Saldos = new Map();

  const apuntar = (que: string) => {
    ultimas.push(`${paso} ${que}`);
    if (ultimas.length > 400) ultimas.shift();
    anotar?.(`${paso} ${que}`);
  };

  /** Hace algo en una computadora y apunta en el libro lo que movió. */
  function anotando(equipo: Equipo, hacer: () => void): void {
    const antes = saldosDe(equipo.repo.leer().datos);
    hacer();
    anotarDiferencias(libro, antes, saldosDe(equipo.repo.leer().datos));
  }

  function actuar(i: number, nombre: string, azar: Azar): void {
    const equipo = equipos[i] as Equipo;
    const enSusManos = ({ id }: { id: string }) => repartirPorId(id) % equipos.length === i;
    anotando(equipo, () => ACCIONES[nombre]?.hacer(equipo.t(), azar, enSusManos));
    apuntar(`${equipo.nombre}${equipo.enLinea() ? '' : ' (sin internet)'}: ${nombre}`);
  }

  function pasar(ms: number): void {
    reloj += ms;
    for (const equipo of equipos) anotando(equipo, () => equipo.medio.pasar(ms));
  }

  async function reiniciar(i: number): Promise<void> {
    const anterior = equipos[i] as Equipo;
    await anterior.entregar();
    const enLinea = anterior.enLinea();
    await anterior.apagar();
    equipos[i] = await encenderEquipo({
      nube,
      tiendaId: TIENDA,
      nombre: anterior.nombre,
      ahora: new Date(reloj + (ATRASOS_MS[i] ?? 0)),
      disco: true,
      vez: anterior.vez + 1,
      enLinea,
      guardado: anterior.medio.guardado,
    });
    apuntar(`${anterior.nombre}: se apaga y vuelve`);
  }

  /**
   * La nube no acepta unos documentos. Lo que iba con ellos tiene que llegar, y quien los mandó, enterarse;
   * también si los hizo sin internet y se apagó antes de volver.
   */
  async function rechazar(i: number, azar: Azar): Promise<void> {
    for (const otro of equipos) await otro.entregar();
    const apagandose = azar.numero() < 0.5;
    if (apagandose) await equipos[i]?.ponerEnLinea(false);
    else nube.permitir(sinHistorial);
    for (const accion of ['surtir', 'vender', 'mermar', 'abonar']) actuar(i, accion, azar);
    if (apagandose) {
      await pausa(500);
      await reiniciar(i);
      nube.permitir(sinHistorial);
    }
    const equipo = equipos[i] as Equipo;
    await equipo.ponerEnLinea(true);
    for (let veces = 0; veces < 3; veces++) {
      await equipo.entregar();
      await pausa(30);
    }
    nube.permitir();
    const { error } = equipo.repo.leer();
    if (Boolean(error) !== equipo.rechazadas.length > 0)
      throw new Error('Se rechazó algo y nadie se enteró.');
    apuntar(`la nube le rechaza ${equipo.rechazadas.length} a ${equipo.nombre}`);
    if (error) await reiniciar(i);
  }

  async function juntar(): Promise<void> {
    retrasarLaRed(0);
    for (const equipo of equipos) await equipo.ponerEnLinea(true);
    await sincronizar();
    // Lo que la tienda arregla sola un rato después.
    for (let i = 0; i < 3; i++) {
      pasar(10_000);
      await sincronizar();
    }
    const datos = (equipos[0] as Equipo).repo.leer().datos;
    const malas = [...descuadres(libro, saldosDe(datos)), ...revisarLibros(datos)];
    const errores = equipos.flatMap((e) => e.repo.leer().error ?? []);
    for (const equipo of equipos) malas.push(...revisarCajon(equipo));
    if (malas.length + errores.length > 0) throw new Error([...errores, ...malas].slice(0, 30).join('\n'));
    apuntar('los libros cuadran');
  }

  /** Lo que el cajón debería tener es el fondo más todo el efectivo que se movió desde que se abrió. */
  function revisarCajon({ nombre, t }: Equipo): string[] {
    const desdeAbrir = (cuenta: string) => (libro.get(cuenta) ?? 0) - (alAbrir.get(cuenta) ?? 0);
    const { esperado, tickets } = t().resumenCaja;
    const debeC = aCentavos(t().caja.fondo) + desdeAbrir('efectivo');
    return [
      ...(aCentavos(esperado) === debeC
        ? []
        : [`el cajón en ${nombre}: debería ser ${debeC} y es ${esperado}`]),
      ...(tickets === desdeAbrir('ventas')
        ? []
        : [`tickets del turno en ${nombre}: ${tickets} de ${desdeAbrir('ventas')}`]),
    ];
  }

  /** Una hace el corte y otra abre el siguiente turno enseguida, con su propio reloj. */
  async function cambiarDeTurno(azar: Azar): Promise<void> {
    const cierra = azar.elemento(equipos);
    const abre = azar.elemento(equipos);
    // Sin verse, entre todas pudieron sacar más de lo que había.
    anotando(cierra, () => cierra.t().cerrarCaja(Math.max(0, cierra.t().resumenCaja.esperado)));
    await sincronizar();
    alAbrir = new Map(libro);
    anotando(abre, () => abre.t().abrirCaja(azar.entero(0, 500)));
    await sincronizar();
    apuntar(`${cierra.nombre} hace el corte y ${abre.nombre} abre`);
  }

  async function sincronizar(): Promise<void> {
    for (const equipo of equipos) await equipo.entregar();
    const [primera, ...demas] = equipos.map((e) => () => e.repo.leer().datos);
    const difieren = () => demas.flatMap((otra) => diferencias((primera as typeof otra)(), otra()));
    await esperarA(() => difieren().length === 0, 'que todas vean lo mismo').catch(() => {
      throw new Error(`Las computadoras no ven la misma tienda:\n${difieren().slice(0, 20).join('\n')}`);
    });
  }

  try {
    for (let i = 0; i < computadoras; i++) {
      const ahora = new Date(reloj + (ATRASOS_MS[i] ?? 0));
      equipos.push(
        await encenderEquipo({ nube, tiendaId: TIENDA, nombre: 'abc'[i] as string, ahora, disco: true }),
      );
    }
    sembrar(equipos[0] as Equipo, libro);
    await juntar();
    for (paso = 1; paso <= pasos; paso++) {
      const azar = crearAzar(semilla * 1_000_003 + paso);
      const i = azar.entero(0, computadoras - 1);
      const equipo = equipos[i] as Equipo;
      const suerte = azar.numero();
      pasar(azar.entero(0, 400_000));
      if (suerte < 0.04) {
        await equipo.ponerEnLinea(!equipo.enLinea());
        apuntar(`${equipo.nombre}: ${equipo.enLinea() ? 'vuelve el' : 'se queda sin'} internet`);
      } else if (suerte < 0.05) await reiniciar(i);
      else if (suerte < 0.055) {
        await cortarServidor(nube, equipos);
        apuntar('la nube deja de contestar un momento');
      } else if (suerte < 0.075) await rechazar(i, azar);
      else if (suerte < 0.095) retrasarLaRed(azar.elemento([0, 5, 40, 200]));
      else actuar(i, azar.elemento(SORTEO), azar);
      // A veces lo siguiente pasa en el mismo turno, a veces con la respuesta en camino, a veces ya llegó.
      const espera = azar.elemento([null, null, 0, 0, 2, 25]);
      if (espera !== null) await pausa(espera);
      if (paso % cadaCuanto === 0) {
        await juntar();
        await cambiarDeTurno(azar);
      }
    }
    await juntar();
    return { ventas: (equipos[0] as Equipo).repo.leer().datos.ventas.length };
  } catch (error) {
    const mensaje = error instanceof Error ? error.message : String(error);
    throw new Error(
      `Semilla ${semilla}, paso ${paso}:\n${mensaje}\n\nLo último que pasó:\n${ultimas.slice(-cadaCuanto).join('\n')}`,
      { cause: error },
    );
  } finally {
    retrasarLaRed(0);
    for (const equipo of equipos) await equipo.apagar().catch(() => {});
    await nube.cerrar();
  }
}

const sinHistorial: Permite = ({ ruta, escribe }) => !(escribe && ruta.includes('/historialCambios/'));

async function cortarServidor(nube: Nube, equipos: readonly Equipo[]): Promise<void> {
  for (const equipo of equipos) await equipo.entregar();
  await nube.servicio.cerrar();
  await pausa(20);
  await nube.servicio.abrir();
  window.dispatchEvent(new Event('online'));
}

function sembrar(equipo: Equipo, libro: Saldos): void {
  const antes = saldosDe(equipo.repo.leer().datos);
  const t = equipo.t();
  for (let i = 1; i <= 12; i++) {
    const granel = i % 4 === 0;
    t.altaProducto({
      nombre: `Surtido ${i}`,
      categoria: 'abarrotes',
      unidad: granel ? 'kg' : 'pieza',
      granel,
      precio: i * 3.35,
      costo: i * 2.15,
      stock: 60,
    });
  }
  for (const nombre of ['Ana', 'Beto', 'Carla']) t.altaCliente({ nombre });
  for (const nombre of ['Norte', 'Sur']) t.altaProveedor({ nombre, diasCredito: 7 });
  t.abrirCaja(500);
  anotarDiferencias(libro, antes, saldosDe(equipo.repo.leer().datos));
}

const repartirPorId = (id: string): number => [...id].reduce((suma, letra) => suma + letra.charCodeAt(0), 0);

type Datos = ReturnType<Equipo['repo']['leer']>['datos'];

function diferencias(a: Datos, b: Datos): string[] {
  return (Object.keys(a) as (keyof Datos)[]).flatMap((campo) => {
    if (iguales(a[campo], b[campo])) return [];
    return [`${campo}: ${primeraDiferencia(a[campo], b[campo])}`];
  });
}

function primeraDiferencia(a: unknown, b: unknown): string {
  if (Array.isArray(a) && Array.isArray(b)) {
    if (a.length !== b.length) return `${a.length} contra ${b.length} registros`;
    const i = a.findIndex((registro, n) => !iguales(registro, b[n]));
    return `[${i}] ${JSON.stringify(a[i])?.slice(0, 600)}\n   contra ${JSON.stringify(b[i])?.slice(0, 600)}`;
  }
  return `${JSON.stringify(a)?.slice(0, 300)}\n   contra ${JSON.stringify(b)?.slice(0, 300)}`;
}
