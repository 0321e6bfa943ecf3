/*
 * Cancels a customer's whole debt in one of two ways: the shop takes the loss, or the user puts
 * the money into the drawer. Both go through the same `perdonarDeuda` call, told apart by `modo`,
 * and the window closes if the store accepts it. No way is chosen beforehand, so the main button
 * stays disabled until the person picks one.
 */
import { formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import { nombreCliente } from '../../../reglas/clientes/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { AvisoDeCajaCerrada } from '../../compartido/caja/AvisoDeCajaCerrada.tsx';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { useCliente } from './useCliente.ts';

interface Propiedades {
  clienteId: IdDe<'cliente'> | null;
  onClose: () => void;
}

/**
 * 'absorber' is recorded as a loss; 'poner' brings cash into the drawer and therefore needs the
 * register open.
 */
type Modo = 'absorber' | 'poner';

/** El cliente ya no va a pagar: alguien tiene que quedarse con esa pérdida. */
export function DialogoPerdonarDeuda({ clienteId, onClose }: Propiedades) {
  const cliente = useCliente(clienteId)?.cliente;
  const cajaAbierta = useStore((t) => t.caja.abierta);
  const perdonarDeuda = useStore((t) => t.perdonarDeuda);
  // Starts over for each customer, so a choice made for one does not carry to the next. The cast
  // lets the initial null later hold a `Modo`.
  const [{ modo }, poner] = useCaptura(clienteId, { modo: null as Modo | null });
  if (!cliente) return null;

  const deuda = formatearPesos(cliente.deuda);
  // `as const` keeps the ids as literal types, which lets the chosen id be stored as a `Modo`
  // without a conversion.
  const opciones = [
    {
      id: 'absorber' as const,
      titulo: 'Absorber la pérdida',
      nota: `La tienda se queda sin ese dinero. Se registra una pérdida de ${deuda} por omisión de deuda, y baja tu ganancia.`,
      boton: `Absorber pérdida de ${deuda}`,
    },
    {
      id: 'poner' as const,
      titulo: 'Yo pongo el dinero',
      nota: `Metes ${deuda} al cajón y la venta queda pagada, sin pérdida. Tiene que ser dinero de fuera, que la tienda no haya generado.`,
      boton: `Poner ${deuda} y saldar`,
    },
  ];
  // A closed register blocks 'poner' alone; absorbing the loss moves no cash. The danger style
  // goes with 'absorber'. `sePierde` is false because closing discards nothing but a choice. In
  // `alGuardar`, the check on `modo` rules out null before the store is called.
  return (
    <VentanaDeCaptura
      open={clienteId !== null}
      onClose={onClose}
      title={`Perdonar la deuda de ${nombreCliente(cliente)}`}
      sub="Esto no se puede deshacer."
      verbo={opciones.find(({ id }) => id === modo)?.boton ?? 'Elige una opción'}
      peligro={modo === 'absorber'}
      disabled={modo === null || (modo === 'poner' && !cajaAbierta)}
      sePierde={false}
      alGuardar={() => modo && perdonarDeuda(cliente.id, { modo }) && onClose()}
    >
      <p>
        Al perdonarla, {cliente.nombre} ya no te deberá nada y esos {deuda} no van a entrar por su cuenta.
        ¿Cómo quieres que quede?
      </p>
      <OpcionesConNota
        nombre="Cómo queda la deuda"
        opciones={opciones}
        elegida={modo}
        alElegir={(id) => poner({ modo: id })}
      />
      {modo === 'poner' && (
        <>
          <NotaDeEfecto tono="warn">
            Si lo sacas de las ventas de días anteriores, la tienda se estaría pagando a sí misma y tus
            cuentas dejarían de cuadrar. En ese caso elige «Absorber la pérdida».
          </NotaDeEfecto>
          <AvisoDeCajaCerrada>Ese dinero entra al cajón: ábrela para poder recibirlo.</AvisoDeCajaCerrada>
        </>
      )}
    </VentanaDeCaptura>
  );
}
