/*
 * Views of activity by hour and by day, each with a caption naming the best moment when there is
 * one. Both cover sensitive data first. The heat map has its own empty state, while the calendar
 * is drawn even without sales and lets its caption say so.
 */
import { deClaveDia } from '../../../../base/fechas.ts';
import { fechaHoyLarga } from '../../../../base/formatos.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { anchoDeCalendario, esCalendarioCorto, ladoCelda } from '../opciones/calendario.ts';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, PieDeGrafica, PiezaTapada } from './marco.tsx';
import { conNombre, frasePeriodo, type PropiedadesDeVista } from './vista.ts';

/**
 * Shared by the chart and its gap, so both take up the same room.
 */
const ALTO_CALOR = 212;

export function VistaCalor({ datos, discreto }: PropiedadesDeVista<'calor'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="El mapa de la ganancia" />;
  if (datos.vacio) {
    return (
      <Hueco silueta="cuadros" alto={ALTO_CALOR}>
        No hubo ventas {frasePeriodo(datos.periodo)}.
      </Hueco>
    );
  }
  return (
    <>
      <GraficaDePieza
        tipo="calor"
        datos={datos}
        alto={ALTO_CALOR}
        etiqueta={conNombre(datos.etiqueta, 'por hora y día')}
      />
      {datos.mejor && (
        <PieDeGrafica>
          Donde más: <b>{datos.mejor}</b> · más intenso, más{' '}
          {datos.metrica === 'tickets' ? 'tickets' : 'dinero'}.
        </PieDeGrafica>
      )}
    </>
  );
}

export function VistaCalendario({ datos, discreto }: PropiedadesDeVista<'calendario'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="El calendario de la ganancia" />;
  const { mejor, conVenta } = datos;
  // A short calendar gets a width of its own; otherwise width and data-corto stay undefined and
  // are not set.
  const corto = esCalendarioCorto(datos);
  // Seven cells plus 34 pixels set the height: a side of 16 gives 146. With no sales the caption
  // reads '0 días' and skips the best day.
  return (
    <div className="mesa-calendario" data-corto={corto || undefined}>
      <div style={{ width: corto ? anchoDeCalendario(datos) : undefined }}>
        <GraficaDePieza
          tipo="calendario"
          datos={datos}
          alto={7 * ladoCelda(datos) + 34}
          etiqueta={conNombre(datos.etiqueta, 'por día')}
        />
      </div>
      <PieDeGrafica>
        {conVenta} {conVenta === 1 ? 'día' : 'días'} con venta
        {mejor && (
          <>
            {' · el mejor, '}
            <b>{fechaHoyLarga(deClaveDia(mejor.fecha))}</b> con {formatearValor(mejor.valor, datos.formato)}
          </>
        )}
        .
      </PieDeGrafica>
    </div>
  );
}
