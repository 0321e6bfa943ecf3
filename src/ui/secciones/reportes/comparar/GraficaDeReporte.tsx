/*
 * Shows one chart element for viewing only, in a box 300 px high unless told otherwise.
 */
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { VistaElemento } from '../../../compartido/taller/vistas/VistaElemento.tsx';

/**
 * Both constants sit outside the component so that each render passes the same function and the
 * same list.
 */
const nada = () => {};
const NINGUNO: readonly ElementoLienzo[] = [];

/** Un elemento de los del taller, solo para verlo. */
export const GraficaDeReporte = ({ el, alto = 300 }: { el: ElementoLienzo; alto?: number }) => (
  <div className="rp-grafica" style={{ height: alto }}>
    <VistaElemento el={el} todos={NINGUNO} activo={false} cambiar={nada} />
  </div>
);
