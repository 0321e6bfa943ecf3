/*
 * Lists the categories, split into those in use and those archived, with a field to add one and
 * buttons to rename or archive each. GrupoCategorias keeps the id of the row being edited and
 * swaps that row for a text field; when the edit ends, a second id tells the returning row to take
 * focus. Adding, renaming and archiving each call a store action, and the new list comes back
 * through the store subscription.
 */
import { type KeyboardEvent, useState } from 'react';
import { contarCon } from '../../../../base/texto.ts';
import type { Categoria } from '../../../../base/tipos/catalogo.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { IconPlus } from '../../../componentes/iconos/iconos.ts';

/** Las categorías se guardan al momento: no esperan a «Guardar cambios». */
export function GrupoCategorias() {
  const categorias = useStore((t) => t.categorias);
  // A single id, so one row at most is a text field. Starting another rename replaces it, which
  // unmounts the first field and drops what was typed there.
  const [renombrando, setRenombrando] = useState<string | null>(null);
  /** El cursor vuelve a su botón: suelto, las teclas que siguen cambiarían de sección. */
  const [renombrada, setRenombrada] = useState<string | null>(null);
  // Serves both groups, so an archived category can be renamed too. Renglon and Renombrar share
  // the key but are different components, so the swap mounts a new one each time; autoFocus
  // depends on that.
  const lista = (cuales: readonly Categoria[]) => (
    <ul className="cfg-categorias">
      {cuales.map((categoria) =>
        categoria.id === renombrando ? (
          <Renombrar
            key={categoria.id}
            categoria={categoria}
            alTerminar={() => {
              // Both updates land in the same render, so the new Renglon mounts with conCursor
              // already true. autoFocus acts on mount, and setting the prop later would not move
              // the cursor.
              setRenombrando(null);
              setRenombrada(categoria.id);
            }}
          />
        ) : (
          <Renglon
            key={categoria.id}
            categoria={categoria}
            conCursor={categoria.id === renombrada}
            alRenombrar={() => setRenombrando(categoria.id)}
          />
        ),
      )}
    </ul>
  );
  // Both filters test the same flag for truthiness, so a category falls into exactly one group and
  // an unset flag counts as in use.
  const enUso = categorias.filter(({ oculta }) => !oculta);
  const archivadas = categorias.filter(({ oculta }) => oculta);
  return (
    <GrupoDeAjustes
      titulo="Tus categorías"
      ayuda={
        <NotaDeEfecto>
          Archivar <strong>no borra nada</strong>: la categoría deja de ofrecerse al dar de alta un producto y
          de salir en el mostrador, pero los productos que tenga se quedan donde están y los reportes viejos
          la siguen nombrando igual. Por eso no hay botón de borrar — un reporte de marzo tiene que poder
          seguir diciendo de qué era cada venta.
        </NotaDeEfecto>
      }
    >
      <FilaDeAjuste
        titulo="Agregar una categoría"
        sub="Sale enseguida en el alta de productos y en el buscador del mostrador"
        apilado
      >
        <Agregar />
      </FilaDeAjuste>
      <FilaDeAjuste titulo={`En uso (${enUso.length})`} apilado>
        {lista(enUso)}
      </FilaDeAjuste>
      {archivadas.length > 0 && (
        <FilaDeAjuste titulo={`Archivadas (${archivadas.length})`} apilado>
          {lista(archivadas)}
        </FilaDeAjuste>
      )}
    </GrupoDeAjustes>
  );
}

function Agregar() {
  const altaCategoria = useStore((t) => t.altaCategoria);
  const [nombre, setNombre] = useState('');
  const agregar = () => {
    // The field empties only when the store action returns something truthy; after a refusal the
    // text stays to be corrected. Enter also gets here with a blank name, because only the button
    // is disabled for one, and the text is passed on untrimmed.
    if (altaCategoria(nombre)) setNombre('');
  };
  return (
    <div className="cfg-linea">
      <input
        className="input"
        aria-label="Agregar una categoría"
        placeholder="Papelería, Ferretería, Cremería…"
        value={nombre}
        onChange={({ target }) => setNombre(target.value)}
        onKeyDown={(evento) => alDarEnter(evento, agregar)}
      />
      <Boton tipo="sereno" icono={IconPlus} disabled={!nombre.trim()} onClick={agregar}>
        Agregar
      </Boton>
    </div>
  );
}

interface PropiedadesDeRenglon {
  categoria: Categoria;
  /** Al aparecer toma el cursor. */
  conCursor: boolean;
  alRenombrar: () => void;
}

/**
 * The small line joins only the parts that apply. An archived category with no products and no
 * subs reads "Sin productos · archivada": the null left by the missing subs is filtered out before
 * the join, so no stray separator appears.
 */
function Renglon({ categoria, conCursor, alRenombrar }: PropiedadesDeRenglon) {
  const { productosEnCategoria, archivarCategoria } = useStore((t) => ({
    productosEnCategoria: t.productosEnCategoria,
    archivarCategoria: t.archivarCategoria,
  }));
  const { id, nombre, oculta, subs } = categoria;
  const productos = productosEnCategoria(id);
  return (
    <li className="cfg-linea">
      <div>
        <strong>{nombre}</strong>
        <small>
          {[
            productos === 0 ? 'Sin productos' : contarCon(productos, 'producto'),
            oculta && 'archivada',
            subs?.length ? contarCon(subs.length, 'subcategoría') : null,
          ]
            .filter(Boolean)
            .join(' · ')}
        </small>
      </div>
      <Boton
        tipo="renglon-discreto"
        aria-label={`Renombrar ${nombre}`}
        autoFocus={conCursor}
        onClick={alRenombrar}
      >
        Renombrar
      </Boton>
      <Boton
        tipo="renglon"
        aria-label={`${oculta ? 'Reactivar' : 'Archivar'} ${nombre}`}
        onClick={() => archivarCategoria(id, !oculta)}
      >
        {oculta ? 'Reactivar' : 'Archivar'}
      </Boton>
    </li>
  );
}

function Renombrar({ categoria, alTerminar }: { categoria: Categoria; alTerminar: () => void }) {
  const renombrarCategoria = useStore((t) => t.renombrarCategoria);
  // Sin teclear sigue al que tenga: si no, Guardar regresaría el que otra caja le acaba de cambiar.
  const [tecleado, setNombre] = useState<string | null>(null);
  // Uses ?? and not ||, so a field the user has emptied stays empty and does not jump back to the
  // stored name.
  const nombre = tecleado ?? categoria.nombre;
  const guardar = () => {
    // A blank name ends the edit without calling the store, so the old name stays. Otherwise the
    // field closes only if renombrarCategoria returns something truthy; a refused name leaves it
    // open with the text intact.
    if (!nombre.trim() || renombrarCategoria(categoria.id, nombre)) alTerminar();
  };
  const alTeclear = (evento: KeyboardEvent) => {
    alDarEnter(evento, guardar);
    if (evento.key !== 'Escape') return;
    // Stops Escape at this field, so handlers on its ancestors don't act on the same key press.
    evento.stopPropagation();
    alTerminar();
  };
  return (
    <li className="cfg-linea">
      <input
        className="input"
        aria-label={`Nombre de ${categoria.nombre}`}
        // biome-ignore lint/a11y/noAutofocus: se acaba de pedir cambiarlo
        autoFocus
        onFocus={({ target }) => target.select()}
        value={nombre}
        onChange={({ target }) => setNombre(target.value)}
        onKeyDown={alTeclear}
      />
      <Boton tipo="renglon-discreto" onClick={alTerminar}>
        Cancelar
      </Boton>
      <Boton tipo="renglon" onClick={guardar}>
        Guardar
      </Boton>
    </li>
  );
}

/**
 * preventDefault cancels the browser's own action for Enter. Saving can move focus to a button
 * during this same press, and that button could otherwise be activated by it.
 */
function alDarEnter(evento: KeyboardEvent, hacer: () => void): void {
  if (evento.key !== 'Enter') return;
  evento.preventDefault();
  hacer();
}
