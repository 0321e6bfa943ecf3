/*
 * Shows the signed-in person their own access data, this month's figures, their cash closings and
 * their sign-ins. The header opens the email and password dialogs and closes the session. The
 * figures come from filtering the shared store lists by that person, and they are worked out again
 * as the clock hook moves on. When blind closing is configured, the differences between expected
 * and counted cash are withheld here as well.
 */
import { useMemo, useState } from 'react';
import { aCentavos, aPesos } from '../../../base/dinero.ts';
import { diaLocal } from '../../../base/fechas.ts';
import { formatearFecha, formatearHora, formatearPesos, horaVistaDesde } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { NOMBRES_ROL } from '../../../reglas/accesos/accesos.datos.ts';
import { cifrasDePersona } from '../../../reglas/accesos/cifrasDePersona.ts';
import { corteEsDe } from '../../../reglas/accesos/deQuien.ts';
import { minutosEntre, textoDuracion } from '../../../reglas/accesos/rangos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { TablaTurnos } from '../../compartido/caja/TablaTurnos.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Kpi } from '../../componentes/datos/Datos.tsx';
import { Iniciales } from '../../componentes/datos/Iniciales.tsx';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { Suceso, Sucesos } from '../../componentes/datos/Sucesos.tsx';
import {
  IconCash,
  IconChart,
  IconClock,
  IconLock,
  IconScale,
  IconSend,
} from '../../componentes/iconos/iconos.ts';
import { CambiarMiContrasena } from '../../marco/acceso/CambiarMiContrasena.tsx';
import { CambiarMiCorreo } from '../../marco/acceso/CambiarMiCorreo.tsx';
import { AcercaDe } from '../../marco/legal/AcercaDe.tsx';
import './MiCuenta.css';

/**
 * Limits the rows drawn in the table; the total beside the panel title still counts all of the
 * person's closings.
 */
const CORTES_A_LA_VISTA = 60;
/**
 * Takes the first entries in the order the store holds them, without sorting.
 */
const ENTRADAS_A_LA_VISTA = 30;

/** Lo de quien está adentro: su acceso, sus cifras del mes y sus turnos. */
export function MiCuenta() {
  const { usuario, sesion, accesos, cerrarSesion } = useStore((t) => ({
    usuario: t.usuario,
    sesion: t.sesion,
    accesos: t.accesos,
    cerrarSesion: t.cerrarSesion,
  }));
  // One value serves both dialogs, so they can't be open at the same time, and null means neither
  // is.
  const [ventana, setVentana] = useState<'correo' | 'contrasena' | null>(null);
  // Prefers the matching record in the access list, so a change of name or email made there shows
  // up here. The session's own user covers the case where the id is not in that list.
  const yo = accesos.find(({ id }) => id === usuario.id) ?? usuario;
  const { nombre, rol, correo } = yo;
  const ahora = useAhora('hora');
  // Empty without a session, so the header line simply ends after the email.
  const desde = sesion ? ` · dentro desde las ${horaVistaDesde(ahora, sesion.desde)}` : '';
  return (
    <>
      <header className="card cuenta-cabeza">
        <Iniciales nombre={nombre} />
        <div>
          <h3>{nombre}</h3>
          <p>
            {rol === 'dueno' ? NOMBRES_ROL.dueno : NOMBRES_ROL.empleado} · {correo || 'sin correo'}
            {desde}
          </p>
        </div>
        <Boton icono={IconSend} onClick={() => setVentana('correo')}>
          {correo ? 'Cambiar mi correo' : 'Agregar mi correo'}
        </Boton>
        <Boton icono={IconLock} onClick={() => setVentana('contrasena')}>
          Cambiar mi contraseña
        </Boton>
        <Boton tipo="principal" onClick={() => cerrarSesion('Cerró sesión')}>
          Cerrar sesión
        </Boton>
      </header>
      <MisCifras persona={yo} />
      <section>
        <h3 className="cuenta-titulo">Acerca de Tarvi</h3>
        <div className="cuenta-acerca">
          <AcercaDe />
        </div>
      </section>
      <CambiarMiCorreo open={ventana === 'correo'} onClose={() => setVentana(null)} />
      <CambiarMiContrasena open={ventana === 'contrasena'} onClose={() => setVentana(null)} />
    </>
  );
}

/**
 * Turns the store lists into the monthly cards and the two history panels. The cards use the
 * month's figures, but the closings and sign-ins below are not limited to the month.
 */
function MisCifras({ persona }: { persona: { id: string; nombre: string } }) {
  // The blind-closing flag is separated because the rest object is passed whole to the calculation
  // and its values become memo dependencies. A field added to this selector would therefore enter
  // both.
  const { ciego, ...datos } = useStore((t) => ({
    ciego: t.config.caja.corteCiego,
    ventas: t.ventas,
    cortes: t.cortes,
    movsCaja: t.movsCaja,
    devoluciones: t.devoluciones,
    cancelaciones: t.cancelaciones,
    sesiones: t.sesiones,
  }));
  const ahora = useAhora();
  const { id, nombre } = persona;
  // The selector builds a new object each time, so depending on it would defeat the memo. Its
  // lists are spread as dependencies instead; that works because the set of keys is fixed, which
  // keeps the dependency array the same length between renders.
  const listas = Object.values(datos);
  // biome-ignore lint/correctness/useExhaustiveDependencies: el registro es otro cada vez; cuentan sus listas
  const mes = useMemo(
    () =>
      cifrasDePersona({ id, nombre }, datos, {
        desde: diaLocal(ahora.getFullYear(), ahora.getMonth(), 1),
        ahora,
      }),
    [id, nombre, ahora, ...listas],
  );
  // Ownership of a closing is decided by corteEsDe, which receives the id and the name, while
  // sign-ins are matched by id alone.
  const cortes = datos.cortes.filter((corte) => corteEsDe(corte, persona));
  const entradas = datos.sesiones.filter(({ accesoId }) => accesoId === id);
  // Shortages are held as a negative amount and surpluses as a positive one. With -50 and 20, the
  // sum is made in cents, -5000 + 2000 = -3000, and the card shows -30 pesos. Its tone is still
  // 'neg' and its foot says 50 were missing, because any shortage takes priority over a surplus
  // and the foot negates the shortage alone.
  const { faltantes, sobrantes } = mes;
  return (
    <>
      <div className="cuatro-datos">
        <Kpi
          label="Mis cortes este mes"
          icon={<IconCash />}
          value={mes.turnos}
          foot={ciego ? 'contados a ciegas' : contarCon(mes.cuadrados, 'cuadró', 'cuadraron')}
        />
        <Kpi
          label="Vendí este mes"
          icon={<IconChart />}
          value={formatearPesos(mes.vendido)}
          foot={contarCon(mes.tickets, 'ticket', 'tickets')}
        />
        <Kpi
          label="Tiempo en el sistema"
          icon={<IconClock />}
          value={textoDuracion(mes.minutos)}
          foot="este mes"
        />
        {ciego ? (
          <Kpi label="Cortes en total" icon={<IconScale />} value={cortes.length} />
        ) : (
          <Kpi
            label="Mis descuadres del mes"
            icon={<IconScale />}
            value={formatearPesos(aPesos(aCentavos(faltantes) + aCentavos(sobrantes)))}
            tone={faltantes < 0 ? 'neg' : sobrantes > 0 ? 'warn' : undefined}
            foot={faltantes < 0 ? `faltaron ${formatearPesos(-faltantes)}` : 'sin faltantes'}
          />
        )}
      </div>
      <div className="cuenta-columnas">
        <Panel titulo="Mis cierres de caja" accion={<small>{cortes.length} en total</small>} alRas>
          {cortes.length > 0 ? (
            <TablaTurnos cortes={cortes.slice(0, CORTES_A_LA_VISTA)} ocultarQuien ciego={ciego} sinMarco />
          ) : (
            <p className="cuenta-nada">
              Todavía no has cerrado ninguna caja. Cuando hagas tu primer corte aparecerá aquí.
            </p>
          )}
        </Panel>
        <Panel titulo="Mis entradas al sistema">
          <Sucesos>
            {entradas.slice(0, ENTRADAS_A_LA_VISTA).map(({ id: clave, entrada, salida }) => (
              <Suceso
                key={clave}
                cuando={formatearFecha(entrada)}
                extra={<small>{textoDuracion(minutosEntre(entrada, salida, ahora))}</small>}
              >
                {formatearHora(entrada)} →{' '}
                {salida ? horaVistaDesde(entrada, salida) : <strong data-juicio="pos">ahora</strong>}
              </Suceso>
            ))}
          </Sucesos>
        </Panel>
      </div>
    </>
  );
}
