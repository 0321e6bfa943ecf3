/*
 * Lets the user pick a past day, by calendar or by typing a date, and note what was sold and
 * earned on it. Both routes end in the same choosing function, which checks the day, sets the
 * message and moves the calendar, the field and the form together. Typed figures are held as a
 * capture tied to the chosen day and its saved values, and unsaved ones make leaving ask first.
 * The form sends them to the store and reports back through callbacks. Where the cursor lands
 * depends on whether the date is being typed.
 */
import { type FormEvent, useMemo, useRef, useState } from 'react';
import { claveDia, diaEscrito, diaLocal, fechaDeClaveDia, sumarDias } from '../../../base/fechas.ts';
import { escribirPesos, fechaConDiaYAnio, formatearPesos } from '../../../base/formatos.ts';
import {
  type CifrasDeUnDia,
  cifrasPreviasPorDia,
  revisarDiaPrevio,
} from '../../../reglas/caja/cifrasPrevias.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Mes } from '../../compartido/periodo/Mes.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';
import { type Poner, useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { useSalir } from '../../componentes/ventanas/useSalir.tsx';
import './CalendarioCifrasPrevias.css';

interface Mensaje {
  texto: string;
  malo?: boolean;
}

/**
 * Kept as text while being typed, so a half-written amount is not forced into a number; the
 * strings go to the store as they are.
 */
interface CifrasEscritas {
  vendido: string;
  ganancia: string;
}

/**
 * Gives a day's starting contents for the fields: its saved figures written as pesos, or two
 * blanks if it has none.
 */
const comoSeEscriben = (cifras?: CifrasDeUnDia): CifrasEscritas => ({
  vendido: cifras ? escribirPesos(cifras.vendido) : '',
  ganancia: cifras ? escribirPesos(cifras.ganancia) : '',
});

/** Mientras se teclea el año, el campo pasa por fechas de la Edad Media. */
const PRIMERA_FECHA = '2000';

/**
 * The first day of the month, which is how the calendar is told what month to show.
 */
const mesDe = (dia: Date) => diaLocal(dia.getFullYear(), dia.getMonth(), 1);

/** Elige un día de antes de Tarvi y apunta lo que se vendió. */
export function CalendarioCifrasPrevias({ open, onClose }: { open: boolean; onClose: () => void }) {
  const { cifrasPrevias, diasDeVenta, oculta } = useStore((t) => ({
    cifrasPrevias: t.cifrasPrevias,
    diasDeVenta: t.diasDeVenta,
    oculta: t.oculta,
  }));
  const apuntados = useMemo(() => cifrasPreviasPorDia(cifrasPrevias), [cifrasPrevias]);
  // Returns null when the day can be noted and otherwise the reason it cannot. The date is taken
  // at each call, so an editor left open past midnight judges by the new day.
  const revisar = (clave: string) => revisarDiaPrevio(clave, { ...diasDeVenta, ahora: new Date() });

  const ayer = sumarDias(new Date(), -1);
  // Opens on yesterday's month, not today's: on 1 March it shows February, where the latest
  // selectable day is.
  const [mes, setMes] = useState(() => mesDe(ayer));
  // Yesterday is preselected only if nothing prevents noting it. Otherwise no day is chosen, and
  // the form gives way to an invitation to pick one.
  const [elegido, setElegido] = useState(() => (revisar(claveDia(ayer)) ? null : claveDia(ayer)));
  const [escrita, setEscrita] = useState(elegido ?? '');
  const [mensaje, setMensaje] = useState<Mensaje | null>(null);

  const guardadas = apuntados.get(elegido ?? '');
  // Si otra computadora las corrige, los campos se llenan otra vez.
  const cuales = JSON.stringify([elegido, guardadas]);
  // The first argument identifies the capture: another day or a change in the saved figures makes
  // it a different one, filled from guardadas. While the modal is closed it is false.
  const [cifras, poner, { hayCaptura, proponer }] = useCaptura(open && cuales, () =>
    comoSeEscriben(guardadas),
  );
  // The question exists only while there is something unsaved. The modal uses salir for closing,
  // and the question itself is rendered beside the modal.
  const [salir, pregunta] = useSalir(hayCaptura && 'Lo que escribiste de ese día se pierde.');

  // Elegido el día, lo que sigue es escribir; salvo que la fecha se esté tecleando.
  const [tecleaFecha, setTecleaFecha] = useState(false);
  const fecha = useRef<HTMLInputElement>(null);
  // Common path for a click on the calendar and a typed date. A key that is not a date changes
  // nothing, so the previous choice survives half-typed input.
  const elegir = (clave: string) => {
    const dia = fechaDeClaveDia(clave);
    if (!dia) return;
    const motivo = revisar(clave);
    // Set before the possible exit below, so that a refused day is explained. An accepted day
    // clears the earlier message.
    setMensaje(motivo ? { texto: motivo, malo: true } : null);
    // A day that can no longer be noted still opens if it already has figures, so they can be seen
    // or removed. The form then receives the reason and disables saving.
    if (motivo && !apuntados.has(clave)) return;
    setMes(mesDe(dia));
    setElegido(clave);
    setEscrita(clave);
  };

  return (
    <>
      <Modal
        open={open}
        onClose={onClose}
        salir={salir}
        wide
        title="Ponte al corriente"
        sub="Apunta lo que vendiste los días en que todavía no cobrabas con Tarvi. Así tus reportes y comparaciones arrancan completos desde el primer día."
      >
        <div className="ponte-editor">
          <section>
            <Mes
              mes={mes}
              alCambiarMes={setMes}
              ultimo={new Date()}
              estadoDe={(_, clave) => {
                // Applies to each cell the same rule as elegir: it is disabled only when there is
                // a reason against it and it has no figures.
                const motivo = revisar(clave);
                // The saved figures of this cell's day, hiding the outer name, which holds what is
                // being typed for the chosen day.
                const cifras = apuntados.get(clave);
                return {
                  elegido: clave === elegido,
                  extremo: clave === elegido,
                  apuntado: cifras !== undefined,
                  disabled: motivo !== null && !cifras,
                  ayuda:
                    motivo ??
                    (cifras
                      ? `Apuntado: ${oculta(formatearPesos(cifras.vendido))} vendidos`
                      : 'Sin cifras: apúntalas'),
                };
              }}
              alElegir={(_, clave) => elegir(clave)}
            />
            <p className="ponte-leyenda">
              <i /> Día ya apuntado. Solo puedes elegir días pasados sin actividad en Tarvi.
            </p>
            <Campo label="Ir a una fecha anterior">
              <input
                ref={fecha}
                className="input ponte-fecha"
                type="date"
                max={claveDia(ayer)}
                value={escrita}
                onFocus={() => setTecleaFecha(true)}
                onBlur={() => {
                  // Together with the choice below this decides the focus: the form that appears
                  // for the new day is told it may take the cursor, as the date is no longer being
                  // typed.
                  setTecleaFecha(false);
                  // Years below the limit wait until the field is left, when diaEscrito interprets
                  // them. Later dates were already chosen while typing.
                  if (escrita < PRIMERA_FECHA) elegir(diaEscrito(escrita));
                }}
                onChange={({ target }) => {
                  // The field follows the keys even when no day is chosen from them; otherwise
                  // React would put the old text back.
                  setEscrita(target.value);
                  // ISO dates with four-digit years compare correctly as text. Typing 2026 passes
                  // through 0002, 0020 and 0202, all below "2000", and only the full year chooses
                  // a day.
                  if (target.value >= PRIMERA_FECHA) elegir(target.value);
                }}
                onKeyDown={(evento) => {
                  if (evento.key !== 'Enter' || !escrita) return;
                  // Abriría el calendario, y lo vendido, que se teclea después, cambiaría la fecha.
                  evento.preventDefault();
                  // If the typed day is already chosen, the form is on screen and its first field
                  // gets the focus directly. If not, as with 0026-10-15, leaving the field
                  // triggers onBlur, which chooses the day and lets the new form focus itself.
                  const suyo = evento.currentTarget;
                  if (diaEscrito(escrita) !== elegido) suyo.blur();
                  else
                    suyo
                      .closest('.ponte-editor')
                      ?.querySelector<HTMLInputElement>('.ponte-cifras input')
                      ?.focus();
                }}
              />
            </Campo>
          </section>
          <section>
            <p className="ponte-consejo">
              <strong>
                Te recomendamos empezar a cobrar con Tarvi cuando ya tengas dados de alta todos los productos
                de tu tienda
              </strong>
              : así cada venta descuenta su inventario desde el primer día. Los días que vendas sin el
              sistema, apúntalos aquí.
            </p>
            {elegido ? (
              <CifrasDelDia
                key={cuales}
                clave={elegido}
                yaApuntado={guardadas !== undefined}
                cifras={cifras}
                poner={poner}
                motivo={revisar(elegido)}
                aEscribir={!tecleaFecha}
                alAvisar={setMensaje}
                alGuardar={() => {
                  // Focusing the date field right after this also sets tecleaFecha. That matters
                  // because the saved figures change the form's key: the form is mounted again,
                  // and with aEscribir false it does not pull the cursor back.
                  proponer(cifras);
                  // Lo que se teclea después de apuntar un día es la fecha de otro, no lo vendido de este.
                  fecha.current?.focus();
                }}
              />
            ) : (
              <p>Elige en el calendario un día en que no usaste Tarvi.</p>
            )}
            {mensaje && (
              <p
                className="ponte-mensaje"
                role={mensaje.malo ? 'alert' : 'status'}
                data-malo={mensaje.malo || undefined}
              >
                {mensaje.texto}
              </p>
            )}
          </section>
        </div>
      </Modal>
      {pregunta}
    </>
  );
}

interface PropiedadesDeCifras {
  clave: string;
  yaApuntado: boolean;
  cifras: CifrasEscritas;
  poner: Poner<CifrasEscritas>;
  /**
   * Null allows saving. Any text disables the button and is shown under the form, while removing
   * stays possible.
   */
  motivo: string | null;
  /**
   * Read as autoFocus, so it acts when the form is mounted, which happens again for each new day
   * or change in the saved figures.
   */
  aEscribir: boolean;
  /**
   * The message lives in the parent, because this form is mounted again after a save and would
   * lose it.
   */
  alAvisar: (mensaje: Mensaje) => void;
  alGuardar: () => void;
}

/**
 * Edits one day's figures without holding them: the values and their setter come from the parent's
 * capture, and only the store actions are taken here.
 */
function CifrasDelDia(propiedades: PropiedadesDeCifras) {
  const { clave, yaApuntado, cifras, poner, motivo, aEscribir, alAvisar, alGuardar } = propiedades;
  const { apuntarCifraPrevia, quitarCifraPrevia } = useStore((t) => ({
    apuntarCifraPrevia: t.apuntarCifraPrevia,
    quitarCifraPrevia: t.quitarCifraPrevia,
  }));

  const guardar = (evento: FormEvent<HTMLFormElement>) => {
    evento.preventDefault();
    // Refuses on its own account as well, since a submission can reach the handler without a press
    // on the button.
    if (motivo) return;
    // Three answers are possible: an error to show, a success that announces itself and then calls
    // alGuardar, or nothing, in which case the form stays as it was.
    const respuesta = apuntarCifraPrevia({ fecha: clave, ...cifras });
    if (respuesta?.error) {
      alAvisar({ texto: respuesta.error, malo: true });
      // El que falte por escribir; si no falta, lo que se teclee después reemplaza a lo que no se aceptó.
      const campos = evento.currentTarget;
      // An input matches :placeholder-shown while it is empty and has a placeholder, so the first
      // blank field gets the cursor. If none is blank, the focus stays where it was.
      campos.querySelector<HTMLInputElement>('input:placeholder-shown')?.focus();
      // Runs after the possible move of focus and selects the text of the field that has it. If
      // the focus is on the button, nothing matches and nothing is selected.
      campos.querySelector<HTMLInputElement>('input:focus')?.select();
    } else if (respuesta) {
      alAvisar({ texto: 'Guardado. Ya cuenta en tus reportes y comparaciones.' });
      alGuardar();
    }
  };
  const quitar = () => {
    // A null answer means the removal did not go through, so no message claims that it did.
    if (quitarCifraPrevia(clave) !== null) alAvisar({ texto: 'Se quitó la cifra de ese día.' });
  };

  return (
    <form className="ponte-cifras" noValidate onSubmit={guardar}>
      <h4 className="ponte-dia">{fechaConDiaYAnio(fechaDeClaveDia(clave)!)}</h4>
      <Campo label="Lo que vendiste ese día">
        <CampoDinero
          autoFocus={aEscribir}
          step={0.01}
          value={cifras.vendido}
          onChange={({ target }) => poner({ vendido: target.value })}
        />
      </Campo>
      <Campo label="Lo que te quedó de ganancia" hint="Lo vendido menos lo que te costó la mercancía.">
        <CampoDinero
          step={0.01}
          value={cifras.ganancia}
          onChange={({ target }) => poner({ ganancia: target.value })}
        />
      </Campo>
      <div className="ponte-botones">
        {yaApuntado && (
          <Boton tipo="discreto" onClick={quitar}>
            Quitar
          </Boton>
        )}
        <Boton type="submit" tipo="principal" disabled={motivo !== null}>
          {yaApuntado ? 'Guardar cambios' : 'Guardar día'}
        </Boton>
      </div>
      {motivo && (
        <p className="ponte-mensaje" role="alert" data-malo="">
          {motivo}
        </p>
      )}
    </form>
  );
}
