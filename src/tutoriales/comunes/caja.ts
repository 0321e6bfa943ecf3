import {
  buscado,
  campoEnVentana,
  clicEn,
  entradaDeCampo,
  enVentana,
  escribirEn,
  pasoCerrarVentana,
} from '../pasos/armar.ts';
import type { Buscado, ObjetivoDeTutorial, PasoDeTutorial } from '../pasos/tipos.ts';

/** Se ve solo con la caja abierta. */
export const CATALOGO_DEL_PUNTO_DE_VENTA = '.pos .catalogo';
/** Se ve solo con la caja cerrada. */
export const BOTON_ABRIR_CAJA: Buscado = buscado('.pos-cerrado .empty-accion', 'Abrir caja');

/** Ese paso, y lo que se diría en su lugar, solo con la caja abierta. */
export function conCatalogo(paso: PasoDeTutorial): PasoDeTutorial {
  const si: ObjetivoDeTutorial = paso.si
    ? [CATALOGO_DEL_PUNTO_DE_VENTA, paso.si]
    : CATALOGO_DEL_PUNTO_DE_VENTA;
  return { ...paso, si, ...(paso.sino && { sino: conCatalogo(paso.sino) }) };
}

const FONDO = 'Fondo inicial';

/** Con la caja cerrada no hay qué enseñar del mostrador: se enseña a abrirla y, con `fin`, ahí termina. */
export const PASOS_ABRIR_CAJA = ({
  intro,
  despues,
  fin = true,
}: {
  intro: string;
  despues: string;
  fin?: boolean;
}): readonly PasoDeTutorial[] => [
  { si: BOTON_ABRIR_CAJA, di: intro, foco: '.pos-cerrado .card' },
  {
    si: BOTON_ABRIR_CAJA,
    di: 'El turno empieza en Abrir caja. Lo toco para que veas qué te pide.',
    foco: BOTON_ABRIR_CAJA,
    durante: [clicEn('lo toco', BOTON_ABRIR_CAJA)],
  },
  {
    si: campoEnVentana(FONDO),
    di: 'Aquí escribes el fondo: el dinero con que empieza el cajón, para dar cambio. Pongo ochocientos pesos de ejemplo.',
    foco: campoEnVentana(FONDO),
    durante: [escribirEn('ochocientos', entradaDeCampo(FONDO), '800')],
  },
  {
    si: enVentana('.opts .opt'),
    di: 'Estos botones ponen tu fondo de siempre, o lo que dejaste en el último corte. Así no lo escribes de memoria.',
    foco: enVentana('.opts'),
  },
  {
    si: enVentana('.btn-primary'),
    di: 'Con este botón se abre la caja con ese fondo, y queda apuntado quién la abrió y a qué hora. Ahorita no la abro.',
    foco: enVentana('.btn-primary'),
  },
  {
    ...pasoCerrarVentana(
      'De aquí sales con la cruz o con la tecla Escape. Cierro, y la caja se queda como estaba.',
    ),
    si: '.scrim',
  },
  { si: BOTON_ABRIR_CAJA, di: despues, foco: null, fin },
];

/** Lo que el Manual dice en lugar de una explicación que pide la caja abierta. `accion`: "«Dar el cambio exacto»". */
export const pasoCajaCerrada = (accion: string): PasoDeTutorial => ({
  si: BOTON_ABRIR_CAJA,
  di: `Para enseñarte ${accion}, la caja tiene que estar abierta. Toca Abrir caja, escribe con cuánto empiezas y vuelve a escucharme.`,
  foco: BOTON_ABRIR_CAJA,
  fin: true,
});
