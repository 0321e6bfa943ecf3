import { createRoot } from 'react-dom/client';
import { prepararBuscador, prepararLasPrimeras } from './pantallas.ts';
import { Raiz } from './Raiz.tsx';
import { dejarLeerLoCortado } from './ui/componentes/comunes/leerLoCortado.ts';

prepararBuscador();

/** Lo que se ve. Es la mayor parte del programa, y se carga cuando los datos ya vienen en camino. */
export function dibujarVentana(raiz: HTMLElement): void {
  createRoot(raiz).render(<Raiz />);
  dejarLeerLoCortado();
  prepararLasPrimeras();
}
