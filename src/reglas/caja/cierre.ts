import { aCentavos, aPesos, leerNumero, pesosEscritos, problemaDeCifra } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

/** Cuánto se queda en el cajón para el siguiente turno: el fondo con que se abrió, nada, o lo que se escriba. */
export type OpcionDeCierre = 'fondo' | 'todo' | 'personalizado';

export const DEJAS_DE_MAS = 'No puedes dejar más dinero del que contaste.';

export interface RepartoDelCierre {
  queda: Pesos;
  retirado: Pesos;
  /** Se contó lo suficiente para dejar el fondo con que se abrió. */
  alcanzaElFondo: boolean;
  /** Se quiere dejar más de lo que hay. */
  dejaDeMas: boolean;
  /** Ya se puede cerrar. */
  listo: boolean;
}

export function repartoDelCierre(
  contado: Pesos,
  {
    opcion,
    fondo,
    escrito,
    vacio = false,
  }: {
    opcion: OpcionDeCierre;
    fondo: Pesos;
    escrito: string;
    /** Se escribió que no hay nada: un turno de puras tarjetas también se cierra. */
    vacio?: boolean;
  },
): RepartoDelCierre {
  const dejado = leerNumero(escrito);
  const contadoC = aCentavos(contado);
  const fondoC = aCentavos(fondo);
  const quedaC = { fondo: fondoC, todo: 0, personalizado: Math.max(0, aCentavos(dejado)) }[opcion];
  const alcanzaElFondo = fondoC > 0 && contadoC >= fondoC;
  const dejaDeMas = quedaC > contadoC;
  const elegido = { fondo: alcanzaElFondo, todo: true, personalizado: dejado !== null && dejado >= 0 }[
    opcion
  ];
  return {
    queda: aPesos(quedaC),
    retirado: aPesos(Math.max(0, contadoC - quedaC)),
    alcanzaElFondo,
    dejaDeMas,
    listo: (contadoC > 0 || vacio) && !problemaDeCifra(contado) && !dejaDeMas && elegido,
  };
}

/** Lo contado de una vez, sin separar billetes; cero si no se entiende. */
export const totalContado = (escrito: string): Pesos => pesosEscritos(escrito) ?? 0;

/** Alguien escribió un cero: contó y el cajón está vacío. */
export const escribioCero = (escritos: readonly (string | number | undefined)[]): boolean =>
  escritos.some((e) => leerNumero(e) === 0);

/**
 * Lo que otra caja cobró o pagó mientras aquí se contaba: sin revisarlo, al cerrar parecería que falta o que sobra. Quien
 * cuenta a ciegas no sabe cuánto fue, ni si entró. Las cifras son null mientras llegan las ventas del turno.
 */
export function avisoAlContar(alEmpezar: Pesos | null, esperado: Pesos | null, ciego = false): string | null {
  const movidoC = alEmpezar === null || esperado === null ? 0 : aCentavos(esperado) - aCentavos(alEmpezar);
  if (movidoC === 0) return null;
  if (ciego) return 'Mientras contabas se movió dinero en otra caja: revisa tu conteo.';
  const monto = formatearPesos(aPesos(Math.abs(movidoC)));
  return movidoC > 0
    ? `Mientras contabas entraron ${monto} en otra caja: revisa que estén en lo que contaste.`
    : `Mientras contabas salieron ${monto} en otra caja: revisa que ya no estén en lo que contaste.`;
}

export type Veredicto = 'cuadra' | 'falta' | 'sobra';

/** Un centavo de más o de menos ya no cuadra. */
export function veredictoDelCorte({ diferencia }: Pick<Corte, 'diferencia'>): Veredicto {
  const diferenciaC = aCentavos(diferencia);
  if (diferenciaC === 0) return 'cuadra';
  return diferenciaC < 0 ? 'falta' : 'sobra';
}
