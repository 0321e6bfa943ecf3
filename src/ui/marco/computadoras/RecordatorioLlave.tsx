/*
 * Reminds the owner, 25 seconds after the conditions are met, that the store has no key yet. The
 * effect filters by owner, store and `tocaRecordarLlave`, then asks the server, and only a
 * successful answer without a key turns `falta` on. The notice leads to the branches module or is
 * silenced for a while.
 */
import { useEffect, useState } from 'react';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { llamarLlaveTienda } from '../../../state/nube/llave.ts';
import {
  callarRecordatorio,
  marcarLlaveExiste,
  tocaRecordarLlave,
} from '../../../state/nube/llaveConocida.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Aviso } from '../AvisosAlPie.tsx';

/** Al abrir hay cosas más urgentes. */
const ESPERA_RECORDATORIO_LLAVE_MS = 25_000;

/** Sin llave, una computadora que se descompone se lleva la tienda. */
export function RecordatorioLlave() {
  const { esDueno, quien, token } = useStore((t) => ({
    esDueno: t.esDueno,
    quien: t.usuario.id,
    token: t.sesion?.token,
  }));
  const tiendaId = tiendaGuardada();
  const [falta, setFalta] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: se vuelve a considerar cuando entra otra persona
  useEffect(() => {
    // Clears the notice raised for the previous person before the checks run for the new one.
    setFalta(false);
    if (!esDueno || !tiendaId || !tocaRecordarLlave(tiendaId)) return;
    let vigente = true;
    const reloj = setTimeout(async () => {
      const respuesta = await llamarLlaveTienda('ver', { sesion: token });
      // A failed answer proves nothing about the key, so it shows nothing.
      if (!vigente || !respuesta.ok) return;
      if (respuesta.llave) marcarLlaveExiste(tiendaId);
      else setFalta(true);
    }, ESPERA_RECORDATORIO_LLAVE_MS);
    // Both halves are needed: `clearTimeout` stops a wait still running, `vigente` discards an
    // answer already on its way.
    return () => {
      vigente = false;
      clearTimeout(reloj);
    };
  }, [esDueno, tiendaId, quien]);

  if (!falta || !tiendaId) return null;
  return (
    <Aviso
      titulo="Tu tienda todavía no tiene su llave"
      botones={
        <Boton
          tipo="principal"
          tabIndex={-1}
          onClick={() => {
            setFalta(false);
            pedirNavegacion({ modulo: 'sucursales' });
          }}
        >
          Crear mi llave
        </Boton>
      }
      cerrar={{
        nombre: 'Recordármelo en tres días',
        // Only this path calls `callarRecordatorio`; going to create the key just hides the
        // notice.
        alTocar: () => {
          setFalta(false);
          callarRecordatorio(tiendaId);
        },
      }}
    >
      Si esta computadora se descompone, con la llave recuperas tu tienda completa en otra. Créala y guárdala
      en un lugar seguro.
    </Aviso>
  );
}
