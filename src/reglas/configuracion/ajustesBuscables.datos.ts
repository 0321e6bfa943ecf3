/*
 * Supplies the words by which each setting can be found, next to the apartado where it lives.
 * buscarAjustes joins `t` and `k` of a row, strips the accents and keeps the row when each typed
 * word appears somewhere in that text. It also drops rows whose `s` is not among the apartados the
 * person has. Array order matters, because matches come back in this order and only the first
 * twelve are kept, so an earlier row wins over a later one. The shortcut keys are not written
 * here: buscarAjustes appends them after these rows, from the table of shortcuts.
 */
import type { IdApartado } from './apartados.datos.ts';

/**
 * One row of the search table. `s` is typed with the ids in apartados.datos.ts, so a misspelled
 * apartado does not compile. `t` and `k` are searched as one text, so `k` need not repeat the
 * title: "ciegas arqueo" finds "Corte a ciegas" with one word from each. Words match as fragments,
 * not whole: "red" finds "Conectar mis aparatos", but also "Tarjeta", through "credito". Think of
 * that before adding a short or common word. Accents do not matter in either field, since
 * "escáner" and "escaner" end up the same before they are compared.
 */
export interface AjusteBuscable {
  /** El apartado donde está. */
  s: IdApartado;
  /** Su título, como se lee en la pantalla. */
  t: string;
  /** Otras palabras con las que alguien lo buscaría. */
  k: string;
}

/**
 * Cada ajuste que se puede encontrar por su nombre. El buscador de arriba también los lee: una palabra que empiece una frase
 * de `sinonimos.datos.ts` traería aquí todo su grupo.
 */
export const AJUSTES_BUSCABLES: readonly AjusteBuscable[] = [
  {
    s: 'usuario',
    t: 'Nombre del negocio',
    k: 'tienda como se llama menu abarrotes changarro letrero razon social',
  },
  { s: 'usuario', t: 'Quién atiende', k: 'encargado empleado nombre cajero vendedora dueno duena' },
  { s: 'usuario', t: 'Teléfono de contacto', k: 'celular numero whatsapp cel movil' },
  { s: 'usuario', t: 'Correo de contacto', k: 'email mail cortes gmail hotmail' },
  { s: 'cobro', t: 'Tarjeta', k: 'pago terminal tpv credito debito visa plastico' },
  { s: 'cobro', t: 'Transferencia', k: 'pago spei banco deposito clabe bancaria' },
  { s: 'cobro', t: 'Redondear al peso', k: 'redondeo centavos cobro automatico quebrados feria morralla' },
  { s: 'cobro', t: 'Desde cuántos centavos', k: 'redondeo umbral redondear quebrados' },
  {
    s: 'cobro',
    t: 'Modo discreto',
    k: 'privacidad tapar ocultar ganancias costos esconder secreto mirones vean',
  },
  {
    s: 'inventario',
    t: 'Tu margen objetivo',
    k: 'ganancia porcentaje precio sugerido utilidad gano ganarle',
  },
  {
    s: 'inventario',
    t: 'Rojo: quedan estas o menos',
    k: 'semaforo minimo agotado se acaba stock existencia alerta avisar aviso poquito pocos',
  },
  {
    s: 'inventario',
    t: 'Ámbar: hasta esta cantidad',
    k: 'semaforo amarillo stock existencia alerta avisar aviso naranja pocos',
  },
  {
    s: 'inventario',
    t: 'Para cuántos días quieres tener mercancía',
    k: 'surtir pedir resurtir cobertura abastecimiento semana',
  },
  {
    s: 'inventario',
    t: 'Agregar una categoría',
    k: 'categorias pasillo renombrar archivar subcategoria grupo clasificar tipos',
  },
  {
    s: 'fiado',
    t: 'Límite para un cliente nuevo',
    k: 'credito tope libreta deuda fiar fiarle prestar maximo',
  },
  {
    s: 'fiado',
    t: 'Días sin abonar para marcar en rojo',
    k: 'tolerancia atraso cobrar deudores fiar morosos plazo pagan',
  },
  {
    s: 'fiado',
    t: 'Avisar al llegar a este % de su límite',
    k: 'alerta credito tope fiar aviso porcentaje maximo',
  },
  {
    s: 'caja',
    t: 'Tu fondo de siempre',
    k: 'cambio apertura abrir caja fondo inicial feria morralla empezar',
  },
  { s: 'caja', t: 'Corte a ciegas', k: 'cierre contar cajero arqueo esconder robo sorpresa' },
  { s: 'caja', t: 'Qué billetes y monedas cuentas', k: 'denominaciones arqueo corte morralla' },
  {
    s: 'rendimiento',
    t: 'Aspecto',
    k: 'apariencia forma esencial ultra rendimiento lento diseno estilo bonito pantalla',
  },
  {
    s: 'rendimiento',
    t: 'Tono',
    k: 'colores tema claro oscuro neutro noche nocturno negro blanco verde oscuridad brillo pantalla ojos',
  },
  {
    s: 'rendimiento',
    t: 'Letra más grande',
    k: 'letras chica chiquita chicas agrandar aumentar tamano leer lentes zoom',
  },
  { s: 'rendimiento', t: 'Animaciones', k: 'movimiento lento mueve marea trabado' },
  { s: 'rendimiento', t: 'Efecto vidrio', k: 'transparencia desenfoque transparente borroso' },
  { s: 'rendimiento', t: 'Sombras y brillos', k: 'lento efectos adornos' },
  { s: 'rendimiento', t: 'Avisarme si detecta lentitud', k: 'lento rendimiento trabado traba atora tarda' },
  {
    s: 'aparatos',
    t: 'Conectar mis aparatos',
    k: 'ticketera impresora ticket imprimir papel cajon gaveta bascula peso kilo pesar conectar instalar usb bluetooth red maquinita rollo termica balanza configurar',
  },
  {
    s: 'aparatos',
    t: 'Lector de código de barras',
    k: 'escaner pistola idioma del teclado windows letras raras',
  },
  {
    s: 'aparatos',
    t: 'Imprimir el ticket al cobrar',
    k: 'ticket automatico imprimir solo recibo nota comprobante papel',
  },
  {
    s: 'aparatos',
    t: 'Para un técnico',
    k: 'ajustes a mano puerto com velocidad tabla letras protocolo avanzado',
  },
  { s: 'aparatos', t: 'Estado de tus aparatos', k: 'conectado falla soporte descompuso sirve funciona' },
  { s: 'atajos', t: 'Restablecer todos los atajos', k: 'teclas teclado fabrica' },
  { s: 'respaldo', t: 'Copia en esta computadora', k: 'respaldo backup guardar perder informacion' },
  { s: 'respaldo', t: 'Copia en una memoria USB', k: 'respaldo backup usb perder externa llavero disco' },
  { s: 'respaldo', t: 'Restaurar una copia', k: 'respaldo recuperar volver perdi borre informacion' },
  { s: 'actualizaciones', t: 'Versión nueva', k: 'actualizar instalar version mejoras' },
  { s: 'actualizaciones', t: 'Historial de cambios', k: 'novedades version mejoras' },
  {
    s: 'acerca',
    t: 'Soporte',
    k: 'ayuda contacto correo quejas problema error falla llamar reportar telefono',
  },
  { s: 'acerca', t: 'Privacidad y tus datos', k: 'datos personales aviso informacion' },
  { s: 'acerca', t: 'Compartir cuánto uso el asistente', k: 'telemetria inteligencia artificial privacidad' },
  { s: 'acerca', t: 'Documentos legales', k: 'terminos condiciones aviso privacidad licencias contrato' },
];
