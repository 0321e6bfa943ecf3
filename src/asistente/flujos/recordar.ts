/*
 * Turns a customer id into a WhatsApp link that carries a prewritten debt reminder. The id is
 * normalised first, then looked up in the store's customer list, and the summary, objection and
 * proposal read that derived customer instead of the raw id. Execution looks the customer up again
 * and repeats the same eligibility check on the fresh record, so a debt paid in the meantime stops
 * the reminder. No store data is changed along the way.
 */
import {
  enlaceWhatsApp,
  formatearTelefono,
  telefonoValido,
  textoRecordatorioDeuda,
} from '../../base/contacto.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { idDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { abrirWhatsApp } from '../../ui/componentes/comunes/abrirWhatsApp.ts';
import { PASOS_RECORDAR } from './recordar.pasos.tsx';

export type DatosRecordar = { clienteId: IdDe<'cliente'> | null };

export interface RecordarDerivado {
  cliente: Cliente | null;
}

/**
 * Returns the reason a reminder can't go out, or null when it can. Debt is tested before the
 * phone, so someone with a debt of 0 and no number is told only that nothing is owed.
 */
function porQueNo({ nombre, deuda, telefono }: Cliente): string | null {
  if (deuda <= 0) return `${nombre} no te debe nada.`;
  return telefonoValido(telefono)
    ? null
    : `${nombre} no tiene un número de WhatsApp. Dímelo («el teléfono de ${nombre} es …») y lo guardo.`;
}

/** Un recordatorio de lo que se debe, escrito en WhatsApp. Lo manda la persona. */
export const FLUJO_RECORDAR: FlujoGuiado<DatosRecordar, RecordarDerivado> = {
  id: 'recordar',
  titulo: 'Recordatorio de cobro',
  rapido: true,
  exito: 'WhatsApp abierto',
  pasos: PASOS_RECORDAR,
  inicial: ({ clienteId }) => ({ clienteId: idDe(clienteId) }),
  // An id that matches no customer becomes null, which is also the state that makes the customer
  // step apply again.
  derivar: ({ clienteId }, { clientes }) => ({
    cliente: clientes.find(({ id }) => id === clienteId) ?? null,
  }),
  resumen: (_, { cliente }) =>
    cliente
      ? [
          { clave: 'cliente', etiqueta: 'Cliente', valor: nombreCliente(cliente), fuerte: true },
          {
            clave: 'tel',
            etiqueta: 'WhatsApp',
            valor: formatearTelefono(cliente.telefono) || 'sin número',
          },
          { clave: 'msg', etiqueta: 'Mensaje', valor: textoRecordatorioDeuda(cliente) },
        ]
      : [],
  // With no customer yet this yields null, meaning no objection: the missing choice is left to the
  // step.
  objecion: (_, { cliente }) => cliente && porQueNo(cliente),
  async ejecutar(tienda, _, { cliente: elegido }, { avisar }) {
    // Pudo abonar mientras se revisaba: se le recuerda lo que debe ahora.
    const cliente = tienda.clientes.find(({ id }) => id === elegido?.id) ?? elegido;
    // The customer is null here only when the store has no match and none had been derived either;
    // a record that has since left the list falls back to the derived copy.
    const motivo = cliente ? porQueNo(cliente) : 'Ya no encuentro a ese cliente.';
    if (!cliente || motivo) return noSeHizo(motivo ?? '');
    avisar('Abriendo WhatsApp…');
    const abierto = await abrirWhatsApp(enlaceWhatsApp(cliente.telefono, textoRecordatorioDeuda(cliente)));
    if (!abierto.ok)
      return noSeHizo(
        `No pude abrir WhatsApp. Márcale al ${formatearTelefono(cliente.telefono)} o escríbele desde tu teléfono.`,
      );
    return seHizo(
      `Abrí WhatsApp con el recordatorio para ${cliente.nombre}. Revísalo y tócale enviar: yo no lo mando.`,
      { modulo: 'fiado', clienteId: cliente.id, etiqueta: cliente.nombre },
    );
  },
  hecho: (_, { cliente }) => cliente?.nombre ?? '',
  propuesta: (_, { cliente }) =>
    cliente
      ? `abrir WhatsApp con el recordatorio de cobro para ${cliente.nombre} (debe ${formatearPesos(cliente.deuda)})`
      : '',
};
