import { useEffect, useRef, useState } from 'react';
import {
  porQueNoPasa,
  puedeVerModulo,
  SECCIONES,
  type Seccion,
  seccionInicial,
} from '../../reglas/configuracion/secciones.ts';
import { cancelarGuia } from '../../state/guia.ts';
import { terminarNavegacion, useNavegacionPendiente } from '../../state/navegacion/navegacion.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { recuperacionDeFalla } from '../../state/recuperacion/registro.ts';

const MOSTRADOR = SECCIONES.find(({ id }) => id === 'pos')!;

const seccionDe = (id: string): Seccion | undefined => SECCIONES.find((seccion) => seccion.id === id);

export interface SeccionActual {
  /** La que se dibuja: nunca una que esta persona no pueda ver. */
  seccion: Seccion;
  /** La única manera de cambiar de sección; contesta si se pudo, y si no, ya dijo por qué. */
  ir: (modulo: string) => boolean;
}

export function useSeccionActual(): SeccionActual {
  const { esDueno, puede, cobroEnCurso, toast, sesionId } = useStore((t) => ({
    esDueno: t.esDueno,
    puede: t.puede,
    cobroEnCurso: t.cobroEnCurso,
    toast: t.toast,
    sesionId: t.sesion?.sesionId ?? null,
  }));
  const [actual, setActual] = useState(
    () => seccionDe(recuperacionDeFalla?.modulo ?? '')?.id ?? seccionInicial(esDueno),
  );
  const [sesionVista, setSesionVista] = useState(sesionId);

  const ir = (modulo: string): boolean => {
    const destino = seccionDe(modulo);
    const motivo = porQueNoPasa(modulo, actual, { esDueno, puede, cobroEnCurso });
    if (motivo) toast(motivo, 'bad');
    if (motivo || !destino) return false;
    setActual(destino.id);
    return true;
  };

  // Entró o salió alguien: empieza donde empieza esa persona. Un pago a medias lo termina quien llegue: en otra sección se
  // olvidaría lo que ya entró.
  if (sesionVista !== sesionId) {
    setSesionVista(sesionId);
    if (!cobroEnCurso) setActual(seccionInicial(esDueno));
  } else if (!puedeVerModulo(actual, esDueno, puede)) setActual('pos');

  const montada = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: corre al cambiar la persona, no al abrir
  useEffect(() => {
    if (montada.current) cancelarGuia();
    montada.current = true;
  }, [sesionId]);

  const solicitud = useNavegacionPendiente();
  const ultimoIr = useRef(ir);
  useEffect(() => {
    ultimoIr.current = ir;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: una solicitud se atiende una sola vez
  useEffect(() => {
    if (!solicitud || solicitud.modulo === actual) return;
    if (!ultimoIr.current(solicitud.modulo)) terminarNavegacion(solicitud.nonce);
  }, [solicitud?.nonce]);

  const permitida = puedeVerModulo(actual, esDueno, puede);
  return { seccion: (permitida && seccionDe(actual)) || MOSTRADOR, ir };
}
