/*
 * Reads the scale and has the user compare the value with its display. If they differ, the two
 * numbers are used to work out which unit the scale sends; a new unit is saved and the weight is
 * read again, so the user confirms the corrected value. When no different unit explains the gap, a
 * support report starts and its progress is shown below. The state is split so that a reading
 * clears the question and the report, while the note about the correction outlives the automatic
 * second reading.
 */
import { useState } from 'react';
import {
  ajustarAparato,
  type EstadoDelReporte,
  interrogarConAvance,
  mensajeDeAparato,
  pesarAhora,
  queFaltaAlAparato,
  unidadPorProporcion,
  useAjustesAparatos,
  useSeInterroga,
} from '../../../../state/aparatos/index.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo, Entrada } from '../../../componentes/controles/Campo.tsx';
import { NotaDeEfecto } from '../../../componentes/controles/Ficha.tsx';
import { EstadoReporteSoporte } from './EstadoReporteSoporte.tsx';
import { pesoExacto } from './frases.ts';
import { FilaDePrueba, usePrueba } from './pruebas.tsx';

const UNIDADES = { g: 'gramos', lb: 'libras', kg: 'kilos' } as const;

/**
 * The stage of the conversation after a reading; null means there is nothing left to ask.
 */
type Pregunta = 'es ese' | 'cuanto marca' | null;

/** Lee el peso y pregunta si es el que marca; si no, por la diferencia se sabe en qué unidad lo manda. */
export function ProbarBascula() {
  const ajustes = useAjustesAparatos();
  const { ocupado, resultado, correr } = usePrueba(pesarAhora);
  const [pregunta, setPregunta] = useState<Pregunta>(null);
  const [marca, setMarca] = useState('');
  const [arreglo, setArreglo] = useState('');
  const [reporte, setReporte] = useState<EstadoDelReporte | null>(null);

  // Shared by the button and the automatic retry. It leaves arreglo alone, since on a retry that
  // note explains why the weight is being read again.
  const leer = () => {
    setPregunta('es ese');
    setMarca('');
    setReporte(null);
    void correr();
  };
  // A test started by the user begins clean, so it also drops the note of an earlier correction.
  const empezar = () => {
    setArreglo('');
    leer();
  };

  // An empty field gives 0 and «0,5» gives NaN; neither is greater than 0, so both keep the
  // correction disabled.
  const dicho = Number(marca);
  const corregir = () => {
    // The same condition as the disabled button is needed here because Enter in the field calls
    // this directly.
    if (!resultado?.ok || !(dicho > 0)) return;
    const unidad = unidadPorProporcion(resultado.kg, dicho);
    // Requiring a unit other than the current one keeps this from looping: if the setting already
    // says so, changing it again would fix nothing and the case goes to the report.
    if (unidad && unidad !== ajustes.bascula.unidad) {
      // Saved before reading again, so that the second reading is taken with the corrected unit in
      // the settings.
      ajustarAparato('bascula', { unidad });
      setArreglo(`La báscula manda el peso en ${UNIDADES[unidad]}: ya lo corregí.`);
      leer();
    } else {
      setPregunta(null);
      // Gives support both figures, for example «Tarvi leyó 0.385 kg y la báscula marca 0.5».
      const quePaso = `Tarvi leyó ${resultado.kg} kg y la báscula marca ${dicho}`;
      void interrogarConAvance('bascula', 'PesoNoCoincide', quePaso, setReporte);
    }
  };

  return (
    <FilaDePrueba
      titulo="Probar la báscula"
      sub="Pon algo en el plato y lee el peso"
      boton="Leer el peso"
      haciendo="Leyendo…"
      ocupado={ocupado}
      espera={useSeInterroga('bascula')}
      falta={queFaltaAlAparato('bascula', ajustes)}
      alTocar={empezar}
    >
      {arreglo && <NotaDeEfecto>{arreglo}</NotaDeEfecto>}
      {resultado &&
        (resultado.ok ? (
          <NotaDeEfecto>
            Marca {pesoExacto(resultado.kg)}
            {resultado.estable ? '' : ' (el plato se estaba moviendo)'}.
          </NotaDeEfecto>
        ) : (
          <NotaDeEfecto tono="bad">{mensajeDeAparato(resultado)}</NotaDeEfecto>
        ))}
      {resultado?.ok && pregunta === 'es ese' && (
        <>
          <p className="apa-pregunta">¿Es el peso que marca tu báscula?</p>
          <div className="apa-botones">
            <Boton onClick={() => setPregunta(null)}>Sí, es ese</Boton>
            <Boton tipo="discreto" onClick={() => setPregunta('cuanto marca')}>
              No, marca otro
            </Boton>
          </div>
        </>
      )}
      {resultado?.ok && pregunta === 'cuanto marca' && (
        <div className="apa-botones">
          <Campo label="¿Cuánto marca tu báscula, en kilos?">
            <Entrada
              aria-label="Lo que marca la báscula"
              inputMode="decimal"
              data-se-escribe="cantidad"
              placeholder="0.385"
              sufijo="kg"
              autoFocus
              value={marca}
              onChange={({ target }) => setMarca(target.value)}
              onKeyDown={({ key }) => key === 'Enter' && corregir()}
            />
          </Campo>
          <Boton disabled={!(dicho > 0)} onClick={corregir}>
            Corregir
          </Boton>
        </div>
      )}
      <EstadoReporteSoporte aparato="bascula" reporte={reporte} />
    </FilaDePrueba>
  );
}
