/*
 * Opens sample form windows and questions from a row of buttons; none of them saves anything. The
 * parent keeps a single value naming the open window, and the windows stay mounted and receive
 * `open` and `onClose`, so closing means setting that value to null. `Merma`, `Varios` and
 * `PorPasos` keep their input in `useCaptura` and tell `VentanaDeCaptura` what to do on save and
 * whether closing loses something.
 */
import { useState } from 'react';
import { Boton } from '../componentes/controles/Boton.tsx';
import { Entrada } from '../componentes/controles/Campo.tsx';
import { Casilla } from '../componentes/controles/Casilla.tsx';
import { ElegirVarios } from '../componentes/controles/ElegirVarios.tsx';
import { Chips } from '../componentes/controles/Opciones.tsx';
import { Segmentos } from '../componentes/controles/Segmentos.tsx';
import { IconDrop } from '../componentes/iconos/iconos.ts';
import {
  Columna,
  Columnas,
  FichaDeArriba,
  Resumen,
  TituloDePaso,
} from '../componentes/ventanas/Columnas.tsx';
import { Confirmar } from '../componentes/ventanas/Confirmar.tsx';
import { PasosAUnLado } from '../componentes/ventanas/PasosAUnLado.tsx';
import { useCaptura } from '../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../componentes/ventanas/VentanaDeCaptura.tsx';

/**
 * One value instead of a flag per window, so two cannot be open at once.
 */
type Abierta = 'merma' | 'varios' | 'pasos' | 'confirmar' | 'borrar' | null;

/** Las ventanas que son un formulario y todo lo que llevan adentro. */
export function ComponentesDeCaptura() {
  const [abierta, setAbierta] = useState<Abierta>(null);
  // Shared by three boxes, the third inverted: while it is true the first two are checked and
  // «Unidades vendidas» is not. Checking that one calls back with true, stores false, and the
  // first two clear.
  const [iva, setIva] = useState(true);
  const cerrar = () => setAbierta(null);
  return (
    <section className="card pz-panel">
      <h3>Ventanas que se llenan</h3>
      <div className="pz-fila">
        <Boton onClick={() => setAbierta('merma')}>Ventana por pasos</Boton>
        <Boton onClick={() => setAbierta('varios')}>Elegir varios</Boton>
        <Boton onClick={() => setAbierta('pasos')}>Pasos a un lado</Boton>
        <Boton onClick={() => setAbierta('confirmar')}>Pregunta</Boton>
        <Boton onClick={() => setAbierta('borrar')}>Pregunta de peligro</Boton>
      </div>
      <div className="pz-dos">
        <Casilla on={iva} onChange={setIva} titulo="Desglose de gastos" nota="En qué se fue el dinero" />
        <Casilla suelta on={iva} onChange={setIva} titulo="Solo en un horario" />
        <Casilla on={!iva} onChange={(on) => setIva(!on)} titulo="Unidades vendidas" />
        <Casilla
          on={false}
          disabled
          onChange={setIva}
          titulo="Existencia al cierre"
          nota="Sin internet no se puede"
        />
      </div>

      <Merma open={abierta === 'merma'} onClose={cerrar} />
      <Varios open={abierta === 'varios'} onClose={cerrar} />
      <PorPasos open={abierta === 'pasos'} onClose={cerrar} />
      <Confirmar
        open={abierta === 'confirmar'}
        onClose={cerrar}
        title="A Churritos de maíz 54 g no le cambiaste el precio"
        cancelar="Revisar"
        verbo="Guardar"
        alConfirmar={cerrar}
      >
        Se queda como está. Se guardan los otros 8.
      </Confirmar>
      <Confirmar
        open={abierta === 'borrar'}
        onClose={cerrar}
        title="¿Borrar esta promoción?"
        verbo="Borrar"
        alConfirmar={cerrar}
        peligro
      >
        Las ventas que ya se hicieron con ella no cambian.
      </Confirmar>
    </section>
  );
}

interface PropiedadesDeVentana {
  open: boolean;
  onClose: () => void;
}

/**
 * Each text doubles as the id of its chip, so `motivo` ends up holding the visible wording, and
 * two equal texts would share an id.
 */
const MOTIVOS = ['Se rompió', 'Caducó', 'Consumo propio', 'Se regaló', 'Robo', 'Error de captura'];

/**
 * The save is simulated: it waits 900 ms and then closes, leaving time to see the window at work.
 * The summary comes from sample constants: 0.5 kg gives 3.2 − 0.5 = 2.7 kg left and 96 × 0.5 =
 * $48.00 lost.
 */
function Merma({ open, onClose }: PropiedadesDeVentana) {
  const [{ cantidad, motivo }, poner, { hayCaptura }] = useCaptura(open, { cantidad: '', motivo: '' });
  // An empty field gives 0 and text that is not a number gives NaN; neither passes `kilos > 0`, so
  // both count as unanswered.
  const kilos = Number(cantidad);
  // The amount is asked for first, then the reason. With `0.5` and no reason it is «Di qué le
  // pasó.»; once a reason is chosen it is false, so nothing is missing.
  const falta = kilos > 0 ? !motivo && 'Di qué le pasó.' : 'Escribe cuánto se perdió.';
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title="Merma de Queso fresco"
      sub="Lo que se perdió deja de contar en tu inventario."
      verbo="Registrar merma"
      icono={IconDrop}
      alGuardar={() => new Promise<void>((listo) => setTimeout(listo, 900)).then(onClose)}
      falta={falta}
      sePierde={hayCaptura && 'Lo que escribiste de esta merma se pierde.'}
      efectos={['Queda anotado con tu nombre y la hora.']}
    >
      <FichaDeArriba
        datos={[
          { nombre: 'Hay', valor: '3.2 kg' },
          { nombre: 'Te cuesta', valor: '$96.00' },
          { nombre: 'Lo vendes en', valor: '$128.00' },
        ]}
      />
      <Columnas ancha="primera">
        <Columna paso={1} hecho={kilos > 0} titulo="¿Cuánto se perdió?">
          <Segmentos
            nombre="Unidad"
            elegida="kg"
            alElegir={() => {}}
            opciones={[
              { id: 'kg', label: 'Kilos' },
              { id: 'cajas', label: 'Cajas', nota: 'de 12 kg' },
            ]}
          />
          <Entrada
            className="input-lg"
            type="number"
            sufijo="kg"
            aria-label="¿Cuánto se perdió?"
            value={cantidad}
            onChange={(e) => poner({ cantidad: e.target.value })}
          />
          <TituloDePaso paso={2} hecho={motivo !== ''}>
            ¿Por qué?
          </TituloDePaso>
          <Chips
            pide
            nombre="¿Por qué?"
            opciones={MOTIVOS.map((texto) => ({ id: texto, titulo: texto }))}
            elegida={motivo}
            alElegir={(texto) => poner({ motivo: texto })}
          />
        </Columna>
        <Columna titulo="Así queda">
          <Resumen
            renglones={[
              { nombre: 'Ahora', valor: '3.2 kg' },
              { nombre: 'Después', valor: `${(3.2 - kilos).toFixed(1)} kg` },
            ]}
            total={{ nombre: 'Pérdida al costo', valor: `$${(96 * kilos).toFixed(2)}`, tono: 'neg' }}
          />
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}

/**
 * Name and group use the same `i % 3`, so they agree. For i = 4 that is 1: «Refresco de cola 359
 * ml», 7 pz, in Refrescos. Sixty items give 20 per group.
 */
const BEBIDAS = Array.from({ length: 60 }, (_, i) => ({
  id: `b${i}`,
  titulo: `${['Agua natural', 'Refresco de cola', 'Jugo de mango'][i % 3]} ${355 + i} ml`,
  nota: `${i + 3} pz`,
  grupo: ['Aguas', 'Refrescos', 'Jugos'][i % 3],
}));

function Varios({ open, onClose }: PropiedadesDeVentana) {
  // Without the cast the empty set would not be typed as holding strings. `ReadonlySet` rules out
  // changing it in place, so a selection changes by passing a set to `poner`.
  const [{ elegidas }, poner] = useCaptura(open, { elegidas: new Set() as ReadonlySet<string> });
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title="Bebidas"
      sub="Marca uno o varios productos."
      verbo="Continuar"
      alGuardar={onClose}
      falta={elegidas.size === 0 && 'Marca al menos uno.'}
      sePierde={false}
      cuenta={{ hechos: elegidas.size, total: BEBIDAS.length }}
    >
      <ElegirVarios
        nombre="Bebidas"
        todas="Toda Bebidas"
        opciones={BEBIDAS}
        elegidas={elegidas}
        onChange={(nuevas) => poner({ elegidas: nuevas })}
      />
    </VentanaDeCaptura>
  );
}

/**
 * The order here is the order of the steps. `as const` keeps the ids literal so that `Paso` is
 * derived from them, and a step added here extends that type.
 */
const PASOS = [
  { id: 'que', titulo: 'Qué' },
  { id: 'quien', titulo: 'De quién' },
  { id: 'cuando', titulo: 'Cuándo' },
] as const;
type Paso = (typeof PASOS)[number]['id'];

function PorPasos({ open, onClose }: PropiedadesDeVentana) {
  const [{ paso }, poner] = useCaptura(open, { paso: 'que' as Paso });
  // Steps before this index show as done, so jumping straight to `cuando` ticks the first two.
  const lugar = PASOS.findIndex(({ id }) => id === paso);
  // Undefined on the last step, which decides both the button and the save. From `que` (0) saving
  // moves to `quien`; at `cuando` (2) there is no index 3, so the button says «Agregar» and the
  // window closes.
  const siguiente = PASOS[lugar + 1];
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title="Agregar datos a la gráfica"
      sub="Elige qué, de quién y cuándo."
      verbo={siguiente ? 'Siguiente' : 'Agregar'}
      sePierde={false}
      alGuardar={() => (siguiente ? poner({ paso: siguiente.id }) : onClose())}
    >
      <PasosAUnLado
        pasos={PASOS.map((uno, i) => ({ ...uno, hecho: i < lugar }))}
        actual={paso}
        ir={(id) => poner({ paso: id })}
      >
        <h4>{PASOS[lugar]?.titulo}</h4>
      </PasosAUnLado>
    </VentanaDeCaptura>
  );
}
