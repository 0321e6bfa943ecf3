/*
 * Draws the gallery of components, with controls on top that change palette, look and effects.
 * Those controls act on the program's own appearance state, and `Apariencia` reads the result back
 * through hooks. The query string picks the body: `?piezas=graficas` draws the charts alone, while
 * another value or none draws the ten panels.
 */
import { useEffect } from 'react';
import { ASPECTOS, TONOS } from '../../state/apariencia/apariencia.datos.ts';
import { cambiarRendimiento, ponerAspecto, useRendimiento } from '../../state/apariencia/rendimientoVivo.ts';
import { cambiarTono, useTono } from '../../state/apariencia/tema.ts';
import { ChipDeOpcion } from '../componentes/controles/Opciones.tsx';
import { Selector } from '../componentes/controles/Selector.tsx';
import { ComponentesBasicos } from './ComponentesBasicos.tsx';
import { ComponentesDeCaptura } from './ComponentesDeCaptura.tsx';
import { ComponentesDeDatos } from './ComponentesDeDatos.tsx';
import { ComponentesDeElegir } from './ComponentesDeElegir.tsx';
import { ComponentesDeListas } from './ComponentesDeListas.tsx';
import { ComponentesDelMarco } from './ComponentesDelMarco.tsx';
import { ComponentesDeProductos } from './ComponentesDeProductos.tsx';
import { ComponentesDeSurtido } from './ComponentesDeSurtido.tsx';
import { ComponentesDeVentanas } from './ComponentesDeVentanas.tsx';
import { ComponentesGuiados } from './ComponentesGuiados.tsx';
import { forzarEstados } from './estadosForzados.ts';
import { Graficas } from './Graficas.tsx';
import './Componentes.css';

/** Todos los componentes en todos sus estados, para quien va a armar una pantalla. */
export function Componentes() {
  // Runs once, after the panels are in the document, so it can work on elements that already
  // exist; a panel mounted later gets no second pass. The function is handed over directly, so if
  // it returns a function, React takes that as the cleanup.
  useEffect(forzarEstados, []);
  return (
    <main className="contenido">
      <header className="topbar">
        <div>
          <h2>Piezas</h2>
          <p>Botones, campos, fichas y sus estados</p>
        </div>
        <Apariencia />
      </header>
      <div className="page" data-pagina="piezas">
        {new URLSearchParams(location.search).get('piezas') === 'graficas' ? (
          <Graficas />
        ) : (
          <>
            <ComponentesBasicos />
            <ComponentesDeElegir />
            <ComponentesDeDatos />
            <ComponentesDeListas />
            <ComponentesDeCaptura />
            <ComponentesDeVentanas />
            <ComponentesGuiados />
            <ComponentesDeProductos />
            <ComponentesDeSurtido />
            <ComponentesDelMarco />
          </>
        )}
      </div>
    </main>
  );
}

/**
 * Holds no state of its own: values come from the two hooks and changes go out through the
 * setters. Each chip sends just the key it flips, for example `{ vidrio: false }` when `vidrio` is
 * true.
 */
function Apariencia() {
  const tono = useTono();
  const { aspecto, vidrio, sombras, animaciones } = useRendimiento();
  // `Selector` takes `value` and `label`, while the lists carry `id` and `nombre`.
  const opciones = (lista: readonly { id: string; nombre: string }[]) =>
    lista.map(({ id, nombre }) => ({ value: id, label: nombre }));
  return (
    <div className="pz-apariencia">
      <Selector
        ancho={130}
        etiqueta="Paleta"
        value={tono}
        onChange={cambiarTono}
        opciones={opciones(TONOS)}
      />
      <Selector
        ancho={170}
        etiqueta="Aspecto"
        value={aspecto}
        onChange={ponerAspecto}
        opciones={opciones(ASPECTOS)}
      />
      <ChipDeOpcion elegido={vidrio} onClick={() => cambiarRendimiento({ vidrio: !vidrio })}>
        Vidrio
      </ChipDeOpcion>
      <ChipDeOpcion elegido={sombras} onClick={() => cambiarRendimiento({ sombras: !sombras })}>
        Sombras
      </ChipDeOpcion>
      <ChipDeOpcion elegido={animaciones} onClick={() => cambiarRendimiento({ animaciones: !animaciones })}>
        Animaciones
      </ChipDeOpcion>
    </div>
  );
}
