/*
 * Runs the suppliers section: summary figures, a searchable list on one side and, on the other,
 * either the pending matters of everyone or one supplier's detail. The store's lists are turned
 * into suppliers with their accounts, which feed useLista for searching and filtering and
 * claveElegida for deciding what to show. This component owns the state of the three windows
 * (paying, editing and exchanging), and its children ask for them through callbacks. Requests from
 * other sections arrive through useAterrizar and end in the same selection or window as a tap
 * would.
 */
import { useMemo, useState } from 'react';
import type { Cantidad, IdDe } from '../../../../base/tipos/comunes.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { pendientesDeProveedor } from '../../../../reglas/proveedores/cuentaDeProveedor.ts';
import { recepcionesVencidas } from '../../../../reglas/proveedores/deudas.ts';
import {
  type ProveedorConCuenta,
  proveedoresConCuenta,
} from '../../../../reglas/proveedores/listaDeProveedores.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { PagarAProveedor } from '../../../compartido/dinero/PagarAProveedor.tsx';
import { IntercambioConProveedor } from '../../../compartido/surtido/IntercambioConProveedor.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconCambio, IconPlus } from '../../../componentes/iconos/iconos.ts';
import { BuscadorDeLista } from '../../../componentes/listas/BarraDeLista.tsx';
import { useLista } from '../../../componentes/listas/useLista.ts';
import { CifrasDeProveedores } from './CifrasDeProveedores.tsx';
import { DetalleProveedor } from './DetalleProveedor.tsx';
import { EditarProveedor } from './EditarProveedor.tsx';
import { FILTROS_PROVEEDORES, FiltroDeProveedores } from './FiltroDeProveedores.tsx';
import { ListaDeProveedores, POR_ATENDER } from './ListaDeProveedores.tsx';
import { PorAtender } from './PorAtender.tsx';
import './Proveedores.css';

/** A quién se le compra, lo que se le debe, lo que debe y lo que está pendiente de respuesta. */
export function Proveedores() {
  // The rest pattern leaves exactly the four lists in listas, so they can go whole to
  // pendientesDeProveedor. A new action added to this selector has to be pulled out by name too,
  // or it would end up among them.
  const { abonarProveedor, altaProveedor, puede, ...listas } = useStore((t) => ({
    proveedores: t.proveedores,
    recepciones: t.recepciones,
    intercambios: t.intercambios,
    devolucionesProveedor: t.devolucionesProveedor,
    abonarProveedor: t.abonarProveedor,
    altaProveedor: t.altaProveedor,
    puede: t.puede,
  }));
  const { proveedores, recepciones, intercambios, devolucionesProveedor } = listas;
  const { puedeHacer, dejaPasar } = useTareas();
  const ahora = useAhora('hora');
  // What the person last chose, or null before any choice. It may point to a supplier that is
  // gone, so what is drawn uses elegida, further down, and not this value.
  const [tocada, setTocada] = useState<string | null>(null);
  // The supplier being paid; null keeps the payment window closed.
  const [porPagar, setPorPagar] = useState<string | null>(null);
  /** `id` es null para uno nuevo. */
  const [editado, setEditado] = useState<{ id: string | null } | null>(null);
  // Null means closed, while an object with a null productoId means open with no product chosen,
  // so the two must not be merged into one.
  const [intercambio, setIntercambio] = useState<{
    productoId: IdDe<'producto'> | null;
    cantidad?: Cantidad;
  } | null>(null);

  // Worked out for all suppliers before any filter; the search, the filters and the selection
  // start from this same result.
  const conCuenta = useMemo(
    () => proveedoresConCuenta({ proveedores, recepciones, intercambios, devolucionesProveedor }, ahora),
    [proveedores, recepciones, intercambios, devolucionesProveedor, ahora],
  );
  const vencidas = useMemo(() => recepcionesVencidas(recepciones, ahora), [recepciones, ahora]);
  // Passing null instead of an id asks for the total of all suppliers.
  const pendientes = pendientesDeProveedor(listas, null, ahora).total;
  const lista = useLista(conCuenta, {
    clave: ({ proveedor }) => proveedor.id,
    texto: ({ proveedor }) => [proveedor.nombre],
    filtros: FILTROS_PROVEEDORES,
  });
  // Looks in conCuenta and not in the filtered rows, so typing in the search does not change the
  // detail that is being read.
  const elegida = claveElegida(tocada, conCuenta, pendientes);

  /** Se elige y se ve en la lista, aunque lo escrito o el filtro lo escondieran. */
  const llegarA = (id: string) => {
    // Both steps are needed: this one opens the detail, and the next makes the row visible in the
    // list.
    setTocada(id);
    lista.llegar(id);
  };

  // Runs on Enter in the search box. It selects a supplier when the list offers a single one, and
  // otherwise leaves the selection as it was.
  const elegirElUnico = () => {
    const unico = lista.unica();
    if (unico) setTocada(unico.proveedor.id);
  };

  // Serves requests to land in this section. The answer is true when there is nothing to point at,
  // the anchor of the row to show when there is one, and false when the request names nothing this
  // section knows. The exchange action is checked first, then a return or an exchange, and the
  // supplier last.
  useAterrizar('abastecimiento', (pedido) => {
    if (pedido.accion === 'intercambio') {
      const { productoId = null, cantidad } = pedido;
      // The request counts as attended even if the task is not allowed: dejaPasar decides whether
      // the window opens, and true is returned either way.
      if (dejaPasar('intercambio')) setIntercambio({ productoId, cantidad });
      return true;
    }
    const porResolver =
      (pedido.devolucionId && `devolucion:${pedido.devolucionId}`) ||
      (pedido.intercambioId && `intercambio:${pedido.intercambioId}`);
    if (porResolver) {
      // Returns and exchanges are shown in the pending view, so it has to be selected for the
      // anchor to exist on the page. A request with both ids uses the return's, for example
      // 'devolucion:d1'.
      setTocada(POR_ATENDER);
      return porResolver;
    }
    if (!pedido.proveedorId) return false;
    // Clears the way in the list as well as selecting, since a search left from before could be
    // hiding the row that the anchor names.
    llegarA(pedido.proveedorId);
    return `proveedor:${pedido.proveedorId}`;
  });

  return (
    <>
      <CifrasDeProveedores
        recepciones={recepciones}
        intercambios={intercambios}
        vencidas={vencidas.length}
        pendientes={pendientes}
      />
      <div className="abas-linea">
        <BuscadorDeLista
          lista={lista}
          buscar="Buscar proveedor por nombre"
          placeholder="Busca un proveedor…"
          alEscribir
          alDarEnter={elegirElUnico}
        />
        <FiltroDeProveedores lista={lista} />
        {puedeHacer('intercambio') && (
          <Boton
            tipo="renglon"
            icono={IconCambio}
            title="Algo salió malo o ya no se vende, y el proveedor lo va a cambiar"
            onClick={() => setIntercambio({ productoId: null })}
          >
            {TAREAS.intercambio.nombre}
          </Boton>
        )}
        {puede('proveedores') && (
          <Boton icono={IconPlus} data-guia="abas-proveedor-nuevo" onClick={() => setEditado({ id: null })}>
            Nuevo proveedor
          </Boton>
        )}
      </div>
      <div className="prov-columnas">
        <ListaDeProveedores
          lista={lista.filas}
          hay={lista.total > 0}
          pendientes={pendientes}
          elegida={elegida}
          alElegir={setTocada}
          ahora={ahora}
        />
        <div className="prov-detalle">
          {elegida === POR_ATENDER ? (
            <PorAtender vencidas={vencidas} total={pendientes} onPagar={setPorPagar} />
          ) : (
            <DetalleProveedor
              key={elegida}
              proveedorId={elegida}
              onPagar={setPorPagar}
              onEditar={(id) => setEditado({ id })}
            />
          )}
        </div>
      </div>
      <PagarAProveedor proveedorId={porPagar} onClose={() => setPorPagar(null)} onOk={abonarProveedor} />
      <EditarProveedor
        open={editado !== null}
        proveedorId={editado?.id ?? null}
        onAlta={altaProveedor}
        onCreado={llegarA}
        onClose={() => setEditado(null)}
      />
      <IntercambioConProveedor
        open={intercambio !== null}
        productoInicial={intercambio?.productoId}
        cantidadInicial={intercambio?.cantidad}
        onClose={() => setIntercambio(null)}
      />
    </>
  );
}

/** Lo que se tocó aunque un filtro lo esconda; si no, lo pendiente y, si no hay, el primero. */
function claveElegida(
  tocada: string | null,
  lista: readonly ProveedorConCuenta[],
  pendientes: number,
): string {
  // The assertion is sound because both conditions rule out null: the value is either POR_ATENDER
  // or equal to the id of an existing supplier. A chosen supplier that is no longer in the list
  // fails both and drops to the default below.
  if (tocada === POR_ATENDER || lista.some(({ proveedor }) => proveedor.id === tocada)) return tocada!;
  // With nothing chosen, 3 pending matters open the pending view; with 0, the first supplier
  // opens. With no suppliers at all it returns to the pending view, so the function has a key to
  // give even for an empty list.
  return pendientes > 0 ? POR_ATENDER : (lista[0]?.proveedor.id ?? POR_ATENDER);
}
