/*
 * Draws one numeric field per denomination in use, grouped into bills and coins, plus a separate
 * block for the total. The parent holds the count as text keyed by value; each field reads its own
 * key and sends back a whole new record on change. Subtotals are worked out from that record on
 * each render, so none are stored here.
 */
import { useId } from 'react';
import { problemaDeCifra } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import {
  DENOMINACIONES,
  etiquetaDenominacion,
  totalArqueo,
} from '../../../reglas/configuracion/denominaciones.ts';
import { ErrorDeCampo } from '../../componentes/controles/Campo.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import './RejillaDenominaciones.css';

/** Cuántas piezas se escribieron de cada denominación: { "500": "2", "0.5": "" }. */
export type Arqueo = Readonly<Record<string, string>>;

interface PropiedadesDeArqueo {
  conteo: Arqueo;
  setConteo: (conteo: Arqueo) => void;
}

/** Más no caben en un cajón: es un código, o una tecla que se quedó apretada. */
const CIFRAS_DE_UN_MONTON = 5;

/**
 * The order here puts bills above coins, and tipo must match the one in DENOMINACIONES for a group
 * to find its fields.
 */
const GRUPOS = [
  { tipo: 'billete', nombre: 'Billetes', cuantos: '¿Cuántos?' },
  { tipo: 'moneda', nombre: 'Monedas', cuantos: '¿Cuántas?' },
] as const;

/** El arqueo: billetes y monedas que esta tienda usa, del mayor al menor. */
export function RejillaDenominaciones({
  denominaciones,
  autoFocus = false,
  ...conteo
}: PropiedadesDeArqueo & { denominaciones: readonly Pesos[]; autoFocus?: boolean }) {
  // Prefixes the heading ids, so two grids on one page do not share them; the fields point to
  // their heading through aria-describedby.
  const id = useId();
  return (
    <div className="arqueo">
      {GRUPOS.map(({ tipo, nombre, cuantos }) => {
        // The order comes from DENOMINACIONES, not from the prop, and a value missing from that
        // table gets no field.
        const suyas = DENOMINACIONES.filter((d) => d.tipo === tipo && denominaciones.includes(d.valor));
        // A shop that uses no coins sees no empty 'Monedas' heading.
        if (suyas.length === 0) return null;
        return (
          <section key={tipo}>
            <h5 id={`${id}-${tipo}`}>
              {nombre} <span>{cuantos}</span>
            </h5>
            {suyas.map(({ valor }) => (
              <CampoDenominacion
                key={valor}
                valor={valor}
                seCuenta={`${id}-${tipo}`}
                autoFocus={autoFocus && valor === Math.max(...denominaciones)}
                {...conteo}
              />
            ))}
          </section>
        );
      })}
    </div>
  );
}

/**
 * The total arrives already added up; a problem with the figure is shown below it without hiding
 * it.
 */
export function TotalContado({ total }: { total: Pesos }) {
  const problema = problemaDeCifra(total);
  return (
    <>
      <div className="ciego-total">
        <span>Total contado</span>
        <Rotulo tamano="cambio">{formatearPesos(total)}</Rotulo>
      </div>
      {problema && <ErrorDeCampo>{problema}</ErrorDeCampo>}
    </>
  );
}

function CampoDenominacion({
  valor,
  seCuenta,
  autoFocus,
  conteo,
  setConteo,
}: PropiedadesDeArqueo & { valor: Pesos; seCuenta: string; autoFocus?: boolean }) {
  // The key is the plain number as text, so 0.5 is stored under "0.5".
  const clave = String(valor);
  const nombre = etiquetaDenominacion(valor);
  // The one-item list limits the sum to this denomination.
  const subtotal = totalArqueo(conteo, [valor]);
  // A written "0" counts as started, because it is a non-empty string; a cleared field does not.
  const yaSeConto = Object.values(conteo).some(Boolean);
  // Typing copies the record and replaces one key, cut to five characters: "123456" is kept as
  // "12345". data-billete is set from 20 up, so a 10 goes without it.
  return (
    <label className="ciego-denom campos-de-cifra" data-billete={valor >= 20 ? valor : undefined}>
      <span>{nombre}</span>
      <input
        className="input"
        // biome-ignore lint/a11y/noAutofocus: se acaba de pedir contar
        autoFocus={autoFocus}
        type="number"
        data-se-escribe="billetes"
        min={0}
        step={1}
        inputMode="numeric"
        placeholder="0"
        aria-label={nombre}
        aria-describedby={seCuenta}
        // De lo que no hay, no se escribe nada.
        data-puede-faltar={yaSeConto ? '' : undefined}
        value={conteo[clave] ?? ''}
        onChange={(e) => setConteo({ ...conteo, [clave]: e.target.value.slice(0, CIFRAS_DE_UN_MONTON) })}
        onFocus={(e) => e.target.select()}
      />
      <span className="ciego-subtotal">{subtotal > 0 && formatearPesos(subtotal)}</span>
    </label>
  );
}
