/*
 * Builds the actions that hand a customer their account: a WhatsApp message, or a ticket when a
 * printer is available. Both report trouble through a toast instead of returning a result, and the
 * reminder is the same send with a text made from the customer. Everything is memoised together,
 * so the returned object changes only when the toast, the business identity or the printer does.
 */
import { useMemo } from 'react';
import { enlaceWhatsApp, formatearTelefono, textoRecordatorioDeuda } from '../../../base/contacto.ts';
import type { AbonoCliente, Cliente } from '../../../base/tipos/clientes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { abrirWhatsApp } from '../../componentes/comunes/abrirWhatsApp.ts';
import { useTicketera } from './ticketera.ts';

/** Las formas de entregarle su cuenta al cliente. */
export function useMandarAvisoFiado() {
  const { toast, identidad } = useStore((t) => ({ toast: t.toast, identidad: t.config.identidad }));
  const ticketera = useTicketera();

  return useMemo(() => {
    const datos = { negocio: identidad.negocio, telefono: formatearTelefono(identidad.telefono) };

    const mandar = async ({ telefono }: Cliente, texto: string) => {
      const abierto = await abrirWhatsApp(enlaceWhatsApp(telefono, texto));
      // Success stays silent; a failed opening gives the formatted number, so the person can still
      // call or write by hand.
      if (abierto.ok) return;
      toast(
        `No pude abrir WhatsApp. Márcale al ${formatearTelefono(telefono)} o escríbele desde tu teléfono.`,
        'bad',
      );
    };

    const imprimir =
      ticketera &&
      (async (cliente: Cliente, abono?: AbonoCliente) => {
        const impreso = await ticketera({ cliente, abono, ...datos });
        if (impreso.ok) toast('Mandado a la ticketera');
        else toast(`No se imprimió. ${impreso.mensaje}`, 'bad');
      });

    return {
      datos,
      /** null mientras no haya ticketera lista. */
      imprimir,
      mandar,
      recordar: (cliente: Cliente) => mandar(cliente, textoRecordatorioDeuda(cliente)),
    };
  }, [toast, identidad, ticketera]);
}
