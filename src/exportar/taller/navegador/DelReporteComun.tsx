/*
 * Adds sections of the common report straight to the PDF tree, without opening a sheet. The user
 * sets a period type with the chips, and each card then inserts one node carrying that type and
 * shows a notice. The custom period and the 'lectura' section are left out of what is offered.
 */
import { useState } from 'react';
import { SECCIONES_REPORTE, type SeccionDelReporte } from '../../../reglas/papel/secciones.datos.ts';
import { insertarNodo } from '../../../reglas/taller/arbol.ts';
import { PERIODOS_TALLER } from '../../../reglas/taller/catalogos.datos.ts';
import { nuevoIdTaller, nuevoPeriodoTaller } from '../../../reglas/taller/crear.ts';
import { resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import type { TipoPeriodoTaller } from '../../../reglas/taller/tipos.ts';
import { ChipDeOpcion } from '../../../ui/componentes/controles/Opciones.tsx';
import type { DocumentoEnUso } from '../useDocumentoTaller.ts';
import { Cabeza, Tarjeta } from './piezas.tsx';

interface Propiedades {
  setArbol: DocumentoEnUso['setArbol'];
  setAviso: (aviso: string) => void;
}

export function DelReporteComun({ setArbol, setAviso }: Propiedades) {
  // Applies to the sections added from now on; nodes already inserted keep the period they were
  // given.
  const [tipo, setTipo] = useState<TipoPeriodoTaller>('mes');
  const agregar = ({ id: contenido, titulo }: SeccionDelReporte) => {
    // A new period object for each press, so two added sections do not depend on the same one.
    const periodo = nuevoPeriodoTaller(tipo);
    // Works from the tree as it is when the change is applied, so several cards pressed in a row
    // do not overwrite one another.
    setArbol((arbol) =>
      insertarNodo(arbol, { id: nuevoIdTaller('n'), tipo: 'comun', titulo, contenido, periodo }),
    );
    // The period is resolved against the current date just to word the notice; the node stores it
    // unresolved.
    setAviso(`«${titulo}» (${resolverPeriodoTaller(periodo, new Date())?.nombre}) va en el PDF.`);
  };
  return (
    <div className="nav-corre">
      <Cabeza titulo="Del reporte común">Estas van tal cual al PDF, con las tablas de siempre.</Cabeza>
      <h4>¿De qué periodo?</h4>
      <div className="nav-chips">
        {PERIODOS_TALLER.filter(({ id }) => id !== 'personalizado').map(({ id, nombre }) => (
          <ChipDeOpcion key={id} elegido={id === tipo} onClick={() => setTipo(id)}>
            {nombre}
          </ChipDeOpcion>
        ))}
      </div>
      <div className="nav-tarjetas">
        {SECCIONES_REPORTE.filter(({ id }) => id !== 'lectura').map((seccion) => (
          <Tarjeta
            key={seccion.id}
            titulo={seccion.titulo}
            nota={seccion.detalle}
            accion="+ Agregar al PDF"
            alTocar={() => agregar(seccion)}
          />
        ))}
      </div>
    </div>
  );
}
