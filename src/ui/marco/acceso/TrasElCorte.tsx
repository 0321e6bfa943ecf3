import { AnimatePresence } from 'motion/react';
import { useDeferredValue, useState, useSyncExternalStore } from 'react';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Sesion } from '../../../base/tipos/accesos.ts';
import type { Corte } from '../../../base/tipos/caja.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tocarSesion } from '../../../state/sesion/sesion.ts';
import { EnPantalla } from '../../componentes/capas/EnPantalla.ts';
import { capaDeArriba, suscribirPila } from '../../componentes/capas/pilaDeCapas.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconLock } from '../../componentes/iconos/iconos.ts';
import { Portada } from '../Portada.tsx';
import './TrasElCorte.css';

function comoCuadro({ diferencia }: Partial<Pick<Corte, 'diferencia'>>): string {
  if (typeof diferencia !== 'number') return '.';
  if (diferencia === 0) return ': el cajón cuadró.';
  return `: ${diferencia > 0 ? 'sobraron' : 'faltaron'} ${formatearPesos(Math.abs(diferencia))}.`;
}

/**
 * Quien acaba de hacer su corte suele irse: se le pregunta si cierra su sesión. Una vez por corte. Llega sola, también a
 * otra caja del dueño: ningún botón empieza con el cursor, o lo apretaría lo que ahí se estaba tecleando.
 */
export function TrasElCorte({ sesion }: { sesion: Sesion }) {
  const cerrarSesion = useStore((t) => t.cerrarSesion);
  const corte = useStore((t) => t.cortes.find((c) => (c.cerroId || c.empleadoId) === t.usuario.id));
  // Otra computadora cerró la caja con un pago a medias aquí: al salir se olvidaría lo que ya entró.
  const cobrando = useStore((t) => t.cobroEnCurso);
  const toca =
    !cobrando && corte !== undefined && corte.hasta >= sesion.desde && corte.id !== sesion.corteVisto;
  const despejado = useSyncExternalStore(suscribirPila, () => capaDeArriba() === null);
  // Después que el resultado del corte, que se abre con él: taparlo se quedaría con el Enter que era suyo.
  const yaSePuede = useDeferredValue(toca && despejado, false);
  const [abierta, setAbierta] = useState(false);
  // Ella misma es una capa: ya abierta, se queda.
  const preguntar = toca && (abierta || yaSePuede);
  if (preguntar !== abierta) setAbierta(preguntar);
  return (
    <AnimatePresence>
      {preguntar && (
        <Portada alerta className="scrim tras-corte" nombre="Antes de salir, cierra sesión">
          <EnPantalla cosa="ventana" />
          <div className="portada-cuerpo">
            <IconLock size={30} />
            <h2>Antes de salir, cierra sesión</h2>
            <p>
              Tu corte quedó guardado{comoCuadro(corte)} Si ya terminaste tu turno, cierra tu sesión para que
              nadie más cobre a tu nombre.
            </p>
            <div className="tras-corte-botones">
              <Boton tipo="discreto" onClick={() => tocarSesion({ corteVisto: corte.id, aviso: 'esperar' })}>
                Esperar
              </Boton>
              <Boton
                tipo="principal"
                onClick={() => {
                  tocarSesion({ corteVisto: corte.id });
                  cerrarSesion('Cerró sesión tras su corte');
                }}
              >
                Cerrar sesión
              </Boton>
            </div>
          </div>
        </Portada>
      )}
    </AnimatePresence>
  );
}
