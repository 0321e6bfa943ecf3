import {
  createContext,
  Fragment,
  type ReactNode,
  useContext,
  useDeferredValue,
  useEffect,
  useState,
  useSyncExternalStore,
} from 'react';
import { EN_BANCO } from '../banco.ts';
import { conDescansos } from '../conDescansos.ts';
import { guardarDocumentoTaller } from '../taller.ts';
import { crearTienda, type ValorTienda } from '../tienda/tienda.ts';
import { computadoraDeLaPagina } from './computadoraDeLaPagina.ts';
import { crearEntorno, type TiendaAbierta } from './entorno.ts';
import { abrirRepositorio } from './repositorioDeLaPagina.ts';
import { semillasDeDemostracion } from './semillas.ts';
import { ProveedorDeTienda } from './useStore.tsx';
import { vigilarIdentidad } from './vigilarIdentidad.ts';

const entorno = crearEntorno({
  vigilarIdentidad,
  abrirRepositorio,
  semillas: semillasDeDemostracion,
  crearTienda: (fuente) => crearTienda(fuente, computadoraDeLaPagina),
});

/** La tienda abierta, con sus guardias, para quien la usa fuera de una pantalla; null mientras carga. */
export const valorDeLaTienda = (): ValorTienda | null => entorno.ahora().abierta?.tienda.valor() ?? null;

// Para medir la tienda sin contar lo que tarda en dibujarse.
if (EN_BANCO) {
  const tallerDelBanco = async () => ({
    ...(await import('../../reglas/taller/cuentas.ts')),
    ...(await import('../../reglas/taller/series.ts')),
    conDescansos,
    guardarDocumentoTaller,
  });
  Object.assign(globalThis, { tiendaDelBanco: valorDeLaTienda, tallerDelBanco });
}

export type ContextoEntorno = Pick<TiendaAbierta, 'repositorio' | 'demostracion' | 'sePierdeAlgo'>;

const Contexto = createContext<ContextoEntorno>({
  repositorio: null,
  demostracion: true,
  sePierdeAlgo: () => false,
});

export const useEntorno = (): ContextoEntorno => useContext(Contexto);

interface Propiedades {
  /** Lo que se ve mientras no hay tienda: con un error, su texto y cómo volver a cargar; sin él, la espera. */
  dibujarEspera: (error: string | null) => ReactNode;
  children: ReactNode;
}

/** Da la tienda a todo lo que tiene debajo, y lo vuelve a hacer desde cero si pasa a ser otra. */
export function EntornoDatos({ dibujarEspera, children }: Propiedades) {
  useEffect(() => entorno.empezar(), []);
  const ahora = useSyncExternalStore(entorno.suscribir, entorno.ahora);
  // Al abrir, la ventana entera se dibuja de poco en poco. Pasar de una tienda a otra no espera: la anterior ya no vale.
  const hacePoco = useDeferredValue(ahora);
  const { error, abierta, falla } = hacePoco.abierta ? ahora : hacePoco;
  if (falla) throw falla;
  if (!abierta) return dibujarEspera(error);
  return (
    <Contexto value={abierta}>
      <ProveedorDeTienda tienda={abierta.tienda}>
        <Fragment key={abierta.clave}>{children}</Fragment>
      </ProveedorDeTienda>
    </Contexto>
  );
}

const SIN_VINCULAR =
  'Esta computadora todavía no está vinculada a una tienda. Escribe primero la llave de tu tienda.';
const NO_EMPEZO = 'No se pudo iniciar tu tienda. Revisa tu conexión e inténtalo de nuevo.';

export interface AvisoDePrueba {
  preparando: boolean;
  falla: string | null;
  /** Antes de empezar hay que escribir la llave de la tienda. */
  faltaLlave: boolean;
  /** Hay algo propio que al empezar no pasa a la tienda de verdad. */
  sePierdeAlgo: () => boolean;
  empezar: () => Promise<void>;
}

/** El paso de la tienda de demostración a la propia; null cuando ya se está en la propia. */
export function useAvisoDePrueba(): AvisoDePrueba | null {
  const { repositorio, demostracion, sePierdeAlgo } = useEntorno();
  const [preparando, setPreparando] = useState(false);
  const [falla, setFalla] = useState<string | null>(null);
  if (!demostracion) return null;

  async function empezar(): Promise<void> {
    if (!repositorio) {
      setFalla(SIN_VINCULAR);
      return;
    }
    setPreparando(true);
    setFalla(null);
    // Si todo sale bien, la página entera pasa a la tienda propia.
    await repositorio.empezar().catch(() => setFalla(NO_EMPEZO));
    setPreparando(false);
  }
  return {
    preparando,
    falla,
    faltaLlave: falla === SIN_VINCULAR,
    // Sin una tienda vinculada todavía no se va a ningún lado.
    sePierdeAlgo: () => repositorio !== null && sePierdeAlgo(),
    empezar,
  };
}
