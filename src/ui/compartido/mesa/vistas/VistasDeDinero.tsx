/*
 * Views about money: a meter against a goal, the steps down to net profit, and the flow in and
 * out. The meter is covered only when its data is sensitive; the other two are covered whenever
 * discreet mode is on.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { MedidorDeBarras } from './delKit.tsx';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, PieDeGrafica, PiezaTapada } from './marco.tsx';
import { frasePeriodo, type PropiedadesDeVista } from './vista.ts';

export function VistaMedidor(propiedades: PropiedadesDeVista<'medidor'>) {
  const { datos, discreto } = propiedades;
  const { etiqueta = '', meta, metaNombre, parte, formato } = datos;
  if (discreto && datos.sensible) return <PiezaTapada que={`El medidor de ${etiqueta.toLowerCase()}`} />;
  // Views other than 'aguja' use a lazy control that needs the full props and a Suspense above it.
  // A null parte leaves out the percentage; 0.426 reads as 43%.
  return (
    <>
      {datos.vista === 'aguja' ? (
        <GraficaDePieza
          tipo="medidor"
          datos={datos}
          alto={160}
          etiqueta={`${etiqueta} contra ${metaNombre}`}
        />
      ) : (
        <MedidorDeBarras {...propiedades} />
      )}
      <div className="mesa-al-centro">
        <PieDeGrafica>
          {metaNombre}: <b>{formatearValor(meta, formato)}</b>
          {parte !== null && ` · vas en el ${Math.round(parte * 100)}%`}
        </PieDeGrafica>
      </div>
    </>
  );
}

export function VistaCascada({ datos, discreto }: PropiedadesDeVista<'cascada'>) {
  if (discreto) return <PiezaTapada que="La cascada de la ganancia" />;
  return (
    <GraficaDePieza tipo="cascada" datos={datos} alto={230} etiqueta="De lo vendido a la ganancia neta" />
  );
}

export function VistaFlujo({ datos, discreto }: PropiedadesDeVista<'flujo'>) {
  if (discreto) return <PiezaTapada que="El flujo del dinero" />;
  // This vacio is a flag in the data, not the text callers may pass as a prop. The gap keeps the
  // chart's height of 250.
  if (datos.vacio) {
    return (
      <Hueco silueta="lineas" alto={250}>
        No se movió dinero {frasePeriodo(datos.periodo)}.
      </Hueco>
    );
  }
  return (
    <GraficaDePieza tipo="flujo" datos={datos} alto={250} etiqueta="Por dónde entró y salió el dinero" />
  );
}
