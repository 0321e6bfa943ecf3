import { aCentavos, aPesos, pesosEscritos } from '../../base/dinero.ts';
import type { AbonoCliente, Cliente, MetodoAbono } from '../../base/tipos/clientes.ts';
import type { Centavos, ClaveDia, Escrito, Pesos } from '../../base/tipos/comunes.ts';
import { problemaDeTope } from './correcciones.ts';
import { type AbonoVigente, abonoVigente } from './movimientos.ts';

/** Qué pasaría con un abono, o con su corrección, mientras todavía se escribe. */

export interface BorradorDeAbono {
  monto: string;
  metodo: MetodoAbono;
  /** El día en que paga lo demás; null mientras nadie lo cambie. */
  pagaEl: ClaveDia | '' | null;
}

export const ABONO_VACIO: BorradorDeAbono = { monto: '', metodo: 'efectivo', pagaEl: null };

export interface LecturaDeAbono {
  /** Lo que se va a registrar: nadie abona más de lo que debe. */
  aplicado: Pesos;
  queda: Pesos;
  /** Se escribió más de lo que debe. */
  sobra: boolean;
  /** Lo que sobra se devuelve, si pagó en efectivo. */
  cambio: Pesos;
  /** Lo escrito o, si no, el día en que ya había quedado y todavía no pasa. */
  pagaEl: ClaveDia | '';
  diaPasado: boolean;
}

export function leerAbono(
  { deuda, pagaEl: prometido }: Pick<Cliente, 'deuda' | 'pagaEl'>,
  { monto, metodo, pagaEl }: BorradorDeAbono,
  hoy: ClaveDia,
): LecturaDeAbono {
  const deudaC = aCentavos(deuda);
  const montoC = aCentavos(pesosEscritos(monto));
  const aplicadoC: Centavos = Math.min(montoC, deudaC);
  return {
    aplicado: aPesos(aplicadoC),
    queda: aPesos(deudaC - aplicadoC),
    sobra: montoC > deudaC,
    cambio: metodo === 'efectivo' ? aPesos(montoC - aplicadoC) : 0,
    pagaEl: pagaEl ?? (prometido && prometido >= hoy ? prometido : ''),
    diaPasado: !!pagaEl && pagaEl < hoy,
  };
}

export interface LecturaDeCorreccion {
  vigente: AbonoVigente;
  /** Lo que de verdad abonó; null mientras no se entienda. */
  despues: Pesos | null;
  queda: Pesos;
  cambia: boolean;
  /** Lo primero que falta, o null. */
  problema: string | null;
}

interface BorradorDeCorreccion {
  monto: Escrito<Pesos>;
  metodo: MetodoAbono;
  motivo: string;
}

export function leerCorreccion(
  { deuda, movimientos }: Pick<Cliente, 'deuda' | 'movimientos'>,
  abono: AbonoCliente,
  { monto, metodo, motivo }: BorradorDeCorreccion,
): LecturaDeCorreccion {
  const vigente = abonoVigente(abono, movimientos);
  const despues = pesosEscritos(monto);
  const despuesC = despues === null ? null : aCentavos(despues);
  const [antesC, deudaC] = [aCentavos(vigente.monto), aCentavos(deuda)];
  const deltaC = despuesC === null ? 0 : despuesC - antesC;
  const cambia = deltaC !== 0 || metodo !== vigente.metodo;

  let problema: string | null = null;
  if (despuesC === null) problema = 'Escribe cuánto abonó de verdad.';
  else if (!cambia) problema = 'Cambia el monto o la forma de pago.';
  else {
    const faltaMotivo = motivo.trim() ? null : 'Escribe por qué se corrige.';
    problema = problemaDeTope(deuda, antesC, despuesC) ?? faltaMotivo;
  }

  return {
    vigente,
    despues,
    queda: aPesos(Math.max(0, deudaC - deltaC)),
    cambia,
    problema,
  };
}
