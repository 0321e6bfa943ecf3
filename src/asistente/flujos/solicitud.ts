/*
 * Takes a customer request off the pending list, either as supplied or as simply discarded.
 * derivar builds the list of pending requests and picks the chosen one from it, so a request
 * already handled can't be selected. Execution filters the store again before acting, then once
 * more afterwards to confirm that the request really left the list before reporting success.
 */
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { idDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_SOLICITUD } from './solicitud.pasos.tsx';

export type DatosSolicitud = {
  solicitudId: IdDe<'solicitud'> | null;
  /** Ya se surtió; si no, nada más se quita. */
  yaLoTengo: boolean;
};

/**
 * nombre is a copy of texto added in derivar, giving each request a name for the list picker.
 */
export type SolicitudPendiente = ValorTienda['solicitudes'][number] & { nombre: string };

export interface SolicitudDerivada {
  lista: readonly SolicitudPendiente[];
  s: SolicitudPendiente | null;
}

/**
 * A request stops being pending by either route, discarded or resolved; derivation and execution
 * share this filter so they agree on what counts.
 */
export const solicitudesPendientes = ({
  solicitudes,
}: Pick<ValorTienda, 'solicitudes'>): ValorTienda['solicitudes'] =>
  solicitudes.filter(({ descartado, resuelto }) => !descartado && !resuelto);

/** Algo que pidieron y no había deja de estar pendiente. */
export const FLUJO_SOLICITUD: FlujoGuiado<DatosSolicitud, SolicitudDerivada> = {
  id: 'pedido',
  titulo: 'Quitar de lo que me pidieron',
  rapido: true,
  exito: 'Quitado de la lista',
  pasos: PASOS_SOLICITUD,
  // Only a literal true marks the request as supplied. Any other value, including the text 'true',
  // leads to a discard.
  inicial: ({ solicitudId, yaLoTengo }) => ({
    solicitudId: idDe(solicitudId),
    yaLoTengo: yaLoTengo === true,
  }),
  derivar({ solicitudId }, ctx) {
    const lista = solicitudesPendientes(ctx).map((s) => ({ ...s, nombre: s.texto }));
    return { lista, s: lista.find(({ id }) => id === solicitudId) ?? null };
  },
  resumen: ({ yaLoTengo }, { s }) =>
    s
      ? [
          { clave: 'pedido', etiqueta: 'Pedido', valor: s.texto, fuerte: true },
          {
            clave: 'como',
            etiqueta: 'Se hace',
            valor: yaLoTengo ? 'Marcarlo como surtido' : 'Quitarlo de la lista',
            detalle: 'El historial de cuántas veces lo pidieron se queda.',
          },
        ]
      : [],
  objecion: (_, { lista }) => (lista.length === 0 ? 'En «Lo que me pidieron» no hay nada pendiente.' : null),
  ejecutar(tienda, { solicitudId, yaLoTengo }) {
    // Kept as a function so that each call filters the store's requests anew; a stored result
    // would still hold the request after it was removed.
    const pendiente = () => solicitudesPendientes(tienda).find(({ id }) => id === solicitudId);
    const s = pendiente();
    if (!s) return noSeHizo('Eso ya no estaba en la lista, así que no hice nada.');
    if (yaLoTengo) tienda.resolverSolicitud(s.id);
    else tienda.descartarSolicitud(s.id);
    // Finding the request still pending means the change didn't take effect, so failure is
    // reported even though a store method ran.
    if (pendiente()) return noSeHizo(`No pude quitar «${s.texto}» de la lista.`);
    return seHizo(`Listo: «${s.texto}» ya no está en lo que te pidieron.`, {
      modulo: 'abastecimiento',
      vista: 'pidieron',
      etiqueta: 'Lo que me pidieron',
    });
  },
  hecho: (_, { s }) => s?.texto ?? '',
  propuesta: (_, { s }) => (s ? `quitar «${s.texto}» de lo que te pidieron` : ''),
};
