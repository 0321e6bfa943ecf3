/*
 * Shows one person's card: who they are, their figures and log for a period, and the actions on
 * their access. TarjetaPersona finds the access in the store, and Tarjeta holds the period, the
 * log view and which window is open. Changing the period recalculates the figures and the log,
 * which feed the blocks below. Acciones, in the footer, opens the other windows or removes and
 * restores the access through the server.
 */
import { useMemo, useState } from 'react';
import { aMedianoche, finDelDia, sumarDias } from '../../../../base/fechas.ts';
import { haceCuantosDias } from '../../../../base/formatos.ts';
import type { Acceso } from '../../../../base/tipos/accesos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { NOMBRES_ROL } from '../../../../reglas/accesos/accesos.datos.ts';
import { bitacoraDePersona } from '../../../../reglas/accesos/bitacoraDePersona.ts';
import { cifrasDePersona } from '../../../../reglas/accesos/cifrasDePersona.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useSesion } from '../../../../state/sesion/sesion.ts';
import { SelectorPeriodo } from '../../../compartido/periodo/SelectorPeriodo.tsx';
import { useHistorialDesde } from '../../../compartido/periodo/useHistorialDesde.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { IconEdit, IconList, IconLock } from '../../../componentes/iconos/iconos.ts';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import { DialogoEditarAcceso } from '../accesos/DialogoEditarAcceso.tsx';
import { DialogoFijarContrasena } from '../accesos/DialogoFijarContrasena.tsx';
import { DialogoPermisos } from '../accesos/DialogoPermisos.tsx';
import { useDatosDelEquipo } from '../useDatosDelEquipo.ts';
import { CifrasDePersona } from './CifrasDePersona.tsx';
import { DineroQueSaco, EntradasYSalidas, SusCortes } from './LoDemasDePersona.tsx';
import { AL_PRINCIPIO, LoQueHizo } from './LoQueHizo.tsx';
import './TarjetaPersona.css';

interface PropiedadesDeTarjeta {
  accesoId: IdDe<'acceso'>;
  onClose: () => void;
}

export function TarjetaPersona({ accesoId, onClose }: PropiedadesDeTarjeta) {
  // Looked up by id in the store, so the card follows changes made to the access while it is open.
  // If the id is not there, nothing is drawn; Tarjeta can therefore count on having an access.
  const acceso = useStore((t) => t.accesos.find(({ id }) => id === accesoId));
  return acceso ? <Tarjeta acceso={acceso} onClose={onClose} /> : null;
}

/**
 * Today is one of the thirty days, hence 29 back: on 30 June the range runs from the start of 1
 * June to the end of 30 June.
 */
const ultimosTreintaDias = (): RangoFechas => {
  const hoy = new Date();
  return { desde: sumarDias(aMedianoche(hoy), -29), hasta: finDelDia(hoy) };
};

/**
 * Groups exactly ten digits: '1234567890' becomes '123 456 7890'. Any other length, or a number
 * with signs or spaces, comes back unchanged.
 */
const enGrupos = (telefono: string) => telefono.replace(/^(\d{3})(\d{3})(\d{4})$/, '$1 $2 $3');

/** El botón está abajo y lo que hay que leer antes de confirmar, arriba. */
const traerALaVista = (nota: HTMLElement | null) => nota?.scrollIntoView({ block: 'center' });

/**
 * At most one of these is open at a time; null means the card itself is in view.
 */
type Ventana = 'editar' | 'permisos' | 'contrasena';

/** Quién es alguien, qué ha hecho y qué puede hacer. */
function Tarjeta({ acceso, onClose }: { acceso: Acceso; onClose: () => void }) {
  // The function is passed without calling it, so the range is worked out on the first render and
  // not on each one.
  const [rango, setRango] = useState(ultimosTreintaDias);
  // Kept here and not inside LoQueHizo because the period selector has to change it too.
  const [vista, setVista] = useState(AL_PRINCIPIO);
  // Opening a window closes the card's Modal, and closing the window brings it back. Tarjeta stays
  // mounted meanwhile, so the period and the log view are still there on return.
  const [ventana, setVentana] = useState<Ventana | null>(null);
  // True between asking to remove the access and confirming it: the footer offers the confirmation
  // and the warning appears at the top of the card. The ref callback on that warning is a module
  // constant, so React runs it when the note appears and not on each render, which would keep
  // pulling the scroll back.
  const [quitando, setQuitando] = useState(false);
  // Depends on the start of the period. When it has something to say, the text is shown as a
  // status above the figures.
  const faltan = useHistorialDesde(rango.desde);
  const datos = useDatosDelEquipo();
  // Recalculated when the access, the team data or the period changes, not when a window opens or
  // the log filter moves. This works because useDatosDelEquipo keeps returning the same object
  // while its data is unchanged. The time in ahora is that of the last calculation.
  const { cifras, bitacora } = useMemo(
    () => ({
      cifras: cifrasDePersona(acceso, datos, { ...rango, ahora: new Date() }),
      bitacora: bitacoraDePersona(acceso, datos, rango.desde, rango.hasta),
    }),
    [acceso, datos, rango],
  );
  const { nombre, rol, correo, telefono, ultimaEntrada } = acceso;
  const entrada = ultimaEntrada ? `última entrada ${haceCuantosDias(ultimaEntrada)}` : 'nunca ha entrado';
  const cerrarVentana = () => setVentana(null);
  return (
    <>
      <Modal
        open={ventana === null}
        onClose={onClose}
        wide
        glass
        title={nombre}
        sub={[NOMBRES_ROL[rol], correo || 'sin correo', telefono && enGrupos(telefono), entrada]
          .filter(Boolean)
          .join(' · ')}
        footer={<Acciones acceso={acceso} quitando={quitando} setQuitando={setQuitando} abrir={setVentana} />}
      >
        {quitando && (
          <div ref={traerALaVista}>
            <NotaDeEfecto tono="warn">
              {nombre} ya no podrá entrar; si está dentro ahora, su sesión se cierra. Sus ventas y cortes se
              quedan en el historial.
            </NotaDeEfecto>
          </div>
        )}
        <SelectorPeriodo
          rango={rango}
          onChange={(otro) => {
            // The new period keeps the filter but goes back to the first 60 entries: someone
            // looking at 160 delicate ones sees up to 60 delicate ones of the new dates.
            setRango(otro);
            setVista({ ...AL_PRINCIPIO, filtro: vista.filtro });
          }}
        />
        {faltan && (
          <p className="tp-nada" role="status">
            {faltan}
          </p>
        )}
        <CifrasDePersona cifras={cifras} />
        <LoQueHizo bitacora={bitacora} vista={vista} setVista={setVista} />
        <SusCortes cortes={cifras.cortes} />
        <EntradasYSalidas sesiones={cifras.sesiones} />
        <DineroQueSaco movimientos={cifras.movs} />
      </Modal>
      <DialogoEditarAcceso acceso={acceso} open={ventana === 'editar'} onClose={cerrarVentana} />
      <DialogoPermisos acceso={acceso} open={ventana === 'permisos'} onClose={cerrarVentana} />
      <Modal
        open={ventana === 'contrasena'}
        onClose={cerrarVentana}
        className="modal-medio"
        title={`Contraseña de ${nombre}`}
        sub="Tú no puedes ver su contraseña; puedes ponerle una nueva o mandarle una por correo."
        footer={<Boton onClick={cerrarVentana}>Cerrar</Boton>}
      >
        <DialogoFijarContrasena acceso={acceso} onListo={cerrarVentana} />
      </Modal>
    </>
  );
}

interface PropiedadesDeAcciones {
  acceso: Acceso;
  quitando: boolean;
  setQuitando: (quitando: boolean) => void;
  abrir: (ventana: Ventana) => void;
}

function Acciones({ acceso, quitando, setQuitando, abrir }: PropiedadesDeAcciones) {
  const toast = useStore((t) => t.toast);
  const sesion = useSesion();
  const [ocupado, setOcupado] = useState(false);
  // Deduced from the session having no token, not from testing the network. It disables the
  // buttons that edit data, set a password or start removing or restoring access; the permissions
  // button does not look at it.
  const sinInternet = !sesion?.token;
  // Just an explicit false in activo counts as removed; if the field is missing, the person is
  // treated as active. For the access of the current session neither option appears, so nobody
  // removes their own from here.
  const { id, nombre, rol, activo, tieneContrasena } = acceso;

  const cambiar = async (accion: 'desactivar' | 'reactivar') => {
    // The confirm button is not disabled by a missing token, so this check covers a session that
    // loses it after the question was asked. It also assures TypeScript that the session exists
    // further down.
    if (sinInternet) {
      toast('Hace falta internet para esto.', 'bad');
      return;
    }
    setOcupado(true);
    const respuesta = await llamarAcceso(accion, { sesion: sesion.token, accesoId: id });
    // Both flags are cleared before looking at the answer, so a failed removal goes back to the
    // first button and has to be confirmed again.
    setOcupado(false);
    setQuitando(false);
    if (!respuesta.ok) toast(respuesta.motivo, 'bad');
    else if (accion === 'reactivar') toast(`${nombre} vuelve a tener acceso.`);
    else toast(`${nombre} ya no puede entrar. Su historial se conserva.`);
  };
  return (
    <div className="tp-acciones">
      <span>
        {id === sesion?.acceso.id ? null : activo === false ? (
          <Boton tipo="discreto" disabled={ocupado || sinInternet} onClick={() => cambiar('reactivar')}>
            Devolverle el acceso
          </Boton>
        ) : quitando ? (
          <Boton tipo="peligro" disabled={ocupado} onClick={() => cambiar('desactivar')}>
            Sí, quitarle el acceso
          </Boton>
        ) : (
          <Boton tipo="discreto" disabled={sinInternet} onClick={() => setQuitando(true)}>
            Quitar acceso
          </Boton>
        )}
      </span>
      <Boton icono={IconEdit} disabled={sinInternet} onClick={() => abrir('editar')}>
        Editar datos
      </Boton>
      {rol === 'empleado' && (
        <Boton icono={IconList} onClick={() => abrir('permisos')}>
          Permisos
        </Boton>
      )}
      {/* Mientras se confirma que se le quita, solo queda esa decisión. */}
      <Boton
        tipo={quitando ? 'sereno' : 'principal'}
        icono={IconLock}
        disabled={sinInternet}
        onClick={() => abrir('contrasena')}
      >
        {tieneContrasena ? 'Cambiar su contraseña' : 'Darle contraseña'}
      </Boton>
    </div>
  );
}
