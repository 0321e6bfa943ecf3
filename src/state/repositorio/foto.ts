import { cumplir } from '../cumplir.ts';
import { enTiempoLibre } from '../enTiempoLibre.ts';
import { crearDescansos } from '../porTurnos.ts';

/** Un producto como lo tiene la nube. */
export interface Retrato {
  id: string;
  valor: Record<string, unknown>;
  orden: number;
  hora: number;
}

/**
 * Los productos de una tienda grande, para abrir sin esperar a que la copia local los saque uno por uno. Es un atajo:
 * la escucha corrige lo que haya cambiado, y si falta o está dañada se abre como siempre.
 */
export interface Foto {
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
/** Se escribe al terminar la primera vuelta. */
const COMPLETA = 'completa';

export function abrirFoto(nombre: string, bases = indexedDB): Foto {
  const abierta = new Promise<IDBDatabase>((listo, fallar) => {
    const peticion = bases.open(nombre);
    peticion.onupgradeneeded = () => peticion.result.createObjectStore(ALMACEN);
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
          await new Promise<void>((seguir) => enTiempoLibre(seguir));
          cambiados.delete(trozo);
          await poner([...(trozos[trozo] as Map<string, Retrato>).values()], trozo);
        }
        if (!completa) await poner(true, COMPLETA);
        completa = true;
      }
    } finally {
      guardando = false;
    }
  }

  return {
    async leer() {
      try {
        const almacen = (await abierta).transaction(ALMACEN).objectStore(ALMACEN);
        if (!(await cumplir(almacen.get(COMPLETA)))) return [];
        const retratos: Retrato[] = [];
        const porLeer = Array.from({ length: TROZOS / JUNTOS }, async (_, i) => {
          const cuales = IDBKeyRange.bound(i * JUNTOS, (i + 1) * JUNTOS - 1);
          for (const retrato of ((await cumplir(almacen.getAll(cuales))) as Retrato[][]).flat()) {
            trozos[trozoDe(retrato.id)]?.set(retrato.id, retrato);
            retratos.push(retrato);
          }
        });
        await Promise.all(porLeer);
        completa = true;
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

function trozoDe(id: string): number {
  let suma = 0;
  for (let i = 0; i < id.length; i++) suma = (suma * 31 + id.charCodeAt(i)) % 1_000_003;
  return suma % TROZOS;
}
