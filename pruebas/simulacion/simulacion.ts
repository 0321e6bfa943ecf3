import { waitForPendingWrites } from 'firebase/firestore';
import { abrirNube, type Nube, type Permite } from '../../plataforma/nube/index.ts';
import { aCentavos } from '../../src/base/dinero.ts';
import type { DatosTienda } from '../../src/base/tipos/tienda.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { type Azar, crearAzar } from '../../src/reglas/demo/azar.ts';
import { partesDeRespaldo } from '../../src/reglas/respaldo/respaldo.ts';
import { datosVacios } from '../../src/state/repositorio/colecciones.datos.ts';
import { ACCIONES } from './acciones/index.ts';
import { sembrar } from './acciones/sembrar.ts';
import { diferencias } from './comparar.ts';
import { revisarLibros } from './cuadre.ts';
import { type Equipo, encenderEquipo, esperarA, pausa } from './equipo.ts';
import { retrasarLaRed } from './lentitud.ts';
import { LoPuesto } from './puestos.ts';
import { anotarDiferencias, descuadres, type Saldos, saldosDe } from './saldos.ts';

export interface Jornada {
  semilla: number;
  pasos: number;
  computadoras?: number;
  anotar?: (renglon: string) => void;
}

const INICIO = new Date(2026, 6, 20, 9);
/** Después del primer turno: lo vendido en él ya no es de lo que una computadora carga al abrir. */
const VACACIONES_MS = 150 * 86_400_000;
/** Los relojes de las computadoras de una tienda nunca van iguales. */
const ATRASOS_MS = [0, -4 * 60_000, 7 * 60_000];

const SIN_NADA = datosVacios(CONFIG_INICIAL);
const SORTEO = Object.entries(ACCIONES).flatMap(([nombre, { peso }]) => Array<string>(peso).fill(nombre));

/**
 * Varias computadoras de una tienda hacen de todo a la vez, con internet y sin él, apagándose y volviendo.
 * De vez en cuando se juntan: cada cuenta debe llevar la suma de lo que hizo cada una y todas deben ver la
 * misma tienda. Lo que se hace en cada paso sale solo de la semilla y del número de paso.
 */
export async function simular({ semilla, pasos, computadoras = 2, anotar }: Jornada) {
  /** Cada cuántos pasos se juntan todas y se revisan los libros. */
  const cadaCuanto = Math.min(60, Math.ceil(pasos / 2));
  const nube = await abrirNube({ puertos: { base: 0, identidad: 0, funciones: 0 } });
  const tiendaId = `simulada-${semilla}`;
  nube.crearTienda({ id: tiendaId, iniciada: true });
  let libro: Saldos = new Map();
  const puesto = new LoPuesto();
  const equipos: Equipo[] = [];
  let reloj = INICIO.getTime();
  let paso = 0;
  const ultimas: string[] = [];
  /** Cómo iban las cuentas cuando se abrió la caja. */
  let alAbrir: Saldos = new Map();
  /** La que se hizo en un corte anterior. */
  let copia: string | null = null;

  const apuntar = (que: string) => {
    ultimas.push(`${paso} ${que}`);
    if (ultimas.length > 400) ultimas.shift();
    anotar?.(`${paso} ${que}`);
  };

  const encender = (nombre: string, opciones: Partial<Parameters<typeof encenderEquipo>[0]> = {}) =>
    encenderEquipo({
      nube,
      tiendaId,
      nombre,
      ahora: new Date(reloj + (ATRASOS_MS['abc'.indexOf(nombre)] ?? 0)),
      disco: true,
      alCambiar(campo, antes, despues) {
        const solo = (valor: unknown) => ({ ...SIN_NADA, [campo]: valor }) as DatosTienda;
        const [previos, nuevos] = [solo(antes), solo(despues)];
        anotarDiferencias(libro, saldosDe(previos), saldosDe(nuevos));
        puesto.anotar(nombre, previos, nuevos);
      },
      ...opciones,
    });

  function actuar(i: number, nombre: string, azar: Azar): void {
    const equipo = equipos[i] as Equipo;
    const enSusManos = ({ id }: { id: string }) => repartirPorId(id) % equipos.length === i;
    ACCIONES[nombre]?.hacer(equipo.t(), azar, enSusManos);
    apuntar(`${equipo.nombre}${equipo.enLinea() ? '' : ' (sin internet)'}: ${nombre}`);
  }

  function pasar(ms: number): void {
    reloj += ms;
    for (const equipo of equipos) equipo.medio.pasar(ms);
  }

  async function reiniciar(i: number, trasUnRato = false): Promise<void> {
    const anterior = equipos[i] as Equipo;
    await anterior.entregar();
    const enLinea = anterior.enLinea();
    await anterior.apagar();
    equipos[i] = await encender(anterior.nombre, {
      vez: anterior.vez + 1,
      enLinea,
      // Los tickets abiertos solo vuelven si son de hace poco.
      guardado: trasUnRato ? {} : anterior.medio.guardado,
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
    await recibirRespuestas(equipo);
    nube.permitir();
    const { error } = equipo.repo.leer();
    if (Boolean(error) !== equipo.rechazadas.length > 0)
      throw new Error('Se rechazó algo y nadie se enteró.');
    apuntar(`la nube le rechaza ${equipo.rechazadas.length} a ${equipo.nombre}`);
    if (error) await reiniciar(i);
  }

  /**
   * Se apaga sin internet y al volver la nube le rechaza todo, como a quien trae vencido su permiso. Ya con él,
   * nada de lo que hizo puede faltar.
   */
  async function volverSinPermiso(i: number, azar: Azar): Promise<void> {
    for (const otro of equipos) await otro.entregar();
    await equipos[i]?.ponerEnLinea(false);
    for (let n = azar.entero(1, 5); n > 0; n--) {
      actuar(i, azar.elemento(SORTEO), azar);
      if (azar.numero() < 0.5) await pausa(0);
    }
    await reiniciar(i);
    const equipo = equipos[i] as Equipo;
    nube.permitir(({ escribe }) => !escribe);
    await equipo.ponerEnLinea(true);
    await waitForPendingWrites(equipo.db);
    nube.permitir();
    await recibirRespuestas(equipo);
    apuntar(`la nube le rechaza todo a ${equipo.nombre} y luego no`);
  }

  async function juntar(): Promise<void> {
    retrasarLaRed(0);
    for (const equipo of equipos) await equipo.ponerEnLinea(true);
    await Promise.all(equipos.map(({ t }) => t().asegurarHistorial(INICIO)));
    await sincronizar();
    // Lo que la tienda arregla sola un rato después.
    for (let i = 0; i < 3; i++) {
      pasar(10_000);
      await sincronizar();
    }
    const datos = (equipos[0] as Equipo).repo.leer().datos;
    const malas = [...descuadres(libro, saldosDe(datos)), ...revisarLibros(datos), ...puesto.revisar(datos)];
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

  /**
   * Una hace el corte y otra abre el siguiente turno, con su propio reloj. A veces la que cierra no alcanza a ver
   * lo último que vendió otra, que sigue sin internet; a veces restaura la copia de un corte anterior.
   */
  async function cambiarDeTurno(azar: Azar): Promise<void> {
    const cual = azar.entero(0, equipos.length - 1);
    const salenDeVacaciones = paso === cadaCuanto;
    const ausente = azar.numero() < 0.4 && !salenDeVacaciones ? (cual + 1) % equipos.length : null;
    const anterior = azar.numero() < 0.3 ? copia : null;
    if (ausente !== null) {
      await equipos[ausente]?.ponerEnLinea(false);
      // Lo que se abone a un ticket que la copia no trae no tendría a dónde ir.
      for (const accion of ['vender', anterior ? 'mermar' : 'abonar', 'surtir'])
        actuar(ausente, accion, azar);
      // Sin saber que la otra ya lo hizo, o lo va a hacer.
      const suyo = equipos[ausente] as Equipo;
      if (!anterior && azar.numero() < 0.5) suyo.t().cerrarCaja(Math.max(0, suyo.t().resumenCaja.esperado));
    }
    const presentes = equipos.filter((e) => e.enLinea());
    const cierra = equipos[cual] as Equipo;
    // Sin verse, entre todas pudieron sacar más de lo que había.
    cierra.t().cerrarCaja(Math.max(0, cierra.t().resumenCaja.esperado));
    await sincronizar(presentes);
    if (anterior) {
      await restaurar(cierra, anterior);
      await cierra.entregar();
      for (const equipo of equipos) await equipo.ponerEnLinea(true);
      await sincronizar();
      // Lo que la ausente le hizo a algo que ya no está no puede seguir: se empieza de lo que quedó.
      if (ausente !== null) libro = saldosDe(cierra.repo.leer().datos);
    } else copia = respaldar(cierra);

    // Nadie abre enseguida: para entonces ya pasó lo que vendió la que tenía adelantado el reloj.
    pasar(20 * 60_000);
    if (salenDeVacaciones) {
      reloj += VACACIONES_MS;
      for (const i of equipos.keys()) await reiniciar(i, true);
    }
    alAbrir = new Map(libro);
    const abre = azar.elemento(equipos.filter((e) => e.enLinea()));
    abre.t().abrirCaja(azar.entero(0, 500));
    await abre.entregar();
    if (ausente !== null) await equipos[ausente]?.ponerEnLinea(true);
    await sincronizar();
    pasar(10_000);
    await sincronizar();
    if (!abre.t().caja.abierta) throw new Error('Un corte viejo cerró el turno que se acababa de abrir.');
    apuntar(`${cierra.nombre} hace el corte y ${abre.nombre} abre`);
  }

  const respaldar = ({ t }: Equipo): string => {
    const datos = t().datosParaRespaldar();
    const ventasDesde = t().historialVentas?.desde;
    return [...partesDeRespaldo({ tiendaId, datos, ventasDesde, ahora: new Date(reloj) })].join('');
  };

  async function restaurar({ nombre, t }: Equipo, texto: string): Promise<void> {
    t().limpiarCarrito();
    for (const { id } of t().espera) t().tirarTicket(id);
    const respuesta = await t().restaurarRespaldo(texto, { confirmacion: 'RESTAURAR' });
    if (!respuesta?.ok) throw new Error(respuesta?.mensaje ?? 'No se pudo restaurar.');
    apuntar(`${nombre} restaura una copia`);
  }

  async function sincronizar(cuales = equipos): Promise<void> {
    for (const equipo of cuales) await equipo.entregar();
    const [primera, ...demas] = cuales.map((e) => () => e.repo.leer().datos);
    const difieren = () => demas.flatMap((otra) => diferencias((primera as typeof otra)(), otra()));
    await esperarA(() => difieren().length === 0, 'que todas vean lo mismo').catch(() => {
      throw new Error(`Las computadoras no ven la misma tienda:\n${difieren().slice(0, 20).join('\n')}`);
    });
  }

  try {
    for (const nombre of 'abc'.slice(0, computadoras)) equipos.push(await encender(nombre));
    sembrar((equipos[0] as Equipo).t());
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
      else if (suerte < 0.085) await volverSinPermiso(i, azar);
      else if (suerte < 0.105) retrasarLaRed(azar.elemento([0, 5, 40, 200]));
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
    for (const { name } of await indexedDB.databases()) if (name) indexedDB.deleteDatabase(name);
  }
}

const sinHistorial: Permite = ({ ruta, escribe }) => !(escribe && ruta.includes('/historialCambios/'));

/** Lo rechazado se manda otra vez, y eso también hay que esperarlo. */
async function recibirRespuestas(equipo: Equipo): Promise<void> {
  for (let veces = 0; veces < 3; veces++) {
    await equipo.entregar();
    await pausa(30);
  }
}

async function cortarServidor(nube: Nube, equipos: readonly Equipo[]): Promise<void> {
  for (const equipo of equipos) await equipo.entregar();
  await nube.servicio.cerrar();
  await pausa(20);
  await nube.servicio.abrir();
  window.dispatchEvent(new Event('online'));
}

const repartirPorId = (id: string): number => [...id].reduce((suma, letra) => suma + letra.charCodeAt(0), 0);
