/*
 * Writes the searchable entries for credit accounts: opening one, taking a payment, forgiving a
 * debt and sending a reminder. deSeccion turns the rows into entries of the fiado section as the
 * module loads, so falta has to be defined above that call. The three entries that need an
 * existing customer share that text, because their step points at the customer list.
 */
import { TAREAS } from '../../../reglas/configuracion/tareas.datos.ts';
import { pasoClic, pasoSenalar } from '../../guia/pasos.ts';
import { deSeccion } from './deSeccion.ts';

/** La libreta vacía, o una búsqueda que no encuentra a nadie. */
const falta = 'No hay ninguna cuenta a la vista: eso sale junto a cada cliente que te debe.';

/**
 * The first two rows take permiso and destino from their tarea, where it has them. Forgiving a
 * debt has no tarea, so it names corregirFiado itself; without that line the entry would carry no
 * permiso at all.
 */
export const ENTRADAS_DE_FIADO = deSeccion('fiado', [
  {
    id: 'fiado-nuevo',
    tipo: 'accion',
    titulo: 'Cliente nuevo de fiado',
    k: 'alta cliente agregar libreta credito',
    dicho: 'anotar apuntar vecino vecina persona fiar fiarle abrir cuenta registrar quiere fiado dar',
    pasos: [pasoClic('fiado-nuevo', TAREAS.cliente.nombre)],
    tarea: 'cliente',
  },
  {
    id: 'fiado-abonar',
    tipo: 'accion',
    titulo: 'Recibir un abono',
    k: 'abonar pago cobrar deuda pagar lo que debe',
    dicho: 'pago me pagaron trajo dinero dio debia vino fiado vinieron ya abonaron',
    pasos: [pasoSenalar('fiado-lista', 'Elige al cliente y pulsa «Registrar abono»')],
    falta,
    tarea: 'abono',
  },
  {
    id: 'fiado-perdonar',
    tipo: 'accion',
    titulo: 'Perdonar una deuda',
    k: 'perdida condonar dar por perdida no me va a pagar',
    dicho: 'no paga quiere olvidar se fue murio borrar quitar',
    pasos: [pasoSenalar('fiado-lista', 'En la ficha del cliente')],
    falta,
    permiso: 'corregirFiado',
  },
  {
    id: 'fiado-recordar',
    tipo: 'accion',
    titulo: 'Recordar un cobro por WhatsApp',
    k: 'cobrar mensaje whatsapp recordatorio',
    dicho: 'mandar mandarle avisar avisarle recado cobrarle deudor whats quien debe deben no ha pagado',
    pasos: [pasoSenalar('fiado-lista', 'Botón «Recordar» de cada cliente')],
    falta,
  },
]);
