/*
 * Watches several lists for records where more was paid, returned, used or added than there was,
 * and announces them. Each list has its own finder in HALLAR that turns the excess into a DeMas; a
 * review gathers them all, keeps the ones that grew, says them, and notes them in the record and
 * the bitácora. The review is handed to vigilar together with a test for whether a watched list
 * has changed since the last pass. No review runs until empezar is called.
 */
import { redondearDecimales } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { productosRepetidos } from '../../base/repetidos.ts';
import { enumerar } from '../../base/texto.ts';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { devueltoDeMas } from '../../reglas/clientes/revisarDevolucion.ts';
import { aFavorDe } from '../../reglas/clientes/saldo.ts';
import { pagadoDeMas } from '../../reglas/proveedores/deudas.ts';
import { contadoDeMas } from '../../reglas/proveedores/saldos.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { vigilar } from '../nucleo/vigilar.ts';
import { type Bitacora, DE_NADIE } from './bitacora.ts';
import type { Proveedores } from './proveedores.ts';
import type { Tickets } from './tickets.ts';

interface Dominios {
  bitacora: Bitacora;
  proveedores: Proveedores;
  tickets: Tickets;
}

/**
 * The order matters: listas() and revisadas are compared position by position. Each list named
 * here also needs a finder in HALLAR, which the mapped type enforces.
 */
const VIGILADAS = ['clientes', 'recepciones', 'intercambios', 'devoluciones', 'productos'] as const;
type Vigilada = (typeof VIGILADAS)[number];

/** De un registro se hizo más de lo que había. */
interface DeMas extends Pick<Movimiento, 'tipo' | 'nombre' | 'detalle'> {
  id: string;
  /** En pesos, o lo que sea del producto. */
  cuanto: Pesos | Cantidad;
}

/** Dos cajas que pasaron la misma entrega repiten muchos: todos caben en un aviso. */
const SE_NOMBRAN = 3;

const ESPERA_PARA_REVISAR_MS = 3000;

/**
 * Dos cajas que no se ven pueden cobrar, pagar, devolver, gastar o dar de alta lo mismo. Lo hecho no se deshace, y
 * alguien tiene que aclararlo. Se dice en las que estén abiertas; si no hay ninguna, en la primera que abra. En la
 * bitácora queda un solo renglón aunque lo apunten varias: todas le ponen el mismo id.
 */
export function crearHechoDeMas(nucleo: Nucleo, { bitacora, proveedores, tickets }: Dominios) {
  const { leer, rechazar } = nucleo;

  const HALLAR: { [C in Vigilada]: () => DeMas[] } = {
    clientes: () =>
      leer('clientes').flatMap((cliente) => {
        const aFavor = aFavorDe(cliente);
        if (aFavor === 0) return [];
        const nombre = nombreCliente(cliente);
        const detalle = `Dos cajas le bajaron la misma deuda a ${nombre}: tiene ${formatearPesos(aFavor)} a su favor.`;
        return [{ id: cliente.id, cuanto: aFavor, tipo: 'correccion_abono', nombre, detalle }];
      }),
    recepciones: () =>
      nucleo.recepciones().flatMap((recepcion) => {
        const deMas = pagadoDeMas(recepcion);
        if (deMas === 0) return [];
        const nombre = proveedores.buscar(recepcion.proveedorId)?.nombre ?? 'un proveedor';
        const detalle = `Dos cajas le pagaron lo mismo a ${nombre}: van ${formatearPesos(deMas)} de más.`;
        return [{ id: recepcion.id, cuanto: deMas, tipo: 'pago', nombre, detalle }];
      }),
    intercambios: () =>
      leer('intercambios').flatMap(({ id, nombre, proveedorNombre, ...saldo }) => {
        const deMas = contadoDeMas(saldo);
        if (deMas === 0) return [];
        const detalle = saldo.perdidaSaldo
          ? `Una caja dio por perdido el saldo de ${proveedorNombre} y otra lo usó: ${formatearPesos(deMas)} están contados dos veces.`
          : `Dos cajas usaron el mismo saldo de ${proveedorNombre}: van ${formatearPesos(deMas)} de más.`;
        return [{ id, cuanto: deMas, tipo: 'intercambio', nombre, detalle }];
      }),
    devoluciones: () =>
      devueltoDeMas(leer('devoluciones'), leer('ventas')).map(({ id, nombre, deMas }) => {
        const detalle = `Dos cajas devolvieron lo mismo de un ticket: de ${nombre} va ${escribirCantidad(deMas)} de más.`;
        return { id, cuanto: deMas, tipo: 'devolucion', nombre, detalle };
      }),
    productos() {
      const aLaVenta = leer('productos').filter(({ id }) => !tickets.fueraDeVenta().has(id));
      return productosRepetidos(aLaVenta).flatMap(([primero, ...demas]) => {
        if (!primero) return [];
        const { id, nombre } = primero;
        // demas leaves out the first, so three equal products give demas.length 2: the text says 3
        // and cuanto is 2. Two products give «dos».
        const veces = demas.length === 1 ? 'dos' : demas.length + 1;
        const detalle = `«${nombre}» está ${veces} veces en tu inventario.`;
        return { id, cuanto: demas.length, tipo: 'alta', nombre, detalle };
      });
    },
  };

  const listas = () => VIGILADAS.map(leer);
  const dicho = (campo: Vigilada, id: string) => leer(campo).find((uno) => uno.id === id)?.deMasDicho ?? 0;
  function apuntar<C extends Vigilada>(campo: C, { id, cuanto, ...renglon }: DeMas): void {
    nucleo.cambiar(
      campo,
      (lista) => lista.map((uno) => (uno.id === id ? { ...uno, deMasDicho: cuanto } : uno)) as DatosTienda[C],
    );
    // The id is built from the record and the amount, so the same excess noted twice gets the same
    // id: 50 on record c1 gives mv_c1_50. If it grows to 80, the id changes and it counts as a new
    // line.
    bitacora.acciones.registrarMovimiento({
      id: `mv_${id}_${redondearDecimales(cuanto, 2)}`,
      ...renglon,
      ...DE_NADIE,
    });
  }

  function decir(nuevos: readonly { campo: Vigilada; deMas: DeMas }[]): void {
    // Several repeated products share one notice; everything else, and a lone product, is said on
    // its own. With 5 names, three are quoted and the rest become «2 más».
    const repetidos = nuevos.filter(({ campo }) => campo === 'productos').map(({ deMas }) => deMas.nombre);
    const juntos = repetidos.length > 1;
    for (const { campo, deMas } of nuevos) if (!juntos || campo !== 'productos') rechazar(deMas.detalle);
    if (!juntos) return;
    const nombres = repetidos.slice(0, SE_NOMBRAN).map((nombre) => `«${nombre}»`);
    const otros = repetidos.length - nombres.length;
    rechazar(
      `${enumerar(otros > 0 ? [...nombres, `${otros} más`] : nombres)} están más de una vez en tu inventario.`,
    );
  }

  let revisadas: readonly unknown[] = [];
  let antes: ReadonlyMap<string, number> | null = null;
  const empezar = () =>
    vigilar(nucleo, {
      espera: ESPERA_PARA_REVISAR_MS,
      // Lists are compared by reference, which relies on each change producing a new array.
      // revisadas starts empty, so the first check is true.
      falta: () => listas().some((lista, i) => lista !== revisadas[i]),
      revisar() {
        const hallados = VIGILADAS.flatMap((campo) => HALLAR[campo]().map((deMas) => ({ campo, deMas })));
        // The first pass compares with the amount saved in the record, later ones with what this
        // caja saw last. An excess that goes from 50 to 80 is said again; one that falls to 30 is
        // silent, and 30 becomes the new mark.
        const nuevos = hallados.filter(
          ({ campo, deMas: { id, cuanto } }) => cuanto > (antes ? (antes.get(id) ?? 0) : dicho(campo, id)),
        );
        decir(nuevos);
        // The record may already carry this same amount; then it is said here but not written
        // again.
        for (const { campo, deMas } of nuevos)
          if (deMas.cuanto !== dicho(campo, deMas.id)) apuntar(campo, deMas);
        antes = new Map(hallados.map(({ deMas }) => [deMas.id, deMas.cuanto]));
        // Read after apuntar, whose own writes replace the lists; taken earlier, they would count
        // as a change and set off another review.
        revisadas = listas();
      },
    });

  return { empezar };
}
