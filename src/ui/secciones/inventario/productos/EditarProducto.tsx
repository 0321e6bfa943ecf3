/*
 * Shows a product's whole form in three columns, with a list of what will change before saving.
 * `useEdicionDeProducto` holds the draft: the columns receive it with `cambiar`, and the list
 * receives the resulting `cambios`. The window uses the rest: `falta` for what prevents saving,
 * `hayCaptura` to ask before closing, and `guardar` at the end.
 */
import { useLayoutEffect, useRef } from 'react';
import type { CambioCampo } from '../../../../base/tipos/actividad.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { CampoDeCodigo } from '../../../compartido/productos/CampoDeCodigo.tsx';
import { CamposDeCategoria } from '../../../compartido/productos/CamposDeCategoria.tsx';
import type { PropiedadesDeUno } from '../../../compartido/productos/ElegirProducto.tsx';
import { SelectorDeProveedor } from '../../../compartido/productos/SelectorDeProveedor.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas, Resumen } from '../../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { ComoSeVende } from './ComoSeVende.tsx';
import { EnElEstante } from './EnElEstante.tsx';
import { type EdicionDeProducto, useEdicionDeProducto } from './useEdicionDeProducto.ts';
import './EditarProducto.css';

/** Todo lo de un producto, con lo que va a cambiar a la vista antes de guardarlo. */
export function EditarProducto({ open, prod, onOtro, onClose }: PropiedadesDeUno) {
  // What remains in `edicion` is handed whole to each column, so they all read and write the same
  // draft.
  const { cambios, hayCaptura, falta, guardar, ...edicion } = useEdicionDeProducto(prod);
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      glass
      title={`Editar ${prod.nombre}`}
      sub="Las ventas que ya hiciste no cambian: se quedan con su precio y su costo."
      verbo="Guardar cambios"
      icono={IconCheck}
      alGuardar={() => {
        // Closes only if `guardar` says it went through; otherwise the window stays with what was
        // typed.
        if (guardar()) onClose();
      }}
      falta={falta}
      sePierde={open && hayCaptura && 'Lo que cambiaste de este producto se pierde.'}
      cancelar="Otro producto"
      alCancelar={onOtro}
    >
      <Columnas>
        <Columna titulo="Qué es">
          <QueEs {...edicion} />
        </Columna>
        <Columna titulo="Cómo se vende">
          <ComoSeVende {...edicion} />
        </Columna>
        <Columna titulo="En el estante">
          <EnElEstante {...edicion} />
          <LoQueCambia cambios={cambios} />
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}

/**
 * Each control sends just its own fields to `cambiar`, which takes partial changes. The category
 * control gets `cambiar` itself, so it can send category and subcategory in one change.
 */
function QueEs({ f, cambiar }: EdicionDeProducto) {
  return (
    <>
      <Campo label="Nombre del producto">
        <input
          // biome-ignore lint/a11y/noAutofocus: la ventana se abrió para cambiar el producto, y empieza por su nombre
          autoFocus
          className="input"
          maxLength={80}
          autoComplete="off"
          value={f.nombre}
          onChange={({ target }) => cambiar({ nombre: target.value })}
        />
      </Campo>
      <CampoDeCodigo
        puedeFaltar
        placeholder="Sin código"
        valor={f.codigo}
        onChange={(codigo) => cambiar({ codigo })}
      />
      <CamposDeCategoria categoria={f.categoria} sub={f.sub} onChange={cambiar} />
      <SelectorDeProveedor valor={f.proveedorId} onChange={(proveedorId) => cambiar({ proveedorId })} />
    </>
  );
}

/** Con más, la lista ya se desplaza. */
const MUCHOS_CAMBIOS = 3;

/**
 * Lists each changed field with its value before and after. With four changes or more the list can
 * take keyboard focus, so it can be scrolled without a mouse; with three or fewer it stays out of
 * the Tab order.
 */
function LoQueCambia({ cambios }: { cambios: readonly CambioCampo[] }) {
  const oculta = useStore((t) => t.oculta);
  const lista = useRef<HTMLElement>(null);
  // Al crecer no tapa el campo donde se escribe.
  // biome-ignore lint/correctness/useExhaustiveDependencies: crece con cada cambio
  useLayoutEffect(() => {
    // Searches from the section's parent, so it acts only when the focused field shares that
    // container with the list. 'nearest' moves nothing if the field is already in view, and the
    // optional call allows for environments without `scrollIntoView`.
    lista.current?.parentElement?.querySelector(':focus')?.scrollIntoView?.({ block: 'nearest' });
  }, [cambios.length]);
  return (
    <section ref={lista} className="edicion-cambios" data-hay={cambios.length > 0 || undefined}>
      <div className="corte" />
      <div tabIndex={cambios.length > MUCHOS_CAMBIOS ? 0 : undefined}>
        <h4>Lo que cambia</h4>
        {cambios.length > 0 ? (
          <Resumen
            sinMarco
            renglones={cambios.map(({ campo, antes, despues }) => {
              // Costs go through `oculta`; other values are shown as they are. The row is
              // recognised by its visible name, so renaming 'Costo' where the changes are built
              // would leave costs out of this step.
              const ver = campo === 'Costo' ? oculta : (texto: string) => texto;
              return {
                nombre: campo,
                valor: (
                  <>
                    {ver(antes)} → <strong>{ver(despues)}</strong>
                  </>
                ),
              };
            })}
          />
        ) : (
          <p>Nada todavía.</p>
        )}
      </div>
    </section>
  );
}
