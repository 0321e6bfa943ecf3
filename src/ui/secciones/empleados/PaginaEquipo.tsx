/*
 * Team page: summary figures on top, then tabs for people, today's events, shifts, security and
 * email notices. The page itself holds just the active tab, whether the create dialog is open and
 * whose card is open; the panels get their data on their own. Having a session token decides
 * whether new accesses can be created, while consulting remains possible without one. The summary
 * is recalculated from the store lists and the current time.
 */
import { type ReactNode, useState } from 'react';
import { sumarPesos } from '../../../base/dinero.ts';
import { aMedianoche, diaLocal } from '../../../base/fechas.ts';
import { formatearPesos, horaVistaDesde } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useSesion } from '../../../state/sesion/sesion.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Pestanas } from '../../componentes/controles/Pestanas.tsx';
import { DatoDeResumen } from '../../componentes/datos/Datos.tsx';
import { IconClock, IconList, IconPlus, IconScale, IconUsers } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import { AvisosAlDueno } from './AvisosAlDueno.tsx';
import { DialogoCrearAcceso } from './accesos/DialogoCrearAcceso.tsx';
import { TarjetaPersona } from './ficha/TarjetaPersona.tsx';
import { LoQuePasoHoy } from './LoQuePasoHoy.tsx';
import { PersonasConAcceso } from './PersonasConAcceso.tsx';
import { SeguridadAccesos } from './SeguridadAccesos.tsx';
import { TurnosYCortes } from './TurnosYCortes.tsx';
import './Equipo.css';

/**
 * The const assertion turns these ids into the union type below, so adding a tab here makes the
 * compiler demand its panel in the contents table.
 */
const PESTANAS = [
  { id: 'personas', label: 'Personas', desc: 'Quién tiene acceso y cómo le va' },
  { id: 'hoy', label: 'Hoy', desc: 'Lo que pasó hoy en la caja, en orden' },
  { id: 'turnos', label: 'Turnos y cortes', desc: 'Cada apertura y cierre de caja' },
  { id: 'seguridad', label: 'Seguridad', desc: 'Intentos fallidos, bloqueos y contraseñas' },
  { id: 'avisos', label: 'Avisos por correo', desc: 'Qué te avisamos por correo' },
] as const;

type Pestana = (typeof PESTANAS)[number]['id'];

export function PaginaEquipo() {
  const [pestana, setPestana] = useState<Pestana>('personas');
  const [creando, setCreando] = useState(false);
  // Id of the person whose card is open, or null. It also serves as the card's key, so going from
  // one person to another mounts a fresh card instead of reusing the previous one's state.
  const [ficha, setFicha] = useState<string | null>(null);
  // Reflects how the session began, not the state of the network now. That is why the notice asks
  // the user to sign out and in again once the internet is back.
  const conInternet = Boolean(useSesion()?.token);
  // Creating these elements doesn't mount them; the one for the active tab is the one rendered.
  // Changing tabs unmounts the previous panel, so any local state it had is lost.
  const contenido: Record<Pestana, ReactNode> = {
    personas: <PersonasConAcceso abrirFicha={setFicha} />,
    hoy: <LoQuePasoHoy />,
    turnos: <TurnosYCortes />,
    seguridad: <SeguridadAccesos />,
    avisos: <AvisosAlDueno />,
  };
  return (
    <>
      <header className="eq-cabeza">
        <h3>Tu equipo</h3>
        <p>Quién entra a la caja, qué puede hacer y lo que hizo cada quien.</p>
        <BotonAyuda seccion="empleados" />
        <Boton
          tipo="principal"
          icono={IconPlus}
          data-guia="eq-crear"
          disabled={!conInternet}
          title={conInternet ? undefined : 'Hace falta internet para crear accesos'}
          onClick={() => setCreando(true)}
        >
          Crear nuevo acceso
        </Boton>
      </header>
      {!conInternet && (
        <NotaDeEfecto tono="warn">
          Entraste sin internet: puedes consultar todo, pero crear accesos o cambiar contraseñas necesita
          conexión. Si ya volvió el internet, sal y vuelve a entrar.
        </NotaDeEfecto>
      )}
      <DatosDelEquipo />
      <Pestanas tabs={PESTANAS} activa={pestana} onElegir={setPestana} />
      {contenido[pestana]}
      <DialogoCrearAcceso open={creando} onClose={() => setCreando(false)} />
      {ficha && <TarjetaPersona key={ficha} accesoId={ficha} onClose={() => setFicha(null)} />}
    </>
  );
}

/**
 * Works out the four summary cards. The first counts active accesses, the second describes the
 * open register, and the other two read the closings of today and of the current month.
 */
function DatosDelEquipo() {
  const { accesos, cortes, caja } = useStore((t) => ({
    accesos: t.accesos,
    cortes: t.cortes,
    caja: t.caja,
  }));
  const ahora = useAhora();
  // An access counts as active unless the flag is exactly false, so records without the flag are
  // included.
  const activos = accesos.filter(({ activo }) => activo !== false);
  // Owners are obtained by subtraction in the card, so any active access whose role is not
  // 'empleado' is counted there as an owner.
  const empleados = activos.filter(({ rol }) => rol === 'empleado').length;
  const hoy = aMedianoche(ahora);
  // A closing belongs to the day on which it ended. A shift opened last night and closed this
  // morning therefore counts today, and one that ended exactly at midnight is included.
  const deHoy = cortes.filter(({ hasta }) => hasta >= hoy);
  // A difference of zero and a missing one both count as balanced.
  const cuadraron = deHoy.filter(({ diferencia }) => !diferencia).length;
  // First day of the current month, built from local calendar parts; closings are compared by
  // their end here too.
  const inicioDeMes = diaLocal(ahora.getFullYear(), ahora.getMonth(), 1);
  const delMes = cortes.filter(({ hasta }) => hasta >= inicioDeMes);
  // This is a net sum, with missing differences taken as 0: closings of 100 and -40 give 60, shown
  // with the 'warn' tone and "sobró dinero". A negative total gets 'neg' and "faltó dinero".
  const descuadre = sumarPesos(delMes.map(({ diferencia }) => diferencia ?? 0));
  // Looks through all accesses, not just the active ones, so the name is found even if that access
  // was disabled during the shift. If the id has no match, the name stored with the register is
  // used, and then an empty text. The card shows this value only while the register is open.
  const enTurno = accesos.find(({ id }) => id === caja.empleadoId)?.nombre ?? caja.empleado ?? '';
  return (
    <div className="cuatro-datos eq-datos">
      <DatoDeResumen icono={<IconUsers />} titulo="Con acceso" valor={activos.length} tinta={1}>
        {contarCon(empleados, 'empleado')} · {contarCon(activos.length - empleados, 'dueño')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconClock />}
        titulo="En turno ahora"
        valor={caja.abierta ? enTurno : 'Nadie'}
        tinta={2}
      >
        {caja.abierta && caja.desde
          ? `caja abierta desde las ${horaVistaDesde(ahora, caja.desde)}`
          : 'la caja está cerrada'}
      </DatoDeResumen>
      <DatoDeResumen icono={<IconList />} titulo="Cortes de hoy" valor={deHoy.length} tinta={3}>
        {deHoy.length > 0 ? contarCon(cuadraron, 'cuadró', 'cuadraron') : 'ninguno todavía'}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconScale />}
        titulo="Descuadre del mes"
        valor={formatearPesos(descuadre)}
        tono={descuadre === 0 ? undefined : descuadre < 0 ? 'neg' : 'warn'}
        tinta={4}
      >
        {descuadre === 0 ? 'todo cuadró' : descuadre < 0 ? 'faltó dinero' : 'sobró dinero'}
      </DatoDeResumen>
    </div>
  );
}
