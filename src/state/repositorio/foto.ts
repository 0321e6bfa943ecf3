import { crearDescansos } from '../conDescansos.ts';
import { cumplir } from '../cumplir.ts';
import { alDescansar } from '../enTiempoLibre.ts';

/** Un producto como lo tiene la nube. */
export interface Retrato {
  id: string;
  valor: Record<string, unknown>;
  orden: number;
  hora: number;
  /** Con el que se escribió. */
  lote?: string | undefined;
}

/**
 * Los productos de una tienda grande, para abrir sin esperar a que la copia local los saque uno por uno. Es un atajo:
 * la escucha corrige lo que haya cambiado, y si falta o está dañada se abre como siempre.
 */
export interface Foto {
  /** Se sabe enseguida; leerla tarda. */
  hay(): Promise<boolean>;
  /** En el orden en que se ven: acomodarlos después toma más. */
  leer(): Promise<Retrato[]>;
  /** Guarda, cuando haya tiempo, los que hayan cambiado desde la última vez. Sin retrato, ya no existe. */
  actualizar(ids: Iterable<string>, retratar: Retratar): void;
}

type Retratar = (id: string) => Retrato | undefined;

/** En tantos trozos que guardar uno no se note. Cada producto cae siempre en el mismo. */
const TROZOS = 128;
/** Los que se leen de una vez: todos a un tiempo trabarían la ventana al abrir. */
const JUNTOS = 8;
const ALMACEN = 'trozos';
/** Sube cuando un trozo se escribe de otro modo: los de antes se tiran. */
const FORMATO = 2;
/** Se escribe al terminar la primera vuelta. */
const COMPLETA = 'completa';

export function abrirFoto(nombre: string, bases = indexedDB): Foto {
  const abierta = new Promise<IDBDatabase>((listo, fallar) => {
    const peticion = bases.open(nombre, FORMATO);
    peticion.onupgradeneeded = () => {
      const { result: base } = peticion;
      if (base.objectStoreNames.contains(ALMACEN)) base.deleteObjectStore(ALMACEN);
      base.createObjectStore(ALMACEN);
    };
    peticion.onsuccess = () => listo(peticion.result);
    peticion.onerror = () => fallar(peticion.error);
  });
  abierta.catch(() => {}); // se sabrá al usarla

  /** Lo que hay guardado, por trozo. */
  const trozos = Array.from({ length: TROZOS }, () => new Map<string, Retrato>());
  const cambiados = new Set<number>();
  const porRetratar = new Map<string, Retratar>();
  let completa = false;
  let guardando = false;

  async function retratarLosQueFaltan(): Promise<void> {
    const descansar = crearDescansos();
    for (const [id, retratar] of porRetratar) {
      porRetratar.delete(id);
      const trozo = trozoDe(id);
      const suyos = trozos[trozo] as Map<string, Retrato>;
      const retrato = retratar(id);
      if (suyos.get(id)?.valor !== retrato?.valor) {
        if (retrato) suyos.set(id, retrato);
        else suyos.delete(id);
        cambiados.add(trozo);
      }
      const descanso = descansar();
      if (descanso) await descanso;
    }
  }

  async function guardar(): Promise<void> {
    guardando = true;
    try {
      const base = await abierta;
      const poner = (valor: unknown, clave: IDBValidKey) =>
        cumplir(base.transaction(ALMACEN, 'readwrite').objectStore(ALMACEN).put(valor, clave));
      while (porRetratar.size > 0) {
        await retratarLosQueFaltan();
        if (cambiados.size === 0) continue;
        for (const trozo of cambiados) {
          await new Promise<void>((seguir) => alDescansar(seguir));
          cambiados.delete(trozo);
          await poner(escribir([...(trozos[trozo] as Map<string, Retrato>).values()]), trozo);
        }
        if (!completa) await poner(true, COMPLETA);
        completa = true;
      }
    } finally {
      guardando = false;
    }
  }

  async function hay(): Promise<boolean> {
    if (completa) return true;
    try {
      const almacen = (await abierta).transaction(ALMACEN).objectStore(ALMACEN);
      completa = (await cumplir(almacen.get(COMPLETA))) === true;
    } catch {
      // Se abre sin ella.
    }
    return completa;
  }

  return {
    hay,
    async leer() {
      if (!(await hay())) return [];
      try {
        const almacen = (await abierta).transaction(ALMACEN).objectStore(ALMACEN);
        const retratos: Retrato[] = [];
        const porLeer = Array.from({ length: TROZOS / JUNTOS }, async (_, i) => {
          const cuales = IDBKeyRange.bound(i * JUNTOS, (i + 1) * JUNTOS - 1);
          for (const texto of await cumplir<string[]>(almacen.getAll(cuales))) {
            for (const retrato of leerEscritos(texto)) {
              trozos[trozoDe(retrato.id)]?.set(retrato.id, retrato);
              retratos.push(retrato);
            }
          }
        });
        await Promise.all(porLeer);
        return retratos.sort((a, b) => a.orden - b.orden);
      } catch {
        return [];
      }
    },
    actualizar(ids, retratar) {
      for (const id of ids) porRetratar.set(id, retratar);
      // Sin lugar en el disco se queda la anterior, que la escucha corrige.
      if (porRetratar.size > 0 && !guardando) guardar().catch(() => {});
    },
  };
}

type Camino = readonly string[];

/** Un trozo va como texto: leerlo toma la mitad que copiar sus registros. Un texto no distingue las fechas. */
function escribir(retratos: readonly Retrato[]): string {
  const conFecha = new Map<string, number[]>();
  const buscarFechas = (parte: unknown, camino: Camino, i: number): void => {
    if (typeof parte !== 'object' || parte === null) return;
    if (parte instanceof Date) {
      const clave = JSON.stringify(camino);
      conFecha.set(clave, [...(conFecha.get(clave) ?? []), i]);
    } else for (const [campo, valor] of Object.entries(parte)) buscarFechas(valor, [...camino, campo], i);
  };
  for (const [i, { valor }] of retratos.entries()) buscarFechas(valor, [], i);
  const fechas = [...conFecha].map(([clave, cuales]) => [JSON.parse(clave), cuales]);
  return JSON.stringify({ retratos, fechas });
}

function leerEscritos(texto: string): Retrato[] {
  const { retratos, fechas } = JSON.parse(texto) as { retratos: Retrato[]; fechas: [Camino, number[]][] };
  for (const [camino, cuales] of fechas) {
    const campo = camino.at(-1) as string;
    for (const i of cuales) {
      let parte = (retratos[i] as Retrato).valor;
      for (const paso of camino.slice(0, -1)) parte = parte[paso] as Record<string, unknown>;
      parte[campo] = new Date(parte[campo] as string);
    }
  }
  return retratos;
}

function trozoDe(id: string): number {
  let suma = 0;
  for (let i = 0; i < id.length; i++) suma = (suma * 31 + id.charCodeAt(i)) % 1_000_003;
  return suma % TROZOS;
}
