/*
 * Shows the supplier returns that are still unanswered and lets a permitted user settle each one.
 * The parent component reads the returns from the store, narrows them to one supplier if asked,
 * and keeps two ids as its state: the return whose rejection is being confirmed and the one whose
 * answer is being recorded. Cards report back through the setters they receive. A rejection is
 * carried out by the card itself through the store, while recording what was given back opens
 * RespuestaDelProveedor with the chosen return.
 */
import { useState } from 'react';
import { formatearCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { IdDe } from '../../../base/tipos/comunes.ts';
import type { DevolucionProveedor } from '../../../base/tipos/proveedores.ts';
import { REGRESO_AL_ALMACEN } from '../../../reglas/existencias/bajas.datos.ts';
import { bajaActiva } from '../../../reglas/existencias/bajas.ts';
import { devolucionesProveedorPendientes } from '../../../reglas/existencias/devolucionesProveedor.ts';
import { diasApartado } from '../../../reglas/proveedores/apartados.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { RespuestaDelProveedor } from './RespuestaDelProveedor.tsx';
import { PorResolver, TarjetaPorResolver } from './TarjetaPorResolver.tsx';
import './DevolucionesEnEspera.css';

/** Lo que se le regresó a un proveedor y todavía no contesta; sin proveedor, lo de todos. */
export function DevolucionesEnEspera({ proveedorId }: { proveedorId?: IdDe<'proveedor'> | null }) {
  const devoluciones = useStore((t) => t.devolucionesProveedor);
  // One id serves the whole list, so asking on a second card withdraws the question from the
  // first.
  const [porRechazar, setPorRechazar] = useState<string | null>(null);
  // Holds the id, not the return: the return is looked up among the pending ones on each render,
  // so once it is no longer pending the window receives null.
  const [porContestar, setPorContestar] = useState<string | null>(null);
  // Without a supplier id the filter lets everything through.
  const pendientes = devolucionesProveedorPendientes(devoluciones).filter(
    (d) => !proveedorId || d.proveedorId === proveedorId,
  );
  // The answer window sits outside the length check, so it stays mounted even when the last
  // pending return leaves the list.
  return (
    <>
      {pendientes.length > 0 && (
        <PorResolver titulo="Devoluciones esperando respuesta">
          {pendientes.map((d) => (
            <EnEspera
              key={d.id}
              d={d}
              preguntando={porRechazar === d.id}
              alPreguntar={setPorRechazar}
              alContestar={setPorContestar}
            />
          ))}
        </PorResolver>
      )}
      <RespuestaDelProveedor
        d={pendientes.find(({ id }) => id === porContestar) ?? null}
        onClose={() => setPorContestar(null)}
      />
    </>
  );
}

interface PropiedadesDeEnEspera {
  d: DevolucionProveedor;
  /** Se está preguntando si de verdad no lo aceptó. */
  preguntando: boolean;
  /**
   * An id opens the question on that card; null closes it.
   */
  alPreguntar: (id: string | null) => void;
  alContestar: (id: string) => void;
}

function EnEspera({ d, preguntando, alPreguntar, alContestar }: PropiedadesDeEnEspera) {
  const { oculta, rechazar, toast, puede, bajas } = useStore((t) => ({
    oculta: t.oculta,
    rechazar: t.rechazarDevolucion,
    toast: t.toast,
    puede: t.puede('bajas'),
    bajas: t.bajas,
  }));
  // Mientras el proveedor contestaba pudo volver a venderse.
  const enVenta = d.renglones.every(({ productoId }) => !bajaActiva(bajas, productoId));
  const dias = diasApartado(d, useAhora('hora').getTime());
  // The question closes whether or not the store accepted the rejection, but the notice appears
  // just on success. One product with an active baja is enough to make enVenta false for the whole
  // return: with two lines, one of them withdrawn, the notice is REGRESO_AL_ALMACEN.
  const noLoAcepto = () => {
    const listo = rechazar(d);
    alPreguntar(null);
    if (listo) toast(enVenta ? 'Regresó a la venta.' : REGRESO_AL_ALMACEN);
  };
  // Without the 'bajas' permission botones is false, so the card still informs but offers no
  // action. Amounts pass through oculta before being drawn.
  return (
    <TarjetaPorResolver
      ancla={`devolucion:${d.id}`}
      titulo={d.proveedorNombre}
      dias={dias}
      sinPrisa
      botones={
        puede &&
        (preguntando ? (
          <>
            <Boton tipo="renglon" onClick={() => alPreguntar(null)}>
              No
            </Boton>
            <Boton onClick={noLoAcepto}>Sí, no lo aceptó</Boton>
          </>
        ) : (
          <>
            <Boton tipo="renglon" onClick={() => alPreguntar(d.id)}>
              No lo aceptó
            </Boton>
            <Boton onClick={() => alContestar(d.id)}>Registrar lo que devolvió</Boton>
          </>
        ))
      }
    >
      <dl className="devuelto">
        {d.renglones.map(({ productoId, nombre, cantidad, base, valor }) => (
          <div key={productoId}>
            <dt>
              {nombre} · {formatearCantidad(cantidad, base)}
            </dt>
            <dd>{oculta(formatearPesos(valor))}</dd>
          </div>
        ))}
        <div>
          <dt>Precio original</dt>
          <dd>{oculta(formatearPesos(d.valor))}</dd>
        </div>
      </dl>
      {preguntando && (
        <strong>{enVenta ? 'Regresa a la venta.' : 'Regresa a tu bodega, a «Aún en almacén».'}</strong>
      )}
    </TarjetaPorResolver>
  );
}
