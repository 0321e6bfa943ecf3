/*
 * Composes the summary screen: greeting, catch-up card, today's figures with their charts, and the
 * general panorama. One moment from useAhora feeds the greeting, the date and the calculation of
 * today's figures, so they agree with one another. That calculation is passed only to DatosDeHoy;
 * the charts describe what they want through a pieza object that VistaPieza resolves, and
 * EstadoDelNegocio does its own work. A store without products also gets an invitation to register
 * one, placed above the figures.
 */
import { fechaHoyLarga } from '../../../base/formatos.ts';
import { cifrasDeHoy, primerNombre, saludoDelDia } from '../../../reglas/cifras/resumen.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useCalculoDeTienda } from '../../compartido/mesa/vistas/useCalculoDeTienda.ts';
import { VistaPieza } from '../../compartido/mesa/vistas/VistaPieza.tsx';
import { PrimerProducto } from '../../compartido/productos/PrimerProducto.tsx';
import { SeccionDeReporte } from '../../compartido/reportes/SeccionDeReporte.tsx';
import { useTareas } from '../../compartido/tareas/useTareas.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { DatosDeHoy } from './DatosDeHoy.tsx';
import { EstadoDelNegocio } from './EstadoDelNegocio.tsx';
import { PonteAlCorriente } from './PonteAlCorriente.tsx';
import { TarjetaResumen } from './piezas.tsx';
import './Resumen.css';

/**
 * A single destination shared by the cards that lead to the reports.
 */
const REPORTES = { modulo: 'reportes' } as const;
/**
 * Empty text for the three charts whose period is today; the seven-day chart carries its own.
 */
const SIN_VENTAS = 'Hoy todavía no hay ventas.';

/** Cómo va el día y cómo está el negocio. Cada cosa es la puerta a su detalle. */
export function Resumen() {
  // An empty name drops the comma as well, so the greeting still reads properly.
  const nombre = primerNombre(useStore((t) => t.usuario.nombre));
  const ahora = useAhora('hora');
  // The time is part of the request's name because the callback depends on ahora; a fixed name
  // would not tell one hour's figures from the next.
  const cifras = useCalculoDeTienda(`hoy ${ahora.getTime()}`, (tienda) => cifrasDeHoy(tienda, ahora));
  // SinNadaQueVender must stay before the "Hoy" section: a test checks that the register button
  // precedes #res-hoy in the document.
  return (
    <>
      <div className="res-franja">
        <div className="res-saludo">
          <h2>
            ¡{saludoDelDia(ahora)}
            {nombre && `, ${nombre}`}!
          </h2>
          <p>Así va tu negocio hoy, {fechaHoyLarga(ahora)}.</p>
        </div>
        <PonteAlCorriente />
      </div>
      <SinNadaQueVender />
      <SeccionDeReporte id="res-hoy" titulo="Hoy">
        <DatosDeHoy cifras={cifras} />
        <div className="res-tarjetas">
          <TarjetaResumen titulo="Hoy, hora por hora" destino={REPORTES} className="res-t-hora">
            <VistaPieza
              pieza={{
                tipo: 'serie',
                metrica: 'ventas',
                periodo: 'hoy',
                comparar: 'ayer',
                por: 'hora',
                vista: 'area',
              }}
              vacio={SIN_VENTAS}
              alto={276}
            />
          </TarjetaResumen>
          <TarjetaResumen titulo="Lo más vendido hoy" destino={REPORTES}>
            <VistaPieza
              pieza={{
                tipo: 'ranking',
                entidad: 'producto',
                metrica: 'ventas',
                orden: 'mas',
                periodo: 'hoy',
                limite: 5,
                vista: 'lista',
              }}
              vacio={SIN_VENTAS}
            />
          </TarjetaResumen>
          <TarjetaResumen titulo="Cómo te pagaron hoy" destino={REPORTES}>
            <VistaPieza
              pieza={{ tipo: 'reparto', entidad: 'pago', metrica: 'ventas', periodo: 'hoy', vista: 'dona' }}
              vacio={SIN_VENTAS}
            />
          </TarjetaResumen>
        </div>
      </SeccionDeReporte>
      <SeccionDeReporte id="res-panorama" titulo="Panorama general" alto={480}>
        <div className="res-panorama">
          <TarjetaResumen titulo="Ventas de los últimos 7 días" destino={REPORTES}>
            <VistaPieza
              pieza={{
                tipo: 'serie',
                metrica: 'ventas',
                periodo: 'ultimos_7',
                comparar: '7_anteriores',
                vista: 'columnas',
              }}
              vacio="No hubo ventas en estos 7 días."
              alto={374}
            />
          </TarjetaResumen>
          <EstadoDelNegocio />
        </div>
      </SeccionDeReporte>
    </>
  );
}

/** Una tienda nueva vería puros ceros: antes se le dice por dónde empezar. */
function SinNadaQueVender() {
  // Selects a yes or no rather than the list, so the component depends on whether products exist
  // and not on their details. Adding the first product makes the invitation go away.
  const hayProductos = useStore((t) => t.productos.length > 0);
  const { puedeHacer } = useTareas();
  // Someone who is not allowed to do the "nuevo" task is not offered it, even when the store is
  // empty.
  if (hayProductos || !puedeHacer('nuevo')) return null;
  return (
    <div className="card">
      <PrimerProducto principal />
    </div>
  );
}
