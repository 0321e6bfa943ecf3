import { version } from '../../package.json';

export const VERSION: string = version;
export const CORREO_SOPORTE = 'soporte@tarvi.mx';
