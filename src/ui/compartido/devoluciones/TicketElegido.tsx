import { useEffect, useRef } from 'react';
import { formatearCantidad, formatearHora, formatearPesos } from '../../../base/formatos.ts';
import type { Venta } from '../../../base/tipos/ventas.ts';
import { diaYHora, metodosDeVentaTexto } from '../../../reglas/clientes/buscarTickets.ts';
import { baseDeLoVendido } from '../../../reglas/clientes/montosDevolucion.ts';
import {
  fiadoDeVenta,
  type RenglonDevolvible,
  ventaConPerdon,
} from '../../../reglas/clientes/revisarDevolucion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import { IconChevronDerecha } from '../../componentes/iconos/iconos.ts';
import { TituloDePaso } from '../../componentes/ventanas/Columnas.tsx';

interface Propiedades {
  venta: Venta;
  filas: readonly RenglonDevolvible[];
  /** Los renglones que traen lo que se buscó, del que más al que menos. */
  marcadas: ReadonlySet<number>;
  /** Los que ya se abrieron: lo que sigue es otra cosa. */
  abiertos: readonly number[];
  alElegirRenglon: (lugar: number) => void;
}

export function TicketElegido({ venta, filas, marcadas, abiertos, alElegirRenglon }: Propiedades) {
  const renglones = useRef<HTMLDivElement>(null);
  const fiado = fiadoDeVenta(venta);
  const perdonado = ventaConPerdon(venta);

  // Elegido el ticket, lo que sigue es decir qué trajo, y después qué más: sin ratón, eso es otro Enter.
  const yaEstaba = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: solo al volver al ticket o al buscar otra cosa en él
  useEffect(() => {
    const lista = renglones.current!;
    // Quien volvió sin devolver nada sigue en su renglón.
    const volvio = !yaEstaba.current && lista.contains(document.activeElement);
    yaEstaba.current = true;
    if (volvio) return;
    const botones = [...lista.querySelectorAll<HTMLButtonElement>('.dv-renglon')];
    // Si lo que se buscó ya se devolvió, otro renglón no es lo que trajo: el siguiente Enter lo devolvería.
    const soloLoBuscado = marcadas.size > 0 && abiertos.length === 0;
    const lugares = soloLoBuscado ? [...marcadas] : [...marcadas, ...botones.keys()];
    const faltan = lugares.filter((i) => !abiertos.includes(i));
    const enOrden = [...faltan, ...abiertos].map((i) => botones[i]);
    enOrden.find((boton) => boton?.disabled === false)?.focus();
  }, [marcadas]);

  return (
    <>
      <TituloDePaso paso={1} hecho>
        ¿Qué trajo de vuelta?
      </TituloDePaso>
      <div className="mv-resumen dv-resumen">
        <p>
          {diaYHora(venta, formatearHora, new Date())} · <strong>{formatearPesos(venta.total)}</strong>
        </p>
        <p>Pagó con {metodosDeVentaTexto(venta) || '—'}</p>
        {fiado > 0 && (
          <p>
            Sigue debiendo de este ticket <strong data-tono="warn">{formatearPesos(fiado)}</strong>
          </p>
        )}
        {venta.empleado && <p>Lo atendió {venta.empleado}</p>}
      </div>
      {perdonado && <NotaDeEfecto tono="warn">Se perdonó: ya no admite devolución.</NotaDeEfecto>}
      <div className="dv-renglones" ref={renglones}>
        {filas.map((fila) => (
          <Renglon key={fila.i} fila={fila} perdonado={perdonado} alElegir={() => alElegirRenglon(fila.i)} />
        ))}
      </div>
    </>
  );
}

function Renglon({
  fila: { linea, ya, queda },
  perdonado,
  alElegir,
}: {
  fila: RenglonDevolvible;
  perdonado: boolean;
  alElegir: () => void;
}) {
  const producto = useStore((t) => t.getProducto(linea.productoId) ?? null);
  const base = baseDeLoVendido(linea, producto);
  const sePuede = queda > 0 && producto !== null && !perdonado;
  return (
    <button type="button" className="dv-renglon" disabled={!sePuede} onClick={alElegir}>
      <span className="prow-name">
        {linea.nombre}
        {linea.forma && ` · ${linea.veces ?? 1} ${linea.forma}`}
      </span>
      <Rotulo tamano="renglon">{formatearPesos(linea.total)}</Rotulo>
      <small>
        {formatearCantidad(linea.cantidad, base)}
        {queda <= 0 && ' · ya se devolvió todo'}
        {queda > 0 && ya > 0 && ` · ya devolvió ${formatearCantidad(ya, base)}`}
        {queda > 0 && !producto && ' · ya no está en tu catálogo'}
      </small>
      {sePuede && <IconChevronDerecha size={18} />}
    </button>
  );
}
