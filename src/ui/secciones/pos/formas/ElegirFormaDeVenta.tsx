import { type KeyboardEvent, type ReactNode, useRef, useState } from 'react';
import { pesosPositivos } from '../../../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import {
  cantidadPedida,
  cantidadPorDinero,
  formasOfrecidas,
  ofrecePorDinero,
} from '../../../../reglas/ventas/formasDeVenta.ts';
import { calcularLinea } from '../../../../reglas/ventas/linea.ts';
import { faltaPrecio } from '../../../../reglas/ventas/mostrador.ts';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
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
  dejaAjustar: () => boolean;
  /** Lo que de verdad hay, contando lo que ya va en los tickets. */
  onAjustar: (real: Cantidad) => Cantidad | null;
}

const SIN_DECIR = { porDinero: false, monto: '', cantidad: '', aMano: false };

/** "$20": el campo está vacío, o todo marcado. Detrás de una cifra, el signo es suyo. */
const empiezaConPesos = ({ key, target }: KeyboardEvent): boolean =>
  key === '$' && String(document.getSelection()) === (target as HTMLInputElement).value;

/** Cuánto se lleva de algo que se vende suelto o en varias formas. */
export function ElegirFormaDeVenta({
  prod: pedido,
  libre,
  onClose,
  onConfirm,
  onForma,
  dejaAjustar,
  onAjustar,
}: Propiedades) {
  const campo = useRef<HTMLInputElement>(null);
  const prod = useMientrasSeVa(pedido, pedido?.id ?? null)?.valor;
  const [{ porDinero, monto, cantidad, aMano }, poner] = useCaptura(pedido?.id, SIN_DECIR);
  const [fallaBascula, setFallaBascula] = useState(false);
  if (!prod) return null;

  const base = unidadBaseProducto(prod);
  const textos = TEXTOS_DE_MEDIDA[base];
  const formas = formasOfrecidas(prod);
  // Entonces se preguntan los dos: cuánto lleva y cuánto se cobra.
  const sinPrecio = faltaPrecio(prod);
  const pesos = pesosPositivos(monto) ?? 0;
  const lleva = porDinero && !sinPrecio ? cantidadPorDinero(prod, pesos) : cantidadPedida(cantidad);
  const cobra = porDinero || sinPrecio ? pesos : null;
  // El peso que se quedó en el campo es de antes de que la báscula fallara; uno escrito sí vale.
  const deFiar = aMano || !fallaBascula;
  const puede = lleva > 0 && lleva <= libre && cobra !== 0 && deFiar;
  // Lo mismo que dirá su renglón: con el mayoreo y la promoción que le toquen.
  const importe = cobra ?? calcularLinea({ cantidad: lleva }, prod, Date.now()).total;

  const corregir = (real: Cantidad) => {
    if (onAjustar(real) === null) return false;
    // Lo que sigue es agregarlo.
    campo.current?.focus();
    return true;
  };

  const conDinero = (
    <PorDinero
      campo={campo}
      prod={prod}
      libre={libre}
      monto={monto}
      alCambiar={(texto) => poner({ monto: texto })}
      sinPrecio={sinPrecio}
    />
  );
  const conCantidad = (
    <PorCantidad
      campo={campo}
      prod={prod}
      libre={libre}
      cantidad={cantidad}
      aMano={aMano}
      escuchar={pedido !== null}
      sinAtajos={sinPrecio}
      alCambiar={(texto, deLaBascula = false) => poner({ cantidad: texto, aMano: !deLaBascula })}
      alFallarBascula={setFallaBascula}
    />
  );
  const conModos = ofrecePorDinero(prod) && !sinPrecio;
  const modos = [
    { id: 'cantidad', label: textos.modo, tecla: textos.tecla },
    { id: 'dinero', label: 'Por dinero', tecla: 'D' },
  ];
  // Los campos son de números: la letra solo puede ser la de un modo.
  const alTeclear = (evento: KeyboardEvent) => {
    const letra = empiezaConPesos(evento) ? 'D' : evento.key.toUpperCase();
    const modo = modos.find(({ tecla }) => tecla === letra);
    if (!conModos || !modo || evento.ctrlKey || evento.altKey || evento.metaKey) return;
    evento.preventDefault();
    poner({ porDinero: modo.id === 'dinero' });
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
    <VentanaDeCaptura
      open={pedido !== null}
      onClose={onClose}
      wide={formas.length > 0}
      title={`¿Cómo se lleva ${prod.nombre}?`}
      sub={`${sinPrecio ? 'Sin precio fijo' : `${formatearPesos(prod.precio)} por ${unidadDe(base).singular}`} · quedan ${formatearCantidad(libre, base)}`}
      verbo={['Agregar', lleva > 0 && `${formatearCantidad(lleva, base)} · ${formatearPesos(importe)}`]
        .filter(Boolean)
        .join(' ')}
      disabled={!puede}
      sePierde={false}
      alGuardar={() => onConfirm(lleva, cobra)}
      enter="termina"
    >
      {formas.length > 0 && <FormasDeVenta formas={formas} base={base} libre={libre} alElegir={onForma} />}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: cada modo se elige también con su letra */}
      <div className="vender-cuanto" onKeyDown={alTeclear}>
        {conModos && (
          <Opciones
            nombre="Cómo lo pide"
            elegida={porDinero ? 'dinero' : 'cantidad'}
            alElegir={(id) => poner({ porDinero: id === 'dinero' })}
            opciones={modos}
          />
        )}
        {partes()}
      </div>
      {(libre <= 0 || lleva > libre) && (
        <CorregirExistencia prod={prod} libre={libre} dejaAjustar={dejaAjustar} onAjustar={corregir} />
      )}
    </VentanaDeCaptura>
  );
}
