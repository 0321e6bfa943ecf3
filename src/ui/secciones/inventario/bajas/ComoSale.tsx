/*
 * Draws the second step of taking one product off sale. Until there is a destination it only asks
 * for one; then it offers the ways to stop selling what stays, or the quantity and exit details of
 * what leaves. It keeps no state: the typed text comes in `escrito`, its reading in `r`, and edits
 * go back through `poner`, so that DarDeBaja reads the draft again on its next render.
 */
import { leerNumero } from '../../../../base/dinero.ts';
import type { ClaveDia } from '../../../../base/fechas.ts';
import { formatearCantidad } from '../../../../base/formatos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { MODOS_BAJA } from '../../../../reglas/existencias/bajas.datos.ts';
import type { BajaDeUno, LecturaDeBaja } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { cuantasUnidades, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { OpcionesConNota } from '../../../componentes/controles/OpcionesConNota.tsx';
import { Columna } from '../../../componentes/ventanas/Columnas.tsx';
import type { Poner } from '../../../componentes/ventanas/useCaptura.ts';
import { DatosDeSalida } from './DatosDeSalida.tsx';

interface Propiedades {
  escrito: BajaDeUno;
  poner: Poner<BajaDeUno>;
  r: LecturaDeBaja;
  proveedorId: IdDe<'proveedor'>;
  hoy: ClaveDia;
}

/** El segundo paso: cuándo deja de venderse lo que se queda, o cuánto y cómo sale lo que se va. */
export function ComoSale({ escrito, poner, r, proveedorId, hoy }: Propiedades) {
  const { destino, base, hay, problema } = r;
  const unidad = unidadDe(base);
  const cuantas = `¿${cuantasUnidades(base)}`;
  // A chosen destination is not enough for the step to count as done; the reading must also be
  // free of problems.
  const hecho = destino !== null && !problema;
  // With no stock the note is left out too, because the first column then draws no options to
  // choose from.
  if (!destino) {
    return (
      <Columna paso={2} titulo="Qué sigue">
        {hay > 0 && <p className="baja-nota">Elige qué pasa con lo que queda.</p>}
      </Columna>
    );
  }
  if (destino === 'queda') {
    return (
      <Columna paso={2} hecho={hecho} titulo="¿Cuándo deja de venderse?">
        <OpcionesConNota
          nombre="Cuándo deja de venderse"
          claseDeOpcion="ap-forma"
          opciones={MODOS_BAJA}
          elegida={escrito.modoQueda}
          alElegir={(modoQueda) => poner({ modoQueda })}
        />
        {escrito.modoQueda === 'parte' && (
          <Campo
            label={`${cuantas} dejas guardadas en almacén?`}
            hint={`Lo demás, de las ${formatearCantidad(hay, base)} que hay, se sigue vendiendo. Si no guardas nada, escribe 0.`}
          >
            <CampoConUnidad
              autoFocus
              data-guarda=""
              corta={unidad.corta}
              value={escrito.guarda}
              onChange={({ target }) => poner({ guarda: target.value })}
            />
          </Campo>
        )}
        <p className="baja-nota">
          Nada salió, así que no se registra ninguna salida. Lo verás en la pestaña «Aún en almacén» de esta
          ventana: desde ahí lo vuelves a poner en venta o le das salida.
        </p>
      </Columna>
    );
  }
  // Text that gives no number counts as 0 and hides the hint. With 10 in stock, 4 shows it because
  // 6 stay behind, while 0 and 10 do not. The field below shows `r.cantidad`, the reading's text,
  // but writes to the draft's `cantidad`.
  const sale = leerNumero(r.cantidad) ?? 0;
  return (
    <Columna paso={2} hecho={hecho} titulo="Cómo sale">
      <Campo
        label={`${cuantas} salen?`}
        hint={sale > 0 && sale < hay ? 'Lo demás queda en tu bodega, en «Aún en almacén».' : null}
      >
        <CampoConUnidad
          corta={unidad.corta}
          entera={base === 'pieza'}
          value={r.cantidad}
          onChange={({ target }) => poner({ cantidad: target.value })}
        />
      </Campo>
      <DatosDeSalida escrito={escrito} poner={poner} proveedorId={proveedorId} hoy={hoy} />
    </Columna>
  );
}
