/*
 * Asks what a return needs: the product, the quantity, where the goods go and whatever that
 * destination brings with it. The follow-up questions are defined once and used in two ways:
 * opened one after another inside the destination step, or as steps of their own when the
 * destination was known beforehand. SIGUEN decides which ones belong to each destination. Amounts
 * and products are judged on the derived values, the same ones the run uses, so a question counts
 * as answered only when its answer can be used.
 */
import type { ReactNode } from 'react';
import type { DevolucionSencilla } from '../../base/tipos/devoluciones.ts';
import { MOTIVOS_DEVOLUCION_BREVES } from '../../reglas/productos/motivosBreves.datos.ts';
import { faltaPrecio } from '../../reglas/ventas/mostrador.ts';
import { ElegirProducto } from '../../ui/compartido/guiado/campos/Buscadores.tsx';
import { ElegirTexto, ElegirUna, type OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import { AvisoDePaso } from '../../ui/compartido/guiado/campos/Lineas.tsx';
import { PreguntaAparte } from '../../ui/compartido/guiado/campos/PreguntaAparte.tsx';
import { CampoDecimal, CampoPesos } from '../../ui/compartido/guiado/campos/Textos.tsx';
import { textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import type { PasoFlujo, PropiedadesDePaso } from '../../ui/compartido/guiado/tipos.ts';
import { AvisoDeCantidad } from './AvisoDeCantidad.tsx';
import type { DatosDevolucionGuiada, DevolucionDerivada } from './devolucion.ts';
import { QueProducto } from './QueProducto.tsx';

type Datos = DatosDevolucionGuiada;
type Paso = PropiedadesDePaso<Datos, DevolucionDerivada>;

/**
 * The ids are what destino stores, and the summary looks up titulo here to say what happens with
 * the goods.
 */
export const DESTINOS_DEVOLUCION: readonly OpcionGuiada<DevolucionSencilla['destino']>[] = [
  {
    id: 'merma',
    titulo: 'Ya no se puede vender',
    detalle: 'Viene roto o echado a perder: se va a la basura',
  },
  { id: 'stock', titulo: 'Regresa al estante', detalle: 'Está bueno y se puede volver a vender' },
  { id: 'cambio', titulo: 'Se lo cambia por otro', detalle: 'No quiere su dinero: se lleva otra cosa' },
];

/** Lo que se pregunta según lo que pase con lo devuelto: en su propio paso, o junto a la respuesta que lo trae. */
interface Pregunta {
  id: string;
  titulo: string;
  ayuda: string;
  /**
   * Looks only at the answers and the derived values, so the same check serves the question's own
   * step, the destination step and aLaVista.
   */
  completo: (datos: Datos, d: DevolucionDerivada) => boolean;
  Campo: (paso: Paso) => ReactNode;
}

/**
 * Draws a question inside another step and hands it the whole paso, so its answers land in the
 * same datos as those of the step around it.
 */
const Aparte = ({ pregunta: { titulo, ayuda, Campo }, paso }: { pregunta: Pregunta; paso: Paso }) => (
  <PreguntaAparte titulo={titulo} ayuda={ayuda}>
    <Campo {...paso} />
  </PreguntaAparte>
);

const MOTIVO: Pregunta = {
  id: 'motivo',
  titulo: '¿Por qué ya no sirve?',
  ayuda: 'Se apunta en la merma.',
  // A reason made only of spaces does not count; ejecutar trims it in the same way before
  // recording it.
  completo: ({ motivo }) => motivo.trim() !== '',
  Campo: ({ datos, set }) => (
    <ElegirTexto
      valores={MOTIVOS_DEVOLUCION_BREVES}
      valor={datos.motivo}
      onElegir={(motivo) => set({ motivo })}
    />
  ),
};

const DINERO: Pregunta = {
  id: 'dinero',
  titulo: '¿Le devolviste su dinero?',
  ayuda:
    'Si sí, sale del cajón y queda en el corte. Si todavía lo debe, haz la devolución con su ticket: así baja su deuda.',
  // "No" is enough by itself. "Yes" needs an amount above zero that is not too much: 2 Refresco at
  // $18 with monto left blank give 36 and pass, while a product without a price gives 0 and waits
  // for a typed amount. Before any answer monto is 0, so null does not pass.
  completo: ({ devolvioDinero }, { monto, deMas }) => devolvioDinero === false || (monto > 0 && !deMas),
  // deMas takes the place of corto because it blocks the question, whereas a drawer that looks
  // short is only a warning.
  Campo: ({ datos, set, d: { sugerido, deMas, corto } }) => (
    <>
      <ElegirUna
        columnas={2}
        valor={datos.devolvioDinero === null ? null : datos.devolvioDinero ? 'si' : 'no'}
        onElegir={(respuesta) => set({ devolvioDinero: respuesta === 'si' })}
        opciones={[
          { id: 'si', titulo: 'Sí, se lo devolví', detalle: 'Sale del cajón' },
          { id: 'no', titulo: 'No', detalle: 'Solo se registra el producto' },
        ]}
      />
      {datos.devolvioDinero && (
        <CampoPesos
          foco
          clave="monto"
          etiqueta="Cuánto le devolviste"
          placeholder={textoDe(sugerido)}
          datos={datos}
          set={set}
        />
      )}
      {deMas ? <AvisoDePaso alto>{deMas}</AvisoDePaso> : corto && <AvisoDePaso>{corto}</AvisoDePaso>}
    </>
  ),
};

const NUEVO: Pregunta = {
  id: 'nuevo',
  titulo: '¿Qué se llevó a cambio?',
  ayuda: 'El producto y cuánto.',
  // nNuevo is 0 when there is no product and when the quantity cannot be used, so one comparison
  // covers both.
  completo: (_, { nNuevo }) => nNuevo > 0,
  // The quantity appears only once the product is resolved, since AvisoDeCantidad needs that
  // product to judge what was typed.
  Campo: ({ datos, set, ctx, d: { nuevo } }) => (
    <>
      <ElegirProducto clave="cambioProductoId" ctx={ctx} datos={datos} set={set} />
      {nuevo && (
        <CampoDecimal
          foco
          clave="cambioCantidad"
          etiqueta="Cuánto se llevó"
          placeholder="1"
          propone
          datos={datos}
          set={set}
        />
      )}
      {nuevo && <AvisoDeCantidad escrito={datos.cambioCantidad} producto={nuevo} />}
    </>
  ),
};

const CAMBIO: Pregunta = {
  id: 'cambio',
  titulo: '¿Por qué se lo cambiaste?',
  ayuda: 'Por uno igual no mueve nada; por otro producto se ajusta la diferencia.',
  // An identical piece needs nothing more. Any other state depends on NUEVO, and because nuevo is
  // derived only for 'otro', an unanswered tipoCambio stays incomplete.
  completo: (datos, d) => datos.tipoCambio === 'igual' || NUEVO.completo(datos, d),
  Campo: (paso) => (
    <>
      <ElegirUna
        columnas={2}
        valor={paso.datos.tipoCambio}
        onElegir={(tipoCambio) => paso.set({ tipoCambio })}
        opciones={[
          { id: 'igual', titulo: 'Por uno igual', detalle: 'Otra pieza del mismo' },
          { id: 'otro', titulo: 'Por otro producto', detalle: 'Se ajusta lo que falte o sobre' },
        ]}
      />
      {paso.datos.tipoCambio === 'otro' && <Aparte pregunta={NUEVO} paso={paso} />}
    </>
  ),
};

/**
 * The order of each list is the order in which the questions open. NUEVO is missing from 'cambio'
 * because CAMBIO draws it and checks it itself.
 */
const SIGUEN: Readonly<Record<DevolucionSencilla['destino'], readonly Pregunta[]>> = {
  merma: [MOTIVO, DINERO],
  stock: [DINERO],
  cambio: [CAMBIO],
};

const siguen = ({ destino }: Datos): readonly Pregunta[] => (destino ? SIGUEN[destino] : []);

/** De una en una: la que sigue sale al contestar la anterior. */
function aLaVista({ datos, d }: Paso): readonly Pregunta[] {
  const preguntas = siguen(datos);
  // Shows the answered questions plus the first unanswered one. For 'merma' without a motivo the
  // index is 0 and only MOTIVO is shown; with a motivo it is 1 and DINERO joins it; with both
  // answered it is -1 and the whole list stays in view.
  const falta = preguntas.findIndex((pregunta) => !pregunta.completo(datos, d));
  return falta < 0 ? preguntas : preguntas.slice(0, falta + 1);
}

export const PASOS_DEVOLUCION: readonly PasoFlujo<Datos, DevolucionDerivada>[] = [
  {
    id: 'producto',
    titulo: '¿Qué te devolvieron?',
    ayuda: 'El producto que el cliente trajo de vuelta.',
    // An id that matches no product leaves p null, so the question is still asked.
    aplica: (_, { p }) => !p,
    completo: (_, { p }) => p !== null,
    Campo: QueProducto,
  },
  {
    id: 'cantidad',
    titulo: '¿Cuántos?',
    ayuda: 'Cuántas piezas (o kilos) trajo.',
    // n is 0 for a missing quantity and also for one that does not suit the product, so 1.5 of
    // Refresco is asked again.
    aplica: (_, { n }) => n <= 0,
    completo: (_, { n }) => n > 0,
    Campo: ({ datos, set, d: { p } }) => (
      <>
        <CampoDecimal
          foco
          clave="cantidad"
          etiqueta="Cantidad"
          placeholder="1"
          propone
          datos={datos}
          set={set}
        />
        <AvisoDeCantidad escrito={datos.cantidad} producto={p} />
      </>
    ),
  },
  {
    id: 'destino',
    titulo: '¿Qué pasa con lo que trajo?',
    ayuda: 'De esto depende si vuelve al inventario o se apunta como pérdida.',
    aplica: ({ destino }) => destino === null,
    // destino is tested separately because every() is true for an empty list, and without that
    // test the step would be complete before any choice.
    completo: (datos, d) => datos.destino !== null && siguen(datos).every((otra) => otra.completo(datos, d)),
    // Choosing another destino does not clear the earlier follow-up answers; derivar and ejecutar
    // leave out those that no longer apply.
    Campo: (paso) => (
      <>
        <ElegirUna
          valor={paso.datos.destino}
          onElegir={(destino) => paso.set({ destino })}
          opciones={DESTINOS_DEVOLUCION}
        />
        {aLaVista(paso).map((pregunta) => (
          <Aparte key={pregunta.id} pregunta={pregunta} paso={paso} />
        ))}
      </>
    ),
  },
  // Con lo que pasa ya dicho, cada una es su propio paso.
  {
    ...MOTIVO,
    // Written after the spread, which brings everything but aplica. It is false while destino is
    // null, when the destination step opens this question itself.
    aplica: (datos, d) => datos.destino === 'merma' && !MOTIVO.completo(datos, d),
  },
  {
    ...DINERO,
    aplica: ({ destino, devolvioDinero, monto }, { p, deMas }) => {
      // De lo que no tiene precio no se sabe cuánto se devolvió.
      const sinMonto = devolvioDinero === true && !monto && p !== null && faltaPrecio(p);
      // Asked when there is no answer yet, when a product without a price lacks an amount, or when
      // the amount is too high. For 2 Refresco at $18, "yes" without an amount is taken as $36 and
      // brings no question. The check on destino keeps this out of exchanges, where a leftover
      // devolvioDinero has no effect.
      return (
        (destino === 'merma' || destino === 'stock') &&
        (devolvioDinero === null || sinMonto || deMas !== null)
      );
    },
  },
  {
    ...CAMBIO,
    // Looks at tipoCambio alone, not at CAMBIO.completo: with 'otro' already said, only the
    // replacement is missing, and the next step asks for it without repeating this choice.
    aplica: ({ destino, tipoCambio }) => destino === 'cambio' && tipoCambio === null,
  },
  {
    ...NUEVO,
    aplica: (datos, d) =>
      datos.destino === 'cambio' && datos.tipoCambio === 'otro' && !NUEVO.completo(datos, d),
  },
];
