/*
 * Shows the gastos and the ingresos that are not sales for a chosen period, with summary figures,
 * a breakdown by category and the windows to register more. The component owns three pieces of
 * state: the range, the open window and the open categories. The records and their actions come
 * from the store, and the totals are derived from them and the range. Both a navigation request
 * and a fresh save can move the range and open a category, through the same helper, so the record
 * in question ends up in view.
 */
import { useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Gasto } from '../../../../base/tipos/caja.ts';
import type { GastoOIngreso } from '../../../../reglas/caja/gastos.ts';
import { CATEGORIAS_GASTO, CATEGORIAS_INGRESO } from '../../../../reglas/caja/recurrentes.datos.ts';
import {
  categoriaMayor,
  ocurrenciasEnRango,
  porCategoria,
  type TotalEnRango,
  totalEnRango,
  totalMensualFijo,
} from '../../../../reglas/caja/recurrentes.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import {
  nombreRango,
  type RangoFechas,
  rangoDeDias,
  rangoDeHoy,
  sumarDiasAFecha,
} from '../../../../reglas/periodo/periodo.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { SelectorPeriodo } from '../../../compartido/periodo/SelectorPeriodo.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import {
  IconArrowDown,
  IconCalendario,
  IconCash,
  IconChart,
  IconPlus,
} from '../../../componentes/iconos/iconos.ts';
import { DesgloseFlujo } from './DesgloseFlujo.tsx';
import { RecurrentesPausados } from './RecurrentesPausados.tsx';
import { type VentanaDeDinero, VentanasDeDinero } from './VentanasDeDinero.tsx';
import './GastosEIngresos.css';

/** La mercancía que un proveedor paga en efectivo también es un ingreso, aunque nadie lo escriba a mano. */
const CATEGORIAS_DE_INGRESO = [...CATEGORIAS_INGRESO, 'Devolución de proveedor'];

/** El día en que ese registro se ve: el suyo o, si se repite, la última vez que tocó o la primera que va a tocar. */
function periodoDe(registro: Gasto, hoy: Date): RangoFechas {
  // For a recurrent record it takes the last charge of the past 366 days and, failing that, the
  // first of the next 366. One that starts in 20 days has no past charges, so at(-1) gives
  // undefined and the forward search returns its start day. A single record uses its own date.
  const dia =
    registro.tipo === 'recurrente'
      ? (ocurrenciasEnRango(registro, sumarDiasAFecha(hoy, -366), hoy).at(-1) ??
        ocurrenciasEnRango(registro, hoy, sumarDiasAFecha(hoy, 366))[0])
      : registro.fechaRegistro;
  // With no charge in either window there is no day to show, so it falls back to today.
  return dia ? rangoDeDias(dia, dia) : rangoDeHoy(hoy);
}

/** El dinero que entra y sale sin ser venta ni mercancía. */
export function GastosEIngresos() {
  const { gastos, ingresos, acciones } = useGastosEIngresos();
  // Passed as a function so that the range of today is built on the first render and not on each
  // one.
  const [rango, setRango] = useState(() => rangoDeHoy(new Date()));
  const [ventana, setVentana] = useState<VentanaDeDinero | null>(null);
  // Holds keys made of a prefix and a category, such as "g:Luz" for gastos and "i:" plus the
  // category for ingresos. The prefix keeps a category with the same name on both sides from
  // opening in both.
  const [abiertas, setAbiertas] = useState<ReadonlySet<string>>(new Set());

  const alternar = (clave: string) =>
    setAbiertas((antes) => {
      // Works on a copy because React compares references: changing the existing set and returning
      // it would not trigger a new render.
      const despues = new Set(antes);
      // delete returns false when the key was not there, so one call both closes an open category
      // and detects a closed one that must be added.
      if (!despues.delete(clave)) despues.add(clave);
      return despues;
    });

  // Moving the range is not enough, since rows sit inside their category. It adds the key without
  // toggling, so a category that was already open stays open. The g and i here must match the
  // prefijo given to each DesgloseFlujo.
  const irAlDiaDe = (clase: GastoOIngreso, registro: Gasto) => {
    setRango(periodoDe(registro, new Date()));
    setAbiertas((antes) => new Set(antes).add(`${clase === 'gasto' ? 'g' : 'i'}:${registro.categoria}`));
  };
  // The order of the checks sets the priority: an action wins over a start date, and a start date
  // wins over a record id.
  useAterrizar('flujo-caja', ({ accion, desde, gastoId, ingresoId }) => {
    // These two actions don't belong to the windows of this screen. Leaving early also narrows the
    // type, so that setVentana below accepts accion.
    if (accion === 'abrir-caja' || accion === 'cerrar-caja') return null;
    if (accion) {
      setVentana(accion);
      return true;
    }
    if (desde) {
      // The range runs from the requested day up to today, so a request made for two days ago
      // covers three days.
      setRango(rangoDeDias(desde, new Date()));
      return true;
    }
    if (!gastoId && !ingresoId) return null;
    const registro = gastoId
      ? gastos.find(({ id }) => id === gastoId)
      : ingresos.find(({ id }) => id === ingresoId);
    // The id may belong to a record that is no longer in the list. The range and the open
    // categories are left as they were.
    if (!registro) return true;
    // Closes whatever window was open, which would otherwise cover the row being pointed to.
    setVentana(null);
    irAlDiaDe(gastoId ? 'gasto' : 'ingreso', registro);
    // Matches the data-ancla that FilaGastoIngreso puts on its row, as in gasto:id.
    return `${gastoId ? 'gasto' : 'ingreso'}:${registro.id}`;
  });

  const { desde, hasta } = rango;
  /** Uno de otro día no se vería, y parecería que no se guardó. */
  const alRegistrar = (clase: GastoOIngreso, registro: Gasto) => {
    // Measures the record alone with the same function that gives the period totals, so visible
    // here means that it adds something to the period.
    const seVeEn = (periodo: RangoFechas) => totalEnRango([registro], periodo.desde, periodo.hasta).total > 0;
    // Moves the range when the record is not in the current one but is in its own. With today on
    // view, a gasto of 33 dated yesterday moves it, and one dated today doesn't. The second check
    // avoids moving to a day where the record would not show either, as when no charge was found
    // and periodoDe answered with today.
    if (!seVeEn(rango) && seVeEn(periodoDe(registro, new Date()))) irAlDiaDe(clase, registro);
  };
  // Grouping runs again when the records or the dates change, but not when a window or a category
  // opens.
  const deGastos = useMemo(
    () => porCategoria(gastos, desde, hasta, CATEGORIAS_GASTO),
    [gastos, desde, hasta],
  );
  const deIngresos = useMemo(
    () => porCategoria(ingresos, desde, hasta, CATEGORIAS_DE_INGRESO),
    [ingresos, desde, hasta],
  );
  return (
    <>
      <div className="fc-barra">
        <Boton tipo="principal" icono={IconPlus} data-guia="fc-gasto" onClick={() => setVentana('gasto')}>
          {TAREAS.gasto.nombre}
        </Boton>
        <Boton icono={IconArrowDown} data-guia="fc-ingreso" onClick={() => setVentana('ingreso')}>
          {TAREAS.ingreso.nombre}
        </Boton>
        <Boton icono={IconCash} onClick={() => setVentana('salida')}>
          Sacar de la caja
        </Boton>
        <div className="fc-barra-rango">
          <span>Estás viendo {nombreRango(rango, new Date()).toLowerCase()}</span>
          <SelectorPeriodo rango={rango} onChange={setRango} />
        </div>
      </div>
      <CifrasDelPeriodo gastos={gastos} ingresos={ingresos} rango={rango} />
      <div className="fc-dos">
        <DesgloseFlujo
          titulo="Gastos, por categoría"
          sub="Toca una categoría para ver sus gastos. Un recurrente sale una vez por cada cobro del rango."
          vacio="Sin gastos en este periodo. Captura uno con «Registrar gasto»."
          categorias={deGastos}
          prefijo="g"
          nombre="gasto"
          abiertas={abiertas}
          alternar={alternar}
          {...acciones.gasto}
        />
        <DesgloseFlujo
          titulo="Ingresos externos, por categoría"
          sub="Lo que entró sin ser venta. Las ventas y los abonos de fiado entran por su propio camino."
          vacio="Sin ingresos externos en este periodo: renta de un espacio, comisiones…"
          categorias={deIngresos}
          prefijo="i"
          nombre="ingreso"
          abiertas={abiertas}
          alternar={alternar}
          {...acciones.ingreso}
        />
      </div>
      <RecurrentesPausados
        gastos={gastos}
        ingresos={ingresos}
        alReactivarGasto={acciones.gasto.onReactivar}
        alReactivarIngreso={acciones.ingreso.onReactivar}
      />
      <VentanasDeDinero ventana={ventana} ir={setVentana} alRegistrar={alRegistrar} />
    </>
  );
}

/**
 * Gathers the store's actions under gasto and ingreso with the same three names. That lets each
 * DesgloseFlujo receive its own set by spreading it, without knowing which kind it handles.
 */
function useGastosEIngresos() {
  const tienda = useStore((t) => ({
    gastos: t.gastos,
    ingresos: t.ingresos,
    pausarGasto: t.pausarGasto,
    reactivarGasto: t.reactivarGasto,
    eliminarGasto: t.eliminarGasto,
    pausarIngreso: t.pausarIngreso,
    reactivarIngreso: t.reactivarIngreso,
    eliminarIngreso: t.eliminarIngreso,
  }));
  const { gastos, ingresos } = tienda;
  const acciones = {
    gasto: {
      onPausar: tienda.pausarGasto,
      onReactivar: tienda.reactivarGasto,
      onEliminar: tienda.eliminarGasto,
    },
    ingreso: {
      onPausar: tienda.pausarIngreso,
      onReactivar: tienda.reactivarIngreso,
      onEliminar: tienda.eliminarIngreso,
    },
  };
  return { gastos, ingresos, acciones };
}

interface PropiedadesDeCifras {
  gastos: readonly Gasto[];
  ingresos: readonly Gasto[];
  rango: RangoFechas;
}

/**
 * Splits the total when part of it is recurrent: 200 single and 1500 recurrent give "$200.00
 * sueltos + $1,500.00 recurrentes". With no recurrent part the split would add nothing, so the
 * fixed text is shown.
 */
const deQueSeHace = ({ unicos, recurrentes }: TotalEnRango, sinRecurrentes: string): string =>
  recurrentes > 0
    ? `${formatearPesos(unicos)} sueltos + ${formatearPesos(recurrentes)} recurrentes`
    : sinRecurrentes;

/**
 * Three of the four figures follow the range. The monthly fixed cost takes the gastos alone,
 * without dates, which is why its note says that it doesn't change with the range.
 */
function CifrasDelPeriodo({ gastos, ingresos, rango: { desde, hasta } }: PropiedadesDeCifras) {
  const gastado = useMemo(() => totalEnRango(gastos, desde, hasta), [gastos, desde, hasta]);
  const recibido = useMemo(() => totalEnRango(ingresos, desde, hasta), [ingresos, desde, hasta]);
  const mayor = useMemo(() => categoriaMayor(gastos, desde, hasta), [gastos, desde, hasta]);
  // Counts active recurrent gastos whatever their dates, and leaves ingresos out, to go with the
  // monthly figure of gastos it is shown under.
  const activos = gastos.filter(({ tipo, activo }) => tipo === 'recurrente' && activo).length;
  return (
    <div className="cuatro-datos">
      <DatoDeResumen
        icono={<IconCash size={18} />}
        tinta={2}
        titulo="Gastos del periodo"
        valor={formatearPesos(gastado.total)}
        tono={gastado.total === 0 ? undefined : 'warn'}
      >
        {deQueSeHace(gastado, 'Lo que costó tener abierta la tienda')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconArrowDown size={18} />}
        titulo="Ingresos externos"
        valor={formatearPesos(recibido.total)}
        tono={recibido.total === 0 ? undefined : 'pos'}
      >
        {deQueSeHace(recibido, 'Dinero que entró sin ser venta')}
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconCalendario size={18} />}
        tinta={3}
        titulo="Gastos fijos al mes"
        valor={formatearPesos(totalMensualFijo(gastos))}
      >
        {contarCon(activos, 'recurrente activo', 'recurrentes activos')} · no cambia con el rango
      </DatoDeResumen>
      <DatoDeResumen
        icono={<IconChart size={18} />}
        tinta={5}
        titulo="Donde más se gasta"
        valor={mayor ? <span className="fc-mayor">{mayor.categoria}</span> : '—'}
      >
        {mayor ? formatearPesos(mayor.monto) : 'Sin gastos en este periodo'}
      </DatoDeResumen>
    </div>
  );
}
