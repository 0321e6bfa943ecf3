/*
 * Lets one ticket line be charged at an agreed price, typed per piece or for the whole line. The
 * field starts from what loAcordado says the line costs now. precioPorPiezaYTotal turns what is
 * typed into both figures, which feed the preview, the button and the discount shown. On saving,
 * onOk gets the mode together with the figure of that mode.
 */
import { aCentavos, importeDeCantidad } from '../../../../base/dinero.ts';
import {
  escribirPesos,
  formatearCantidad,
  formatearCentavos,
  formatearPesos,
} from '../../../../base/formatos.ts';
import type { Centavos, Pesos } from '../../../../base/tipos/comunes.ts';
import {
  type ImporteTecleado,
  precioPorPiezaYTotal,
} from '../../../../reglas/productos/precioPorPiezaYTotal.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { calcularLinea } from '../../../../reglas/ventas/linea.ts';
import { PrecioPorPiezaOTodo } from '../../../compartido/dinero/PrecioPorPiezaOTodo.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import type { LineaConProducto } from '../tickets/RenglonDelTicket.tsx';

export interface PrecioAcordado {
  modo: ImporteTecleado['modo'];
  valor: Pesos;
}

interface Propiedades {
  /** Sin renglón no hay ventana. */
  data: LineaConProducto | null;
  onClose: () => void;
  onOk: (precio: PrecioAcordado) => void;
}

/** Un precio que se acordó con el cliente, para un solo renglón. */
export function CambiarPrecioEnTicket({ data, onClose, onOk }: Propiedades) {
  // Both hooks go before the early return, because React needs the same hooks on each render. The
  // content comes from renglon, while data alone decides whether the window is open.
  const renglon = useMientrasSeVa(data, data?.linea.uid ?? null)?.valor;
  const [tecleado, poner] = useCaptura(data?.linea.uid, () => loAcordado(renglon));
  if (!renglon) return null;

  const { linea, prod } = renglon;
  const base = unidadBaseProducto(prod);
  const valor = precioPorPiezaYTotal({ ...tecleado, cantidad: linea.cantidad });
  const total = valor.total ?? 0;
  // Measured against the list price, even if the line already had a manual one. With 0.5 kg at 100
  // and a total of 45 it is 5000 - 4500 = 500 centavos. A total above list gives a negative number
  // and no chip is drawn.
  const rebajaC: Centavos = importeDeCantidad(aCentavos(prod.precio), linea.cantidad) - aCentavos(total);

  // The figure goes out as it was agreed: 20 for 3 pieces has no exact price per piece in
  // centavos, so sending that instead could change the total.
  const acordado = tecleado.modo === 'todo' ? valor.total : valor.porPieza;
  return (
    <VentanaDeCaptura
      open={data !== null}
      onClose={onClose}
      title="Dejarlo en otro precio"
      sub={`${prod.nombre} — ${formatearCantidad(linea.cantidad, base)} a ${formatearPesos(prod.precio)} de lista`}
      verbo={`Aplicar ${formatearPesos(total)}`}
      disabled={total <= 0}
      sePierde={false}
      alGuardar={() => acordado && onOk({ modo: tecleado.modo, valor: acordado })}
      enter="guarda"
    >
      <PrecioPorPiezaOTodo
        titulo="Precio pactado"
        unidad={unidadDe(base).singular}
        {...tecleado}
        valor={valor}
        onCambio={poner}
        autoFocus
      />
      <p className="vender-nota">
        Queda anotado como descuento. Si solo sabes cuánto es en total, escríbelo en «Por todo».
      </p>
      {total > 0 && rebajaC > 0 && <Ficha tono="ok">Le rebajas {formatearCentavos(rebajaC)}</Ficha>}
    </VentanaDeCaptura>
  );
}

/**
 * Lo que cuesta ahora: dar Enter sin escribir nada no cambia lo que se cobra. De una promoción o de «deme veinte pesos»
 * eso es por todo; su precio de lista le quitaría la promoción.
 */
function loAcordado(renglon?: LineaConProducto): ImporteTecleado {
  if (!renglon) return { modo: 'pieza', texto: '' };
  const { linea, prod } = renglon;
  const unitario = linea.precioManual ?? prod.precio;
  const { totalC, total } = calcularLinea(linea, prod, Date.now());
  return totalC === importeDeCantidad(aCentavos(unitario), linea.cantidad)
    ? { modo: 'pieza', texto: escribirPesos(unitario) }
    : { modo: 'todo', texto: escribirPesos(total) };
}
