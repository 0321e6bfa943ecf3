import type { EntradaHistorial, Movimiento, RenglonCambio } from '../../base/tipos/actividad.ts';
import { MAX_HISTORIAL } from '../../reglas/historial/historial.datos.ts';
import { entradaHistorial } from '../../reglas/historial/renglones.ts';
import { alFrente } from '../documento/listas.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';

export type Bitacora = ReturnType<typeof crearBitacora>;

type DatosDeMovimiento = Omit<Movimiento, 'id' | 'fecha' | 'empleado'> & Partial<Movimiento>;

/** Lo que la tienda hace sola no lo hizo quien está usando esta caja. */
export const DE_NADIE = { empleado: '', empleadoId: null };

/** Lo que pasa de aquí no cabe en un documento de la nube (1 MiB), contando acentos y marcas. */
const TOPE_DE_ENTRADA = 400_000;

export function crearBitacora(nucleo: Nucleo) {
  const { estaComputadora, fuente, cambiar, leer } = nucleo;

  /** Renglones de la bitácora, firmados por quien está usando la tienda; el primero queda arriba. */
  function registrarMovimientos(varios: readonly DatosDeMovimiento[]): void {
    const dispositivoId = estaComputadora.dispositivo(fuente.tiendaId)?.id ?? null;
    const firma = { fecha: estaComputadora.ahora(), dispositivoId, ...nucleo.firma() };
    const movimientos = varios.map((datos) => ({ id: estaComputadora.uid('mv'), ...firma, ...datos }));
    cambiar('movimientos', (lista) => alFrente(lista, ...movimientos));
  }
  const registrarMovimiento = (datos: DatosDeMovimiento): void => registrarMovimientos([datos]);

  function apuntarHistorial(entrada: EntradaHistorial): void {
    const { empleadoId } = nucleo.firma();
    const entradas = repartir({ ...entrada, empleadoId });
    cambiar('historialCambios', (lista) => [...entradas, ...lista].slice(0, MAX_HISTORIAL));
  }

  /** Una entrada del historial con estos renglones, hecha ahora por quien usa la tienda. */
  function apuntar(ventana: string, accion: string, renglones: RenglonCambio[]): void {
    const ahora = estaComputadora.ahora().getTime();
    apuntarHistorial(entradaHistorial({ ventana, accion, quien: nucleo.firma().empleado, ahora, renglones }));
  }

  return {
    apuntar,
    registrarMovimientos,
    valores: {
      movimientos: () => leer('movimientos'),
      historialCambios: () => leer('historialCambios'),
    },
    acciones: { registrarMovimiento, apuntarHistorial },
  };
}

/** Un cambio de miles de productos se guarda en varias entradas. */
function repartir(entrada: EntradaHistorial): EntradaHistorial[] {
  const grupos: RenglonCambio[][] = [[]];
  let largo = 0;
  for (const renglon of entrada.renglones) {
    const suyo = JSON.stringify(renglon).length;
    if (largo > 0 && largo + suyo > TOPE_DE_ENTRADA) {
      grupos.push([]);
      largo = 0;
    }
    grupos.at(-1)?.push(renglon);
    largo += suyo;
  }
  if (grupos.length === 1) return [entrada];
  return grupos.map((renglones, i) => ({ ...entrada, id: `${entrada.id}-${i + 1}`, renglones }));
}
