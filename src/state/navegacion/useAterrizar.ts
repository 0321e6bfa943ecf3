import { useEffect, useRef, useState } from 'react';
import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import type { SolicitudA } from '../../reglas/configuracion/solicitudes.ts';
import { alumbrarAncla } from './anclas.ts';
import { esperarPantalla, terminarNavegacion, useNavegacionPendiente } from './navegacion.ts';

/** El ancla que hay que enseñar, `true` si ya se atendió, o cualquier otra cosa si no era para esta pantalla. */
export type Aterrizaje<S extends IdSeccion> = (solicitud: SolicitudA<S>) => unknown;

/**
 * Recibe lo que se pida de una sección. Todas las pantallas montadas de esa sección la reciben una vez, aunque
 * la primera ya la haya dado por atendida: una cambia de pestaña y otra abre su ventana.
 */
export function useAterrizar<S extends IdSeccion>(modulo: S, aterrizar: Aterrizaje<S>): void {
  const pendiente = useNavegacionPendiente();
  const atendida = useRef(0);
  const ultimo = useRef(aterrizar);
  useEffect(() => {
    ultimo.current = aterrizar;
  });

  // Lo que se abrió se ve hasta que se dibuja: una tecla en medio caería en lo de antes.
  const [abierta, setAbierta] = useState(0);
  const yaSeVe = useRef(() => {});
  // biome-ignore lint/correctness/useExhaustiveDependencies: se dibujó junto con lo que se abrió
  useEffect(() => () => yaSeVe.current(), [abierta]);

  useEffect(() => {
    if (pendiente?.modulo !== modulo || pendiente.nonce === atendida.current) return;
    atendida.current = pendiente.nonce;
    yaSeVe.current();
    yaSeVe.current = esperarPantalla('ventana');
    setAbierta(pendiente.nonce);
    let resultado: unknown = true;
    try {
      resultado = ultimo.current(pendiente as unknown as SolicitudA<S>);
    } catch (error) {
      console.error('[navegacion] no pude aterrizar en', modulo, error);
    }
    if (typeof resultado === 'string') alumbrarAncla(resultado);
    if (resultado === true || typeof resultado === 'string') terminarNavegacion(pendiente.nonce);
  }, [pendiente, modulo]);
}
