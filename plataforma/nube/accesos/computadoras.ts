/*
 * Switches a computer of the shop off or back on, or leaves it a message. The three operations
 * pass through conDueno, which asks for the owner's session once someone active has a password,
 * and end in cambiar, which writes the given fields or refuses an unknown computer.
 */
import type { Dispositivo } from '../../../src/base/tipos/accesos.ts';
import { textoDeAviso } from '../../../src/reglas/accesos/computadoras.ts';
import { type Contexto, conDueno, texto } from './contexto.ts';
import { negar, negarDatos } from './negativas.ts';

type Cambios = Pick<Dispositivo, 'aviso' | 'desactivada' | 'desactivadaPor'>;

function cambiar({ registros, datos }: Contexto, cambios: Cambios): object {
  const escritura = registros.cambiarComputadora(texto(datos.computadoraId), cambios);
  if (!escritura) throw negar('SinComputadora');
  registros.confirmar([escritura]);
  return {};
}

/**
 * dueno is null while nobody active has a password, hence the generic text.
 */
export const desactivarComputadora = conDueno((contexto, dueno) =>
  cambiar(contexto, { desactivada: true, desactivadaPor: dueno ?? 'el dueño' }),
);

export const reactivarComputadora = conDueno((contexto) =>
  cambiar(contexto, { desactivada: false, desactivadaPor: null }),
);

/** El mensaje lleva el nombre de quien tiene la sesión: nadie lo manda a nombre de otro. */
export const avisarComputadora = conDueno((contexto, dueno) => {
  const { datos, ahora } = contexto;
  const aviso = textoDeAviso(datos.texto);
  if (!aviso) throw negarDatos('Escribe el mensaje.');
  return cambiar(contexto, {
    aviso: { id: `av${ahora.toString(36)}`, texto: aviso, de: dueno ?? 'El dueño', en: ahora },
  });
});
