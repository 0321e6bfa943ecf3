/*
 * Holds the draft shared by the single and the multiple withdrawal forms, and saves it. It settles
 * which supplier applies, prepares the warnings for each product and returns the draft with its
 * setter. Both forms end in `registrar`, which adds the supplier to the record.
 */
import { useCallback, useMemo } from 'react';
import { claveDia } from '../../../../base/fechas.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { bajaVacia } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { avisosDeBaja } from '../../../../reglas/existencias/revisarBaja.ts';
import { intercambiosPendientes } from '../../../../reglas/proveedores/apartados.ts';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';

/** Lo que se escribe al dar de baja, sea un producto o sean muchos, y cómo se guarda. */
export function useFormularioDeBaja(open: boolean, proveedorPropuesto: string) {
  const { registrarBaja, toast, usuario, proveedores, intercambios, promociones } = useStore((t) => ({
    registrarBaja: t.registrarBaja,
    toast: t.toast,
    usuario: t.usuario,
    proveedores: t.proveedores,
    intercambios: t.intercambios,
    promociones: t.promociones,
  }));
  const hoy = claveDia(new Date());
  const [escrito, poner, { hayCaptura }] = useCaptura(open, () => bajaVacia(hoy, usuario.nombre));
  // The user's choice wins over the proposal, which is never copied into the draft and so can
  // change with the list of products.
  const proveedorId = escrito.proveedorId ?? proveedorPropuesto;
  // An unknown or deleted supplier gives null even though `proveedorId` keeps its id, so the rules
  // can ask for another one.
  const proveedor = proveedores.find(({ id, eliminado }) => id === proveedorId && !eliminado) ?? null;
  const pendientes = useMemo(() => intercambiosPendientes(intercambios), [intercambios]);
  // Kept stable between renders because DarDeBajaVarios has it as a dependency of its map of
  // warnings.
  const avisosDe = useCallback(
    (prod: Producto) => avisosDeBaja({ prod, pendientes, promociones }),
    [pendientes, promociones],
  );

  /** Si la tienda la acepta lo dice, cierra la ventana y lleva a lo que quedó pendiente con el proveedor. */
  const registrar = (
    baja: Omit<Parameters<ValorTienda['registrarBaja']>[0], 'proveedor'>,
    { dicho, cerrar }: { dicho: (conProveedor: boolean) => string; cerrar: () => void },
  ): void => {
    const hecho = registrarBaja({ ...baja, proveedor });
    // A refused record stops here: no message, no navigation, and the window stays open with what
    // was written.
    if (!hecho) return;
    const { devolucionId } = hecho;
    toast(dicho(Boolean(devolucionId)));
    cerrar();
    // Comes after closing, and only a record that created a return leads to the suppliers view.
    if (devolucionId) pedirNavegacion({ modulo: 'abastecimiento', vista: 'proveedores', devolucionId });
  };

  return { hoy, escrito, poner, hayCaptura, proveedorId, proveedor, avisosDe, registrar };
}
