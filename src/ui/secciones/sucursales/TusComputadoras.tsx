/*
 * Lists the store's computers with what each sold today and the actions that can be taken on them.
 * The list comes from the parent, sales come from the store and are grouped by computer, and both
 * meet by id in a card. A card does not open windows itself: it calls abrir, TusComputadoras notes
 * the id and the task, and DialogosDeComputadora shows the matching window. Reactivating is the
 * exception, since the card calls the cloud directly.
 */
import { useMemo, useState } from 'react';
import { aMedianoche } from '../../../base/fechas.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Dispositivo } from '../../../base/tipos/accesos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import {
  avisoPendiente,
  dispositivoLocal,
  esOtroDispositivo,
  textoDeActividad,
  type VendidoPorDispositivo,
  ventasPorDispositivo,
} from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../state/sesion/sesion.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { AzulejoIcono } from '../../componentes/datos/Datos.tsx';
import { Cifra } from '../../componentes/dinero/Cifra.tsx';
import { IconComputadora, IconSend } from '../../componentes/iconos/iconos.ts';
import { DialogosDeComputadora, type TareaDeComputadora } from './DialogosDeComputadora.tsx';

export function TusComputadoras({ lista }: { lista: Dispositivo[] | null | undefined }) {
  const ventas = useStore((t) => t.ventas);
  const ahora = useAhora();
  // Kept as a number and not as a Date: useMemo compares by identity, and a new Date per render
  // would regroup the sales each time. The number changes when the day does, and then the totals
  // start over.
  const hoy = aMedianoche(ahora).getTime();
  const vendido = useMemo(() => ventasPorDispositivo(ventas, hoy), [ventas, hoy]);
  // Holds the id and not the computer, which is looked up in lista on each render. That way the
  // window sees fresh data, and if the computer leaves the list the search gives null and the
  // window closes.
  const [abierta, setAbierta] = useState<{ id: string; tarea: TareaDeComputadora } | null>(null);
  // undefined when this browser has no local device for the store; the comparison in each card
  // receives it as it is.
  const esta = dispositivoLocal(tiendaGuardada())?.id;
  // undefined, null and an empty list each have their own text, because still searching, could not
  // ask and none registered are different things. The optional chaining lets the first two skip
  // the cards.
  return (
    <section className="suc2-computadoras">
      <h3>Tus computadoras</h3>
      {lista === undefined && <p>Buscando tus computadoras…</p>}
      {lista === null && (
        <p>No se pudo consultar la lista ahora (¿sin internet?). Vuelve a entrar en un momento.</p>
      )}
      {lista?.length === 0 && <p>Todavía no hay ninguna registrada.</p>}
      {lista?.map((equipo) => (
        <Computadora
          key={equipo.id}
          equipo={equipo}
          esEsta={!esOtroDispositivo(equipo, esta)}
          vendido={vendido.get(equipo.id)}
          ahora={ahora}
          abrir={(tarea) => setAbierta({ id: equipo.id, tarea })}
        />
      ))}
      <p className="suc2-nota">
        Cámbiales el nombre, mándales un mensaje o desactívalas. Lo vendido cuenta desde hoy, por computadora.
      </p>
      <DialogosDeComputadora
        equipo={lista?.find(({ id }) => id === abierta?.id) ?? null}
        tarea={abierta?.tarea ?? null}
        onClose={() => setAbierta(null)}
      />
    </section>
  );
}

interface PropiedadesDeComputadora {
  equipo: Dispositivo;
  esEsta: boolean;
  /**
   * Missing when the computer has no entry in today's grouping; the card then shows zero for both
   * the amount and the tickets.
   */
  vendido?: VendidoPorDispositivo;
  ahora: Date;
  abrir: (tarea: TareaDeComputadora) => void;
}

function Computadora({ equipo, esEsta, vendido, ahora, abrir }: PropiedadesDeComputadora) {
  const toast = useStore((t) => t.toast);
  const { id, nombre, visto, desactivada, aviso, avisoVistoPor } = equipo;

  // Does not alter the card on its own: the label and the button change when lista brings the
  // computer with desactivada updated. A refusal is told in a toast, as there is no window to show
  // it in.
  const activar = async () => {
    const respuesta = await llamarAcceso('reactivarComputadora', {
      sesion: sesionActual()?.token,
      computadoraId: id,
    });
    if (respuesta.ok) toast(`${nombre || 'La computadora'} vuelve a funcionar.`);
    else toast(respuesta.motivo, 'bad');
  };
  // false is turned into undefined so that React leaves the data attributes out; otherwise it
  // would write "false" and a selector on the attribute's presence would match as well. On the
  // computer in use, messaging and deactivating are disabled, while renaming stays available. The
  // last block appears if the notice has text, and says whether it is still unread or, when known,
  // who read it.
  return (
    <article
      className="card suc2-equipo"
      data-esta={esEsta || undefined}
      data-apagada={desactivada || undefined}
    >
      <header>
        <AzulejoIcono>
          <IconComputadora />
        </AzulejoIcono>
        <div>
          <strong>{nombre || 'Computadora sin nombre'}</strong>
          <small>{textoDeActividad(visto, ahora.getTime())}</small>
        </div>
        {esEsta && <Ficha tono="info">Esta computadora</Ficha>}
        {desactivada ? <Ficha tono="bad">Desactivada</Ficha> : <Ficha tono="ok">Activa</Ficha>}
      </header>
      <div className="suc2-equipo-abajo">
        <Cifra nombre="Vendido hoy" tamano="tarjeta">
          {formatearPesos(vendido?.vendido ?? 0)}
        </Cifra>
        <Cifra nombre="Tickets hoy" tamano="tarjeta">
          {vendido?.tickets ?? 0}
        </Cifra>
        <div className="suc2-equipo-acc">
          <Boton tipo="renglon" onClick={() => abrir('nombre')}>
            Cambiar nombre
          </Boton>
          <Boton
            tipo="renglon"
            disabled={esEsta}
            title={esEsta ? 'Es la computadora que estás usando' : undefined}
            onClick={() => abrir('mensaje')}
          >
            Mandar mensaje
          </Boton>
          {desactivada ? (
            <Boton tipo="renglon" onClick={activar}>
              Volver a activar
            </Boton>
          ) : (
            <Boton
              tipo="renglon"
              disabled={esEsta}
              title={esEsta ? 'No puedes desactivar la computadora que estás usando' : undefined}
              onClick={() => abrir('desactivar')}
            >
              Desactivar
            </Boton>
          )}
        </div>
      </div>
      {aviso?.texto && (
        <p className="suc2-mensaje">
          <IconSend size={16} />
          {avisoPendiente(equipo)
            ? 'Mensaje sin leer'
            : `Leyó tu mensaje${avisoVistoPor ? ` (${avisoVistoPor})` : ''}`}
          : «{aviso.texto}»
        </p>
      )}
    </article>
  );
}
