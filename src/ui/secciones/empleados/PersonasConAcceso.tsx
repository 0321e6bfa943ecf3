/*
 * Lists each person with access to the till, with sales, closings, cash differences and outflows
 * since the chosen range began. The parent component turns the range into a start date, computes
 * one set of figures per access from the store and the team data, sorts the people and draws a row
 * for each. A row formats its own figures and adds tags for the state of the access. Touching a
 * row only reports its id through abrirFicha; nothing is edited here.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { aCentavos, aPesos } from '../../../base/dinero.ts';
import { formatearPesos, haceCuantosDias } from '../../../base/formatos.ts';
import { compararNombres } from '../../../base/orden.ts';
import type { Acceso } from '../../../base/tipos/accesos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { NOMBRES_ROL } from '../../../reglas/accesos/accesos.datos.ts';
import { type CifrasPersona, cifrasDeVarios } from '../../../reglas/accesos/cifrasDePersona.ts';
import { esDe } from '../../../reglas/accesos/deQuien.ts';
import { permisosDeEmpleado, resumenDePermisos } from '../../../reglas/accesos/permisosDeAcceso.ts';
import { inicioDeRango, type RangoDeEquipo } from '../../../reglas/accesos/rangos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useHistorialDesde } from '../../compartido/periodo/useHistorialDesde.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { Iniciales } from '../../componentes/datos/Iniciales.tsx';
import { Panel } from '../../componentes/datos/Panel.tsx';
import { CifraDeRenglon, Renglon, Renglones } from '../../componentes/datos/Renglones.tsx';
import { IconChevronDerecha } from '../../componentes/iconos/iconos.ts';
import { SelectorDeRango } from './SelectorDeRango.tsx';
import { useDatosDelEquipo } from './useDatosDelEquipo.ts';

/**
 * Sort weight, lower first: an active owner gives 0, any other active role 1, an inactive owner 2
 * and any other inactive role 3. Being inactive weighs 2, more than the role, so nobody inactive
 * rises above somebody active. Only an explicit false counts as inactive; a missing activo is
 * treated as active.
 */
const vaDespues = ({ activo, rol }: Acceso) => (activo === false ? 2 : 0) + (rol === 'dueno' ? 0 : 1);

/** Todos los que entran o entraron a la caja, con lo que hicieron. */
export function PersonasConAcceso({ abrirFicha }: { abrirFicha: (accesoId: IdDe<'acceso'>) => void }) {
  // Changes at once, so the selector marks the new choice immediately, while the start date below
  // uses the deferred copy and the heavy figures follow later.
  const [rango, setRango] = useState<RangoDeEquipo>('30');
  const accesos = useStore((t) => t.accesos);
  const ahora = useAhora();
  // Con años de ventas tarda: lo que se tocó responde antes.
  const desde = inicioDeRango(useDeferredValue(rango), ahora);
  // While this gives a value, it takes the place of the usual hint in the panel's note.
  const faltan = useHistorialDesde(desde);
  const datos = useDatosDelEquipo();
  // The memo depends on this number rather than on the Date because dependencies are compared by
  // identity: a new Date object for the same moment would recompute all the figures.
  const inicio = desde.getTime();
  // Built from the same accesos that are drawn below, and recomputed when that list changes; the
  // rows look up their figures by id and assume that an entry exists.
  const cifras = useMemo(
    () => cifrasDeVarios(accesos, datos, { desde: new Date(inicio), ahora: new Date() }),
    [accesos, datos, inicio],
  );
  // toSorted returns a new array, so the list held in the store keeps its order. Names break ties
  // only between people of equal weight.
  const personas = accesos.toSorted(
    (a, b) => vaDespues(a) - vaDespues(b) || compararNombres(a.nombre, b.nombre),
  );
  return (
    <Panel
      titulo="Personas con acceso"
      nota={faltan ?? 'Toca a alguien para ver lo que hizo, sus cortes y cambiar sus permisos.'}
      accion={<SelectorDeRango rango={rango} setRango={setRango} />}
      alRas
      className="eq-personas"
    >
      <Renglones columnas={5}>
        {personas.map((acceso) => (
          <Persona
            key={acceso.id}
            acceso={acceso}
            cifras={cifras.get(acceso.id)!}
            alTocar={() => abrirFicha(acceso.id)}
          />
        ))}
      </Renglones>
    </Panel>
  );
}

interface PropiedadesDePersona {
  acceso: Acceso;
  cifras: CifrasPersona;
  alTocar: () => void;
}

/**
 * Faltantes is negative when money was missing and sobrantes positive when there was extra. They
 * are added in whole centavos to avoid decimal rounding: -50.10 and 20 become -5010 + 2000 =
 * -3010, shown as -30.10. The colour looks at them separately, so -20 and 20 show zero but are
 * still marked as a shortage.
 */
function Persona({ acceso, cifras, alTocar }: PropiedadesDePersona) {
  const yo = useStore((t) => t.sesion?.acceso.id);
  const { id, nombre, rol, activo, ultimaEntrada } = acceso;
  const { faltantes, sobrantes } = cifras;
  return (
    <Renglon
      antes={<Iniciales nombre={nombre} />}
      titulo={
        <>
          {nombre}
          {id === yo && <span className="eq-tu"> · tú</span>}
        </>
      }
      nota={
        <span className="eq-fichas">
          {NOMBRES_ROL[rol]} ·{' '}
          {ultimaEntrada ? `entró ${haceCuantosDias(ultimaEntrada)}` : 'nunca ha entrado'}
          <Fichas acceso={acceso} />
        </span>
      }
      apagado={activo === false}
      alTocar={alTocar}
    >
      <CifraDeRenglon nombre="Vendido">{formatearPesos(cifras.vendido)}</CifraDeRenglon>
      <CifraDeRenglon nombre="Cortes">{cifras.turnos}</CifraDeRenglon>
      <CifraDeRenglon nombre="Descuadre">
        <span data-juicio={faltantes < 0 ? 'neg' : sobrantes > 0 ? 'warn' : undefined}>
          {formatearPesos(aPesos(aCentavos(faltantes) + aCentavos(sobrantes)))}
        </span>
      </CifraDeRenglon>
      <CifraDeRenglon nombre="Salidas">{formatearPesos(cifras.salidas)}</CifraDeRenglon>
      <span className="eq-ver">
        <span>Ver ficha</span>
        <IconChevronDerecha size={16} />
      </span>
    </Renglon>
  );
}

function Fichas({ acceso }: { acceso: Acceso }) {
  const { caja, config } = useStore((t) => ({ caja: t.caja, config: t.config }));
  const { rol, activo, tieneContrasena, debeCambiar, correo } = acceso;
  // The missing password, missing email and permission tags appear only for someone who can still
  // enter; for a removed access they would ask for something that no longer matters.
  const entra = activo !== false;
  return (
    <>
      {!entra && <Ficha tono="bad">Sin acceso</Ficha>}
      {caja.abierta && esDe(caja, acceso) && <Ficha tono="ok">En turno</Ficha>}
      {entra && !tieneContrasena && <Ficha tono="warn">Sin contraseña</Ficha>}
      {debeCambiar && <Ficha tono="warn">Debe cambiarla</Ficha>}
      {entra && !correo && <Ficha tono="warn">Sin correo</Ficha>}
      {entra && rol === 'empleado' && <Ficha>{resumenDePermisos(permisosDeEmpleado(acceso, config))}</Ficha>}
      {rol === 'dueno' && <Ficha>Puede todo</Ficha>}
    </>
  );
}
