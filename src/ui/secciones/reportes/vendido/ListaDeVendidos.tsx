/*
 * Shows the products sold in a period as a sortable table where touching a row opens that
 * product's sheet. The summary supplies the rows, while the store supplies the catalogue used for
 * units and the discreet-mode masking. One list state feeds both the order selector and the table,
 * so the header note, the selector and the rows agree on the order. An empty list explains itself
 * in one of two ways, depending on whether the period has noted days.
 */
import { useMemo } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { ORDENES_PRODUCTOS_REPORTE } from '../../../../reglas/cifras/vendido.ts';
import { cantidadDeProducto, unidadesDeCatalogo } from '../../../../reglas/productos/unidades.ts';
import type {
  FiadoDeProducto,
  ProductoVendido,
  ResumenVendido,
} from '../../../../reglas/ventas/resumenVendido.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { tonoDeGanancia } from '../../../compartido/dinero/tonoDeGanancia.ts';
import { SelectorDeOrden } from '../../../componentes/controles/SelectorDeOrden.tsx';
import { Panel } from '../../../componentes/datos/Panel.tsx';
import { Tabla } from '../../../componentes/listas/Tabla.tsx';
import { useLista } from '../../../componentes/listas/useLista.ts';

interface PropiedadesDeLista {
  resumen: ResumenVendido;
  abrirFicha: (productoId: IdDe<'producto'>) => void;
}

/**
 * Lives outside the component so that the list receives the same function on every render.
 */
const claveDe = ({ productoId }: ProductoVendido) => productoId;

export function ListaDeVendidos({ resumen, abrirFicha }: PropiedadesDeLista) {
  const { oculta, discreto, productos } = useStore((t) => ({
    oculta: t.oculta,
    discreto: t.discreto,
    productos: t.productos,
  }));
  // La venta solo guarda "pieza" o "kg"; los litros y los metros los sabe el catálogo.
  const unidadDe = useMemo(() => unidadesDeCatalogo(productos), [productos]);
  // Starts with the most pieces first; the id has to match one of the entries in
  // ORDENES_PRODUCTOS_REPORTE for the selector and the note to find it.
  const lista = useLista(resumen.productos, {
    clave: claveDe,
    ordenes: ORDENES_PRODUCTOS_REPORTE,
    orden: { id: 'piezas', desc: true },
  });
  // The list may have no order, so both parts get a fallback. The selector below changes one part
  // at a time: a new criterion keeps the direction, and flipping the direction keeps the
  // criterion.
  const { id = '', desc = false } = lista.orden ?? {};
  // Each criterion carries one wording per direction, and the header note takes the one that fits.
  // With no match, the optional accesses avoid an error.
  const criterio = ORDENES_PRODUCTOS_REPORTE.find((orden) => orden.id === id);
  const cuantos = contarCon(resumen.productos.length, 'producto');
  return (
    <Panel
      className="rp-lista"
      titulo="Qué se vendió"
      nota={`${cuantos} · ${(desc ? criterio?.desc : criterio?.asc)?.toLowerCase()}`}
      accion={
        <SelectorDeOrden
          criterios={ORDENES_PRODUCTOS_REPORTE}
          criterio={id}
          setCriterio={(otro) => lista.ordenar({ id: otro, desc })}
          desc={desc}
          setDesc={(alReves) => lista.ordenar({ id, desc: alReves })}
        />
      }
      alRas
    >
      <Tabla
        {...lista.tabla}
        nombre="Qué se vendió"
        className="rp-lista-tabla"
        sinMarco
        alTocar={({ productoId }) => abrirFicha(productoId)}
        vacio={<SinProductos soloApuntados={resumen.diasApuntados > 0} />}
        columnas={[
          {
            titulo: 'Producto',
            // The second line appears only for products that carry credit figures.
            celda: ({ nombre, fiado }) => (
              <>
                <strong>{nombre}</strong>
                {fiado && <small>{notaDelFiado(fiado, oculta)}</small>}
              </>
            ),
          },
          { titulo: 'Vendido', celda: (p) => cantidadDeProducto(p.cantidad, unidadDe(p)) },
          { titulo: 'Costó', celda: ({ costo }) => oculta(formatearPesos(costo)) },
          { titulo: 'Ingreso', celda: ({ ingreso }) => <strong>{formatearPesos(ingreso)}</strong> },
          {
            titulo: 'Ganancia',
            // The amount is masked through oculta, but the tone is a separate channel and needs
            // the discreet flag itself.
            tono: ({ ganancia }) => tonoDeGanancia(ganancia, discreto),
            celda: ({ ganancia }) => oculta(formatearPesos(ganancia)),
          },
          { titulo: 'Margen', celda: ({ margen }) => oculta(`${margen.toFixed(0)}%`) },
          {
            titulo: 'Ficha',
            sinTitulo: true,
            // A plain span styled as a button: the touch is handled by the row through alTocar, so
            // a real button here would put a second control inside it.
            celda: () => <span className="res-boton">Ver ficha</span>,
          },
        ]}
      />
    </Panel>
  );
}

/**
 * Sums up a product sold on credit in one line. With 60 collected out of 100 it reads "60 de 100
 * cobrados", the realised profit and "(resta 40)", with amounts formatted as pesos. With nothing
 * collected, the ending says that all of it is pending. Only the profit goes through oculta; what
 * was collected and what is owed remain visible.
 */
function notaDelFiado(fiado: FiadoDeProducto, oculta: (texto: string) => string): string {
  const { cobrado, total, ganancia, pendiente } = fiado;
  const resto = formatearPesos(pendiente);
  return [
    `${formatearPesos(cobrado)} de ${formatearPesos(total)} cobrados`,
    `· ganancia realizada ${oculta(formatearPesos(ganancia))}`,
    cobrado > 0 ? `(resta ${resto})` : `· todo quedó pendiente (${resto})`,
  ].join(' ');
}

/**
 * Chosen when the product list is empty. Noted days bring totals but no product lines, so a period
 * made only of them must not claim that there were no sales.
 */
const SinProductos = ({ soloApuntados }: { soloApuntados: boolean }) => (
  <p className="rp-nada">
    {soloApuntados ? (
      <>
        <strong>Sin detalle por producto</strong> En este periodo solo hay días apuntados en Ponte al
        corriente. Sus cifras cuentan en los totales; el detalle por producto aparece cuando registras ventas
        con Tarvi.
      </>
    ) : (
      <>
        <strong>Sin ventas en este periodo</strong> Cambia el periodo de esta sección para ver otro. Las
        ventas aparecen aquí con su desglose por producto.
      </>
    )}
  </p>
);
