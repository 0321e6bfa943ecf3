/*
 * Turns what was typed into a request on the shop's list of things customers wanted and did not
 * find. derivar compares the text with the catalogue and the stock, and its result drives the
 * rest: the step, the summary, the objection and the final wording all read it instead of looking
 * products up again. Three readings stop the request: a delivery, a leading quantity, or one
 * product that is still in stock. ejecutar does not repeat those tests, so objecion has to be
 * consulted before it.
 */
import { normalizarTexto, sinAcentos } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { cantidadDeProducto } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_FALTANTE } from './faltante.pasos.tsx';

export type DatosFaltante = { texto: string };

export interface FaltanteDerivado {
  texto: string;
  /** Suena a un pedido que llegó. */
  pareceReabasto: boolean;
  pareceCantidad: boolean;
  /** "Leche sí lo tienes: quedan 4 pz." Si hay varios que se llaman así no se sabe de cuál hablaba. */
  siLoTienes: string | null;
  /** Se vende, pero ya no hay ninguno que se llame así. */
  enCatalogo: Producto | null;
}

/** Cómo empieza lo que se dice cuando llega mercancía. */
const PALABRAS_DE_ENTREGA = [
  ...['reabastec', 'reabastez', 'abastec', 'surt', 'lleg', 'recib'],
  ...['trajo', 'trajeron', 'pidele', 'pedile', 'entrego', 'entregaron'],
];

/**
 * The number must open the text and be followed by a space and something else: "2 leches" and "1.5
 * kg" match, "7up" and "refresco de 3 litros" do not.
 */
const CANTIDAD_AL_INICIO = /^\d+(?:[.,]\d+)?\s+\S/;

function derivar(datos: DatosFaltante, { productos, disponible }: ContextoFlujo): FaltanteDerivado {
  const texto = textoDe(datos.texto);
  // Splitting an empty text yields one empty piece; filter(Boolean) drops it, so palabras is truly
  // empty and the guard below works.
  const palabras = sinAcentos(texto).split(/\s+/).filter(Boolean);
  // Without the length check an empty text would match the whole catalogue, because every() is
  // true on an empty list. A product matches when its name contains all the words, in whatever
  // order and even as parts of longer words.
  const hallados =
    palabras.length === 0
      ? []
      : productos.filter(({ nombre }) => {
          const suyo = sinAcentos(nombre);
          return palabras.every((palabra) => suyo.includes(palabra));
        });
  // From here on only matches with stock count. With exactly one, siLoTienes names it. With
  // several, siLoTienes and enCatalogo both end up null, so the request can be noted without
  // guessing. With none, enCatalogo takes the first match in catalogue order, or null if the
  // catalogue has nothing like it.
  const [uno, ...mas] = hallados.filter(({ id }) => disponible(id) > 0);
  return {
    texto,
    pareceReabasto: palabras.some((palabra) => PALABRAS_DE_ENTREGA.some((e) => palabra.startsWith(e))),
    pareceCantidad: CANTIDAD_AL_INICIO.test(texto),
    siLoTienes:
      uno && mas.length === 0
        ? `${uno.nombre} sí lo tienes: quedan ${cantidadDeProducto(uno.stock, uno)}.`
        : null,
    enCatalogo: uno ? null : (hallados[0] ?? null),
  };
}

/**
 * Uses the same conditions as porQueNo, in the same order, so a change to one belongs in the other
 * too. The first match wins: "3 llegaron" is answered as a delivery, not as a quantity.
 */
function objecion(_: DatosFaltante, d: FaltanteDerivado): string | null {
  if (d.pareceReabasto) {
    return 'Eso suena a mercancía que llega, no a algo que te faltó. Dime «reabastece …» y te abro el proceso de recibir un pedido.';
  }
  if (d.pareceCantidad) {
    return `No lo apunté: "${d.texto}" lleva una cantidad delante, y la lista de faltantes es de productos, no de piezas. Si te faltó algo, dime solo qué es.`;
  }
  return d.siLoTienes && `${d.siLoTienes} No lo apunté como faltante.`;
}

/** Lo que un cliente pidió y no había. */
export const FLUJO_FALTANTE: FlujoGuiado<DatosFaltante, FaltanteDerivado> = {
  id: 'faltante',
  titulo: 'Lo que me pidieron',
  rapido: true,
  exito: 'Apuntado',
  pasos: PASOS_FALTANTE,
  inicial: ({ texto }) => ({ texto: textoDe(texto) }),
  derivar,
  resumen: (_, { texto, enCatalogo }) =>
    texto
      ? [
          { clave: 'texto', etiqueta: 'Te pidieron', valor: texto, fuerte: true },
          {
            clave: 'catalogo',
            etiqueta: 'En el catálogo',
            valor: enCatalogo?.nombre,
            detalle: 'Está en cero: hay que resurtirlo, no darlo de alta',
            tono: 'warn',
          },
        ]
      : [],
  objecion,
  ejecutar(tienda, _, { texto, enCatalogo }) {
    // Success is judged by whether the solicitudes reference changed, so the old one must be taken
    // before the call. A store that altered the same collection in place would be reported here as
    // a failure.
    const { solicitudes: deAntes } = tienda;
    tienda.registrarSolicitud(texto);
    if (tienda.solicitudes === deAntes) return noSeHizo(`No pude apuntar «${texto}».`);
    const donde = enCatalogo
      ? `. Ya lo tienes en el catálogo como ${enCatalogo.nombre}, pero está en cero.`
      : ' en la lista de lo que te pidieron y no había.';
    return seHizo(`Apuntado: "${texto}"${donde}`, {
      modulo: 'abastecimiento',
      vista: 'pidieron',
      solicitudClave: normalizarTexto(texto),
      etiqueta: enCatalogo?.nombre ?? texto,
    });
  },
  hecho: (_, { texto }) => texto,
  propuesta: (_, { texto }) => (texto ? `apuntar «${texto}» en lo que te pidieron` : ''),
};
