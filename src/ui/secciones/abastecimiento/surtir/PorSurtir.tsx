/*
 * Puts together the restocking screen: four summary figures, the purchase list, the side lists and
 * the dialog that registers an entry. From the store's products and reorder list it derives what
 * is left to bring and what came in recently, both measured against the same date. The figures and
 * the lists use those same derived arrays, so they agree with each other. Pressing the button on a
 * row stores that row here, and this opens the dialog with its product and supplier filled in.
 */
import { useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { costoDePedir, esUrgente } from '../../../../reglas/proveedores/listaDeCompra.ts';
import {
  DIAS_RECIEN_SURTIDO,
  type RenglonReorden,
  recienSurtido,
  sinSurtirReciente,
} from '../../../../reglas/proveedores/reorden.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Reabastecer } from '../../../compartido/surtido/Reabastecer.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { DatoDeResumen } from '../../../componentes/datos/Datos.tsx';
import { IconAlert, IconCash, IconCheck, IconTruck } from '../../../componentes/iconos/iconos.ts';
import { RecienSurtidos, TambienTePidieron } from './Laterales.tsx';
import { ListaDeCompra } from './ListaDeCompra.tsx';
import './PorSurtir.css';

/** La lista del mandado: qué traer, cuánto y quién lo trae. */
export function PorSurtir() {
  const { reorden, productos } = useStore((t) => ({ reorden: t.reorden, productos: t.productos }));
  // One date for the whole screen. The calculations below depend on this object, so they run again
  // when the hook hands over another one.
  const ahora = useAhora('hora');
  // Doubles as the open flag of the dialog: null means closed, and closing it sets null again.
  const [llego, setLlego] = useState<Pick<RenglonReorden, 'id' | 'proveedorId'> | null>(null);
  // The unfiltered list is still needed below. If it has rows while this one is empty, everything
  // low was left out for having a recent entry, and the purchase list explains it that way.
  const porTraer = useMemo(() => sinSurtirReciente(reorden, ahora.getTime()), [reorden, ahora]);
  const surtidos = useMemo(() => {
    // A missing date counts as 0, the start of 1970, so such a product sorts last instead of
    // producing an invalid comparison.
    const cuando = (fecha?: Date | string | number) => new Date(fecha ?? 0).getTime();
    // Newest entry first, as RecienSurtidos expects, since it keeps the first rows. The filter
    // gives a new array, so sorting leaves the store's products in their order.
    return productos
      .filter((producto) => recienSurtido(producto, ahora.getTime()))
      .sort((a, b) => cuando(b.ultimaCompra?.fecha) - cuando(a.ultimaCompra?.fecha));
  }, [productos, ahora]);
  // Counted over what is left to bring, so a product with a recent entry does not add to the
  // urgent ones.
  const urgentes = porTraer.filter(esUrgente).length;
  return (
    <>
      <div className="cuatro-datos">
        <DatoDeResumen icono={<IconTruck />} tinta={5} titulo="Por surtir" valor={porTraer.length}>
          {porTraer.length === 1 ? 'Producto bajo su mínimo' : 'Productos bajo su mínimo'}
        </DatoDeResumen>
        <DatoDeResumen
          icono={<IconAlert />}
          tinta={2}
          titulo="Urgentes"
          valor={urgentes}
          tono={urgentes ? 'warn' : undefined}
        >
          Alcanzan para un día o menos
        </DatoDeResumen>
        <DatoDeResumen
          icono={<IconCash />}
          tinta={3}
          titulo="Compra estimada"
          valor={formatearPesos(costoDePedir(porTraer))}
        >
          Para todo lo que falta
        </DatoDeResumen>
        <DatoDeResumen icono={<IconCheck />} tinta={1} titulo="Recién surtidos" valor={surtidos.length}>
          Con entrada en los últimos {DIAS_RECIEN_SURTIDO} días
        </DatoDeResumen>
      </div>
      <div className="abas-columnas">
        <section className="abas-principal" aria-labelledby="abas-compra">
          <h3 className="abas-titulo" id="abas-compra">
            Lista de compra
          </h3>
          <ListaDeCompra
            porTraer={porTraer}
            todoRecibido={reorden.length > 0}
            ahora={ahora}
            alLlegar={setLlego}
          />
        </section>
        <aside className="abas-lateral">
          <RecienSurtidos surtidos={surtidos} reorden={reorden} />
          <TambienTePidieron />
        </aside>
      </div>
      <Reabastecer
        open={llego !== null}
        productoInicial={llego?.id}
        proveedorInicial={llego?.proveedorId}
        onClose={() => setLlego(null)}
      />
    </>
  );
}
