/*
 * Draws the inventory section: figures and actions on top, then a panel with tabs, and below it
 * either the product table or the promotions dialog. The rows, filters and margin data come from a
 * single useProductosDeInventario call, whose result is shared with the columns, the notices and
 * the empty state, so they describe the same list. Scanned codes and arrivals from other sections
 * act on that same list object. What was searched without a match goes back to the owner through a
 * ref.
 */
import { type RefObject, useEffect, useRef } from 'react';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useLectorDeProductos } from '../../../compartido/productos/useLectorDeProductos.ts';
import { useRechazarLectura } from '../../../compartido/productos/useRechazarLectura.ts';
import { useTareas } from '../../../compartido/tareas/useTareas.ts';
import { buscarLoLeido } from '../../../componentes/comunes/campos.ts';
import { Tecla } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Pestanas } from '../../../componentes/controles/Pestanas.tsx';
import { IconAlert, IconScan } from '../../../componentes/iconos/iconos.ts';
import { BuscadorDeLista, OrdenDeLista } from '../../../componentes/listas/BarraDeLista.tsx';
import { Tabla } from '../../../componentes/listas/Tabla.tsx';
import { BotonAyuda } from '../../../marco/ayuda/BotonAyuda.tsx';
import { Dialogo } from '../dialogos.tsx';
import type { AbrirModal, PestanaDeInventario } from '../useInventario.ts';
import { AccionesDeInventario } from './AccionesDeInventario.tsx';
import { AvisosDelInventario } from './AvisosDelInventario.tsx';
import { CifrasDelInventario } from './CifrasDelInventario.tsx';
import { SinProductos } from './SinProductos.tsx';
import { useColumnas } from './useColumnas.tsx';
import { TODOS, useProductosDeInventario } from './useProductosDeInventario.ts';
import './ListaInventario.css';

export interface PropiedadesDeListaInventario {
  abrirFicha: (productoId: IdDe<'producto'>) => void;
  abrirModal: AbrirModal;
  /** Nada tapa la lista: lo que se escanee o se teclee es para ella. */
  lector: boolean;
  /** Aquí se apunta lo que se busca y no está. */
  sinHallar: RefObject<string>;
  pestana: PestanaDeInventario;
  setPestana: (pestana: PestanaDeInventario) => void;
}

export function ListaInventario(propiedades: PropiedadesDeListaInventario) {
  const { abrirFicha, abrirModal, lector, sinHallar, pestana, setPestana } = propiedades;
  const productoConCodigo = useStore((t) => t.productoConCodigo);
  const { puedeHacer } = useTareas();
  const rechazar = useRechazarLectura();
  const buscador = useRef<HTMLInputElement>(null);
  const inventario = useProductosDeInventario();
  // bajoMargen holds the ids of products under the target margin. It serves here both for the
  // count in the warning chip and for deciding whether a scanned product fits the current filter.
  const { lista, soloBajoMargen, bajoMargen, margenObjetivo } = inventario;
  // The text counts as not found when no row is left: searching " cola " with zero rows gives
  // "cola", while with three rows, or with an empty search, it gives an empty string.
  const noEsta = lista.filas.length === 0 ? lista.texto.trim() : '';
  // Written in an effect because a ref should not change during render. Changing it draws nothing
  // again, so a reader has to look at sinHallar.current at the moment it needs the text.
  useEffect(() => {
    sinHallar.current = noEsta;
  }, [sinHallar, noEsta]);
  const columnas = useColumnas({ ...inventario, abrirModal, abrirFicha });

  // An arrival without a product has nothing to look for and just returns true. With one, the list
  // is told to reach it first, and the returned string must keep the same form as the ancla of the
  // Tabla below, for instance "producto:" followed by the id.
  useAterrizar('inventario', ({ productoId }) => {
    if (!productoId) return true;
    lista.llegar(productoId);
    return `producto:${productoId}`;
  });
  // The code goes into the search field even when no product has it, so the list and the rejection
  // talk about the same text. The lector flag is handed to the hook along with the callback.
  useLectorDeProductos((codigo) => {
    const producto = productoConCodigo(codigo);
    buscarLoLeido(buscador.current, codigo);
    if (!producto) rechazar(`Ese código no está dado de alta: ${codigo}`);
    else if (!bajoMargen.has(producto.id)) lista.filtrar(TODOS);
  }, lector);

  // Does nothing unless the list reports a single product. It is handed to the search field just
  // for those who may edit, the same condition that guards the Enter hint.
  const editarElUnico = () => {
    const unico = lista.unica();
    if (unico) abrirModal('editar', unico.id);
  };
  // Decides between the search, notices, order and table on one side and the promotions dialog on
  // the other. The table also waits until revisando is false, because a notice appearing above it
  // later would make it jump.
  const enProductos = pestana === 'productos';
  const pestanas: { id: PestanaDeInventario; label: string }[] = [{ id: 'productos', label: 'Productos' }];
  // The promotions tab is offered to those who have the 'promo' task; for the rest the products
  // tab stands alone.
  if (puedeHacer('promo')) pestanas.push({ id: 'promociones', label: 'Promociones' });
  return (
    <>
      <CifrasDelInventario />
      <AccionesDeInventario abrirModal={abrirModal} />
      <div className="res-panel inv-buscar">
        <div className="inv-barra">
          <Pestanas tabs={pestanas} activa={pestana} onElegir={setPestana} />
          {enProductos && (
            <BuscadorDeLista
              campo={buscador}
              lista={lista}
              icono={IconScan}
              buscar="Buscar producto por nombre o código"
              placeholder="Escribe el nombre o escanea el código…"
              alEscribir={lector}
              alDarEnter={puedeHacer('editar') ? editarElUnico : undefined}
              sufijo={
                puedeHacer('editar') &&
                lista.buscando &&
                lista.filas.length === 1 && (
                  <span className="inv-enter">
                    <Tecla>Enter</Tecla> edita
                  </span>
                )
              }
            />
          )}
          <BotonAyuda seccion="inventario" soloIcono />
        </div>
        {enProductos && (
          <>
            <AvisosDelInventario inventario={inventario} abrirModal={abrirModal} />
            <OrdenDeLista lista={lista} cuenta>
              {soloBajoMargen && (
                <Ficha tono="warn">
                  <IconAlert size={14} />
                  Mostrando {bajoMargen.size} con margen menor al {margenObjetivo}%
                </Ficha>
              )}
            </OrdenDeLista>
          </>
        )}
      </div>
      {!enProductos && <Dialogo de="Promociones" />}
      {enProductos && !inventario.revisando && (
        <Tabla
          {...lista.tabla}
          className="inv-tabla"
          nombre="Productos"
          ancla={({ id }) => `producto:${id}`}
          columnas={columnas}
          vacio={<SinProductos inventario={inventario} />}
        />
      )}
    </>
  );
}
