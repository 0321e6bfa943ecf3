/*
 * Decides which money window is open and connects it to the store. The parent holds the current
 * window and changes it through ir: a name opens that one and null closes it. The windows are all
 * mounted and compare their own name with the current one, so at most one is open. Saving goes
 * through registrar, which tells the parent about the new record.
 */
import type { Gasto } from '../../../../base/tipos/caja.ts';
import type { DatosDeRegistro, GastoOIngreso } from '../../../../reglas/caja/gastos.ts';
import type { TareaDe } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { DialogoRetiroDelDueno } from './DialogoRetiroDelDueno.tsx';
import { DialogoSacarDinero } from './DialogoSacarDinero.tsx';
import { EditorGastoIngreso } from './EditorGastoIngreso.tsx';
import { PagoAProveedor } from './PagoAProveedor.tsx';
import './VentanasDeDinero.css';

/** Sacar dinero empieza en "salida", donde se dice por qué sale: de eso depende dónde se anota. */
export type VentanaDeDinero = Exclude<TareaDe<'flujo-caja'>, 'abrir-caja' | 'cerrar-caja'>;

interface Propiedades {
  ventana: VentanaDeDinero | null;
  /**
   * Also serves to go from one window to another, as when the payment to a supplier goes back to
   * "salida".
   */
  ir: (ventana: VentanaDeDinero | null) => void;
  /** Ese gasto o ingreso acaba de quedar guardado. */
  alRegistrar?: (clase: GastoOIngreso, registro: Gasto) => void;
}

/**
 * Four windows share one editor, and this table says how each one sets it up. The two with
 * desdeCaja move money in the drawer right now. The name is used as key and as tarea, so it must
 * not repeat.
 */
const EDITORES: readonly { ventana: VentanaDeDinero; modo: GastoOIngreso; desdeCaja?: true }[] = [
  { ventana: 'gasto', modo: 'gasto' },
  { ventana: 'ingreso', modo: 'ingreso' },
  { ventana: 'gasto-del-cajon', modo: 'gasto', desdeCaja: true },
  { ventana: 'entrada', modo: 'ingreso', desdeCaja: true },
];

/** Lo que se registra en esta sección: una ventana a la vez. */
export function VentanasDeDinero({ ventana, ir, alRegistrar }: Propiedades) {
  const { registrarGasto, registrarIngreso } = useStore((t) => ({
    registrarGasto: t.registrarGasto,
    registrarIngreso: t.registrarIngreso,
  }));
  const cerrar = () => ir(null);
  // Takes the kind first and returns the function the editor calls with its data, so the editor
  // doesn't need to know which store action applies.
  const registrar = (clase: GastoOIngreso) => (datos: DatosDeRegistro) => {
    const registro = clase === 'gasto' ? registrarGasto(datos) : registrarIngreso(datos);
    // A rejected record comes back as null and is not announced. When there is one, the parent is
    // told before the editor closes the window.
    if (registro) alRegistrar?.(clase, registro);
    // The editor depends on this result: it closes with a record and stays open with null.
    return registro;
  };
  return (
    <>
      {EDITORES.map(({ ventana: suya, modo, desdeCaja }) => (
        <EditorGastoIngreso
          key={suya}
          tarea={suya}
          modo={modo}
          desdeCaja={desdeCaja}
          open={ventana === suya}
          onClose={cerrar}
          onOk={registrar(modo)}
        />
      ))}
      <DialogoSacarDinero open={ventana === 'salida'} onClose={cerrar} alElegir={ir} />
      <PagoAProveedor open={ventana === 'pago-proveedor'} onClose={cerrar} alVolver={() => ir('salida')} />
      <DialogoRetiroDelDueno open={ventana === 'retiro'} onClose={cerrar} onEntrada={() => ir('entrada')} />
    </>
  );
}
