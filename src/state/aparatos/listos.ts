import type { Aparato, ConexionAparato, PedidoBascula } from '../../base/tipos/aparatos.ts';
import { leerAjustesAparatos, useAjustesAparatos } from './ajustes.ts';
import type { AjustesAparatos, AjustesBascula, AjustesTicketera } from './sanearAjustes.ts';

/** De los ajustes sale lo que se le manda a la computadora, y si con eso ya se puede usar cada aparato. */

export function conexionTicketera(t: AjustesTicketera): ConexionAparato {
  if (t.conexion === 'red') return { tipo: 'red', host: t.host, puerto: t.puerto };
  if (t.conexion === 'serie') return { tipo: 'serie', com: t.com, baudios: t.baudios };
  return { tipo: 'windows', impresora: t.impresora, grafico: t.grafico };
}

export const conexionCajon = ({ cajon, ticketera }: AjustesAparatos): ConexionAparato =>
  cajon.via === 'serie'
    ? { tipo: 'serie', com: cajon.com, baudios: cajon.baudios }
    : conexionTicketera(ticketera);

export const pedidoBascula = (b: AjustesBascula): PedidoBascula => ({
  conexion:
    b.conexion === 'red'
      ? { tipo: 'red', host: b.host, puerto: b.puerto }
      : { tipo: 'serie', com: b.com, baudios: b.baudios, bitsDatos: b.bitsDatos, paridad: b.paridad },
  peticion: b.peticion,
  unidad: b.unidad,
});

/** Windows dibuja el ticket, y así no deja pasar la señal del cajón. */
export const dibujaWindows = (t: AjustesTicketera): boolean => t.conexion === 'windows' && t.grafico;

const FALTA: Record<Aparato, (ajustes: AjustesAparatos) => string | null> = {
  ticketera({ ticketera: t }) {
    if (t.conexion === 'windows') return t.impresora ? null : 'Elige la impresora.';
    if (t.conexion === 'red') return t.host ? null : 'Escribe la dirección de la ticketera.';
    return t.com ? null : 'Elige el puerto.';
  },
  cajon(ajustes) {
    const { cajon, ticketera } = ajustes;
    if (cajon.via === 'serie') return cajon.com ? null : 'Elige el puerto del cajón.';
    if (!ticketera.activa) return 'El cajón va conectado a la ticketera: enciende primero la ticketera.';
    if (dibujaWindows(ticketera)) return 'Con el ticket dibujado por Windows, Tarvi no puede abrir el cajón.';
    return FALTA.ticketera(ajustes);
  },
  bascula({ bascula: b }) {
    if (b.conexion === 'red') return b.host ? null : 'Escribe la dirección de la báscula.';
    return b.com ? null : 'Elige el puerto.';
  },
};

/** Lo que falta por decirle a Tarvi para usar ese aparato, esté prendido o no; null si nada. */
export const queFaltaAlAparato = (aparato: Aparato, ajustes = leerAjustesAparatos()): string | null =>
  FALTA[aparato](ajustes);

export const ticketeraLista = (ajustes = leerAjustesAparatos()): boolean =>
  ajustes.ticketera.activa && !queFaltaAlAparato('ticketera', ajustes);

export const cajonListo = (ajustes = leerAjustesAparatos()): boolean =>
  ajustes.cajon.activo && !queFaltaAlAparato('cajon', ajustes);

export const basculaLista = (ajustes = leerAjustesAparatos()): boolean =>
  ajustes.bascula.activa && !queFaltaAlAparato('bascula', ajustes);

/** La señal de abrir puede ir dentro del ticket. */
export const cajonPorTicketera = (ajustes = leerAjustesAparatos()): boolean =>
  cajonListo(ajustes) && ajustes.cajon.via === 'ticketera';

/** Para ofrecer el botón de un aparato solo donde hay con qué. */
export function useAparatosListos(): Record<Aparato, boolean> {
  const ajustes = useAjustesAparatos();
  return { ticketera: ticketeraLista(ajustes), cajon: cajonListo(ajustes), bascula: basculaLista(ajustes) };
}
