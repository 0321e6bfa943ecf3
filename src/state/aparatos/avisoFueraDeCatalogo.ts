import type { Aparato } from '../../base/tipos/aparatos.ts';

export const NOMBRE_APARATO: Readonly<Record<Aparato, string>> = {
  bascula: 'báscula',
  ticketera: 'ticketera',
  cajon: 'cajón de dinero',
};

const MIENTRAS: Readonly<Record<Aparato, string>> = {
  bascula: 'puedes seguir vendiendo y escribir el peso a mano',
  ticketera: 'puedes seguir vendiendo; el ticket se puede imprimir después',
  cajon: 'puedes abrir el cajón con su llave',
};

export interface AparatoFueraDeCatalogo {
  aparato: Aparato;
  nombre?: string | null;
  /** Cómo está conectado; hace de nombre cuando no lo dice. */
  via?: string | null;
  folio?: string | null;
}

/** Lo que se le dice a la tienda cuando soporte ya tiene lo que necesita. */
export function avisoFueraDeCatalogo({ aparato, nombre, via, folio }: AparatoFueraDeCatalogo) {
  const cual = nombre ? ` (${nombre})` : via ? ` ${via}` : '';
  const conFolio = folio ? ` (folio ${folio})` : '';
  return {
    titulo: `Tarvi no pudo conectarse a tu ${NOMBRE_APARATO[aparato]}${cual}`,
    cuerpo: `Todavía no está en el catálogo de Tarvi. Ya mandamos a soporte todo lo necesario para agregarlo${conFolio}. Te llegará en una actualización; mientras tanto ${MIENTRAS[aparato]}.`,
    tiempo: 'Tiempo estimado: 1 día',
  };
}
