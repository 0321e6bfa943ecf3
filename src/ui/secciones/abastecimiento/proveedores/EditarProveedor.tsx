/*
 * Captures the data of a new or existing supplier, and deletes an existing one after asking in the
 * window's footer. On opening it takes two copies of the same draft: vistos stays as first shown
 * and datos follows the typing; their difference is what gets saved. Saving goes to
 * actualizarProveedor for an existing supplier and to onAlta for a new one, and a refusal from
 * either leaves the window open with the text intact. If the supplier disappears from the store
 * while the window is open, an effect announces it and closes.
 */
import { useEffect } from 'react';
import { DIAS_SEMANA } from '../../../../base/calendario.ts';
import { formatearTelefono, pistaDeCorreo, problemaDeTelefono } from '../../../../base/contacto.ts';
import { soloLoCambiado } from '../../../../base/iguales.ts';
import { otroConNombre } from '../../../../base/repetidos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Proveedor } from '../../../../base/tipos/proveedores.ts';
import type { DatosProveedor } from '../../../../reglas/proveedores/ficha.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../../../componentes/controles/Campo.tsx';
import { CampoTelefono } from '../../../componentes/controles/CampoTelefono.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../../componentes/controles/Pregunta.tsx';
import { IconTrash } from '../../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import '../../../componentes/controles/Opciones.css';

interface Propiedades {
  open: boolean;
  /** null para uno nuevo. */
  proveedorId: IdDe<'proveedor'> | null;
  /**
   * Returns null when the supplier could not be added; the window then stays open with what was
   * typed.
   */
  onAlta: (datos: DatosProveedor) => Proveedor | null;
  /**
   * Called with the new id before onClose, so the parent can select the supplier it has just
   * gained.
   */
  onCreado: (proveedorId: IdDe<'proveedor'>) => void;
  onClose: () => void;
}

/**
 * Turns a supplier into values the inputs can hold, and no supplier into a blank form. The credit
 * days travel as text: 15 becomes '15', and a missing value becomes '0', which the field's hint
 * explains as paying on delivery.
 */
const borradorDeProveedor = (proveedor?: Proveedor) => ({
  nombre: proveedor?.nombre ?? '',
  telefono: formatearTelefono(proveedor?.telefono),
  diasCredito: String(proveedor?.diasCredito ?? 0),
  diasVisita: proveedor?.diasVisita ?? [],
  correo: proveedor?.correo ?? '',
  notas: proveedor?.notas ?? '',
});

export function EditarProveedor({ open, proveedorId, onAlta, onCreado, onClose }: Propiedades) {
  const { proveedores, toast, actualizarProveedor, eliminarProveedor } = useStore((t) => ({
    proveedores: t.proveedores,
    toast: t.toast,
    actualizarProveedor: t.actualizarProveedor,
    eliminarProveedor: t.eliminarProveedor,
  }));
  // Key of the current capture: false while closed, the id for an existing supplier, 'nuevo' for a
  // new one. The three useCaptura calls below share it, so both drafts and the delete question
  // belong to the same opening.
  const cual = open && (proveedorId ?? 'nuevo');
  // The id is wrapped in an object to tell a new supplier, { proveedorId: null }, from a closed
  // window, null. What is drawn follows deQuien and not the prop, because the parent clears the
  // prop in the same step in which it closes.
  const deQuien = useMientrasSeVa(open ? { proveedorId } : null, cual || null)?.valor;
  const proveedor = proveedores.find(({ id }) => id === deQuien?.proveedorId);
  // The reference for detecting changes, never written to here. Comparing with the live supplier
  // instead would make a change arriving from another computer look like one typed in this window.
  const [vistos] = useCaptura(cual, () => borradorDeProveedor(proveedor));
  const [datos, poner, { hayCaptura }] = useCaptura(cual, () => borradorDeProveedor(proveedor));
  // Holds whether the delete question is showing and the reason for the last refusal. The two are
  // set apart from the draft, so asking about deletion does not count as something typed.
  const [borrado, ponerBorrado] = useCaptura(cual, { preguntando: false, rechazo: '' });
  // An existing supplier that is no longer in the list while the window is open. Deleting from
  // this window does not trip it, since eliminar calls onClose in the same handler and open is
  // already false on the next render.
  const loQuitaron = open && proveedorId !== null && !proveedor;
  // biome-ignore lint/correctness/useExhaustiveDependencies: una vez, cuando otra computadora lo elimina
  useEffect(() => {
    if (!loQuitaron) return;
    // By now proveedor is undefined, so the name has to come from vistos.
    toast(`${vistos.nombre} se eliminó en otra computadora: sus datos ya no se pueden cambiar.`, 'bad');
    onClose();
  }, [loQuitaron]);
  // The second check stops a vanished supplier from being drawn as a blank new one, since the form
  // below takes a missing proveedor to mean 'Nuevo proveedor'. For a new one the id is null and
  // the check lets it through.
  if (!deQuien || (deQuien.proveedorId && !proveedor)) return null;

  // Holds just the fields that differ from vistos. If only the phone was edited there is no nombre
  // in it, so repetido stays false even when another supplier has the same name; for a new
  // supplier the name counts as changed once something is typed.
  const cambios = soloLoCambiado(vistos, datos);
  // Dos cajas sin internet pudieron agregar al mismo: a cada uno se le sigue cambiando lo demás.
  const repetido =
    cambios.nombre !== undefined && otroConNombre(proveedores, datos.nombre, proveedor?.id) !== null;

  // An existing supplier with no changes skips the store, but still gets the confirmation and
  // closes. The early returns come before onClose, so a refused change or addition keeps the
  // window and its draft.
  const guardar = () => {
    if (proveedor) {
      if (hayCaptura && !actualizarProveedor(proveedor.id, cambios)) return;
      toast('Datos guardados');
    } else {
      const creado = onAlta(datos);
      if (!creado) return;
      onCreado(creado.id);
    }
    onClose();
  };
  // Runs from the 'Sí, eliminar' button. On a refusal the question goes away and the reason
  // appears above the fields; on success it closes at once, which also keeps the effect above from
  // announcing a deletion made elsewhere.
  const eliminar = () => {
    if (!proveedor) return;
    const respuesta = eliminarProveedor(proveedor.id);
    if (respuesta?.ok) onClose();
    else ponerBorrado({ preguntando: false, rechazo: respuesta?.motivo ?? '' });
  };
  // Value and change handler for a text input, to be spread over it. The visit days are left out
  // because they are a list of numbers, and go through DiasDeVisita instead.
  const campo = (clave: 'nombre' | 'telefono' | 'diasCredito' | 'correo' | 'notas') => ({
    value: datos[clave],
    onChange: ({ target }: { target: { value: string } }) => poner({ [clave]: target.value }),
  });

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title={proveedor ? 'Datos del proveedor' : 'Nuevo proveedor'}
      sub={proveedor?.nombre ?? 'Guarda sus datos para identificar entregas y pagos.'}
      verbo={proveedor ? 'Guardar datos' : 'Guardar proveedor'}
      disabled={!datos.nombre.trim() || repetido}
      alGuardar={guardar}
      sePierde={hayCaptura && 'Lo que escribiste de este proveedor se pierde.'}
      otros={
        proveedor && (
          <Boton
            tipo="discreto"
            icono={IconTrash}
            className="prov-eliminar"
            onClick={() => ponerBorrado({ preguntando: true })}
          >
            Eliminar
          </Boton>
        )
      }
      pie={
        borrado.preguntando && (
          <>
            <Boton tipo="discreto" autoFocus onClick={() => ponerBorrado({ preguntando: false })}>
              No
            </Boton>
            <Boton tipo="peligro" onClick={eliminar}>
              Sí, eliminar a {proveedor?.nombre}
            </Boton>
          </>
        )
      }
    >
      {borrado.rechazo && <NotaDeEfecto tono="warn">{borrado.rechazo}</NotaDeEfecto>}
      <Campo label="Nombre" error={repetido && 'Ya tienes un proveedor con ese nombre.'}>
        <input
          required
          className="input"
          placeholder="Distribuidora La Central"
          autoComplete="off"
          {...campo('nombre')}
        />
      </Campo>
      <div className="prov-campos">
        <Campo label="Teléfono" hint={problemaDeTelefono(datos.telefono) ?? 'Opcional.'}>
          <CampoTelefono placeholder="555 123 4567" {...campo('telefono')} />
        </Campo>
        <Campo label="Días de crédito" hint="0 si te cobra al entregar.">
          <Entrada type="number" min={0} inputMode="numeric" {...campo('diasCredito')} />
        </Campo>
      </div>
      <DiasDeVisita dias={datos.diasVisita} alCambiar={(diasVisita) => poner({ diasVisita })} />
      <div className="prov-campos">
        <Campo
          label="Correo (opcional)"
          hint={pistaDeCorreo(datos.correo) ?? 'Dato de contacto; no se envían correos desde aquí.'}
        >
          <input
            className="input"
            type="email"
            placeholder="ventas@proveedor.mx"
            autoComplete="off"
            {...campo('correo')}
          />
        </Campo>
        <Campo label="Notas" hint="Pedido mínimo, con quién hablar.">
          <input className="input" placeholder="Pedido mínimo $500" autoComplete="off" {...campo('notas')} />
        </Campo>
      </div>
    </VentanaDeCaptura>
  );
}

/**
 * The parent owns the list: this piece keeps no state and hands back a whole new one on each tap.
 */
interface PropiedadesDeDias {
  dias: readonly number[];
  alCambiar: (dias: number[]) => void;
}

/**
 * Seven day buttons that switch on and off independently. Opciones works with text ids, so the
 * numbers are converted on the way in and back again on a tap.
 */
const DiasDeVisita = ({ dias, alCambiar }: PropiedadesDeDias) => (
  <Pregunta titulo="Qué días pasa" hint="Opcional. Te avisa en Por surtir cuando le toca venir.">
    <Opciones
      nombre="Qué días pasa"
      columnas={7}
      opciones={DIAS_SEMANA.map(({ id, corto }) => ({ id: String(id), label: corto.toLowerCase() }))}
      elegida={dias.map(String)}
      alElegir={(id) => {
        const dia = Number(id);
        // Builds a new array instead of changing dias, because the draft and vistos may start from
        // the same list and their comparison would miss the change. With [1, 4], tapping 4 gives
        // [1] and tapping 2 gives [1, 4, 2]: the order is that of the taps, not of the week.
        alCambiar(dias.includes(dia) ? dias.filter((otro) => otro !== dia) : [...dias, dia]);
      }}
    />
  </Pregunta>
);
