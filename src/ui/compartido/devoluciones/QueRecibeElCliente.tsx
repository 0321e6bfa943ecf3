/*
 * Draws the third step of a return: what the customer gets back, as money or as another product.
 * The solution chosen decides whether the refund amount or the replacement shows, and the question
 * about the money's place follows whenever an amount goes out or comes in. What was typed is read
 * from respuestas and what was worked out from it from datos and montos. Edits go back through the
 * form, which recalculates the amounts for the next render.
 */
import { escribirPesos, formatearCentavos, formatearPesos } from '../../../base/formatos.ts';
import { SOLUCIONES_DEVOLUCION } from '../../../reglas/clientes/devoluciones.datos.ts';
import { dineroDelCajon } from '../../../reglas/clientes/montosDevolucion.ts';
import { comoSeDevuelve } from '../../../reglas/clientes/revisarDevolucion.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Chips } from '../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Columna, Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { CampoDeCantidad } from './CampoDeCantidad.tsx';
import type { FormularioLleno } from './useFormularioDevolucion.ts';

interface Propiedades {
  formulario: FormularioLleno;
}

const TITULO = 'Qué recibe el cliente';

/**
 * alElegirProducto only asks for a product to be picked; the one picked is then read from the
 * form's datos.nuevo. The step counts as done when problema is null, so something pending in an
 * earlier step keeps this one open too.
 */
export function QueRecibeElCliente({
  formulario,
  alElegirProducto,
}: Propiedades & { alElegirProducto: () => void }) {
  const { solucion } = formulario.respuestas;
  // A solution without a texto of its own takes its title from como.opcion, which depends on the
  // ticket and on the value returned.
  const como = comoSeDevuelve(formulario.origen, formulario.montos.valorC);
  return (
    <Columna paso={3} hecho={formulario.problema === null} titulo={TITULO}>
      <Chips
        pide
        nombre={TITULO}
        opciones={SOLUCIONES_DEVOLUCION.map(({ id, texto }) => ({ id, titulo: texto ?? como.opcion }))}
        elegida={solucion}
        alElegir={formulario.elegirSolucion}
      />
      {solucion === 'dinero' && <Reembolso formulario={formulario} />}
      {solucion === 'cambio' && <Cambio formulario={formulario} alElegirProducto={alElegirProducto} />}
      <LugarDelDinero formulario={formulario} />
    </Columna>
  );
}

/**
 * While monto is null the proposal stands: the field shows it, or stays blank if it is 0, and
 * carries data-calculado. Once something is typed the text wins, even when empty, so clearing the
 * field leaves '' and doesn't bring the proposal back.
 */
function Reembolso({ formulario: { respuestas, montos, origen, responder } }: Propiedades) {
  const { cuanto, nota } = comoSeDevuelve(origen, montos.valorC);
  return (
    <Campo label={`¿Cuánto ${cuanto}?`} hint={nota}>
      <CampoDinero
        aria-label={`Cuánto ${cuanto}`}
        data-calculado={respuestas.monto === null ? '' : undefined}
        value={respuestas.monto ?? (montos.propuesto ? escribirPesos(montos.propuesto) : '')}
        onChange={({ target }) => responder({ monto: target.value })}
      />
    </Campo>
  );
}

function Cambio({ formulario, alElegirProducto }: Propiedades & { alElegirProducto: () => void }) {
  // The quantity comes from datos and not from respuestas, because only datos includes the one
  // proposed when nobody has typed any.
  const { nuevo, cantidadNueva } = formulario.datos;
  return (
    <>
      {nuevo && (
        <Resumen
          renglones={[
            { nombre: 'Se lleva', valor: nuevo.nombre },
            { nombre: 'A', valor: formatearPesos(nuevo.precio) },
          ]}
        />
      )}
      <div data-pregunta={nuevo ? undefined : ''}>
        <Boton tipo={nuevo ? 'discreto' : 'sereno'} data-accion="elegir-cambio" onClick={alElegirProducto}>
          {nuevo ? 'Elegir otro' : 'Elegir qué se lleva'}
        </Boton>
      </div>
      {nuevo && (
        <CampoDeCantidad
          // Con otro elegido, otra vez lo que sigue es cuánto.
          key={nuevo.id}
          autoFocus
          verbo="se lleva"
          base={unidadBaseProducto(nuevo)}
          value={String(cantidadNueva)}
          onChange={(cantidad) => formulario.responder({ cantidadNueva: cantidad })}
        />
      )}
    </>
  );
}

function LugarDelDinero({ formulario: { datos, montos, responder } }: Propiedades) {
  // Both amounts are in cents. A charge takes precedence in the wording: with cobroC at 5000 the
  // question is where that money goes in, and only with cobroC at 0 does it ask where dineroC
  // comes out of.
  const { dineroC, cobroC } = montos;
  // This hook has to stay above the early return, since React needs the same hooks in the same
  // order on each render.
  const aviso = useStore((t) => t.avisoCajonCorto(dineroDelCajon(montos, datos.caja)));
  if (dineroC <= 0 && cobroC <= 0) return null;
  const pregunta =
    cobroC > 0
      ? `¿A dónde entran ${formatearCentavos(cobroC)}?`
      : `¿De dónde salen ${formatearCentavos(dineroC)}?`;
  return (
    <>
      <Pregunta titulo={pregunta}>
        <Chips
          pide
          nombre={pregunta}
          opciones={[
            {
              id: 'cajon',
              titulo: cobroC > 0 ? 'Al cajón de hoy' : 'Del cajón de hoy',
              disabled: !datos.cajaAbierta,
              nota: datos.cajaAbierta ? undefined : 'caja cerrada',
            },
            { id: 'fuera', titulo: 'Sin tocar el cajón' },
          ]}
          elegida={datos.caja}
          alElegir={(caja) => responder({ caja })}
        />
      </Pregunta>
      {aviso && <NotaDeEfecto tono="warn">{aviso}</NotaDeEfecto>}
    </>
  );
}
