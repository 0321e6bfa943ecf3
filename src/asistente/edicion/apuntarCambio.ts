import type { IdDe } from '../../base/tipos/comunes.ts';
import { entradaHistorial, renglonCambio } from '../../reglas/historial/renglones.ts';
import { ahoraEnLaNube } from '../../state/nube/reloj.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';

export interface CambioDelAsistente {
  /** De quién o de qué es el dato. */
  nombre: string;
  productoId?: IdDe<'producto'> | null;
  campo: string;
  antes: string;
  despues: string;
  /** Un costo: solo lo ve quien puede ver costos. */
  sensible?: boolean;
}

/** Deja en el historial de cambios lo que se hizo a petición; ahí no se ofrece deshacerlo. */
export function apuntarCambioDelAsistente(
  { apuntarHistorial, usuario }: Pick<ValorTienda, 'apuntarHistorial' | 'usuario'>,
  cambio: CambioDelAsistente,
): void {
  const ahora = ahoraEnLaNube();
  apuntarHistorial(
    entradaHistorial({
      ventana: 'Asistente',
      accion: cambio.campo,
      quien: usuario?.nombre,
      ahora,
      renglones: [
        renglonCambio({
          ...cambio,
          ahora,
          motivoNo: 'Lo hizo el asistente: se corrige pidiéndolo otra vez o en su ventana.',
        }),
      ],
    }),
  );
}
