import type { Resultado } from '../../../base/tipos/resultado.ts';

export type WhatsAppAbierto = Resultado<
  unknown,
  'SinURL' | 'URLNoPermitida' | 'NoSePudoAbrir' | 'PuenteSinRespuesta',
  { motivo?: string }
>;

const noSePudo = (error: unknown): WhatsAppAbierto => ({
  ok: false,
  codigo: 'NoSePudoAbrir',
  motivo: error instanceof Error ? error.message : String(error),
});

const esRespuesta = (valor: unknown): valor is WhatsAppAbierto =>
  typeof valor === 'object' && valor !== null && 'ok' in valor;

/** Abre la conversación con el mensaje ya escrito. No manda nada: eso lo hace la persona. */
export async function abrirWhatsApp(enlace: string | null | undefined): Promise<WhatsAppAbierto> {
  if (!enlace) return { ok: false, codigo: 'SinURL' };
  const mensajeria = window.app?.mensajeria;
  try {
    if (typeof mensajeria?.abrirWhatsApp !== 'function') return abrirEnVentana(enlace);
    const respuesta: unknown = await mensajeria.abrirWhatsApp(enlace);
    return esRespuesta(respuesta) ? respuesta : { ok: false, codigo: 'PuenteSinRespuesta' };
  } catch (error) {
    return noSePudo(error);
  }
}

function abrirEnVentana(enlace: string): WhatsAppAbierto {
  // Con "noopener" el navegador nunca entrega la ventana, y no se sabría si abrió: se suelta a mano.
  const ventana = window.open(enlace, '_blank');
  if (!ventana) return { ok: false, codigo: 'NoSePudoAbrir' };
  ventana.opener = null;
  return { ok: true };
}

/** Para quien lo carga hasta que hace falta. */
export const moduloWhatsApp = Object.freeze({ abrirWhatsApp });
