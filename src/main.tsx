// Va primero: escribe la apariencia en la raíz antes de que algo se dibuje.
import './state/apariencia/atributos';
import '@fontsource-variable/archivo/wdth.css';
import '@fontsource-variable/inter/wght.css';
import './ui/estilos/tokens.css';
import './ui/estilos/base.css';
import './ui/estilos/adornos.css';
import './ui/estilos/renglones.css';
import './ui/estilos/tablas.css';
import { createRoot } from 'react-dom/client';
import { App } from './App';

createRoot(document.getElementById('root')!).render(<App />);
