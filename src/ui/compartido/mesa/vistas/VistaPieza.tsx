/*
 * Draws a piece of whatever type by looking up its component in VISTAS_PIEZA. VistaPieza obtains
 * the calculated data and the discreet-mode settings, then passes them to PiezaDibujada, which can
 * also be used alone when the numbers are at hand. Errors and unknown types end in a Hueco instead
 * of a view.
 */
import { memo, Suspense } from 'react';
import type { Pieza, PiezaCalculada, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { useTonoEfectivo } from '../../../../state/apariencia/tema.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { EsperaDeGrafica } from '../../../componentes/grafica/GraficaMesa.tsx';
import { Hueco } from './marco.tsx';
import { usePiezaCalculada } from './usePiezaCalculada.ts';
import type { PropiedadesDeVista } from './vista.ts';
import { VISTAS_PIEZA, type VistaDePieza } from './vistasPieza.tsx';

type Extras = Pick<PropiedadesDeVista<TipoPieza>, 'vacio' | 'alto'>;

/** Una pieza con los números de este momento: basta con decir qué mostrar. */
export function VistaPieza({ pieza, ...extras }: { pieza: Pieza } & Extras) {
  const tapado = useStore((t) => ({ discreto: t.discreto, oculta: t.oculta }));
  return <PiezaDibujada datos={usePiezaCalculada(pieza)} {...tapado} {...extras} />;
}

/**
 * While data is still arriving, its error text goes ahead of the caller's vacio; otherwise vacio
 * wins over the error.
 */
const loQueFalta = (datos: PiezaCalculada) =>
  datos.error !== undefined && datos.llegando ? datos.error : null;

type PropiedadesDePiezaDibujada = Omit<PropiedadesDeVista<TipoPieza>, 'datos'> & { datos: PiezaCalculada };

/** La pieza que ya trae sus números. */
export const PiezaDibujada = memo(function PiezaDibujada({ datos, ...resto }: PropiedadesDePiezaDibujada) {
  // Con otra paleta, la gráfica se vuelve a pintar.
  useTonoEfectivo();
  // Only own keys count, so a tipo matching an inherited object property is not taken for a view.
  if (datos.error !== undefined || !Object.hasOwn(VISTAS_PIEZA, datos.tipo))
    return (
      <Hueco alto={resto.alto}>
        {loQueFalta(datos) ?? resto.vacio ?? datos.error ?? 'Esta pieza no existe.'}
      </Hueco>
    );
  const { Componente } = VISTAS_PIEZA[datos.tipo] as VistaDePieza<TipoPieza>;
  // Views may suspend while their code loads, as the lazy controls from delKit do; this boundary
  // shows the wait in their place.
  return (
    <Suspense fallback={<EsperaDeGrafica />}>
      <div className="mesa-pieza">
        <Componente datos={datos} {...resto} />
      </div>
    </Suspense>
  );
});
