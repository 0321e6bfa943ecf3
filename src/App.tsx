import { lazy, Suspense, useEffect, useState } from 'react';
import { Vacio } from './ui/comunes/Vacio';
import { soltarArranque } from './ui/marco/arranque';
import { BarraTitulo } from './ui/marco/BarraTitulo';
import { Riel } from './ui/marco/Riel';
import { SECCION_CONFIGURACION, SECCION_SUCURSALES, SECCIONES_DEL_MENU } from './ui/marco/secciones.datos';
import { Movimiento } from './ui/movimiento/Movimiento';
import './ui/marco/Marco.css';

// Para quien desarrolla: nunca llega a la tienda.
const CON_PIEZAS = import.meta.env.DEV || import.meta.env.TARVI_PIEZAS === 'si';
const Piezas = CON_PIEZAS
  ? lazy(async () => ({ default: (await import('./ui/piezas/Piezas')).Piezas }))
  : null;

const PIE = [SECCION_SUCURSALES, SECCION_CONFIGURACION];

export function App() {
  const [actual, setActual] = useState('pos');
  useEffect(() => soltarArranque(), []);
  const seccion = [...SECCIONES_DEL_MENU, ...PIE].find(({ id }) => id === actual)!;

  return (
    <Movimiento>
      <BarraTitulo />
      <div className="marco">
        <Riel
          actual={actual}
          alElegir={setActual}
          modulos={SECCIONES_DEL_MENU}
          pie={PIE}
          negocio="Mi tienda"
          usuario="Tienda"
          caja="Caja cerrada"
        />
        {Piezas && new URLSearchParams(location.search).has('piezas') ? (
          <Suspense>
            <Piezas />
          </Suspense>
        ) : (
          <main className="contenido">
            <header className="topbar">
              <div>
                <h2>{seccion.nombre}</h2>
                <p>{seccion.desc}</p>
              </div>
            </header>
            <div className="page" data-pagina={actual}>
              <Vacio icon={<seccion.icon size={44} />} title="Esta parte está en camino">
                Muy pronto vas a poder usarla.
              </Vacio>
            </div>
          </main>
        )}
      </div>
    </Movimiento>
  );
}
