/*
 * Draws the full settings group for the receipt printer, from the switch that enables it to the
 * buttons that recognise and test it. Settings are read with useAjustesAparatos and changed
 * through `ajustar`, while `hallados`, the result of a device search, is passed on to the
 * connection block. What queFaltaAlAparato finds missing goes to the accents row and the recognise
 * row, which hand it to their buttons. Whether Windows draws the receipt also matters: it hides
 * the paper question and gives the accents sheet a reason of its own.
 */
import type { HallazgoAparatos } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesTicketera as Ajustes,
  ajustarAparato,
  CONEXIONES_TICKETERA,
  dibujaWindows,
  imprimirPaginasPrueba,
  leerAjustesAparatos,
  OPCIONES_PAGINA,
  OPCIONES_PAPEL,
  queFaltaAlAparato,
  reconocerTicketera,
  useAjustesAparatos,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../../componentes/controles/Ajustes.tsx';
import { Interruptor } from '../../../componentes/controles/Interruptor.tsx';
import { Selector } from '../../../componentes/controles/Selector.tsx';
import { ImprimirAlCobrar, MensajeAlPie } from './AlCobrarAparatos.tsx';
import { ConexionDeTicketera } from './ConexionDeTicketera.tsx';
import { OpcionesAparato } from './controles.tsx';
import { fraseDeReconocimiento } from './frases.ts';
import { ProbarTicketera } from './ProbarTicketera.tsx';
import { BotonConNota, ResultadoDePrueba } from './pruebas.tsx';

/**
 * Fixes the device name and takes a partial change, so a control can save one field, or several
 * that belong together, in a single call.
 */
const ajustar = (cambios: Partial<Ajustes>) => ajustarAparato('ticketera', cambios);

const AYUDA = (
  <>
    <p>
      Sirve casi cualquier impresora térmica de tickets (las que dicen ESC/POS: Epson, Bixolon, Star, Xprinter
      y las genéricas de 58 y 80 mm).
    </p>
    <p>
      <strong>USB:</strong> instálala primero en Windows con el disco o el instalador que trae; aquí aparecerá
      en la lista. <strong>Red:</strong> necesita la dirección que tiene en tu red (viene en la hoja que
      imprime al encenderla con el botón apretado). <strong>Bluetooth:</strong> emparéjala primero en Windows;
      aparecerá como un puerto COM.
    </p>
  </>
);

/** Todo lo de la ticketera, para quien sabe lo que busca. */
export function AjustesTicketera({ hallados }: { hallados: HallazgoAparatos | null }) {
  // The whole settings object is kept, not just `ticketera`, because queFaltaAlAparato needs it
  // together with the name of the device.
  const ajustes = useAjustesAparatos();
  const { ticketera } = ajustes;
  // Nothing past the first switch is drawn while the printer is off. The paper question is also
  // left out when dibujaWindows is true; the stored `estado` is not touched by that, so the row
  // comes back with its earlier value if the drawing mode changes.
  return (
    <GrupoDeAjustes titulo="Ticketera" ayuda={AYUDA}>
      <FilaDeAjuste titulo="Usar una ticketera" sub="Imprime el ticket de tus ventas">
        <Interruptor
          etiqueta="Usar una ticketera"
          on={ticketera.activa}
          onChange={(activa) => ajustar({ activa })}
        />
      </FilaDeAjuste>
      {ticketera.activa && (
        <>
          <FilaDeAjuste titulo="Cómo está conectada" apilado>
            <OpcionesAparato
              nombre="Cómo está conectada la ticketera"
              opciones={CONEXIONES_TICKETERA}
              valor={ticketera.conexion}
              alElegir={(conexion) => ajustar({ conexion })}
              tres
            />
          </FilaDeAjuste>
          <ConexionDeTicketera ticketera={ticketera} hallados={hallados} />
          <FilaDeAjuste titulo="Ancho del papel" apilado>
            <OpcionesAparato
              nombre="Ancho del papel"
              opciones={OPCIONES_PAPEL}
              valor={ticketera.papel}
              alElegir={(papel) => ajustar({ papel })}
              tres
            />
          </FilaDeAjuste>
          <ImprimirAlCobrar />
          <LetrasYAcentos ticketera={ticketera} falta={queFaltaAlAparato('ticketera', ajustes)} />
          {!dibujaWindows(ticketera) && (
            <FilaDeAjuste
              titulo="Preguntarle si tiene papel"
              sub="Antes de cada ticket: si no tiene papel o la tapa está abierta, se dice en vez de perderlo"
              ayuda="Tarvi le pregunta su estado a la ticketera antes de mandarle el ticket. Si no contesta (muchas genéricas no lo hacen), imprime igual y deja de preguntarle. Apágalo solo si con esto algo sale mal."
            >
              <Interruptor
                etiqueta="Preguntarle si tiene papel"
                on={ticketera.estado}
                onChange={(estado) => ajustar({ estado })}
              />
            </FilaDeAjuste>
          )}
          <FilaDeAjuste titulo="Cortar el papel" sub="Apágalo si tu ticketera no tiene cortador">
            <Interruptor
              etiqueta="Cortar el papel"
              on={ticketera.cortar}
              onChange={(cortar) => ajustar({ cortar })}
            />
          </FilaDeAjuste>
          <MensajeAlPie />
          <Reconocer ticketera={ticketera} falta={queFaltaAlAparato('ticketera', ajustes)} />
          <ProbarTicketera />
        </>
      )}
    </GrupoDeAjustes>
  );
}

/**
 * Shared by the two rows below that send something to the printer. The parent works out `falta`
 * for both from the same settings, and null means there is no missing setting to report.
 */
interface ConFalta {
  ticketera: Ajustes;
  /** Lo que le falta a la ticketera para usarse. */
  falta: string | null;
}

/**
 * `pagina` and `acentos` are saved together so they cannot disagree: 'ascii' turns accents off and
 * any other table turns them on. For the sheet button, a missing setting comes first; with `falta`
 * null, the reason becomes the Windows one if Windows draws the receipt, and null otherwise. The
 * order matters, because the Windows message would say nothing useful about a printer that is not
 * set up yet.
 */
const LetrasYAcentos = ({ ticketera, falta }: ConFalta) => (
  <FilaDeAjuste
    titulo="Letras y acentos"
    sub="Si salen símbolos raros, imprime la hoja de acentos y elige el renglón que se lee bien"
    ayuda="Cada ticketera trae varias tablas de letras. La hoja de acentos escribe la misma frase con cada una: elige aquí la que salió bien. «Sin acentos» se lee en cualquiera."
    apilado
  >
    <div className="apa-botones">
      <Selector
        etiqueta="Letras y acentos"
        value={ticketera.pagina}
        opciones={OPCIONES_PAGINA.map(({ id, nombre }) => ({ value: id, label: nombre }))}
        ancho={260}
        onChange={(pagina) => ajustar({ pagina: pagina as Ajustes['pagina'], acentos: pagina !== 'ascii' })}
      />
      <BotonConNota
        boton="Hoja de acentos"
        haciendo="Imprimiendo…"
        falta={
          falta ??
          (dibujaWindows(ticketera)
            ? 'Con el ticket dibujado por Windows los acentos los pone Windows.'
            : null)
        }
        accion={imprimirPaginasPrueba}
        bien={() => 'Se mandó la hoja. Elige la tabla del renglón que se lee bien.'}
      />
    </div>
  </FilaDeAjuste>
);

function Reconocer({ ticketera, falta }: ConFalta) {
  // Wraps the recognition so that ResultadoDePrueba gets one of two shapes: the failed answer
  // exactly as it came, or `ok: true` with a phrase ready to show. That is why `bien` has nothing
  // to do but return `frase`.
  const reconocer = async () => {
    // Read before asking, and so before the speed is saved below: fraseDeReconocimiento takes the
    // earlier settings as its second argument. It reads the store at click time rather than using
    // the `ticketera` of the render.
    const antes = leerAjustesAparatos().ticketera;
    const respuesta = await reconocerTicketera();
    // A failure leaves here before anything is saved, so an unsuccessful search keeps the speed
    // that was set.
    if (!respuesta.ok) return respuesta;
    // Just the serial answer leads to a speed being saved. With 9600 in the settings and an answer
    // of 19200, 19200 is stored; on the other routes the settings stay as they are.
    if (respuesta.via === 'serie') ajustar({ baudios: respuesta.baudios });
    return { ok: true as const, frase: fraseDeReconocimiento(respuesta, antes) };
  };
  return (
    <ResultadoDePrueba
      titulo="Reconocer la ticketera"
      sub={
        ticketera.conexion === 'serie'
          ? 'Busca su velocidad y le pregunta su nombre y si tiene papel. Al buscar puede salir un renglón de símbolos'
          : 'Le pregunta su nombre y si tiene papel'
      }
      boton="Reconocer"
      haciendo="Preguntando…"
      falta={falta}
      accion={reconocer}
      bien={({ frase }) => frase}
    />
  );
}
