/*
 * Takes the payment to a supplier through two windows that are never open together: choosing whom
 * to pay, then the payment itself. The chosen id is the switch between them, since null shows the
 * list and a value shows PagarAProveedor. The list is built from the store by working out what is
 * owed to each supplier and keeping those with a debt. A supplier can be chosen by touching a row
 * or by typing a name and pressing Enter.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { Pesos } from '../../../../base/tipos/comunes.ts';
import type { Proveedor } from '../../../../base/tipos/proveedores.ts';
import { buscarEnLibreta } from '../../../../reglas/clientes/buscarEnLibreta.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { deudaProveedor } from '../../../../reglas/proveedores/deudas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { PagarAProveedor } from '../../../compartido/dinero/PagarAProveedor.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Iniciales } from '../../../componentes/datos/Iniciales.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconChevronDerecha, IconTruck } from '../../../componentes/iconos/iconos.ts';
import { pitidoDeError } from '../../../componentes/lector/pitido.ts';
import { BarraDeLista } from '../../../componentes/listas/BarraDeLista.tsx';
import { useLista } from '../../../componentes/listas/useLista.ts';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /** A decir otra vez por qué sale el dinero. */
  alVolver: () => void;
}

/** Primero a quién se le paga y luego cuánto. */
export function PagoAProveedor({ open, onClose, alVolver }: Propiedades) {
  const abonarProveedor = useStore((t) => t.abonarProveedor);
  const [proveedorId, setProveedorId] = useState<string | null>(null);
  // The choice is cleared before closing because this component stays mounted. Otherwise the next
  // opening would skip the list and go straight to the previous supplier.
  const cerrar = () => {
    setProveedorId(null);
    onClose();
  };
  return (
    <>
      <Modal
        open={open && !proveedorId}
        onClose={cerrar}
        title={TAREAS['pago-proveedor'].nombre}
        sub="¿A quién le vas a pagar?"
        footer={<Boton onClick={alVolver}>Volver</Boton>}
      >
        <ConDeuda alElegir={setProveedorId} />
      </Modal>
      <PagarAProveedor proveedorId={open ? proveedorId : null} onClose={cerrar} onOk={abonarProveedor} />
    </>
  );
}

/**
 * Separates having nobody to pay from having a list to search, so ElegirProveedor is mounted with
 * at least one row and can put the focus on it.
 */
function ConDeuda({ alElegir }: { alElegir: (id: string) => void }) {
  const { proveedores, recepciones } = useStore((t) => ({
    proveedores: t.proveedores,
    recepciones: t.recepciones,
  }));
  // Adds the debt to a copy of each supplier, drops those at zero or below and sorts from highest
  // to lowest, so debts of 300, 900 and 0 become 900 and 300. The sort changes the array in place,
  // but it is the one created by filter and not the store's.
  const conDeuda = proveedores
    .map((proveedor) => ({ ...proveedor, deuda: deudaProveedor(recepciones, proveedor.id) }))
    .filter(({ deuda }) => deuda > 0)
    .sort((a, b) => b.deuda - a.deuda);
  if (conDeuda.length === 0) {
    return (
      <Vacio icon={<IconTruck size={40} />} title="No le debes nada a nadie">
        Todas las entregas registradas están pagadas. Si esta salida es por otra cosa, vuelve y elige gasto
        del negocio o retiro del dueño.
      </Vacio>
    );
  }
  return <ElegirProveedor conDeuda={conDeuda} alElegir={alElegir} />;
}

interface PropiedadesDeElegir {
  /** A quien más se le debe, primero. */
  conDeuda: readonly (Proveedor & { deuda: Pesos })[];
  alElegir: (id: string) => void;
}

/**
 * Rows and Enter end in the same alElegir. Enter needs a single supplier to be named: with "coca"
 * and two suppliers that match, it sounds the error and leaves the list as it is.
 */
function ElegirProveedor({ conDeuda, alElegir }: PropiedadesDeElegir) {
  const lista = useLista(conDeuda, { clave: ({ id }) => id });
  // encontrados is what gets drawn, while nombrado is the one supplier the text settles on, if
  // there is one. Enter relies on the second, so it doesn't pick the first row of several.
  const { encontrados, nombrado } = buscarEnLibreta(lista.filas, lista.texto);
  // Follows whichever row is first after filtering, since the ref is attached by position and not
  // by supplier.
  const primero = useRef<HTMLButtonElement>(null);
  // Puts the focus on the biggest debt when the list appears, before the screen is painted. The
  // empty dependency list matters: running it again on each search would take the cursor out of
  // the field while typing.
  useLayoutEffect(() => primero.current?.focus(), []);

  return (
    <>
      <BarraDeLista
        lista={lista}
        buscar="Buscar proveedor por nombre"
        placeholder="Busca un proveedor…"
        alEscribir
        alDarEnter={() => (nombrado ? alElegir(nombrado.id) : pitidoDeError())}
      />
      {encontrados.length === 0 ? (
        <Vacio title={`No le debes a nadie con «${lista.texto.trim()}»`} />
      ) : (
        <Renglones nombre="A quién le debes" enRecuadros>
          {encontrados.map(({ id, nombre, deuda }, i) => (
            <Renglon
              key={id}
              ref={i === 0 ? primero : undefined}
              antes={<Iniciales nombre={nombre} />}
              titulo={nombre}
              nota={`Le debes ${formatearPesos(deuda)}`}
              alTocar={() => alElegir(id)}
            >
              <IconChevronDerecha />
            </Renglon>
          ))}
        </Renglones>
      )}
    </>
  );
}
