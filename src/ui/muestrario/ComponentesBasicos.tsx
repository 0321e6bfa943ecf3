/*
 * Shows the basic controls side by side in their different states, with made-up shop data. The
 * hover, focus and typing looks are asked for with the classes `es-encima`, `es-foco` and
 * `es-escribiendo`, so they can be compared without a pointer or keyboard. A few controls are live
 * through local state in `Botones` and `Campos`; the others have fixed values with empty handlers
 * or none. The two panels share no state, and nothing is saved.
 */
import { useState } from 'react';
import { PROMOS_PREDEFINIDAS } from '../../reglas/promociones/opciones.datos.ts';
import { Boton } from '../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../componentes/controles/Campo.tsx';
import { Ficha, NotaDeEfecto } from '../componentes/controles/Ficha.tsx';
import { Interruptor } from '../componentes/controles/Interruptor.tsx';
import { ChipDeOpcion, Chips, Opciones } from '../componentes/controles/Opciones.tsx';
import { Pestanas } from '../componentes/controles/Pestanas.tsx';
import { CampoDinero } from '../componentes/dinero/CampoDinero.tsx';
import { Rotulo } from '../componentes/dinero/Cifra.tsx';
import { IconEdit, IconPlus, IconScan } from '../componentes/iconos/iconos.ts';

/**
 * Becomes options with a text id and the number kept apart: 20 gives `{ id: '20', label: '$20',
 * billete: 20 }`. A repeated amount would repeat the id.
 */
const BILLETES = [20, 50, 100, 200, 500, 1000] as const;

export const ComponentesBasicos = () => (
  <div className="pz-columnas">
    <Botones />
    <Campos />
  </div>
);

function Botones() {
  // One value drives two switches in opposite directions, so one is on whenever the other is off.
  // It starts true: the first shows off and the second on. Turning the first on calls back with
  // true, stores false, and the second goes off.
  const [encendido, setEncendido] = useState(true);
  // The union has to match the ids given to `Pestanas`, since its callback is this setter; a new
  // tab needs its id added here too.
  const [pestana, setPestana] = useState<'productos' | 'promociones'>('productos');
  // «Producto nuevo» sets it and «Terminar» clears it. No timer ends it, so the busy look can be
  // studied for as long as needed.
  const [guardando, setGuardando] = useState(false);
  return (
    <section className="card pz-panel">
      <h3>Botones</h3>
      <div className="pz-fila">
        <Boton tipo="principal">Guardar</Boton>
        <Boton tipo="principal" className="es-encima">
          Encima
        </Boton>
        <Boton tipo="principal" className="es-foco">
          Con foco
        </Boton>
        <Boton tipo="principal" disabled>
          Apagado
        </Boton>
      </div>
      <div className="pz-fila">
        <Boton>Secundario</Boton>
        <Boton className="es-encima">Encima</Boton>
        <Boton className="es-foco">Con foco</Boton>
        <Boton disabled>Apagado</Boton>
      </div>
      <div className="pz-fila">
        <Boton tipo="discreto">Discreto</Boton>
        <Boton tipo="discreto" className="es-encima">
          Encima
        </Boton>
        <Boton tipo="peligro">Borrar ticket</Boton>
        <Boton icono={IconEdit} nombre="Editar" />
      </div>
      <div className="pz-fila">
        <Boton tamano="entrada">Entrar</Boton>
        <Boton tamano="cobrar">Abrir caja</Boton>
        <Boton aria-pressed>Prendido</Boton>
      </div>
      <div className="pz-fila">
        <Boton tipo="renglon">Editar</Boton>
        <Boton tipo="renglon-discreto">Ver detalles</Boton>
        <Interruptor on={!encendido} onChange={(on) => setEncendido(!on)} etiqueta="Un ajuste" />
        <Interruptor on={encendido} onChange={setEncendido} etiqueta="Otro ajuste" />
        <Interruptor on disabled onChange={() => {}} etiqueta="Un ajuste apagado" />
      </div>
      <div className="pz-fila">
        <Boton
          tipo="principal"
          icono={IconPlus}
          tecla="F2"
          textoOcupado="Guardando…"
          ocupado={guardando}
          onClick={() => setGuardando(true)}
        >
          Producto nuevo
        </Boton>
        <Boton tipo="discreto" onClick={() => setGuardando(false)}>
          Terminar
        </Boton>
      </div>
      <h3>Fichas y notas</h3>
      <div className="pz-fila">
        <Ficha>Primer conteo</Ficha>
        <Ficha tono="ok">2 por $35</Ficha>
        <Ficha tono="warn">Es todo lo que hay</Ficha>
        <Ficha tono="bad">Agotado</Ficha>
        <Ficha tono="info">Informativo</Ficha>
      </div>
      <div className="pz-fila">
        <ChipDeOpcion elegido={false}>Nombre</ChipDeOpcion>
        <ChipDeOpcion elegido>Existencia</ChipDeOpcion>
        <ChipDeOpcion elegido={false} className="mv-chip es-foco">
          Margen
        </ChipDeOpcion>
        <ChipDeOpcion disabled>Apagado</ChipDeOpcion>
      </div>
      <Chips chicos nombre="Ideas rápidas" opciones={PROMOS_PREDEFINIDAS} elegida="3x2" alElegir={() => {}} />
      <Pestanas
        tabs={[
          { id: 'productos', label: 'Productos' },
          { id: 'promociones', label: 'Promociones', badge: 3, desc: 'Lo que está en oferta' },
        ]}
        activa={pestana}
        onElegir={setPestana}
      />
      <Opciones
        nombre="Billetes"
        opciones={BILLETES.map((billete) => ({ id: String(billete), label: `$${billete}`, billete }))}
        alElegir={() => {}}
      />
      <NotaDeEfecto>Te deja $11.50 por pieza.</NotaDeEfecto>
      <NotaDeEfecto tono="warn">Ganas menos de lo que te propusiste.</NotaDeEfecto>
      <NotaDeEfecto tono="bad">Lo vendes más barato de lo que te cuesta.</NotaDeEfecto>
    </section>
  );
}

/**
 * The error message is fixed: it says $3.00 whatever is typed in its field. The empty money field
 * has a handler that does nothing, so its value stays empty. Inputs with `defaultValue` keep what
 * is typed in the DOM, and the disabled one can have a `value` without a handler because React
 * accepts that when it is disabled.
 */
function Campos() {
  // Kept as text, since a number would lose half-typed amounts such as `28.` or an empty field.
  const [monto, setMonto] = useState('28.00');
  return (
    <section className="card pz-panel">
      <h3>Campos</h3>
      <div className="pz-dos">
        <Campo label="En reposo" hint="Una pista corta, si hace falta.">
          <input className="input" defaultValue="Frijol bayo 1 kg" />
        </Campo>
        <Campo label="Escribiendo">
          <input className="input es-escribiendo" defaultValue="Frijol" />
        </Campo>
        <Campo label="Con error" error="Estás perdiendo $3.00.">
          <CampoDinero value={monto} onChange={(evento) => setMonto(evento.target.value)} />
        </Campo>
        <Campo label="Vacío">
          <CampoDinero value="" onChange={() => {}} sufijo="por kg" />
        </Campo>
        <Campo label="Con icono">
          <Entrada icono={IconScan} placeholder="Código de barras" />
        </Campo>
        <Campo label="Apagado">
          <input className="input" disabled value="No se cambia aquí" />
        </Campo>
        <Campo label="Grande">
          <input className="input input-lg" placeholder="Nombre del producto" />
        </Campo>
      </div>
      <h3>Cifras</h3>
      <div className="pz-cifras">
        <Rotulo tamano="total">$1,287.80</Rotulo>
        <Rotulo>$386.50</Rotulo>
        <Rotulo tamano="renglon">$57.50</Rotulo>
      </div>
      <div className="pz-cifras">
        <Rotulo tono="pos">+ $212.20</Rotulo>
        <Rotulo tono="warn">$187.80</Rotulo>
        <Rotulo tono="neg">− $64.00</Rotulo>
        <Rotulo>•••</Rotulo>
      </div>
      <h3>Selección</h3>
      <div className="pz-lista">
        <Renglon
          nombre="Detergente en polvo para ropa de color con suavizante 850 g"
          nota="Limpieza · quedan 6 pz"
          precio="$42.50"
        />
        <Renglon
          nombre="Refresco de cola 600 ml"
          nota="Refrescos · quedan 48 pz"
          precio="$18.00"
          marcada=""
        />
        <Renglon nombre="Huevo blanco" nota="Huevo · quedan 9.5 kg" precio="$46.00" unidad="/kg" />
        <Renglon nombre="Frijol negro 1 kg" nota="Granos · quedan 14 pz" precio="$42.50" marcada="fuerte" />
      </div>
    </section>
  );
}

interface PropiedadesDeRenglon {
  nombre: string;
  nota: string;
  /**
   * Already formatted, currency sign included; the row does no arithmetic.
   */
  precio: string;
  /**
   * Written with its slash, as in `/kg`, because it is drawn right after the price with nothing
   * added.
   */
  unidad?: string;
  /**
   * Three cases differ: left out, the `data-marcada` attribute is absent; an empty string puts it
   * there with no value; `fuerte` gives it that value. Testing it for truth would merge the first
   * two.
   */
  marcada?: string;
}

/**
 * The explicit `button` type keeps a row from submitting a form that encloses it. It has no click
 * handler, so pressing a sample row adds nothing.
 */
const Renglon = ({ nombre, nota, precio, unidad, marcada }: PropiedadesDeRenglon) => (
  <button type="button" className="prow" data-marcada={marcada}>
    <span>
      <span className="prow-name">{nombre}</span>
      <span className="prow-meta">{nota}</span>
    </span>
    <span className="prow-price">
      {precio}
      {unidad && <small>{unidad}</small>}
    </span>
    <IconPlus />
  </button>
);
