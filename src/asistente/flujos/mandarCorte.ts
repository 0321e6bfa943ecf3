/*
 * Sends a closed corte by email as a guided flow that asks nothing, since pasos is empty. derivar
 * picks the corte, its date and the address from the store, and the summary, the objection, the
 * sending and the closing texts work from those values. ejecutar only puts the letter in the mail
 * queue, so success means that it is on its way, not that it has arrived.
 */
import { formatearFecha, formatearPesos } from '../../base/formatos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { veredictoDelCorte } from '../../reglas/caja/cierre.ts';
import { cartaDelCorte, correoParaReportes, quienCerro } from '../../reglas/caja/textoCorte.ts';
import { encolarCorreo } from '../../state/correos/colaDeCorreos.ts';
import { correoPropietario } from '../../state/nube/tienda.ts';
import { idDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';

type DatosMandarCorte = { corteId: IdDe<'corte'> | null };

interface MandarCorteDerivado {
  corte: Corte | null;
  fecha: string;
  para: string;
}

/**
 * The sign is dropped because the word already gives the direction: 487.50 counted against 500
 * reads "Faltaron $12.50".
 */
function cuadre(corte: Corte): string {
  const cuanto = formatearPesos(Math.abs(corte.diferencia));
  return { cuadra: 'Exacto', falta: `Faltaron ${cuanto}`, sobra: `Sobraron ${cuanto}` }[
    veredictoDelCorte(corte)
  ];
}

/** El último corte, por correo. */
export const FLUJO_MANDAR_CORTE: FlujoGuiado<DatosMandarCorte, MandarCorteDerivado> = {
  id: 'mandar_corte',
  titulo: 'Mandar el corte por correo',
  rapido: true,
  exito: 'Corte en camino',
  pasos: [],
  inicial: ({ corteId }) => ({ corteId: idDe(corteId) }),
  derivar({ corteId }, { cortes, config }) {
    // A null id and an id that is not in the list both fall back to the first corte, which has to
    // be the latest one for the flow to keep its promise. With no cortes the result is null, and
    // the other methods must cope with that.
    const corte = cortes.find(({ id }) => id === corteId) ?? cortes[0] ?? null;
    // The date is that of desde, and hasta serves when desde is missing. It stays empty without a
    // corte.
    return {
      corte,
      fecha: corte ? formatearFecha(corte.desde ?? corte.hasta) : '',
      para: correoParaReportes(config, correoPropietario()),
    };
  },
  resumen: (_, { corte, fecha, para }) =>
    corte
      ? [
          {
            clave: 'corte',
            etiqueta: 'Corte',
            // El punto se queda con la fecha al cambiar de renglón.
            valor: `${fecha}\u00a0· cerró ${quienCerro(corte)}`,
            fuerte: true,
          },
          {
            clave: 'dif',
            etiqueta: 'Cuadre',
            valor: cuadre(corte),
            tono: veredictoDelCorte(corte) === 'falta' ? 'warn' : undefined,
          },
          { clave: 'para', etiqueta: 'Va a', valor: para || 'sin correo' },
        ]
      : [],
  // The missing corte is reported before the missing address, since an address is of no use until
  // there is something to send.
  objecion(_, { corte, para }) {
    if (!corte) return 'Todavía no hay ningún corte cerrado que mandar.';
    return para
      ? null
      : 'No tengo tu correo para mandarte reportes. Dímelo («mi correo es …») o ponlo en Configuración › Usuario.';
  },
  // corte can still be null in the derived values, so it is checked again before the letter is
  // built from it. A refusal by the queue comes back as a value with its motivo, which is passed
  // on to the person.
  async ejecutar({ config }, _, { corte, fecha, para }) {
    if (!corte) return noSeHizo('Todavía no hay ningún corte cerrado que mandar.');
    const enCola = await encolarCorreo({ para, ...cartaDelCorte(corte, config.identidad.negocio) });
    return enCola.ok
      ? seHizo(`Listo: el corte del ${fecha} va en camino a ${para}.`, {
          modulo: 'flujo-caja',
          vista: 'corte',
          etiqueta: 'Corte',
        })
      : noSeHizo(`No se pudo dejar el correo en cola: ${enCola.motivo}`);
  },
  hecho: (_, { fecha }) => fecha,
  propuesta: (_, { corte, fecha, para }) => (corte ? `mandar el corte del ${fecha} a ${para}` : ''),
};
