/*
 * Shows a client's movements as a list that is drawn progressively, each with its label, amount,
 * resulting balance and who handled it. What can be done with a movement is decided in the list
 * and handed down as children: unfolding the products of a charge, or printing, sending and
 * correcting a payment. Whether a payment was corrected is not read from the payment alone but
 * worked out against the whole history, which is why that history travels along with each
 * movement.
 */
import { type ReactNode, useState } from 'react';
import { telefonoValido } from '../../../base/contacto.ts';
import { formatearCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { AbonoCliente, Cliente, LineaDeCargo, MovimientoCliente } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { mensajeDeAbono } from '../../../reglas/clientes/estadoCuenta.ts';
import {
  abonoVigente,
  esAbono,
  esCargo,
  esCorreccion,
  esPerdon,
  rotuloMovimientoCliente,
} from '../../../reglas/clientes/movimientos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useListaProgresiva } from '../../componentes/comunes/useListaProgresiva.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Ficha, type TonoDeFicha } from '../../componentes/controles/Ficha.tsx';
import { Vacio } from '../../componentes/datos/Vacio.tsx';
import { Rotulo } from '../../componentes/dinero/Cifra.tsx';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';

interface Propiedades {
  cliente: Cliente;
  /**
   * Receives the id of the payment, not of the client; whoever draws this list already knows whose
   * account it is.
   */
  onCorregir: (abonoId: IdDe<'movimiento'>) => void;
}

export function MovimientosDeCuenta({ cliente, onCorregir }: Propiedades) {
  const { movimientos } = cliente;
  // A single id, so unfolding the products of one movement folds those of another.
  const [abierto, setAbierto] = useState<string | null>(null);
  // Goes before the early return because hooks must run in the same order on each render, also
  // when there are no movements yet.
  const cuantos = useListaProgresiva(movimientos.length);
  if (movimientos.length === 0) {
    return (
      <Vacio title="Sin movimientos todavía">
        Cuando este cliente compre a fiado o abone, sus movimientos se registrarán aquí.
      </Vacio>
    );
  }
  return (
    <ul className="fiado-movimientos">
      {movimientos.slice(0, cuantos).map((m) => (
        <li key={m.id}>
          <Movimiento m={m} movimientos={movimientos}>
            {m.lineas && m.lineas.length > 0 && (
              <Boton
                tipo="renglon-discreto"
                aria-expanded={m.id === abierto}
                onClick={() => setAbierto(m.id === abierto ? null : m.id)}
              >
                {m.id === abierto ? 'Ocultar' : 'Ver'}{' '}
                {m.lineas.length === 1 ? 'el producto' : `los ${m.lineas.length} productos`}
              </Boton>
            )}
            {esAbono(m) && (
              <AccionesDeAbono cliente={cliente} abono={m} onCorregir={() => onCorregir(m.id)} />
            )}
          </Movimiento>
          {m.id === abierto && m.lineas && <Productos lineas={m.lineas} />}
        </li>
      ))}
    </ul>
  );
}

/** Con qué color se ve cada movimiento y cómo se nombra a quien lo hizo. */
function tipoDeMovimiento(m: MovimientoCliente): { tono: TonoDeFicha; quien: string } {
  if (esCargo(m)) return { tono: 'warn', quien: 'Atendió' };
  if (esAbono(m)) return { tono: 'ok', quien: 'Recibió' };
  // What is left is neither charge nor payment: a pardon stands out as «bad», and the rest,
  // corrections among them, are «info».
  return { tono: esPerdon(m) ? 'bad' : 'info', quien: 'Lo hizo' };
}

interface PropiedadesDeMovimiento {
  m: MovimientoCliente;
  /**
   * The full history and not just the drawn part, so a correction is found even if its own row is
   * not on screen yet.
   */
  movimientos: Cliente['movimientos'];
  /** Lo que se puede hacer con él. */
  children: ReactNode;
}

function Movimiento({ m, movimientos, children }: PropiedadesDeMovimiento) {
  const { titulo, dia, monto } = rotuloMovimientoCliente(m);
  const { tono, quien } = tipoDeMovimiento(m);
  // Null for anything but a payment. The row keeps the amount of its own movement, and the tag
  // adds the one now in force: a payment noted as 500 and corrected to 50 reads 500 with
  // «Corregido a» 50 beside it.
  const vigente = esAbono(m) ? abonoVigente(m, movimientos) : null;
  // The reason is followed by another sentence when that day's cut was closed, so it must end in
  // exactly one period: «Error de dedo» gains one and «Error de dedo.» keeps the one it has. The
  // `!!` on `sobreLimite` matters too, since a bare 0 would be painted as text.
  return (
    <>
      <div className="fiado-mov">
        <Ficha tono={tono}>{titulo}</Ficha>
        <span>{dia}</span>
        {vigente?.corregido && <Ficha tono="warn">Corregido a {formatearPesos(vigente.monto)}</Ficha>}
        {esCargo(m) && !!m.sobreLimite && (
          <Ficha tono="bad">{formatearPesos(m.sobreLimite)} sobre su límite</Ficha>
        )}
        <Rotulo tamano="renglon">{monto}</Rotulo>
      </div>
      <div className="fiado-mov-pie">
        <p className="fiado-mov-nota">
          Saldo después: {formatearPesos(m.saldo)}
          {m.empleado && ` · ${quien} ${m.empleado}`}
        </p>
        {children}
      </div>
      {esCorreccion(m) && (
        <p className="fiado-mov-nota">
          Se apuntó {formatearPesos(m.antes)} y fue {formatearPesos(m.despues)}:{' '}
          {m.corteCerrado
            ? `${m.motivo.replace(/\.?$/, '.')} El corte de ese día no se reescribe.`
            : m.motivo}
        </p>
      )}
      {esPerdon(m) && <p className="fiado-mov-nota">{m.detalle}</p>}
    </>
  );
}

interface PropiedadesDeAbono {
  cliente: Cliente;
  abono: AbonoCliente;
  /**
   * Takes no id: the list has already tied it to this payment.
   */
  onCorregir: () => void;
}

function AccionesDeAbono({ cliente, abono, onCorregir }: PropiedadesDeAbono) {
  const puedeCorregir = useStore((t) => t.puede('corregirFiado'));
  const { datos, imprimir, mandar } = useMandarAvisoFiado();
  // Both receipts are made from the payment as first noted, so once corrected neither is offered.
  // Correcting does not look at this and remains available to whoever has the permission. Printing
  // also needs `imprimir` to be there, and sending needs a valid phone.
  const { corregido } = abonoVigente(abono, cliente.movimientos);
  return (
    <>
      {imprimir && !corregido && (
        <Boton tipo="renglon-discreto" onClick={() => imprimir(cliente, abono)}>
          Imprimir comprobante
        </Boton>
      )}
      {telefonoValido(cliente.telefono) && !corregido && (
        <Boton tipo="renglon-discreto" onClick={() => mandar(cliente, mensajeDeAbono(cliente, abono, datos))}>
          Mandar comprobante
        </Boton>
      )}
      {puedeCorregir && (
        <Boton tipo="renglon-discreto" onClick={onCorregir}>
          Corregir abono
        </Boton>
      )}
    </>
  );
}

/**
 * Unit price and total are shown as stored in the line; nothing is multiplied here.
 */
const Productos = ({ lineas }: { lineas: readonly LineaDeCargo[] }) => (
  <table className="fiado-productos">
    <tbody>
      {lineas.map((linea, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: lo que ya se llevó no cambia de lugar
        <tr key={i}>
          <td>{linea.nombre}</td>
          <td>{formatearCantidad(linea.cantidad, linea.unidad)}</td>
          <td>{formatearPesos(linea.unitario)} c/u</td>
          <td>{formatearPesos(linea.total)}</td>
        </tr>
      ))}
    </tbody>
  </table>
);
