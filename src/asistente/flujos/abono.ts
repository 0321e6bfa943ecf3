/*
 * Registers a customer's payment against what they owe. inicial turns loose input into DatosAbono,
 * and derivar works out the customer, debt, amount and remainder that resumen, objecion, ejecutar
 * and the closing texts share. Only ejecutar changes the shop, through abonar. Since the amounts
 * are calculated in one place, what is proposed, shown and saved agrees.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Cliente, MetodoAbono } from '../../base/tipos/clientes.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { METODOS_ABONO, NOMBRES_METODO_ABONO } from '../../reglas/clientes/libreta.datos.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerDecimal, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_ABONO } from './abono.pasos.tsx';

export type DatosAbono = {
  clienteId: IdDe<'cliente'> | null;
  /**
   * Kept as written and converted only in derivar, so the field can hold a number that is still
   * half typed.
   */
  monto: string;
  /** Pagó todo lo que debía. */
  todo: boolean;
  metodo: MetodoAbono;
};

export interface AbonoDerivado {
  cliente: Cliente | null;
  deuda: Pesos;
  monto: Pesos;
  resta: Pesos;
}

function derivar(
  { clienteId, monto: escrito, todo }: DatosAbono,
  { clientes }: ContextoFlujo,
): AbonoDerivado {
  // An id that matches nobody gives a null customer and a debt of 0, which the other functions
  // treat as not yet known.
  const cliente = clientes.find(({ id }) => id === clienteId) ?? null;
  const deuda = redondearPesos(cliente?.deuda ?? 0);
  const monto = todo ? deuda : redondearPesos(leerDecimal(escrito));
  // The remainder never goes below zero, so it cannot reveal an overpayment: with a debt of 200
  // and 250 paid, resta is 0, the same as when settled. That is why the checks compare monto with
  // deuda.
  return { cliente, deuda, monto, resta: redondearPesos(Math.max(0, deuda - monto)) };
}

/**
 * Grows with what is known: the customer first, then amount and method once there is an amount,
 * and the remaining balance only when the payment fits the debt.
 */
function resumen({ metodo }: DatosAbono, { cliente, deuda, monto, resta }: AbonoDerivado): RenglonResumen[] {
  const renglones: RenglonResumen[] = cliente
    ? [
        {
          clave: 'cliente',
          etiqueta: 'Cliente',
          valor: nombreCliente(cliente),
          detalle: `Debe ${formatearPesos(deuda)}`,
          fuerte: true,
        },
      ]
    : [];
  if (monto <= 0) return renglones;
  renglones.push(
    { clave: 'monto', etiqueta: 'Abona', valor: formatearPesos(monto), tono: 'ok' },
    {
      clave: 'metodo',
      etiqueta: 'Pagó con',
      valor: NOMBRES_METODO_ABONO[metodo],
      detalle: metodo === 'efectivo' ? 'Entra al cajón' : 'No entra al cajón',
    },
  );
  // De más no es un abono: no se dice que la cuenta queda saldada.
  if (!cliente || monto > deuda) return renglones;
  return [
    ...renglones,
    resta > 0
      ? { clave: 'resta', etiqueta: 'Le queda', valor: formatearPesos(resta), tono: 'warn' }
      : { clave: 'resta', etiqueta: 'Queda saldado', valor: 'Sin deuda', tono: 'ok' },
  ];
}

function objecion(
  { metodo }: DatosAbono,
  { cliente, deuda, monto }: AbonoDerivado,
  { caja }: ContextoFlujo,
): string | null {
  // Comes before the customer check, so a closed till is reported at once. Only cash needs it
  // open.
  if (metodo === 'efectivo' && !caja.abierta)
    return 'La caja está cerrada y ese dinero entra al cajón. Ábrela en Flujo de caja y te lo registro.';
  if (!cliente) return null;
  if (deuda <= 0) return `${cliente.nombre} no te debe nada ahora mismo, así que no registré ningún abono.`;
  return monto > deuda
    ? `${cliente.nombre} solo debe ${formatearPesos(deuda)} y me dijiste ${formatearPesos(monto)}. No lo registré: dime el monto exacto o "abónale todo".`
    : null;
}

/** Un cliente paga algo de lo que se le fió. */
export const FLUJO_ABONO: FlujoGuiado<DatosAbono, AbonoDerivado> = {
  id: 'abono',
  titulo: 'Abono de fiado',
  rapido: true,
  exito: 'Abono registrado',
  pasos: PASOS_ABONO,
  inicial: ({ clienteId, monto, todo, metodo }) => ({
    clienteId: idDe(clienteId),
    monto: textoDe(monto),
    todo: todo === true,
    metodo: unaDe(metodo, METODOS_ABONO) ?? 'efectivo',
  }),
  derivar,
  resumen,
  objecion,
  ejecutar(tienda, { metodo }, { cliente, monto, resta }) {
    // Without a customer, abonar is not even called; a falsy answer from it is reported as not
    // done.
    if (!cliente || !tienda.abonar(cliente.id, monto, { metodo }))
      return noSeHizo('No se pudo registrar el abono, así que no se tocó nada.');
    // Uses the remainder calculated before saving instead of reading the balance again.
    const queda = resta > 0 ? `Le quedan ${formatearPesos(resta)} por pagar.` : 'Con eso quedó saldado.';
    return seHizo(`Registré ${formatearPesos(monto)} de ${cliente.nombre}. ${queda}`, {
      modulo: 'fiado',
      clienteId: cliente.id,
      etiqueta: cliente.nombre,
    });
  },
  hecho: (_, { cliente, monto }) => (cliente ? `${formatearPesos(monto)} de ${cliente.nombre}` : ''),
  propuesta({ metodo }, { cliente, monto, resta }) {
    if (!cliente) return '';
    // The method's name is lowercased because it goes in the middle of a sentence.
    const como =
      metodo === 'efectivo' ? 'que entra al cajón' : `por ${NOMBRES_METODO_ABONO[metodo].toLowerCase()}`;
    return `abono de ${formatearPesos(monto)} de ${cliente.nombre}, ${como}; le quedarían ${formatearPesos(resta)} por pagar`;
  },
};
