import { CORREO_PRIVACIDAD, CORREO_SOPORTE } from '../direcciones.ts';

const ajuste = (valor: unknown): string => String(valor ?? '').trim();

/** Quién responde por Tarvi y por los datos personales. Cada instalación lo dice al construir la página. */
export const IDENTIDAD_LEGAL = {
  razonSocial: ajuste(import.meta.env.TARVI_RAZON_SOCIAL),
  domicilio: ajuste(import.meta.env.TARVI_DOMICILIO),
  correoSoporte: CORREO_SOPORTE,
  correoPrivacidad: CORREO_PRIVACIDAD,
};

export const RAZON_SOCIAL = IDENTIDAD_LEGAL.razonSocial || '[razón social: pendiente de confirmar]';
export const DOMICILIO_LEGAL = IDENTIDAD_LEGAL.domicilio || '[domicilio: pendiente de confirmar]';

export const FECHA_DOCUMENTOS_LEGALES = '11 de octubre de 2026';
export const FECHA_AVISO_PRIVACIDAD = '5 de noviembre de 2026';

/** Como se llama en Configuración el interruptor que citan los documentos. */
export const OPCION_USO_ASISTENTE = '«Compartir cuánto uso el asistente»';
