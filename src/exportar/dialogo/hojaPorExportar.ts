import type { ReportePorPasos } from '../../base/tipos/reporte.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { ExtraDeEjecucion } from '../../ui/compartido/guiado/tipos.ts';

export type MediosDeGuardado = Pick<ExtraDeEjecucion, 'avisar' | 'storeActual'>;

/** Lo que la ventana necesita saber de lo que se está armando, sea el reporte común u otra cosa. */
export interface HojaPorExportar {
  /** Por qué todavía no se puede guardar; null si se puede. */
  falta: string | null;
  /** Lo que se ve en la ventana y todavía no va en el archivo. */
  aviso?: string;
  /** Desde cuándo hacen falta las ventas. */
  desde: Date | null;
  componer(tienda: ValorTienda): ReportePorPasos | Promise<ReportePorPasos>;
  /** Contesta lo que hay que decir al terminar; vacío si la persona lo canceló. */
  guardar(tienda: ValorTienda, medios: MediosDeGuardado): Promise<string>;
}
