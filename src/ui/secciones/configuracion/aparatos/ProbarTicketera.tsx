/*
 * Prints a test sheet and uses the user's answer about how it came out to adjust the settings step
 * by step. Each bad answer names a symptom; siguienteArreglo proposes a change for it that hasn't
 * been tried, which is saved before another sheet is printed. When there are no proposals left,
 * the printer is interrogated and the report's progress is shown. The list of tried changes lasts
 * for one whole test, even if the symptom changes between sheets.
 */
import { useRef, useState } from 'react';
import {
  ajustarAparato,
  type EstadoDelReporte,
  imprimirPrueba,
  interrogarConAvance,
  leerAjustesAparatos,
  mensajeDeAparato,
  queFaltaAlAparato,
  type SintomaTicketera,
  siguienteArreglo,
  useAjustesAparatos,
  useSeInterroga,
} from '../../../../state/aparatos/index.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { EstadoReporteSoporte } from './EstadoReporteSoporte.tsx';
import { FilaDePrueba, usePrueba } from './pruebas.tsx';

/**
 * What the report says for each answer. The Record type demands an entry per symptom, so a new one
 * in SintomaTicketera doesn't compile until it is described here.
 */
const QUE_PASO: Readonly<Record<SintomaTicketera, string>> = {
  simbolos: 'la hoja de prueba salió con símbolos raros',
  angosta: 'la hoja salió cortada o muy angosta',
  nada: 'no salió nada en el papel (con papel y la tapa cerrada)',
};

/** Imprime una hoja y pregunta cómo salió; si salió mal, cambia algo y vuelve a imprimir. */
export function ProbarTicketera({ titulo = 'Probar la ticketera' }: { titulo?: string }) {
  const ajustes = useAjustesAparatos();
  const { ocupado, resultado, correr } = usePrueba(imprimirPrueba);
  // Null while the sheet is waiting for an answer. A proposed change also keeps it null, so the
  // question comes back for the next sheet; just a «bien» or running out of proposals closes it.
  const [contestada, setContestada] = useState<'bien' | 'mal' | null>(null);
  const [arreglo, setArreglo] = useState('');
  const [reporte, setReporte] = useState<EstadoDelReporte | null>(null);
  const probados = useRef<string[]>([]);

  // Leaves arreglo, reporte and probados untouched, so a reprint after a change still shows what
  // was changed and remembers what was tried.
  const imprimir = () => {
    setContestada(null);
    void correr();
  };
  // Forgets the tried changes as well, so a new test may propose them again from the settings as
  // they are now.
  const empezar = () => {
    probados.current = [];
    setArreglo('');
    setReporte(null);
    imprimir();
  };
  const salioMal = (sintoma: SintomaTicketera) => {
    // Reads the store at the moment of the click, so the proposal builds on the changes already
    // saved. For example, if «simbolos» led to one change and the next sheet comes out «angosta»,
    // the second proposal starts from the first.
    const siguiente = siguienteArreglo('ticketera', sintoma, leerAjustesAparatos(), probados.current);
    setArreglo(siguiente?.di ?? '');
    if (siguiente) {
      // Without this key, the same answer on the next sheet could get the same proposal and the
      // test would never reach the report.
      probados.current.push(siguiente.clave);
      ajustarAparato('ticketera', siguiente.parche);
      imprimir();
    } else {
      // Closes the question before interrogating, so the user can't answer again about a sheet
      // that is already being reported.
      setContestada('mal');
      void interrogarConAvance('ticketera', 'TicketeraNoEntiende', QUE_PASO[sintoma], setReporte);
    }
  };

  // While the printer is being interrogated, espera passes that on to the test row, as another
  // print would mix with the questions being sent.
  return (
    <FilaDePrueba
      titulo={titulo}
      sub="Imprime una hoja que enseña el ancho y los acentos"
      boton="Imprimir prueba"
      haciendo="Imprimiendo…"
      ocupado={ocupado}
      espera={useSeInterroga('ticketera')}
      falta={queFaltaAlAparato('ticketera', ajustes)}
      alTocar={empezar}
    >
      {resultado && !resultado.ok && <NotaDeEfecto tono="bad">{mensajeDeAparato(resultado)}</NotaDeEfecto>}
      {contestada === 'bien' && <NotaDeEfecto>Listo: tu ticketera ya imprime con Tarvi.</NotaDeEfecto>}
      {resultado?.ok && !contestada && (
        <>
          {arreglo && <NotaDeEfecto>{arreglo}</NotaDeEfecto>}
          <p className="apa-pregunta">{arreglo ? '¿Ahora sí salió bien?' : '¿Salió bien la hoja?'}</p>
          <div className="apa-botones">
            <Boton onClick={() => setContestada('bien')}>Sí, salió bien</Boton>
            <Boton tipo="discreto" onClick={() => salioMal('simbolos')}>
              {arreglo ? 'Siguen saliendo raros' : 'Salieron símbolos raros'}
            </Boton>
            <Boton tipo="discreto" onClick={() => salioMal('angosta')}>
              Salió cortada o angosta
            </Boton>
            <Boton tipo="discreto" onClick={() => salioMal('nada')}>
              No salió nada
            </Boton>
          </div>
        </>
      )}
      <EstadoReporteSoporte aparato="ticketera" reporte={reporte} />
    </FilaDePrueba>
  );
}
