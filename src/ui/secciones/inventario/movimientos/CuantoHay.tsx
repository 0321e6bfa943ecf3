/*
 * Draws the field for the real amount on the shelf, in one of two forms chosen by the base unit.
 * Kilos and litres get a weight field with a scale reader beside it, and other units get a plain
 * number input. The text belongs to the caller: it comes in as a prop and every change goes back
 * through alEscribir.
 */
import { useState } from 'react';
import { escribirCantidad } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';
import { cantidadDeProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { CampoPeso } from '../../../compartido/surtido/CampoPeso.tsx';
import { PesoDeBascula } from '../../../compartido/surtido/PesoDeBascula.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';

interface Propiedades {
  prod: Producto;
  base: UnidadBase;
  enTickets: Cantidad;
  texto: string;
  /**
   * Receives text, not a number, so an empty field stays different from a written zero. A weight
   * above zero is passed on formatted; otherwise the raw text goes through.
   */
  alEscribir: (texto: string) => void;
}

/** Lo que hay en el estante, pesado o contado. */
export function CuantoHay({ prod, base, enTickets, texto, alEscribir }: Propiedades) {
  const [tomados, setTomados] = useState(0);
  const sePesa = base === 'kilo' || base === 'litro';
  return (
    <>
      <p className="mov-nota">
        Escribe <strong>lo que hay de verdad</strong>
        {enTickets > 0 &&
          `, contando lo que ya está en tickets abiertos (${cantidadDeProducto(enTickets, prod)})`}
        .{sePesa && ' Un costal «de 20 kg» casi nunca pesa 20.'}
      </p>
      {sePesa ? (
        <>
          <CampoPeso
            key={tomados}
            autoFocus
            hay={prod.stock}
            litros={base === 'litro'}
            valorKg={texto}
            onChangeKg={(kilos, escrito) => alEscribir(kilos > 0 ? escribirCantidad(kilos) : escrito)}
          />
          <PesoDeBascula
            activo={base === 'kilo'}
            onTomar={(kilos) => {
              alEscribir(escribirCantidad(kilos));
              // The counter is the key of CampoPeso, so taking a weight remounts the field and
              // drops whatever it held internally, even when the same weight is taken twice.
              setTomados(tomados + 1);
            }}
          />
        </>
      ) : (
        <Entrada
          autoFocus
          className="input-lg"
          type="number"
          min={0}
          step={base === 'pieza' ? 1 : 'any'}
          placeholder="0"
          aria-label="Cuánto hay de verdad"
          sufijo={unidadDe(base).corta}
          value={texto}
          onChange={({ target }) => alEscribir(target.value)}
        />
      )}
    </>
  );
}
