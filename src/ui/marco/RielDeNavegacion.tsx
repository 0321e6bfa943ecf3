/*
 * Feeds the side rail with what the store knows: the sections the current user may see become menu
 * entries with icon, shortcut and pending count, and Riel draws them. The main entries also go to
 * useRecordatorio, and whatever it returns is shown as a bubble naming the section and its count.
 * A second bubble invites the user to catch up. The flags computed here decide when that
 * invitation may appear, and the reminder is told to keep quiet while it does.
 */
import { AnimatePresence } from 'motion/react';
import { useRef, useState } from 'react';
import { horaVistaDesde } from '../../base/formatos.ts';
import { clientesEnRiesgo } from '../../reglas/clientes/riesgo.ts';
import { mostrarCombo } from '../../reglas/configuracion/atajos.ts';
import {
  puedeVerModulo,
  SECCIONES_DEL_MENU,
  type Seccion,
  seccionesAlPie,
} from '../../reglas/configuracion/secciones.ts';
import { sinSurtirReciente } from '../../reglas/proveedores/reorden.ts';
import { useActualizaciones } from '../../state/actualizaciones/actualizaciones.ts';
import { useMenuPorGuia } from '../../state/guia.ts';
import { usePonteVisto } from '../../state/ponteAlCorriente.ts';
import { useStore, useStoreSinPrisa } from '../../state/publicar/useStore.tsx';
import { useMenuForzado, useTutorialActivo } from '../../state/tutorial/tutorial.ts';
import { useAhora } from '../componentes/comunes/useAhora.ts';
import { Burbuja } from './Burbuja.tsx';
import { BurbujaPonteAlCorriente } from './BurbujaPonteAlCorriente.tsx';
import { ICONOS_DE_SECCION } from './iconosDeSeccion.datos.ts';
import { type EntradaDelMenu, Riel } from './Riel.tsx';
import { useRecordatorio } from './useRecordatorio.ts';

const HAY_VERSION = ['disponible', 'lista'];

/**
 * The default of 0 covers entries whose pending count is undefined. Only exactly 1 takes the
 * singular: 1 gives "Tienes 1 pendiente por revisar", while 0 and 3 both take the plural.
 */
const textoDePendientes = (cuantos = 0) =>
  cuantos === 1 ? 'Tienes 1 pendiente por revisar' : `Tienes ${cuantos} pendientes por revisar`;

/** El riel con lo que la tienda sabe: quién atiende, qué puede ver y qué espera en cada sección. */
export function RielDeNavegacion({ actual, ir }: { actual: string; ir: (modulo: string) => void }) {
  const tienda = useStore((t) => ({
    usuario: t.usuario,
    esDueno: t.esDueno,
    puede: t.puede,
    protegido: t.protegido,
    cerrarSesion: t.cerrarSesion,
    cobroEnCurso: t.cobroEnCurso,
    tiendaId: t.tiendaId,
    negocio: t.config.identidad.negocio,
    atajos: t.config.atajos,
    caja: t.caja,
  }));
  const { esDueno, puede, cobroEnCurso, tiendaId, caja } = tienda;
  const porSurtir = useStoreSinPrisa((t) => sinSurtirReciente(t.reorden, Date.now()).length);
  const enRiesgo = useStoreSinPrisa((t) => clientesEnRiesgo(t.clientes, t.config.fiado, new Date()).length);
  const hayVersion = HAY_VERSION.includes(useActualizaciones().fase);

  const tutorial = useTutorialActivo();
  // Both hooks sit in an array so that both run on every render. Joining them with || would skip
  // the second whenever the first is true, and React needs the same hooks in the same order each
  // time.
  const menuPedido = [useMenuForzado(), useMenuPorGuia()].includes(true);
  // Riel reports this through alExtender. While it is true the invitation bubble is hidden and the
  // reminder is asked to stay quiet.
  const [extendido, setExtendido] = useState(false);
  const zona = useRef<HTMLDivElement>(null);

  // Keyed by section id. A section not listed here gets undefined from the map, so its entry
  // carries no count at all rather than a 0.
  const pendientes = new Map([
    ['abastecimiento', porSurtir],
    ['fiado', enRiesgo],
  ]);
  // Used for both the main modules and the foot entries, so the two groups share one shape. Only
  // configuracion can carry the informa mark, and only while the update phase is one of
  // HAY_VERSION. Shortcuts are looked up under the section id with the prefix "ir-", for example
  // "ir-fiado".
  const entrada = (seccion: Seccion): EntradaDelMenu => ({
    id: seccion.id,
    nombre: seccion.nombre,
    icon: ICONOS_DE_SECCION[seccion.id],
    pendientes: pendientes.get(seccion.id),
    informa: seccion.id === 'configuracion' && hayVersion,
    tecla: mostrarCombo(tienda.atajos[`ir-${seccion.id}`]),
  });
  const modulos = SECCIONES_DEL_MENU.filter(({ id }) => puedeVerModulo(id, esDueno, puede)).map(entrada);
  const { principal, extra } = seccionesAlPie(esDueno, puede);
  // Either foot section may be null for this user, so nulls are dropped before mapping. The extra
  // one comes before the principal one.
  const pie = [extra, principal].filter((seccion) => seccion !== null).map(entrada);

  const ahora = useAhora('hora');
  const ponteVisto = usePonteVisto(tiendaId);
  // There must be a store id, the invitation must not have been seen, no tutorial may be running,
  // and the user must be allowed to open resumen.
  const invitar = tiendaId !== null && !ponteVisto && !tutorial && puedeVerModulo('resumen', esDueno, puede);
  // Sobre el mostrador abierto taparía lo que se usa con cada cliente.
  const invitarAqui = invitar && (actual !== 'pos' || !caja.abierta);
  // The cart length is capped at 1, so the selected value tells only empty from not empty: going
  // from 1 line to 5 keeps it at 1. A filled cart counts as selling only while the pos screen is
  // the current one.
  const vendiendo = useStoreSinPrisa((t) => Math.min(t.carrito.length, 1)) > 0 && actual === 'pos';
  // Any one of these is enough to quiet the reminder. Including invitarAqui gives the invitation
  // priority over it.
  const callado = extendido || cobroEnCurso || invitarAqui || vendiendo || tutorial;
  const recordatorio = useRecordatorio(zona, modulos, actual, callado);

  return (
    <div className="rail-marco" data-invita={invitarAqui || undefined} ref={zona}>
      <Riel
        actual={actual}
        alElegir={ir}
        bloqueado={cobroEnCurso}
        modulos={modulos}
        pie={pie}
        negocio={tienda.negocio}
        usuario={tienda.usuario.nombre}
        caja={
          caja.abierta && caja.desde
            ? `Caja abierta desde ${horaVistaDesde(ahora, caja.desde)}`
            : 'Caja cerrada'
        }
        alCerrarSesion={tienda.protegido ? () => tienda.cerrarSesion('Cerró sesión') : undefined}
        abierto={menuPedido}
        alExtender={setExtendido}
      />
      <div role="status" aria-live="polite" aria-atomic="true">
        <AnimatePresence>
          {recordatorio && (
            <Burbuja
              key={recordatorio.seccion.id}
              altura={recordatorio.altura}
              titulo={recordatorio.seccion.nombre}
              texto={textoDePendientes(recordatorio.seccion.pendientes)}
            />
          )}
        </AnimatePresence>
      </div>
      <BurbujaPonteAlCorriente riel={zona} visible={invitarAqui && !extendido} />
    </div>
  );
}
