export { Ficha } from './Ficha.tsx';
export { LineaTiempo } from './LineaTiempo.tsx';
export { MedidorDeBarras } from './MedidorDeBarras.tsx';
export { Progreso } from './Progreso.tsx';
export { TablaDePieza } from './TablaDePieza.tsx';
