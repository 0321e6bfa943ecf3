/** Las pantallas de la configuración, en el orden de su lista. */
const CONJUNTOS = [
  {
    titulo: 'Tu negocio',
    nota: 'Vale para todas las computadoras de la tienda',
    apartados: [
      {
        id: 'usuario',
        nombre: 'Tu perfil',
        desc: 'Cómo se llama tu negocio, quién atiende y cómo localizarte',
      },
      {
        id: 'cobro',
        nombre: 'Cobro',
        desc: 'Cómo te pueden pagar, el redondeo al peso y la privacidad del mostrador',
      },
      {
        id: 'inventario',
        nombre: 'Precios e inventario',
        desc: 'Tu margen objetivo, el semáforo del estante, cuánto surtir y tus categorías',
      },
      {
        id: 'fiado',
        nombre: 'Fiado',
        desc: 'Hasta dónde se fía y cuándo una cuenta te tiene que preocupar',
      },
      {
        id: 'caja',
        nombre: 'Caja',
        desc: 'El fondo con el que abres, el corte a ciegas y lo que cuentas al cerrar',
      },
    ],
  },
  {
    titulo: 'Esta computadora',
    nota: 'Solo cambia este equipo',
    apartados: [
      {
        id: 'rendimiento',
        nombre: 'Apariencia',
        desc: 'Los colores y qué tan ligera va la pantalla. Solo este equipo, y nunca cambia una cifra',
      },
      {
        id: 'aparatos',
        nombre: 'Aparatos',
        desc: 'La ticketera, el cajón de dinero y la báscula de esta computadora',
      },
      {
        id: 'atajos',
        nombre: 'Atajos de teclado',
        desc: 'Pulsa «Cambiar» y después la tecla. No funcionan con una ventana abierta ni mientras escribes en un campo',
      },
    ],
  },
  {
    titulo: 'Tarvi',
    apartados: [
      {
        id: 'respaldo',
        nombre: 'Respaldo',
        desc: 'Las copias de tu información y cómo volver a una',
      },
      {
        id: 'actualizaciones',
        nombre: 'Actualizaciones',
        desc: 'La versión de este equipo, la nueva si la hay y lo que trajo cada una',
      },
      {
        id: 'acerca',
        nombre: 'Acerca de Tarvi',
        desc: 'Qué es Tarvi, cómo contactarnos, tus datos y los documentos legales',
      },
    ],
  },
] as const;

/**
 * The union of the literal ids above, from 'usuario' to 'acerca'. It depends on `as const`:
 * without it each id would widen to string, and a misspelled apartado in the searchable settings
 * or in ALIAS would compile. A new apartado added above joins this type by itself.
 */
export type IdApartado = (typeof CONJUNTOS)[number]['apartados'][number]['id'];

export interface Apartado {
  id: IdApartado;
  nombre: string;
  desc: string;
}

/**
 * The same object as CONJUNTOS, seen through a wider type. `nota` is optional because the last
 * group has none; on the literal type, reading it from any group would not compile.
 */
export const CONJUNTOS_DE_APARTADOS: readonly {
  titulo: string;
  nota?: string;
  apartados: readonly Apartado[];
}[] = CONJUNTOS;

/**
 * The groups flattened in list order, 5 + 3 + 3 = 11 apartados, with 'usuario' first and 'acerca'
 * last.
 */
export const APARTADOS: readonly Apartado[] = CONJUNTOS_DE_APARTADOS.flatMap(({ apartados }) => apartados);

/** Nombres de otras versiones que todavía se piden. */
const ALIAS = new Map<string, IdApartado>([
  ['sistema', 'cobro'],
  ['precios', 'inventario'],
  ['apariencia', 'rendimiento'],
  ['perfil', 'usuario'],
  ['respaldos', 'respaldo'],
]);

/**
 * Turns an alias into the current id and lets anything else through: 'precios' gives 'inventario',
 * 'caja' stays 'caja', and an unknown word comes back unchanged. That is why it returns string and
 * not IdApartado: the caller still has to check that the apartado exists.
 */
export const apartadoDeAjustes = (id: string): string => ALIAS.get(id) ?? id;
