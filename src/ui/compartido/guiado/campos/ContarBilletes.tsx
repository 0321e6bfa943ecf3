/*
 * Counts cash by denomination and shows the running total. The count lives in datos under clave,
 * and the grid and the total receive the same count and the same denominations, so both describe
 * the same cash.
 */
import { totalArqueo, VALORES_DE_DENOMINACION } from '../../../../reglas/configuracion/denominaciones.ts';
import { useCamposDeDinero } from '../../../componentes/dinero/useCamposDeDinero.ts';
import { type Arqueo, RejillaDenominaciones, TotalContado } from '../../caja/RejillaDenominaciones.tsx';
import type { ContextoFlujo } from '../contexto.ts';
import type { ConDatos } from './Textos.tsx';

export interface PropiedadesDeContarBilletes extends ConDatos {
  ctx: Pick<ContextoFlujo, 'config'>;
  clave?: string;
}

/**
 * An empty list in the settings counts as no list: its length is 0, so the standard values are
 * used and the grid is not left without rows.
 */
export const denominacionesDe = ({ config }: Pick<ContextoFlujo, 'config'>) =>
  config.caja?.denominaciones?.length ? config.caja.denominaciones : VALORES_DE_DENOMINACION;

export function ContarBilletes({ datos, set, ctx, clave = 'conteo' }: PropiedadesDeContarBilletes) {
  const denominaciones = denominacionesDe(ctx);
  // Before the first entry nothing is stored, so the count starts as an empty object.
  const conteo = (datos[clave] ?? {}) as Arqueo;
  const campos = useCamposDeDinero();
  return (
    <div ref={campos}>
      <RejillaDenominaciones
        autoFocus
        denominaciones={denominaciones}
        conteo={conteo}
        setConteo={(otro) => set({ [clave]: otro })}
      />
      <TotalContado total={totalArqueo(conteo, denominaciones)} />
    </div>
  );
}
