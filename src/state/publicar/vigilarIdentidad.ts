import { onIdTokenChanged, type User } from '@firebase/auth';
import { estadoFirebase } from '../nube/ajustes.ts';
import { obtenerAuth } from '../nube/conexion.ts';
import { buscarIdentidad, comprobarIdentidad, leerTiendaDelAcceso } from '../nube/identidad.ts';
import { guardarTienda, identidadRecordada } from '../nube/recordada.ts';

/** Quién es esta computadora en la nube y qué tienda es la suya. */
export interface IdentidadDeEntorno {
  cargando: boolean;
  uid: string | null;
  tiendaId: string | null;
  error: string | null;
}

const SIN_ACCESO = 'No se pudo comprobar tu acceso. Revisa tu conexión y vuelve a abrir la aplicación.';
const SIN_ARRANCAR = 'No se pudo comprobar tu acceso. Vuelve a abrir la aplicación.';

/** Una computadora nueva recibe su identidad la primera vez que abre; basta preguntar una vez por página. */
let comprobada = false;

/** Avisa en cada cambio; regresa cómo dejar de vigilar. Un pase nuevo puede traer otra tienda sin recargar. */
export function vigilarIdentidad(avisar: (identidad: IdentidadDeEntorno) => void): () => void {
  let actual: IdentidadDeEntorno = { cargando: true, uid: null, tiendaId: null, error: null };
  let vigilando = true;
  const cambiar = (cambios: Partial<IdentidadDeEntorno>) => {
    actual = { ...actual, ...cambios };
    if (vigilando) avisar(actual);
  };
  if (!estadoFirebase().listo) {
    cambiar({ cargando: false });
    return () => {};
  }

  // Leer la tienda de un pase tarda: solo vale la respuesta del último aviso.
  let ultimoAviso = 0;
  const conocida = identidadRecordada();
  let ultimoUid = conocida?.uid ?? null;
  if (conocida) cambiar({ cargando: false, ...conocida });

  async function recibir(usuario: User | null): Promise<void> {
    const aviso = ++ultimoAviso;
    const uid = usuario?.uid ?? null;
    try {
      if (!usuario) {
        await buscarIdentidad();
        if (obtenerAuth().currentUser) return; // viene en otro aviso
      }
      if (uid !== ultimoUid) {
        ultimoUid = uid;
        cambiar({ cargando: true });
      }
      const tiendaId = await leerTiendaDelAcceso(usuario);
      if (!vigilando || aviso !== ultimoAviso) return;
      if (tiendaId) guardarTienda(tiendaId);
      cambiar({ cargando: false, uid, tiendaId });
      if (usuario) await comprobarIdentidad();
    } catch (error) {
      console.error('[identidad] no se pudo leer el pase:', error);
      // La tienda que ya se conoce sigue vendiendo, como sin internet: el pase se vuelve a pedir solo.
      const seConoce = !actual.cargando && actual.tiendaId !== null;
      if (aviso === ultimoAviso && !seConoce) cambiar({ error: SIN_ACCESO });
    }
  }

  const dejar = onIdTokenChanged(obtenerAuth(), recibir);
  if (!comprobada) {
    comprobada = true;
    comprobarIdentidad().catch(() => cambiar({ error: SIN_ARRANCAR }));
  }
  return () => {
    vigilando = false;
    dejar();
  };
}
