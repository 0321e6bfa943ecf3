import {
  crearFuenteDeDemostracion,
  crearFuenteDeNube,
  crearFuenteEnMemoria,
  type Fuente,
  loSembrado,
  type Semillas,
} from '../nucleo/fuente.ts';
import type { Repositorio } from '../repositorio/tipos.ts';
import type { Tienda } from '../tienda/tienda.ts';
import { crearValorVivo } from '../valorVivo.ts';
import type { IdentidadDeEntorno } from './vigilarIdentidad.ts';

export interface TiendaAbierta {
  /** Cambia con el usuario, la tienda o la demostración: nada de una pasa a la otra. */
  clave: string;
  tienda: Tienda;
  repositorio: Repositorio | null;
  demostracion: boolean;
  /** En la de demostración alguien apuntó algo suyo, y no pasa a la propia. */
  sePierdeAlgo(): boolean;
}

/** Con `abierta` nula se está cargando, o hay un error que solo se quita volviendo a cargar la página. */
export interface EstadoEntorno {
  error: string | null;
  abierta: TiendaAbierta | null;
  /** La tienda no se pudo armar con sus datos. */
  falla?: unknown;
}

interface Partes {
  vigilarIdentidad(avisar: (identidad: IdentidadDeEntorno) => void): () => void;
  abrirRepositorio(tiendaId: string): Repositorio;
  semillas(): Semillas;
  crearTienda(fuente: Fuente): Tienda;
}

export type Entorno = ReturnType<typeof crearEntorno>;

/**
 * De dónde salen los datos de la página: de la tienda vinculada a esta computadora o, si no hay o no ha
 * empezado, de una de demostración que vive en la memoria.
 */
export function crearEntorno({ vigilarIdentidad, abrirRepositorio, semillas, crearTienda }: Partes) {
  const estado = crearValorVivo<EstadoEntorno>(() => ({ error: null, abierta: null }));
  let identidad: IdentidadDeEntorno | null = null;
  let repositorio: Repositorio | null = null;
  let duenoDelRepositorio: string | null = null;
  let parar = () => {};

  function cambiarIdentidad(nueva: IdentidadDeEntorno): void {
    identidad = nueva;
    const { cargando, uid, tiendaId } = nueva;
    const dueno = !cargando && tiendaId ? `${uid}|${tiendaId}` : null;
    if (dueno !== duenoDelRepositorio) {
      duenoDelRepositorio = dueno;
      repositorio?.cerrar();
      repositorio = dueno && tiendaId ? abrirRepositorio(tiendaId) : null;
      repositorio?.suscribir(publicar);
    }
    publicar();
  }

  function publicar(): void {
    if (estado.ahora().falla) return;
    const instantanea = repositorio?.leer();
    const error = identidad?.error ?? instantanea?.error ?? null;
    if (error || !identidad || identidad.cargando || instantanea?.cargando) {
      cerrarTienda(error);
      return;
    }
    const demostracion = !instantanea?.iniciado;
    const clave = [identidad.uid, identidad.tiendaId, demostracion].join('|');
    if (clave === estado.ahora().abierta?.clave) return;
    parar();
    parar = () => {};
    try {
      const { fuente, sePierdeAlgo } = elegirFuente(repositorio, demostracion, semillas);
      const tienda = crearTienda(fuente);
      estado.poner({ error: null, abierta: { clave, tienda, repositorio, demostracion, sePierdeAlgo } });
      parar = tienda.empezar();
    } catch (falla) {
      // Aquí nadie la atraparía: la lanza quien dibuja, y llega a la pantalla de falla.
      estado.poner({ error: null, abierta: null, falla });
    }
  }

  function cerrarTienda(error: string | null): void {
    const actual = estado.ahora();
    if (!actual.abierta && actual.error === error) return;
    parar();
    parar = () => {};
    estado.poner({ error, abierta: null });
  }

  return {
    ahora: estado.ahora,
    suscribir: estado.suscribir,
    empezar(): () => void {
      const dejar = vigilarIdentidad(cambiarIdentidad);
      return () => {
        dejar();
        repositorio?.cerrar();
        repositorio = null;
        duenoDelRepositorio = null;
        identidad = null;
        cerrarTienda(null);
      };
    },
  };
}

const LO_QUE_SE_APUNTA = ['productos', 'clientes', 'proveedores', 'ventas', 'gastos'] as const;

function elegirFuente(
  repositorio: Repositorio | null,
  demostracion: boolean,
  semillas: () => Semillas,
): { fuente: Fuente } & Pick<TiendaAbierta, 'sePierdeAlgo'> {
  if (repositorio && !demostracion)
    return { fuente: crearFuenteDeNube(repositorio), sePierdeAlgo: () => false };
  const sembradas = semillas();
  const memoria = crearFuenteEnMemoria(sembradas);
  return {
    fuente: repositorio ? crearFuenteDeDemostracion(repositorio, memoria) : memoria,
    sePierdeAlgo: () =>
      LO_QUE_SE_APUNTA.some((cual) => {
        const inventados = new Set(loSembrado(sembradas, cual).map(({ id }) => id));
        return memoria.leer(cual).some(({ id }) => !inventados.has(id));
      }),
  };
}
