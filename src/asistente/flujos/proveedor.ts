/*
 * Turns the answers about a new supplier into a saved record. inicial seeds the raw fields from
 * whatever the request already carried, and derivar computes the cleaned name, the whole credit
 * days, the terms text and a possible namesake. The steps, the summary, the objection and ejecutar
 * all read those derived values, so what is shown and what is stored agree.
 */
import { telefonoLegible } from '../../base/contacto.ts';
import { otroConNombre } from '../../base/repetidos.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { condicionesDePago } from '../../reglas/proveedores/ficha.ts';
import { leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { FALLO_AL_GUARDAR, type FlujoGuiado, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_PROVEEDOR } from './proveedor.pasos.tsx';

export type DatosDeAltaProveedor = {
  nombre: string;
  telefono: string;
  /**
   * null means nobody has answered yet, which is different from cash.
   */
  credito: 'contado' | 'credito' | null;
  /**
   * Raw text; it can keep an old number after a switch to cash, and derivar ignores it then.
   */
  diasCredito: string;
};

export interface AltaProveedorDerivada {
  nombre: string;
  telefono: string;
  /** 0 si se le paga al recibir. */
  dias: number;
  /** "De contado", "15 días de crédito"; vacío mientras no se sepa. */
  condiciones: string;
  /** Ya hay uno que se llama así. */
  gemelo: Proveedor | null;
}

/** Alguien nuevo a quien comprarle. */
export const FLUJO_PROVEEDOR: FlujoGuiado<DatosDeAltaProveedor, AltaProveedorDerivada> = {
  id: 'proveedor',
  titulo: 'Proveedor nuevo',
  rapido: false,
  exito: 'Proveedor agregado',
  pasos: PASOS_PROVEEDOR,
  // A positive day count already implies credit, so that option comes preselected; otherwise it
  // stays null and the question remains open rather than assuming cash.
  inicial: ({ nombre, telefono, diasCredito }) => ({
    nombre: textoDe(nombre),
    telefono: textoDe(telefono),
    credito: leerDecimal(diasCredito) > 0 ? 'credito' : null,
    diasCredito: textoDe(diasCredito),
  }),
  derivar({ credito, diasCredito, ...datos }, { proveedores }) {
    const nombre = textoDe(datos.nombre);
    // Rounds to whole days and lifts negatives to 0: 14.6 gives 15, 0.4 gives 0. With credit
    // chosen, a 0 leaves condiciones empty.
    const dias = credito === 'credito' ? Math.max(0, Math.round(leerDecimal(diasCredito))) : 0;
    return {
      nombre,
      telefono: textoDe(datos.telefono),
      dias,
      condiciones: credito === 'contado' || dias > 0 ? condicionesDePago(dias) : '',
      gemelo: otroConNombre(proveedores, nombre),
    };
  },
  resumen: (_, { nombre, telefono, condiciones }) => [
    { clave: 'nombre', etiqueta: 'Proveedor', valor: nombre, fuerte: true },
    { clave: 'contacto', etiqueta: 'Teléfono', valor: telefonoLegible(telefono) },
    { clave: 'credito', etiqueta: 'Condiciones', valor: condiciones },
  ],
  // Gives null when there is no namesake, which means no objection.
  objecion: (_, { gemelo }) =>
    gemelo &&
    `Ya tienes a "${gemelo.nombre}" en proveedores. No lo agregué otra vez: con dos fichas, lo que le debes se reparte entre las dos y ninguna dice la verdad.`,
  ejecutar(tienda, _, { nombre, telefono, dias, condiciones }) {
    const nuevo = tienda.altaProveedor({ nombre, telefono, diasCredito: dias, notas: '' });
    // altaProveedor returns the new record or something falsy; the success message and its link
    // need the record's own name and id.
    if (!nuevo) return FALLO_AL_GUARDAR;
    const como = dias > 0 ? `con ${condiciones}` : 'de contado';
    return seHizo(`${nuevo.nombre} ya está en proveedores, ${como}.`, {
      modulo: 'abastecimiento',
      vista: 'proveedores',
      proveedorId: nuevo.id,
      etiqueta: nuevo.nombre,
    });
  },
  hecho: (_, { nombre }) => nombre,
};
