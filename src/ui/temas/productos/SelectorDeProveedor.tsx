/*
 * Offers the active suppliers in a dropdown, with an inline form to register another. The chosen
 * id belongs to the parent, which receives changes through onChange; only whether the form is open
 * is kept here. Saving goes from AltaDeProveedor to the store's altaProveedor, and the new id
 * comes back through alGuardar to be chosen like any other.
 */
import { type ReactNode, useState } from 'react';
import { problemaDeTelefono } from '../../../base/contacto.ts';
import { condicionesDePago } from '../../../reglas/proveedores/ficha.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Boton } from '../../piezas/controles/Boton.tsx';
import { Campo, Entrada } from '../../piezas/controles/Campo.tsx';
import { CampoTelefono } from '../../piezas/controles/CampoTelefono.tsx';
import { Selector } from '../../piezas/controles/Selector.tsx';
import './SelectorDeProveedor.css';

/** La opción que abre el alta. */
const NUEVO_PROVEEDOR = '__nuevo__';

export interface PropiedadesDeSelectorDeProveedor {
  /** Vacío es sin proveedor; null, todavía no se elige. */
  valor: string | null;
  /**
   * Receives the empty string when the option without a supplier is picked, and never the value
   * that opens the form.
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
  // A uno eliminado se le termina de pagar, pero ya no se le asigna nada.
  const activos = proveedores.filter(({ eliminado }) => !eliminado);
  // An id that is not among the active suppliers, null included, shows as the empty option. This
  // only affects what is displayed; onChange is not called.
  const elegido = activos.some(({ id }) => id === valor) ? valor : '';
  return (
    <div className="sp">
      <Campo label={label} hint={hint}>
        <Selector
          value={creando ? NUEVO_PROVEEDOR : elegido}
          onChange={(id) => {
            // Picking the "new" entry only opens the form, so the parent keeps its previous value
            // and cancelling brings that back. Picking anything else closes the form, dropping
            // what was typed.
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
          alCancelar={() => setCreando(false)}
          alGuardar={(id) => {
            // While creando is true the dropdown shows the "new" entry, so it has to be turned off
            // for the saved supplier to appear as chosen.
            setCreando(false);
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
   * Called only once the store has returned a supplier.
   */
  alGuardar: (id: string) => void;
}

/**
 * Mounted only while the form is open, so each opening starts with blank fields.
 */
function AltaDeProveedor({ alCancelar, alGuardar }: PropiedadesDeAlta) {
  const altaProveedor = useStore((t) => t.altaProveedor);
  const [nombre, setNombre] = useState('');
  const [telefono, setTelefono] = useState('');
  // Kept as text so the field can be empty while typing; the store receives it unconverted.
  const [dias, setDias] = useState('0');

  const guardar = () => {
    // The disabled button does not cover Enter, which calls this function directly.
    if (!nombre.trim()) return;
    const nuevo = altaProveedor({ nombre, telefono, diasCredito: dias });
    // Without a supplier in return the form stays open with everything typed still in it.
    if (nuevo) alGuardar(nuevo.id);
  };

  return (
    <div className="sp-alta">
      <Campo label="Nombre del proveedor">
        <input
          // biome-ignore lint/a11y/noAutofocus: se acaba de pedir escribirlo
          autoFocus
          className="input"
          placeholder="Distribuidora del Centro"
          value={nombre}
          onChange={({ target }) => setNombre(target.value)}
          onKeyDown={(evento) => {
            if (evento.key !== 'Enter') return;
            // Enter guarda al proveedor, no la ventana que lo contiene.
            evento.preventDefault();
            // Preventing the default stops a native form submit, while this stops key handlers on
            // React ancestors; one does not replace the other.
            evento.stopPropagation();
            guardar();
          }}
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
