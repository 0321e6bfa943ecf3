/*
 * Records losses of many products under a single cause. The cause lives in one capture and the
 * amounts in another, kept as text by product id. For each product a row is worked out from that
 * text and the free stock, and the shared list component lays the rows out and hands back the
 * finished ones on saving. Those go to the store in one call, followed by a notice with the total.
 */
import { sumarPesos } from '../../../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { estadoDeMermaRapida } from '../../../../reglas/existencias/borradorDeMerma.ts';
import { MOTIVOS_MERMA } from '../../../../reglas/existencias/mermas.datos.ts';
import { motivoMerma } from '../../../../reglas/existencias/mermas.ts';
import {
  cantidadDeProducto,
  unidadBaseProducto,
  unidadCorta,
} from '../../../../reglas/productos/unidades.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CampoConUnidad } from '../../../compartido/productos/CampoConUnidad.tsx';
import { ListaDeVarios, type PropiedadesDeVarios } from '../../../compartido/productos/ListaDeVarios.tsx';
import { useCapturaDeLote } from '../../../compartido/productos/useCapturaDeLote.ts';
import { avisarHecho } from '../../../componentes/avisos/avisoHecho.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconDrop } from '../../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { ElegirMotivo } from '../ElegirMotivo.tsx';
import './Movimientos.css';

/**
 * The order must match the cells built in filaDe, because the two are paired by position.
 */
const COLUMNAS = [
  { titulo: 'Hay', num: true, ancho: 84 },
  { titulo: 'Se perdió', num: true, ancho: 178 },
  { titulo: 'Después', num: true, ancho: 94 },
  { titulo: 'Pérdida al costo', num: true, ancho: 128 },
];

const SIN_MOTIVO = { motivoId: null as string | null, otro: '' };

/** Lo que se perdió de muchos productos por una misma causa. */
export function MermaDeVarios({ ids, setIds, onCerrar, onVacia }: PropiedadesDeVarios) {
  const { stockLibre, registrarMermas, oculta } = useStore((t) => ({
    stockLibre: t.stockLibre,
    registrarMermas: t.registrarMermas,
    oculta: t.oculta,
  }));
  // Open is fixed to true because the parent mounts this component just while the list is in use.
  const [causa, ponerCausa, { hayCaptura }] = useCaptura(true, SIN_MOTIVO);
  // A product not yet written on starts from blank text, so rows can ask for any id without
  // preparing it first.
  const { de, poner } = useCapturaDeLote({ texto: '' });
  const motivo = motivoMerma(causa.motivoId);
  // Undefined while no cause is chosen and empty when the free reason has nothing but spaces. Both
  // block saving, but problemaGeneral tells them apart: the first asks for a reason, the second
  // asks what happened.
  const texto = motivo?.id === 'otro' ? causa.otro.trim() : motivo?.texto;

  const filaDe = (prod: Producto) => {
    // The limit is the free stock, not the total. With 12 free, writing 13 leaves the row with a
    // problem, and the button that takes everything writes 12.
    const libre = stockLibre(prod.id);
    const escrito = de(prod.id).texto;
    const estado = estadoDeMermaRapida({ prod, libre, texto: escrito });
    const { cantidad, despues, perdida } = estado;
    // The computed state is spread into the row so the list can judge it as well as draw it. A
    // dash stands in the last two cells until there is an amount or a loss above zero.
    return {
      ...estado,
      celdas: [
        cantidadDeProducto(libre, prod),
        <span key="cuanto" className="mov-cuanto">
          <CampoConUnidad
            corta={unidadCorta(prod)}
            entera={unidadBaseProducto(prod) === 'pieza'}
            aria-label={`Cuánto se perdió de ${prod.nombre}`}
            value={escrito}
            onChange={({ target }) => poner(prod.id, { texto: target.value })}
          />
          <Boton
            tipo="renglon-discreto"
            disabled={libre <= 0}
            data-sin-tab=""
            aria-label={`Todo lo que hay de ${prod.nombre}`}
            onClick={() => poner(prod.id, { texto: escribirCantidad(libre) })}
          >
            Todo
          </Boton>
        </span>,
        cantidad > 0 ? cantidadDeProducto(despues, prod) : '—',
        perdida > 0 ? oculta(formatearPesos(perdida)) : '—',
      ],
    };
  };

  // A chosen cause or text in any listed product counts as something to lose on leaving. Text of a
  // product already taken off the list does not count, since the check goes through ids.
  return (
    <ListaDeVarios
      titulo="Registrar merma de varios"
      sub="Una sola causa para todos. Por piezas sueltas o «Yo pongo el dinero», hazlo uno por uno."
      {...{ ids, setIds, onCerrar, onVacia, filaDe }}
      columnas={COLUMNAS}
      hayCaptura={hayCaptura || ids.some((id) => de(id).texto.trim() !== '')}
      verbo="Registrar merma"
      Icono={IconDrop}
      sinCambio={['no le pusiste cuánto se perdió', 'no les pusiste cuánto se perdió']}
      problemaGeneral={motivo ? (texto ? null : 'Escribe qué pasó.') : 'Di por qué se perdió.'}
      onGuardar={(hechas) => {
        // Repeats the general condition so that both values are known to be present for the code
        // below.
        if (!motivo || !texto) return;
        // Products left blank do not come through: with Leche at 12 and Queso empty, one loss is
        // sent. Every record repeats the shared cause.
        const mermas = hechas.map(({ p, cantidad, perdida }) => ({
          productoId: p.id,
          cantidad,
          motivo: texto,
          perdida,
        }));
        // One call covers the whole batch. If it is refused, the list stays open with its amounts.
        if (!registrarMermas(mermas, { ventana: 'Merma de varios', accion: motivo.texto, sinAviso: true }))
          return;
        // Added with the money helper over the records just sent, so the notice matches what was
        // stored.
        const perdida = sumarPesos(mermas.map((merma) => merma.perdida));
        avisarHecho({
          titulo:
            mermas.length === 1 ? 'Merma registrada' : `${contarCon(mermas.length, 'merma')} registradas`,
          detalle:
            perdida > 0
              ? `Motivo: ${texto} · pérdida al costo ${oculta(formatearPesos(perdida))}.`
              : `Motivo: ${texto}.`,
        });
        onCerrar();
      }}
      arriba={
        <div className="mov-causa">
          <h4>¿Por qué?</h4>
          <ElegirMotivo nombre="¿Por qué?" motivos={MOTIVOS_MERMA} {...causa} poner={ponerCausa} />
        </div>
      }
    />
  );
}
