/*
 * Gives the words by which the settings sections can be found, and a second table with more
 * phrases for single settings. Both are plain data, built once when the module loads. A section is
 * tied to the configuration by its id, but a single setting is tied by its title, so changing a
 * title there means changing its key here, accents included, or the lookup finds nothing.
 */
import type { IdApartado } from '../../../reglas/configuracion/apartados.datos.ts';

export interface ApartadoDeAjustes {
  /**
   * Typed as IdApartado, so an id the configuration does not declare fails to compile.
   */
  id: IdApartado;
  titulo: string;
  /**
   * Loose search words, not a sentence to show. Preparada joins an entry's k to its route and cuts
   * both into claves.
   */
  k: string;
  /**
   * Phrases as people say them, kept apart from k because Preparada puts an entry's dicho among
   * its sinonimos. It may be left out, as usuario, inventario and caja do.
   */
  dicho?: string;
  /** Cómo se llama dentro de la configuración, donde ya se sabe que son ajustes. */
  corto?: string;
}

/**
 * The type checks each id, but not that every IdApartado is present or that none repeats. Two rows
 * carry a short name as well: caja is "Ajustes de la caja" on its own and "Caja" inside the
 * configuration.
 */
export const APARTADOS_DE_AJUSTES: readonly ApartadoDeAjustes[] = [
  { id: 'usuario', titulo: 'Tu perfil', k: 'nombre del negocio telefono correo' },
  { id: 'cobro', titulo: 'Cobro', k: 'tarjeta transferencia redondeo', dicho: 'cobrar formas pago' },
  { id: 'inventario', titulo: 'Precios e inventario', k: 'margen semaforo categorias' },
  {
    id: 'fiado',
    titulo: 'Ajustes del fiado',
    k: 'limite dias tolerancia',
    dicho: 'quien me debe',
    corto: 'Fiado',
  },
  { id: 'caja', titulo: 'Ajustes de la caja', k: 'fondo corte a ciegas billetes', corto: 'Caja' },
  {
    id: 'rendimiento',
    titulo: 'Apariencia',
    k: 'colores tono aspecto lento pantalla lenta traba trabo',
    dicho:
      'letra mas muy grande chica chiquita agrandar no veo bien leer alcanzo negra noche modo blanca ve se traba cambiar congela atora tarda muy brillante computadora compu lenta pasma',
  },
  {
    id: 'aparatos',
    titulo: 'Aparatos',
    k: 'ticketera bascula cajon impresora papel rollo',
    dicho:
      'no imprime sirve funciona jala lector pistola escaner codigo lee pasa cambiar mensaje pie abajo papel acabo direccion ticket saca maquina escanea pesa marca prende conecta rayas borroso',
  },
  { id: 'atajos', titulo: 'Atajos de teclado', k: 'teclas', dicho: 'cambiar f2 teclado rapido' },
  {
    id: 'respaldo',
    titulo: 'Respaldo',
    k: 'copia restaurar usb',
    dicho: 'hacer guardar perder perdi mis datos informacion seguridad borra borro todo',
  },
  {
    id: 'actualizaciones',
    titulo: 'Actualizaciones',
    k: 'version nueva instalar',
    dicho: 'programa tarvi poner',
  },
  {
    id: 'acerca',
    titulo: 'Acerca de Tarvi',
    k: 'soporte privacidad legal contacto',
    dicho: 'ayuda telefono falla',
  },
];

/** Cómo se piden algunos ajustes, por su título. */
export const DICHO_DE_AJUSTE: ReadonlyMap<string, string> = new Map([
  ['Nombre del negocio', 'cambiar ponerle letrero ticket sale salga'],
  ['Redondear al peso', 'quitar cerrar sin centavos'],
  ['Tarjeta', 'cobrar aceptar'],
  ['Transferencia', 'cobrar aceptar'],
  ['Modo discreto', 'esconder que no vean'],
  ['Tu margen objetivo', 'cuanto ganarle'],
  ['Límite para un cliente nuevo', 'cuanto fiar fiarle'],
  ['Tu fondo de siempre', 'cuanto dejar'],
  ['Aspecto', 'se traba tarda'],
  ['Tono', 'modo pantalla negra blanca noche'],
  ['Conectar mis aparatos', 'no imprime sirve lector pistola escaner blanco epson torrey sale'],
  ['Estado de tus aparatos', 'no imprime sirve funciona'],
  ['Copia en esta computadora', 'hacer guardar mis datos seguridad'],
  ['Copia en una memoria USB', 'hacer guardar mis datos'],
  ['Restaurar una copia', 'perdi borro mis datos'],
  ['Soporte', 'llamar hablar con alguien no sirve falla cayo sistema'],
  ['Días sin abonar para marcar en rojo', 'quien debe deben'],
]);
