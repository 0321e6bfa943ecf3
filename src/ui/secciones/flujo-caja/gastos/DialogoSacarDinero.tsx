/*
 * Asks why money is leaving the drawer before any amount is typed, since the reason decides where
 * it is recorded. Choosing a reason records nothing: after the permission check, its id goes to
 * the parent through alElegir. That same id also gives the row its title and names the task to
 * check, so every option in the table needs a matching entry in TAREAS.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { cajonTapado } from '../../../../reglas/cifras/resumen.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { AzulejoIcono } from '../../../componentes/datos/Datos.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import {
  IconCash,
  IconChevronDerecha,
  type Icono,
  IconTag,
  IconUsers,
} from '../../../componentes/iconos/iconos.ts';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import type { VentanaDeDinero } from './VentanasDeDinero.tsx';
import '../../../compartido/caja/Caja.css';

/** Cada una se anota en un lugar distinto. */
const TIPOS_DE_SALIDA: readonly { id: VentanaDeDinero; icono: Icono; desc: string }[] = [
  {
    id: 'pago-proveedor',
    icono: IconUsers,
    desc: 'Le baja la deuda a ese proveedor. No es un gasto nuevo: esa mercancía ya se contó como costo al recibirla.',
  },
  {
    id: 'gasto-del-cajon',
    icono: IconTag,
    desc: 'Luz, renta, insumos, mantenimiento. Se anota en Gastos e ingresos y se resta de la ganancia neta.',
  },
  {
    id: 'retiro',
    icono: IconCash,
    desc: 'Dinero que se lleva el dueño. Baja el efectivo del cajón, pero no es un gasto: es ganancia que ya estaba hecha.',
  },
];

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /**
   * Called only with a window the user is allowed to use; the check happens before it.
   */
  alElegir: (ventana: VentanaDeDinero) => void;
}

export function DialogoSacarDinero({ open, onClose, alElegir }: Propiedades) {
  // When it refuses, dejaPasar also tells the user which permission is missing, so the row needs
  // no message of its own.
  const { dejaPasar } = useTareas();
  // Null means the amount must not be mentioned, either because the shift is still being summed or
  // because the drawer is covered for this user. The text below compares with null and not for
  // truthiness, so an empty drawer still reads "En el cajón hay $0.00."
  const enCaja = useStore((t) =>
    t.turnoSumado && !cajonTapado(t.config, t.esDueno) ? t.resumenCaja.esperado : null,
  );
  // Options stay visible even without permission, and the check runs on touch; && stops alElegir
  // from being called when it fails. The first row takes the focus, so the keyboard can be used at
  // once.
  return (
    <Modal
      open={open}
      onClose={onClose}
      wide
      title="Sacar dinero de la caja"
      sub="Primero: ¿por qué sale este dinero? De eso depende dónde se anota."
    >
      <Renglones nombre="Por qué sale" enRecuadros>
        {TIPOS_DE_SALIDA.map(({ id, icono: Dibujo, desc }, i) => (
          <Renglon
            key={id}
            autoFocus={i === 0}
            antes={
              <AzulejoIcono>
                <Dibujo />
              </AzulejoIcono>
            }
            titulo={TAREAS[id].nombre}
            nota={desc}
            alTocar={() => dejaPasar(id) && alElegir(id)}
          >
            <IconChevronDerecha />
          </Renglon>
        ))}
      </Renglones>
      <p className="caja-pie">
        {enCaja !== null && `En el cajón hay ${formatearPesos(enCaja)}. `}
        Si lo que hay que pagar es más que lo que hay en el cajón, el pago no se bloquea: se dice cuánto sale
        del cajón y cuánto se completa con otro dinero —ventas guardadas de días anteriores o algo prestado—,
        y cada parte se anota donde le toca.
      </p>
    </Modal>
  );
}
