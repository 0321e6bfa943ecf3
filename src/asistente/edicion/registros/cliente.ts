/*
 * Builds the editable fields of a client from one factory that reads and patches a single
 * property, with the rules of each field added on top. Validation sees the proposed value together
 * with the client and the store, and a null result lets the save go on.
 */
import { diaValidoONulo } from '../../../base/fechas.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { clienteRepetido, nombreCliente } from '../../../reglas/clientes/ficha.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo } from '../tipos.ts';
import { revisarCorreo, revisarTelefono } from './contacto.ts';

type Campo = 'nombre' | 'telefono' | 'correo' | 'referencia' | 'pagaEl' | 'limite';
type DeCliente<V> = ManejadorCampo<Cliente, V>;

const MAYOR_LIMITE = 100_000;

/**
 * `clave` serves both to read and to write, so a field cannot show one property and change
 * another. An absent value reads as an empty string.
 */
const campo = <V extends string | Pesos>(
  clave: Campo,
  mas: Pick<DeCliente<V>, 'validar' | 'aviso'>,
): DeCliente<V> => ({
  leer: (cliente) => (cliente[clave] ?? '') as V,
  aplicar: (tienda, { id }, valor) => Boolean(tienda.editarCliente(id, { [clave]: valor })),
  ...mas,
});

export const DE_CLIENTE: Record<ClavesDe<'cliente'>, ManejadorCampo> = {
  'cliente.nombre': campo<string>('nombre', {
    validar: (valor, cliente, { clientes }) =>
      otroConElMismoNombre(clientes, cliente, valor)
        ? `Ya hay alguien en la libreta que se llama «${valor}».`
        : null,
  }),
  'cliente.telefono': campo<string>('telefono', { validar: revisarTelefono }),
  'cliente.correo': campo<string>('correo', { validar: revisarCorreo }),
  'cliente.referencia': campo<string>('referencia', {
    // The reference is checked along with the current name, and the client's own id is passed too.
    // With no match, `otro` falls through as the "no error" result.
    validar(valor, { id, nombre }, { clientes }) {
      const otro = clienteRepetido(clientes, nombre, valor, id);
      return otro && `Ya tienes a ${nombreCliente(otro)} en la libreta.`;
    },
  }),
  'cliente.paga_el': campo<string>('pagaEl', {
    // Empty is accepted and leaves the client without a date.
    validar: (valor) =>
      !valor || diaValidoONulo(valor) ? null : 'Dime la fecha como año-mes-día, por ejemplo 2026-11-15.',
  }),
  'cliente.limite': campo<Pesos>('limite', {
    // Both ends are included: 0 and 100,000 pass, 100,001 does not.
    validar: (valor) => (valor >= 0 && valor <= MAYOR_LIMITE ? null : 'El límite va de $0 a $100,000.'),
    // Warns but still allows the save: a debt of 500 with a new limit of 300 triggers it, while a
    // limit of 500 does not.
    aviso: (valor, { deuda }) =>
      deuda > valor ? `Ya debe ${formatearPesos(deuda)}: con ese límite quedaría pasado.` : null,
  }),
};
