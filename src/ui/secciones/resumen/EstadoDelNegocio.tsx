/*
 * Builds the card that sums up debts, stock and this month's losses and expenses, with a link from
 * each row to its section. While the store reports that data is still arriving, the card is drawn
 * with no result; afterwards LibroSumado mounts, starts the calculation and hands its result down.
 * LibroDelNegocio draws both situations with the same rows, so the layout stays put while the
 * numbers are pending. Discreet mode and the starting date for customer requests are read straight
 * from the store, not from the calculated result.
 */
import { diaLocal } from '../../../base/fechas.ts';
import { formatearPesos, SUMANDO } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import { type EstadoDelNegocio as Estado, estadoDelNegocio } from '../../../reglas/cifras/resumen.ts';
import { pidenDesde } from '../../../reglas/productos/solicitudes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useCalculoConDescansos } from '../../compartido/mesa/vistas/useConDescansos.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import {
  IconBook,
  IconBox,
  IconDrop,
  IconFile,
  IconList,
  IconTruck,
} from '../../componentes/iconos/iconos.ts';
import { FilaDeResumen, GrupoDelResumen, TarjetaResumen } from './piezas.tsx';

/**
 * Shared empty value for the groups that have a count, a total and a first name. It is one object
 * used in several places, so it must not be mutated.
 */
const NADA = { cuantas: 0, total: 0, primero: null };
/**
 * Lets LibroDelNegocio destructure and format without null checks. Its zeros do not reach the
 * screen as results, because FILA_SIN_SUMAR overrides the note and figure of the rows.
 */
const SIN_SUMAR: Estado = {
  deudores: NADA,
  porPagar: NADA,
  inventario: 0,
  agotados: 0,
  porResurtir: NADA,
  pedidos: NADA,
  mermasDelMes: NADA,
  gastosDelMes: NADA,
};
/**
 * Spread as the last props of a row, so it wins over the note, figure and tone written before it.
 * Moving the spread higher would let texts such as "nobody owes you" appear before anything was
 * added up.
 */
const FILA_SIN_SUMAR = { nota: SUMANDO, cifra: '', tono: false } as const;

/** Quién debe, a quién se le debe, qué hay y qué se fue. Se suma una vez, cuando ya llegó todo. */
export function EstadoDelNegocio() {
  // The same moment goes down to the calculation and to the expenses link, so both work from one
  // idea of the current month.
  const ahora = useAhora('hora');
  // The choice is between two components rather than inside one because hooks cannot be called
  // conditionally: the calculation hook runs only once LibroSumado is mounted.
  return useStore((t) => t.llegando) ? (
    <LibroDelNegocio estado={null} ahora={ahora} />
  ) : (
    <LibroSumado ahora={ahora} />
  );
}

function LibroSumado({ ahora }: { ahora: Date }) {
  // The callback below closes over ahora, so the time is part of the request's name: another hour
  // gives another name and is not confused with the earlier request.
  const pedido = `negocio ${ahora.getTime()}`;
  // The result may still be null here, and LibroDelNegocio then shows the waiting rows.
  const estado = useCalculoConDescansos(pedido, (tienda) => estadoDelNegocio(tienda, ahora));
  return <LibroDelNegocio estado={estado} ahora={ahora} />;
}

function LibroDelNegocio({ estado, ahora }: { estado: Estado | null; ahora: Date }) {
  // Keeps the requests link in step with its count. The tests expect the earliest mention among
  // open requests: with mentions on 5 October, 1 November and 2 November, the link starts on 5
  // October, and a resolved request from February does not pull it back.
  const { discreto, pedidosDesde } = useStore((t) => ({
    discreto: t.discreto,
    pedidosDesde: pidenDesde(t.solicitudes),
  }));
  // Spreading undefined adds no props, so once estado exists the rows keep their own texts.
  const espera = estado ? undefined : FILA_SIN_SUMAR;
  const { deudores, porPagar, inventario, agotados, porResurtir, pedidos, mermasDelMes, gastosDelMes } =
    estado ?? SIN_SUMAR;
  // Tones use "amount > 0 && name", which gives false at zero and leaves a settled debt without a
  // warning colour. The expenses link starts on day 1 of the month in ahora: on 21 December it
  // opens from 1 December.
  return (
    <TarjetaResumen titulo="Estado de tu negocio" className="res-libro">
      <GrupoDelResumen id="res-g-cuentas" titulo="Cuentas">
        <FilaDeResumen
          icono={IconBook}
          titulo="Te deben (fiado)"
          nota={
            deudores.cuantas > 0
              ? `${contarCon(deudores.cuantas, 'cliente')} con saldo`
              : 'Nadie te debe nada.'
          }
          cifra={formatearPesos(deudores.total)}
          tono={deudores.total > 0 && 'warn'}
          destino={{ modulo: 'fiado' }}
          boton="Ver fiado"
          {...espera}
        />
        <FilaDeResumen
          icono={IconTruck}
          titulo="Debes a proveedores"
          nota={
            porPagar.cuantas > 0
              ? `${contarCon(porPagar.cuantas, 'proveedor')} por pagar`
              : 'Estás al corriente con todos.'
          }
          cifra={formatearPesos(porPagar.total)}
          tono={porPagar.total > 0 && 'warn'}
          destino={{ modulo: 'abastecimiento', vista: 'proveedores' }}
          boton="Ver proveedores"
          {...espera}
        />
      </GrupoDelResumen>
      <GrupoDelResumen id="res-g-estante" titulo="Tu estante">
        <FilaDeResumen
          icono={IconBox}
          titulo="Tu inventario"
          nota={
            agotados > 0
              ? contarCon(agotados, 'producto agotado', 'productos agotados')
              : 'Ningún producto agotado.'
          }
          cifra={formatearPesos(inventario)}
          tapado={discreto}
          destino={{ modulo: 'inventario' }}
          boton="Ver inventario"
          {...espera}
        />
        <FilaDeResumen
          icono={IconList}
          titulo="Por resurtir"
          nota={
            porResurtir.cuantas > 0
              ? `Empezando por ${porResurtir.primero || 'lo más urgente'}`
              : 'Todo el estante alcanza por ahora.'
          }
          cifra={String(porResurtir.cuantas)}
          tono={porResurtir.cuantas > 0 && 'warn'}
          destino={{ modulo: 'abastecimiento', vista: 'surtir' }}
          boton="Ver qué surtir"
          {...espera}
        />
        <FilaDeResumen
          icono={IconList}
          titulo="Lo que te pidieron"
          nota={
            pedidos.cuantas > 0
              ? `Lo más pedido: ${pedidos.primero || '—'}`
              : 'Nadie ha pedido algo que no tuvieras.'
          }
          cifra={String(pedidos.cuantas)}
          destino={{ modulo: 'abastecimiento', vista: 'pidieron', desde: pedidosDesde }}
          boton="Ver pedidos"
          {...espera}
        />
      </GrupoDelResumen>
      <GrupoDelResumen id="res-g-mes" titulo="Este mes">
        <FilaDeResumen
          icono={IconDrop}
          titulo="Mermas del mes"
          nota={
            mermasDelMes.cuantas > 0
              ? `${contarCon(mermasDelMes.cuantas, 'registro')} este mes`
              : 'Nada perdido este mes.'
          }
          cifra={formatearPesos(mermasDelMes.total)}
          tono={mermasDelMes.total > 0 && 'neg'}
          tapado={discreto}
          destino={{ modulo: 'inventario' }}
          boton="Ver inventario"
          {...espera}
        />
        <FilaDeResumen
          icono={IconFile}
          titulo="Gastos del mes"
          nota="Renta, luz, sueldos y lo demás que no es mercancía."
          cifra={formatearPesos(gastosDelMes.total)}
          destino={{
            modulo: 'flujo-caja',
            vista: 'gastos',
            desde: diaLocal(ahora.getFullYear(), ahora.getMonth(), 1),
          }}
          boton="Ver gastos"
          {...espera}
        />
      </GrupoDelResumen>
    </TarjetaResumen>
  );
}
