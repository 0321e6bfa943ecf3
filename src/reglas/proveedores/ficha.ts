import { normalizarCorreo, normalizarTelefono, recortarTexto } from '../../base/contacto.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { diasDeSemanaValidos } from './visitas.ts';

/** Los datos de un proveedor, limpios antes de guardarse. */

export type DatosProveedor = Partial<Record<keyof Omit<Proveedor, 'id' | 'eliminado' | 'simulado'>, unknown>>;

const LIMPIAR = {
  nombre: recortarTexto,
  telefono: normalizarTelefono,
  correo: normalizarCorreo,
  diasCredito: (dias: unknown) => Math.max(0, Math.round(Number(dias)) || 0),
  diasVisita: diasDeSemanaValidos,
  notas: recortarTexto,
};

export interface ProveedorArmado {
  proveedor: Proveedor;
  /** Lo que se tecleó y no se pudo guardar. */
  aviso: string | null;
}

/** null sin nombre. */
export function armarProveedor(id: string, datos: DatosProveedor): ProveedorArmado | null {
  const proveedor: Proveedor = {
    id,
    nombre: LIMPIAR.nombre(datos.nombre),
    telefono: LIMPIAR.telefono(datos.telefono),
    correo: LIMPIAR.correo(datos.correo),
    diasCredito: LIMPIAR.diasCredito(datos.diasCredito),
    diasVisita: LIMPIAR.diasVisita(datos.diasVisita),
    notas: LIMPIAR.notas(datos.notas),
  };
  if (!proveedor.nombre) return null;
  return { proveedor, aviso: avisoDeContacto(datos) };
}

/** El teléfono y el correo que se escribieron y no sirven. */
const contactoQueNoSirve = (datos: DatosProveedor): ('telefono' | 'correo')[] =>
  (['telefono', 'correo'] as const).filter(
    (campo) => recortarTexto(datos[campo]) && !LIMPIAR[campo](datos[campo]),
  );

const NOMBRES_DE_CONTACTO = { telefono: 'el teléfono', correo: 'el correo' };

function avisoDeContacto(datos: DatosProveedor): string | null {
  const perdidos = contactoQueNoSirve(datos).map((campo) => NOMBRES_DE_CONTACTO[campo]);
  return perdidos.length ? `No guardé ${perdidos.join(' ni ')}: revisa que esté completo.` : null;
}

export interface CambiosArmados {
  cambios: Partial<Proveedor>;
  /** Lo que se tecleó y no se pudo guardar. */
  aviso: string | null;
}

/**
 * Solo lo que sí cambia; null si no queda nada. Un nombre vacío o un teléfono con un dígito de menos no borran los
 * que ya tiene.
 */
export function cambiosDeProveedor(datos: DatosProveedor): CambiosArmados | null {
  const cambios = Object.fromEntries(
    Object.entries(LIMPIAR)
      .filter(([campo]) => datos[campo as keyof DatosProveedor] !== undefined)
      .map(([campo, limpiar]) => [campo, limpiar(datos[campo as keyof DatosProveedor])]),
  ) as Partial<Proveedor>;
  if (!cambios.nombre) delete cambios.nombre;
  for (const campo of contactoQueNoSirve(datos)) delete cambios[campo];
  const aviso = avisoDeContacto(datos);
  return aviso || Object.keys(cambios).length ? { cambios, aviso } : null;
}

/** "15 días de crédito", o "De contado". */
export const condicionesDePago = (diasCredito: number): string =>
  diasCredito > 0 ? `${contarCon(diasCredito, 'día')} de crédito` : 'De contado';

interface CuentasConProveedor {
  /** `total` de `pendientesDeProveedor`, sin las recepciones. */
  pendientes: number;
  deuda: Pesos;
  /** Cuántos productos lo tienen como proveedor. */
  productos: number;
}

/** Por qué no se puede eliminar todavía, o null. */
export function problemaAlEliminarProveedor({
  pendientes,
  deuda,
  productos,
}: CuentasConProveedor): string | null {
  if (pendientes > 0)
    return 'Este proveedor tiene intercambios, devoluciones o saldos sin cerrar. Atiéndelos antes de eliminarlo.';
  if (deuda <= 0 && productos === 0) return null;
  const asignados = contarCon(productos, 'producto asignado', 'productos asignados');
  return `Este proveedor tiene ${formatearPesos(deuda)} pendientes de pago y ${asignados}. Salda las cuentas y reasigna los productos antes de eliminarlo.`;
}
