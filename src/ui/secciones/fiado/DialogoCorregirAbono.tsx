/*
 * Corrects a payment that was recorded wrongly, asking for the real amount, the method and a
 * reason. The draft starts from what the payment is worth at opening, and `leerCorreccion` checks
 * it against the customer's present movements on each render, giving the balance that would remain
 * and the problem to solve, if there is one. From that result `efectoCorreccionAbono` works out
 * what happens to the cash drawer, and a note under the form puts it in words before saving.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import type { AbonoCliente, MetodoAbono } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { leerCorreccion } from '../../../reglas/clientes/borradorDeAbono.ts';
import { type EfectoCorreccion, efectoCorreccionAbono } from '../../../reglas/clientes/correcciones.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { abonoVigente, esAbono, rotuloMovimientoCliente } from '../../../reglas/clientes/movimientos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { MetodosDeAbono } from './MetodosDeAbono.tsx';
import { useCliente } from './useCliente.ts';

interface Propiedades {
  clienteId: IdDe<'cliente'> | null;
  abonoId: IdDe<'movimiento'> | null;
  onClose: () => void;
}

/** Se tecleó mal un abono: se escribe encima lo que de verdad fue, y los dos se quedan. */
export function DialogoCorregirAbono({ clienteId, abonoId, onClose }: Propiedades) {
  const { caja, cortes, corregirAbono } = useStore((t) => ({
    caja: t.caja,
    cortes: t.cortes,
    corregirAbono: t.corregirAbono,
  }));
  const cliente = useCliente(clienteId)?.cliente;
  // Holds the payment id while the window closes, when `abonoId` is already null. The draft below
  // is keyed by `abonoId` itself.
  const mostrado = useMientrasSeVa(abonoId, abonoId)?.valor;
  // The id has to belong to a payment: a different kind of movement with that id is not accepted
  // and the dialog draws nothing.
  const abono = cliente?.movimientos.find((m): m is AbonoCliente => m.id === mostrado && esAbono(m));
  // Con lo que valía al abrir: si otra computadora lo corrige, se nota en el resumen.
  const [{ monto, metodo, motivo }, poner, { hayCaptura }] = useCaptura(abonoId, () => {
    // A payment already corrected to 0 opens as "0", since `??` keeps zero. Without a payment to
    // read, the amount starts empty and the method as cash.
    const vale = cliente && abono && abonoVigente(abono, cliente.movimientos);
    return {
      monto: String(vale?.monto ?? ''),
      metodo: vale?.metodo ?? ('efectivo' as MetodoAbono),
      motivo: '',
    };
  });
  // Comes after the hooks so that their order stays the same between renders.
  if (!cliente || !abono) return null;

  // `vigente` is read again here while the draft keeps its opening values, so "Se apuntó" can move
  // away from the amount in the field.
  const { vigente, despues, queda, problema } = leerCorreccion(cliente, abono, { monto, metodo, motivo });
  // Without a resulting amount there is no effect to explain. Both methods go in along with both
  // amounts, because changing the method alone can take money into or out of the cash count.
  const efecto =
    despues === null
      ? null
      : efectoCorreccionAbono({
          abono,
          antes: vigente.monto,
          despues,
          metodoAntes: vigente.metodo,
          metodo,
          caja,
          cortes,
        });
  // The window closes when the store accepts the correction; if it refuses, the draft stays on
  // screen.
  return (
    <VentanaDeCaptura
      open={abonoId !== null}
      onClose={onClose}
      title="Corregir abono"
      sub={`${nombreCliente(cliente)} · ${rotuloMovimientoCliente(abono).dia}`}
      verbo="Guardar corrección"
      alGuardar={() => corregirAbono(cliente.id, abono.id, { monto, metodo, motivo }) && onClose()}
      falta={problema}
      sePierde={hayCaptura && 'Lo que escribiste de esta corrección se pierde.'}
      enter="termina"
    >
      <MetodosDeAbono
        apuntado={vigente.metodo}
        elegido={metodo}
        alElegir={(cual) => poner({ metodo: cual })}
      />
      <Resumen
        renglones={[
          { nombre: 'Se apuntó', valor: formatearPesos(vigente.monto) },
          { nombre: 'Quedará debiendo', valor: formatearPesos(queda), tono: queda > 0 ? 'warn' : 'pos' },
        ]}
      />
      <Campo label="Lo que de verdad abonó" hint="Si no abonó nada, escribe 0">
        <CampoDinero
          className="input-lg"
          value={monto}
          onChange={({ target }) => poner({ monto: target.value })}
        />
      </Campo>
      <Campo label="Por qué se corrige">
        <input
          className="input"
          maxLength={200}
          placeholder="Se tecleó 500 y eran 50"
          value={motivo}
          onChange={({ target }) => poner({ motivo: target.value })}
        />
      </Campo>
      {efecto && <EfectoEnElCajon efecto={efecto} />}
      <p className="fiado-nota">
        El abono original no se borra. La corrección queda en Reportes con el motivo y tu nombre.
      </p>
    </VentanaDeCaptura>
  );
}

/**
 * Explains one of two outcomes, or draws nothing. The order counts: a payment from a closed cut
 * gets its warning whatever `enTurno` says.
 */
function EfectoEnElCajon({ efecto: { delta, enTurno, corteCerrado } }: { efecto: EfectoCorreccion }) {
  if (corteCerrado) {
    return (
      <NotaDeEfecto tono="warn">
        Ese abono es de un corte ya cerrado: ese corte no se reescribe y el cajón de hoy no cambia.
      </NotaDeEfecto>
    );
  }
  // Outside the current turn the expected cash does not move, so there is nothing to announce.
  if (!enTurno) return null;
  // The sign picks the verb and the amount goes without it: a `delta` of -450 reads "baja
  // $450.00".
  return (
    <NotaDeEfecto>
      Lo esperado en el cajón {delta > 0 ? 'sube' : 'baja'} {formatearPesos(Math.abs(delta))}. El cajón no se
      abre: nada se está moviendo.
    </NotaDeEfecto>
  );
}
