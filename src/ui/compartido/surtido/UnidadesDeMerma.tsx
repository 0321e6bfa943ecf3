/*
 * Asks how much of a product was lost: by unit and number, by weight, from the scale or with a tap
 * on a suggested amount. The draft belongs to the parent: changes go out through poner, and the
 * unit, the total and its flags come back already worked out in calculo. The only state kept here
 * is a counter that restarts the entry field when its text is set by something other than typing.
 * The text helpers word a loss and the stock for the user.
 */
import { useId, useState } from 'react';
import { leerNumero } from '../../../base/dinero.ts';
import { escribirCantidad } from '../../../base/formatos.ts';
import { mayusculaInicial } from '../../../base/texto.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../../base/tipos/comunes.ts';
import type { BorradorDeMerma } from '../../../reglas/existencias/borradorDeMerma.ts';
import {
  type CalculoMerma,
  cantidadConGramos,
  cantidadesRapidasMerma,
} from '../../../reglas/existencias/mermas.ts';
import type { UnidadMerma } from '../../../reglas/existencias/unidadesDeMerma.ts';
import { cantidadDeProducto } from '../../../reglas/productos/unidades.ts';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { Segmentos } from '../../componentes/controles/Segmentos.tsx';
import { CampoPeso } from './CampoPeso.tsx';
import { PesoDeBascula } from './PesoDeBascula.tsx';
import './UnidadesDeMerma.css';

export interface PropiedadesDeUnidadesDeMerma {
  prod: Producto;
  /** Lo escrito. */
  c: Pick<BorradorDeMerma, 'unidadId' | 'texto' | 'gramos'>;
  /**
   * Receives only the fields that change, so the parent has to merge them into its draft: the
   * grams field, for instance, sends gramos alone.
   */
  poner: (cambios: Partial<BorradorDeMerma>) => void;
  /** Lo que dijo `calcularCantidadMerma`. */
  calculo: CalculoMerma;
  /**
   * With a single unit there is nothing to choose, and the selector is not drawn.
   */
  lista: readonly UnidadMerma[];
  /** Lo que ningún ticket abierto tiene apartado. */
  libre: Cantidad;
}

/** "≈ 900 g"; raya si todavía no hay cantidad. */
export const textoDeMerma = ({ cantidad, aprox, base }: Pick<CalculoMerma, 'cantidad' | 'aprox' | 'base'>) =>
  cantidad > 0 ? `${aprox ? '≈ ' : ''}${cantidadConGramos(cantidad, base)}` : '—';

/** "Hay 9 kg, 1.2 kg en un ticket abierto." */
export function textoDeLoQueHay(prod: Producto, enTickets: Cantidad): string {
  // With nothing set aside the clause disappears and the sentence is just "Hay 9 kg."
  const apartado = enTickets > 0 ? `, ${cantidadDeProducto(enTickets, prod)} en un ticket abierto` : '';
  return `Hay ${cantidadDeProducto(prod.stock, prod)}${apartado}.`;
}

/**
 * Base units entered through CampoPeso. The same product counted in another unit, such as boxes,
 * uses the plain numeric field.
 */
const SE_PESA: readonly UnidadBase[] = ['kilo', 'litro'];

/** Cuánto se perdió, en piezas, kilos, cajas o como sea más fácil contarlo. */
export function UnidadesDeMerma({ prod, c, poner, calculo, lista, libre }: PropiedadesDeUnidadesDeMerma) {
  // Taken from calculo and not from c.unidadId, so the screen shows the same unit the total was
  // worked out with.
  const { unidad, base } = calculo;
  const idDeGramos = useId();
  // Part of the key of both entry fields: when it goes up, React discards the field and mounts a
  // new one, with its focus and inner state started over.
  const [vez, setVez] = useState(0);
  /** Lo que no se teclea en el campo lo vuelve a empezar. */
  const ponerDesdeFuera = (cambios: Partial<BorradorDeMerma>) => {
    poner(cambios);
    // Typing calls poner directly and skips this step; a new key on each keystroke would remount
    // the field under the user's fingers.
    setVez(vez + 1);
  };
  // The unit changes together with the text because these quantities are in the base unit: 1.2 kg
  // written while boxes were chosen would be read as 1.2 boxes.
  const ponerEnBase = (cantidad: Cantidad) =>
    ponerDesdeFuera({ unidadId: 'base', texto: escribirCantidad(cantidad) });

  // Tapping the unit already chosen does nothing, so the text survives; another unit empties it,
  // since 3 boxes are not 3 kilos. The weight field stores zero as empty text. For the grams, what
  // was typed wins over the unit's own figure, and an erased field stays empty because ?? only
  // replaces null or undefined.
  return (
    <div className="unidades-merma">
      {lista.length > 1 && (
        <Segmentos
          nombre="Cómo lo cuentas"
          elegida={unidad.id}
          opciones={lista.map(({ id, plural, detalle }) => ({
            id,
            label: mayusculaInicial(plural),
            nota: detalle && `de ${detalle}`,
          }))}
          alElegir={(unidadId) => unidadId !== unidad.id && ponerDesdeFuera({ unidadId, texto: '' })}
        />
      )}
      {unidad.id === 'base' && SE_PESA.includes(base) ? (
        <>
          <CampoPeso
            key={vez}
            autoFocus
            litros={base === 'litro'}
            valorKg={c.texto}
            onChangeKg={(kilos) =>
              poner({ unidadId: 'base', texto: kilos > 0 ? escribirCantidad(kilos) : '' })
            }
          />
          <PesoDeBascula activo={base === 'kilo'} onTomar={ponerEnBase} />
        </>
      ) : (
        <Entrada
          key={`${unidad.id} ${vez}`}
          autoFocus
          className="input-lg"
          type="number"
          min={0}
          step={unidad.entera ? 1 : 'any'}
          placeholder="0"
          aria-label={`Cantidad, en ${unidad.plural}`}
          sufijo={leerNumero(c.texto) === 1 ? unidad.singular : unidad.plural}
          value={c.texto}
          onChange={({ target }) => poner({ texto: target.value })}
        />
      )}
      {unidad.pesada && (
        <div className="merma-cada campos-chicos">
          <label htmlFor={idDeGramos}>
            Cada {unidad.singular} pesa{unidad.gramos ? ' unos' : ''}
          </label>
          <Entrada
            id={idDeGramos}
            type="number"
            min={0}
            step="any"
            placeholder="0"
            sufijo="g"
            value={c.gramos ?? unidad.gramos ?? ''}
            onChange={({ target }) => poner({ gramos: target.value })}
          />
          {calculo.cantidad > 0 && !calculo.topada && <strong>{textoDeMerma(calculo)}</strong>}
        </div>
      )}
      {cantidadesRapidasMerma(prod, libre, new Date()).map(({ id, titulo, cantidad, detalle }) => (
        <button
          key={id}
          type="button"
          className="mr-todo-fila"
          // Quien lo quiere lo toca: de paso, se llevaría todo.
          data-sin-tab=""
          aria-pressed={unidad.id === 'base' && leerNumero(c.texto) === cantidad}
          onClick={() => ponerEnBase(cantidad)}
        >
          <strong>{titulo}</strong>
          <span>{detalle}</span>
        </button>
      ))}
    </div>
  );
}
