import { aCentavos, aPesos, importeDeCantidad } from '../../../base/dinero.ts';
import { escribirPesos, formatearPesos } from '../../../base/formatos.ts';
import type { Mayoreo, ParteDeUnidad, Producto } from '../../../base/tipos/catalogo.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  borradorDeProducto,
  MAX_ACCESOS_RAPIDOS,
  parcheDeBorrador,
} from '../../../reglas/productos/edicion.ts';
import { esMedidaGranel } from '../../../reglas/productos/preciosPorParte.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import type { ValorTienda } from '../../../state/tienda/tienda.ts';
import { apuntarCambioDelAsistente } from '../apuntarCambio.ts';
import type { ClavesDe } from '../campos.datos.ts';
import { cifrasDelValorDichas, leerCifra, normalizarDicho } from '../lectura.ts';
import { encontrarOQuitar, encontrarPorNombre, otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo, TiendaLeida } from '../tipos.ts';
import { leerMayoreo } from './mayoreo.ts';

type DeProducto<V> = ManejadorCampo<Producto, V>;

interface Cambio {
  campo: string;
  antes: string | number;
  despues: string | number;
  sensible?: boolean;
}

/** Escribe en el producto y deja dicho qué cambió; nada si la tienda no quiso. */
function cambiarProducto(
  tienda: ValorTienda,
  { id, nombre }: Producto,
  parche: Partial<Producto>,
  { campo, sensible, ...cambio }: Cambio,
): boolean {
  if (!tienda.actualizarProducto(id, parche)) return false;
  const [antes, despues] = [String(cambio.antes), String(cambio.despues)];
  tienda.registrarMovimiento({
    tipo: 'edicion',
    productoId: id,
    nombre,
    detalle: `${campo}: ${antes} → ${despues} (desde el asistente)`,
  });
  apuntarCambioDelAsistente(tienda, { productoId: id, nombre, campo, antes, despues, sensible });
  return true;
}

const siONo = (si: boolean): string => (si ? 'sí' : 'no');

const nombreDeProveedor = ({ proveedores }: TiendaLeida, id: string | null | undefined): string | null =>
  proveedores.find((proveedor) => proveedor.id === id)?.nombre ?? null;

const categoriaDe = ({ categorias }: TiendaLeida, { categoria }: Producto) =>
  categorias.find(({ id }) => id === categoria);
const subcategoriasDe = (tienda: TiendaLeida, producto: Producto) =>
  (categoriaDe(tienda, producto)?.subs ?? []).map((nombre) => ({ id: nombre, nombre }));

const comoOpciones = (lista: readonly { id: string; nombre: string }[]) =>
  lista.map(({ id, nombre }) => ({ id, titulo: nombre }));

const dichoDeMayoreo = (mayoreo: Mayoreo | null | undefined): string =>
  mayoreo ? `${formatearPesos(mayoreo.precio)} desde ${mayoreo.desde}` : 'sin mayoreo';

const A_LA_CUENTA = ['quit', 'exact', 'normal', 'mitad', 'cuenta', 'automat'];

/** El medio o el cuarto de kilo con precio propio; sin él, cuesta su parte exacta. */
function precioDeParte(
  parte: ParteDeUnidad,
  campo: 'precioMedio' | 'precioCuarto',
  fraccion: number,
): DeProducto<Pesos> {
  const enPesos = (precio: Pesos | null | undefined) => (precio ? formatearPesos(precio) : 'cuenta exacta');
  return {
    leer: (producto) => producto[campo] ?? null,
    leerCrudo(texto) {
      const dicho = normalizarDicho(texto);
      return A_LA_CUENTA.some((palabra) => dicho.includes(palabra)) ? null : (leerCifra(texto) ?? undefined);
    },
    validar(valor: Pesos | null, producto) {
      const { nombre, costo, precio } = producto;
      if (!esMedidaGranel(unidadBaseProducto(producto)))
        return `${nombre} no se vende por kilo: medio y cuarto no aplican.`;
      if (valor === null) return null;
      const cuesta = aPesos(importeDeCantidad(aCentavos(costo), fraccion));
      if (valor <= 0) return 'Tiene que ser mayor que cero.';
      if (valor <= cuesta)
        return `A ${formatearPesos(valor)} venderías el ${parte} por debajo de lo que te cuesta (${formatearPesos(cuesta)}).`;
      return valor > precio
        ? `El ${parte} no puede costar más que el kilo entero (${formatearPesos(precio)}).`
        : null;
    },
    mostrarValor: (valor) => (valor ? formatearPesos(valor) : 'la cuenta exacta del kilo'),
    aplicar(tienda, producto, valor: Pesos | null) {
      // Con precio propio, el mostrador también tiene que ofrecer esa parte.
      const borrador = borradorDeProducto(producto);
      const precios = {
        ...borrador.precios,
        [parte]: { valor: valor && escribirPesos(valor), fuera: false },
      };
      const parche = parcheDeBorrador(producto, { ...borrador, precios }, { ahora: Date.now() });
      const { venta, modosVenta } = parche;
      return cambiarProducto(
        tienda,
        producto,
        { [campo]: parche[campo], venta, modosVenta },
        { campo: `precio del ${parte}`, antes: enPesos(producto[campo]), despues: enPesos(valor) },
      );
    },
  };
}

const nombre: DeProducto<string> = {
  leer: (producto) => producto.nombre,
  validar: (valor, producto, { productos }) =>
    otroConElMismoNombre(productos, producto, valor)
      ? `Ya tienes un producto que se llama «${valor}». Dos con el mismo nombre parten su historial.`
      : null,
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { nombre: valor },
      { campo: 'nombre', antes: producto.nombre, despues: valor },
    ),
};

const MAYOR_COSTO = 1_000_000;

const costo: DeProducto<Pesos> = {
  leer: (producto) => producto.costo,
  validar(valor, { precio }) {
    if (valor <= 0) return 'Un costo tiene que ser mayor que cero.';
    if (valor > MAYOR_COSTO) return 'Ese costo no parece real. Revisa la cifra.';
    return valor >= precio
      ? `Con un costo de ${formatearPesos(valor)}, venderlo a ${formatearPesos(precio)} sería perder. Súbele primero el precio y después el costo.`
      : null;
  },
  aviso: (valor, { costo: anterior }) =>
    valor > anterior * 1.5
      ? `Es mucho más que lo de antes (${formatearPesos(anterior)}). Revisa que la cifra esté bien.`
      : null,
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { costo: valor },
      {
        campo: 'costo',
        antes: formatearPesos(producto.costo),
        despues: formatearPesos(valor),
        sensible: true,
      },
    ),
};

const categoria: DeProducto<string> = {
  leer: (producto) => producto.categoria,
  traducir: (texto: string, { categoriasActivas }) =>
    encontrarPorNombre(categoriasActivas, texto)?.id ?? null,
  validar(id: string | null, producto, { nombreCategoria }) {
    if (id === null) return 'No tienes esa categoría. Créala primero o elige una de las que hay.';
    return id === producto.categoria ? `${producto.nombre} ya está en ${nombreCategoria(id)}.` : null;
  },
  mostrarValor: (id, { nombreCategoria }) => (id ? nombreCategoria(id) : 'sin categoría'),
  elegir: ({ categoriasActivas }) => comoOpciones(categoriasActivas),
  aplicar: (tienda, producto, id) =>
    cambiarProducto(
      tienda,
      producto,
      { categoria: id, sub: null },
      {
        campo: 'categoría',
        antes: tienda.nombreCategoria(producto.categoria),
        despues: tienda.nombreCategoria(id),
      },
    ),
};

const subcategoria: DeProducto<string> = {
  leer: (producto) => producto.sub ?? null,
  traducir(texto: string, tienda, producto) {
    const suya = categoriaDe(tienda, producto)?.nombre ?? 'Su categoría';
    const subcategorias = subcategoriasDe(tienda, producto);
    if (subcategorias.length === 0) return { error: `${suya} no tiene subcategorías.` };
    const elegida = encontrarOQuitar(subcategorias, texto);
    if (elegida !== undefined) return elegida ? elegida.nombre : null;
    return {
      error: `En ${suya} las subcategorías son: ${subcategorias.map((sub) => sub.nombre).join(', ')}.`,
    };
  },
  validar: () => null,
  mostrarValor: (sub) => sub || 'sin subcategoría',
  elegir: (tienda, producto) => comoOpciones(subcategoriasDe(tienda, producto)),
  aplicar: (tienda, producto, sub: string | null) =>
    cambiarProducto(
      tienda,
      producto,
      { sub },
      { campo: 'subcategoría', antes: producto.sub || 'ninguna', despues: sub || 'ninguna' },
    ),
};

const proveedor: DeProducto<string> = {
  leer: (producto) => producto.proveedorId ?? null,
  traducir(texto: string, { proveedores }) {
    const elegido = encontrarOQuitar(proveedores, texto);
    if (elegido !== undefined) return elegido ? elegido.id : null;
    return { error: 'No tienes ese proveedor. Dalo de alta primero o elige uno de los que hay.' };
  },
  validar: () => null,
  mostrarValor: (id, tienda) => (id ? (nombreDeProveedor(tienda, id) ?? 'otro proveedor') : 'sin proveedor'),
  elegir: ({ proveedores }) => comoOpciones(proveedores),
  aplicar: (tienda, producto, proveedorId: string | null) =>
    cambiarProducto(
      tienda,
      producto,
      { proveedorId },
      {
        campo: 'proveedor',
        antes: nombreDeProveedor(tienda, producto.proveedorId) ?? 'ninguno',
        despues: nombreDeProveedor(tienda, proveedorId) ?? 'ninguno',
      },
    ),
};

const mayoreo: DeProducto<Mayoreo> = {
  leer: ({ mayoreo: actual }) => actual && { desde: actual.desde, precio: actual.precio },
  leerCrudo: leerMayoreo,
  validar(valor: Mayoreo | null, { precio, costo: cuesta }) {
    if (valor && valor.precio >= precio)
      return `El mayoreo tiene que ser más barato que el precio normal (${formatearPesos(precio)}).`;
    return valor && valor.precio <= cuesta
      ? `A ${formatearPesos(valor.precio)} venderías por debajo de lo que te cuesta (${formatearPesos(cuesta)}).`
      : null;
  },
  mostrarValor: dichoDeMayoreo,
  dichoOk: cifrasDelValorDichas,
  ejemplo: '18 desde 12 · quitar',
  aplicar: (tienda, producto, valor: Mayoreo | null) =>
    cambiarProducto(
      tienda,
      producto,
      { mayoreo: valor },
      { campo: 'mayoreo', antes: dichoDeMayoreo(producto.mayoreo), despues: dichoDeMayoreo(valor) },
    ),
};

const MAS_POR_EMPAQUE = 10_000;

const piezasPorEmpaque: DeProducto<number> = {
  leer: ({ empaque }) => empaque?.contiene ?? null,
  validar(valor, { nombre: suNombre, empaque }) {
    if (!empaque) return `${suNombre} no se compra por caja ni paquete. Eso se define al darlo de alta.`;
    return valor > 0 && valor <= MAS_POR_EMPAQUE ? null : 'Di cuánto trae: más de cero.';
  },
  aplicar(tienda, producto, contiene) {
    const { empaque, compra } = producto;
    if (!empaque) return false;
    return cambiarProducto(
      tienda,
      producto,
      { empaque: { ...empaque, contiene }, ...(compra && { compra: { ...compra, contiene } }) },
      { campo: `lo que trae cada ${empaque.nombre}`, antes: empaque.contiene, despues: contiene },
    );
  },
};

const MAS_AL_DIA = 100_000;

const ventaDiaria: DeProducto<number> = {
  leer: (producto) => producto.ventaDiaria ?? 0,
  validar: (valor) => (valor >= 0 && valor <= MAS_AL_DIA ? null : 'Di cuánto vendes al día: cero o más.'),
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { ventaDiaria: valor },
      { campo: 'venta diaria', antes: producto.ventaDiaria ?? 0, despues: valor },
    ),
};

const sePesa: DeProducto<boolean> = {
  leer: ({ compra }) => compra?.pesoVariable === true,
  validar: (si, producto) =>
    si && unidadBaseProducto(producto) !== 'kilo'
      ? `${producto.nombre} no se vende por kilo: no hay nada que pesar al recibirlo.`
      : null,
  aplicar(tienda, producto, pesoVariable) {
    const unidad = unidadBaseProducto(producto);
    const previa = producto.compra ?? { unidad, unidadContenido: null, contiene: null, precioUnidad: null };
    return cambiarProducto(
      tienda,
      producto,
      { compra: { ...previa, pesoVariable } },
      {
        campo: 'se pesa al recibir',
        antes: siONo(producto.compra?.pesoVariable === true),
        despues: siONo(pesoVariable),
      },
    );
  },
};

const accesoRapido: DeProducto<boolean> = {
  leer: ({ fijo }) => Boolean(fijo),
  validar: (si, { fijo }, { productos }) =>
    si && !fijo && productos.filter((otro) => otro.fijo).length >= MAX_ACCESOS_RAPIDOS
      ? `Ya hay ${MAX_ACCESOS_RAPIDOS} accesos rápidos en la caja: quita uno para poner otro.`
      : null,
  aplicar: (tienda, { id }, si) =>
    Boolean(tienda.actualizarProducto(id, { fijo: si ? Date.now() : undefined })),
};

const minimo: DeProducto<number> = {
  leer: (producto) => producto.minimo,
  validar: (valor) => (valor < 0 ? 'La existencia mínima no puede ser negativa.' : null),
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { minimo: valor },
      { campo: 'existencia mínima', antes: producto.minimo ?? 0, despues: valor },
    ),
};

const codigo: DeProducto<string> = {
  leer: (producto) => producto.codigo,
  validar(valor, { id }, { productos }) {
    if (!/^[\p{L}\d-]{3,32}$/u.test(valor))
      return 'Un código de barras son de 3 a 32 cifras o letras, sin espacios.';
    const otro = productos.find((p) => p.id !== id && p.codigo === valor);
    return otro ? `Ese código ya es de «${otro.nombre}». El lector no sabría cuál cobrar.` : null;
  },
  aplicar: (tienda, producto, valor) =>
    cambiarProducto(
      tienda,
      producto,
      { codigo: valor },
      { campo: 'código', antes: producto.codigo || 'sin código', despues: valor },
    ),
};

export const DE_PRODUCTO: Record<ClavesDe<'producto'>, ManejadorCampo> = {
  'producto.nombre': nombre,
  'producto.costo': costo,
  'producto.categoria': categoria,
  'producto.minimo': minimo,
  'producto.codigo': codigo,
  'producto.subcategoria': subcategoria,
  'producto.proveedor': proveedor,
  'producto.mayoreo': mayoreo,
  'producto.precio_medio': precioDeParte('medio', 'precioMedio', 0.5),
  'producto.precio_cuarto': precioDeParte('cuarto', 'precioCuarto', 0.25),
  'producto.piezas_por_empaque': piezasPorEmpaque,
  'producto.venta_diaria': ventaDiaria,
  'producto.se_pesa': sePesa,
  'producto.acceso_rapido': accesoRapido,
};
