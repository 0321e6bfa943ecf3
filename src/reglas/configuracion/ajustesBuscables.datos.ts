import type { IdApartado } from './apartados.datos.ts';

export interface AjusteBuscable {
  /** El apartado donde está. */
  s: IdApartado;
  /** Su título, como se lee en la pantalla. */
  t: string;
  /** Otras palabras con las que alguien lo buscaría. */
  k: string;
}

/** Cada ajuste que se puede encontrar por su nombre. */
export const AJUSTES_BUSCABLES: readonly AjusteBuscable[] = [
  { s: 'usuario', t: 'Nombre del negocio', k: 'tienda como se llama menu' },
  { s: 'usuario', t: 'Quién atiende', k: 'encargado empleado nombre cajero' },
  { s: 'usuario', t: 'Teléfono de contacto', k: 'celular numero whatsapp' },
  { s: 'usuario', t: 'Correo de contacto', k: 'email mail cortes' },
  { s: 'cobro', t: 'Tarjeta', k: 'pago terminal tpv credito debito' },
  { s: 'cobro', t: 'Transferencia', k: 'pago spei banco deposito' },
  { s: 'cobro', t: 'Redondear al peso', k: 'redondeo centavos cobro automatico' },
  { s: 'cobro', t: 'Desde cuántos centavos', k: 'redondeo umbral' },
  { s: 'cobro', t: 'Modo discreto', k: 'privacidad tapar ocultar ganancias costos' },
  { s: 'inventario', t: 'Tu margen objetivo', k: 'ganancia porcentaje precio sugerido' },
  {
    s: 'inventario',
    t: 'Rojo: quedan estas o menos',
    k: 'semaforo minimo agotado se acaba stock existencia',
  },
  { s: 'inventario', t: 'Ámbar: hasta esta cantidad', k: 'semaforo amarillo stock existencia' },
  {
    s: 'inventario',
    t: 'Para cuántos días quieres tener mercancía',
    k: 'surtir pedir resurtir cobertura abastecimiento',
  },
  { s: 'inventario', t: 'Agregar una categoría', k: 'categorias pasillo renombrar archivar subcategoria' },
  { s: 'fiado', t: 'Límite para un cliente nuevo', k: 'credito tope libreta deuda' },
  { s: 'fiado', t: 'Días sin abonar para marcar en rojo', k: 'tolerancia atraso cobrar deudores' },
  { s: 'fiado', t: 'Avisar al llegar a este % de su límite', k: 'alerta credito tope' },
  { s: 'caja', t: 'Tu fondo de siempre', k: 'cambio apertura abrir caja fondo inicial' },
  { s: 'caja', t: 'Corte a ciegas', k: 'cierre contar cajero arqueo' },
  { s: 'caja', t: 'Qué billetes y monedas cuentas', k: 'denominaciones arqueo corte' },
  { s: 'rendimiento', t: 'Aspecto', k: 'apariencia forma esencial ultra rendimiento lento' },
  { s: 'rendimiento', t: 'Tono', k: 'colores tema claro oscuro neutro' },
  { s: 'rendimiento', t: 'Animaciones', k: 'movimiento lento' },
  { s: 'rendimiento', t: 'Efecto vidrio', k: 'transparencia desenfoque' },
  { s: 'rendimiento', t: 'Sombras y brillos', k: 'lento' },
  { s: 'rendimiento', t: 'Avisarme si detecta lentitud', k: 'lento rendimiento' },
  {
    s: 'aparatos',
    t: 'Conectar mis aparatos',
    k: 'ticketera impresora ticket imprimir papel cajon gaveta bascula peso kilo pesar conectar instalar usb bluetooth red',
  },
  { s: 'aparatos', t: 'Imprimir el ticket al cobrar', k: 'ticket automatico imprimir solo' },
  { s: 'aparatos', t: 'Para un técnico', k: 'ajustes a mano puerto com velocidad tabla letras protocolo' },
  { s: 'aparatos', t: 'Estado de tus aparatos', k: 'conectado falla soporte' },
  { s: 'atajos', t: 'Restablecer todos los atajos', k: 'teclas teclado fabrica' },
  { s: 'respaldo', t: 'Copia en esta computadora', k: 'respaldo backup guardar' },
  { s: 'respaldo', t: 'Copia en una memoria USB', k: 'respaldo backup usb' },
  { s: 'respaldo', t: 'Restaurar una copia', k: 'respaldo recuperar volver' },
  { s: 'actualizaciones', t: 'Versión nueva', k: 'actualizar instalar version' },
  { s: 'actualizaciones', t: 'Historial de cambios', k: 'novedades version' },
  { s: 'acerca', t: 'Soporte', k: 'ayuda contacto correo quejas' },
  { s: 'acerca', t: 'Privacidad y tus datos', k: 'datos personales aviso' },
  { s: 'acerca', t: 'Documentos legales', k: 'terminos condiciones aviso privacidad licencias' },
];
