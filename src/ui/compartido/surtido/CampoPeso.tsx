import { useState } from 'react';
import { leerNumero, redondearCantidad } from '../../../base/dinero.ts';
import { escribirCantidad } from '../../../base/formatos.ts';
import type { Cantidad } from '../../../base/tipos/comunes.ts';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { Segmentos } from '../../componentes/controles/Segmentos.tsx';
import './CampoPeso.css';

export interface PropiedadesDeCampoPeso {
  /** En kilos, o en litros. Para ponerlo desde fuera hay que darle otra `key`: solo el campo sabe si son gramos. */
  valorKg: string | number | null | undefined;
  /** `escrito` distingue un cero de un campo vacío. */
  onChangeKg: (kilos: number, escrito: string) => void;
  autoFocus?: boolean;
  /** Lo que dice el sistema que hay: quien tiene costales sí cuenta cientos de kilos. */
  hay?: Cantidad;
  litros?: boolean;
}

type Medida = 'grande' | 'chica';

/** Nadie pesa cien kilos de queso: desde aquí son gramos, mientras no se diga otra cosa. */
const GRAMOS_DESDE = 100;

const numeroDe = (texto: string) => Math.max(0, leerNumero(texto) ?? 0);
const enKilos = (numero: number, medida: Medida) =>
  redondearCantidad(medida === 'chica' ? numero / 1000 : numero);

/** Un peso escrito en kilos o en gramos, como salga: entiende cuál de los dos es. */
export function CampoPeso({
  valorKg,
  onChangeKg,
  autoFocus,
  hay = 0,
  litros = false,
}: PropiedadesDeCampoPeso) {
  const valor = leerNumero(valorKg) ?? 0;
  const [texto, setTexto] = useState(valor > 0 || valorKg === '0' ? escribirCantidad(valor) : '');
  const [medida, setMedida] = useState<Medida>('grande');
  const [supuesta, setSupuesta] = useState(true);
  const [anterior, setAnterior] = useState(valor);
  if (valor !== anterior) {
    setAnterior(valor);
    // Quien lo usa empezó de nuevo.
    if (valor <= 0 && numeroDe(texto) > 0) setTexto('');
  }

  const cambiar = (nuevo: string, en: Medida) => {
    setTexto(nuevo);
    setMedida(en);
    onChangeKg(enKilos(numeroDe(nuevo), en), nuevo);
  };
  const sonGramos = (numero: number) => numero >= GRAMOS_DESDE && numero > 2 * hay;
  const alEscribir = (nuevo: string) =>
    cambiar(nuevo, supuesta ? (sonGramos(numeroDe(nuevo)) ? 'chica' : 'grande') : medida);

  const cortas = litros ? { grande: 'L', chica: 'ml' } : { grande: 'kg', chica: 'g' };
  const escrito = numeroDe(texto);
  const kilos = enKilos(escrito, medida);
  return (
    <div className="campo-peso">
      <div>
        <Entrada
          className="input-lg"
          type="number"
          min={0}
          step="any"
          inputMode="decimal"
          placeholder="0"
          aria-label={litros ? 'Cuánto, en litros o mililitros' : 'Peso, en kilos o gramos'}
          autoFocus={autoFocus}
          value={texto}
          onChange={({ target }) => alEscribir(target.value)}
        />
        <Segmentos
          nombre="Unidad"
          elegida={medida}
          opciones={[
            { id: 'grande', label: cortas.grande },
            { id: 'chica', label: cortas.chica },
          ]}
          alElegir={(en) => {
            setSupuesta(false);
            cambiar(texto, en);
          }}
        />
      </div>
      {escrito > 0 && (
        <p aria-live="polite">
          = {escribirCantidad(kilos)} {cortas.grande}
          {medida === 'grande' && kilos < 1 && ` (${Math.round(kilos * 1000)} ${cortas.chica})`}
          {supuesta && <em> · supuesto, puedes cambiarlo</em>}
        </p>
      )}
    </div>
  );
}
