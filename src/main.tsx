// Va primero: escribe la apariencia en la raíz antes de que algo se dibuje.
import './state/apariencia/atributos.ts';
import '@fontsource-variable/archivo/wdth.css';
import '@fontsource-variable/inter/wght.css';
import './ui/piezas/estilos/tokens.css';
import './ui/piezas/estilos/base.css';
import './ui/piezas/estilos/adornos.css';
import './ui/piezas/estilos/renglones.css';
import './ui/piezas/datos/Datos.css';
import { createRoot } from 'react-dom/client';
import { prepararLasPrimeras } from './pantallas.ts';
import { Raiz } from './Raiz.tsx';
import { vigilarFichasPendientes } from './state/fichasAparatos/pendientes.ts';
import { instalarSensores } from './state/incidencias/incidencias.ts';
import { recordarLoFirme } from './state/memoriaFirme.ts';
import { prepararCopia } from './state/nube/copiaLocal.ts';
import { vigilarElDisco } from './state/nube/disco.ts';
import { adelantarApertura } from './state/publicar/adelantarApertura.ts';
import { recordarTickets } from './state/recuperacion/recuperado.ts';
import { mirarSinTocar } from './tutoriales/mirarSinTocar.ts';
import { atenderComas } from './ui/piezas/dinero/comasEnNumeros.ts';

// Antes que nadie oiga una tecla.
mirarSinTocar();
// Antes de dibujar: una falla al montar también se reporta.
instalarSensores();
vigilarFichasPendientes();
vigilarElDisco();
atenderComas();
const raiz = createRoot(document.getElementById('root')!);

// Para quien desarrolla: nunca llega a la tienda.
if (import.meta.env.DEV && new URLSearchParams(location.search).has('piezas')) {
  void import('./ui/muestrario/PaginaDePiezas.tsx').then(({ PaginaDePiezas }) =>
    raiz.render(<PaginaDePiezas />),
  );
} else {
  const copia = prepararCopia().catch((error) => console.error('[copia local]', error));
  void Promise.allSettled([recordarLoFirme(), recordarTickets(), copia]).then(() => {
    adelantarApertura();
    raiz.render(<Raiz />);
    prepararLasPrimeras();
  });
}
