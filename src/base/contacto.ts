import { formatearPesos } from './formatos.ts';

const CLAVE_PAIS = '52';
const ANFITRION_WHATSAPP = 'wa.me';
/** Las ciudades con lada de dos cifras; las demás llevan tres. */
const LADAS_CORTAS = new Set(['55', '56', '33', '81']);

/** Lo escrito sin los espacios de las orillas; "" si no es texto. */
export const recortarTexto = (valor: unknown): string => (typeof valor === 'string' ? valor.trim() : '');

const digitosDe = (valor: unknown): string => String(valor ?? '').replace(/\D/g, '');

/** Los diez dígitos nacionales de un teléfono escrito de cualquier forma, o "". */
export function normalizarTelefono(valor: unknown): string {
  let digitos = digitosDe(valor);
  if (digitos.length === 13 && digitos.startsWith('521')) digitos = digitos.slice(3);
  else if (digitos.length === 12 && digitos.startsWith(CLAVE_PAIS)) digitos = digitos.slice(2);
  else if (digitos.length === 11 && digitos.startsWith('1')) digitos = digitos.slice(1);
  return digitos.length === 10 ? digitos : '';
}

export const telefonoValido = (valor: unknown): boolean => /^[2-9]/.test(normalizarTelefono(valor));

export function formatearTelefono(valor: unknown): string {
  const digitos = normalizarTelefono(valor);
  if (!digitos) return recortarTexto(valor);
  const lada = LADAS_CORTAS.has(digitos.slice(0, 2)) ? 2 : 3;
  return [digitos.slice(0, lada), digitos.slice(lada, 6), digitos.slice(6)].join(' ');
}

/** Para leerlo; "" si no se le puede marcar, como a un "no sé". */
export const telefonoLegible = (valor: unknown): string =>
  telefonoValido(valor) ? formatearTelefono(valor) : '';

/** Lo que hay que decir bajo el campo, o null. Un campo vacío no es un error. */
export function problemaDeTelefono(valor: unknown): string | null {
  const digitos = digitosDe(valor);
  if (!digitos || telefonoValido(valor)) return null;
  if (normalizarTelefono(valor)) return 'Ese lada no existe en México: revisa los primeros dígitos.';
  const faltan = 10 - digitos.length;
  if (faltan > 0) return faltan === 1 ? 'Falta 1 dígito.' : `Faltan ${faltan} dígitos.`;
  return 'Son 10 dígitos, con lada y sin el +52.';
}

/** Dirección que abre la conversación con el mensaje ya escrito, o null si el teléfono no sirve. */
export function enlaceWhatsApp(telefono: unknown, mensaje = ''): string | null {
  if (!telefonoValido(telefono)) return null;
  const texto = mensaje.trim();
  const enlace = `https://${ANFITRION_WHATSAPP}/${CLAVE_PAIS}${normalizarTelefono(telefono)}`;
  return texto ? `${enlace}?text=${encodeURIComponent(texto)}` : enlace;
}

export const textoRecordatorioDeuda = (cliente: { nombre?: string | null; deuda?: number | null }): string =>
  `Hola ${cliente.nombre?.trim() || 'qué tal'}, le recordamos amablemente que tiene un saldo pendiente de ${formatearPesos(cliente.deuda)}`;

/** Caracteres que caben en cada parte de un correo, ya recortada. */
export const LIMITES_CORREO = { asunto: 200, cuerpo: 5000, destinatario: 254 } as const;

const DIRECCION = /^[^@]+@[^@.]+(\.[^@.]+)+$/;
const PROHIBIDOS = /[\s,;<>"']/;

export function correoValido(texto: unknown): boolean {
  const correo = recortarTexto(texto);
  return correo.length <= LIMITES_CORREO.destinatario && !PROHIBIDOS.test(correo) && DIRECCION.test(correo);
}

/** La dirección como se guarda: en minúsculas, o "" si no sirve. */
export const normalizarCorreo = (texto: unknown): string =>
  correoValido(texto) ? recortarTexto(texto).toLowerCase() : '';

export interface CorreoPorEnviar {
  para: string;
  asunto: string;
  cuerpo: string;
}

export function validarCorreo(
  peticion?: { [campo in keyof CorreoPorEnviar]?: unknown } | null,
): { ok: true; correo: CorreoPorEnviar } | { ok: false; motivo: string } {
  const para = recortarTexto(peticion?.para);
  const asunto = recortarTexto(peticion?.asunto);
  const cuerpo = recortarTexto(peticion?.cuerpo);
  const motivo = problemaDeCorreo({ para, asunto, cuerpo });
  return motivo ? { ok: false, motivo } : { ok: true, correo: { para, asunto, cuerpo } };
}

function problemaDeCorreo({ para, asunto, cuerpo }: CorreoPorEnviar): string | null {
  if (!para) return 'Falta el destinatario.';
  if (!correoValido(para)) return `El destinatario no es una dirección válida: ${para}`;
  if (!asunto) return 'Falta el asunto.';
  if (asunto.length > LIMITES_CORREO.asunto) return `El asunto pasa de ${LIMITES_CORREO.asunto} caracteres.`;
  if (/[\r\n]/.test(asunto)) return 'El asunto no puede llevar saltos de línea.';
  if (!cuerpo) return 'Falta el cuerpo del mensaje.';
  if (cuerpo.length > LIMITES_CORREO.cuerpo) return `El cuerpo pasa de ${LIMITES_CORREO.cuerpo} caracteres.`;
  return null;
}

/** Pista mientras se escribe un correo; null si el campo está vacío o la dirección sirve. */
export function pistaDeCorreo(texto: unknown): string | null {
  const correo = recortarTexto(texto);
  if (!correo || correoValido(correo)) return null;
  if (correo.length > LIMITES_CORREO.destinatario) return 'Ese correo es demasiado largo.';
  const [nombre = '', dominio, ...sobran] = correo.split('@');
  if (dominio === undefined) return 'Le falta la arroba.';
  if (sobran.length > 0) return 'Lleva más de una arroba.';
  if (!nombre) return 'Le falta el nombre antes de la arroba.';
  if (!dominio) return 'Le falta el dominio después de la arroba.';
  if (!dominio.includes('.')) return 'Al dominio le falta el punto: gmail.com';
  if (/\s/.test(correo)) return 'Un correo no lleva espacios.';
  return 'Revisa ese correo: tiene un carácter que no puede ir.';
}
