import {
  disableNetwork,
  doc,
  enableNetwork,
  getDocFromCache,
  waitForPendingWrites,
} from 'firebase/firestore';
import { abrirComputadora } from '../../plataforma/nube/computadora.ts';
import type { Nube } from '../../plataforma/nube/index.ts';
import type { Coleccion } from '../../src/base/tipos/tienda.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { abrirDiario } from '../../src/state/repositorio/diario.ts';
import { crearRepositorio } from '../../src/state/repositorio/nube.ts';
import type { EscrituraRechazada, Repositorio } from '../../src/state/repositorio/tipos.ts';
import { crearFuenteDeNube } from '../../src/state/tienda/fuente.ts';
import { crearMedioDePrueba } from '../../src/state/tienda/medio.prueba.ts';
import type { TicketsGuardados } from '../../src/state/tienda/medio.ts';
import { crearTienda } from '../../src/state/tienda/tienda.ts';

export type Equipo = Awaited<ReturnType<typeof encenderEquipo>>;

interface Opciones {
  nube: Nube;
  tiendaId: string;
  nombre: string;
  ahora: Date;
  /** Con disco, lo que no alcanzó a salir sigue ahí después de apagarla. */
  disco?: boolean;
  /** Cuántas veces se ha encendido: los ids no se repiten. */
  vez?: number;
  enLinea?: boolean;
  /** Los tickets que dejó abiertos la vez anterior. */
  guardado?: Partial<TicketsGuardados>;
  /** Se entera de cada cambio que hace esta computadora, también de los que hace sola un rato después. */
  alCambiar?(campo: Coleccion, antes: unknown, despues: unknown): void;
}

/** Una computadora de la tienda con su programa andando, sin pantalla. */
export async function encenderEquipo(opciones: Opciones) {
  const { nube, tiendaId, nombre, ahora, disco = false, vez = 1, guardado, alCambiar } = opciones;
  const computadora = await abrirComputadora(nube, tiendaId, disco ? { disco: `${tiendaId}-${nombre}` } : {});
  const medio = {
    ...crearMedioDePrueba({ ahora, computadora: `${nombre}${vez}`, guardado }),
    dispositivo: () => ({ id: nombre, nombre: `Computadora ${nombre}` }),
  };
  const avisos = new Set<() => void>();
  const rechazadas: EscrituraRechazada[] = [];
  let enLinea = opciones.enLinea ?? true;
  if (!enLinea) await disableNetwork(computadora.db);
  const diario = disco ? abrirDiario(`envios-${tiendaId}-${nombre}`) : undefined;
  let apagada = false;
  const repo = crearRepositorio(tiendaId, CONFIG_INICIAL, computadora.db, {
    conexion: {
      enLinea: () => enLinea,
      alCambiar(escucha) {
        avisos.add(escucha);
        return () => void avisos.delete(escucha);
      },
    },
    ahora: () => medio.ahora().getTime(),
    yaSincronizo: () => vez > 1,
    marcarSincronizada() {},
    guardarRechazadas: (nuevas) => void rechazadas.push(...nuevas),
    // Apagada ya no escribe nada, aunque aquí sigan corriendo sus temporizadores.
    ...(diario && { diario: { ...diario, apuntar: (lote) => apagada || diario.apuntar(lote) } }),
  });
  await esperarA(() => !repo.leer().cargando, `que ${nombre} abra la tienda`);
  const cambiar: Repositorio['cambiar'] = (campo, cambio) => {
    const antes = repo.leer().datos[campo];
    repo.cambiar(campo, cambio);
    const despues = repo.leer().datos[campo];
    if (despues !== antes) alCambiar?.(campo, antes, despues);
  };
  const tienda = crearTienda(crearFuenteDeNube({ ...repo, cambiar }), medio);
  const parar = tienda.empezar();

  /**
   * Antes de cortar se espera a que la nube conteste lo que iba en camino: a ella no se le puede preguntar si
   * alcanzó a recibir un cambio, y mandado otra vez sumaría doble.
   */
  async function entregar(): Promise<void> {
    await pausa(0); // lo de este turno todavía no sale
    // Sin internet basta con que quede guardado en ella.
    await getDocFromCache(doc(computadora.db, 'tiendas', tiendaId)).catch(() => {});
    await pausa(20);
    if (!enLinea) return;
    do await waitForPendingWrites(computadora.db);
    while ((await diario?.anteriores())?.length);
  }

  return {
    entregar,
    nombre,
    vez,
    repo,
    medio,
    db: computadora.db,
    rechazadas,
    t: tienda.valor,
    enLinea: () => enLinea,
    async ponerEnLinea(hay: boolean): Promise<void> {
      if (hay === enLinea) return;
      if (!hay) await entregar();
      enLinea = hay;
      await (hay ? enableNetwork : disableNetwork)(computadora.db);
      for (const avisar of avisos) avisar();
    },
    async apagar(): Promise<void> {
      apagada = true;
      parar();
      repo.cerrar();
      await computadora.apagar();
    },
  };
}

const PACIENCIA_MS = 30_000;

export async function esperarA(listo: () => boolean, que: string): Promise<void> {
  const limite = Date.now() + PACIENCIA_MS;
  while (!listo()) {
    if (Date.now() > limite) throw new Error(`Se esperó demasiado a ${que}.`);
    await pausa(5);
  }
}

export const pausa = (ms: number): Promise<void> => new Promise((seguir) => setTimeout(seguir, ms));
