import { sinAcentos } from '../../base/texto.ts';
import type { Cliente, ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import { nombreCliente } from './ficha.ts';

/** Con menos cifras, cualquier teléfono coincide. */
const CIFRAS_PARA_BUSCAR = 3;

const nombrePreparado = unaVezPorCada((cliente: Cliente) => sinAcentos(nombreCliente(cliente)));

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

/** A quién se le fía: su nombre, o cualquier parte de su teléfono con o sin espacios. */
export function buscarParaFiar(clientes: readonly Cliente[], texto: string): readonly Cliente[] {
  const buscado = sinAcentos(texto.trim());
  if (!buscado) return clientes;
  const comoTelefono = buscado.replace(/\s/g, '');
  return clientes.filter((c) => nombrePreparado(c).includes(buscado) || c.telefono.includes(comoTelefono));
}
