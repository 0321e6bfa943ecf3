/*
 * Draws the three columns of a supplier exchange: what is handed over, what is received and how
 * the difference is settled. None of them keeps state: they show the reading computed from the
 * draft and send each change back through poner, which leads to a new reading and a new drawing.
 * The sign of the difference decides the third column, where a positive one means the shop pays
 * and a negative one is in its favour. Amounts here are in centavos, with null standing for a
 * figure that is not known yet.
 */
import { claveDia } from '../../../base/fechas.ts';
import { formatearCentavos } from '../../../base/formatos.ts';
import type { Centavos } from '../../../base/tipos/comunes.ts';
import type { FavorDeIntercambio, Intercambio } from '../../../base/tipos/proveedores.ts';
import { unidadBaseProducto, unidadDe } from '../../../reglas/productos/unidades.ts';
import type {
  BorradorDeIntercambio,
  LecturaDeIntercambio,
} from '../../../reglas/proveedores/borradorDeIntercambio.ts';
import type { CajonParaPagar } from '../../../reglas/proveedores/pagoDelPedido.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { Columna, type RenglonDeResumen, Resumen } from '../../componentes/ventanas/Columnas.tsx';
import type { Poner } from '../../componentes/ventanas/useCaptura.ts';
import { FormasDePago } from '../dinero/FormasDePago.tsx';
import { PrecioPorPiezaOTodo } from '../dinero/PrecioPorPiezaOTodo.tsx';
import { CampoConUnidad } from '../productos/CampoConUnidad.tsx';
import { EntroElDinero } from './EntroElDinero.tsx';
import './Intercambio.css';

/**
 * Common to the three steps: poner changes the draft, and the reading is what they draw.
 */
interface PropiedadesDePaso {
  poner: Poner<BorradorDeIntercambio>;
  r: LecturaDeIntercambio;
}

export function LoQueEntregas({ pendiente, poner, r }: PropiedadesDePaso & { pendiente: Intercambio }) {
  // The fields show the values of the reading, not the raw draft, so a value the reading supplies
  // is visible before anything is typed.
  const { entrega, cifras } = r;
  const unidad = unidadDe(pendiente.base);
  // The step is done when quantity and value are both known; the test is against null, so a zero
  // is not taken for an empty field. Handing over less than what was set aside leaves a positive
  // resto, and the hint says the remainder stays pending.
  return (
    <Columna paso={1} hecho={cifras.qE !== null && cifras.entregaC !== null} titulo="Lo que entregas">
      <p className="ic-producto">{pendiente.nombre}</p>
      <Campo
        label="¿Cuánto le entregas?"
        hint={cifras.resto !== null && cifras.resto > 0 ? 'Lo demás sigue pendiente.' : null}
      >
        <CampoConUnidad
          corta={unidad.corta}
          value={entrega.cantidad}
          onChange={(e) => poner({ cantidad: e.target.value })}
        />
      </Campo>
      <PrecioPorPiezaOTodo
        titulo="¿En cuánto te lo toma?"
        unidad={unidad.singular}
        {...entrega.importe}
        valor={entrega.valor}
        onCambio={(valorEntrega) => poner({ valorEntrega })}
      />
    </Columna>
  );
}

export function LoQueRecibes({ poner, r, alElegir }: PropiedadesDePaso & { alElegir: () => void }) {
  // There may be no product yet: the button then invites the user to choose one, and the unit
  // comes from what unidadBaseProducto gives without a product.
  const { recibe, cifras, prodRecibe, comparacion } = r;
  const unidad = unidadDe(unidadBaseProducto(prodRecibe));
  // The product is a button and not a field because choosing it opens another window, which the
  // parent controls through alElegir.
  return (
    <Columna paso={2} hecho={cifras.qR !== null && cifras.recibeC !== null} titulo="Lo que recibes">
      <button type="button" className="ic-producto ic-elegido" onClick={alElegir}>
        <span>{prodRecibe?.nombre ?? 'Elegir producto'}</span>
        <span className="res-boton">Cambiar</span>
      </button>
      <Campo label="¿Cuánto recibes?">
        <CampoConUnidad
          corta={unidad.corta}
          value={recibe.cantidad}
          onChange={(e) => poner({ qRecibe: e.target.value })}
        />
      </Campo>
      <PrecioPorPiezaOTodo
        titulo="¿Cuánto cuesta?"
        unidad={unidad.singular}
        {...recibe.importe}
        valor={recibe.valor}
        onCambio={(valorRecibe) => poner({ valorRecibe })}
      />
      {comparacion && <p className="reab-nota">{comparacion.texto}</p>}
    </Columna>
  );
}

/**
 * Typed as a Record so that a new kind of favour without its text fails to compile. Which of them
 * are offered, and in what order, is decided by the reading.
 */
const FAVORES: Record<FavorDeIntercambio, string> = {
  dio: 'Ya me lo dio',
  cuenta: 'Me lo baja de lo que le debo',
  aparte: 'Me lo paga aparte',
  siguiente: 'Lo descuento de la siguiente compra',
  perdida: 'No me lo va a dar',
};

interface PropiedadesDeComoQueda extends PropiedadesDePaso {
  escrito: BorradorDeIntercambio;
  cajon: CajonParaPagar;
  enPedido: boolean;
}

export function ComoQueda({ escrito, poner, r, cajon, enPedido }: PropiedadesDeComoQueda) {
  const { entregaC, recibeC, difC } = r.cifras;
  // Null becomes a dash, while zero is a real amount and is written as such.
  const monto = (centavos: number | null) => (centavos === null ? '—' : formatearCentavos(centavos));
  // The payment question needs a positive difference and is left out in an order, where the sum is
  // added to the order instead. Favours are shown when the reading offers some. Picking any favour
  // other than 'dio' also clears destino, because where the money went makes sense only if it was
  // already handed over; otherwise an old answer would stay in the draft with its question hidden.
  return (
    <Columna paso={3} hecho={r.plan !== null} titulo="Cómo queda">
      <Resumen
        renglones={[
          { nombre: 'Entregas', valor: monto(entregaC) },
          { nombre: 'Recibes', valor: monto(recibeC) },
        ]}
        total={diferencia(difC)}
      />
      {difC !== null && difC > 0 && !enPedido && (
        <Pregunta titulo="¿Cómo le pagas la diferencia?">
          <FormasDePago
            pago={escrito.pago}
            setPago={(pago) => poner({ pago })}
            revision={r.revisionDelPago}
            {...cajon}
            proveedor={r.proveedor}
            fechaCredito={r.fechaCredito}
            hoy={claveDia(new Date())}
          />
        </Pregunta>
      )}
      {r.favores.length > 0 && (
        <Pregunta titulo="¿Qué pasa con lo que te toca a favor?">
          <OpcionesConNota
            pide
            nombre="¿Qué pasa con lo que te toca a favor?"
            opciones={r.favores.map((id) => ({ id, titulo: FAVORES[id] }))}
            elegida={r.favor}
            alElegir={(favor) => poner(favor === 'dio' ? { favor } : { favor, destino: null })}
          />
          {r.favor === 'dio' && (
            <div data-pregunta="" className="ic-destino">
              <EntroElDinero
                cajaAbierta={cajon.cajaAbierta}
                destino={escrito.destino}
                alElegir={(destino) => poner({ destino })}
              />
            </div>
          )}
        </Pregunta>
      )}
    </Columna>
  );
}

/**
 * The sign picks the wording and the tone, and the amount is shown without it: 1500 centavos reads
 * 'Das de diferencia', while -1500 reads 'A tu favor' with the same figure.
 */
function diferencia(difC: Centavos | null): RenglonDeResumen {
  // Catches both null and zero, which must not look alike: null is a dash because the difference
  // is unknown, and zero is 'Parejo' because it is known and even.
  if (!difC) return { nombre: 'Diferencia', valor: difC === null ? '—' : 'Parejo' };
  const valor = formatearCentavos(Math.abs(difC));
  return difC > 0
    ? { nombre: 'Das de diferencia', valor, tono: 'warn' }
    : { nombre: 'A tu favor', valor, tono: 'pos' };
}
