/*
 * Exercises the receiving of goods, pending exchanges with suppliers and the counting of losses
 * against one sample shop. The outer component supplies the shop and the three inner ones sit
 * below it, which is where useStore can reach it. Each inner part keeps its own state, so they
 * affect one another only through what they change in the shop.
 */
import { useState } from 'react';
import { mermaVacia } from '../../reglas/existencias/borradorDeMerma.ts';
import { calcularCantidadMerma } from '../../reglas/existencias/mermas.ts';
import { unidadesParaMerma } from '../../reglas/existencias/unidadesDeMerma.ts';
import { MAX_SELECCION } from '../../reglas/productos/seleccion.ts';
import { ProveedorDeTienda, useStore } from '../../state/publicar/useStore.tsx';
import { capturaDeReabasto } from '../compartido/surtido/capturaDeReabasto.ts';
import { DevolucionesEnEspera } from '../compartido/surtido/DevolucionesEnEspera.tsx';
import { IntercambioConProveedor } from '../compartido/surtido/IntercambioConProveedor.tsx';
import { IntercambiosYSaldos } from '../compartido/surtido/IntercambiosYSaldos.tsx';
import { Reabastecer } from '../compartido/surtido/Reabastecer.tsx';
import { ReabastecerVarios } from '../compartido/surtido/ReabastecerVarios.tsx';
import { UnidadesDeMerma } from '../compartido/surtido/UnidadesDeMerma.tsx';
import { Boton } from '../componentes/controles/Boton.tsx';
import { useCaptura } from '../componentes/ventanas/useCaptura.ts';
import { TIENDA_DE_MUESTRA } from './tiendaDeMuestra.ts';

/** Lo que llega, lo que un proveedor tiene pendiente y las maneras de contar una merma. */
export const ComponentesDeSurtido = () => (
  <ProveedorDeTienda tienda={TIENDA_DE_MUESTRA}>
    <section className="card pz-panel">
      <h3>Mercancía</h3>
      <Varios />
      <Pendientes />
      <Merma />
    </section>
  </ProveedorDeTienda>
);

/**
 * Whether the list is on screen depends on escrito.ids alone: null hides it, and any array shows
 * it. An empty array also counts as true, so emptying the list doesn't hide it by itself; onVacia
 * is there to close it.
 */
function Varios() {
  const productos = useStore((t) => t.productos);
  const [escrito, poner, { hayCaptura, proponer }] = useCaptura(true, capturaDeReabasto);
  // Starts from a new capture and puts ids last, so that they replace the ones it brings. A
  // negative slice takes the final products, in shop order: 12 of them, or the whole list if the
  // shop has fewer. Passing 0 would also give the whole list, as -0 counts from the start.
  const abrir = (cuantos: number) =>
    proponer({ ...capturaDeReabasto(), ids: productos.slice(-cuantos).map(({ id }) => id) });
  const cerrar = () => proponer({ ids: null });
  return (
    <>
      <div className="pz-fila">
        <Boton onClick={() => abrir(12)}>Lista de varios</Boton>
        <Boton onClick={() => abrir(MAX_SELECCION)}>Lista de {MAX_SELECCION}</Boton>
      </div>
      {escrito.ids && (
        <ReabastecerVarios
          ids={escrito.ids}
          setIds={(ids) => proponer({ ids })}
          escrito={escrito}
          hayCaptura={hayCaptura}
          poner={poner}
          onCerrar={cerrar}
          onVacia={cerrar}
        />
      )}
    </>
  );
}

/**
 * Both windows stay mounted and share one state, so opening one means the other is closed. Each
 * opens on a set product of the sample shop.
 */
function Pendientes() {
  const [abierta, setAbierta] = useState<'reabastecer' | 'apartar' | null>(null);
  const cerrar = () => setAbierta(null);
  return (
    <>
      <div className="pz-fila">
        <Boton onClick={() => setAbierta('reabastecer')}>Reabastecer con pendientes</Boton>
        <Boton onClick={() => setAbierta('apartar')}>Apartar para intercambio</Boton>
      </div>
      <IntercambiosYSaldos />
      <DevolucionesEnEspera />
      <Reabastecer open={abierta === 'reabastecer'} onClose={cerrar} productoInicial="b1" />
      <IntercambioConProveedor open={abierta === 'apartar'} onClose={cerrar} productoInicial="b8" />
    </>
  );
}

function Merma() {
  // Looks for the first product whose first unit for losses is weighed, and falls back to the
  // first product of all. The optional chaining covers a product with no units. In an empty shop
  // the result is undefined.
  const prod = useStore((t) => t.productos.find((p) => unidadesParaMerma(p)[0]?.pesada) ?? t.productos[0]);
  const [c, setC] = useState(mermaVacia);
  // Must stay below the two hooks, since React needs them to run in the same order on every
  // render, with or without a product.
  if (!prod) return null;
  const lista = unidadesParaMerma(prod);
  const libre = prod.stock;
  // The calculation is redone on each render from what has been captured, so it is never stored.
  // In its argument prod, libre and lista come after the spread and therefore win. In poner,
  // changes are merged over the latest state, so two partial changes in a row both survive.
  return (
    <div className="pz-dos">
      <UnidadesDeMerma
        prod={prod}
        c={c}
        poner={(cambios) => setC((antes) => ({ ...antes, ...cambios }))}
        lista={lista}
        libre={libre}
        calculo={calcularCantidadMerma({ ...c, prod, libre, lista })}
      />
    </div>
  );
}
