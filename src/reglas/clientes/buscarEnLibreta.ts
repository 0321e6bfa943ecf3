import { sinAcentos } from '../../base/texto.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { nombreCliente } from './ficha.ts';

/** Con menos cifras, cualquier teléfono coincide. */
const CIFRAS_PARA_BUSCAR = 3;

/** Los registros se reemplazan, nunca se cambian por dentro: su nombre se prepara una vez. */
const preparados = new WeakMap<ClienteConAtraso, string>();

function nombrePreparado(cliente: ClienteConAtraso): string {
  let nombre = preparados.get(cliente);
  if (nombre === undefined) {
    nombre = sinAcentos(nombreCliente(cliente));
    preparados.set(cliente, nombre);
  }
  return nombre;
}

/** Los que deben, en su orden, y después los demás: a cualquiera se le encuentra. */
export function buscarEnLibreta(
  conSaldo: readonly ClienteConAtraso[],
  todos: readonly ClienteConAtraso[],
  texto: string,
): ClienteConAtraso[] {
  const buscado = sinAcentos(texto.trim());
  const cifras = buscado.replace(/\D/g, '');
  const coincide = (cliente: ClienteConAtraso) =>
    nombrePreparado(cliente).includes(buscado) ||
    (cifras.length >= CIFRAS_PARA_BUSCAR && cliente.telefono.includes(cifras));
  return [...conSaldo.filter(coincide), ...todos.filter((c) => c.deuda <= 0 && coincide(c))];
}
