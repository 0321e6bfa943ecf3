/*
 * Shows what is owed to the store and by it, with the payments, losses and corrections of the
 * period. The figures come from two sources: debts and losses arrive in `cifras`, ready to draw,
 * while overdue credit, payments and corrections are summed here from the ledger and may come
 * later. Rows that depend on the ledger say that it is still being added up and leave their amount
 * blank, so that nobody reads a false zero.
 */
import {
  formatearFecha,
  formatearHora,
  formatearPesos,
  SUMANDO_LA_LIBRETA,
} from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import type { CifrasDelRango } from '../../../../reglas/cifras/cifrasDelRango.ts';
import { type LibretaDelPeriodo, libretaDelPeriodo } from '../../../../reglas/cifras/libreta.ts';
import type { RangoFechas } from '../../../../reglas/periodo/periodo.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useCalculoConDescansos } from '../../../compartido/mesa/vistas/useConDescansos.ts';
import { VistaPieza } from '../../../compartido/mesa/vistas/VistaPieza.tsx';
import { RenglonDeCifra } from '../../../compartido/reportes/RenglonDeCifra.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { IconBook, IconCash, IconClock, IconDrop, IconUsers } from '../../../componentes/iconos/iconos.ts';
import { PanelDeReporte } from '../PanelDeReporte.tsx';
import { POR_EL_MODO_DISCRETO } from './ComoTeFue.tsx';

interface PropiedadesDeLoPendiente {
  rango: RangoFechas;
  cifras: CifrasDelRango;
  /**
   * The day name with its leading space, or '' for other ranges; it goes straight after a title.
   */
  sufijo: string;
}

/**
 * Mixes two scopes: the credit owed and the debt to suppliers are today's totals, while payments,
 * losses and corrections belong to the range.
 */
export function LoPendiente({
  rango,
  cifras: { enLaCalle, aProveedores, mermas, tiradoAlDevolver },
  sufijo,
}: PropiedadesDeLoPendiente) {
  const ahora = useAhora('hora');
  // Starts with its own word, so it differs from the request made for the report figures with the
  // same range and time.
  const pedido = `libreta ${rango.desde.getTime()} ${rango.hasta.getTime()} ${ahora.getTime()}`;
  // Has no value until the sum is done, hence the checks on each use below. Forgiven debt counts
  // as 0 meanwhile, and the corrections panel appears only once there are rows to show.
  const libreta = useCalculoConDescansos(pedido, (tienda) => libretaDelPeriodo(tienda, rango, ahora));
  return (
    <>
      <div className="rp-dos">
        <div className="card rp-filas">
          <RenglonDeCifra
            icono={IconBook}
            titulo="Fiado por cobrar"
            nota="Lo que te deben hoy, en total"
            cifra={formatearPesos(enLaCalle)}
            tono={enLaCalle !== 0 && 'warn'}
          />
          <RenglonDeCifra
            icono={IconClock}
            titulo="Fiado vencido"
            nota={libreta ? 'Pasó su fecha o lleva demasiado sin abonar' : SUMANDO_LA_LIBRETA}
            cifra={libreta ? formatearPesos(libreta.vencido) : ''}
            tono={!!libreta?.vencido && 'neg'}
          />
          <RenglonDeCifra
            icono={IconCash}
            titulo={`Abonos recibidos${sufijo}`}
            nota={libreta ? notaDeAbonos(libreta) : SUMANDO_LA_LIBRETA}
            cifra={libreta ? formatearPesos(libreta.abonos.total) : ''}
            tono={!!libreta?.abonos.total && 'pos'}
          />
          <RenglonDeCifra
            icono={IconUsers}
            titulo="Debes a proveedores"
            nota="Lo que falta pagar de la mercancía recibida"
            cifra={formatearPesos(aProveedores)}
            tono={aProveedores !== 0 && 'warn'}
          />
          <PerdidoEnMermas
            mermas={mermas}
            perdonado={libreta?.correcciones.perdida ?? 0}
            tiradoAlDevolver={tiradoAlDevolver}
          />
        </div>
        <PanelDeReporte titulo="Quién te debe" nota="Las cuentas de hoy, de mayor a menor.">
          {enLaCalle > 0 ? (
            <VistaPieza pieza={{ tipo: 'tabla', fuente: 'deudores' }} />
          ) : (
            <p className="rp-nada">Nadie te debe nada.</p>
          )}
        </PanelDeReporte>
      </div>
      {!!libreta?.correcciones.filas.length && <Correcciones filas={libreta.correcciones.filas} />}
    </>
  );
}

/**
 * Without payments it says so instead of listing a zero. Otherwise it gives how many there were
 * and how much of the total was cash.
 */
const notaDeAbonos = ({ abonos }: LibretaDelPeriodo): string =>
  abonos.veces > 0
    ? `${contarCon(abonos.veces, 'pago')} · efectivo ${formatearPesos(abonos.efectivo)}`
    : 'En este periodo nadie abonó';

interface PropiedadesDePerdido {
  /**
   * The amount shown in the row. Forgiven debts are already part of it, so don't add `perdonado`
   * again.
   */
  mermas: Pesos;
  /**
   * Only changes the title and the note, to say what the amount includes.
   */
  perdonado: Pesos;
  /**
   * Goods returned by customers that were no longer usable. They are not in `mermas`, so the note
   * mentions them apart.
   */
  tiradoAlDevolver: Pesos;
}

/**
 * Explains the lost amount according to what it is made of, and covers both amount and note in
 * discreet mode.
 */
function PerdidoEnMermas({ mermas, perdonado, tiradoAlDevolver }: PropiedadesDePerdido) {
  const discreto = useStore((t) => t.discreto);
  // Up to two notes; a condition that fails leaves false, which is filtered out before joining.
  // With mermas 120, perdonado 50 and tiradoAlDevolver 30, both appear: the 50 included and the 30
  // apart. With mermas 0 and tiradoAlDevolver 30, the first is false and only the second remains,
  // so it never claims that nothing was lost beside an amount that was.
  const notas = [
    mermas === 0
      ? tiradoAlDevolver === 0 && 'En este periodo no se perdió mercancía'
      : perdonado > 0
        ? `Incluye ${formatearPesos(perdonado)} de deudas perdonadas`
        : 'En este periodo · ya restado de la ganancia',
    // En Inventario y en Resumen sí están: sin decirlo, las cifras no cuadran.
    tiradoAlDevolver > 0 &&
      `Aparte, ${formatearPesos(tiradoAlDevolver)} de lo que te devolvieron y no sirvió`,
  ];
  // The note is covered along with the figure because it spells out amounts of its own.
  return (
    <RenglonDeCifra
      icono={IconDrop}
      titulo={perdonado > 0 ? 'Perdido en mermas y deudas' : 'Perdido en mermas'}
      nota={discreto ? POR_EL_MODO_DISCRETO : notas.filter(Boolean).join(' · ')}
      cifra={formatearPesos(mermas)}
      tono={mermas !== 0 && 'neg'}
      tapado={discreto}
    />
  );
}

/** Cada renglón lleva su marca: los tutoriales señalan una corrección. */
const Correcciones = ({ filas }: { filas: LibretaDelPeriodo['correcciones']['filas'] }) => (
  <PanelDeReporte
    titulo="Correcciones y deudas perdonadas"
    nota="Lo que se cambió en la libreta en este periodo. El movimiento original nunca se borra."
    alRas
  >
    <table className="table tabla">
      <thead>
        <tr>
          {['Cuándo', 'Cliente', 'Qué fue', 'Detalle', 'Quién'].map((titulo) => (
            <th key={titulo} scope="col" data-lado="izquierda">
              {titulo}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {filas.map((fila) => (
          <tr key={fila.id} data-correccion={fila.id}>
            <td data-lado="izquierda">
              {formatearFecha(fila.fecha)}
              <small>{formatearHora(fila.fecha)}</small>
            </td>
            <td data-lado="izquierda">{fila.cliente}</td>
            <td data-lado="izquierda">{fila.que}</td>
            <td data-lado="izquierda">
              {fila.detalle}
              {fila.motivo && <small>{fila.motivo}</small>}
            </td>
            <td data-lado="izquierda">{fila.quien}</td>
          </tr>
        ))}
      </tbody>
    </table>
  </PanelDeReporte>
);
