/*
 * Offers a button that searches for the scale, shows progress while it runs, and saves the
 * configuration that worked. The search runs through usePrueba, which provides the busy flag and
 * the result, while progress and the support report live in local state filled by callbacks. A
 * success goes from `correr` to basculaDesdeHallazgo and on to the settings. A scale that answers
 * with unreadable data starts a further interrogation instead, and its report then takes the place
 * of the plain error message.
 */
import { useState } from 'react';
import type { AvanceDeteccion, PedidoBascula } from '../../../../base/tipos/aparatos.ts';
import {
  type AjustesBascula,
  ajustarAparato,
  basculaDesdeHallazgo,
  buscarBasculaConectada,
  type EstadoDelReporte,
  interrogarConAvance,
  leerAjustesAparatos,
  mensajeDeAparato,
  OPCIONES_PETICION,
  useSeInterroga,
} from '../../../../state/aparatos/index.ts';
import { FilaDeAjuste } from '../../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { EstadoReporteSoporte } from './EstadoReporteSoporte.tsx';
import { pesoExacto } from './frases.ts';
import { usePrueba } from './pruebas.tsx';

/** Prueba cada velocidad y cada forma de pedir el peso, y deja puesta la que contesta. */
export function BuscarBascula({ bascula }: { bascula: AjustesBascula }) {
  const [avance, setAvance] = useState<AvanceDeteccion | null>(null);
  const [reporte, setReporte] = useState<EstadoDelReporte | null>(null);
  // The settings are read when the search starts, so it uses what is stored at that moment.
  // setAvance is handed over as the progress callback.
  const { ocupado, resultado, correr } = usePrueba(() =>
    buscarBasculaConectada(leerAjustesAparatos(), setAvance),
  );
  const porSerie = bascula.conexion === 'serie';
  // Separate from `ocupado`: either one keeps the button busy, but this one takes precedence in
  // the text, showing "Espera…" even if there is progress to tell.
  const espera = useSeInterroga('bascula');

  const buscar = async () => {
    setAvance(null);
    // The result is drawn just while `reporte` is null, so a report left from an earlier search
    // would hide the outcome of this one.
    setReporte(null);
    const encontrada = await correr();
    if (encontrada.ok) ajustarAparato('bascula', basculaDesdeHallazgo(encontrada.cfg));
    else if (encontrada.codigo === 'BasculaIlegible')
      void interrogarConAvance(
        'bascula',
        encontrada.codigo,
        'al buscarla, mandó datos que Tarvi no entiende',
        setReporte,
      );
  };

  return (
    <>
      <FilaDeAjuste
        titulo="Buscar la báscula sola"
        sub={
          porSerie
            ? 'Prueba cada velocidad y cada forma de pedir el peso, hasta que contesta (unos 30 segundos)'
            : 'Prueba cada forma de pedir el peso en esa dirección'
        }
        ayuda="Pon algo en el plato antes de buscar. Tarvi prueba las formas de Torrey, Rhino, CAS, Toledo, NCI, Adam, A&D y las que mandan el peso solas, con sus velocidades. Si la encuentra, deja todo puesto. Si no, manda a soporte lo que llegó de la báscula para poder agregarla."
      >
        <Boton
          ocupado={ocupado || espera}
          textoOcupado={
            espera ? 'Espera…' : avance ? `Probando ${avance.paso} de ${avance.de}…` : 'Buscando…'
          }
          disabled={porSerie ? !bascula.com : !bascula.host}
          onClick={buscar}
        >
          Buscar la báscula
        </Boton>
      </FilaDeAjuste>
      <div className="apa-abajo" role="status">
        {ocupado && avance && (
          <NotaDeEfecto>
            {avance.que}
            {avance.baudios ? ` · ${avance.baudios} baudios` : ''}
          </NotaDeEfecto>
        )}
        {resultado &&
          !reporte &&
          (resultado.ok ? (
            <NotaDeEfecto>{comoLaEncontro(resultado)}</NotaDeEfecto>
          ) : (
            <NotaDeEfecto tono="bad">{mensajeDeAparato(resultado)}</NotaDeEfecto>
          ))}
        <EstadoReporteSoporte aparato="bascula" reporte={reporte} />
      </div>
    </>
  );
}

function comoLaEncontro({ cfg, kg }: { cfg: PedidoBascula; kg: number | null }): string {
  const { conexion, peticion } = cfg;
  // If the protocol is not among the options, its raw id is shown rather than leaving a gap in the
  // sentence.
  const nombre = OPCIONES_PETICION.find(({ id }) => id === peticion)?.nombre ?? peticion;
  // Just a serial scale adds details, and just those worth telling: 9600 baud with 7 bits gives ",
  // 9600 baudios, 7 bits", while with 8 bits it stops at the speed. Over the network nothing is
  // added.
  const forma =
    conexion.tipo === 'serie'
      ? `${conexion.baudios ? `, ${conexion.baudios} baudios` : ''}${conexion.bitsDatos === 7 ? ', 7 bits' : ''}`
      : '';
  // Compared with null and not by truthiness, because 0 kg is a real reading from an empty plate.
  const peso = kg === null ? 'Contestó; pon algo en el plato y prueba el peso.' : `Marca ${pesoExacto(kg)}.`;
  return `La encontré: ${nombre}${forma}. ${peso} Ya quedó puesto.`;
}
