/*
 * Draws the window that captures a gasto or an ingreso and turns what was typed into the data
 * handed to onOk. The draft held by useCaptura is the source for the fields: the controls change
 * it through cambiar, and leerBorrador reads it on each render to get the amount, what is missing
 * and whether to ask about the cash drawer. That reading feeds the save button and the preview
 * column. With desdeCaja the column for date and method is left out, and a gasto gets a column
 * about the origin of the money instead. Saving closes the window when a record comes back.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import {
  type Borrador,
  borradorNuevo,
  datosDelBorrador,
  leerBorrador,
} from '../../../../reglas/caja/borradorDeRegistro.ts';
import type { DatosDeRegistro, GastoOIngreso } from '../../../../reglas/caja/gastos.ts';
import { FRECUENCIAS, METODOS_GASTO } from '../../../../reglas/caja/recurrentes.datos.ts';
import { TEXTOS_GASTO_INGRESO } from '../../../../reglas/caja/textosDelRegistro.datos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { OrigenDelDinero } from '../../../compartido/dinero/OrigenDelDinero.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { CampoDia } from '../../../componentes/controles/CampoDia.tsx';
import { type Chip, Chips } from '../../../componentes/controles/Opciones.tsx';
import { Pregunta } from '../../../componentes/controles/Pregunta.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';
import { IconPlus } from '../../../componentes/iconos/iconos.ts';
import { Columna, Columnas } from '../../../componentes/ventanas/Columnas.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { AsiQueda } from './AsiQueda.tsx';
import type { VentanaDeDinero } from './VentanasDeDinero.tsx';

export interface PropiedadesDelEditor {
  /** Con la que se vuelve a abrir después de una falla. */
  tarea: VentanaDeDinero;
  /**
   * Picks the texts and categories, and travels to the rules as clase, so one component serves
   * both kinds of record.
   */
  modo: GastoOIngreso;
  open: boolean;
  /**
   * Runs after a save that returned a record, and is also handed to the window for leaving without
   * saving.
   */
  onClose: () => void;
  /** Lo guarda la tienda; sin registro, lo rechazó y ya dijo por qué. */
  onOk: (datos: DatosDeRegistro) => object | null;
  /** El dinero sale del cajón, o entra, ahora mismo. */
  desdeCaja?: boolean;
}

/** Anota un gasto o un ingreso que no es venta, y enseña antes qué le hace al cajón y a la ganancia. */
export function EditorGastoIngreso({
  tarea,
  modo,
  open,
  onClose,
  onOk,
  desdeCaja = false,
}: PropiedadesDelEditor) {
  // The state of the box comes from the store rather than from props, so the reading below uses
  // the current expected cash and not the one from when the window was opened.
  const { abierta, esperado } = useStore((t) => ({
    abierta: t.caja.abierta,
    esperado: t.resumenCaja.esperado,
  }));
  const textos = TEXTOS_GASTO_INGRESO[modo];
  // The starting draft is passed as a function, so its date is taken when useCaptura builds the
  // draft and not when the editor is first mounted. That matters because VentanasDeDinero keeps
  // the editors mounted while they are closed.
  const [borrador, cambiar, { hayCaptura }] = useCaptura(open, () => borradorNuevo(modo, new Date()), {
    tarea,
  });

  // The same context goes to leerBorrador for the preview and to datosDelBorrador for the save.
  // Build both from this object: if they received different values, the window could show one
  // effect on the drawer and store another.
  const donde = { clase: modo, desdeCaja, abierta, esperado };
  const lectura = leerBorrador(borrador, donde);
  const { monto, falta } = lectura;
  // The result of onOk decides whether the window closes. A null means the store rejected the
  // record, so the window stays open with the draft untouched and the person can correct it.
  const guardar = () => {
    // The date is taken again at this moment, because the window may have been open for a while,
    // even past midnight, since the draft was created.
    if (onOk(datosDelBorrador(borrador, donde, new Date()))) onClose();
  };

  // The save label adds the amount once it is above zero: with 80 it ends in "de $80.00", and with
  // zero it is the plain text. The warning about losing what was written is passed as false until
  // there is something captured. An ingreso with desdeCaja has two columns, the fields and the
  // preview, because neither of the middle columns applies to it.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      amplio
      title={textos.titulo}
      sub={desdeCaja ? textos.desdeCajaSub : textos.sub}
      verbo={monto > 0 ? `${textos.guardar} de ${formatearPesos(monto)}` : textos.guardar}
      icono={IconPlus}
      alGuardar={guardar}
      falta={falta}
      sePierde={hayCaptura && `Lo que escribiste de este ${modo} se pierde.`}
    >
      <Columnas>
        <Columna>
          <Pregunta titulo="¿Cuánto?">
            <CampoDinero
              className="input-lg"
              aria-label="Cuánto"
              value={borrador.monto}
              onChange={(e) => cambiar({ monto: e.target.value })}
            />
          </Pregunta>
          <Pregunta titulo={textos.deQue}>
            <Chips
              nombre={textos.deQue}
              opciones={textos.categorias.map((c) => ({ id: c, titulo: c }))}
              elegida={borrador.categoria}
              alElegir={(categoria) => cambiar({ categoria })}
            />
          </Pregunta>
          <Pregunta titulo="Descripción" nota="opcional, pero ayuda a acordarse">
            <input
              className="input"
              aria-label="Descripción"
              placeholder={textos.placeholder}
              value={borrador.descripcion}
              onChange={(e) => cambiar({ descripcion: e.target.value })}
            />
          </Pregunta>
        </Columna>
        {!desdeCaja && (
          <Columna>
            <CuandoYConQue
              borrador={borrador}
              cambiar={cambiar}
              textos={textos}
              preguntaPorElCajon={lectura.preguntaPorElCajon}
            />
          </Columna>
        )}
        {desdeCaja && modo === 'gasto' && (
          <Columna>
            {monto > 0 ? (
              <OrigenDelDinero
                total={monto}
                enCaja={lectura.enCaja}
                origen={borrador.origen}
                onChange={(origen) => cambiar({ origen })}
              />
            ) : (
              <p className="gi-nota">Escribe cuánto y aquí dices con qué dinero se paga.</p>
            )}
          </Columna>
        )}
        <Columna titulo="Así queda">
          <AsiQueda clase={modo} borrador={borrador} lectura={lectura} desdeCaja={desdeCaja} />
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}

/**
 * The ids are the values that borrador.tipo takes, and CuandoYConQue compares against 'recurrente'
 * to choose which questions to show.
 */
const TIPOS: readonly Chip<Borrador['tipo']>[] = [
  { id: 'unico', titulo: 'De una vez' },
  { id: 'recurrente', titulo: 'Se repite' },
];

/**
 * Adapts the value and label pairs of the rules to the id and titulo that Chips expects. Keeping T
 * as the literal type lets alElegir hand back a valid frequency or method instead of a plain
 * string.
 */
const enChips = <T extends string>(lista: readonly { value: T; label: string }[]) =>
  lista.map(({ value, label }) => ({ id: value, titulo: label }));

interface PropiedadesDeCuando {
  borrador: Borrador;
  /**
   * Takes just the fields that change, as in { tipo: 'unico' }, and leaves the merging to the
   * owner of the draft.
   */
  cambiar: (cambios: Partial<Borrador>) => void;
  textos: (typeof TEXTOS_GASTO_INGRESO)[GastoOIngreso];
  /**
   * Comes from leerBorrador, so the rule about when the drawer question applies stays out of the
   * drawing code.
   */
  preguntaPorElCajon: boolean;
}

/**
 * Asks when the money moved and how, in two branches. A recurrent record asks for frequency and
 * start date; a single one asks for its date, its method and, if the reading requires it, whether
 * it was today's cash. That last answer has three states: null leaves both chips unselected, true
 * selects 'si' and false selects 'no'. Treating null as false would show an answer nobody gave.
 */
const CuandoYConQue = ({ borrador, cambiar, textos, preguntaPorElCajon }: PropiedadesDeCuando) => (
  <>
    <Pregunta titulo="¿Es de una vez o se repite?">
      <Chips
        nombre="¿Es de una vez o se repite?"
        opciones={TIPOS}
        elegida={borrador.tipo}
        alElegir={(tipo) => cambiar({ tipo })}
      />
    </Pregunta>
    {borrador.tipo === 'recurrente' ? (
      <>
        <Pregunta titulo="¿Cada cuánto?">
          <Chips
            nombre="¿Cada cuánto?"
            opciones={enChips(FRECUENCIAS)}
            elegida={borrador.frecuencia}
            alElegir={(frecuencia) => cambiar({ frecuencia })}
          />
        </Pregunta>
        <Dia
          nombre="Desde cuándo"
          valor={borrador.fechaInicio}
          alElegir={(fechaInicio) => cambiar({ fechaInicio })}
        />
      </>
    ) : (
      <>
        <Dia
          nombre={textos.cuando}
          valor={borrador.fechaRegistro}
          alElegir={(fechaRegistro) => cambiar({ fechaRegistro })}
        />
        <Pregunta titulo={textos.metodo}>
          <Chips
            nombre={textos.metodo}
            opciones={enChips(METODOS_GASTO)}
            elegida={borrador.metodoPago}
            alElegir={(metodoPago) => cambiar({ metodoPago })}
          />
        </Pregunta>
        {preguntaPorElCajon && (
          <Pregunta titulo={textos.delCajon} pide>
            <Chips
              nombre={textos.delCajon}
              opciones={[
                { id: 'si', titulo: textos.efectivoHoy },
                { id: 'no', titulo: textos.otroDinero },
              ]}
              elegida={borrador.enEfectivoHoy === null ? null : borrador.enEfectivoHoy ? 'si' : 'no'}
              alElegir={(respuesta) => cambiar({ enEfectivoHoy: respuesta === 'si' })}
            />
          </Pregunta>
        )}
      </>
    )}
  </>
);

interface PropiedadesDeDia {
  nombre: string;
  valor: string;
  /**
   * Receives the day as a string key, the same form in which valor arrives, so the draft can store
   * it without converting it.
   */
  alElegir: (clave: string) => void;
}

/**
 * Shared by the start date of a recurrent record and the date of a single one, so both questions
 * look and behave the same.
 */
const Dia = ({ nombre, valor, alElegir }: PropiedadesDeDia) => (
  <Campo label={nombre}>
    <CampoDia value={valor} alElegir={alElegir} />
  </Campo>
);
