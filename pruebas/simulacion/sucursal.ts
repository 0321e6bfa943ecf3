import { abrirNube, type Nube, PUERTOS_LIBRES } from '../../plataforma/nube/index.ts';
import { COLECCIONES_TIENDA, esLista } from '../../src/base/colecciones.ts';
import { iguales } from '../../src/base/iguales.ts';
import type { Intercambio, Recepcion } from '../../src/base/tipos/proveedores.ts';
import type { Coleccion, DatosTienda } from '../../src/base/tipos/tienda.ts';
import { despuesDelCorte } from '../../src/reglas/caja/despuesDelCorte.ts';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import { cumplir } from '../../src/state/cumplir.ts';
import { ACCIONES } from './acciones/index.ts';
import { sembrar } from './acciones/sembrar.ts';
import { diferencias } from './comparar.ts';
import { type Equipo, encenderEquipo, esperarA, PACIENCIA_CON_TODAS_MS } from './equipo.ts';
import { retrasarLaRed } from './lentitud.ts';
import { Libro } from './libro/libro.ts';
import { LoPuesto } from './puestos.ts';

export const INICIO = new Date(2026, 6, 20, 9);
/** Los relojes de las computadoras de una tienda nunca van iguales. */
const ATRASOS_MS = [0, -4 * 60_000, 7 * 60_000, 90_000, -60_000];
const NOMBRES = ['ana', 'beto', 'carla', 'dani', 'eva', 'fer', 'gil', 'hugo'];

/** Una tienda con varias computadoras, su nube, y el libro donde se apunta a mano lo que pasa. */
export class Sucursal {
  readonly nube: Nube;
  readonly tiendaId: string;
  readonly libro = new Libro();
  readonly puesto = new LoPuesto();
  readonly equipos: Equipo[] = [];
  reloj = INICIO.getTime();
  /** Dice qué va pasando. */
  readonly apuntar: (que: string) => void;

  private constructor(nube: Nube, tiendaId: string, apuntar: (que: string) => void) {
    this.nube = nube;
    this.tiendaId = tiendaId;
    this.apuntar = apuntar;
  }

  static async abrir(tiendaId: string, cuantas: number, narrar: (que: string) => void): Promise<Sucursal> {
    const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
    nube.crearTienda({ id: tiendaId, iniciada: true });
    const sucursal = new Sucursal(nube, tiendaId, narrar);
    for (const nombre of NOMBRES.slice(0, cuantas)) sucursal.equipos.push(await sucursal.encender(nombre));
    const { t, autor } = sucursal.equipo(0);
    await sucursal.libro.apuntar(autor, (libro) => sembrar(t(), libro));
    t().abrirCaja(500);
    return sucursal;
  }

  async cerrar(): Promise<void> {
    retrasarLaRed(0);
    for (const equipo of this.equipos) await equipo.apagar().catch(() => {});
    await this.nube.cerrar();
    for (const { name } of await indexedDB.databases()) if (name) indexedDB.deleteDatabase(name);
  }

  equipo = (i: number): Equipo => this.equipos[i] as Equipo;

  private encender(nombre: string, opciones: Partial<Parameters<typeof encenderEquipo>[0]> = {}) {
    return encenderEquipo({
      nube: this.nube,
      tiendaId: this.tiendaId,
      nombre,
      ahora: new Date(this.reloj + (ATRASOS_MS[NOMBRES.indexOf(nombre)] ?? 0)),
      disco: true,
      alCambiar: (campo, antes, despues) => this.puesto.anotar(nombre, campo, antes, despues),
      alPerder: ({ sello, escrituras }) => {
        this.apuntar(`${nombre}: otra ya había hecho ${sello}`);
        this.libro.anular(nombre, sello);
        for (const { campo, id } of escrituras) this.puesto.olvidar(campo, id);
      },
      ...opciones,
    });
  }

  async actuar(i: number, accion: string, azar: Azar): Promise<void> {
    const { nombre, t, autor, enLinea } = this.equipo(i);
    this.pasar(1000);
    const { error } = this.equipo(i).repo.leer();
    if (error) throw new Error(`${nombre} dejó de funcionar: ${error}`);
    this.apuntar(`${nombre}${enLinea() ? '' : ' (sin internet)'}: ${accion}`);
    const enSusManos = ({ id }: { id: string }) => repartirPorId(id) % this.equipos.length === i;
    const yaSeSabe = (trato: Intercambio | Recepcion) => {
      const coleccion = 'estado' in trato ? 'intercambios' : 'recepciones';
      const enLaNube = this.nube.leer(`tiendas/${this.tiendaId}/${coleccion}/${trato.id}`);
      return enLaNube?.id === trato.id && (!('hechoEn' in trato) || enLaNube.hechoEn === trato.hechoEn);
    };
    await this.libro.apuntar(autor, (libro) =>
      ACCIONES[accion]?.hacer({
        ...{ t: t(), azar, libro, enSusManos, yaSeSabe },
        enElEstante: this.libro.enElEstante,
      }),
    );
  }

  pasar(ms: number): void {
    this.reloj += ms;
    for (const equipo of this.equipos) equipo.computadora.pasar(ms);
  }

  /** La ventana no se cierra hasta que todo está guardado; a la nube no la espera. */
  async reiniciar(i: number, trasUnRato = false): Promise<void> {
    const { nombre, repo, guardar, seQuedoAlDia } = this.equipo(i);
    await guardar();
    const { datos } = repo.leer();
    const alVolver = await this.perderLaLuz(i, { trasUnRato });
    const { desde } = this.equipo(i).repo.leer().ventanas.ventas;
    const cargadas = (todo: DatosTienda) => ({
      ...todo,
      // Con el reloj movido, los renglones de la libreta se acomodan al volver a leerlos.
      clientes: todo.clientes.map((c) => ({ ...c, movimientos: porId(c.movimientos) })),
      ventas: todo.ventas.filter((v) => v.hora >= desde || v.fiado > 0),
    });
    const cambio = diferencias(cargadas(datos), cargadas(alVolver));
    if (seQuedoAlDia() && cambio.length > 0)
      throw new Error(`${nombre} ve otra tienda al volver a abrir:\n${cambio.join('\n')}`);
    this.apuntar(`${nombre}: se apaga y vuelve`);
  }

  /** Lo que no estaba en el disco se pierde. Regresa la tienda como la ve al volver, todavía sin internet. */
  async perderLaLuz(
    i: number,
    { trasUnRato = false, sinCopia = false, conPrisa = false, alApagarse = () => {} } = {},
  ): Promise<DatosTienda> {
    const anterior = this.equipo(i);
    const enLinea = anterior.enLinea();
    const apagandose = anterior.apagar();
    alApagarse();
    await apagandose;
    if (sinCopia) await tirarCopia(`${this.tiendaId}-${anterior.nombre}`);
    const equipo = await this.encender(anterior.nombre, {
      vez: anterior.vez + 1,
      enLinea: sinCopia,
      sinCopia,
      conPrisa,
      // Los tickets abiertos solo vuelven si son de hace poco.
      guardado: trasUnRato ? {} : anterior.computadora.guardado,
    });
    this.equipos[i] = equipo;
    const { datos } = equipo.repo.leer();
    await equipo.ponerEnLinea(enLinea);
    return datos;
  }

  /** Espera a que esas computadoras vean la misma tienda. */
  async sincronizar(cuales: readonly Equipo[] = this.equipos): Promise<void> {
    for (const equipo of cuales) await equipo.entregar();
    const [primera, ...demas] = cuales as [Equipo, ...Equipo[]];
    const vistaPor = ({ repo }: Equipo) => repo.leer().datos;
    const venLoMismo = () => demas.every((otra) => iguales(vistaPor(primera), vistaPor(otra)));
    await esperarA(venLoMismo, 'que todas vean lo mismo', PACIENCIA_CON_TODAS_MS).catch(() => {
      const difieren = demas.flatMap((otra) =>
        diferencias(vistaPor(primera), vistaPor(otra)).map(
          (cual) => `${primera.nombre} y ${otra.nombre}: ${cual}`,
        ),
      );
      throw new Error(`Las computadoras no ven la misma tienda:\n${difieren.slice(0, 20).join('\n')}`);
    });
  }

  /** Lo que la tienda arregla sola un rato después: un arreglo puede esperar a que otro llegue a la nube. */
  async dejarQueSeArregle(): Promise<void> {
    for (let i = 0; i < 3; i++) {
      for (const { repo, nombre } of this.equipos)
        await esperarA(() => repo.alCorriente(), `que ${nombre} reciba de vuelta lo que hizo`);
      this.pasar(10_000);
      await this.sincronizar();
    }
  }

  /** Todas con internet y todo entregado. */
  async reunir(): Promise<void> {
    retrasarLaRed(0);
    this.nube.estorbar();
    for (const equipo of this.equipos) await equipo.ponerEnLinea(true);
    await Promise.all(this.equipos.map(({ t }) => t().asegurarHistorial(INICIO)));
    await this.sincronizar();
  }

  /** Con todas reunidas, cada una, y la nube, deben decir lo mismo que el libro. */
  async juntar(): Promise<void> {
    await this.reunir();
    await this.dejarQueSeArregle();
    const { datos } = this.equipo(0).repo.leer();
    const malas = [
      ...this.equipos.flatMap((e) => e.repo.leer().error ?? []),
      ...this.equipos.flatMap(({ nombre, apartados }) =>
        apartados.map((uno) => `${nombre} no puede leer ${uno}`),
      ),
      ...this.libro.revisar(datos),
      ...this.libro.revisar(this.datosDeLaNube()).map((mala) => `en la nube, ${mala}`),
      ...this.libro.revisarTardias(datos, (corte) => despuesDelCorte(corte, datos)),
      ...this.puesto.revisar(datos),
      ...this.equipos.flatMap(({ nombre, t, repo }) =>
        this.libro.revisarCajon(repo.leer().datos, t().resumenCaja).map((mala) => `${nombre}, ${mala}`),
      ),
    ];
    if (malas.length > 0) throw new Error(malas.slice(0, 30).join('\n'));
    this.libro.todasSaben();
    this.apuntar('los libros cuadran');
  }

  /** La tienda como está escrita allá, sin pasar por el programa. */
  private datosDeLaNube(): DatosTienda {
    const todos = (coleccion: Coleccion) =>
      this.nube.leerTodos<{ id?: string; fecha: string }>(`tiendas/${this.tiendaId}/${coleccion}`);
    // De lo que se le sumó a un registro que ya no está no se sabe ni qué era.
    const leer = (coleccion: Coleccion) => todos(coleccion).filter((registro) => registro.id);
    const unico = (coleccion: Coleccion) => {
      if (coleccion !== 'resumenes') return todos(coleccion)[0];
      return Object.fromEntries(todos(coleccion).map((dia) => [dia.fecha, dia]));
    };
    return Object.fromEntries(
      COLECCIONES_TIENDA.map((c) => [c, esLista(c) ? leer(c) : unico(c)]),
    ) as unknown as DatosTienda;
  }
}

/** La de Firestore. Lo que no ha salido está en otra parte. */
async function tirarCopia(disco: string): Promise<void> {
  for (const { name } of await indexedDB.databases())
    if (name?.startsWith('firestore/') && name.includes(disco)) await cumplir(indexedDB.deleteDatabase(name));
}

const porId = <T extends { id: string }>(lista: readonly T[]): T[] =>
  lista.toSorted((a, b) => (a.id < b.id ? -1 : 1));

const repartirPorId = (id: string): number => [...id].reduce((suma, letra) => suma + letra.charCodeAt(0), 0);
