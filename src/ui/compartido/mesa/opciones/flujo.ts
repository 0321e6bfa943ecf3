/*
 * Draws money flows as a Sankey diagram in which links join nodes by name. The name is therefore
 * the identifier of a node as well as its visible text and the key to its color, so the names in
 * enlaces must match those in nodos exactly.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { type ArmarOpcion, estiloLetrero, opcionesBase, pista } from './base.ts';

/**
 * Looked up by the exact name, accents included; a name with no entry falls back to paleta.tenue
 * without any warning. The entries are functions so that each color is taken from the palette in
 * use when the option is built.
 */
const COLORES: Readonly<Record<string, (paleta: PaletaGrafica) => string>> = {
  Cobrado: (p) => p.bien,
  Fiado: (p) => p.pendiente,
  Vendido: (p) => p.texto2,
  'Costo de la mercancía': (p) => p.alfa('tenue', 0.8),
  'Ganancia generada': (p) => p.acento,
  Gastos: (p) => p.tintaAlfa(2),
  'Otros ingresos': (p) => p.tintaAlfa(4),
  Pérdida: (p) => p.mal,
  'Ganancia neta': (p) => p.acentoAlto,
};

/** De dónde vino el dinero y a dónde se fue. */
export const opcionFlujo: ArmarOpcion<'flujo'> = ({ nodos, enlaces }, paleta, sinAnimacion) => ({
  ...opcionesBase(paleta, sinAnimacion),
  series: [
    {
      type: 'sankey',
      left: 4,
      right: 128,
      top: 8,
      bottom: 8,
      nodeWidth: 10,
      nodeGap: 12,
      layoutIterations: 48,
      draggable: false,
      emphasis: { focus: 'adjacency' },
      itemStyle: { borderWidth: 0, borderRadius: 2 },
      label: {
        ...estiloLetrero(paleta),
        textBorderColor: paleta.fondo,
        textBorderWidth: 3,
      },
      lineStyle: { color: 'gradient', curveness: 0.5, opacity: 0.32 },
      data: nodos.map((nombre) => ({
        name: nombre,
        pista: pista(['', nombre]),
        itemStyle: { color: COLORES[nombre]?.(paleta) ?? paleta.tenue },
      })),
      links: enlaces.map(({ de, a, valor }) => ({
        source: de,
        target: a,
        value: valor,
        pista: pista(`${de} → ${a}`, ['', formatearValor(valor, 'dinero')]),
      })),
    },
  ],
});
