import { useEffect, useRef } from 'react';
import { puedeVerModulo, type Seccion } from '../../reglas/configuracion/secciones.ts';
import { destinoDe, esTareaPedible } from '../../reglas/configuracion/solicitudes.ts';
import { adoptarVidrioViejo } from '../../state/apariencia/rendimientoVivo.ts';
import { ponerModulo } from '../../state/incidencias/incidencias.ts';
import { useSubirAceptacion } from '../../state/legal/subirAceptacion.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { estadoFirebase } from '../../state/nube/ajustes.ts';
import { useEstadoIdentidad } from '../../state/nube/identidad.ts';
import { reintentarPerfilPendiente } from '../../state/nube/tienda.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { interrumpidaPorApagon } from '../../state/recuperacion/recuperado.ts';
import { anotarRecuperacion, recuperacionDeFalla } from '../../state/recuperacion/registro.ts';
import { soltarArranque } from './arranque.ts';

/** Aunque la nube no conteste, la tienda se abre. */
const ESPERA_MAXIMA_MS = 4000;

// La ventana que estaba abierta al fallar vuelve una sola vez, aunque la tienda se monte de nuevo.
let ventanaReabierta = false;
let volvioLaLuz = false;

/** Lo que la ventana hace sola al abrir y al cambiar de sección. `lista`: ya nada tapa la tienda. */
export function useArranque(seccion: Seccion, lista: boolean): void {
  const { comprobado } = useEstadoIdentidad();
  useEffect(() => {
    // Sin nube no hay nada que comprobar.
    if (comprobado || !estadoFirebase().listo) soltarArranque();
    const reloj = setTimeout(soltarArranque, ESPERA_MAXIMA_MS);
    return () => clearTimeout(reloj);
  }, [comprobado]);

  useSubirAceptacion();

  const identidad = useStore((t) => t.config.identidad);
  const identidadAlAbrir = useRef(identidad);
  useEffect(() => {
    reintentarPerfilPendiente(identidadAlAbrir.current).catch(() => {});
  }, []);

  // El vidrio se guardaba con la tienda; ahora es de cada computadora.
  const vidrioViejo = useStore((t) => (t.config.ui as { glassMode?: unknown }).glassMode === true);
  useEffect(() => {
    if (vidrioViejo) adoptarVidrioViejo(true);
  }, [vidrioViejo]);

  useEffect(() => {
    const tarea = recuperacionDeFalla?.ventana?.id;
    if (ventanaReabierta || !esTareaPedible(tarea)) return;
    ventanaReabierta = true;
    pedirNavegacion(destinoDe(tarea));
  }, []);

  const { esDueno, puede } = useStore((t) => ({ esDueno: t.esDueno, puede: t.puede }));
  useEffect(() => {
    // Antes de entrar, nadie puede seguir con lo que se estaba escribiendo.
    if (!lista || volvioLaLuz) return;
    volvioLaLuz = true;
    void interrumpidaPorApagon.then((interrumpida) => {
      const tarea = interrumpida?.ventana.id;
      if (!esTareaPedible(tarea)) return;
      const destino = destinoDe(tarea);
      if (puedeVerModulo(destino.modulo, esDueno, puede)) pedirNavegacion(destino);
    });
  }, [lista, esDueno, puede]);

  useEffect(() => {
    ponerModulo(seccion.nombre);
    anotarRecuperacion('modulo', seccion.id);
  }, [seccion]);
}
