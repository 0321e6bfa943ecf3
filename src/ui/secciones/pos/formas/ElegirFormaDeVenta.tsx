import { type KeyboardEvent, type ReactNode, useState } from 'react';
import {
  aCentavos,
  aPesos,
  cantidadPositiva,
  cifraPositiva,
  importeDeCantidad,
} from '../../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import {
  cantidadPorDinero,
  formasOfrecidas,
  ofrecePorDinero,
} from '../../../../reglas/ventas/formasDeVenta.ts';
import { faltaPrecio } from '../../../../reglas/ventas/mostrador.ts';
import { useMientrasSeVa } from '../../../piezas/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../piezas/controles/Boton.tsx';
import { Opciones } from '../../../piezas/controles/Opciones.tsx';
import { Modal } from '../../../piezas/ventanas/Modal.tsx';
import { CorregirExistencia } from './CorregirExistencia.tsx';
import { FormasDeVenta } from './FormasDeVenta.tsx';
import { TEXTOS_DE_MEDIDA } from './formas.datos.ts';
import { PorCantidad } from './PorCantidad.tsx';
import { PorDinero } from './PorDinero.tsx';
import './Formas.css';

interface Propiedades {
  /** Sin producto no hay ventana. */
  prod: Producto | null;
  /** Lo que todavía se puede vender de él. */
  libre: Cantidad;
  onClose: () => void;
  onConfirm: (cantidad: Cantidad, monto: Pesos | null) => void;
  onForma: (forma: FormaVenta) => void;
  /** Lo que de verdad hay, contando lo que ya va en los tickets. */
  onAjustar: (real: Cantidad) => void;
}

/** Cuánto se lleva de algo que se vende suelto o en varias formas. */
export function ElegirFormaDeVenta({ prod, ...resto }: Propiedades) {
  const mostrado = useMientrasSeVa(prod, prod?.id ?? null);
  return mostrado && <Ventana key={mostrado.vez} abierta={prod !== null} prod={mostrado.valor} {...resto} />;
}

function Ventana({
  abierta,
  prod,
  libre,
  onClose,
  onConfirm,
  onForma,
  onAjustar,
}: Propiedades & { abierta: boolean; prod: Producto }) {
  const [porDinero, setPorDinero] = useState(false);
  const [monto, setMonto] = useState('');
  const [cantidad, setCantidad] = useState('');
  const [aMano, setAMano] = useState(false);

  const base = unidadBaseProducto(prod);
  const textos = TEXTOS_DE_MEDIDA[base];
  const formas = formasOfrecidas(prod);
  // Entonces se preguntan los dos: cuánto lleva y cuánto se cobra.
  const sinPrecio = faltaPrecio(prod);
  const pesos = cifraPositiva(monto) ?? 0;
  const tecleada = cantidadPositiva(cantidad) ?? 0;
  const lleva = porDinero && !sinPrecio ? cantidadPorDinero(prod, pesos) : tecleada;
  const cobra = porDinero || sinPrecio ? pesos : null;
  const puede = lleva > 0 && lleva <= libre && cobra !== 0;
  const importe = cobra ?? aPesos(importeDeCantidad(aCentavos(prod.precio), lleva));

  const agregar = () => {
    if (puede) onConfirm(lleva, cobra);
  };
  const escribir = (texto: string, deLaBascula = false) => {
    setCantidad(texto);
    setAMano(!deLaBascula);
  };

  const conDinero = (
    <PorDinero
      prod={prod}
      libre={libre}
      monto={monto}
      alCambiar={setMonto}
      alEntrar={agregar}
      sinPrecio={sinPrecio}
    />
  );
  const conCantidad = (
    <PorCantidad
      prod={prod}
      libre={libre}
      cantidad={cantidad}
      aMano={aMano}
      escuchar={abierta}
      sinAtajos={sinPrecio}
      alCambiar={escribir}
      alEntrar={agregar}
    />
  );
  const conModos = ofrecePorDinero(prod) && !sinPrecio;
  const modos = [
    { id: 'cantidad', label: textos.modo, tecla: textos.tecla },
    { id: 'dinero', label: 'Por dinero', tecla: 'D' },
  ];
  // Los campos son de números: la letra solo puede ser la de un modo.
  const alTeclear = (evento: KeyboardEvent) => {
    const modo = modos.find(({ tecla }) => tecla === evento.key.toUpperCase());
    if (!conModos || !modo || evento.ctrlKey || evento.altKey || evento.metaKey) return;
    evento.preventDefault();
    setPorDinero(modo.id === 'dinero');
  };
  const partes = (): ReactNode => {
    if (sinPrecio) {
      return (
        <>
          {conDinero}
          {conCantidad}
        </>
      );
    }
    return porDinero ? conDinero : conCantidad;
  };

  return (
    <Modal
      open={abierta}
      onClose={onClose}
      className="vender"
      wide={formas.length > 0}
      title={`¿Cómo se lleva ${prod.nombre}?`}
      sub={`${sinPrecio ? 'Sin precio fijo' : `${formatearPesos(prod.precio)} por ${unidadDe(base).singular}`} · quedan ${formatearCantidad(libre, base)}`}
      footer={
        <>
          <Boton tipo="discreto" onClick={onClose}>
            Cancelar
          </Boton>
          <Boton tipo="principal" disabled={!puede} onClick={agregar}>
            Agregar
            {lleva > 0 && ` ${formatearCantidad(lleva, base)} · ${formatearPesos(importe)}`}
          </Boton>
        </>
      }
    >
      {formas.length > 0 && <FormasDeVenta formas={formas} base={base} libre={libre} alElegir={onForma} />}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: cada modo se elige también con su letra */}
      <div className="vender-cuanto" onKeyDown={alTeclear}>
        {conModos && (
          <Opciones
            nombre="Cómo lo pide"
            elegida={porDinero ? 'dinero' : 'cantidad'}
            alElegir={(id) => setPorDinero(id === 'dinero')}
            opciones={modos}
          />
        )}
        {partes()}
      </div>
      {(libre <= 0 || lleva > libre) && (
        <CorregirExistencia prod={prod} libre={libre} onAjustar={onAjustar} />
      )}
    </Modal>
  );
}
