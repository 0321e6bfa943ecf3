/*
 * Turns one register of the shop into a table of texts for a list element. `filasDeLista` resolves
 * the period, finds the writer of that register and gives it the range and a test that says which
 * ids belong. The writer searches, adds up everything found and formats just the rows that fit.
 * When period or register is missing, an empty list comes back with a message.
 */
import { sumarPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { CuentasTaller } from './cuentas.ts';
import { resolverPeriodoTaller } from './periodos.ts';
import { idsDe } from './quienes.ts';
import type { PedidoDeLista, Registro } from './registros.ts';
import * as registros from './registros.ts';
import type { ElementoLienzo, RegistroLista } from './tipos.ts';

/** Un registro de la tienda, renglón por renglón. */

export interface ListaDeTaller {
  columnas: string[];
  filas: string[][];
  /** De toda la lista, también de lo que no se muestra. */
  total: string[] | null;
  /** Cuántos hay, quepan o no. */
  cuantas: number;
  vacio: string | null;
  /**
   * Name of the resolved period; empty when there was none.
   */
  periodo: string;
}

type Lista = Pick<ListaDeTaller, 'columnas' | 'filas' | 'total' | 'cuantas'>;

/** Solo se escriben los renglones que se van a ver: puede haber cien mil. */
const listar =
  <T>({ columnas, buscar, fila, total }: Registro<T>) =>
  (pedido: PedidoDeLista, limite: number): Lista => {
    const todos = buscar(pedido);
    // Added up before the cut, so the limit never changes the total. It has a value whenever
    // `total` exists, which is what lets `suma!` stand below.
    const suma = total && formatearPesos(sumarPesos(todos.map(total.monto)));
    return {
      columnas,
      filas: todos.slice(0, limite).map(fila),
      total:
        total && todos.length > 0
          ? columnas.map((columna, i) => (i === 0 ? 'Total' : columna === total.columna ? suma! : ''))
          : null,
      cuantas: todos.length,
    };
  };

const LISTAS: Readonly<Record<RegistroLista, (pedido: PedidoDeLista, limite: number) => Lista>> = {
  ventas: listar(registros.ventas),
  reabastos: listar(registros.reabastos),
  mermas: listar(registros.mermas),
  conteos: listar(registros.conteos),
  devoluciones: listar(registros.devoluciones),
  precios: listar(registros.precios),
  gastos: listar(registros.gastos),
  libreta: listar(registros.libreta),
};

const LIMITE_DE_SIEMPRE = 40;
const LIMITE_MAYOR = 200;

const sinLista = (vacio: string, periodo = ''): ListaDeTaller => ({
  columnas: [],
  filas: [],
  total: null,
  cuantas: 0,
  vacio,
  periodo,
});

export function filasDeLista(cuentas: CuentasTaller, elemento: ElementoLienzo): ListaDeTaller {
  const { datos, ahora } = cuentas;
  const { registro, fuente = 'tienda', ids = [], limite } = elemento;
  const rango = resolverPeriodoTaller(elemento.periodos?.[0], ahora);
  if (!rango) return sinLista('Elige el periodo.');
  // Asks for own keys, so inherited names don't pass; an undefined `registro` becomes the text
  // "undefined" and isn't found either.
  const escribir = Object.hasOwn(LISTAS, String(registro)) ? LISTAS[registro!] : null;
  if (!escribir) return sinLista('Elige qué lista.', rango.nombre);

  const elegidos = new Set(idsDe(cuentas, fuente, ids));
  // For the whole shop even records without an id pass; for other sources they are left out.
  const esDeLista: PedidoDeLista['esDeLista'] = (id) => fuente === 'tienda' || (!!id && elegidos.has(id));
  // Missing or 0 gives 40, 3.7 gives 3, -5 gives 1 and 900 gives 200.
  const cuantos = Math.min(LIMITE_MAYOR, Math.max(1, Math.trunc(limite || LIMITE_DE_SIEMPRE)));
  const lista = escribir({ datos, rango, esDeLista, elemento }, cuantos);
  return {
    ...lista,
    vacio: lista.cuantas === 0 ? 'No hay nada en este periodo.' : null,
    periodo: rango.nombre,
  };
}
