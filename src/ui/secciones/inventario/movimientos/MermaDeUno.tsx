/*
 * Captures the loss of one product: how much, why and, for some reasons, who pays. The draft is
 * the state; amounts, money, the chosen reason and the pending problem are worked out from it on
 * every render. Registering sends one loss to the store, shows a notice and then either closes or
 * returns to the chooser. Two side exits hand the case over to an exchange or to a stock count.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { leerMerma, mermaVacia } from '../../../../reglas/existencias/borradorDeMerma.ts';
import { motivosMermaPara } from '../../../../reglas/existencias/mermas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { PropiedadesDeUno } from '../../../compartido/productos/ElegirProducto.tsx';
import {
  textoDeLoQueHay,
  textoDeMerma,
  UnidadesDeMerma,
} from '../../../compartido/surtido/UnidadesDeMerma.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { avisarHecho } from '../../../componentes/avisos/avisoHecho.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconDrop } from '../../../componentes/iconos/iconos.ts';
import { BotonParaIrse } from '../../../componentes/ventanas/BotonParaIrse.tsx';
import { Columna, Columnas, TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ElegirMotivo } from '../ElegirMotivo.tsx';
import { AsiQuedaLaMerma } from './AsiQuedaLaMerma.tsx';
import type { PropiedadesDeMerma } from './DeclararMerma.tsx';
import { QuienPoneElDinero } from './QuienPoneElDinero.tsx';
import './Movimientos.css';

interface Propiedades extends PropiedadesDeUno {
  onIr: PropiedadesDeMerma['onIr'];
}

/** Cuánto se perdió de un producto, por qué y quién lo paga. */
export function MermaDeUno({ open, prod, onOtro, onClose, onIr }: Propiedades) {
  // The free stock is selected as a value, not as a function, so a change in it redraws the window
  // and the draft is read again against the new limit.
  const { libre, cajaAbierta, registrarMermas, oculta } = useStore((t) => ({
    libre: t.stockLibre(prod.id),
    cajaAbierta: t.caja.abierta,
    registrarMermas: t.registrarMermas,
    oculta: t.oculta,
  }));
  const { puedeHacer } = useTareas();
  const [c, poner, { hayCaptura }] = useCaptura(open, mermaVacia);
  // Nothing derived is stored. With 6 pieces written for a product sold by the kilo, the draft
  // keeps the 6 while the calculation can give 0.9 kg marked as approximate, and a loss of 14.40
  // at a cost of 16.
  const r = leerMerma(c, { prod, libre, cajaAbierta });
  const { cantidad, aprox, apartado } = r.calculo;
  const { perdida, entra } = r.dinero;

  // Shared by both register buttons, which differ in what happens afterwards: onClose ends the
  // flow, onOtro clears the product so another can be chosen.
  const registrar = (despues: () => void) => {
    if (!r.motivo) return;
    // The free reason is saved as the person's own words, trimmed; the others use their fixed
    // text. The accion below carries the fixed text in both cases.
    const motivo = r.motivo.id === 'otro' ? c.otro.trim() : r.motivo.texto;
    const merma = { productoId: prod.id, cantidad, motivo, aprox, entra, perdida };
    // A falsy result stops here, so there is no success notice and the window stays open with the
    // draft intact. The store is told not to give its own notice because a more detailed one
    // follows.
    if (!registrarMermas([merma], { accion: r.motivo.texto, sinAviso: true })) return;
    // Built from the same calculation that was just sent, so the notice names the amount recorded
    // even if the free stock has changed since.
    const seDesconto = `Se descontó ${textoDeMerma(r.calculo)} de ${prod.nombre}`;
    avisarHecho({
      titulo: 'Merma registrada',
      detalle:
        perdida > 0
          ? `${seDesconto} · pérdida al costo ${oculta(formatearPesos(perdida))}.`
          : `${seDesconto}.`,
    });
    // Last on purpose: it may close the window or drop the product, and must not happen unless the
    // loss was accepted.
    despues();
  };

  // The extra register button needs its own check of the problem, since it is passed in ready
  // made. The exchange link is a plain button because the amount travels with it, while the count
  // link goes through BotonParaIrse because the draft would be lost.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title={`Merma de ${prod.nombre}`}
      sub={textoDeLoQueHay(prod, apartado)}
      verbo={cantidad > 0 ? `Registrar merma · ${textoDeMerma(r.calculo)}` : 'Registrar merma'}
      icono={IconDrop}
      alGuardar={() => registrar(onClose)}
      cancelar="Otro producto"
      alCancelar={onOtro}
      otros={
        <Boton disabled={r.problema !== null} onClick={() => registrar(onOtro)}>
          Registrar y seguir con otro
        </Boton>
      }
      falta={r.problema}
      sePierde={hayCaptura && 'Lo que escribiste de esta merma se pierde.'}
    >
      <Columnas ancha="primera">
        <Columna paso={1} hecho={cantidad > 0} titulo="¿Cuánto se perdió?">
          <UnidadesDeMerma
            prod={prod}
            c={c}
            poner={poner}
            calculo={r.calculo}
            lista={r.lista}
            libre={libre}
          />
          <TituloDePaso
            paso={2}
            hecho={r.motivo !== null && (r.motivo.id !== 'otro' || c.otro.trim() !== '')}
          >
            ¿Por qué?
          </TituloDePaso>
          <ElegirMotivo
            nombre="¿Por qué?"
            motivos={motivosMermaPara(prod)}
            motivoId={c.motivoId}
            otro={c.otro}
            // Otro motivo vuelve a preguntar quién pone el dinero.
            poner={(cambios) =>
              poner(cambios.motivoId ? { ...cambios, quien: 'tienda', puesto: null } : cambios)
            }
          />
          {r.motivo?.pagable && (
            <QuienPoneElDinero
              prod={prod}
              cantidad={cantidad}
              c={c}
              poner={poner}
              cajaAbierta={cajaAbierta}
            />
          )}
        </Columna>
        <Columna fija titulo="Así queda">
          <AsiQuedaLaMerma prod={prod} libre={libre} r={r} />
          <div className="mov-no-es">
            <h5>¿No es una merma?</h5>
            {puedeHacer('intercambio') && (
              <p>
                Te lo cambia el proveedor
                <Boton tipo="renglon" onClick={() => onIr('intercambio', prod.id, cantidad)}>
                  Apartar para intercambio
                </Boton>
              </p>
            )}
            <p>
              No se perdió: no cuadra lo que hay
              <BotonParaIrse tipo="renglon" alIrse={() => onIr('conteo', prod.id)}>
                Pesar o contar
              </BotonParaIrse>
            </p>
          </div>
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}
