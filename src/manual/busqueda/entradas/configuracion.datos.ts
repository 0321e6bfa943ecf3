import type { IdApartado } from '../../../reglas/configuracion/apartados.datos.ts';

export interface ApartadoDeAjustes {
  id: IdApartado;
  titulo: string;
  k: string;
  /** Cómo se llama dentro de la configuración, donde ya se sabe que son ajustes. */
  corto?: string;
}

export const APARTADOS_DE_AJUSTES: readonly ApartadoDeAjustes[] = [
  { id: 'usuario', titulo: 'Tu perfil', k: 'nombre del negocio telefono correo' },
  { id: 'cobro', titulo: 'Cobro', k: 'tarjeta transferencia redondeo' },
  { id: 'inventario', titulo: 'Precios e inventario', k: 'margen semaforo categorias' },
  { id: 'fiado', titulo: 'Ajustes del fiado', k: 'limite dias tolerancia', corto: 'Fiado' },
  { id: 'caja', titulo: 'Ajustes de la caja', k: 'fondo corte a ciegas billetes', corto: 'Caja' },
  { id: 'rendimiento', titulo: 'Apariencia', k: 'colores tono aspecto lento pantalla lenta' },
  { id: 'aparatos', titulo: 'Aparatos', k: 'ticketera bascula cajon impresora' },
  { id: 'atajos', titulo: 'Atajos de teclado', k: 'teclas' },
  { id: 'respaldo', titulo: 'Respaldo', k: 'copia restaurar usb' },
  { id: 'actualizaciones', titulo: 'Actualizaciones', k: 'version nueva instalar' },
  { id: 'acerca', titulo: 'Acerca de Tarvi', k: 'soporte privacidad legal contacto' },
];
