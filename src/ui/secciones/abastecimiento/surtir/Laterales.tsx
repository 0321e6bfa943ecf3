/*
 * Draws the two side lists of the restocking screen: products that recently received stock, and
 * things people asked for. The first gets its data through props and matches its two lists by
 * product id, which decides the label on the right of a row. The second takes no props and reads
 * the requests from the store itself. Both cut their rows to a fixed maximum and show a hint when
 * there is nothing to list.
 */
import { useMemo } from 'react';
import { haceCuantosDias } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { DIAS_RECIEN_SURTIDO, type RenglonReorden } from '../../../../reglas/proveedores/reorden.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Renglon, Renglones } from '../../../componentes/datos/Renglones.tsx';
import { IconClock } from '../../../componentes/iconos/iconos.ts';

/**
 * Caps the rows drawn, not the data: with 9 recent products the summary in PorSurtir counts 9
 * while this list draws 6.
 */
const SURTIDOS_A_LA_VISTA = 6;
const PEDIDOS_A_LA_VISTA = 5;

interface Propiedades {
  /** Del más nuevo al más viejo. */
  surtidos: readonly Producto[];
  /**
   * PorSurtir passes the store's whole reorder list here, not its filtered porTraer. A product
   * that is absent from it gets the «Ya alcanza» label.
   */
  reorden: readonly RenglonReorden[];
}

export function RecienSurtidos({ surtidos, reorden }: Propiedades) {
  // A set of ids, so that each row asks once instead of scanning the reorder list.
  const bajos = useMemo(() => new Set(reorden.map((r) => r.id)), [reorden]);
  return (
    <section>
      <h3 className="abas-titulo">Recién surtidos</h3>
      <Panel alRas>
        {surtidos.length === 0 ? (
          <p className="abas-nada">
            Lo que registres en los últimos {DIAS_RECIEN_SURTIDO} días sale aquí, con lo que hay ahora.
          </p>
        ) : (
          <Renglones nombre="Recién surtidos">
            {surtidos.slice(0, SURTIDOS_A_LA_VISTA).map((producto) => (
              <Renglon
                key={producto.id}
                data-surtido={producto.id}
                titulo={producto.nombre}
                nota={`+${cantidadDeProducto(producto.ultimaCompra?.unidades ?? 0, producto)} ${haceCuantosDias(producto.ultimaCompra?.fecha)} · hay ${cantidadDeProducto(producto.stock, producto)}`}
              >
                {bajos.has(producto.id) ? (
                  <span title="Entró mercancía, pero sigue bajo su mínimo">
                    <Ficha tono="warn">Sigue bajo</Ficha>
                  </span>
                ) : (
                  <span title="Con lo que entró ya está por encima de su mínimo">
                    <Ficha tono="ok">Ya alcanza</Ficha>
                  </span>
                )}
              </Renglon>
            ))}
          </Renglones>
        )}
      </Panel>
    </section>
  );
}

export function TambienTePidieron() {
  const solicitudes = useStore((t) => t.solicitudes);
  // Discarded requests go out before the cut, so they take none of the five places. The filter
  // also returns a new array, which matters because sort works in place and would otherwise
  // reorder the array held by the store. Counts of 1, 4 and 2 come out as 4, 2, 1, and ties keep
  // the order they had in the store.
  const masPedidas = useMemo(
    () =>
      solicitudes
        .filter((s) => !s.descartado)
        .sort((a, b) => b.veces - a.veces)
        .slice(0, PEDIDOS_A_LA_VISTA),
    [solicitudes],
  );
  return (
    <section>
      <h3 className="abas-titulo">También te pidieron</h3>
      <Panel alRas>
        {masPedidas.length === 0 ? (
          <p className="abas-nada">Lo que busquen y no tengas se apunta en «Lo que me pidieron».</p>
        ) : (
          <Renglones nombre="También te pidieron">
            {masPedidas.map(({ id, texto, fecha, veces }) => (
              <Renglon
                key={id}
                titulo={texto}
                nota={
                  <>
                    <IconClock size={13} /> {haceCuantosDias(fecha)}
                  </>
                }
              >
                <strong>{contarCon(veces, 'vez', 'veces')}</strong>
              </Renglon>
            ))}
          </Renglones>
        )}
      </Panel>
    </section>
  );
}
