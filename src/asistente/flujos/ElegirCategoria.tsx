import { type KeyboardEvent, useState } from 'react';
import { normalizarTexto } from '../../base/texto.ts';
import { useEscape } from '../../ui/piezas/capas/useEscape.ts';
import { Boton } from '../../ui/piezas/controles/Boton.tsx';
import { IconPlus } from '../../ui/piezas/iconos/iconos.ts';
import { ElegirUna } from '../../ui/temas/guiado/campos/Elegir.tsx';
import { CampoTexto } from '../../ui/temas/guiado/campos/Textos.tsx';
import type { ContextoFlujo } from '../../ui/temas/guiado/contexto.ts';
import { LARGO_DE_CATEGORIA } from './categoria.ts';

interface PropiedadesDeElegirCategoria {
  ctx: Pick<ContextoFlujo, 'categoriasActivas' | 'altaCategoria'>;
  valor: string;
  onElegir: (id: string) => void;
}

/** Una de las que hay, o una nueva, que se crea en ese momento. */
export function ElegirCategoria({ ctx, valor, onElegir }: PropiedadesDeElegirCategoria) {
  const { categoriasActivas: activas, altaCategoria } = ctx;
  const hay = activas.length > 0;
  const [creando, setCreando] = useState(!hay);
  const [nombre, setNombre] = useState('');
  useEscape(creando && hay, () => setCreando(false));

  const crear = () => {
    const clave = normalizarTexto(nombre);
    if (!clave) return;
    const lista = activas.find((c) => normalizarTexto(c.nombre) === clave) ?? altaCategoria(nombre.trim());
    if (!lista?.id) return;
    onElegir(lista.id);
    setNombre('');
    setCreando(false);
  };
  const alTeclear = (evento: KeyboardEvent) => {
    if (evento.key !== 'Enter' || !(evento.target instanceof HTMLInputElement)) return;
    // Enter crea; no es "siguiente".
    evento.preventDefault();
    if (!evento.repeat) crear();
  };
  return (
    <>
      {hay && (
        <ElegirUna
          columnas={2}
          valor={valor}
          onElegir={onElegir}
          opciones={activas.map((c) => ({ id: c.id, titulo: c.nombre }))}
        />
      )}
      {creando ? (
        // biome-ignore lint/a11y/noStaticElementInteractions: solo toma el Enter del campo
        <div className="ag-crear" onKeyDown={alTeclear}>
          <CampoTexto
            foco
            clave="nombre"
            etiqueta="Categoría nueva"
            placeholder="Nombre de la categoría nueva"
            alEscribir={(texto) => texto.slice(0, LARGO_DE_CATEGORIA)}
            datos={{ nombre }}
            set={(cambios) => setNombre(String(cambios.nombre))}
          />
          <Boton disabled={!nombre.trim()} onClick={crear}>
            Crear
          </Boton>
        </div>
      ) : (
        <Boton icono={IconPlus} onClick={() => setCreando(true)}>
          Crear categoría
        </Boton>
      )}
    </>
  );
}
