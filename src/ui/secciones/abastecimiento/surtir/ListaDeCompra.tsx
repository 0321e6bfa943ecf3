/*
 * Turns the products still to be bought into one card per supplier, with the amount to order, the
 * estimated cost and the next visit. The rows arrive through props, are grouped together with the
 * store's suppliers, and each group is drawn by a header and a list that mounts its rows in
 * batches. The ticks for what has been obtained live in the top component and are shared by the
 * groups. Registering an entry is not done here: the chosen row goes up to the parent through a
 * callback.
 */
import { useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import {
  costoDePedir,
  esUrgente,
  type GrupoDeCompra,
  gruposDeCompra,
} from '../../../../reglas/proveedores/listaDeCompra.ts';
import { type RenglonReorden, textoCantidadReorden } from '../../../../reglas/proveedores/reorden.ts';
import { diasParaVisita, textoProximaVisita } from '../../../../reglas/proveedores/visitas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { PrimerProducto } from '../../../compartido/productos/PrimerProducto.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { useTandasALaVista } from '../../../componentes/listas/useTandasALaVista.ts';

interface Propiedades {
  /**
   * Rows already filtered by the parent. Nothing here removes a product that was restocked; it
   * leaves the list when this array changes.
   */
  porTraer: readonly RenglonReorden[];
  /** Si no falta nada es porque ya se recibió, no porque sobre. */
  todoRecibido: boolean;
  /**
   * Decides the grouping and the visit texts, so both are worked out for the same moment.
   */
  ahora: Date;
  alLlegar: (renglon: RenglonReorden) => void;
}

export function ListaDeCompra({ porTraer, todoRecibido, ahora, alLlegar }: Propiedades) {
  const { proveedores, sinProductos } = useStore((t) => ({
    proveedores: t.proveedores,
    sinProductos: t.productos.length === 0,
  }));
  // Ids ticked as obtained, kept in this component alone: they are lost when it unmounts and never
  // reach the store.
  const [conseguidos, setConseguidos] = useState<ReadonlySet<string>>(new Set());
  // The date is a dependency because grouping takes it into account: a new date regroups even if
  // the products are the same.
  const grupos = useMemo(() => gruposDeCompra(porTraer, proveedores, ahora), [porTraer, proveedores, ahora]);

  const marcar = (id: string) => {
    // A copy is needed because React compares state by identity; changing the current set in place
    // would not redraw the checkboxes.
    const otros = new Set(conseguidos);
    // The result of delete tells whether the id was there. With {a, b}, marking b leaves {a};
    // marking c finds nothing to delete and gives {a, b, c}.
    if (!otros.delete(id)) otros.add(id);
    setConseguidos(otros);
  };
  // Goes before the check for empty groups: a store with no products has nothing to buy either,
  // and would otherwise be told that everything is stocked.
  if (sinProductos)
    return (
      <Panel>
        <PrimerProducto />
      </Panel>
    );
  if (grupos.length === 0)
    return (
      <Panel>
        <Vacio title="Todo surtido">
          {todoRecibido
            ? 'Lo que estaba bajo mínimo recibió mercancía esta semana. Volverá a salir si baja otra vez.'
            : 'Todos tus productos están por encima de su mínimo. Cuando alguno baje, aparecerá aquí con la cantidad sugerida.'}
        </Vacio>
      </Panel>
    );
  return grupos.map((grupo) => (
    <article key={grupo.proveedorId} className="card abas-grupo" data-grupo={grupo.proveedorId ?? 'sin'}>
      <CabezaDeGrupo grupo={grupo} ahora={ahora} />
      <RenglonesDeGrupo
        renglones={grupo.renglones}
        conseguidos={conseguidos}
        marcar={marcar}
        alLlegar={alLlegar}
      />
    </article>
  ));
}

interface PropiedadesDeRenglones extends Pick<Propiedades, 'alLlegar'> {
  renglones: readonly RenglonReorden[];
  /**
   * The same set for every group, so an id means the same product whichever card draws it.
   */
  conseguidos: ReadonlySet<string>;
  marcar: (id: string) => void;
}

/** Una tienda grande puede tener miles de productos bajo su mínimo: solo se dibujan los que están cerca. */
function RenglonesDeGrupo({ renglones, conseguidos, marcar, alLlegar }: PropiedadesDeRenglones) {
  // Without the 'reabastecer' task the button is not drawn, but the checkbox stays because it
  // touches no inventory.
  const { puedeHacer } = useTareas();
  // Batches are index ranges over this group's rows, so the hook needs the current length.
  const { tandas, vigilar } = useTandasALaVista(renglones.length);
  // A batch out of view keeps its list element, empty and with its height set, so the page does
  // not jump and the element can still be watched. Once in view it gets its rows and drops the
  // fixed height.
  return tandas.map(({ numero, desde, hasta, aLaVista, alto }) => (
    <ul key={numero} ref={vigilar} data-tanda={numero} style={aLaVista ? undefined : { height: alto }}>
      {aLaVista &&
        renglones.slice(desde, hasta).map((renglon) => (
          <li
            key={renglon.id}
            data-producto={renglon.id}
            data-conseguido={conseguidos.has(renglon.id) || undefined}
          >
            <input
              type="checkbox"
              aria-label={`Ya lo tengo: ${renglon.nombre}`}
              title="Ya lo tengo. No cambia tu inventario."
              checked={conseguidos.has(renglon.id)}
              onChange={() => marcar(renglon.id)}
            />
            <div className="abas-renglon-txt">
              <strong>{renglon.nombre}</strong>
              <small>
                <b>Pide {textoCantidadReorden(renglon)}</b> · quedan{' '}
                {cantidadDeProducto(renglon.stock, renglon)}
              </small>
            </div>
            <Urgencia renglon={renglon} />
            {puedeHacer('reabastecer') && (
              <Boton
                tipo="renglon"
                title="Dar entrada a la mercancía con su cantidad y su costo"
                onClick={() => alLlegar(renglon)}
              >
                Registrar entrada
              </Boton>
            )}
          </li>
        ))}
    </ul>
  ));
}

function CabezaDeGrupo({ grupo: { proveedor, renglones }, ahora }: { grupo: GrupoDeCompra; ahora: Date }) {
  // Stays empty when the group has no supplier. A visit text therefore implies a supplier, which
  // is what lets the label below ask for the days left; 0 days gives the 'ok' tone.
  const visita = proveedor && textoProximaVisita(proveedor, ahora);
  return (
    <header className="abas-grupo-cab">
      <div>
        <h4>{proveedor?.nombre ?? 'Sin proveedor asignado'}</h4>
        <small>
          {contarCon(renglones.length, 'producto')} · <b>{formatearPesos(costoDePedir(renglones))}</b>
        </small>
      </div>
      {visita && <Ficha tono={diasParaVisita(proveedor, ahora) === 0 ? 'ok' : undefined}>{visita}</Ficha>}
    </header>
  );
}

/**
 * The order of the cases matters: an urgent row says «Hoy mismo» even if it also has no recent
 * sales, and the number of days is reached only when neither case applies.
 */
function Urgencia({ renglon }: { renglon: RenglonReorden }) {
  if (esUrgente(renglon)) return <Ficha tono="bad">Hoy mismo</Ficha>;
  if (renglon.sinRitmo) return <Ficha>Sin ventas recientes</Ficha>;
  return <Ficha tono="warn">{renglon.diasRestantes} días</Ficha>;
}
