/*
 * Shows the credit part of a checkout: who owes, a warning when the sale goes over that customer's
 * limit, and a summary of what is paid now and what stays owed. It works out no amounts; they
 * arrive ready in cobro, and choices go back through the functions it carries. Names ending in C
 * hold centavos and go through formatearCentavos, while the others go through formatearPesos, so
 * the two formatters cannot be swapped.
 */
import { claveDia } from '../../../../base/fechas.ts';
import { formatearCentavos, formatearPesos } from '../../../../base/formatos.ts';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { ClienteNuevo } from './ClienteNuevo.tsx';
import { ElegirClienteCobro } from './ElegirClienteCobro.tsx';
import type { CobroDelTicket } from './useCobro.ts';
import './BloqueDeFiado.css';
import { CampoDia } from '../../../componentes/controles/CampoDia.tsx';

/** A quién se le fía, con sus cuentas. */
export function BloqueDeFiado({ cobro }: { cobro: CobroDelTicket }) {
  const { cliente, paso } = cobro;
  // cuenta.pasa only brings up a warning; bloqueado is what hides the summary and the payment
  // date.
  const { cuentaConLimite: cuenta, bloqueado } = cliente;
  // True until a customer is picked or a new one is started; meanwhile the limit warning is held
  // back.
  const eligiendo = !cliente.elegido && !cliente.esNuevo;
  return (
    <div className="fiar" data-eligiendo={eligiendo ? '' : undefined}>
      <ElegirClienteCobro
        clientes={cliente.clientes}
        valor={cliente.elegido?.id ?? ''}
        nuevo={cliente.esNuevo}
        nombreNuevo={cliente.ficha.nombre}
        onElegir={cobro.elegirCliente}
        onNuevo={cobro.empezarNuevo}
      />
      {cliente.esNuevo && <ClienteNuevo cliente={cliente} />}
      {!eligiendo && cuenta.pasa && (
        <NotaDeEfecto tono="warn">
          <strong>Puedes fiarle igual o cobrarle una parte.</strong>{' '}
          {cuenta.yaEstaba
            ? 'Su límite de fiado ya está superado'
            : 'Con esta venta supera su límite de fiado'}
          : {formatearPesos(cliente.limite)}. Quedaría {formatearPesos(cuenta.exceso)} arriba.
        </NotaDeEfecto>
      )}
      {!bloqueado && (
        <div className="fiar-cuentas">
          <Resumen cobro={cobro} />
          {paso.aDeberC > 0 && (
            <Campo label="Queda de pagar el" hint="Opcional · te avisa cuando se acerque o se pase">
              <CampoDia min={claveDia(new Date())} value={cliente.pagaEl} alElegir={cliente.setPagaEl} />
            </Campo>
          )}
        </div>
      )}
    </div>
  );
}

/** Qué entra hoy y qué se queda apuntado. */
function Resumen({ cobro: { cliente, paso } }: { cobro: CobroDelTicket }) {
  const { aplicadoC, aDeberC, nC } = paso;
  if (aDeberC === 0) return nC > 0 ? <p>Esta venta queda pagada.</p> : null;
  // With nothing received and no earlier debt there is nothing to break down, so no summary is
  // drawn. If 2000 of 5000 centavos came in, it shows 2000 in the till and 3000 owed; an earlier
  // debt adds the total.
  if (aplicadoC === 0 && cliente.deudaPrevia <= 0) return null;
  return (
    <p className="fiar-resumen">
      {aplicadoC > 0 && <span>En caja: {formatearCentavos(aplicadoC)}.</span>}
      <span>
        Esta venta a deber: <strong>{formatearCentavos(aDeberC)}</strong>.
      </span>
      {cliente.deudaPrevia > 0 && (
        <span>
          Deuda total: <strong>{formatearPesos(cliente.cuentaConLimite.final)}</strong>.
        </span>
      )}
    </p>
  );
}
