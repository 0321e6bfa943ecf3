/*
 * Translates between what a person says and the value of a field, in both directions.
 * leerValorDicho and textoDelValor give priority to the field's own function and otherwise decide
 * by type. When reading, undefined means nothing was understood yet, while an empty string is a
 * real answer that clears the datum.
 */
import { formatearTelefono, normalizarTelefono } from '../../base/contacto.ts';
import { redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { mayusculaInicial } from '../../base/texto.ts';
import type { TipoDeCampo } from './campos.datos.ts';
import { leerCifra, leerSiNo, normalizarDicho, pideVaciar } from './lectura.ts';
import type { DescriptorCampo, Entendido, TiendaLeida } from './tipos.ts';

const LARGO_TEXTO = 80;

/**
 * An @ wins over a request to clear, so an address containing such a word is not erased.
 */
const leerCorreo = (texto: string): string =>
  pideVaciar(texto) && !texto.includes('@') ? '' : texto.trim().toLowerCase();

const LEER: Record<Exclude<TipoDeCampo, 'opcion'>, (texto: string) => unknown> = {
  texto: (texto) => texto.trim().replace(/\s+/g, ' ').slice(0, LARGO_TEXTO),
  dinero(texto) {
    const cifra = leerCifra(texto);
    return cifra === null ? undefined : redondearPesos(cifra);
  },
  // The ?? turns only null into undefined, so a spoken 0 survives.
  numero: (texto) => leerCifra(texto) ?? undefined,
  porcentaje: (texto) => leerCifra(texto) ?? undefined,
  // If no normalised number comes out, the loose digits are returned so that an incomplete phone
  // can still reach validation. Text without digits gives undefined.
  telefono: (texto) =>
    pideVaciar(texto) ? '' : normalizarTelefono(texto) || texto.replace(/\D/g, '') || undefined,
  correo: leerCorreo,
  si_no: (texto) => leerSiNo(texto) ?? undefined,
};

/** Lo que esas palabras quieren decir para ese dato; undefined si todavía nada. */
export function leerValorDicho(campo: DescriptorCampo, texto: string): Entendido<unknown> {
  if (!texto.trim()) return undefined;
  if (campo.leerCrudo) return campo.leerCrudo(texto);
  if (campo.tipo !== 'opcion') return LEER[campo.tipo](texto);
  const dicho = normalizarDicho(texto);
  // Option ids use underscores: "por kilo" is compared as "por_kilo" before trying the field's own
  // leerOpcion.
  return campo.opciones?.find((id) => id === dicho.replaceAll(' ', '_')) ?? campo.leerOpcion?.(dicho);
}

const SIN: Partial<Record<TipoDeCampo, string>> = { telefono: 'sin teléfono', correo: 'sin correo' };

/** El valor como se lee en una frase. */
export function textoDelValor(campo: DescriptorCampo, valor: unknown, tienda: TiendaLeida): string {
  const { tipo, mostrarValor, etiquetas } = campo;
  if (mostrarValor) return mostrarValor(valor, tienda);
  // Goes before the empty check, so a yes/no datum never set reads as 'No'.
  if (tipo === 'si_no') return valor ? 'Sí' : 'No';
  if (valor === undefined || valor === null || valor === '') return SIN[tipo] ?? 'sin dato';
  const texto = String(valor);
  if (tipo === 'dinero') return formatearPesos(Number(valor));
  if (tipo === 'porcentaje') return `${texto}%`;
  if (tipo === 'telefono') return formatearTelefono(valor) || texto;
  return tipo === 'opcion' ? (etiquetas?.[texto] ?? mayusculaInicial(texto.replaceAll('_', ' '))) : texto;
}
