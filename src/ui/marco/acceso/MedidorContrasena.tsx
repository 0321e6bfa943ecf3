/*
 * Judges a password while it is being typed and shows one line with an icon and a tone: rejected,
 * accepted but short, or good.
 */
import { LIMITES_ACCESO } from '../../../reglas/accesos/accesos.datos.ts';
import { revisarContrasena } from '../../../reglas/accesos/campos.ts';
import { IconAlert, IconCheck, IconX } from '../../componentes/iconos/iconos.ts';
import './MedidorContrasena.css';

const CORTA = `Sirve, pero es corta: con ${LIMITES_ACCESO.contrasenaRecomendada} o más caracteres es mucho más difícil de adivinar.`;

/**
 * The order matters: a password that breaks the rules gets their message, and length is judged
 * only once it passes. The "aviso" tone is advice, since the same revisarContrasena decides in the
 * forms whether saving goes ahead.
 */
function juzgar(contrasena: string) {
  const mal = revisarContrasena(contrasena);
  if (mal) return { tono: 'mal', Icono: IconX, texto: mal };
  if (contrasena.length < LIMITES_ACCESO.contrasenaRecomendada)
    return { tono: 'aviso', Icono: IconAlert, texto: CORTA };
  return { tono: 'bien', Icono: IconCheck, texto: 'Buena contraseña.' };
}

/** Va bajo el campo donde se escribe una contraseña nueva. */
export function MedidorContrasena({ valor }: { valor: string }) {
  // An untouched field shows nothing instead of an error.
  if (!valor) return null;
  const { tono, Icono, texto } = juzgar(valor);
  return (
    <p className="medidor" data-tono={tono} role="status">
      <Icono size={17} />
      {texto}
    </p>
  );
}
