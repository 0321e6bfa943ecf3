/*
 * Draws the stock side of the product form: the low-stock threshold, the package it is bought in
 * and the extra ways of selling it. The inputs are controlled by the draft `f`, and edits go up
 * through `cambiar`, which takes either a partial draft or a function from the draft to a partial.
 * The list of selling forms gets a narrower `cambiar` that sees just the array, and the wrapper
 * puts the result back under `formas`.
 */
import { cifraPositiva } from '../../../../base/dinero.ts';
import { avisoDeForma } from '../../../../reglas/productos/avisosDeMargen.ts';
import type { BorradorProducto, FormaEnBorrador } from '../../../../reglas/productos/edicion.ts';
import { cantidadDeProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { IconPlus, IconX } from '../../../componentes/iconos/iconos.ts';
import type { EdicionDeProducto } from './useEdicionDeProducto.ts';

const LARGO_NOMBRE = 30;

/** Cuándo avisa que se acaba, en qué llega y de qué otras maneras se vende. */
export function EnElEstante({ prod, f, cambiar }: EdicionDeProducto) {
  // The unit suffix follows the draft's base, so it changes as soon as another unit is picked in
  // the form. The stock sentence below is formatted from `prod` instead, not from the draft.
  const { corta } = unidadDe(f.base);
  return (
    <>
      <p className="edicion-nota">
        Hay <strong>{cantidadDeProducto(prod.stock, prod)}</strong>. La existencia se corrige en «Pesar o
        contar», para que la diferencia quede registrada.
      </p>
      <Campo label="Avísame cuando queden">
        <CampoConUnidad
          corta={corta}
          value={f.minimo}
          onChange={({ target }) => cambiar({ minimo: target.value })}
        />
      </Campo>
      <div className="campos-juntos">
        <Campo label="Lo compras en" hint="Opcional.">
          <input
            className="input"
            maxLength={LARGO_NOMBRE}
            placeholder="Caja, cartón"
            value={f.empaqueNombre}
            onChange={({ target }) => cambiar({ empaqueNombre: target.value })}
          />
        </Campo>
        <Campo label="Trae">
          <CampoConUnidad
            corta={corta}
            value={f.empaqueContiene}
            onChange={({ target }) => cambiar({ empaqueContiene: target.value })}
          />
        </Campo>
      </div>
      <FormasDeVenta f={f} cambiar={(cambio) => cambiar(({ formas }) => ({ formas: cambio(formas) }))} />
    </>
  );
}

interface PropiedadesDeFormas {
  f: BorradorProducto;
  /**
   * Takes a function from the old list to the new one, not a finished list, so a handler doesn't
   * depend on the `formas` captured when it was drawn. The function must return a new array and
   * leave the old one untouched.
   */
  cambiar: (cambio: (formas: FormaEnBorrador[]) => FormaEnBorrador[]) => void;
}

function FormasDeVenta({ f: { formas, base, costo }, cambiar }: PropiedadesDeFormas) {
  const { corta } = unidadDe(base);
  // The new form goes last with blank texts. Its empty name is what makes its input take the focus
  // when it appears. The id is the React key as well as the handle for editing and removing, so it
  // has to be unique within the list.
  const agregar = () =>
    cambiar((antes) => [
      ...antes,
      { id: `f${Date.now()}`, nombre: '', cantidad: '', precio: '', aprox: false },
    ]);
  // Merges the partial over the form with that id and hands back the others as the same objects.
  // For example, `{ precio: '12' }` changes the price and keeps name, quantity and `aprox`. An id
  // that is no longer there changes nothing.
  const cambiarUna = (id: string, cambio: Partial<FormaEnBorrador>) =>
    cambiar((antes) => antes.map((forma) => (forma.id === id ? { ...forma, ...cambio } : forma)));
  return (
    // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
    <div className="edicion-formas campos-chicos" role="group" aria-label="Formas de venta">
      <div>
        <span className="field-etiqueta">Formas de venta</span>
        <Boton tipo="renglon-discreto" icono={IconPlus} onClick={agregar}>
          Agregar forma
        </Boton>
      </div>
      {formas.map(({ id, nombre, cantidad, precio }) => {
        // Worked out again on each draw from the texts being typed, with the product's cost turned
        // into a number first. There may be no warning at all, hence the `?.` below: the `small`
        // then stays empty and without a tone.
        const aviso = avisoDeForma({ cantidad, precio, costo: cifraPositiva(costo), base });
        return (
          <div key={id}>
            <input
              // biome-ignore lint/a11y/noAutofocus: sin nombre, se acaba de pedir
              autoFocus={!nombre}
              className="input"
              aria-label="Nombre de la forma"
              placeholder="Media tapa"
              maxLength={LARGO_NOMBRE}
              value={nombre}
              onChange={({ target }) => cambiarUna(id, { nombre: target.value })}
            />
            <small data-tono={aviso?.pierde ? 'warn' : undefined}>{aviso?.texto}</small>
            <CampoConUnidad
              corta={corta}
              aria-label="Cuánto lleva"
              value={cantidad}
              onChange={({ target }) => cambiarUna(id, { cantidad: target.value })}
            />
            <CampoDinero
              aria-label="Precio de la forma"
              value={precio}
              onChange={({ target }) => cambiarUna(id, { precio: target.value })}
            />
            <Boton
              tipo="mini"
              icono={IconX}
              nombre={nombre.trim() ? `Quitar ${nombre.trim()}` : 'Quitar esta forma'}
              onClick={() => cambiar((antes) => antes.filter((forma) => forma.id !== id))}
            />
          </div>
        );
      })}
    </div>
  );
}
