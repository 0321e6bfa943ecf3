import type { EntradaDeRuta, HojaAbierta } from '../../reglas/taller/tipos.ts';
import { useEscape } from '../../ui/componentes/capas/useEscape.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';

interface Propiedades {
  ruta: readonly EntradaDeRuta[];
  hoja: HojaAbierta | null;
  irA: (ruta: EntradaDeRuta[]) => void;
  aviso: string;
  /** Se iba a salir de una hoja con cambios. */
  preguntando: boolean;
  alQuedarse: () => void;
  alAgregar: () => void;
  alSalir: () => void;
}

/** Dónde se está en el taller y cómo se regresa. */
export function BarraDelTaller({ ruta, hoja, irA, aviso, preguntando, ...al }: Propiedades) {
  useEscape(preguntando, al.alQuedarse);
  // El último paso de una hoja abierta es ella misma: cerrarla lleva a donde se abrió.
  const pasos = hoja ? ruta.length - 1 : ruta.length;
  const migas = [
    { nombre: 'Exportación avanzada', ir: () => irA([]) },
    ...ruta.map(({ nombre }, i) => ({ nombre, ir: () => irA(ruta.slice(0, Math.min(i + 1, pasos))) })),
    // Llegó de fuera del taller: no hay pantalla a la cual volver.
    ...(hoja && ruta.length === 0 ? [{ nombre: hoja.titulo, ir: () => {} }] : []),
  ];
  return (
    <>
      <div className="taller-barra">
        {(ruta.length > 0 || hoja) && (
          <Boton tipo="renglon" onClick={() => irA(ruta.slice(0, -1))}>
            ← Atrás
          </Boton>
        )}
        <nav aria-label="Dónde estás">
          <ol>
            {migas.map(({ nombre, ir }, i) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: su lugar es lo que las distingue
              <li key={i}>
                <button
                  type="button"
                  title={nombre}
                  aria-current={i === migas.length - 1 ? 'page' : undefined}
                  onClick={ir}
                >
                  {nombre}
                </button>
              </li>
            ))}
          </ol>
        </nav>
        <span className="taller-aviso" role="status">
          {aviso}
        </span>
      </div>
      {preguntando && (
        <div className="ta-salir" role="alertdialog" aria-label="Cambios sin agregar">
          <p>Esta hoja tiene cambios que no están en el PDF.</p>
          <Boton tipo="renglon-discreto" onClick={al.alQuedarse}>
            Quedarme
          </Boton>
          <Boton tipo="renglon-discreto" onClick={al.alSalir}>
            Salir sin agregar
          </Boton>
          <Boton tipo="renglon" autoFocus onClick={al.alAgregar}>
            Agregarla y salir
          </Boton>
        </div>
      )}
    </>
  );
}
