// Va primero: escribe la apariencia en la raíz antes de que algo se dibuje.
import './state/apariencia/atributos.ts';
import '@fontsource-variable/archivo/wdth.css';
import '@fontsource-variable/inter/wght.css';
import './ui/componentes/estilos/tokens.css';
import './ui/componentes/estilos/base.css';
import './ui/componentes/estilos/adornos.css';
import './ui/componentes/estilos/renglones.css';
import './ui/componentes/datos/Datos.css';
import './state/nube/sinAjustesDeFuera.ts';
import { EN_BANCO } from './state/banco.ts';
import { vigilarFichasPendientes } from './state/fichasAparatos/pendientes.ts';
import { instalarSensores } from './state/incidencias/incidencias.ts';
import { recordarLoFirme } from './state/memoriaFirme.ts';
import { prepararCopia } from './state/nube/copiaLocal.ts';
import { vigilarElDisco } from './state/nube/disco.ts';
import { recordarSiHuboTienda } from './state/nube/recordada.ts';
import { adelantarApertura, adelantarIdentidad } from './state/publicar/adelantarApertura.ts';
import { recordarTickets } from './state/recuperacion/recuperado.ts';
import { mirarSinTocar } from './tutoriales/mirarSinTocar.ts';

// Antes que nadie oiga una tecla.
mirarSinTocar();
// Antes de dibujar: una falla al montar también se reporta.
instalarSensores();
vigilarFichasPendientes();
vigilarElDisco();
// Las pruebas preguntan por la tienda desde que carga la página; su respuesta de verdad llega con la ventana.
if (EN_BANCO) Object.assign(globalThis, { tiendaDelBanco: () => null });
const raiz = document.getElementById('root')!;

// Para quien desarrolla: nunca llega a la tienda.
if (import.meta.env.DEV && new URLSearchParams(location.search).has('piezas')) {
  void Promise.all([import('react-dom/client'), import('./ui/muestrario/PaginaDeComponentes.tsx')]).then(
    ([{ createRoot }, { PaginaDeComponentes }]) => createRoot(raiz).render(<PaginaDeComponentes />),
  );
} else {
  // Los datos van primero: mientras se piden, la ventana se carga.
  adelantarIdentidad();
  const copia = prepararCopia().catch((error) => console.error('[copia local]', error));
  const ventana = import('./ventana.tsx');
  const memoria = recordarLoFirme().then(recordarSiHuboTienda);
  void Promise.allSettled([memoria, recordarTickets(), copia]).then(async () => {
    adelantarApertura();
    (await ventana).dibujarVentana(raiz);
  });
}
