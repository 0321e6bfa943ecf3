/*
 * Draws the two choices of the common report: first the period, then the sections it carries.
 * Nothing is kept here: what shows comes from `datos`, and each click goes out through `cambiar`
 * as a partial change that useReporteComun merges into its state. The sections on offer come from
 * seccionesPara, which receives the store's `puede`, and are laid out in the groups of
 * GRUPOS_REPORTE_COMUN.
 */
import { PERIODOS_REPORTE } from '../../reglas/papel/periodos.ts';
import { GRUPOS_REPORTE_COMUN } from '../../reglas/papel/secciones.datos.ts';
import { useStore } from '../../state/publicar/useStore.tsx';
import { CalendarioRango } from '../../ui/compartido/guiado/campos/CalendarioRango.tsx';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { Casilla } from '../../ui/componentes/controles/Casilla.tsx';
import { OpcionesConNota } from '../../ui/componentes/controles/OpcionesConNota.tsx';
import { TituloDePaso } from '../../ui/componentes/ventanas/Columnas.tsx';
import { type DatosReportePDF, seccionesPara } from '../flujo-reporte/datos.ts';
import type { CambiarReporte } from './useReporteComun.ts';

interface PropiedadesDeConfig {
  datos: DatosReportePDF;
  cambiar: CambiarReporte;
}

/**
 * Same periods with `detalle` passed as `nota`, the name OpcionesConNota reads. Built once on
 * load, since it depends on no prop.
 */
const PERIODOS = PERIODOS_REPORTE.map(({ id, titulo, detalle }) => ({ id, titulo, nota: detalle }));

/**
 * The calendar appears only for 'personalizado' and writes through the same `cambiar`, so its
 * dates land in the same data as the period. An empty `periodo` is turned into null, so that no
 * option shows as chosen.
 */
const SelectorDePeriodoComun = ({ datos, cambiar }: PropiedadesDeConfig) => (
  <>
    <OpcionesConNota
      nombre="Periodo"
      className="exp-periodos"
      claseDeOpcion="exp-opcion"
      opciones={PERIODOS}
      elegida={datos.periodo || null}
      alElegir={(periodo) => cambiar({ periodo })}
    />
    {datos.periodo === 'personalizado' && (
      <div className="exp-calendario">
        <CalendarioRango datos={datos} set={cambiar} />
      </div>
    )}
  </>
);

/** De qué días y qué lleva. */
export function ConfigReporteComun({ datos, cambiar }: PropiedadesDeConfig) {
  const puede = useStore((t) => t.puede);
  const secciones = seccionesPara({ puede });
  const { incluye } = datos;
  return (
    <div className="exp-config">
      <TituloDePaso paso={1}>¿Qué periodo?</TituloDePaso>
      <SelectorDePeriodoComun datos={datos} cambiar={cambiar} />
      <header>
        <TituloDePaso paso={2}>¿Qué lleva?</TituloDePaso>
        <Boton
          tipo="renglon"
          onClick={() => cambiar({ incluye: secciones.map(({ id }) => id).filter((id) => id !== 'lectura') })}
        >
          Marcar todo
        </Boton>
        <Boton tipo="renglon-discreto" onClick={() => cambiar({ incluye: [] })}>
          Quitar todo
        </Boton>
      </header>
      <div className="exp-grupos">
        {GRUPOS_REPORTE_COMUN.map(({ titulo: grupo, ids }) => (
          <fieldset key={grupo}>
            <legend>{grupo}</legend>
            {ids
              .flatMap((id) => secciones.find((seccion) => seccion.id === id) ?? [])
              .map(({ id, titulo, detalle }) => (
                <Casilla
                  key={id}
                  className="exp-opcion exp-casilla"
                  titulo={titulo}
                  nota={detalle}
                  on={incluye.includes(id)}
                  onChange={(on) =>
                    cambiar({ incluye: on ? [...incluye, id] : incluye.filter((otra) => otra !== id) })
                  }
                />
              ))}
            {grupo === 'Dinero' && (
              <p className="exp-nota">
                ¿Algo más a la medida —un producto a fondo, gráficas a tu gusto, varias fechas en el mismo
                archivo—? Usa la exportación avanzada, arriba.
              </p>
            )}
          </fieldset>
        ))}
      </div>
    </div>
  );
}
