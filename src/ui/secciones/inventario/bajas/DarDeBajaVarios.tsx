/*
 * Takes several products off sale with one shared destination, reason, date and supplier. The
 * draft lives in useFormularioDeBaja; ListaDeVarios receives `filaDe` to build each row, the
 * general problem that concerns them all, and the texts for confirming. Each row is previewed with
 * previaRenglonBaja against its own free stock. On saving, the rows that the list hands back
 * become the items of a single call to `registrar`.
 */
import { useMemo } from 'react';
import { sumarPesos } from '../../../../base/dinero.ts';
import { formatearPesos, OCULTO } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { DESTINOS_BAJA, type DestinoBajaId } from '../../../../reglas/existencias/bajas.datos.ts';
import { previaRenglonBaja, problemaDeBajaDeVarios } from '../../../../reglas/existencias/borradorDeBaja.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { proveedorComun } from '../../../../reglas/proveedores/renglonDeReabasto.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTaparDinero } from '../../../compartido/dinero/useTaparDinero.ts';
import { ListaDeVarios, type PropiedadesDeVarios } from '../../../compartido/productos/ListaDeVarios.tsx';
import { OpcionesConNota } from '../../../componentes/controles/OpcionesConNota.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { DatosDeSalida } from './DatosDeSalida.tsx';
import { useFormularioDeBaja } from './useFormularioDeBaja.ts';
import './Bajas.css';

/**
 * The cells built in `filaDe` match these columns by position, so a change of order or number here
 * has to be made there too.
 */
const COLUMNAS = [
  { titulo: 'Hay', num: true, ancho: 90 },
  { titulo: 'Vale, a lo que costó', num: true, ancho: 150 },
  { titulo: 'Qué pasa', ancho: 170 },
  { titulo: 'Pérdida', num: true, ancho: 140 },
];

const QUE_PASA: Record<DestinoBajaId, string> = {
  queda: 'Se queda en tu bodega',
  desecho: 'Sale como merma',
  devolucion: 'Va con el proveedor',
};

/** Muchos productos que se dejan de vender y a los que les pasa lo mismo. */
export function DarDeBajaVarios({ ids, setIds, onCerrar, onVacia }: PropiedadesDeVarios) {
  const { oculta, stockLibre, getProducto } = useStore((tienda) => ({
    getProducto: tienda.getProducto,
    stockLibre: tienda.stockLibre,
    oculta: tienda.oculta,
  }));
  const tapar = useTaparDinero();
  // An id for which the store finds no product becomes an empty array, which flatMap removes, so
  // the supplier and the warnings are worked out from existing products only.
  const productos = useMemo(() => ids.flatMap((id) => getProducto(id) ?? []), [ids, getProducto]);
  // The form is opened with a fixed true because VentanaDeBajas mounts this component only while
  // it is open and has ids. The proposed supplier is the one proveedorComun gets from the whole
  // list.
  const formulario = useFormularioDeBaja(true, proveedorComun(productos));
  const { hoy, escrito, poner, proveedorId, proveedor, avisosDe } = formulario;
  const { destino } = escrito;
  // Covers what is asked once for all the products. While it is present no row counts as done, and
  // the rows are previewed as if the stock stayed.
  const problemaGeneral = problemaDeBajaDeVarios(escrito, { hoy, proveedor });
  const avisos = useMemo(
    () =>
      new Map(
        productos.map((prod) => [prod.id, avisosDe(prod).map((texto) => ({ texto, tono: 'warn' as const }))]),
      ),
    [productos, avisosDe],
  );
  // Mientras falta algo de lo común, los renglones solo dicen lo suyo.
  const decidido = problemaGeneral ? { ...escrito, destino: 'queda' as const } : escrito;

  // Starts from the preview and replaces `hecho`, so that a row valid by itself still waits for
  // the shared data. The loss cell uses the destination really chosen, not the one in `decidido`:
  // 10 pieces at 12 show 120 as soon as "desecho" is picked, before there is a reason.
  const filaDe = (prod: Producto) => {
    const previa = previaRenglonBaja(decidido, { prod, libre: stockLibre(prod.id), hoy, proveedor });
    const { hay, valor } = previa;
    // Se sabe desde que se elige, aunque todavía falte decir por qué.
    const perdida = destino === 'desecho' ? valor : 0;
    return {
      ...previa,
      hecho: previa.hecho && !problemaGeneral,
      notas: avisos.get(prod.id),
      celdas: [
        cantidadDeProducto(hay, prod),
        oculta(formatearPesos(valor)),
        destino ? (hay > 0 ? QUE_PASA[destino] : 'Ya no hay') : '—',
        <Perdida
          key="perdida"
          perdida={oculta(formatearPesos(perdida))}
          hay={perdida > 0}
          destino={destino}
        />,
      ],
    };
  };

  return (
    <ListaDeVarios
      titulo="Dar de baja varios productos"
      sub="Con todos pasa lo mismo. Para sacar solo una parte, hazlo uno por uno."
      {...{ ids, setIds, onCerrar, onVacia, filaDe, problemaGeneral }}
      columnas={COLUMNAS}
      hayCaptura={formulario.hayCaptura}
      sinBajas
      verbo="Dar de baja"
      Icono={IconCheck}
      guardarSinCambio="Dar de baja"
      confirmar={(hechas) => {
        // Adds only the rows handed over for confirming: losses of 120 and 10 give 130. With a
        // total of 0 the sentence about the loss is left out.
        const perdida = sumarPesos(hechas.map((fila) => fila.perdida));
        return [
          `${contarCon(hechas.length, 'producto')} ${hechas.length === 1 ? 'deja' : 'dejan'} de venderse y de reabastecerse.`,
          ...(perdida > 0 ? [tapar(`Pierdes ${formatearPesos(perdida)}, a lo que te costó.`)] : []),
          destino === 'devolucion'
            ? 'Queda pendiente en Proveedores hasta que te responda.'
            : 'Tarvi guarda su registro en «Aún en almacén».',
        ];
      }}
      onGuardar={(hechas) => {
        // Without a destination nothing is recorded; the check also narrows the type that
        // `registrar` requires.
        if (!destino) return;
        const items = hechas.map(({ p, salida }) => ({ prod: p, salida }));
        // Takes no account of the supplier flag that `registrar` passes, since the confirmation
        // has already said that a return stays pending.
        const dicho = () =>
          items.length === 1
            ? '1 producto se dio de baja.'
            : `${contarCon(items.length, 'producto')} se dieron de baja.`;
        formulario.registrar({ items, destino, ventana: 'Dar de baja varios' }, { dicho, cerrar: onCerrar });
      }}
      arriba={
        <>
          <OpcionesConNota
            autoFocus
            pide
            nombre="Qué pasa con lo que queda"
            claseDeOpcion="ap-forma"
            columnas={DESTINOS_BAJA.length}
            opciones={DESTINOS_BAJA}
            elegida={destino}
            alElegir={(elegido) => poner({ destino: elegido })}
          />
          {destino && destino !== 'queda' && (
            <div className="baja-de-varios">
              <DatosDeSalida escrito={escrito} poner={poner} proveedorId={proveedorId} hoy={hoy} />
            </div>
          )}
        </>
      }
    />
  );
}

interface PropiedadesDePerdida {
  /** Con formato, o tapada. */
  perdida: string;
  /**
   * Comes from the number, because the text in `perdida` may be masked and no longer tell whether
   * there is a loss.
   */
  hay: boolean;
  destino: DestinoBajaId | null;
}

/**
 * A real loss goes first, then the dash for no destination, and last the wording for a zero loss:
 * a return is still unknown, the others lose nothing.
 */
function Perdida({ perdida, hay, destino }: PropiedadesDePerdida) {
  // A masked amount also goes without its negative mark.
  if (hay) return <strong data-juicio={perdida === OCULTO ? undefined : 'neg'}>{perdida}</strong>;
  if (!destino) return '—';
  return destino === 'devolucion' ? 'Se sabrá después' : 'Sin pérdida';
}
