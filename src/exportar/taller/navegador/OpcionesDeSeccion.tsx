/*
 * Shows a section's options as cards and passes the pressed one to `abrirOpcion`. The note depends
 * on whether the option carries a `pieza`: those open with a table already placed, the others with
 * an empty sheet.
 */
import type { OpcionDeSeccion, SeccionTaller } from '../../../reglas/taller/secciones.datos.ts';
import { Cabeza, Tarjeta } from './piezas.tsx';

interface Propiedades {
  seccion: SeccionTaller;
  abrirOpcion: (opcion: OpcionDeSeccion) => void;
}

export const OpcionesDeSeccion = ({ seccion, abrirOpcion }: Propiedades) => (
  <div className="nav-corre">
    <Cabeza titulo={seccion.nombre}>{seccion.desc}</Cabeza>
    <div className="nav-tarjetas">
      {seccion.opciones.map((opcion) => (
        <Tarjeta
          key={opcion.id}
          titulo={opcion.nombre}
          nota={
            'pieza' in opcion ? 'Un cuadro listo para acomodar' : 'Abre una hoja para graficarlo a tu gusto'
          }
          alTocar={() => abrirOpcion(opcion)}
        />
      ))}
    </div>
  </div>
);
