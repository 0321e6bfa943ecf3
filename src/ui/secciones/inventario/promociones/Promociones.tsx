/*
 * Runs the promotions tab: the list, the product finder, the editor for one promotion and the one
 * for several. A single captured state holds the starting promotion, the changes made to it and
 * which product is being looked for, and the open window follows from those three. `proponer` sets
 * a starting point or moves between windows, while `poner` records edits that would be lost on
 * leaving. What is shown and saved is `ed`, with the changes laid over the latest stored version.
 */
import { useMemo } from 'react';
import { claveDia } from '../../../../base/fechas.ts';
import { uid } from '../../../../base/ids.ts';
import { soloLoCambiado } from '../../../../base/iguales.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Promocion } from '../../../../base/tipos/promociones.ts';
import {
  desdeLoMenos,
  loMenos,
  porVecesDesdeUno,
  promocionVacia,
} from '../../../../reglas/promociones/promocion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ElegirProducto } from '../../../compartido/productos/ElegirProducto.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { EditorPromocion } from './EditorPromocion.tsx';
import { ListaDePromociones } from './ListaDePromociones.tsx';
import { PromocionParaVarios } from './PromocionParaVarios.tsx';
import './Promociones.css';

/** La que se está armando. Con `varios`, se pone la misma en cada uno de esos productos. */
export type PromocionEnEdicion = Promocion & { varios?: readonly string[] };

/** De qué se busca el producto: de uno de los que compra el cliente, o de lo que se lleva. */
export type ProductoPorElegir = { lado: 'compra'; i: number } | { lado: 'premio' };

/**
 * Both the state at rest and the one that closing returns to. With `inicial` null there is no
 * `ed`, so neither editor is open.
 */
const NADA = {
  /** La que se edita, como estaba al empezar. */
  inicial: null as PromocionEnEdicion | null,
  cambios: {} as Partial<PromocionEnEdicion>,
  eligiendo: null as ProductoPorElegir | null,
};

/** La pestaña de promociones: las que hay, y con qué se arman. */
export function Promociones() {
  const { getProducto, promociones, guardarPromocion, toast } = useStore((t) => ({
    getProducto: t.getProducto,
    promociones: t.promociones,
    guardarPromocion: t.guardarPromocion,
    toast: t.toast,
  }));
  const hoy = claveDia(useAhora());
  const [{ inicial, cambios, eligiendo }, poner, { hayCaptura, proponer }] = useCaptura(true, NADA, {
    tarea: 'promo',
  });
  // Lo que aquí no se ha tocado sigue a lo guardado: otra caja pudo cambiarla o pausarla mientras tanto.
  const guardada = useMemo(
    () => inicial && { ...inicial, ...promociones.find(({ id }) => id === inicial.id) },
    [inicial, promociones],
  );
  // The last layer wins: starting values, then what is stored, then the edits. If the name is
  // edited here while another register pauses the promotion, `ed` has the new name and the pause.
  // A new promotion finds nothing stored and keeps its starting values.
  const ed = useMemo(() => guardada && { ...guardada, ...cambios }, [guardada, cambios]);
  // The edits are compared with the stored version, so a name changed from 'Viernes' to 'Martes'
  // and back leaves no change behind. The new fields are laid over `antes.cambios`, which keeps
  // earlier edits to other fields.
  const cambiar = (otros: Partial<PromocionEnEdicion>) =>
    poner((antes) => ({ cambios: soloLoCambiado({ ...guardada }, { ...antes.cambios, ...otros }) }));
  const cerrar = () => proponer(NADA);
  const editar = (promo: Promocion) => proponer({ inicial: promo, cambios: {} });
  // The order counts: the empty promotion has to be in place before the finder opens, because
  // choosing a product fills in that promotion.
  const empezar = () => {
    editar(promocionVacia(uid('pm'), hoy));
    proponer({ eligiendo: { lado: 'compra', i: 0 } });
  };

  // True while the first line has no product. It decides three things: a choice becomes part of
  // the starting point, closing the finder abandons the promotion, and several products may be
  // chosen.
  const sinEmpezar = inicial !== null && !inicial.compra[0]?.productoId;
  // De qué productos es todavía no es algo que perder.
  const empezarCon = (con: Partial<PromocionEnEdicion>) =>
    proponer((antes) => ({ inicial: antes.inicial && { ...antes.inicial, ...con }, eligiendo: null }));
  // Also used when the list itself changes. The first product stands in for all of them in the
  // template; with an empty list it is null and the promotion counts as not begun. A quantity
  // already typed lives in `cambios`, so it prevails over this '1'.
  const ponerVarios = (ids: readonly string[]) =>
    empezarCon({ varios: ids, compra: [{ cantidad: '1', productoId: ids[0] ?? null }] });
  // Handles the first product, a change of prize and a change of a purchased line. Null comes from
  // the finder's footer button and means the prize is the same product that is bought.
  const elegir = (productoId: IdDe<'producto'> | null) => {
    if (!ed || !eligiendo) return;
    // Must come before the other cases: going through `cambiar` would make the first choice an
    // edit, and leaving right after it would ask for confirmation.
    if (sinEmpezar) return empezarCon({ compra: [{ cantidad: '1', productoId }] });
    proponer({ eligiendo: null });
    if (eligiendo.lado === 'premio') return cambiar({ premio: { ...ed.premio, productoId } });
    // Replaces the product in the line being searched for and leaves the others as they are.
    const compra = ed.compra.map((c, i) => (i === eligiendo.i ? { ...c, productoId } : c));
    // The minimum is taken from `ed`, still with the previous product, while the lines being
    // adjusted already have the new one.
    cambiar({ compra: desdeLoMenos({ ...ed, compra }, getProducto, loMenos(ed, getProducto)) });
  };
  const guardar = () => {
    // If the store refuses the promotion, the editor stays open with the edits intact and no
    // success notice appears.
    if (!ed || !guardarPromocion({ ...porVecesDesdeUno(ed, getProducto), nombre: ed.nombre.trim() })) return;
    toast('Promoción guardada.');
    cerrar();
  };

  // A promotion for several products has its own window, so it must not open this editor too.
  const deUna = ed && !ed.varios ? ed : null;
  // `mostrada` can outlast `deUna`, so the editor still has a promotion to draw while it closes.
  // This is why `open` looks at `deUna` and not at `mostrada`.
  const mostrada = useMientrasSeVa(deUna, deUna?.id ?? null);
  const delPremio = eligiendo?.lado === 'premio';
  return (
    <>
      <ListaDePromociones hoy={hoy} onNueva={empezar} onEditar={editar} />
      <ElegirProducto
        open={eligiendo !== null}
        onClose={() => (sinEmpezar ? cerrar() : proponer({ eligiendo: null }))}
        title={delPremio ? '¿Qué se lleva?' : '¿Qué compra el cliente?'}
        sub="Busca el producto."
        footer={
          delPremio && (
            <Boton tipo="discreto" onClick={() => elegir(null)}>
              El mismo producto que compra
            </Boton>
          )
        }
        lineas
        sinBajas
        onSelect={({ id }) => elegir(id)}
        onVarios={sinEmpezar ? ponerVarios : undefined}
      />
      {mostrada && (
        <EditorPromocion
          key={mostrada.vez}
          open={deUna !== null && eligiendo === null}
          promo={mostrada.valor}
          hayCaptura={hayCaptura}
          hoy={hoy}
          cambiar={cambiar}
          alElegirProducto={(cual) => proponer({ eligiendo: cual })}
          alGuardar={guardar}
          onClose={cerrar}
        />
      )}
      {ed?.varios && (
        <PromocionParaVarios
          plantilla={ed}
          ids={ed.varios}
          hayCaptura={hayCaptura}
          hoy={hoy}
          cambiar={cambiar}
          setIds={ponerVarios}
          onCerrar={cerrar}
          onVacia={empezar}
        />
      )}
    </>
  );
}
