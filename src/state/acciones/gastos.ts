/*
 * Registers, pauses, resumes and deletes money that doesn't come from sales. The same set of
 * actions is built twice, once per clase, and each set writes to its own list in the nucleo.
 * Registering gathers the state of the drawer and who is acting, lets the rules decide, and only
 * then writes; deleting also takes back the linked drawer movement. The valores read the lists
 * afresh on each call.
 */
import type { IdDe } from '../../base/tipos/comunes.ts';
import {
  armarRegistro,
  avisoDeEliminado,
  avisoDePausa,
  type DatosDeRegistro,
  type GastoOIngreso,
  pausarRegistro,
  problemaAlEliminar,
  type RegistroDeDinero,
  reactivarRegistro,
} from '../../reglas/caja/gastos.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Caja } from './caja.ts';

export type Gastos = ReturnType<typeof crearGastos>;

/** El dinero que no es venta: gastos e ingresos, de una vez o que se repiten. */
export function crearGastos(nucleo: Nucleo, { caja }: { caja: Caja }) {
  const gasto = accionesDe('gasto', nucleo, caja);
  const ingreso = accionesDe('ingreso', nucleo, caja);
  return {
    valores: { gastos: () => nucleo.leer('gastos'), ingresos: () => nucleo.leer('ingresos') },
    acciones: {
      registrarGasto: gasto.registrar,
      pausarGasto: gasto.pausar,
      reactivarGasto: gasto.reactivar,
      eliminarGasto: gasto.eliminar,
      registrarIngreso: ingreso.registrar,
      pausarIngreso: ingreso.pausar,
      reactivarIngreso: ingreso.reactivar,
      eliminarIngreso: ingreso.eliminar,
    },
  };
}

function accionesDe(clase: GastoOIngreso, nucleo: Nucleo, caja: Caja) {
  const { estaComputadora, cambiar, leer, toast, anunciar, rechazar } = nucleo;
  const coleccion = clase === 'gasto' ? 'gastos' : 'ingresos';

  function registrar(datos: DatosDeRegistro): RegistroDeDinero | null {
    const cajon = { caja: leer('caja'), esperado: caja.esperado() };
    const quienYCuando = {
      id: estaComputadora.uid(clase === 'gasto' ? 'g' : 'i'),
      idMovimiento: estaComputadora.uid('mc'),
      ahora: estaComputadora.ahora(),
      quien: nucleo.firma(),
    };
    const paso = armarRegistro(clase, datos, cajon, quienYCuando);
    if (!paso.ok) {
      if (paso.motivo) rechazar(paso.motivo);
      return null;
    }
    // A registro that doesn't touch the drawer comes without movimiento, and the drawer is left
    // alone. Both ids were made beforehand, so the rules can tie the registro to its movement, and
    // eliminar later finds it through movCajaId.
    if (paso.movimiento) caja.apuntarYAbrirCajon(paso.movimiento);
    cambiar(coleccion, (lista) => alFrente(lista, paso.registro));
    for (const { texto, tipo } of paso.avisos) anunciar(texto, tipo);
    return paso.registro;
  }

  function editar(id: IdDe<'gasto'>, cambio: typeof pausarRegistro, pausado: boolean): void {
    // An id that is no longer in the list ends here, so no notice claims a pause that didn't
    // happen.
    if (!leer(coleccion).some((r) => r.id === id)) return;
    const ahora = estaComputadora.ahora();
    cambiar(coleccion, (lista) => lista.map((r) => (r.id === id ? cambio(r, ahora) : r)));
    toast(avisoDePausa(clase, pausado));
  }

  function eliminar(id: IdDe<'gasto'>): { ok: boolean; motivo?: string } {
    const registro = leer(coleccion).find((r) => r.id === id);
    if (!registro) return { ok: false };
    // The rules look at the movements of the current turno before anything is removed, so a
    // refusal leaves both lists as they were.
    const motivo = problemaAlEliminar(clase, registro, caja.valores.movsDelTurno());
    if (motivo) {
      rechazar(motivo);
      return { ok: false, motivo };
    }
    cambiar('movsCaja', (lista) =>
      registro.movCajaId ? lista.filter((m) => m.id !== registro.movCajaId) : lista,
    );
    cambiar(coleccion, (lista) => lista.filter((r) => r.id !== id));
    anunciar(avisoDeEliminado(clase, registro));
    return { ok: true };
  }

  return {
    registrar,
    eliminar,
    pausar: (id: IdDe<'gasto'>) => editar(id, pausarRegistro, true),
    reactivar: (id: IdDe<'gasto'>) => editar(id, reactivarRegistro, false),
  };
}
