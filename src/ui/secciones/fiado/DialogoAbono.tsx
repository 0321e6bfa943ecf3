/*
 * Receives a customer's payment and then, in the same place, shows its receipt. The amount, method
 * and optional date live in a draft that `leerAbono` turns into what is applied, what stays owed
 * and the change to hand back. `onOk` must accept the payment before the date is stored or the
 * receipt appears. The draft's `hecho` marks which of the two stages is on screen.
 */
import { useRef } from 'react';
import { telefonoValido } from '../../../base/contacto.ts';
import { claveDia } from '../../../base/fechas.ts';
import { escribirPesos, formatearPesos } from '../../../base/formatos.ts';
import type { MetodoAbono } from '../../../base/tipos/clientes.ts';
import type { IdDe, Pesos } from '../../../base/tipos/comunes.ts';
import { ABONO_VACIO, leerAbono } from '../../../reglas/clientes/borradorDeAbono.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { AvisoDeCajaCerrada } from '../../compartido/caja/AvisoDeCajaCerrada.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../componentes/controles/CampoDia.tsx';
import { Ficha } from '../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../componentes/controles/Opciones.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Resumen } from '../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { AbonoRegistrado } from './AbonoRegistrado.tsx';
import { MetodosDeAbono } from './MetodosDeAbono.tsx';
import { useCliente } from './useCliente.ts';
import { useMandarAvisoFiado } from './useMandarAvisoFiado.ts';

const MONTOS_RAPIDOS = [50, 100, 200];
/** `hecho` es el cambio que se le da cuando el abono ya quedó. */
const SIN_EMPEZAR = { ...ABONO_VACIO, hecho: null as Pesos | null };

interface Propiedades {
  clienteId: IdDe<'cliente'> | null;
  onClose: () => void;
  /** Contesta si la tienda lo aceptó; si no, ya dijo por qué. */
  onOk: (clienteId: IdDe<'cliente'>, monto: string, como: { metodo: MetodoAbono }) => boolean | null;
}

/** El cliente viene a pagar. */
export function DialogoAbono({ clienteId, onClose, onOk }: Propiedades) {
  const cliente = useCliente(clienteId)?.cliente;
  const cajaAbierta = useStore((t) => t.caja.abierta);
  const editarCliente = useStore((t) => t.editarCliente);
  const apuntaElDia = useStore((t) => t.puede('clientes'));
  const { imprimir } = useMandarAvisoFiado();
  // Keyed by customer, so a different one starts with an empty draft. `hecho` is split off here
  // and the rest is what `leerAbono` reads.
  const [{ hecho, ...borrador }, poner, { hayCaptura }] = useCaptura(clienteId, SIN_EMPEZAR);
  const campo = useRef<HTMLInputElement>(null);
  if (!cliente) return null;

  // `open` follows the prop and not the customer found, so the window can still draw its content
  // while it closes.
  const ventana = { open: clienteId !== null, onClose };
  const { deuda } = cliente;
  // Serves both as the limit for telling a past day and as the earliest day the date field offers.
  const hoy = claveDia(new Date());
  const { aplicado, queda, sobra, cambio, pagaEl, diaPasado } = leerAbono(cliente, borrador, hoy);
  // Compares with null because 0 is a valid result: the payment was recorded and there is no
  // change to give.
  if (hecho !== null) return <AbonoRegistrado {...ventana} cliente={cliente} cambio={hecho} />;

  const { monto, metodo } = borrador;
  // Uses the figures of the render in which the button was pressed, which already count this
  // payment. With 200 owed and 50 typed, `queda` is 150 here even after the store has taken the
  // payment.
  const registrar = () => {
    // On a refusal nothing else happens: the draft stays as typed and no date is saved.
    if (!onOk(cliente.id, monto, { metodo })) return;
    // The date is written if it was touched in this draft, has not passed and some debt remains; a
    // null in the draft means it was left alone.
    if (borrador.pagaEl !== null && !diaPasado && queda > 0) editarCliente(cliente.id, { pagaEl });
    // The receipt appears when it has a use: change to hand back, a way to print, or a valid phone
    // to send it to. Setting `hecho` swaps the form for it; otherwise the window closes.
    if (cambio > 0 || imprimir || telefonoValido(cliente.telefono)) poner({ hecho: cambio });
    else onClose();
  };
  // The button names the amount applied, which can be less than the amount typed when that exceeds
  // the debt. Cash needs an open register, while the other methods do not, since they stay out of
  // the drawer.
  return (
    <VentanaDeCaptura
      {...ventana}
      title={`Abonar a ${nombreCliente(cliente)}`}
      verbo={`Registrar abono · ${formatearPesos(aplicado)}`}
      sePierde={hayCaptura && monto !== '' && 'Este abono no se ha registrado.'}
      alGuardar={registrar}
      disabled={aplicado === 0 || (metodo === 'efectivo' && !cajaAbierta)}
      enter="guarda"
    >
      <MetodosDeAbono
        elegido={metodo}
        alElegir={(cual) => {
          // Focus goes back to the amount, so typing can go on without another click after
          // choosing the method.
          poner({ metodo: cual });
          campo.current?.focus();
        }}
      />
      {metodo === 'efectivo' ? (
        <AvisoDeCajaCerrada>El efectivo entra al cajón: ábrela para poder recibirlo.</AvisoDeCajaCerrada>
      ) : (
        <p className="fiado-nota">No entra al cajón: no sale en el corte.</p>
      )}
      <Resumen
        className="abono-resumen"
        renglones={[
          { nombre: 'Debe ahora', valor: formatearPesos(deuda) },
          { nombre: 'Quedará debiendo', valor: formatearPesos(queda), tono: queda > 0 ? 'warn' : 'pos' },
        ]}
      />
      <Opciones
        nombre="Montos rápidos"
        opciones={[
          ...MONTOS_RAPIDOS.filter((m) => m < deuda).map((m) => ({ id: String(m), label: `$${m}` })),
          { id: String(deuda), label: 'Todo' },
        ]}
        elegida={monto && String(Number(monto))}
        alElegir={(cuanto) => {
          // Option ids are plain number text. `elegida` goes the opposite way: a typed "100.00"
          // becomes "100" and marks that same button.
          poner({ monto: escribirPesos(Number(cuanto)) });
          campo.current?.focus();
        }}
      />
      <Campo label="Monto recibido">
        <CampoDinero
          ref={campo}
          className="input-lg"
          value={monto}
          onChange={({ target }) => poner({ monto: target.value })}
        />
      </Campo>
      {apuntaElDia && aplicado > 0 && queda > 0 && (
        <Campo label="Paga lo demás el" hint="Opcional" error={diaPasado && 'Ese día ya pasó.'}>
          <CampoDia
            data-puede-faltar=""
            min={hoy}
            value={pagaEl}
            alElegir={(dia) => poner({ pagaEl: dia })}
          />
        </Campo>
      )}
      {sobra && (
        <p>
          <Ficha tono="warn">
            {deuda > 0
              ? `Solo debe ${formatearPesos(deuda)}; se registrará esa cantidad.`
              : 'Ya no debe nada.'}
          </Ficha>
        </p>
      )}
      {cambio > 0 && <Resumen total={{ nombre: 'Cambio', valor: formatearPesos(cambio), tono: 'pos' }} />}
      {!sobra && aplicado > 0 && queda === 0 && (
        <p>
          <Ficha tono="ok">Cuenta saldada</Ficha>
        </p>
      )}
    </VentanaDeCaptura>
  );
}
