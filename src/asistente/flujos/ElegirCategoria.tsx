/*
 * Lets a person pick an active category or create one on the spot; both ways end in alElegir with
 * an id. ElegirCategoria holds whether the creation form is open, and CategoriaNueva holds the
 * text being typed and hands back the trimmed name. The form closes only once there is a category,
 * so a failed creation leaves the text where it was.
 */
import { type KeyboardEvent, useState } from 'react';
import { otroConNombre } from '../../base/repetidos.ts';
import { ElegirUna } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { CampoTexto } from '../../ui/compartido/guiado/campos/Textos.tsx';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { useEscape } from '../../ui/componentes/capas/useEscape.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { IconPlus } from '../../ui/componentes/iconos/iconos.ts';
import { LARGO_DE_CATEGORIA } from './categoria.ts';
import './ElegirCategoria.css';

interface PropiedadesDeElegirCategoria {
  ctx: Pick<ContextoFlujo, 'categoriasActivas' | 'altaCategoria'>;
  valor: string;
  alElegir: (id: string) => void;
}

/** Una de las que hay, o una nueva, que se crea en ese momento. */
export function ElegirCategoria({ ctx, valor, alElegir }: PropiedadesDeElegirCategoria) {
  const { categoriasActivas: activas, altaCategoria } = ctx;
  const hay = activas.length > 0;
  // With no category to pick, the form starts open. This is only the initial value; later changes
  // to the list do not move it.
  const [creando, setCreando] = useState(!hay);
  // Escape closes the form only if there is a list to go back to.
  useEscape(creando && hay, () => setCreando(false));

  const crear = (nombre: string) => {
    // A name already used by an active category selects that one instead of creating a duplicate.
    const lista = otroConNombre(activas, nombre) ?? altaCategoria(nombre);
    if (!lista) return;
    alElegir(lista.id);
    setCreando(false);
  };
  return (
    <>
      {hay && (
        <ElegirUna
          columnas={2}
          valor={valor}
          onElegir={alElegir}
          opciones={activas.map((c) => ({ id: c.id, titulo: c.nombre }))}
        />
      )}
      {creando ? (
        <CategoriaNueva alCrear={crear} />
      ) : (
        <Boton icono={IconPlus} onClick={() => setCreando(true)}>
          Crear categoría
        </Boton>
      )}
    </>
  );
}

/** Sale abajo de todas: con muchas, el botón quedaría fuera de la vista. */
const acercar = (lugar: HTMLElement | null) => lugar?.scrollIntoView({ block: 'nearest' });

function CategoriaNueva({ alCrear }: { alCrear: (nombre: string) => void }) {
  const [escrito, setEscrito] = useState('');
  // Spaces alone count as empty, for both Enter and the button.
  const nombre = escrito.trim();
  const alTeclear = (evento: KeyboardEvent) => {
    // Key presses on the Crear button bubble up here too. Ignoring them leaves Enter on the button
    // to its normal click, which would otherwise be cancelled.
    if (evento.key !== 'Enter' || !(evento.target instanceof HTMLInputElement)) return;
    // Enter crea; no es "siguiente".
    evento.preventDefault();
    if (nombre) alCrear(nombre);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: solo toma el Enter del campo
    <div className="ag-crear" ref={acercar} onKeyDown={alTeclear}>
      <CampoTexto
        foco
        clave="nombre"
        etiqueta="Categoría nueva"
        placeholder="Nombre de la categoría nueva"
        alEscribir={(texto) => texto.slice(0, LARGO_DE_CATEGORIA)}
        datos={{ nombre: escrito }}
        set={(cambios) => setEscrito(String(cambios.nombre))}
      />
      <Boton disabled={!nombre} onClick={() => alCrear(nombre)}>
        Crear
      </Boton>
    </div>
  );
}
