/*
 * Adds a customer who can buy on credit. `inicial` turns the request into text, `derivar` cleans
 * it, settles the limit and looks for someone with the same name, and `ejecutar` registers the
 * derived values. The raw limit tells "not touched" from "emptied", and both the form and the
 * calculation depend on that difference.
 */
import { telefonoLegible } from '../../base/contacto.ts';
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { otroConNombre } from '../../base/repetidos.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { FALLO_AL_GUARDAR, type FlujoGuiado, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_CLIENTE } from './cliente.pasos.tsx';

/**
 * Raw answers as written; the limit remains text until `derivar` reads it as an amount.
 */
export type DatosDeAltaCliente = {
  nombre: string;
  telefono: string;
  /** null mientras no se toque: vale el de la configuración. */
  limite: string | null;
};

export interface AltaClienteDerivada {
  nombre: string;
  telefono: string;
  limite: Pesos;
  /** El de arranque. */
  limiteDefault: Pesos;
  /** Ya hay alguien que se llama así. */
  gemelo: Cliente | null;
}

/** Alguien nuevo a quien se le puede fiar. */
export const FLUJO_CLIENTE: FlujoGuiado<DatosDeAltaCliente, AltaClienteDerivada> = {
  id: 'cliente',
  titulo: 'Cliente de fiado',
  rapido: false,
  exito: 'Cliente agregado',
  pasos: PASOS_CLIENTE,
  // A limit that is missing or blank in the request becomes null, which means using the configured
  // one.
  inicial: ({ nombre, telefono, limite }) => ({
    nombre: textoDe(nombre),
    telefono: textoDe(telefono),
    limite: textoDe(limite) || null,
  }),
  // Only null falls back to the default. A box the user emptied holds '' and goes through
  // `leerDecimal` instead, so the default does not come back on its own. Both paths are rounded to
  // pesos, which keeps the amount shown equal to the amount saved.
  derivar(datos, { clientes, config }) {
    const nombre = textoDe(datos.nombre);
    const limiteDefault = redondearPesos(config.fiado.limiteDefault);
    return {
      nombre,
      telefono: textoDe(datos.telefono),
      limite: datos.limite === null ? limiteDefault : redondearPesos(leerDecimal(datos.limite)),
      limiteDefault,
      gemelo: otroConNombre(clientes, nombre),
    };
  },
  // A limit of zero or less shows no value in its row, in line with the step that does not take it
  // as complete.
  resumen: (_, { nombre, telefono, limite }) => [
    { clave: 'nombre', etiqueta: 'Cliente', valor: nombre, fuerte: true },
    { clave: 'contacto', etiqueta: 'Teléfono', valor: telefonoLegible(telefono) },
    {
      clave: 'limite',
      etiqueta: 'Le puedes fiar hasta',
      valor: limite > 0 ? formatearPesos(limite) : null,
    },
  ],
  // Without a match the expression yields null, meaning no objection. Phone and limit are judged
  // in their steps, not here.
  objecion: (_, { gemelo }) =>
    gemelo &&
    `Ya tienes a "${gemelo.nombre}" en la libreta. No lo agregué otra vez: dos fichas de la misma persona parten su cuenta y un abono puede acabar en la equivocada.`,
  ejecutar(tienda, _, { nombre, telefono, limite }) {
    const nuevo = tienda.altaCliente({ nombre, telefono, limite });
    // Without a customer returned there is no id to link to, so it stops before building the
    // success message.
    if (!nuevo) return FALLO_AL_GUARDAR;
    return seHizo(`${nuevo.nombre} ya está en la libreta, con hasta ${formatearPesos(limite)} de fiado.`, {
      modulo: 'fiado',
      clienteId: nuevo.id,
      etiqueta: nuevo.nombre,
    });
  },
  hecho: (_, { nombre }) => nombre,
};
