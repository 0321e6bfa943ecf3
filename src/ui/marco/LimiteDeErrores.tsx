import { Component, type ErrorInfo, type ReactNode } from 'react';
import { conservarBorradores } from '../../state/recuperacion/registro.ts';
import { soltarArranque } from './arranque.ts';

export interface PropiedadesDeLimite {
  /** El título de la ventana abierta o el nombre de la sección. */
  lugarActual: () => string;
  /** Levanta el reporte. */
  alFallar: (error: unknown, donde: string, componentes: string) => void;
  dibujarFalla: (donde: string) => ReactNode;
  children: ReactNode;
}

/** Si algo falla al dibujarse, toda la ventana pasa a la pantalla de falla hasta recargar. */
export class LimiteDeErrores extends Component<PropiedadesDeLimite, { fallo: boolean }> {
  override state = { fallo: false };
  private donde: string | null = null;

  static getDerivedStateFromError(): { fallo: boolean } {
    conservarBorradores();
    return { fallo: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    // La falla pudo llegar con la pantalla de carga todavía encima.
    soltarArranque(true);
    this.props.alFallar(error, this.lugar(), componentStack ?? '');
  }

  override render(): ReactNode {
    return this.state.fallo ? this.props.dibujarFalla(this.lugar()) : this.props.children;
  }

  /** Se pregunta una vez y al dibujar: después, las ventanas que fallaron ya se quitaron y no dirían su nombre. */
  private lugar(): string {
    this.donde ??= this.props.lugarActual();
    return this.donde;
  }
}
