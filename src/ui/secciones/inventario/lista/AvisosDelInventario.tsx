/*
 * Shows strips above the inventory list for promotions near their start or end and for products
 * under the expected margin. Promotion notices are worked out here from the store and the current
 * day, while the margin data arrives already computed in inventario. The margin strip also drives
 * the list's filter.
 */
import { useMemo } from 'react';
import { claveDia } from '../../../../base/fechas.ts';
import { avisosDePromociones } from '../../../../reglas/promociones/avisos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { Franja } from '../../../componentes/avisos/Franja.tsx';
import { useAhora } from '../../../componentes/comunes/useAhora.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconPercent } from '../../../componentes/iconos/iconos.ts';
import type { AbrirModal } from '../useInventario.ts';
import { BAJO_MARGEN, type ProductosDeInventario, TODOS } from './useProductosDeInventario.ts';

/**
 * Notices past the third are dropped without being counted, so the ones shown depend on the order
 * avisosDePromociones returns.
 */
const PROMOCIONES_A_LA_VISTA = 3;

interface Propiedades {
  inventario: ProductosDeInventario;
  abrirModal: AbrirModal;
}

/** Promociones por empezar o terminar, y productos que dejan poco. */
export function AvisosDelInventario({ inventario, abrirModal }: Propiedades) {
  const { puedeHacer } = useTareas();
  const { bajoMargen, soloBajoMargen, margenObjetivo, lista } = inventario;
  const { promociones, getProducto, discreto } = useStore((t) => ({
    promociones: t.promociones,
    getProducto: t.getProducto,
    discreto: t.discreto,
  }));
  // Reducing the time to a day key lets the memo below hold until the date changes, instead of
  // being redone with every new time.
  const hoy = claveDia(useAhora());
  const avisos = useMemo(
    () => avisosDePromociones(promociones, getProducto, hoy).slice(0, PROMOCIONES_A_LA_VISTA),
    [promociones, getProducto, hoy],
  );
  // Promotion notices are shown to everyone, and only their button needs the permission. The
  // margin strip is left out in discreet mode, and its button toggles: it filters to the
  // low-margin products, or back to all when that filter is already on.
  return (
    <>
      {avisos.map(({ id, texto }) => (
        <Franja
          key={id}
          className="margen-aviso"
          icono={IconPercent}
          tono="info"
          fuerte={texto}
          botones={
            puedeHacer('promo') && (
              <Boton tipo="renglon" onClick={() => abrirModal('promo')}>
                Ver promociones
              </Boton>
            )
          }
        />
      ))}
      {!discreto && bajoMargen.size > 0 && (
        <Franja
          className="margen-aviso"
          icono={IconPercent}
          fuerte={
            bajoMargen.size === 1
              ? '1 producto deja menos del margen esperado'
              : `${bajoMargen.size} productos dejan menos del margen esperado`
          }
          botones={
            <Boton tipo="renglon" onClick={() => lista.filtrar(soloBajoMargen ? TODOS : BAJO_MARGEN)}>
              {soloBajoMargen ? 'Ver todos' : 'Revisar productos'}
            </Boton>
          }
        >
          {' '}
          Objetivo: {margenObjetivo}%.
        </Franja>
      )}
    </>
  );
}
