/** Ventanas, entradas y todo lo que pide atención antes que la página. */
const SIEMPRE = [
  '.scrim',
  '.ag-capa',
  '.acceso',
  '.cc-velo',
  '.exp',
  '[aria-modal="true"]',
  // Un Enter de impaciencia mientras el guía camina cobraría el ticket.
  '.guia-velo',
];

/** Estas solo estorban a algunos: el chat, por ejemplo, deja pasar ciertos atajos. */
export type CapaOpcional = 'chat-panel' | 'tut-barra' | 'bg-lista';

/** Lo que está abierto encima de la página, contando las capas opcionales que se nombren. Lo que ya se va no cuenta. */
export const capasAbiertas = (...tambien: CapaOpcional[]): Element[] =>
  [...document.querySelectorAll([...SIEMPRE, ...tambien.map((clase) => `.${clase}`)].join())].filter(
    (capa) => !capa.closest('[inert]'),
  );

export const hayCapaAbierta = (...tambien: CapaOpcional[]): boolean => capasAbiertas(...tambien).length > 0;
