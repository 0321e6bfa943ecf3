/*
 * Shows one figure next to how full it is, either written inside an open ring or above a bar. Both
 * shapes start from the same 0 to 100 fill.
 */
import type { CSSProperties } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import type { PropiedadesDeVista } from '../vistas/vista.ts';
import { Aro } from './Aro.tsx';
import { porcentajeAcotado } from './porcentajeAcotado.ts';
import { TemaDelKit } from './TemaDelKit.tsx';

/**
 * Aro then spans 240 degrees from 150, leaving a 120 degree gap centred at the bottom.
 */
const VUELTA_ABIERTA = 2 / 3;

/** Cuánto se lleva de lo que se quiere. */
export function MedidorDeBarras({ datos }: Pick<PropiedadesDeVista<'medidor'>, 'datos'>) {
  const { valor, formato, parte, vista } = datos;
  // Without parte, any positive valor fills it whole and the rest leave it empty; a parte of 1.3
  // stops at 100.
  const lleno = porcentajeAcotado(parte ?? (valor > 0 ? 1 : 0));
  const texto = formatearValor(valor, formato);
  return (
    <TemaDelKit>
      <div className="kit-medidor" data-vista={vista}>
        {vista === 'anillo' ? (
          <Aro porcentaje={lleno} tamano={150} trazo={10} color={leerPaleta().acento} vuelta={VUELTA_ABIERTA}>
            {texto}
          </Aro>
        ) : (
          <>
            <b>{texto}</b>
            <i className="bar" style={{ '--nivel': lleno / 100 } as CSSProperties} />
          </>
        )}
      </div>
    </TemaDelKit>
  );
}
