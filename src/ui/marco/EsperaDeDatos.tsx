/*
 * Fills the window while the data loads, and swaps the spinner for the message and a retry button
 * once error has text. Retrying reloads the whole page.
 */
import { useEffect } from 'react';
import { Boton } from '../componentes/controles/Boton.tsx';
import { IconAlert } from '../componentes/iconos/iconos.ts';
import { soltarArranque } from './arranque.ts';
import { BarraTitulo } from './BarraTitulo.tsx';
import './EsperaDeDatos.css';

/** Toda la ventana mientras los datos de la tienda llegan, o cuando no pudieron. */
export function EsperaDeDatos({ error }: { error: string | null }) {
  // While loading, the effect does nothing; soltarArranque is called from here only with an error,
  // and again if the message changes.
  useEffect(() => {
    if (error) soltarArranque(true);
  }, [error]);

  return (
    <>
      <BarraTitulo />
      <main className="espera">
        {error ? (
          <>
            <IconAlert size={34} />
            <p role="alert">{error}</p>
            <Boton tipo="principal" onClick={() => location.reload()}>
              Reintentar
            </Boton>
          </>
        ) : (
          <p role="status">
            <span className="espera-giro" aria-hidden="true" />
            Cargando datos
          </p>
        )}
      </main>
    </>
  );
}
