import { abrirComputadora } from '../../plataforma/nube/computadora.ts';
import type { Nube } from '../../plataforma/nube/index.ts';
import type { Coleccion, DatosTienda } from '../../src/base/tipos/tienda.ts';
import type { LineaTicket, TicketEnEspera } from '../../src/base/tipos/ventas.ts';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { idDeVenta } from '../../src/reglas/ventas/ticket.ts';
import { enTiempoLibre } from '../../src/state/enTiempoLibre.ts';
import { crearComputadoraDePrueba } from '../../src/state/nucleo/estaComputadora.prueba.ts';
import type { TicketsGuardados } from '../../src/state/nucleo/estaComputadora.ts';
import { crearFuenteDeNube } from '../../src/state/nucleo/fuente.ts';
import { abrirCajaDePrueba } from '../../src/state/repositorio/caja.prueba.ts';
import { abrirDiario } from '../../src/state/repositorio/diario.ts';
import { abrirFoto } from '../../src/state/repositorio/foto.ts';
import type { Repositorio, SelloPerdido } from '../../src/state/repositorio/tipos.ts';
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
  /** Se tiró su copia de la tienda: la baja de nuevo. */
  sinCopia?: boolean;
  /** No espera a que llegue toda la tienda, solo lo que hace falta para cobrar. */
  conPrisa?: boolean;
  /** Los tickets que dejó abiertos la vez anterior. */
  guardado?: Partial<TicketsGuardados>;
  /** Se entera de cada cambio que hace esta computadora, también de los que hace sola un rato después. */
  alCambiar?<C extends Coleccion>(campo: C, antes: DatosTienda[C], despues: DatosTienda[C]): void;
  /** Otra computadora se adelantó a algo que pasa una sola vez. */
  alPerder?(perdido: SelloPerdido): void;
}

/** Una computadora de la tienda con su programa andando, sin pantalla. */
export async function encenderEquipo(opciones: Opciones) {
  const { nube, tiendaId, nombre, ahora, disco = false, vez = 1, guardado, alCambiar } = opciones;
  const conexion = await abrirComputadora(nube, tiendaId, disco ? { disco: `${tiendaId}-${nombre}` } : {});
  const computadora = {
    ...crearComputadoraDePrueba({ ahora, computadora: `${nombre}${vez}`, guardado }),
    dispositivo: () => ({ id: nombre, nombre: `Computadora ${nombre}` }),
  };
  const { repo, rechazadas, negadas, apartados, ...caja } = await abrirCajaDePrueba(conexion, tiendaId, {
    config: CONFIG_INICIAL,
    ahora: () => computadora.ahora().getTime(),
    enLinea: opciones.enLinea ?? true,
    yaSincronizo: vez > 1 && !opciones.sinCopia,
    ventasPorRevisar: renglones(guardado).map((linea) => idDeVenta([linea])),
    foto: disco ? abrirFoto(`foto-${tiendaId}-${nombre}`) : undefined,
    diario: disco ? abrirDiario(`diario-${tiendaId}-${nombre}`) : undefined,
  });
  await esperarA(() => {
    const { cargando, faltan } = repo.leer();
    return opciones.conPrisa ? !cargando : faltan.size === 0;
  }, `que ${nombre} abra la tienda`);
  const cambiar: Repositorio['cambiar'] = (campo, cambio) => {
    const antes = repo.leer().datos[campo];
    repo.cambiar(campo, cambio);
    const despues = repo.leer().datos[campo];
    if (despues !== antes) alCambiar?.(campo, antes, despues);
  };
  const sellos: string[] = [];
  const sellar = (sello: string) => {
    sellos.push(sello);
    repo.sellar(sello);
  };
  const tienda = crearTienda(crearFuenteDeNube({ ...repo, cambiar, sellar }), computadora);
  const dejarSellos = repo.alPerderSello((perdido) => opciones.alPerder?.(perdido));
  const parar = tienda.empezar();
  let alDia = false;

  /** Lo que hizo ya está en la nube; sin internet basta con que quede guardado en ella. */
  async function entregar(): Promise<void> {
    await guardar();
    if (caja.enLinea()) await conPaciencia(repo.entregado(), `que la nube le conteste a ${nombre}`);
  }
  const guardar = () => conPaciencia(repo.guardado(), `que ${nombre} guarde lo suyo`);

  return {
    entregar,
    guardar,
    nombre,
    /** Donde guarda lo que todavía no llega a la nube. */
    disco: `diario-${tiendaId}-${nombre}`,
    vez,
    repo,
    computadora,
    db: conexion.db,
    rechazadas,
    negadas,
    apartados,
    t: tienda.valor,
    enLinea: caja.enLinea,
    /** Al irse el internet no iba nada en camino: sabe exactamente cómo quedó la tienda. */
    seQuedoAlDia: () => alDia,
    async ponerEnLinea(hay: boolean): Promise<void> {
      alDia = !hay && repo.alCorriente();
      if (hay !== caja.enLinea()) await caja.ponerEnLinea(hay);
      // Lo último que llegó espera a que la página descanse, y pasa por varios plazos, antes de verse.
      for (let plazos = 0; plazos < 5; plazos++) await new Promise<void>((seguir) => enTiempoLibre(seguir));
    },
    /** Para el libro. */
    autor: {
      nombre,
      ahora: computadora.ahora,
      leer: () => repo.leer().datos,
      sellos: () => sellos.splice(0),
    },
    async apagar(): Promise<void> {
      parar();
      dejarSellos();
      await caja.apagar();
    },
  };
}

const renglones = ({ carrito = [], espera = [] }: Partial<TicketsGuardados> = {}) => [
  ...(carrito as LineaTicket[]),
  ...(espera as TicketEnEspera[]).flatMap((ticket) => ticket.lineas),
];

const PACIENCIA_MS = 30_000;
/** Todas reciben a la vez en un solo proceso, cada una con su disco: con meses de tienda les toma medio minuto. */
export const PACIENCIA_CON_TODAS_MS = 5 * 60_000;

async function conPaciencia<T>(espera: Promise<T>, que: string): Promise<T> {
  let reloj: ReturnType<typeof setTimeout> | undefined;
  const demasiado = new Promise<never>((_, fallar) => {
    reloj = setTimeout(() => fallar(new Error(`Se esperó demasiado a ${que}.`)), 2 * PACIENCIA_MS);
  });
  return Promise.race([espera, demasiado]).finally(() => clearTimeout(reloj));
}

export async function esperarA(listo: () => boolean, que: string, paciencia = PACIENCIA_MS): Promise<void> {
  const limite = Date.now() + paciencia;
  for (;;) {
    const inicio = performance.now();
    if (listo()) return;
    if (Date.now() > limite) throw new Error(`Se esperó demasiado a ${que}.`);
    // Mientras se pregunta no llega nada: comparar sin parar ocho tiendas grandes se comería la paciencia.
    await pausa(Math.max(5, 4 * (performance.now() - inicio)));
  }
}

export const pausa = (ms: number): Promise<void> => new Promise((seguir) => setTimeout(seguir, ms));
