import { randomUUID } from 'node:crypto';
import { PUERTOS_NUBE, type PuertosNube } from '../../src/base/puertosNube.ts';
import { Accesos } from './accesos/index.ts';
import { Almacen } from './almacen.ts';
import { iaAnalizar, iaChat } from './asistente.ts';
import { BuzonLocal, type Correo, repartirCorreos } from './buzon.ts';
import { ServicioHttp } from './comun.ts';
import type { Demorar } from './escucha.ts';
import { type Estorbar, Firestore, type Reglas } from './firestore.ts';
import { Funciones } from './funciones.ts';
import { Identidad } from './identidad.ts';
import { funcionLlaveTienda, Llaves } from './llaves.ts';
import { borrar, leer, leerTodos, poner } from './registros.ts';
import { reglasCon } from './reglas.ts';

export interface OpcionesNube {
  /** El puerto 0 toma uno libre. */
  puertos?: PuertosNube;
  /** Sin carpeta, todo vive en memoria. */
  carpeta?: string;
  reloj?: () => number;
  /** Recibe los renglones que quien la usa querría ver: un correo entregado. */
  anotar?: (renglon: string) => void;
}

/** Puertos libres, para que varias pruebas corran a la vez. */
export const PUERTOS_LIBRES: PuertosNube = { base: 0, identidad: 0, funciones: 0 };

/** Una regla de más, para que una prueba rechace lo que quiera; `escribe` distingue lectura de escritura. */
export type Permite = (peticion: { ruta: string; uid: string | null; escribe: boolean }) => boolean;

export type Nube = Awaited<ReturnType<typeof abrirNube>>;

/** Abre la nube local: la base de datos, la identidad de los equipos y las funciones de la tienda. */
export async function abrirNube({
  puertos = PUERTOS_NUBE,
  carpeta,
  reloj = Date.now,
  anotar = () => {},
}: OpcionesNube = {}) {
  const almacen = new Almacen(reloj, carpeta);
  const buzon = new BuzonLocal(carpeta, anotar);
  const identidad = new Identidad(almacen, reloj);
  const llaves = new Llaves(almacen, reloj);
  const accesos = new Accesos(almacen, buzon, reloj);
  const funciones = new Funciones(
    {
      accesos: accesos.funcion,
      iaAnalizar,
      iaChat,
      llaveTienda: funcionLlaveTienda(almacen, llaves, identidad, (...pide) => accesos.exigirDueno(...pide)),
    },
    reloj,
  );

  let permite: Permite = () => true;
  const deLaTienda = reglasCon((ruta) => almacen.leer(ruta)?.campos);
  const reglas: Reglas = {
    puedeLeer: (quien, ruta) =>
      permite({ ruta, uid: quien.uid, escribe: false }) && deLaTienda.puedeLeer(quien, ruta),
    puedeEscribir: (quien, ruta, ...resto) =>
      permite({ ruta, uid: quien.uid, escribe: true }) && deLaTienda.puedeEscribir(quien, ruta, ...resto),
  };
  const base = new Firestore(almacen, reglas, reloj);
  const reparto = repartirCorreos(almacen, buzon, reloj);

  const servicios = {
    base: new ServicioHttp(puertos.base, (...pedido) => base.atender(...pedido)),
    identidad: new ServicioHttp(puertos.identidad, (...pedido) => identidad.atender(...pedido)),
    funciones: new ServicioHttp(puertos.funciones, (...pedido) => funciones.atender(...pedido)),
  };
  const servicio = {
    async abrir(): Promise<void> {
      for (const uno of Object.values(servicios)) await uno.abrir();
    },
    /** Deja de contestar, como si se fuera el internet; los datos siguen ahí para cuando abra. */
    async cerrar(): Promise<void> {
      base.canales.terminar();
      await Promise.all(Object.values(servicios).map((uno) => uno.cerrar()));
    },
  };
  const cerrar = async () => {
    reparto.terminar();
    await servicio.cerrar();
    almacen.cerrar();
  };
  try {
    await servicio.abrir();
  } catch (error) {
    await cerrar();
    throw error;
  }

  return {
    puertos: {
      base: servicios.base.puerto,
      identidad: servicios.identidad.puerto,
      funciones: servicios.funciones.puerto,
    } satisfies PuertosNube,
    servicio,
    cerrar,

    /** Una tienda a la que los equipos entran con su llave. */
    crearTienda({ id = randomUUID() as string, nombre = 'Tienda de prueba', iniciada = false } = {}) {
      almacen.confirmar([
        poner(`tiendas/${id}`, { nombre }),
        ...(iniciada ? [poner(`tiendas/${id}/entorno/estado`, { iniciado: true })] : []),
      ]);
      return { tiendaId: id, llave: llaves.crear(id).llave };
    },
    llaveDe: (tiendaId: string) => llaves.ver(tiendaId)?.llave ?? null,
    vincular: (uid: string, tiendaId: string | null) => identidad.vincular(uid, tiendaId),

    /** Llena una colección sin pasar por las reglas; cada dato lleva su `id`. */
    sembrar(coleccion: string, cuantos: number, hacer: (i: number) => { id: string }): void {
      const datos = Array.from({ length: cuantos }, (_, i) => hacer(i));
      almacen.confirmar(datos.map((dato) => poner(`${coleccion}/${dato.id}`, dato)));
    },
    escribir: (ruta: string, datos: object) => void almacen.confirmar([poner(ruta, datos)]),
    borrar: (ruta: string) => void almacen.confirmar([borrar(ruta)]),
    leer: <T = Record<string, unknown>>(ruta: string) => leer<T>(almacen, ruta),
    leerTodos: <T = Record<string, unknown>>(coleccion: string) => leerTodos<T>(almacen, coleccion),

    /** Cambia la regla de más; sin argumento, la quita. */
    permitir(regla: Permite = () => true): void {
      permite = regla;
    },
    /** Lo que les pasa a los lotes que llegan por peticiones sueltas; sin argumento, nada. */
    estorbar(como: Estorbar = () => undefined): void {
      base.estorbar = como;
    },
    /** Cuánto tarda en empezar a llegar cada cosa que se escucha; sin argumento, nada. */
    demorar(como: Demorar = () => undefined): void {
      base.demorar = como;
    },
    contadores: {
      get documentos(): number {
        return base.documentosEnviados;
      },
      get canales(): number {
        return base.canales.abiertosEnTotal;
      },
    },
    /** Lo que se ha mandado por correo desde que abrió. */
    correos: buzon.entregados as readonly Correo[],
  };
}
