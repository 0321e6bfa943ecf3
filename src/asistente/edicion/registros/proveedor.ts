/*
 * Builds the handlers for a supplier's editable data from one factory. campo derives reading and
 * writing from a property name, and each entry adds its checks and, where needed, its own way to
 * understand or show the value. A write sends only that property to actualizarProveedor.
 */
import type { Proveedor } from '../../../base/tipos/proveedores.ts';
import { leerDiasDeVisita, textoDiasDeVisita } from '../../../reglas/proveedores/visitas.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { pideVaciar } from '../lectura.ts';
import { otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo } from '../tipos.ts';
import { revisarCorreo, revisarTelefono } from './contacto.ts';

type Campo = 'nombre' | 'telefono' | 'correo' | 'diasCredito' | 'diasVisita' | 'notas';
type DeProveedor<V> = ManejadorCampo<Proveedor, V>;

const MAS_DIAS_DE_CREDITO = 365;
const LARGO_NOTAS = 200;

/**
 * vacio replaces null or undefined on reading. The cast means that the compiler does not check
 * clave against V, so each entry must pair a property with a matching empty value.
 */
const campo = <V>(clave: Campo, vacio: V, mas: Omit<DeProveedor<V>, 'leer' | 'aplicar'>): DeProveedor<V> => ({
  leer: (proveedor) => (proveedor[clave] ?? vacio) as V,
  aplicar: (tienda, { id }, valor) => Boolean(tienda.actualizarProveedor(id, { [clave]: valor })),
  ...mas,
});

export const DE_PROVEEDOR: Record<ClavesDe<'proveedor'>, ManejadorCampo> = {
  'proveedor.nombre': campo('nombre', '', {
    validar: (valor, proveedor, { proveedores }) =>
      otroConElMismoNombre(proveedores, proveedor, valor)
        ? `Ya tienes un proveedor que se llama «${valor}».`
        : null,
  }),
  'proveedor.telefono': campo('telefono', '', { validar: revisarTelefono }),
  'proveedor.correo': campo('correo', '', { validar: revisarCorreo }),
  'proveedor.dias_credito': campo('diasCredito', 0, {
    // 0 and 365 pass; 1.5, -1 and 366 do not.
    validar: (valor) =>
      Number.isInteger(valor) && valor >= 0 && valor <= MAS_DIAS_DE_CREDITO
        ? null
        : 'Los días de crédito van enteros, de 0 a 365.',
  }),
  'proveedor.dias_visita': campo<number[]>('diasVisita', [], {
    leerCrudo: leerDiasDeVisita,
    validar: () => null,
    mostrarValor: (dias) => textoDiasDeVisita(dias) ?? 'sin días de visita',
  }),
  'proveedor.notas': campo('notas', '', {
    // A request to clear counts only in one or two words; anything longer is kept as a note, even
    // if pideVaciar recognises it.
    leerCrudo: (texto) =>
      pideVaciar(texto) && texto.trim().split(/\s+/).length <= 2 ? '' : texto.trim().slice(0, LARGO_NOTAS),
    validar: () => null,
    mostrarValor: (notas) => notas || 'sin notas',
  }),
};
