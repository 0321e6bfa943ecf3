/*
 * Draws the first step of a return: how much came back and why. The quantity is written through
 * the form's own function, not through responder, because a refund amount typed for another
 * quantity must be dropped with it. The reason goes straight through responder, and 'otro' opens a
 * text box to explain it.
 */
import { escribirCantidad, formatearCantidad } from '../../../base/formatos.ts';
import { MOTIVOS_DEVOLUCION } from '../../../reglas/clientes/devoluciones.datos.ts';
import { problemaDeLoQueTrajo } from '../../../reglas/clientes/revisarDevolucion.ts';
import { ChipDeOpcion, Chips } from '../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { Columna } from '../../componentes/ventanas/Columnas.tsx';
import { CampoDeCantidad } from './CampoDeCantidad.tsx';
import type { FormularioLleno } from './useFormularioDevolucion.ts';

interface Propiedades {
  formulario: FormularioLleno;
}

/**
 * The rest object f keeps the form's escribirCantidad apart from the imported formatter of the
 * same name; the shortcut button uses both, one inside the other.
 */
export function QueTrajo({
  formulario: { respuestas, datos, montos, origen, responder, ...f },
}: Propiedades) {
  const { base } = montos;
  const { cantidad, motivoId, otro } = respuestas;
  // The resolved text is checked, not motivoId, so a chosen reason counts only once it yields some
  // text.
  const hecho = !problemaDeLoQueTrajo(datos, montos) && datos.motivoTexto !== '';
  // Without a ticket this is null, and neither the limit nor the shortcut shows. The shortcut also
  // needs more than 1 left, since with exactly 1 the form already starts at '1'.
  const queda = origen && formatearCantidad(origen.queda, base);
  return (
    <Columna paso={1} hecho={hecho} titulo="Qué trajo">
      <CampoDeCantidad
        verbo="trajo"
        base={base}
        hint={queda && `Se puede devolver hasta ${queda}.`}
        autoFocus
        value={cantidad}
        onChange={f.escribirCantidad}
      />
      {origen && origen.queda > 1 && (
        <ChipDeOpcion onClick={() => f.escribirCantidad(escribirCantidad(origen.queda))}>
          Todo: {queda}
        </ChipDeOpcion>
      )}
      <Pregunta titulo="¿Por qué lo devuelve?">
        <Chips
          pide
          nombre="¿Por qué lo devuelve?"
          opciones={MOTIVOS_DEVOLUCION.map(({ id, texto }) => ({ id, titulo: texto }))}
          elegida={motivoId}
          alElegir={(id) => responder({ motivoId: id })}
        />
      </Pregunta>
      {motivoId === 'otro' && (
        <input
          // biome-ignore lint/a11y/noAutofocus: se acaba de decir que fue otra cosa
          autoFocus
          className="input"
          maxLength={80}
          aria-label="Qué pasó"
          placeholder="Qué pasó"
          value={otro}
          onChange={({ target }) => responder({ otro: target.value })}
        />
      )}
    </Columna>
  );
}
