import { useState } from 'react';
import { aCentavos, importeDeCantidad } from '../../../../base/dinero.ts';
import { formatearCantidad, formatearCentavos, formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import {
  type ImporteTecleado,
  precioPorPiezaYTotal,
} from '../../../../reglas/productos/precioPorPiezaYTotal.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { useMientrasSeVa } from '../../../piezas/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { Ficha } from '../../../piezas/controles/Ficha.tsx';
import { Modal } from '../../../piezas/ventanas/Modal.tsx';
import { PrecioPorPiezaOTodo } from '../../../temas/dinero/PrecioPorPiezaOTodo.tsx';
import type { LineaConProducto } from '../tickets/RenglonDelTicket.tsx';
import { alDarEnter } from './alDarEnter.ts';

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
export function CambiarPrecioEnTicket({ data, ...resto }: Propiedades) {
  const mostrado = useMientrasSeVa(data, data?.linea.uid ?? null);
  return mostrado && <Ventana key={mostrado.vez} abierta={data !== null} {...mostrado.valor} {...resto} />;
}

interface PropiedadesDeVentana extends LineaConProducto, Omit<Propiedades, 'data'> {
  abierta: boolean;
}

function Ventana({ abierta, linea, prod, onClose, onOk }: PropiedadesDeVentana) {
  const [tecleado, setTecleado] = useState<ImporteTecleado>(() =>
    linea.pactado && linea.montoFijo != null
      ? { modo: 'todo', texto: String(linea.montoFijo) }
      : { modo: 'pieza', texto: String(linea.precioManual ?? prod.precio) },
  );
  const base = unidadBaseProducto(prod);
  const valor = precioPorPiezaYTotal({ ...tecleado, cantidad: linea.cantidad });
  const total = valor.total ?? 0;
  const rebajaC = importeDeCantidad(aCentavos(prod.precio), linea.cantidad) - aCentavos(total);

  const aplicar = () => {
    const acordado = tecleado.modo === 'todo' ? valor.total : valor.porPieza;
    if (total > 0 && acordado) onOk({ modo: tecleado.modo, valor: acordado });
  };
  return (
    <Modal
      open={abierta}
      onClose={onClose}
      title="Dejarlo en otro precio"
      sub={`${prod.nombre} — ${formatearCantidad(linea.cantidad, base)} a ${formatearPesos(prod.precio)} de lista`}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={total <= 0} onClick={aplicar}>
            Aplicar {formatearPesos(total)}
          </Boton>
        </>
      }
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: Enter en cualquiera de los dos campos aplica */}
      <div className="vender-precio" onKeyDown={alDarEnter(aplicar)}>
        <PrecioPorPiezaOTodo
          titulo="Precio pactado"
          unidad={unidadDe(base).singular}
          {...tecleado}
          valor={valor}
          onCambio={setTecleado}
          autoFocus
        />
        <p className="vender-nota">
          Queda anotado como descuento. Si solo sabes cuánto es en total, escríbelo en «Por todo».
        </p>
        {total > 0 && rebajaC > 0 && <Ficha tono="ok">Le rebajas {formatearCentavos(rebajaC)}</Ficha>}
      </div>
    </Modal>
  );
}
