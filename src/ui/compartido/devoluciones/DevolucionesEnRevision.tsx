/*
 * Lists returned goods still awaiting a decision and lets each go to the shelf, to waste or to a
 * supplier. The outer component filters the store's returns and falls back to the caller's content
 * when none are pending; the panel draws whatever list it is given. The first two destinations
 * resolve at once, while the supplier one first swaps the buttons for a picker, whose choice comes
 * back through the same resolver.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { formatearCantidad } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { DevolucionDeTicket } from '../../../base/tipos/devoluciones.ts';
import type { Proveedor } from '../../../base/tipos/proveedores.ts';
import { devolucionesEnRevision } from '../../../reglas/clientes/devoluciones.ts';
import { diasApartado } from '../../../reglas/proveedores/apartados.ts';
import { DIAS_AVISO_APARTADO } from '../../../reglas/proveedores/intercambios.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { ChipDeOpcion } from '../../componentes/controles/Opciones.tsx';
import { TituloDePaso } from '../../componentes/ventanas/Columnas.tsx';
import { SelectorDeProveedor } from '../productos/SelectorDeProveedor.tsx';

/** Lo devuelto que todavía no se sabe si sirve; `sinNada` se ve cuando no hay. */
export function DevolucionesEnRevision({ sinNada }: { sinNada: ReactNode }) {
  const devoluciones = useStore((t) => t.devoluciones);
  // Filtered outside the store selector and memoized, so the list is recomputed only when the
  // returns themselves change.
  const lista = useMemo(() => devolucionesEnRevision(devoluciones), [devoluciones]);
  return lista.length > 0 ? <PanelDevolucionesEnRevision lista={lista} /> : sinNada;
}

export function PanelDevolucionesEnRevision({ lista }: { lista: readonly DevolucionDeTicket[] }) {
  const { resolverDevolucion, toast, getProducto } = useStore((t) => ({
    resolverDevolucion: t.resolverDevolucion,
    toast: t.toast,
    getProducto: t.getProducto,
  }));
  // Id of the return whose supplier picker is open. Being a single value, opening the picker on
  // another row closes the first one.
  const [mandando, setMandando] = useState<string | null>(null);
  const ahora = useAhora().getTime();

  // The supplier is passed only with the destination "proveedor"; the other two leave it
  // undefined.
  const resolver = (
    doc: DevolucionDeTicket,
    destino: 'estante' | 'merma' | 'proveedor',
    proveedor?: Proveedor,
  ) => {
    // The notice depends on the store's answer: if it does not accept the change, no "Listo."
    // appears.
    if (resolverDevolucion(doc, destino, proveedor)) toast('Listo.');
  };

  return (
    <>
      {/* El número no es de un paso: dice cuántas. */}
      <TituloDePaso paso={lista.length}>
        {lista.length === 1 ? 'Espera revisión' : 'Esperan revisión'}
      </TituloDePaso>
      <ul className="dv-revision">
        {lista.map((doc) => {
          // Days set aside as of now. From DIAS_AVISO_APARTADO on, that day included, the age is
          // drawn in the warning tone.
          const dias = diasApartado(doc, ahora);
          return (
            <li key={doc.id} data-ancla={`devolucion:${doc.id}`}>
              <strong>
                {formatearCantidad(doc.cantidad, doc.base)} de {doc.nombre}
              </strong>
              <small data-tono={dias >= DIAS_AVISO_APARTADO ? 'warn' : undefined}>
                {doc.motivo} · {textoDeEdad(dias)}
              </small>
              {mandando === doc.id ? (
                <AccionesMandarAProveedor
                  prod={getProducto(doc.productoId) ?? null}
                  onHecho={(proveedor) => resolver(doc, 'proveedor', proveedor)}
                  onCancelar={() => setMandando(null)}
                />
              ) : (
                <div className="dv-chips">
                  <ChipDeOpcion onClick={() => resolver(doc, 'estante')}>Al estante</ChipDeOpcion>
                  <ChipDeOpcion onClick={() => resolver(doc, 'merma')}>Es merma</ChipDeOpcion>
                  <ChipDeOpcion onClick={() => setMandando(doc.id)}>Al proveedor</ChipDeOpcion>
                </div>
              )}
            </li>
          );
        })}
      </ul>
    </>
  );
}

/**
 * Zero days reads "hoy", since "hace 0" would sound odd; any other number goes through the
 * counter.
 */
const textoDeEdad = (dias: number): string => (dias === 0 ? 'hoy' : `hace ${contarCon(dias, 'día')}`);

interface PropiedadesDeAcciones {
  prod: Producto | null;
  onHecho: (proveedor: Proveedor) => void;
  onCancelar: () => void;
}

/**
 * Starts from the product's usual supplier, or from none if there is no product. That is read only
 * on mount, so a later change to the product does not overwrite what the user picked.
 */
export function AccionesMandarAProveedor({ prod, onHecho, onCancelar }: PropiedadesDeAcciones) {
  const proveedores = useStore((t) => t.proveedores);
  const [proveedorId, setProveedorId] = useState(prod?.proveedorId ?? '');
  // Stays undefined for an empty id or one that is no longer in the list, and that keeps the send
  // button disabled. The button also needs the product, so a return whose product cannot be found
  // is not sent from here.
  const proveedor = proveedores.find(({ id }) => id === proveedorId);
  return (
    <div className="dv-mandar">
      <SelectorDeProveedor valor={proveedorId} onChange={setProveedorId} />
      <div className="dv-chips">
        <Boton tipo="renglon-discreto" onClick={onCancelar}>
          No
        </Boton>
        <Boton
          tipo="principal"
          disabled={!proveedor || !prod}
          onClick={() => proveedor && onHecho(proveedor)}
        >
          Mandar a Proveedores
        </Boton>
      </div>
    </div>
  );
}
