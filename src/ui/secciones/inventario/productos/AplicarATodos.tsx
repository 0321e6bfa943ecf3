/*
 * Draws the row that fills all the lines of a batch from one rule, and works out the text for each
 * product. The window owns the rule and the written lines: typing goes up through `ponerRegla`,
 * and pressing the button or Enter sends the computed texts through `alEscribir`. Nothing is saved
 * here; the texts land in the lines, where they can still be corrected one by one.
 */
import { leerNumero } from '../../../../base/dinero.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import {
  type AccionDeLote,
  aplicarCambioDeLote,
  type ModoDeCambio,
  modosDeCambio,
} from '../../../../reglas/productos/edicionDeVarios.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Entrada } from '../../../componentes/controles/Campo.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { CampoDinero } from '../../../componentes/dinero/CampoDinero.tsx';

/**
 * The starting rule, and also the type of any other rule. The cast widens `modo` to every mode;
 * without it the type would admit only 'igual'.
 */
export const MISMO_VALOR = { modo: 'igual' as ModoDeCambio, valor: '' };

interface Propiedades {
  accion: AccionDeLote;
  productos: readonly Producto[];
  /** Lo tiene la ventana: al volver de agregar productos sigue siendo la misma regla. */
  regla: typeof MISMO_VALOR;
  ponerRegla: (regla: typeof MISMO_VALOR) => void;
  /** Lo que queda escrito en cada renglón, por producto. */
  alEscribir: (textos: ReadonlyMap<string, string>) => void;
}

/**
 * In these modes the value is a percentage even when the action is about money, so the field
 * becomes a plain number with a % sign. With 'igual' on a price, the money field is used instead.
 */
const EN_PORCIENTO: readonly ModoDeCambio[] = ['masPct', 'menosPct', 'margen'];

/** Llena todos los renglones con una misma regla: el mismo precio, diez por ciento más, a un margen. */
export function AplicarATodos({ accion, productos, regla, ponerRegla, alEscribir }: Propiedades) {
  const toast = useStore((t) => t.toast);
  const modos = modosDeCambio(accion);
  const { modo, valor } = regla;
  // An empty or unreadable value gives null, which disables the button and also stops `aplicar`,
  // since Enter reaches it without going through the button.
  const sePuede = leerNumero(valor) !== null;

  const aplicar = () => {
    if (!sePuede) return;
    // Holds only the products the rule could be applied to, so its size tells how many were left
    // out.
    const textos = new Map<string, string>();
    for (const producto of productos) {
      // The result is text, the same as if it had been typed in the line. Raising 10 by 10 %
      // writes 11, while a product priced at 0 gives null and its line is left as it was.
      const texto = aplicarCambioDeLote({ accion: accion.id, ...regla }, producto);
      if (texto !== null) textos.set(producto.id, texto);
    }
    alEscribir(textos);
    // With three products and one of them without a price, two texts come out and 3 - 2 = 1, so
    // the singular notice is shown.
    const fuera = productos.length - textos.size;
    if (fuera === 1) toast('A 1 producto no se le pudo aplicar: revísalo en la lista.', 'bad');
    if (fuera > 1) toast(`A ${fuera} productos no se les pudo aplicar: revísalos en la lista.`, 'bad');
  };
  // Shared by both kinds of field, so switching between money and percentage keeps the value, the
  // label and the handler.
  const campo = {
    'aria-label': 'Valor para todos',
    'data-puede-faltar': '',
    step: 'any',
    value: valor,
    onChange: ({ target }: { target: { value: string } }) => ponerRegla({ modo, valor: target.value }),
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
    <div
      className="lote-a-todos"
      role="group"
      aria-labelledby="lote-a-todos"
      // Antes de que Enter pase al primer renglón.
      onKeyDownCapture={(evento) => {
        // Only Enter pressed inside an input applies the rule; from any other element it goes on
        // as usual.
        if (evento.key !== 'Enter' || !(evento.target instanceof HTMLInputElement)) return;
        // The default is cancelled even when the value cannot be read and nothing is applied.
        evento.preventDefault();
        aplicar();
      }}
    >
      <span id="lote-a-todos" className="field-etiqueta">
        A todos
      </span>
      {modos.length > 1 && (
        <Selector
          ancho={150}
          etiqueta="Cómo cambia"
          value={modo}
          onChange={(id) => ponerRegla({ modo: id as ModoDeCambio, valor })}
          opciones={modos.map(({ id, titulo }) => ({ value: id, label: titulo }))}
        />
      )}
      {accion.a === 'dinero' && !EN_PORCIENTO.includes(modo) ? (
        <CampoDinero {...campo} />
      ) : (
        <Entrada type="number" min={0} sufijo={accion.a === 'dinero' ? '%' : undefined} {...campo} />
      )}
      <Boton disabled={!sePuede} onClick={aplicar}>
        Aplicar a todos
      </Boton>
    </div>
  );
}
