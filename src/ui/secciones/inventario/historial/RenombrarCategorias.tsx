/*
 * Lets the user rename categories and subcategories in place, one row at a time. Each line is
 * either a plain row with a button or a small form, depending on whether it matches the row being
 * edited. Saving goes through a hook that renames in the store and, if the store accepts, writes a
 * log entry with what is needed to undo it. Choosing another row while a form is open first tries
 * to save the open one.
 */
import { type FormEvent, type Ref, useMemo, useRef, useState } from 'react';
import { contarCon } from '../../../../base/texto.ts';
import type { Categoria } from '../../../../base/tipos/catalogo.ts';
import { entradaHistorial, renglonCambio } from '../../../../reglas/historial/renglones.ts';
import {
  contarPorCategoria,
  problemaDeNombreDeCategoria,
  problemaDeNombreDeSubcategoria,
} from '../../../../reglas/productos/nombresDeCategoria.ts';
import { ahoraEnLaNube } from '../../../../state/nube/reloj.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useEscape } from '../../../componentes/capas/useEscape.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { IconCheck, IconEdit } from '../../../componentes/iconos/iconos.ts';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import './Historial.css';

/** Una categoría o, con `sub`, una de sus subcategorías. */
interface PorRenombrar {
  /**
   * The category's id, also when the row is a subcategory.
   */
  id: string;
  /**
   * Null stands for the category itself. A subcategory has no id here: its current name identifies
   * it, so this value goes stale once it is renamed.
   */
  sub: string | null;
}

/**
 * With nothing being edited, a?.id is undefined and the answer is false. Both parts must match,
 * since a category and its subcategories share the id.
 */
const esLaMisma = (a: PorRenombrar | null, id: string, sub: string | null) => a?.id === id && a.sub === sub;

/** Los nombres de las categorías, que se cambian en su lugar. */
export function RenombrarCategorias({ onClose }: { onClose: () => void }) {
  const { categorias, activas, productos } = useStore((t) => ({
    categorias: t.categorias,
    activas: t.categoriasActivas,
    productos: t.productos,
  }));
  const [editando, setEditando] = useState<PorRenombrar | null>(null);
  /** Al terminar, el teclado vuelve al renglón que se editó. */
  const [ultima, setUltima] = useState<PorRenombrar | null>(null);
  // Points to the form of the row being edited and is null when there is none, hence the optional
  // calls in seguirCon.
  const enEdicion = useRef<HTMLFormElement>(null);
  const renombrar = useRenombrar();
  const contadas = useMemo(() => contarPorCategoria(activas, productos), [activas, productos]);
  // Shared end of saving and cancelling. The row passed in must carry its name as it is now, or no
  // row matches it and the focus isn't restored.
  const terminar = (donde: PorRenombrar | null) => {
    setEditando(null);
    setUltima(donde);
  };
  /** El nombre que se dejó a medias se guarda; si no se puede, se queda para corregirlo. */
  const seguirCon = (otra: PorRenombrar) => {
    // requestSubmit runs the form's submit handler before returning, so a successful save has
    // already queued its setEditando(null) when the lines below run.
    enEdicion.current?.requestSubmit();
    // The click moved the focus to the other row's button. If the save was refused, this brings it
    // back to the name that needs correcting.
    enEdicion.current?.querySelector('input')?.focus();
    // The updater sees the outcome of the save: null after success, so the other row opens, or the
    // same row after a refusal, so it stays. A duplicate "aceite" stays open; "Polvos" is saved
    // and gives way.
    setEditando((antes) => antes ?? otra);
    // Has to come after the submit, because terminar sets ultima to the saved row, whose button
    // would then compete for the focus with the form being opened.
    setUltima(null);
  };

  // Draws one line, for the category when sub is null and for that subcategory otherwise. subs
  // holds the names within the same category, used to check a new one.
  const renglon = (categoria: Categoria, sub: string | null, cuantos: number, subs: readonly string[]) => {
    const { id } = categoria;
    const nombre = sub ?? categoria.nombre;
    if (esLaMisma(editando, id, sub)) {
      return (
        <Edicion
          key={sub ?? ''}
          ref={enEdicion}
          nombre={nombre}
          problemaDe={(escrito) =>
            sub === null
              ? problemaDeNombreDeCategoria(escrito, categorias, id)
              : problemaDeNombreDeSubcategoria(escrito, subs, sub)
          }
          alGuardar={(nuevo) => {
            // An unchanged name closes the form without calling the store or adding to the log. A
            // refused rename returns early and leaves the form open with what was typed.
            if (nuevo !== nombre && !renombrar(categoria, sub, nuevo)) return;
            // For a category, sub && nuevo stays null; for "Harinas" renamed to "Harinas finas" it
            // gives the new name, which is how the row is found again.
            terminar({ id, sub: sub && nuevo });
          }}
          alCancelar={() => terminar({ id, sub })}
        />
      );
    }
    return (
      <Renglon
        key={sub ?? ''}
        className={sub === null ? '' : 'ca-sub'}
        titulo={nombre}
        data-sub={sub ?? undefined}
      >
        <small>{cuantos === 0 ? 'Sin productos' : contarCon(cuantos, 'producto')}</small>
        <Boton
          tipo="renglon-discreto"
          icono={IconEdit}
          aria-label={`Renombrar ${nombre}`}
          autoFocus={esLaMisma(ultima, id, sub)}
          onClick={() => seguirCon({ id, sub })}
        >
          Renombrar
        </Boton>
      </Renglon>
    );
  };

  // Asking to close during an edit only cancels that edit; the window closes on the next request.
  return (
    <Modal
      open
      onClose={() => (editando ? terminar(editando) : onClose())}
      wide
      glass
      title="Categorías"
      sub="Cambia cualquier nombre: los productos se quedan donde están. Crear y archivar está en Configuración."
    >
      {contadas.map(({ categoria, productos: suyos, subs }) => {
        const nombres = subs.map(({ nombre }) => nombre);
        return (
          <Panel key={categoria.id} alRas className="ca-grupo" data-categoria={categoria.id}>
            <Renglones bajos nombre={categoria.nombre}>
              {renglon(categoria, null, suyos, nombres)}
              {subs.map((sub) => renglon(categoria, sub.nombre, sub.productos, nombres))}
            </Renglones>
          </Panel>
        );
      })}
    </Modal>
  );
}

interface PropiedadesDeEdicion {
  ref: Ref<HTMLFormElement>;
  nombre: string;
  /**
   * Returns the message to show, or null when the name can be used.
   */
  problemaDe: (escrito: string) => string | null;
  alGuardar: (nuevo: string) => void;
  alCancelar: () => void;
}

function Edicion({ ref, nombre, problemaDe, alGuardar, alCancelar }: PropiedadesDeEdicion) {
  // Sin teclear sigue al que tenga: si no, Guardar regresaría el que otra caja le acaba de cambiar.
  const [tecleado, setEscrito] = useState<string | null>(null);
  // Only null falls back to the current name. A box the user has emptied holds '' and stays empty
  // instead of filling up again.
  const escrito = tecleado ?? nombre;
  const problema = problemaDe(escrito);
  useEscape(true, alCancelar);
  // Checks the problem again because requestSubmit, called from seguirCon, doesn't go through the
  // disabled button. The name is trimmed here, so " Harinas finas " is saved without the outer
  // spaces.
  const guardar = (evento: FormEvent) => {
    evento.preventDefault();
    if (!problema) alGuardar(escrito.trim());
  };
  return (
    <li>
      <form ref={ref} className="ca-edicion campos-chicos" onSubmit={guardar}>
        <input
          // biome-ignore lint/a11y/noAutofocus: se abrió para escribirlo
          autoFocus
          className="input"
          maxLength={40}
          autoComplete="off"
          aria-label="Nombre nuevo"
          value={escrito}
          onFocus={({ target }) => target.select()}
          onChange={({ target }) => setEscrito(target.value)}
        />
        <Boton type="submit" tipo="renglon" icono={IconCheck} disabled={problema !== null}>
          Guardar
        </Boton>
        <Boton tipo="renglon-discreto" onClick={alCancelar}>
          Cancelar
        </Boton>
        {problema && <p role="alert">{problema}</p>}
      </form>
    </li>
  );
}

/** Cambia el nombre y lo apunta en el historial, de donde se puede revertir. */
function useRenombrar() {
  const t = useStore((valor) => ({
    usuario: valor.usuario,
    renombrarCategoria: valor.renombrarCategoria,
    renombrarSubcategoria: valor.renombrarSubcategoria,
    apuntarHistorial: valor.apuntarHistorial,
    toast: valor.toast,
  }));
  // Returns whether the name changed. On a refusal nothing is logged and no notice is shown, and
  // the caller keeps its form open.
  return ({ id, nombre }: Categoria, sub: string | null, nuevo: string): boolean => {
    const cambiado = sub === null ? t.renombrarCategoria(id, nuevo) : t.renombrarSubcategoria(id, sub, nuevo);
    if (!cambiado) return false;
    // One reading of the shared clock dates both the entry and its row, so a computer with the
    // wrong time doesn't misplace the change in the log.
    const ahora = ahoraEnLaNube();
    const antes = sub ?? nombre;
    const comun = { campo: 'Nombre', antes, despues: nuevo, ahora };
    // The undo data differs by case. A category is found by its id, so the old name is enough; a
    // subcategory is found by name, so it carries both the old one and the new one. Its row id
    // joins the two, as in "abarrotes/Harinas finas".
    t.apuntarHistorial(
      entradaHistorial({
        ventana: 'Categorías',
        accion: sub === null ? 'Renombrar categoría' : `Renombrar subcategoría de ${nombre}`,
        quien: t.usuario?.nombre,
        ahora,
        renglones: [
          sub === null
            ? renglonCambio({
                ...comun,
                productoId: id,
                nombre: 'Categoría',
                deshacer: { categoria: { id, antes } },
              })
            : renglonCambio({
                ...comun,
                productoId: `${id}/${nuevo}`,
                nombre: 'Subcategoría',
                deshacer: { sub: { categoria: id, antes, nuevo } },
              }),
        ],
      }),
    );
    t.toast('Nombre cambiado.');
    return true;
  };
}
