import type { Categoria } from '../../base/tipos/catalogo.ts';

const deFabrica = (id: string, nombre: string, subs: string[] | null = null): Categoria => ({
  id,
  nombre,
  subs,
  oculta: false,
});

/** Con las que empieza toda tienda. */
export const CATEGORIAS_DE_FABRICA: readonly Categoria[] = [
  deFabrica('bebidas', 'Bebidas', ['Refrescos', 'Aguas', 'Jugos', 'Cerveza y alcohol']),
  deFabrica('lacteos', 'Lácteos y huevo'),
  deFabrica('abarrotes', 'Abarrotes', ['Enlatados', 'Pastas y sopas', 'Aceite', 'Harinas', 'Café y té']),
  deFabrica('botanas', 'Botanas y dulces', ['Frituras', 'Galletas', 'Dulces']),
  deFabrica('frutas', 'Frutas'),
  deFabrica('verduras', 'Verduras'),
  deFabrica('granel', 'Granel', ['Frijol y semillas', 'Arroz y cereales', 'Azúcar y sal']),
  deFabrica('limpieza', 'Limpieza', ['Detergente y jabón', 'Papel', 'Desinfectantes']),
];

/**
 * La lista con las de fábrica que le falten al final; la misma lista si está completa.
 * Una archivada sigue archivada: está en la lista, oculta.
 */
export function completarCategorias(lista: readonly Categoria[]): readonly Categoria[] {
  const buenas = lista.filter((c) => c?.id);
  const ids = new Set(buenas.map((c) => c.id));
  const faltan = CATEGORIAS_DE_FABRICA.filter((c) => !ids.has(c.id));
  if (faltan.length > 0) return [...buenas, ...faltan];
  return buenas.length === lista.length ? lista : buenas;
}
