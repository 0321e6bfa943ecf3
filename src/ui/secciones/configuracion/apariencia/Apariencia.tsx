/*
 * Draws the appearance settings, where the look, the colour tone, three visual effects and the
 * slowness notice are chosen. Choices go straight to the appearance state through ponerAspecto,
 * cambiarTono and cambiarRendimiento, and come back through useRendimiento and useTono, so there
 * is no local draft and no save button. Tarjetas draws both the look and the tone pickers from
 * data lists. AjusteFino and AvisoDeLentitud read the same preferences on their own, which is why
 * choosing a light look also locks the effect switches.
 */
import { type ReactNode, useId } from 'react';
import { fechaSinAnio } from '../../../../base/formatos.ts';
import { ASPECTOS, TONOS } from '../../../../state/apariencia/apariencia.datos.ts';
import {
  avisoLentitudCallado,
  cambiarRendimiento,
  type Efectos,
  esAspectoLigero,
  ponerAspecto,
  useRendimiento,
} from '../../../../state/apariencia/rendimientoVivo.ts';
import { cambiarTono, useTono } from '../../../../state/apariencia/tema.ts';
import { useAterrizar } from '../../../../state/navegacion/useAterrizar.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Tecla } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { MiniaturaDeTono, MiniaturaRendimiento } from './Miniaturas.tsx';
import './Apariencia.css';

/** Cómo se ve esta computadora y cuánto le cuesta pintarlo. Todo se guarda al momento y solo aquí. */
export function Apariencia() {
  // The view is still called 'rendimiento' here, the same id this section has in
  // PANTALLAS_DE_APARTADO. Renaming one without the other would break the match.
  useAterrizar('configuracion', ({ vista }) => vista === 'rendimiento');
  const { aspecto } = useRendimiento();
  const tono = useTono();
  return (
    <>
      <p>
        Esto se guarda en <strong>este equipo</strong>: las otras computadoras de la tienda conservan lo suyo.
        Cambia cómo se ve, nunca una cifra, un corte ni el lector.
      </p>
      <p data-ancla="ajuste:Letra más grande">
        ¿La letra se te hace chica? Aprieta <Tecla>Ctrl</Tecla> y <Tecla>+</Tecla> para ver todo más grande
        hasta que cierres Tarvi. Con <Tecla>Ctrl</Tecla> y <Tecla>0</Tecla> vuelve a como estaba.
      </p>
      <Tarjetas
        titulo="Aspecto"
        nota="La forma de las piezas: tarjetas, curvas, brillos y cuánto le cuesta al equipo pintarlas."
        opciones={ASPECTOS}
        elegida={aspecto}
        alElegir={ponerAspecto}
        miniatura={(id) => <MiniaturaRendimiento aspecto={id} />}
      />
      <Tarjetas
        titulo="Tono"
        nota="Los colores. Van con cualquier aspecto."
        opciones={TONOS}
        elegida={tono}
        alElegir={cambiarTono}
        miniatura={(id) => <MiniaturaDeTono tono={id} />}
      />
      <AjusteFino />
      <AvisoDeLentitud />
    </>
  );
}

/**
 * T ties the list, the chosen id, the callback and the thumbnail to one union, so a tone can't be
 * passed where a look is expected.
 */
interface PropiedadesDeTarjetas<T extends string> {
  titulo: string;
  nota: string;
  opciones: readonly { id: T; nombre: string; desc: string }[];
  elegida: T;
  alElegir: (id: T) => void;
  miniatura: (id: T) => ReactNode;
}

/**
 * A radio group drawn as cards, with the id deciding both the checked card and its thumbnail. The
 * title also forms the data-ancla value, so "Tono" gives "ajuste:Tono"; rewording a title changes
 * that anchor too.
 */
function Tarjetas<T extends string>(propiedades: PropiedadesDeTarjetas<T>) {
  const { titulo, nota, opciones, elegida, alElegir, miniatura } = propiedades;
  // Radios that share a name exclude one another across the page. An id per instance keeps the
  // look and tone groups apart, so picking a tone doesn't uncheck the look.
  const grupo = useId();
  // The label wraps its input, so a click anywhere on the card selects it. Clicking the card
  // already chosen doesn't fire onChange, and nothing is written again.
  return (
    <section className="rend-grupo" data-ancla={`ajuste:${titulo}`}>
      <h4>{titulo}</h4>
      <p>{nota}</p>
      <div className="rend-opciones ajuste-control" role="radiogroup" aria-label={titulo}>
        {opciones.map(({ id, nombre, desc }) => (
          <label key={id} className="rend-opcion">
            <input
              type="radio"
              className="solo-lectores"
              name={grupo}
              checked={id === elegida}
              onChange={() => alElegir(id)}
            />
            {miniatura(id)}
            <strong>{nombre}</strong>
            <small>{desc}</small>
          </label>
        ))}
      </div>
    </section>
  );
}

/**
 * Each id is a key of Efectos and does two jobs in AjusteFino: it reads the current preference and
 * names the one to change. The other fields pass straight to the row, so their names must match
 * its props.
 */
const EFECTOS: readonly { id: keyof Efectos; titulo: string; sub: string; ayuda: ReactNode }[] = [
  {
    id: 'animaciones',
    titulo: 'Animaciones',
    sub: 'Transiciones entre pantallas, ventanas y gráficas',
    ayuda:
      'Apagadas, todo aparece en su sitio al instante: las pantallas no se deslizan, las ventanas no crecen y las gráficas se dibujan de golpe. Los procesos que tardan —un reporte, una respuesta del asistente— siguen diciendo que están trabajando, solo que quietos.',
  },
  {
    id: 'vidrio',
    titulo: 'Efecto vidrio',
    sub: 'Paneles translúcidos con desenfoque',
    ayuda: (
      <>
        El menú, la barra de arriba, las ventanas y el panel de la venta se vuelven vidrio esmerilado. El
        desenfoque lo dibuja la tarjeta gráfica en cada repintado: es lo que más le cuesta a una computadora
        justa.
        <NotaDeEfecto>
          Apagado es como viene de fábrica: los paneles son sólidos y se ven igual de ordenados.
        </NotaDeEfecto>
      </>
    ),
  },
  {
    id: 'sombras',
    titulo: 'Sombras y brillos',
    sub: 'Sombras de ventanas, halos y resplandores',
    ayuda:
      'Apagadas, las piezas se separan solo por su contorno y su tono. La línea que marca el campo donde escribes y el borde de lo elegido se quedan: esos no son adorno.',
  },
];

function AjusteFino() {
  const preferencias = useRendimiento();
  const { aspecto } = preferencias;
  // A light look shows the three switches off and disabled without writing to the preferences. If
  // sombras was on, it reads as off under Esencial and is on again once Sistema returns, because
  // the stored value was left alone.
  const ligero = esAspectoLigero(aspecto);
  return (
    <GrupoDeAjustes titulo="Ajuste fino">
      {ligero && (
        <p className="rend-nota">
          Con {aspecto === 'ultra' ? 'Ultra rendimiento' : 'Esencial'} estos tres quedan apagados. Lo que
          elijas aquí vuelve en cuanto pongas el aspecto Sistema.
        </p>
      )}
      {EFECTOS.map(({ id, ...fila }) => (
        <FilaDeAjuste key={id} {...fila}>
          <Interruptor
            on={!ligero && preferencias[id]}
            disabled={ligero}
            onChange={(on) => cambiarRendimiento({ [id]: on })}
            etiqueta={fila.titulo}
          />
        </FilaDeAjuste>
      ))}
    </GrupoDeAjustes>
  );
}

/**
 * The "Callado hasta" text needs both conditions: the notice switched on and still silenced. With
 * avisar off, the expression is false and the row shows no such text, even if a silence date
 * remains.
 */
function AvisoDeLentitud() {
  const preferencias = useRendimiento();
  const { avisar, silenciadoHasta } = preferencias;
  // Moving the switch either way also sets silenciadoHasta to 0. Turning the notice off and on
  // again therefore ends a seven-day silence early.
  return (
    <GrupoDeAjustes titulo="Aviso">
      <FilaDeAjuste
        titulo="Avisarme si detecta lentitud"
        sub="Sugiere el aspecto Esencial si la pantalla da tirones seguidos"
        aviso={
          avisar &&
          avisoLentitudCallado(preferencias) &&
          `Callado hasta el ${fechaSinAnio(silenciadoHasta)}, porque lo descartaste.`
        }
        ayuda={
          <>
            <p>
              Tarvi mide en segundo plano los cuadros que tardan en dibujarse. Si durante varios minutos la
              pantalla da tirones por lo que PINTA —no por lo que calcula—, te sugiere el Modo Esencial.
            </p>
            <p>
              El aviso nunca sale a media venta: espera a que el ticket esté vacío, sin ventanas abiertas y
              sin tocar nada durante unos segundos. Si lo descartas, se calla siete días.
            </p>
          </>
        }
      >
        <Interruptor
          on={avisar}
          onChange={(on) => cambiarRendimiento({ avisar: on, silenciadoHasta: 0 })}
          etiqueta="Avisarme si detecta lentitud"
        />
      </FilaDeAjuste>
    </GrupoDeAjustes>
  );
}
