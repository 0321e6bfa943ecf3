import type { Capa } from '../../componentes/capas/pilaDeCapas.ts';
import { useTeclasDeSeccion } from '../../componentes/teclado/useTeclas.ts';

/** De aquí las teclas son de quien las recibe, no del mostrador: el chat, lo que enseña al lado, su menú, la ayuda y los de aquí. */
const CON_TECLAS_PROPIAS = '.panel-del-chat, .herramientas, .cu-caja, .tk-menu, .pago-partes, .ayuda';

/** Si el foco o la tecla están en algo que se atiende solo. */
export const tieneTeclasPropias = (elemento: EventTarget | null): boolean =>
  elemento instanceof Element && elemento.closest(CON_TECLAS_PROPIAS) !== null;

/** Quien le escribe al asistente sigue escribiendo, aunque pase un producto por el lector. */
export const conElAsistente = (): boolean => document.activeElement?.closest('.chat-panel') != null;

/** El Enter que ningún campo quiso: en el mostrador cobra, sin importar dónde esté el cursor. */
export function useEnterDelMostrador(activo: boolean, alEntrar: () => void, capa?: Capa): void {
  const alTeclear = (evento: KeyboardEvent) => {
    if (evento.key !== 'Enter' || evento.ctrlKey || evento.altKey || evento.metaKey) return;
    if (tieneTeclasPropias(evento.target)) return;
    evento.preventDefault();
    alEntrar();
  };
  useTeclasDeSeccion(activo, alTeclear, capa);
}
