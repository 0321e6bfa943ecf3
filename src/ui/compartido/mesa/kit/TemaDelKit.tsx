import type { ReactNode } from 'react';
import './Kit.css';

/** Lo que comparten los controles del tablero; sus colores y esquinas ya los da el tema de la pantalla. */
export const TemaDelKit = ({ children }: { children: ReactNode }) => <div className="kit">{children}</div>;
