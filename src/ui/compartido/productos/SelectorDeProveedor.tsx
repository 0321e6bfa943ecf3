/*
 * Offers the active suppliers in a dropdown and, to those with the permission, one more option
 * that opens a short form below it. `creando` joins the two: while it is true the dropdown shows
 * that extra option and the parent has heard nothing yet. Saving adds the supplier to the store,
 * closes the form and reports the new id through `onChange`; cancelling only closes it. Both ways
 * out return the focus to the dropdown.
 */
import { type ReactNode, useRef, useState } from 'react';
import { problemaDeTelefono } from '../../../base/contacto.ts';
import { condicionesDePago } from '../../../reglas/proveedores/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useEscape } from '../../componentes/capas/useEscape.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../../componentes/controles/Campo.tsx';
import { CampoTelefono } from '../../componentes/controles/CampoTelefono.tsx';
import { Selector } from '../../componentes/controles/Selector.tsx';
import { useCamposDeDinero } from '../../componentes/dinero/useCamposDeDinero.ts';
import './SelectorDeProveedor.css';

/** La opción que abre el alta. */
const NUEVO_PROVEEDOR = '__nuevo__';

export interface PropiedadesDeSelectorDeProveedor {
  /** Vacío es sin proveedor; null, todavía no se elige. */
  valor: string | null;
  /**
   * Gets '' for no supplier. The marker that opens the form is never passed on.
   */
  onChange: (id: string) => void;
  label?: ReactNode;
  hint?: ReactNode;
}

/** Elige a quién se le compra, y deja dar de alta a uno sin salir de la ventana. */
export function SelectorDeProveedor({
  valor,
  onChange,
  label = 'Proveedor',
  hint,
}: PropiedadesDeSelectorDeProveedor) {
  const { proveedores, puedeAgregar } = useStore((t) => ({
    proveedores: t.proveedores,
    puedeAgregar: t.puede('proveedores'),
  }));
  const [creando, setCreando] = useState(false);
  const control = useRef<HTMLDivElement>(null);
  /** El campo que tenía el cursor se va con el alta. */
  const terminarAlta = () => {
    setCreando(false);
    // The combobox lives outside the form, so it can take the focus before React removes the
    // fields.
    control.current?.querySelector<HTMLElement>('[role="combobox"]')?.focus();
  };
  // A uno eliminado se le termina de pagar, pero ya no se le asigna nada.
  const activos = proveedores.filter(({ eliminado }) => !eliminado);
  // Null, and the id of a supplier since removed, both show as the option without supplier. The
  // parent's value does not change until something is chosen.
  const elegido = activos.some(({ id }) => id === valor) ? valor : '';
  return (
    <div className="sp" ref={control}>
      <Campo label={label} hint={hint}>
        <Selector
          value={creando ? NUEVO_PROVEEDOR : elegido}
          onChange={(id) => {
            // Picking any other option while the form is open also closes it, and what was typed
            // there is lost.
            setCreando(id === NUEVO_PROVEEDOR);
            if (id !== NUEVO_PROVEEDOR) onChange(id);
          }}
          opciones={[
            { value: '', label: 'Sin proveedor asignado' },
            ...activos.map(({ id, nombre, diasCredito }) => ({
              value: id,
              label: nombre,
              nota: condicionesDePago(diasCredito),
            })),
            ...(puedeAgregar ? [{ value: NUEVO_PROVEEDOR, label: '+ Agregar proveedor nuevo' }] : []),
          ]}
        />
      </Campo>
      {creando && (
        <AltaDeProveedor
          alCancelar={terminarAlta}
          alGuardar={(id) => {
            // Closes first, so if the parent moves the focus in its `onChange`, that move comes
            // last.
            terminarAlta();
            onChange(id);
          }}
        />
      )}
    </div>
  );
}

interface PropiedadesDeAlta {
  alCancelar: () => void;
  /**
   * The id already belongs to a supplier in the store.
   */
  alGuardar: (id: string) => void;
}

/**
 * Mounted only while `creando` is true, so its fields start blank each time it opens.
 */
function AltaDeProveedor({ alCancelar, alGuardar }: PropiedadesDeAlta) {
  const altaProveedor = useStore((t) => t.altaProveedor);
  const [nombre, setNombre] = useState('');
  const [telefono, setTelefono] = useState('');
  // Kept as the text of the input and handed to `altaProveedor` unconverted.
  const [dias, setDias] = useState('0');

  const guardar = () => {
    // The button is disabled without a name, but Enter calls this directly. A name of only spaces
    // counts as empty.
    if (!nombre.trim()) return;
    const nuevo = altaProveedor({ nombre, telefono, diasCredito: dias });
    // Without a new supplier the form stays open with what was typed.
    if (nuevo) alGuardar(nuevo.id);
  };
  // Enter guarda al proveedor, no la ventana que lo contiene.
  const campos = useCamposDeDinero(guardar, { desdeCualquiera: true });
  // Y Escape lo cancela a él.
  useEscape(true, alCancelar);

  return (
    <div className="sp-alta" ref={campos}>
      <Campo label="Nombre del proveedor">
        <input
          // biome-ignore lint/a11y/noAutofocus: se acaba de pedir escribirlo
          autoFocus
          className="input"
          placeholder="Distribuidora del Centro"
          value={nombre}
          onChange={({ target }) => setNombre(target.value)}
        />
      </Campo>
      <Campo label="Teléfono" hint={problemaDeTelefono(telefono) ?? 'Opcional.'}>
        <CampoTelefono value={telefono} onChange={({ target }) => setTelefono(target.value)} />
      </Campo>
      <Campo label="Días de crédito" hint="0 si es de contado.">
        <Entrada
          type="number"
          min={0}
          inputMode="numeric"
          value={dias}
          onChange={({ target }) => setDias(target.value)}
        />
      </Campo>
      <div className="sp-botones">
        <Boton tipo="discreto" onClick={alCancelar}>
          Cancelar
        </Boton>
        <Boton disabled={!nombre.trim()} onClick={guardar}>
          Guardar proveedor
        </Boton>
      </div>
    </div>
  );
}
