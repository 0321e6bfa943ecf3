/*
 * Takes the text of a backup, validates it for the current store, and either explains why it can't
 * be used or opens a confirmation that compares it with today's data. DialogoRestaurar does the
 * validating; Restaurar holds the typed word, decides whether the button is enabled and calls the
 * store; Comparacion works out the table and the number of sales that would be lost. Sales from
 * the period of the copy are requested when the confirmation opens. Success is reported through
 * onHecho and a refusal stays on screen as an error.
 */
import { useEffect, useMemo, useState } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { Dispositivo } from '../../../../base/tipos/accesos.ts';
import {
  MENSAJES_DE_RESPALDO,
  PALABRA_RESTAURAR,
  queImpideRestaurar,
} from '../../../../reglas/respaldo/mensajes.datos.ts';
import {
  type Respaldo,
  type ResumenRespaldo,
  resumirRespaldo,
  validarRespaldo,
  ventasQueSePerderian,
} from '../../../../reglas/respaldo/respaldo.ts';
import { seDetuvo } from '../../../../reglas/respaldo/restauracion.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { Avance } from '../../../componentes/datos/Avance.tsx';
import { Tabla } from '../../../componentes/listas/Tabla.tsx';

import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { listaDeNombres, momentoDeCopia } from './formatos.ts';

interface PropiedadesDeDialogo {
  /** Lo que dice el archivo elegido. */
  copia: string | null;
  onClose: () => void;
  /**
   * Runs only after the store has answered ok; leaving without restoring goes through onClose.
   */
  onHecho: () => void;
}

/** Enseña qué trae la copia y qué se perdería antes de regresar a ella. */
export function DialogoRestaurar({ copia, onClose, onHecho }: PropiedadesDeDialogo) {
  const tiendaId = useStore((t) => t.tiendaId);
  // Only null means that there is no copy, and then nothing is drawn; an empty text is still
  // validated. The store id is part of the check, so a change of store validates the copy again.
  const leida = useMemo(
    () => (copia === null ? null : validarRespaldo(copia, { tiendaId })),
    [copia, tiendaId],
  );
  if (!leida) return null;
  // The text is also the key, so a different copy mounts a fresh Restaurar: the typed word and the
  // error are gone, and the requests made once per mount go out again. copia can't be null here,
  // because leida would be null as well.
  return leida.ok ? (
    <Restaurar key={copia} texto={copia!} respaldo={leida.respaldo} onClose={onClose} onHecho={onHecho} />
  ) : (
    <Modal
      open
      onClose={onClose}
      title="Esa copia no se puede restaurar"
      footer={
        <Boton tipo="principal" onClick={onClose}>
          Entendido
        </Boton>
      }
    >
      <p role="alert">{MENSAJES_DE_RESPALDO[leida.codigo]}</p>
    </Modal>
  );
}

/**
 * The raw text travels next to the parsed copy because restaurarRespaldo is given the text, while
 * the parsed form feeds the comparison and the title.
 */
interface PropiedadesDeRestaurar extends Omit<PropiedadesDeDialogo, 'copia'> {
  texto: string;
  respaldo: Respaldo;
}

function Restaurar({ texto, respaldo, onClose, onHecho }: PropiedadesDeRestaurar) {
  const { restaurarRespaldo, restauracion, ventasEnRango, caja, carrito, espera } = useStore((t) => ({
    restaurarRespaldo: t.restaurarRespaldo,
    restauracion: t.restauracion,
    ventasEnRango: t.ventasEnRango,
    caja: t.caja,
    carrito: t.carrito,
    espera: t.espera,
  }));
  const [palabra, setPalabra] = useState('');
  const [error, setError] = useState('');
  const computadoras = useComputadoras();

  // Para comparar hacen falta las ventas desde donde empieza la copia.
  // biome-ignore lint/correctness/useExhaustiveDependencies: pedirlas una vez basta
  useEffect(() => {
    // A copy without ventasDesde has no starting point, so nothing is requested. Otherwise the
    // range runs from that date up to now.
    if (respaldo.ventasDesde) ventasEnRango(respaldo.ventasDesde, new Date());
  }, [respaldo]);

  // Sales on hold count like the current one: an empty carrito with one entry in espera still
  // reports a sale under way. The result is both the condition and the text shown to the user.
  const impide = queImpideRestaurar(caja.abierta, carrito.length + espera.length > 0);
  // The match is exact, but the input has already turned the text into capitals and trim drops
  // outer spaces. The same trimmed word is sent as confirmacion, so the check and the store see
  // the same value.
  const lista = !impide && palabra.trim() === PALABRA_RESTAURAR;

  const restaurar = async () => {
    // Clears the previous failure first, so that it isn't on screen during a new attempt.
    setError('');
    // Promise.resolve accepts a plain value as well as a promise, and the catch turns a rejection
    // into the same shape as a refusal, so the lines below handle just one kind of answer.
    const respuesta = await Promise.resolve(restaurarRespaldo(texto, { confirmacion: palabra.trim() })).catch(
      () => ({
        ok: false as const,
        mensaje: 'No se pudo restaurar. Revisa tu internet e inténtalo de nuevo.',
      }),
    );
    // A missing answer counts as a failure, and a general text replaces a missing or empty
    // message. Nothing closes here on success: that is left to onHecho.
    if (respuesta?.ok) onHecho();
    else setError(respuesta?.mensaje || 'No se pudo restaurar.');
  };

  const { creado, negocio } = respaldo;
  // The last part of the body shows one of three things, in this order: progress while a restore
  // is under way and seDetuvo is false, the reason that prevents restoring, or the word to type.
  // With 30 of 120 steps done the bar gets 0.25; a total of 0 gives null, which avoids dividing by
  // zero.
  return (
    <VentanaDeCaptura
      open
      wide
      onClose={onClose}
      title="Restaurar esta copia"
      sub={`Copia del ${momentoDeCopia(creado)}${negocio ? ` · ${negocio}` : ''}`}
      cancelar="No restaurar"
      verbo="Restaurar la copia"
      accion="restaurar"
      textoOcupado="Restaurando…"
      peligro
      sePierde={false}
      alGuardar={restaurar}
      disabled={!lista}
      enter="guarda"
      error={error}
    >
      <div className="rsp-dialogo">
        <Comparacion respaldo={respaldo} />
        {computadoras.length > 1 && (
          <div data-computadoras={computadoras.length}>
            <NotaDeEfecto tono="warn">
              <strong>Esta tienda se usa en {computadoras.length} computadoras</strong>
              {entreParentesis(listaDeNombres(computadoras))}. Antes de restaurar, ábrelas todas con internet
              y espera un minuto: una venta que alguna tenga sin subir se sumaría encima de la copia.
            </NotaDeEfecto>
          </div>
        )}
        {restauracion && !seDetuvo(restauracion, new Date()) ? (
          <Avance
            nombre="Restaurando la copia"
            avance={restauracion.total > 0 ? restauracion.hechas / restauracion.total : null}
            detalle="Si se va la luz, sigue al volver a abrir"
          />
        ) : impide ? (
          <div role="alert">
            <NotaDeEfecto tono="bad">{impide}</NotaDeEfecto>
          </div>
        ) : (
          <Campo
            label={
              <>
                Escribe <strong>{PALABRA_RESTAURAR}</strong> para confirmar
              </>
            }
          >
            <input
              className="input"
              aria-label={`Escribe ${PALABRA_RESTAURAR} para confirmar`}
              autoComplete="off"
              ref={(campo) => campo?.scrollIntoView?.({ block: 'nearest' })}
              value={palabra}
              onChange={({ target }) => setPalabra(target.value.toUpperCase())}
            />
          </Campo>
        )}
      </div>
    </VentanaDeCaptura>
  );
}

/**
 * An empty text gives an empty result, so the sentence never shows bare parentheses.
 */
const entreParentesis = (texto: string) => (texto ? ` (${texto})` : '');

/**
 * Starts with an empty list and keeps it if the request fails. The warning needs more than one
 * computer, so in that case it is simply absent and restoring is not held up.
 */
function useComputadoras(): readonly Dispositivo[] {
  const listar = useStore((t) => t.listarComputadoras);
  const [computadoras, setComputadoras] = useState<readonly Dispositivo[]>([]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: se preguntan una vez por copia
  useEffect(() => {
    // The cleanup sets this to false, so an answer that arrives after the dialog is gone is
    // dropped.
    let vigente = true;
    // A missing list is treated as empty. The second handler swallows a rejection, which would
    // otherwise surface as unhandled.
    listar().then(
      (lista) => vigente && setComputadoras(lista ?? []),
      () => {},
    );
    return () => {
      vigente = false;
    };
  }, []);
  return computadoras;
}

/**
 * Each row pairs a label with a reader, and the same reader is applied to the copy and to today's
 * data, so the two columns can't drift apart. The label is also the row's key in the table and has
 * to be unique.
 */
const RENGLONES: [string, (resumen: ResumenRespaldo) => string | number][] = [
  ['Productos', (r) => r.productos],
  ['Clientes', (r) => r.clientes],
  ['Te deben (fiado)', (r) => formatearPesos(r.deben)],
  ['Ventas con su detalle', (r) => r.ventas],
  ['Última venta', (r) => momentoDeCopia(r.ultimaVenta)],
  ['Cortes de caja', (r) => r.cortes],
];

function Comparacion({ respaldo }: { respaldo: Respaldo }) {
  const datosParaRespaldar = useStore((t) => t.datosParaRespaldar);
  const { enLaCopia, hoy, pierde } = useMemo(() => {
    // Read once, so that the column for today and the count of lost sales describe the same data.
    const actuales = datosParaRespaldar();
    return {
      enLaCopia: resumirRespaldo(respaldo.datos),
      hoy: resumirRespaldo(actuales),
      pierde: ventasQueSePerderian(respaldo, actuales),
    };
  }, [respaldo, datosParaRespaldar]);

  // A count of 0 becomes undefined, which makes React leave out data-pierde altogether instead of
  // writing "0". The sentence about an open till looks at the copy, not at today's state.
  return (
    <>
      <Tabla
        nombre="La copia y lo que hay hoy"
        sinMarco
        tamano="compacta"
        filas={RENGLONES}
        clave={([nombre]) => nombre}
        columnas={[
          { titulo: 'Dato', sinTitulo: true, celda: ([nombre]) => nombre },
          { titulo: 'En la copia', celda: ([, leer]) => leer(enLaCopia) },
          { titulo: 'Hoy', celda: ([, leer]) => leer(hoy) },
        ]}
      />
      <div data-pierde={pierde || undefined}>
        <NotaDeEfecto tono={pierde > 0 ? 'warn' : undefined}>
          {pierde > 0 ? (
            <>
              <strong>
                Se van a perder {contarCon(pierde, 'venta hecha', 'ventas hechas')} después de esta copia
              </strong>
              , junto con todo lo demás que cambió desde entonces: existencias, abonos, cortes y gastos.
            </>
          ) : (
            'Tu tienda quedará como estaba en esta copia: existencias, deudas, cortes y gastos.'
          )}{' '}
          Antes se guarda sola una copia de lo que hay ahora.
          {enLaCopia.cajaAbierta &&
            ' En esta copia la caja estaba abierta: al restaurar quedará abierta, con ese turno por cerrar.'}
        </NotaDeEfecto>
      </div>
    </>
  );
}
