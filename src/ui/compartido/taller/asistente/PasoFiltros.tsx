/*
 * Draws a section of chips for each filter that the chosen metrics accept. The choices come from
 * the store's own records, and the marks live in the parent's filtros object. A click builds a new
 * object and passes it to alCambiar; nothing is kept here.
 */
import { categoriasDeGasto, motivosDeMerma } from '../../../../reglas/taller/filtros.ts';
import type { FiltroDeMetrica, SerieTaller } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';

interface Propiedades {
  cuales: readonly FiltroDeMetrica[];
  filtros: SerieTaller['filtros'];
  alCambiar: (filtros: SerieTaller['filtros']) => void;
}

interface Opcion {
  id: string;
  nombre: string;
}

/**
 * The text doubles as its id, so what the filter stores is the reason or category exactly as
 * written.
 */
const conSuNombre = (textos: readonly string[]): Opcion[] => textos.map((id) => ({ id, nombre: id }));

export function PasoFiltros({ cuales, filtros, alCambiar }: Propiedades) {
  const { mermas, gastos, proveedores } = useStore((t) => ({
    mermas: t.mermas,
    gastos: t.gastos,
    proveedores: t.proveedores,
  }));
  // The Record type forces an entry for each filter kind, so a new kind without its question won't
  // compile. opciones is a function so that the lists are worked out just for the filters in
  // cuales.
  const preguntas: Record<
    FiltroDeMetrica,
    { pregunta: string; nota: string; opciones: () => readonly Opcion[] }
  > = {
    motivos: {
      pregunta: '¿Qué mermas?',
      nota: 'Sin marcar ninguna, van todas.',
      opciones: () => conSuNombre(motivosDeMerma({ mermas })),
    },
    proveedores: {
      pregunta: '¿De qué proveedor?',
      nota: 'Sin marcar ninguno, van todos.',
      opciones: () => proveedores,
    },
    categorias_gasto: {
      pregunta: '¿Qué gastos?',
      nota: 'Sin marcar ninguno, van todos.',
      opciones: () => conSuNombre(categoriasDeGasto({ gastos })),
    },
  };
  return cuales.map((cual) => {
    const { pregunta, nota, opciones } = preguntas[cual];
    const lista = opciones();
    // A filter without a key counts as nothing marked, which the notes explain to the user as
    // everything included.
    const marcados = filtros[cual] ?? [];
    return (
      <section key={cual}>
        <h4>
          {pregunta} <small>{nota}</small>
        </h4>
        {cual === 'motivos' && lista.length === 0 && <p>Todavía no hay mermas registradas.</p>}
        <div className="ta-chips">
          {lista.map(({ id, nombre }) => {
            // Decides whether the click removes or adds. With ['a', 'b'] marked, clicking a leaves
            // ['b'] and clicking c gives ['a', 'b', 'c']; the other filters are carried over
            // untouched.
            const marcado = marcados.includes(id);
            return (
              <ChipDeOpcion
                key={id}
                elegido={marcado}
                onClick={() =>
                  alCambiar({
                    ...filtros,
                    [cual]: marcado ? marcados.filter((otro) => otro !== id) : [...marcados, id],
                  })
                }
              >
                {nombre}
              </ChipDeOpcion>
            );
          })}
        </div>
      </section>
    );
  });
}
