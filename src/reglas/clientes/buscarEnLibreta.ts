import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import { textoParaBuscar } from '../palabras/textoBusqueda.ts';
import { type ConNombre, nombreCliente } from './ficha.ts';

/** Con menos cifras, cualquier teléfono coincide. */
const CIFRAS_PARA_BUSCAR = 3;

const nombresDe = unaVezPorCada((cual: ConNombre) => ({
  nombre: textoParaBuscar(cual.nombre),
  completo: textoParaBuscar(nombreCliente(cual)),
}));

export interface Hallazgo<C> {
  /** El más cercano primero; entre iguales, como venían. */
  encontrados: readonly C[];
  /** De quien habla lo escrito: ningún otro queda tan cerca. */
  nombrado: C | null;
}

/** A quién se le fía, se le recibe un abono o se le paga: por su nombre, su referencia o su teléfono. */
export function buscarEnLibreta<C extends ConNombre & { telefono: string }>(
  clientes: readonly C[],
  texto: string,
): Hallazgo<C> {
  const buscado = textoParaBuscar(texto);
  if (!buscado) return { encontrados: clientes, nombrado: null };
  const palabras = buscado.split(' ');
  const cifras = /[a-z]/.test(buscado) ? '' : palabras.join('');
  const telefono = cifras.length >= CIFRAS_PARA_BUSCAR ? cifras : null;

  const seLlamaAsi: C[] = [];
  const asiEmpiezaUnaPalabra: C[] = [];
  const loTraeAdentro: C[] = [];
  const enSuTelefono: C[] = [];
  for (const cliente of clientes) {
    const { nombre, completo } = nombresDe(cliente);
    if (buscado === nombre || buscado === completo || telefono === cliente.telefono) seLlamaAsi.push(cliente);
    else if (` ${completo}`.includes(` ${buscado}`)) asiEmpiezaUnaPalabra.push(cliente);
    else if (completo.includes(buscado)) loTraeAdentro.push(cliente);
    else if (telefono && cliente.telefono.includes(telefono)) enSuTelefono.push(cliente);
  }
  const porNombre = [seLlamaAsi, asiEmpiezaUnaPalabra, loTraeAdentro];
  // "juan taller" es Juan Pérez (el del taller), si nadie lo trae todo junto.
  if (enSuTelefono.length === 0 && porNombre.every(({ length }) => length === 0))
    porNombre.push(clientes.filter((c) => palabras.every((p) => nombresDe(c).completo.includes(p))));

  // "150" también es una cantidad: encuentra a quien lo trae, y nada más habla de quien se llama así o tiene ese teléfono.
  const [nombrado = null, otro] = cifras ? seLlamaAsi : (porNombre.find(({ length }) => length > 0) ?? []);
  return { encontrados: [...porNombre.flat(), ...enSuTelefono], nombrado: otro ? null : nombrado };
}
