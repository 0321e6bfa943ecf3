import { normalizarTexto } from '../../../base/texto.ts';
import {
  cambiarDicho,
  type Dicho,
  loPendiente,
  nombreDicho,
  numeroDicho,
  telefonoDicho,
  textoDicho,
} from '../../../reglas/palabras/dicho.ts';
import { sinNumerosDeLosProductos } from '../../../reglas/palabras/numerosDelNombre.ts';
import { numerosDichos } from '../../../reglas/palabras/numerosDichos.ts';
import { palabrasDeBusqueda } from '../../../reglas/palabras/palabrasDeBusqueda.ts';
import { mencionaAlguno, resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { textoParaBuscar } from '../../../reglas/palabras/textoBusqueda.ts';
import { valorUtil } from '../../../reglas/palabras/valorUtil.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import { descriptorCampo, esAjusteGeneral } from '../../edicion/descriptor.ts';
import { leerCifra } from '../../edicion/lectura.ts';
import type { DescriptorCampo } from '../../edicion/tipos.ts';
import { abrirFlujo } from '../abrirFlujo.ts';
import { siONoDicho } from '../reescribir.ts';
import type { Manejador } from '../tipos.ts';
import { contradiceLoDicho } from './contradicciones.ts';
import { correoDicho } from './lecturas.ts';

const esIgual = (a: string, b: string): boolean => normalizarTexto(a) === normalizarTexto(b);

/** Si un nombre es de una categoría o de una subcategoría, y cómo se escribe. */
function buscarCategoria({ categorias }: ValorTienda, nombre: string) {
  const categoria = categorias.find((una) => esIgual(una.nombre, nombre));
  if (categoria) return { campo: 'producto.categoria', valor: categoria.nombre };
  const sub = categorias.flatMap(({ subs }) => subs ?? []).find((una) => esIgual(una, nombre));
  return sub === undefined ? null : { campo: 'producto.subcategoria', valor: sub };
}

/** En "cámbiale el nombre al pan por Pan dulce", el nombre nuevo no dice de qué producto se habla. */
function sinElValor(dicho: Dicho, valor: string): Dicho {
  const nuevo = textoParaBuscar(valor);
  if (nuevo.length < 3) return dicho;
  return cambiarDicho(dicho, (texto) => textoParaBuscar(texto).replace(nuevo, ' '));
}

const PIDE_QUITAR = /\b(?:quit|borr|elimin)|\bsin correo\b/;

function correoNuevo(valor: unknown, dicho: Dicho | null): string {
  const correo = valorUtil(valor).toLowerCase();
  const quita = !correo.includes('@') && PIDE_QUITAR.test(textoParaBuscar(dicho?.todo));
  return quita ? correo : correoDicho(correo, dicho);
}

/** El valor nuevo, si salió de las palabras de la persona. */
function valorDicho(campo: DescriptorCampo, valor: unknown, dicho: Dicho | null): string | number | null {
  const util = valorUtil(valor);
  if (campo.dichoOk)
    return util && (!dicho || campo.dichoOk(util, loPendiente(dicho), numerosDichos)) ? util : null;
  if (campo.tipo === 'porcentaje') return numeroDicho(leerCifra(valor), dicho);
  if (campo.tipo === 'dinero' || campo.tipo === 'numero') {
    const cifra = numeroDicho(leerCifra(valor), dicho);
    return cifra === null || contradiceLoDicho(cifra, false, dicho) ? null : cifra;
  }
  if (campo.tipo === 'telefono') return telefonoDicho(valor, dicho) || null;
  if (campo.tipo === 'correo') return correoNuevo(valor, dicho) || null;
  if (campo.tipo === 'texto') return textoDicho(valor, dicho) || null;
  const deSiONo = campo.tipo === 'si_no' && dicho ? siONoDicho(textoParaBuscar(dicho.ultimo)) : null;
  return util || deSiONo;
}

export const editarDato: Manejador = (tienda, a, dicho) => {
  const pedido = typeof a.campo === 'string' ? a.campo.trim().toLowerCase() : '';
  const esCategoria = pedido === 'producto.categoria' && typeof a.valor === 'string';
  const clave = (esCategoria && buscarCategoria(tienda, a.valor as string)?.campo) || pedido;
  const campo = descriptorCampo(clave);
  if (!campo) return abrirFlujo(tienda, 'editar');
  if (esAjusteGeneral(clave))
    return abrirFlujo(tienda, 'editar', { clave, id: null, valor: valorDicho(campo, a.valor, dicho) });

  const paraBuscar =
    dicho && campo.tipo === 'texto' && typeof a.valor === 'string' ? sinElValor(dicho, a.valor) : dicho;
  // Dos personas se llaman igual más veces que dos productos, y su teléfono o su límite no se ve en el mostrador.
  const esGente = /^(?:cliente|empleado)\./.test(clave);
  const cual = resolverEntidad(campo.entidad.lista(tienda), a.cual, campo.entidad.que, paraBuscar, esGente);
  const limpio = clave.startsWith('producto.') ? sinNumerosDeLosProductos(cual, dicho) : dicho;
  const valor = valorDicho(campo, a.valor, limpio);
  return abrirFlujo(tienda, 'editar', { clave, id: cual.id, valor }, cual);
};

/** Lo que se dice al mover un producto y no lo nombra: "pasa el yogurt a lácteos". */
const PALABRAS_DE_MOVER: ReadonlySet<string> = new Set(
  (
    'va van vaya pasa pasala pasalo pasalos mueve muevela muevelo mete metela metelo pon ponla ponlo ' +
    'es son esta queda en a al categoria subcategoria'
  ).split(' '),
);

/** Si la categoría ya existe y se nombró un producto, no se quiere otra: se quiere pasarlo ahí. */
export const crearCategoria: Manejador = (tienda, a, dicho) => {
  const nombre = nombreDicho(a.nombre, dicho);
  const existente = nombre ? buscarCategoria(tienda, nombre) : null;
  if (!existente || !dicho || !mencionaAlguno(tienda.productos, dicho.ultimo))
    return abrirFlujo(tienda, 'categoria', { nombre });
  const resto = textoParaBuscar(dicho.ultimo).replace(textoParaBuscar(nombre), ' ');
  const cual = palabrasDeBusqueda(resto)
    .filter((palabra) => !PALABRAS_DE_MOVER.has(palabra))
    .join(' ');
  return editarDato(tienda, { ...existente, cual }, dicho);
};
