/*
 * Draws the second step of a return: where the returned goods go. The answers live in the form
 * passed in, so this component holds no state and sends each choice back as a partial change. The
 * reason chosen earlier gives a suggested destination, and reason and destination together give an
 * optional warning.
 */
import { DESTINOS_DEVUELTO } from '../../../reglas/clientes/devoluciones.datos.ts';
import { avisoDeEstante, destinoSugerido } from '../../../reglas/clientes/revisarDevolucion.ts';
import { NotaDeEfecto } from '../../componentes/controles/Ficha.tsx';
import { OpcionesConNota } from '../../componentes/controles/OpcionesConNota.tsx';
import { Columna } from '../../componentes/ventanas/Columnas.tsx';
import { SelectorDeProveedor } from '../productos/SelectorDeProveedor.tsx';
import type { FormularioLleno } from './useFormularioDevolucion.ts';

const TITULO = 'Qué pasa con el producto';

export function QuePasaConElProducto({ formulario }: { formulario: FormularioLleno }) {
  const { respuestas, responder } = formulario;
  // A suggestion alone doesn't complete the step, because destino stays null until one is picked.
  // With 'proveedor' the step also waits for a supplier id that isn't empty.
  const { motivoId, destino, proveedorId } = respuestas;
  const aviso = avisoDeEstante(motivoId, destino);
  return (
    <Columna
      paso={2}
      hecho={destino !== null && (destino !== 'proveedor' || proveedorId !== '')}
      titulo={TITULO}
    >
      <OpcionesConNota
        pide
        sugerida={destinoSugerido(motivoId)}
        className="bj-destinos"
        nombre={TITULO}
        opciones={DESTINOS_DEVUELTO}
        elegida={destino}
        alElegir={(id) => responder({ destino: id })}
      />
      {aviso && <NotaDeEfecto tono="warn">{aviso}</NotaDeEfecto>}
      {destino === 'proveedor' && (
        <SelectorDeProveedor valor={proveedorId} onChange={(id) => responder({ proveedorId: id })} />
      )}
    </Columna>
  );
}
