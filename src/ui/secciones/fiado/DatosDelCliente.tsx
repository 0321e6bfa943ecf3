/*
 * Shows one form that adds a customer when `clienteId` is null and edits an existing one
 * otherwise. The opening values are captured twice under the same key: one copy stays as it was
 * and the other takes the typing. Saving an edit compares the two and sends the differences, so an
 * untouched field cannot overwrite what another register changed meanwhile. `alNombrar` then tells
 * the parent about a new customer or a changed name or reference.
 */
import { formatearTelefono, problemaDeTelefono } from '../../../base/contacto.ts';
import { leerNumero } from '../../../base/dinero.ts';
import { soloLoCambiado } from '../../../base/iguales.ts';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { clienteRepetido, nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../componentes/controles/CampoDia.tsx';
import { CampoTelefono } from '../../componentes/controles/CampoTelefono.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';

interface Propiedades {
  open: boolean;
  /** Sin él es un cliente nuevo. */
  clienteId: IdDe<'cliente'> | null;
  /** Cómo se llama el nuevo, si ya se escribió al buscarlo. */
  nombreNuevo?: string;
  onClose: () => void;
  /** Es nuevo o cambió de nombre: lo que se había buscado no lo encuentra. */
  alNombrar?: (cliente: Cliente) => void;
}

export function DatosDelCliente({ open, clienteId, nombreNuevo = '', onClose, alNombrar }: Propiedades) {
  const { clientes, limiteDefault, puede, toast, altaCliente, editarCliente } = useStore((t) => ({
    clientes: t.clientes,
    limiteDefault: t.config.fiado.limiteDefault,
    puede: t.puede,
    toast: t.toast,
    altaCliente: t.altaCliente,
    editarCliente: t.editarCliente,
  }));
  // Keeps the customer on show while the window closes, after `open` has turned false. The id is
  // wrapped in an object because a null id means a new customer, while a null in place of the
  // object means nothing is open.
  const deQuien = useMientrasSeVa(open ? { clienteId } : null, open ? (clienteId ?? 'nuevo') : null)?.valor;
  // Stays undefined for a new customer, and that is what selects adding instead of editing in the
  // rest of the component.
  const cliente = clientes.find(({ id }) => id === deQuien?.clienteId);
  // `??` falls back on null or undefined alone, so a customer whose limit is 0 opens with "0" and
  // not with the default limit.
  const alAbrir = () => ({
    nombre: cliente?.nombre ?? nombreNuevo,
    referencia: cliente?.referencia ?? '',
    telefono: formatearTelefono(cliente?.telefono),
    limite: String(cliente?.limite ?? limiteDefault),
    pagaEl: cliente?.pagaEl ?? '',
  });
  // The three captures below share this key, so they start over together when the form opens for
  // someone else. It is false while closed.
  const cual = open && (clienteId ?? 'nuevo');
  // No setter is taken, so this copy keeps the opening values for the comparison in `cambios`.
  const [vistos] = useCaptura(cual, alAbrir);
  const [datos, poner, { hayCaptura }] = useCaptura(cual, alAbrir);
  // Un número a medio escribir no es un error: lo es cuando se pasa a otro campo.
  const [{ dejoElTelefono }, marcar] = useCaptura(cual, { dejoElTelefono: false });
  // Stands after the hooks, which React needs to run in the same order on every render. It also
  // covers an id that is no longer in the list.
  if (!deQuien || (deQuien.clienteId && !cliente)) return null;

  const { nombre, referencia, telefono, limite } = datos;
  // The permission matters just when editing: whoever adds a customer can set the first limit.
  const conLimite = !cliente || puede('limiteFiado');
  // The customer's own id goes along because its record is in `clientes` too.
  const otro = clienteRepetido(clientes, nombre, referencia, cliente?.id);
  const problemaDelTelefono = problemaDeTelefono(telefono);
  // A text that reads as null becomes -1 and fails like a negative number. 0 passes, since it
  // stands for no limit.
  const limiteMal = (leerNumero(limite) ?? -1) < 0;

  const cambios = soloLoCambiado(vistos, datos);

  const guardar = () => {
    // A refused addition returns nothing, and the window stays open with what was typed.
    if (!cliente) {
      const nuevo = altaCliente({ nombre, referencia, telefono, limite });
      if (!nuevo) return;
      onClose();
      alNombrar?.(nuevo);
      return;
    }
    // With nothing typed the store call is skipped and the form still confirms and closes. A
    // refused edit leaves it open.
    if (hayCaptura && !editarCliente(cliente.id, cambios)) return;
    toast('Datos guardados');
    onClose();
    // `cliente` is the record from this render, with the old name, so the typed values are laid
    // over it.
    if ('nombre' in cambios || 'referencia' in cambios) alNombrar?.({ ...cliente, nombre, referencia });
  };
  // Ties an input to one key of the draft: `campo('nombre')` shows `datos.nombre`, and typing in
  // it replaces that key alone.
  const campo = (clave: keyof typeof datos) => ({
    value: datos[clave],
    onChange: ({ target }: { target: { value: string } }) => poner({ [clave]: target.value }),
  });

  // A phone problem blocks saving at once but shows as an error after the field loses focus; until
  // then it appears as the hint.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title={cliente ? 'Datos del cliente' : 'Cliente nuevo'}
      sub={cliente ? nombreCliente(cliente) : 'Queda en la libreta, listo para fiarle'}
      verbo={cliente ? 'Guardar datos' : 'Agregar a la libreta'}
      falta={!nombre.trim() && 'Escribe cómo se llama.'}
      disabled={!!otro || !!problemaDelTelefono || limiteMal}
      alGuardar={guardar}
      sePierde={hayCaptura && 'Lo que escribiste de este cliente se pierde.'}
      enter="guarda"
    >
      <div className="fiado-datos">
        <Campo label="Nombre o apodo">
          <input className="input" placeholder="Doña Lupe" autoComplete="off" {...campo('nombre')} />
        </Campo>
        <Campo
          label="Referencia"
          hint="Opcional · para distinguirlo de otro igual"
          error={otro && `Ya tienes a ${nombreCliente(otro)}: escribe algo que los distinga`}
        >
          <input
            className="input"
            maxLength={40}
            placeholder="El del taller"
            autoComplete="off"
            {...campo('referencia')}
          />
        </Campo>
        <Campo
          label="Teléfono (WhatsApp)"
          hint={problemaDelTelefono ?? 'Opcional · recordatorios y comprobantes'}
          error={dejoElTelefono && problemaDelTelefono}
        >
          <CampoTelefono onBlur={() => marcar({ dejoElTelefono: true })} {...campo('telefono')} />
        </Campo>
        <Campo
          label="Límite de fiado"
          hint={
            conLimite
              ? 'Al pasarlo, la caja avisa y tú decides'
              : 'Lo cambia el dueño o quien tenga ese permiso'
          }
          error={limiteMal && 'Escribe hasta cuánto, o 0 para no ponerle límite'}
        >
          <CampoDinero disabled={!conLimite} {...campo('limite')} />
        </Campo>
        {cliente && cliente.deuda > 0 && (
          <Campo label="Quedó de pagar el" hint="Opcional · sin fecha cuentan los días sin abonar">
            <CampoDia value={datos.pagaEl} alElegir={(pagaEl) => poner({ pagaEl })} />
          </Campo>
        )}
      </div>
    </VentanaDeCaptura>
  );
}
