/*
 * Draws the permission checkboxes, the preset shortcuts above them and two notes below. It keeps
 * no state: the caller owns the list in valor, and each click hands a complete new list to
 * onChange. The chosen preset is not stored either but worked out from the list, so ticking boxes
 * by hand until they match a preset marks that preset.
 */
import {
  GRUPOS_DE_PERMISOS,
  type IdPermiso,
  PERMISOS,
  PRESETS_PERMISOS,
  SOLO_DEL_DUENO,
} from '../../../../reglas/configuracion/permisos.datos.ts';
import { sanearPermisos } from '../../../../reglas/configuracion/permisos.ts';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { OpcionesConNota } from '../../../componentes/controles/OpcionesConNota.tsx';
import { IconClock, IconLock } from '../../../componentes/iconos/iconos.ts';
import './EditorDePermisos.css';

interface PropiedadesDeEditor {
  valor: readonly IdPermiso[];
  onChange: (permisos: IdPermiso[]) => void;
  nombre: string;
}

/**
 * Built once when the module loads, renaming the preset fields to the ones OpcionesConNota
 * receives.
 */
const PRESETS = PRESETS_PERMISOS.map(({ id, nombre, desc }) => ({ id, titulo: nombre, nota: desc }));

/**
 * Ignores order: ['a', 'b'] and ['b', 'a'] are the same. It relies on neither list repeating an
 * id, because equal length plus inclusion proves equality just for lists without duplicates.
 */
export const mismosPermisos = (unos: readonly string[], otros: readonly string[]): boolean =>
  unos.length === otros.length && otros.every((id) => unos.includes(id));

/** Lo que puede hacer una persona, permiso por permiso. */
export function EditorDePermisos({ valor, onChange, nombre }: PropiedadesDeEditor) {
  // Undefined when the combination matches no preset; the shortcuts then get null and none is
  // marked as chosen.
  const preset = PRESETS_PERMISOS.find(({ permisos }) => mismosPermisos(valor, permisos));
  // Builds a new list instead of touching valor, then passes it through sanearPermisos, so what
  // reaches onChange can differ from the box just clicked. A null or undefined result becomes an
  // empty list. Presets skip this step: they are copied with a spread, so the caller never holds
  // the shared array of the preset itself.
  const alternar = (id: IdPermiso, on: boolean) =>
    onChange(sanearPermisos(on ? [...valor, id] : valor.filter((otro) => otro !== id)) ?? []);
  return (
    <div className="perm">
      <OpcionesConNota
        nombre="Atajos de permisos"
        className="perm-presets"
        radio
        columnas={2}
        opciones={PRESETS}
        elegida={preset?.id ?? null}
        alElegir={(id) => onChange([...PRESETS_PERMISOS.find((p) => p.id === id)!.permisos])}
      />
      {GRUPOS_DE_PERMISOS.map((grupo) => (
        <fieldset key={grupo.id} className="perm-grupo">
          <legend>{grupo.nombre}</legend>
          {PERMISOS.filter((permiso) => permiso.grupo === grupo.id).map((permiso) => (
            <label key={permiso.id} data-on={valor.includes(permiso.id) || undefined}>
              <input
                type="checkbox"
                checked={valor.includes(permiso.id)}
                onChange={({ target }) => alternar(permiso.id, target.checked)}
              />
              <span>
                <strong>{permiso.nombre}</strong> {permiso.delicado && <Ficha tono="warn">Delicado</Ficha>}
                <small>{permiso.desc}</small>
              </span>
            </label>
          ))}
        </fieldset>
      ))}
      <p className="perm-nota">
        <IconClock size={18} />
        <span>
          <strong>Todo lo que haga {nombre || 'esta persona'} queda registrado.</strong> Ventas, cortes,
          dinero que entra y sale, mermas, cambios de precios, de productos y de la configuración: cada cosa
          con su hora y su nombre. Lo consultas en Empleados, en su ficha, por periodos, y lo delicado sale
          marcado. Cuando abre o cierra la caja te llega un correo.
        </span>
      </p>
      <p className="perm-nota">
        <IconLock size={18} />
        <span>
          <strong>Siempre solo tuyo:</strong> {SOLO_DEL_DUENO.join(' · ')}.
        </span>
      </p>
    </div>
  );
}
