/*
 * Holds the answers of the return form and derives everything else from them: the amounts, the
 * money's place, the first problem and the plan. The raw answers live in useCaptura, while
 * products, supplier, stock and drawer state come from the store; a memo joins them into datos.
 * Its order matters: amounts first, then the place, then the check, and a plan only if the check
 * finds nothing. The functions that change an answer also clear those that depended on it.
 */
import { useMemo } from 'react';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type {
  DestinoDevuelto,
  PlanDevolucion,
  SolucionDevolucion,
} from '../../../base/tipos/devoluciones.ts';
import { planDevolucion } from '../../../reglas/clientes/devoluciones.ts';
import {
  baseDeLoVendido,
  type DatosDevolucion,
  type LugarDelDinero,
  lineaDevuelta,
  type MontosDevolucion,
  montosDevolucion,
  type OrigenDevolucion,
} from '../../../reglas/clientes/montosDevolucion.ts';
import {
  cajaSugerida,
  revisarDevolucion,
  textoMotivoDevolucion,
} from '../../../reglas/clientes/revisarDevolucion.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';

/** Lo que se devuelve y de dónde salió. */
export interface CasoDeDevolucion {
  prod: Producto;
  /** null cuando no trae ticket. */
  origen: OrigenDevolucion | null;
  cliente: string;
}

/** Lo contestado. Un monto, una cantidad o un lugar en null valen lo que se propone. */
interface Respuestas {
  cantidad: string;
  motivoId: string | null;
  otro: string;
  destino: DestinoDevuelto | null;
  proveedorId: IdDe<'proveedor'>;
  solucion: SolucionDevolucion | null;
  monto: string | null;
  caja: LugarDelDinero | null;
  nuevoId: string | null;
  cantidadNueva: string | null;
}

export interface FormularioLleno extends CasoDeDevolucion {
  respuestas: Respuestas;
  datos: DatosDevolucion;
  montos: MontosDevolucion;
  /** Lo primero que falta, o null. */
  problema: string | null;
  /** Lo que va a pasar; solo cuando no falta nada. */
  plan: PlanDevolucion | null;
  /** Ya se contestó algo. */
  hayCaptura: boolean;
  responder: (cambio: Partial<Respuestas>) => void;
  escribirCantidad: (cantidad: string) => void;
  elegirSolucion: (solucion: SolucionDevolucion) => void;
  elegirNuevo: (producto: Producto) => void;
}

export function useFormularioDevolucion(
  open: boolean,
  { prod, origen, cliente }: CasoDeDevolucion,
): FormularioLleno {
  // The quantity starts at '1' when the ticket line has just one left, and the supplier starts as
  // the product's own, if it has one.
  const [respuestas, responder, { hayCaptura }] = useCaptura<Respuestas>(open, () => ({
    cantidad: origen?.queda === 1 ? '1' : '',
    motivoId: null,
    otro: '',
    destino: null,
    proveedorId: prod.proveedorId ?? '',
    solucion: null,
    monto: null,
    caja: null,
    nuevoId: null,
    cantidadNueva: null,
  }));
  const { nuevoId, proveedorId } = respuestas;
  // nuevo is null both when nothing has been picked and when the store doesn't find the id, so the
  // code below handles a single case.
  const { cajaAbierta, nuevo, libreNuevo, proveedor } = useStore((t) => ({
    cajaAbierta: t.caja.abierta,
    nuevo: (nuevoId && t.getProducto(nuevoId)) || null,
    libreNuevo: nuevoId ? t.disponible(nuevoId) : 0,
    proveedor: t.proveedores.find(({ id }) => id === proveedorId) ?? null,
  }));

  const { datos, montos, problema, plan } = useMemo(() => {
    const base = baseDeLoVendido(lineaDevuelta(origen), prod);
    // The returned quantity is proposed for the replacement only if both share a base unit: '2'
    // pieces back proposes '2' pieces out, but with a different unit it starts empty. A typed
    // quantity wins, even an empty one.
    const mismaUnidad = nuevo && unidadBaseProducto(nuevo) === base;
    // caja goes in as null because the place of the money depends on the amounts, and those are
    // calculated from this very object.
    const sinCaja: DatosDevolucion = {
      ...respuestas,
      prod,
      origen,
      cliente,
      nuevo,
      cantidadNueva: respuestas.cantidadNueva ?? (mismaUnidad ? respuestas.cantidad : ''),
      motivoTexto: textoMotivoDevolucion(respuestas.motivoId, respuestas.otro),
      proveedor,
      caja: null,
      cajaAbierta,
      libreNuevo,
    };
    const montos = montosDevolucion(sinCaja);
    // The check and the plan must use this object and not sinCaja, which would leave them without
    // the place chosen or suggested.
    const datos = { ...sinCaja, caja: lugarDelDinero(respuestas.caja, montos, origen, cajaAbierta) };
    const problema = revisarDevolucion(datos);
    return { datos, montos, problema, plan: problema ? null : planDevolucion(datos) };
  }, [respuestas, prod, origen, cliente, nuevo, proveedor, cajaAbierta, libreNuevo]);

  return {
    prod,
    origen,
    cliente,
    respuestas,
    datos,
    montos,
    problema,
    plan,
    hayCaptura,
    responder,
    // Lo propuesto sigue a la cantidad: un monto tecleado para otra ya no vale.
    escribirCantidad: (cantidad) => responder({ cantidad, monto: null }),
    // The other solution may move money the opposite way, so the place chosen for the previous one
    // is forgotten and suggested afresh.
    elegirSolucion: (solucion) => responder({ solucion, caja: null }),
    // Another product can have another unit and price, so its quantity and the money's place
    // return to what is proposed.
    elegirNuevo: ({ id }) => responder({ nuevoId: id, cantidadNueva: null, caja: null }),
  };
}

/** Si el cliente paga una diferencia no se supone nada: puede traerla de cualquier forma. */
function lugarDelDinero(
  elegido: LugarDelDinero | null,
  { dineroC, cobroC }: MontosDevolucion,
  origen: OrigenDevolucion | null,
  cajaAbierta: boolean,
): LugarDelDinero | null {
  // With no money moving there is no place to report, even if one was chosen earlier; that answer
  // stays in respuestas and counts again if an amount reappears.
  if (dineroC <= 0 && cobroC <= 0) return null;
  // An explicit choice wins. Otherwise a suggestion needs both money going out and a ticket: with
  // dineroC at 5000 and no ticket the result is null, and the user has to choose.
  return elegido ?? (dineroC > 0 && origen ? cajaSugerida(origen.venta, cajaAbierta) : null);
}
