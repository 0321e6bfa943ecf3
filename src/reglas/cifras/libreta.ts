import { aCentavos, aPesos, sumarPesos } from '../../base/dinero.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { Centavos, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import { type CorreccionesFiado, correccionesDeFiado } from '../clientes/correcciones.ts';
import { type AbonosPorMetodo, abonosPorMetodo } from '../clientes/movimientos.ts';
import { clienteAtrasado } from '../clientes/riesgo.ts';
import type { RangoFechas } from '../periodo/periodo.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';

/** Lo que se movió en la libreta en un periodo, y lo que ya se atrasó hoy. */
export interface LibretaDelPeriodo {
  vencido: Pesos;
  abonos: AbonosPorMetodo;
  correcciones: CorreccionesFiado;
}

/** Un paso por cliente: abrir la cuenta de miles tarda. */
export function* libretaDelPeriodo(
  { clientes, config }: Pick<DatosDePiezas, 'clientes' | 'config'>,
  { desde, hasta }: RangoFechas,
  ahora: Date,
): Generator<undefined, LibretaDelPeriodo> {
  let vencidoC: Centavos = 0;
  const movidos: LoMovido[] = [];
  for (const cliente of clientes) {
    if (clienteAtrasado(cliente, config.fiado, ahora)) vencidoC += aCentavos(cliente.deuda);
    const suyo = loMovidoEn(cliente, desde.getTime(), hasta.getTime());
    if (suyo) movidos.push(suyo);
    yield;
  }
  const sumar = (monto: (movido: LoMovido) => Pesos) => sumarPesos(movidos.map(monto));
  return {
    vencido: aPesos(vencidoC),
    abonos: {
      total: sumar(({ abonos }) => abonos.total),
      efectivo: sumar(({ abonos }) => abonos.efectivo),
      tarjeta: sumar(({ abonos }) => abonos.tarjeta),
      transferencia: sumar(({ abonos }) => abonos.transferencia),
      veces: movidos.reduce((veces, { abonos }) => veces + abonos.veces, 0),
    },
    correcciones: {
      filas: movidos
        .flatMap(({ correcciones }) => correcciones.filas)
        .sort((a, b) => b.fecha.getTime() - a.fecha.getTime()),
      perdida: sumar(({ correcciones }) => correcciones.perdida),
    },
  };
}

type LoMovido = Pick<LibretaDelPeriodo, 'abonos' | 'correcciones'>;

interface Pregunta {
  desde: Milisegundos;
  hasta: Milisegundos;
  movido: LoMovido | null;
}

interface Recuerdo {
  masNuevo: Milisegundos;
  preguntas: readonly Pregunta[];
}

/** La libreta, los reportes y la hoja preguntan cada uno por sus días: ir de uno a otro no abre todas las cuentas. */
const SE_RECUERDAN = 4;

/** Lo último que se le preguntó a cada uno: cuando uno abona tampoco hay que abrir las de los demás. */
const recuerdos = new WeakMap<ClienteConAtraso, Recuerdo>();

function loMovidoEn(cliente: ClienteConAtraso, desde: Milisegundos, hasta: Milisegundos): LoMovido | null {
  const { masNuevo, preguntas = [] } = recuerdos.get(cliente) ?? {};
  if (masNuevo !== undefined && masNuevo < desde) return null;
  const igual = preguntas.find((previa) => previa.desde === desde && previa.hasta === hasta);
  if (igual) return igual.movido;
  const abonos = abonosPorMetodo([cliente], desde, hasta);
  const correcciones = correccionesDeFiado([cliente], desde, hasta);
  const movido = abonos.veces + correcciones.filas.length > 0 ? { abonos, correcciones } : null;
  recuerdos.set(cliente, {
    masNuevo: masNuevo ?? cliente.movimientos[0]?.fecha.valueOf() ?? Number.NEGATIVE_INFINITY,
    preguntas: [{ desde, hasta, movido }, ...preguntas].slice(0, SE_RECUERDAN),
  });
  return movido;
}
