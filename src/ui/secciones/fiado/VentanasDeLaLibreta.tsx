/*
 * Keeps the windows of the credit book in one place and opens each according to a single shared
 * record that says whom it is about. The windows do not open one another: they report an id, and
 * that becomes a partial change sent through `poner`, which the screen checks against permissions
 * and merges. Since a change touches just its own key, a window opened from the account leaves the
 * account open underneath, and closing it returns there.
 */
import { memo } from 'react';
import type { Cliente } from '../../../base/tipos/clientes.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { Tarea } from '../../../reglas/configuracion/tareas.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { DialogoDevolucion } from '../../compartido/devoluciones/DialogoDevolucion.tsx';
import { DatosDelCliente } from './DatosDelCliente.tsx';
import { DialogoAbono } from './DialogoAbono.tsx';
import { DialogoCorregirAbono } from './DialogoCorregirAbono.tsx';
import { DialogoPerdonarDeuda } from './DialogoPerdonarDeuda.tsx';
import { EstadoDeCuenta } from './EstadoDeCuenta.tsx';
import { TelefonoDelCliente } from './TelefonoDelCliente.tsx';

/** De quién es cada ventana abierta. La cuenta se queda abajo de las que salen de ella. */
export interface VentanasAbiertas {
  cuenta: string | null;
  /**
   * Carries both ids because the payment is one movement inside that client's account.
   */
  correccion: { clienteId: IdDe<'cliente'>; abonoId: IdDe<'movimiento'> } | null;
  perdon: string | null;
  abono: string | null;
  /** Sin cliente es uno nuevo. */
  datos: { clienteId: IdDe<'cliente'> | null; nombreNuevo?: string } | null;
  /**
   * The client's id, although the dialog is given the name to search by.
   */
  devolucion: string | null;
  telefono: string | null;
}

/**
 * Null is what closed means throughout: the screen counts any other value as an open window and
 * then stops sending loose typing to the search box.
 */
export const NINGUNA_VENTANA: VentanasAbiertas = {
  cuenta: null,
  correccion: null,
  perdon: null,
  abono: null,
  datos: null,
  devolucion: null,
  telefono: null,
};

/** Lo que se viene a hacer en cada una. La corrección y el perdón solo se ofrecen a quien puede. */
export const TAREA_DE_VENTANA: readonly (readonly [keyof VentanasAbiertas, Tarea])[] = [
  ['datos', 'cliente'],
  ['telefono', 'cliente'],
  ['abono', 'abono'],
  ['devolucion', 'devolucion'],
];

/**
 * Keys left out stay as they were and null closes. Opening `abono` over an open `cuenta` keeps
 * both; closing with null asks for no permission, since only keys with a value are checked.
 */
export type PonerVentana = (cambio: Partial<VentanasAbiertas>) => void;

interface Propiedades {
  ventanas: VentanasAbiertas;
  poner: PonerVentana;
  /**
   * Called with the client whose data was saved, so the screen can keep that client in view.
   */
  alNombrar: (cliente: Cliente) => void;
}

/** Aparte de la búsqueda: teclear en ella no las vuelve a dibujar. */
export const VentanasDeLaLibreta = memo(({ ventanas, poner, alNombrar }: Propiedades) => {
  const { clientes, abonar, editarCliente, toast } = useStore((t) => ({
    clientes: t.clientes,
    abonar: t.abonar,
    editarCliente: t.editarCliente,
    toast: t.toast,
  }));
  // Undefined when no return was asked for and also when the client is no longer in the store; in
  // both cases the dialog stays closed.
  const queDevuelve = clientes.find(({ id }) => id === ventanas.devolucion);

  // If the store does not accept the change, the window stays open with what was typed and no
  // success notice appears.
  const guardarTelefono = (clienteId: IdDe<'cliente'>, telefono: string) => {
    if (!editarCliente(clienteId, { telefono })) return;
    poner({ telefono: null });
    toast('Teléfono guardado');
  };

  return (
    <>
      <EstadoDeCuenta
        clienteId={ventanas.cuenta}
        onClose={() => poner({ cuenta: null })}
        onAbonar={(id) => poner({ abono: id })}
        onEditar={(id) => poner({ datos: { clienteId: id } })}
        onDevolver={(id) => poner({ devolucion: id })}
        onPerdonar={(id) => poner({ perdon: id })}
        onCorregir={(clienteId, abonoId) => poner({ correccion: { clienteId, abonoId } })}
      />
      <DialogoCorregirAbono
        clienteId={ventanas.correccion?.clienteId ?? null}
        abonoId={ventanas.correccion?.abonoId ?? null}
        onClose={() => poner({ correccion: null })}
      />
      <DialogoPerdonarDeuda clienteId={ventanas.perdon} onClose={() => poner({ perdon: null })} />
      <DialogoAbono clienteId={ventanas.abono} onClose={() => poner({ abono: null })} onOk={abonar} />
      <DatosDelCliente
        open={ventanas.datos !== null}
        clienteId={ventanas.datos?.clienteId ?? null}
        nombreNuevo={ventanas.datos?.nombreNuevo}
        alNombrar={alNombrar}
        onClose={() => poner({ datos: null })}
      />
      <DialogoDevolucion
        open={queDevuelve !== undefined}
        onClose={() => poner({ devolucion: null })}
        buscar={queDevuelve?.nombre}
      />
      <TelefonoDelCliente
        clienteId={ventanas.telefono}
        onClose={() => poner({ telefono: null })}
        onOk={guardarTelefono}
      />
    </>
  );
});
