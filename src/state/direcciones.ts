const ajuste = (valor: unknown, sinEl: string): string => String(valor ?? '').trim() || sinEl;

/*
 * A dónde escribe una tienda y de dónde baja el programa. Lo dice cada instalación al construir la página; sin eso van a
 * un dominio reservado, que no es de nadie.
 */
export const CORREO_SOPORTE = ajuste(import.meta.env.TARVI_CORREO_SOPORTE, 'soporte@tarvi.example');
export const CORREO_PRIVACIDAD = ajuste(import.meta.env.TARVI_CORREO_PRIVACIDAD, 'privacidad@tarvi.example');
export const DESCARGA = ajuste(import.meta.env.TARVI_DESCARGA, 'tarvi.example/descargar');
