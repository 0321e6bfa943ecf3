/*
 * Asks what the supplier gave for returned goods and closes the return with that answer. The draft
 * holds what was pressed and typed; from it come the amount, then the problem if there is one, and
 * only without a problem the plan, whose phrases tell the shopkeeper the outcome before saving.
 * Saving sends the plan's cierre to the store. An outer component keeps the return on screen while
 * the window goes away, and the inner one does the rest.
 */
import { redondearCantidad } from '../../../base/dinero.ts';
import { formatearCantidad, formatearPesos, OCULTO } from '../../../base/formatos.ts';
import type {
  CierreDevolucionProveedor,
  DevolucionProveedor,
  FormaDeCobroSaldo,
} from '../../../base/tipos/proveedores.ts';
import {
  cierreDevolucionProveedor,
  repartoDeReembolso,
  revisarCierreDevolucion,
} from '../../../reglas/existencias/devolucionesProveedor.ts';
import {
  type ImporteTecleado,
  precioPorPiezaYTotal,
} from '../../../reglas/productos/precioPorPiezaYTotal.ts';
import { unidadDe } from '../../../reglas/productos/unidades.ts';
import type { DestinoDelDinero } from '../../../reglas/proveedores/destinoDelDinero.ts';
import { deudaProveedor } from '../../../reglas/proveedores/deudas.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Opciones } from '../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../componentes/controles/Pregunta.tsx';
import { Columna, Columnas, Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { PrecioPorPiezaOTodo } from '../dinero/PrecioPorPiezaOTodo.tsx';
import { EntroElDinero } from './EntroElDinero.tsx';

interface Propiedades {
  /** La que se contesta; sin ella no hay ventana. */
  d: DevolucionProveedor | null;
  onClose: () => void;
}

/** Qué dio el proveedor por lo que se le regresó: aquí se sabe si se perdió o se ganó. */
export function RespuestaDelProveedor({ d, onClose }: Propiedades) {
  // d becomes null as soon as the window is to close, but the inner component needs a return to
  // draw; mostrada supplies it, and open follows d itself.
  const mostrada = useMientrasSeVa(d, d?.id ?? null);
  return mostrada && <Respuesta key={mostrada.vez} open={d !== null} d={mostrada.valor} onClose={onClose} />;
}

/**
 * Null means not answered yet, which is different from favor 'nada', the answer that nothing was
 * given.
 */
interface BorradorDeRespuesta {
  favor: CierreDevolucionProveedor['favor'] | null;
  /**
   * Asked only when the supplier gave money.
   */
  entra: DestinoDelDinero | null;
  /**
   * Asked only when the credit leaves something over in the shop's favour.
   */
  cobro: FormaDeCobroSaldo | null;
  /**
   * Keeps the text as typed plus whether it stands for the whole or for one unit; the number is
   * worked out on each render.
   */
  monto: ImporteTecleado;
}

const SIN_CONTESTAR: BorradorDeRespuesta = {
  favor: null,
  entra: null,
  cobro: null,
  monto: { modo: 'todo', texto: '' },
};

interface PropiedadesDeRespuesta {
  open: boolean;
  d: DevolucionProveedor;
  onClose: () => void;
}

function Respuesta({ open, d, onClose }: PropiedadesDeRespuesta) {
  const t = useStore((tienda) => ({
    recepciones: tienda.recepciones,
    cajaAbierta: tienda.caja.abierta,
    cerrar: tienda.cerrarDevolucionProveedor,
    toast: tienda.toast,
    oculta: tienda.oculta,
  }));
  const [{ favor, entra, cobro, monto }, poner, { hayCaptura }] = useCaptura(open, SIN_CONTESTAR);

  const deuda = deudaProveedor(t.recepciones, d.proveedorId);
  // Adding decimal kilos can leave a tail, as 0.1 + 0.2 gives 0.30000000000000004, so the sum is
  // rounded before it is used to work out prices.
  const piezas = redondearCantidad(d.renglones.reduce((suma, { cantidad }) => suma + cantidad, 0));
  // One shared unit is kept for the price label; 2 kg and 3 pieces add up to 5 counted as 'pieza'.
  // A return without rows also ends in 'pieza', so the first row is read only when there is one.
  const bases = new Set(d.renglones.map((renglon) => renglon.base));
  // Lo que se cuenta de maneras distintas se suma como piezas.
  const base = bases.size === 1 ? d.renglones[0]!.base : 'pieza';
  const valor = precioPorPiezaYTotal({ ...monto, cantidad: piezas });
  // The check, the plan and the split of the refund read this same object, so they can't judge
  // different amounts or debts.
  const respuesta = { entra, cobro, devuelve: valor.total, deuda };
  const problema = revisarCierreDevolucion({ ...respuesta, favor, cajaAbierta: t.cajaAbierta });
  // Null until an answer is chosen and the check finds nothing wrong. While it is null there are
  // no effects and no verdict, and guardar does nothing.
  const plan = favor && !problema ? cierreDevolucionProveedor({ ...respuesta, favor, devolucion: d }) : null;
  // Crediting may be used up against what is owed to the supplier; how the rest will be collected
  // is asked only when aFavor is above zero.
  const quedaSaldo = favor === 'acredita' && repartoDeReembolso(respuesta).aFavor > 0;

  const guardar = () => {
    // The notice and the closing come only after the store accepts. If it refuses, the window
    // stays with the answer as it was.
    if (!plan || !t.cerrar(d, plan.cierre)) return;
    t.toast('Respuesta del proveedor guardada.');
    onClose();
  };
  // En modo discreto no se enseña ninguna: por una cifra se adivinaría otra.
  const textos = plan?.textos.map((frase) => t.oculta(frase)) ?? [];
  // Looking at the first phrase is enough, as they all go through the same oculta. When hidden, a
  // single OCULTO replaces the list and the verdict is left out, since its colour alone would tell
  // a loss from a gain. Otherwise the last phrase is the verdict: of three, two are effects and
  // the third is coloured, negative when perdida is above zero and positive at exactly zero or
  // below.
  const tapado = textos[0] === OCULTO;

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={`Lo que devolvió ${d.proveedorNombre}`}
      sub="Aquí se calcula si perdiste o ganaste."
      verbo="Registrar"
      alGuardar={guardar}
      cancelar={null}
      sePierde={hayCaptura && 'Lo que escribiste de esta respuesta se pierde.'}
      falta={problema}
      efectos={tapado ? [OCULTO] : textos.slice(0, -1)}
      veredicto={
        plan && !tapado
          ? { texto: textos.at(-1) ?? '', tono: plan.cierre.perdida > 0 ? 'neg' : 'pos' }
          : undefined
      }
    >
      <Columnas>
        <Columna titulo="Lo que le devolviste">
          <Resumen
            renglones={d.renglones.map(({ nombre, cantidad, base, valor: vale }) => ({
              nombre: `${nombre} · ${formatearCantidad(cantidad, base)}`,
              valor: t.oculta(formatearPesos(vale)),
            }))}
            total={{ nombre: 'Precio original', valor: t.oculta(formatearPesos(d.valor)) }}
          />
        </Columna>
        <Columna titulo="¿Qué te devolvió?">
          <div data-pregunta="">
            <Opciones
              autoFocus
              nombre="¿Qué te devolvió?"
              opciones={[
                { id: 'dio', label: 'Me dio el dinero' },
                { id: 'acredita', label: 'Me lo acredita' },
                { id: 'nada', label: 'No me devolvió nada' },
              ]}
              elegida={favor}
              alElegir={(elegido) => poner({ favor: elegido })}
            />
          </div>
          {(favor === 'dio' || favor === 'acredita') && (
            <PrecioPorPiezaOTodo
              titulo="¿Cuánto?"
              unidad={unidadDe(base).singular}
              {...monto}
              valor={valor}
              onCambio={(tecleado) => poner({ monto: tecleado })}
              autoFocus
            />
          )}
          {favor === 'dio' && (
            <div data-pregunta="">
              <EntroElDinero
                cajaAbierta={t.cajaAbierta}
                destino={entra}
                alElegir={(destino) => poner({ entra: destino })}
              />
            </div>
          )}
          {quedaSaldo && (
            <Pregunta pide titulo="Lo que te queda a favor">
              <Opciones
                nombre="Lo que te queda a favor"
                opciones={[
                  { id: 'aparte', label: 'Me lo paga aparte' },
                  { id: 'siguiente', label: 'Lo descuento de la siguiente compra' },
                ]}
                elegida={cobro}
                alElegir={(elegido) => poner({ cobro: elegido })}
              />
            </Pregunta>
          )}
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}
